// Applies the buffs of the player and his guild to a number, such as a time, a price or a capacity.
//     using namespace BuffContents;
//     Building.GetBuffedTime(EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building), row->Seconds, condition)
//     Commander.ExistsBuff(EffectID(EnumBuffCategory::ExistFreeCommanderHavoir))
//     Unit(row->GetTier()).GetConsumptions(EffectID(EnumBuffCategory::ConsumeResourceProduct, category), prices, count)
// Times and prices are rounded up, as are quantities.
#pragma once
#include <span>
#include <vector>

#include "core/content/BuffProperties.h"
#include "core/content/BuffValue.h"
#include "core/content/ContentValue.h"
#include "model/buffs/CUserBuffManager.h"

namespace game {
struct HeroObj;
struct IQDTBattleUnit;

namespace BuffContents {

constexpr std::uint64_t EffectID(EnumBuffCategory what, EnumCategory object = EnumCategory::NoneCategory) {
    return ObjID::MakeContentID(what, object);
}
template <class Tier>
constexpr std::uint64_t TargetID(EnumCategory category, Tier tier) {
    return ObjID::MakeContentID(category, tier);
}

// The player's highest building of a kind, as the condition of a buff; empty when there is none.
ObjID TargetCondition(eBuildingKind kind);
constexpr ObjID TargetCondition(EnumCategory category, std::int64_t kind, std::int64_t level) {
    return ObjID(category, kind, level);
}

// One line of a window: a number before and after its buffs.
struct FeedbackResult {
    std::uint64_t ContentID = 0;  // what it is about: a price's resource, a weapon, or the effect itself
    std::uint64_t BuffEffectCID = 0;
    double Base = 0;
    BuffValue Buff;
    BuffValue::eModifier Modifier = BuffValue::eModifier::None;

    double ResultOriginal() const { return Buff.Buff(Base); }
    std::int64_t Result() const { return BuffValue::Modify(Modifier, ResultOriginal()); }
};

BuffValue GetBuffValue(const BuffQuery& query);       // of the player and his guild
BuffValue GetGuildBuffValue(const BuffQuery& query);  // of the guild alone, and of its region if the base lies there

class Target {
public:
    enum class Sources { All, Guild };
    constexpr explicit Target(EnumCategory category, std::uint64_t tier = 0, Sources sources = Sources::All)
        : m_id(TargetID(category, tier)), m_sources(sources) {}

    BuffValue GetBuffValue(std::uint64_t effect, const ObjID& condition = {}) const;
    bool ExistsBuff(std::uint64_t effect) const { return !GetBuffValue(effect).IsEmpty(); }

    // Applies buffs to a number, or to the value that a row's properties have for the effect, times `count`.
    std::int64_t GetBuffedTime(std::uint64_t effect, std::int64_t seconds, const ObjID& condition = {}) const;
    std::int64_t GetBuffedTime(std::uint64_t effect, const BuffProperties& base, const ObjID& condition = {},
                               std::int64_t count = 1) const;
    std::int64_t GetBuffedQuantity(std::uint64_t effect, std::int64_t quantity) const;
    std::int64_t GetBuffedQuantity(std::uint64_t effect, const BuffProperties& base, std::int64_t count = 1,
                                   BuffValue::eModifier modifier = BuffValue::eModifier::CEIL) const;

    // Buffs apply to rewards of items and resources, and in prices only to food, oil, iron and dollars.
    ContentValue GetBuffedReward(std::uint64_t effect, const ContentValue& reward) const;
    ContentValue GetBuffedAssetConsumption(std::uint64_t effect, const ContentValue& price,
                                           const ObjID& condition = {}) const;
    void ApplyBuffedRewards(std::uint64_t effect, std::span<ContentValue> rewards) const;
    void ApplyBuffedAssetConsumptions(std::uint64_t effect, std::span<ContentValue> prices,
                                      const ObjID& condition = {}) const;
    // Only the resources among the prices, or only the items, depending on the effect.
    std::vector<FeedbackResult> GetConsumptions(std::uint64_t effect, std::span<const ObjID> prices,
                                                std::int64_t count = 1) const;

private:
    std::uint64_t m_id;
    Sources m_sources;
};

inline constexpr Target Building{EnumCategory::Building}, Commander{EnumCategory::Commander},
    Craft{EnumCategory::Craft}, Item{EnumCategory::Item}, Troop{EnumCategory::Troop},
    Guild{EnumCategory::Guild, 0, Target::Sources::Guild};
constexpr Target Unit(std::uint64_t tier = 0) {
    return Target(EnumCategory::Unit, tier);
}
constexpr Target Battle(EnumCategory units) {  // for units of that category in battle
    return Target(EnumCategory::Battle, static_cast<std::uint64_t>(units));
}
constexpr Target Missile(std::uint64_t tier) {
    return Target(EnumCategory::Missile, tier);
}
constexpr Target Squad(std::uint64_t tier) {
    return Target(EnumCategory::Squad, tier);
}

std::int64_t ApplyBuffedRate(std::uint64_t effect, const ObjID& rate);  // rate: a thing, with its chance in Value1

// Adds the buffs of a hero's rows and equipment to `sum`.
BuffValue GetHeroBuffValue(const HeroObj& hero, std::uint64_t effect, BuffValue sum = {});
// A quantity of a troop with its buffs and those of its hero, or with the skills of its heroes that help the whole
// troop.
std::int64_t GetTroopQuantity(const HeroObj& hero, std::uint64_t effect, std::int64_t quantity);
std::int64_t GetTroopQuantity(std::span<const Ptr<const HeroObj>> heroes, std::uint64_t effect, std::int64_t quantity);
std::int64_t GetBuffedCP_GlobalPVP(const HeroObj& hero);  // command points without the buffs of guild and titles

// The stats of a unit in battle, in the order of `stats`; for damage, one result for each attack.
std::vector<FeedbackResult> CalcAllBattleStats(const IQDTBattleUnit& unit, std::span<const EnumBuffCategory> stats);

EnumCategory UnitClassOf(EnumCategory units);  // Bionic, Mechanic or none

// Buff rows
std::vector<const IQDTBuff*> ExtractBuffs(std::span<const ObjID> skills, EnumBuffType type);
ObjID GetShownProperty(const IQDTBuff& buff);  // the first; empty when there is none
bool IsSameBuffStyle(const IQDTBuff& left, const IQDTBuff& right);
bool IsRallyBattleBuff(const IQDTBuff& buff);
bool IsPVPBattleBuff(const IQDTBuff& buff);

}  // namespace BuffContents
}  // namespace game
