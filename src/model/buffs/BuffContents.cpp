/*
 * Works out what buffs do to times, quantities, rewards, prices and battle figures. A calculation
 * first gathers one BuffValue from the user's and the guild's managers, for heroes also from their
 * grade and equipment rows, then applies it once to the whole base, and rounds last, in a way that
 * depends on the purpose. Target's methods get their buff through Target::GetBuffValue, which
 * chooses between guild buffs alone and all of them. Some functions return FeedbackResult entries
 * instead, which carry base, buff and rounding separately. Nothing is cached here, so a result
 * holds only for the moment of the call.
 */
#include "model/buffs/BuffContents.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "data/rows/CBuffHelper.h"
#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildRelations.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/troops/UnitStatContainer.h"

namespace game::BuffContents {

using eModifier = BuffValue::eModifier;

// The condition names the highest level among the player's buildings of this kind: with levels 7
// and 12 it is for level 12. Without such a building it is an empty ObjID.
ObjID TargetCondition(eBuildingKind kind) {
    const int level = User::BuildingContainer().GetBuildingHighestLevel(kind);
    return level > 0 ? ObjID(EnumCategory::Building, kind, level) : ObjID();
}

BuffValue GetGuildBuffValue(const BuffQuery& query) {
    if (!MyGuild::Exists()) return {};
    const BuffValue everywhere = MyGuild::BuffManager().GetBuffValue(query);
    // The area manager is given the guild-wide value to build on, so that inside the guild's
    // region both count.
    return GuildRelations::IsUserOverlapInGuildRegion() ? MyGuild::AreaBuffManager().GetBuffValue(query, everywhere)
                                                        : everywhere;
}
BuffValue GetBuffValue(const BuffQuery& query) {
    return User::CUserBuffManager().GetBuffValue(query, GetGuildBuffValue(query));
}

BuffValue Target::GetBuffValue(std::uint64_t effect, const ObjID& condition) const {
    // Effect 0 means that no buff applies, and the empty value leaves the decision to the callers;
    // Apply, for one, then changes nothing.
    if (effect == 0) return {};
    const BuffQuery query{m_id, effect, condition};
    // The namespace must be named here: inside the class, a bare GetBuffValue would find the
    // member functions and not the free one that adds user and guild buffs.
    return m_sources == Sources::Guild ? GetGuildBuffValue(query) : BuffContents::GetBuffValue(query);
}

// Multiplies by the count before the buff is applied, so that rounding happens once. With base 3,
// count 5 and a buff that adds a tenth, 15 becomes 16.5 and, rounded up, 17; rounding each piece
// up to 4 would give 20.
static double BaseOf(const BuffProperties& base, std::uint64_t effect, std::int64_t count) {
    return static_cast<double>(ObjIDAnalyzer::FindBaseValueInBuffProperties(base, effect) * count);
}
std::int64_t Target::GetBuffedTime(std::uint64_t effect, std::int64_t seconds, const ObjID& condition) const {
    return BuffValue::REQUIREMENT(GetBuffValue(effect, condition).Buff(static_cast<double>(seconds)));
}
std::int64_t Target::GetBuffedTime(std::uint64_t effect, const BuffProperties& base, const ObjID& condition,
                                   std::int64_t count) const {
    return BuffValue::REQUIREMENT(GetBuffValue(effect, condition).Buff(BaseOf(base, effect, count)));
}
std::int64_t Target::GetBuffedQuantity(std::uint64_t effect, std::int64_t quantity) const {
    return BuffValue::CEIL(GetBuffValue(effect).Buff(static_cast<double>(quantity)));
}
std::int64_t Target::GetBuffedQuantity(std::uint64_t effect, const BuffProperties& base, std::int64_t count,
                                       eModifier modifier) const {
    return BuffValue::Modify(modifier, GetBuffValue(effect).Buff(BaseOf(base, effect, count)));
}

// Rewards and prices

static bool IsSupportableByReward(const ContentValue& reward) {
    constexpr EnumCategory kRewards[] = {EnumCategory::Item, EnumCategory::Equipment, EnumCategory::Treasure,
                                         EnumCategory::Resource, EnumCategory::Package};
    return std::ranges::find(kRewards, reward.Category()) != std::end(kRewards);
}
static bool IsSupportableByAsset(const ContentValue& price) {
    const auto kind = static_cast<EnumResourcePoint>(price.KIND());
    // Relies on the order of EnumResourcePoint: a kind placed between Food and Dollar becomes
    // subject to buffs on prices. The number is compared only for resources, as kinds of other
    // categories have other meanings.
    return price.Category() == EnumCategory::Resource && kind >= EnumResourcePoint::Food &&
           kind <= EnumResourcePoint::Dollar;
}
static void Apply(const BuffValue& buff, std::span<ContentValue> values, bool (*isSupportable)(const ContentValue&),
                  eModifier modifier) {
    // With an empty buff the amounts aren't even rounded. Otherwise they are overwritten in place,
    // so calling this twice on the same values applies the buff twice.
    if (buff.IsEmpty()) return;
    for (ContentValue& value : values) {
        if (isSupportable(value)) {
            value.Value = BuffValue::Modify(modifier, buff.Buff(static_cast<double>(value.Value)));
        }
    }
}

void Target::ApplyBuffedRewards(std::uint64_t effect, std::span<ContentValue> rewards) const {
    Apply(GetBuffValue(effect), rewards, IsSupportableByReward, eModifier::None);
}
void Target::ApplyBuffedAssetConsumptions(std::uint64_t effect, std::span<ContentValue> prices,
                                          const ObjID& condition) const {
    Apply(GetBuffValue(effect, condition), prices, IsSupportableByAsset, eModifier::REQUIREMENT);
}
ContentValue Target::GetBuffedReward(std::uint64_t effect, const ContentValue& reward) const {
    ContentValue buffed = reward;
    // The copy is passed as a span of one element, so a single reward follows the same rules as a
    // list, and the caller's value stays unchanged.
    ApplyBuffedRewards(effect, {&buffed, 1});
    return buffed;
}
ContentValue Target::GetBuffedAssetConsumption(std::uint64_t effect, const ContentValue& price,
                                               const ObjID& condition) const {
    ContentValue buffed = price;
    ApplyBuffedAssetConsumptions(effect, {&buffed, 1}, condition);
    return buffed;
}

// Lists what has to be paid without working out the final amounts. The category inside the effect
// id decides whether items or resources are meant; prices of the other sort are left out. A count
// below 1 gives an empty list.
std::vector<FeedbackResult> Target::GetConsumptions(std::uint64_t effect, std::span<const ObjID> prices,
                                                    std::int64_t count) const {
    std::vector<FeedbackResult> results;
    if (count < 1) return results;
    const auto what = ObjID::GetCategory<EnumBuffCategory>(effect);
    const bool ofItems = what == EnumBuffCategory::ConsumeItem || what == EnumBuffCategory::ConsumeItemProduct;
    const BuffValue buff = GetBuffValue(effect);
    for (const ObjID& price : prices) {
        if (price.Category() != (ofItems ? EnumCategory::Item : EnumCategory::Resource)) continue;
        // A price of 200 with count 3 gives a base of 600. A resource outside the range from Food
        // to Dollar is still listed, but with an empty buff, so it costs the full amount.
        results.push_back({.ContentID = price.ContentID(),
                           .BuffEffectCID = effect,
                           .Base = static_cast<double>(price.Value1() * count),
                           .Buff = ofItems || IsSupportableByAsset(price) ? buff : BuffValue(),
                           .Modifier = eModifier::REQUIREMENT});
    }
    return results;
}

// The rate plays two parts: its content id is the target that buffs are looked up for, and its
// first value is the base.
std::int64_t ApplyBuffedRate(std::uint64_t effect, const ObjID& rate) {
    return BuffValue::FLOOR(
        GetBuffValue({.target = rate.ContentID(), .effect = effect}).Buff(static_cast<double>(rate.Value1())));
}

// Heroes

BuffValue GetHeroBuffValue(const HeroObj& hero, std::uint64_t effect, BuffValue sum) {
    // Adds a row's buffs to the running sum, and skips a row that is null. It is generic because
    // grade, hero and equipment rows are of different types.
    const auto add = [&](const auto* row) {
        if (row) sum = CBuffHelper::GetBuffValue(row->Properties, effect, sum);
    };
    add(hero.GetQDTTABLE());
    add(hero.GetQDTGRADE());
    if (!hero.IsEquipmentUnlocked()) return sum;
    for (const ObjID& id : hero.Equipments) {
        const auto worn = User::EquipInventoryContainer().GetData(id);
        // An id that has no item in the inventory adds nothing. The row is looked up by kind and
        // level, so the same item counts differently after an upgrade.
        if (worn) add(COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(worn->Kind(), worn->Level));
    }
    return sum;
}
std::int64_t GetTroopQuantity(const HeroObj& hero, std::uint64_t effect, std::int64_t quantity) {
    return BuffValue::CEIL(
        GetHeroBuffValue(hero, effect, Troop.GetBuffValue(effect)).Buff(static_cast<double>(quantity)));
}
std::int64_t GetTroopQuantity(std::span<const Ptr<const HeroObj>> heroes, std::uint64_t effect, std::int64_t quantity) {
    // The general troop buffs go into the sum once, before the loop; starting from them for each
    // hero would count them several times. The heroes must not be null.
    BuffValue sum = Troop.GetBuffValue(effect);
    for (const auto& hero : heroes) {
        const HeroGradeRow* const row = hero->GetQDTGRADE();
        if (!row) continue;
        const auto skills = Util::ConvertHeroSkills(row->Skills, EnumSkillType::None);
        for (const IQDTBuff* const buff : ExtractBuffs(skills, EnumBuffType::SkillTroop)) {
            // Only skills that work on the player's own troops as a whole count here. Unlike the
            // version for one hero, this one leaves out equipment and the rest of the hero's rows.
            const bool counts = buff->GetRecipient() == EnumBuffRecipient::Own &&
                                buff->GetBuffTarget() == TargetID(EnumCategory::Troop, 0);
            if (counts) sum = CBuffHelper::GetBuffValue(buff->GetProperties(), effect, sum);
        }
    }
    return BuffValue::CEIL(sum.Buff(static_cast<double>(quantity)));
}
std::int64_t GetBuffedCP_GlobalPVP(const HeroObj& hero) {
    const BuffQuery query{TargetID(EnumCategory::Troop, 0), EffectID(EnumBuffCategory::CP, hero.GetUnitClass())};
    const auto isLent = [](const BuffSource& source) {
        return source.contributor == eBuffContributor::Guild || source.contributor == eBuffContributor::Role;
    };
    // Starts from the full sum and then takes out what is not the player's own: sources that the
    // user's manager marks as Guild or Role, and the guild manager's value. If these are 10 and 15
    // of a total of 50, 25 remain. The same query must be used throughout, or the subtraction
    // would not match what was added.
    BuffValue value = GetHeroBuffValue(hero, query.effect, GetBuffValue(query));
    value -= User::CUserBuffManager().GetBuffValue(query, isLent);
    if (MyGuild::Exists()) value -= MyGuild::BuffManager().GetBuffValue(query);
    const std::int64_t points =
        hero.GetBaseCommanderPoint() + User::BuildingContainer().GetCommanderPoint(hero.GetUnitClass());
    return BuffValue::CEIL(value.Buff(static_cast<double>(points)));
}

// Units in battle

EnumCategory UnitClassOf(EnumCategory units) {
    using enum EnumCategory;
    // A class given as input comes back unchanged, so the function may be applied to its own
    // result.
    if (units == Soldier || units == Bionic) return Bionic;
    return ObjID::IsMechanic(units) || units == Mechanic ? Mechanic : NoneCategory;
}

std::vector<FeedbackResult> CalcAllBattleStats(const IQDTBattleUnit& unit, std::span<const EnumBuffCategory> stats) {
    const std::uint64_t unitID = ObjID::MakeContentID(unit.GetCategory(), unit.GetKIND());
    std::vector<FeedbackResult> results;
    for (const EnumBuffCategory stat : stats) {
        // CC has a separate effect for each unit class; the other stats share one effect for all
        // classes.
        const std::uint64_t effect =
            EffectID(stat, stat == EnumBuffCategory::CC ? UnitClassOf(unit.GetCategory()) : EnumCategory::NoneCategory);
        const auto add = [&](std::uint64_t contentID, double base) {
            const BuffValue buff = Battle(unit.GetCategory()).GetBuffValue(effect);
            results.push_back({contentID, effect, base, buff, eModifier::FLOOR});
        };
        // Adds a figure of the first attack that has a row, or of each attack.
        const auto addOfAttacks = [&](bool each, const auto& figure) {
            // An attack without a row is passed over and doesn't end the search. With three
            // attacks of which the first has no row, base damage gives two results, and hit rating
            // one, from the second attack.
            for (const ObjID& attack : unit.GetAttacks()) {
                const auto* const row =
                    COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(attack.KIND()));
                if (!row) continue;
                add(attack.ContentID(), static_cast<double>(figure(*row)));
                if (!each) return;
            }
        };
        const auto enhanced = [&](const BattleAttackRow& attack) {
            return Util::GetUnitStatEnhanceValue(ObjID::MakeContentID(EnumCategory::BattleAttack, attack.KIND), stat);
        };
        switch (stat) {
            case EnumBuffCategory::BaseDamage:
                addOfAttacks(true, [&](const BattleAttackRow& row) { return row.BaseDamage + enhanced(row); });
                break;
            case EnumBuffCategory::CriticalDamage:
                addOfAttacks(false, [&](const BattleAttackRow& row) { return row.CriticalDamage + enhanced(row); });
                break;
            case EnumBuffCategory::HitRating:
                addOfAttacks(false, [](const BattleAttackRow& row) { return row.HitRating; });
                break;
            case EnumBuffCategory::Defense:
                // Figures of the unit itself are filed under the effect's id, those of an attack
                // under the attack's content id.
                add(effect, unit.GetBaseDefense() + Util::GetUnitStatEnhanceValue(unitID, stat));
                break;
            case EnumBuffCategory::MaxLife:
                add(effect, static_cast<double>(unit.GetMaxLife() + Util::GetUnitStatEnhanceValue(unitID, stat)));
                break;
            case EnumBuffCategory::CC:
                // The base comes from the unit's own buff properties, not from a getter.
                add(effect, BaseOf(unit.GetBuffProperties(), effect, 1));
                break;
            case EnumBuffCategory::DodgeRating:
                add(effect, unit.GetDodgeRating());
                break;
            case EnumBuffCategory::RunSpeed:
                add(effect, unit.GetRunSpeed());
                break;
            case EnumBuffCategory::LOS:
                add(effect, unit.GetLOS());
                break;
            default:
                // A stat without a case yields no entry, so the results can't be matched to the
                // stats by index.
                break;
        }
    }
    return results;
}

