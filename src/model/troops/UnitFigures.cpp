/*
 * Works out the figures shown for a unit, such as life, defense and damage over time, and the
 * colours and sprites that go with its enhancements. FiguresOf takes base and buffed values from
 * BuffContents and turns damage per hit into damage per second with CalcAttackFrequency.
 * GetBaseState reads single values from the unit's row, without the player's buffs. The colour
 * functions go from an enhancement or socket to a look in the client table, with a default when a
 * step on the way finds nothing.
 */
#include "model/troops/UnitFigures.h"

#include <algorithm>

#include "core/content/ObjIDAnalyzer.h"
#include "data/loading/QdtManager.h"
#include "data/rows/AnimationData.h"
#include "data/tables/CLIENT_UNIT_ENHANCE_INFO.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "data/tables/COMMON_UNIT_SOCKET_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/troops/UnitStatContainer.h"

namespace game {

std::vector<UnitFigure> FiguresOf(const ObjID& unit) {
    using enum EnumBuffCategory;
    constexpr EnumBuffCategory kStats[] = {MaxLife, BaseDamage, CriticalDamage, Defense};
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    if (!row) return {};
    std::vector<UnitFigure> figures;
    for (const auto& result : BuffContents::CalcAllBattleStats(*row, kStats)) {
        // A stat that the unit doesn't have is left out of the list instead of being shown as 0.
        if (result.Base <= 0) continue;
        UnitFigure figure{.stat = static_cast<EnumBuffCategory>(ObjID::GetCategory(result.BuffEffectCID)),
                          .target = unit.ContentID(),
                          .base = result.Base,
                          .buffed = static_cast<double>(result.Result())};
        // Damage belongs to an attack, so these figures name the attack as their target in place
        // of the unit. A unit with several attacks can thus have several figures of the same stat.
        if (figure.stat == BaseDamage || figure.stat == CriticalDamage) {
            const std::uint64_t kind = ObjID::GetKIND(result.ContentID);
            const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(kind));
            // Without the attack's row there is no weapon to show, so the whole figure is dropped.
            if (!attack) continue;
            figure.target = ObjID::MakeContentID(EnumCategory::BattleAttack, kind);
            figure.weapon = attack->WeaponType();
            // 50 damage per hit at two attacks a second are shown as 100. Critical damage keeps
            // its value, with a rate of 1.
            const double rate = figure.stat == BaseDamage ? Util::CalcAttackFrequency(row, kind) : 1;
            // Base and buffed value get the same rate, so the ratio between them stays as it was.
            figure.base *= rate;
            figure.buffed *= rate;
        }
        figures.push_back(figure);
    }
    return figures;
}

namespace Util {

float CalcAttackFrequency(const IQDTBattleUnit* unit, std::uint64_t attackKind) {
    constexpr std::int64_t kStep = 125;  // milliseconds; the time step of battles
    const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(attackKind));
    // 1 is the neutral factor: the damage then stays that of a single hit.
    if (!unit || !attack) return 1;
    // The result is the next step after the cool time, even when that falls exactly on a step: 300
    // ms gives 375, and 250 ms gives 375 too.
    std::int64_t interval = (static_cast<std::int64_t>(attack->CoolTime()) / kStep + 1) * kStep;
    const auto animations = unit->GetAnimList();
    const auto animation =
        std::ranges::find(animations, static_cast<std::int32_t>(attack->AnimKind()), &AnimationData::KIND);
    if (animation != animations.end()) {
        // The animation's period is rounded up to a full step and one more step is added: 300 ms
        // becomes 375 + 125 = 500. The longer of the two intervals counts, as an attack can't
        // repeat before both are over.
        interval = std::max(interval, (animation->Period + 2 * kStep - 1) / kStep * kStep);
    }
    // Attacks per second from milliseconds: an interval of 500 gives 2. Both roundings yield at
    // least one step for times of 0 or more, so there is no division by zero.
    return 1000.f / static_cast<float>(interval);
}