// Buff rows

std::vector<const IQDTBuff*> ExtractBuffs(std::span<const ObjID> skills, EnumBuffType type) {
    std::vector<const IQDTBuff*> buffs;
    for (const ObjID& skill : skills) {
        const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
        // Skills without a buff row are dropped, and the others keep their order. The pointers
        // lead to rows that the result doesn't own.
        if (buff && buff->GetBuffType() == type) buffs.push_back(buff);
    }
    return buffs;
}
ObjID GetShownProperty(const IQDTBuff& buff) {
    const BuffProperties& shown = buff.GetShownProperties();
    return shown.empty() ? ObjID() : *shown.begin();
}
// Compares what a buff does, not how strongly: the amount of the first shown property is ignored,
// so two strengths of one buff are the same style. Two buffs that show no property also match, if
// type, recipient and target agree.
bool IsSameBuffStyle(const IQDTBuff& left, const IQDTBuff& right) {
    return &left == &right ||
           (left.GetBuffType() == right.GetBuffType() && left.GetRecipient() == right.GetRecipient() &&
            left.GetBuffTarget() == right.GetBuffTarget() &&
            GetShownProperty(left).ContentID() == GetShownProperty(right).ContentID());
}
static bool Changes(const IQDTBuff& buff, EnumCategory object) {
    return std::ranges::any_of(buff.GetProperties(), [&](const ObjID& property) {
        // The kind of a property holds the number of a category, hence the cast. One match is
        // enough, and a buff without properties never matches.
        return property.KIND() == static_cast<std::uint64_t>(object);
    });
}
bool IsRallyBattleBuff(const IQDTBuff& buff) {
    return Changes(buff, EnumCategory::ToRallyJoin);
}
bool IsPVPBattleBuff(const IQDTBuff& buff) {
    return Changes(buff, EnumCategory::PVP);
}

}  // namespace game::BuffContents