static std::int64_t DamageOf(const IQDTBattleUnit& unit) {  // of its last attack
    std::int64_t damage = 0;
    for (const ObjID& id : unit.GetAttacks()) {
        const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
        // Each attack with a row overwrites the one before; an attack without a row leaves the
        // earlier value in place.
        if (attack) damage = attack->BaseDamage;
    }
    return damage;
}
float GetBaseState(const IQDTBattleUnit* unit, EnumBuffCategory stat) {
    if (!unit) return 0;
    // Looks up the stat's effect for one category of objects among the base values in the row's
    // buff properties.
    const auto property = [&](EnumCategory object) {
        const std::uint64_t effect = BuffContents::EffectID(stat, object);
        return static_cast<float>(ObjIDAnalyzer::FindBaseValueInBuffProperties(unit->GetBuffProperties(), effect));
    };
    const EnumCategory category = unit->GetCategory();
    // Depends on the order of EnumCategory: what lies between Hero and Aircraft counts as a troop,
    // and a category added in between would too.
    const bool isTroop = EnumCategory::Hero <= category && category <= EnumCategory::Aircraft;
    switch (stat) {
        case EnumBuffCategory::BaseDamage:
            return static_cast<float>(DamageOf(*unit));
        case EnumBuffCategory::Defense:
            return static_cast<float>(unit->GetBaseDefense());
        case EnumBuffCategory::MaxLife:
            return static_cast<float>(unit->GetMaxLife());
        case EnumBuffCategory::CP:
            return property(EnumCategory::NoneCategory);
        case EnumBuffCategory::CC:
            // Troops carry this value under their own category, everything else under Building.
            return property(isTroop ? category : EnumCategory::Building);
        case EnumBuffCategory::RunSpeed:
            return unit->GetRunSpeed();
        case EnumBuffCategory::LOS:
            return unit->GetLOS();
        default:
            return 0;
    }
}

int GetSocketGrade(EnumCategory units) {
    const auto reached = User::UnitStatContainer().GetTotalEnhanceLV(units);
    int grade = 0;
    for (const auto& row : COMMON_UNIT_SOCKET_INFO::Instance().GetGRADETABLE()) {
        // The last row that is reached wins, so the rows must come in rising order. With grades 1,
        // 2 and 3 at 10, 30 and 60 enhancements, 45 give grade 2 and 5 give 0.
        if (row.EnhanceCount <= reached) grade = static_cast<int>(row.Grade);
    }
    return grade;
}

using Look = CLIENT_UNIT_ENHANCE_INFO::tagTABLE;
static const Look* LookOf(std::int64_t colorKind) {
    return CLIENT_UNIT_ENHANCE_INFO::Instance().GetTABLE(colorKind);
}
// A socket has no look of its own; it refers to one through its ColorKind, and either lookup may
// come back null.
static const Look* LookOfSocket(std::int64_t socketKind) {
    const auto* const socket = COMMON_UNIT_SOCKET_INFO::Instance().GetSOCKETTABLE(socketKind);
    return socket ? LookOf(socket->ColorKind) : nullptr;
}

std::string_view GetUnitStatColor(std::uint64_t target, EnumBuffCategory stat, bool isBG) {
    const auto& table = COMMON_UNIT_BUFF_INFO::Instance();
    const std::int64_t key = table.GetKey(target, stat);
    // The key for target and stat serves twice: as the kind of the UnitStat id that holds the
    // player's level, and with that level to find the row.
    const auto grade = User::UnitStatContainer().GetEnhanceLv(ObjID::MakeContentID(EnumCategory::UnitStat, key));
    const auto* const row = table.GetTABLE(key, grade);
    const Look* const look = row ? LookOf(row->TextColorKind) : nullptr;
    if (!look) return "FFFFFF";
    // The background colour is the same for each stat, so it is settled before damage and other
    // stats are told apart.
    if (isBG) return look->StatIconBGColor;
    return stat == EnumBuffCategory::BaseDamage ? look->BaseDamageColor : look->OtherStatColor;
}
std::string_view GetUnitSocketBGSpriteKey(std::int64_t socketKind) {
    const Look* const look = LookOfSocket(socketKind);
    // A sprite key has no default like the white of the colours, so an unknown socket gives an
    // empty one.
    return look ? look->SocketBGKey : std::string_view();
}
std::string_view GetUnitSocketEffectColor(std::int64_t socketKind) {
    const Look* const look = LookOfSocket(socketKind);
    return look ? look->SocketEffectColor : "FFFFFF";
}

}  // namespace Util
}  // namespace game
