/*
 * Works out battle power in three ways. GetBattlePower adds up amounts that ResourcePointContainer
 * already holds. The CalcSquads methods add up the table values of units, and either add the
 * heroes' own power or, in the Inner variants, multiply by the strength that a hero gives his
 * units. GetUnitBattlePower instead derives a value from stats, buffs and coefficients. The
 * Virtual variants take their units from the caller and use the squads only to find heroes.
 */
#include "model/player/CUserBattlePower.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "data/loading/ContentRows.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"

namespace game {

std::int64_t CUserBattlePower::GetBattlePower() {
    std::int64_t power = 0;
    for (const EnumResourcePoint category : CATEGORY_BATTLEPOWER) power += GetBattlePower(category);
    return power;
}
std::int64_t CUserBattlePower::GetBattlePower(EnumResourcePoint category) {
    const bool counts = std::ranges::find(CATEGORY_BATTLEPOWER, category) != std::end(CATEGORY_BATTLEPOWER);
    // A category outside CATEGORY_BATTLEPOWER gives 0 even if the player has points in it, so that
    // the parts agree with the total.
    return counts ? User::ResourcePointContainer().GetAmount(category) : 0;
}

// Adds the units to `power` one by one: with the strength of a hero, another order would change the last digit.
template <class Number>
static void AddUnits(Number& power, CUserBattlePower::IDs units, std::type_identity_t<Number> strength = 1) {
    for (const ObjID& unit : units) {
        // Value1 is the number of units. Heroes are left out because they count elsewhere: through
        // HeroesOf or as the strength factor.
        if (unit.Value1() < 1 || unit.Category() == EnumCategory::Hero) continue;
        const auto* const row = Util::GetBattlePowerQDT(unit.Category(), static_cast<std::int64_t>(unit.KIND()));
        if (row) power += strength * static_cast<Number>(row->GetBattlePower()) * static_cast<Number>(unit.Value1());
    }
}
// The type_identity_t keeps the strength out of template deduction: the type of `power` alone sets
// Number, and the strength is converted to it.
template <class Number>
static void AddUnitsOf(const ObjID& squadID, Number& power, std::type_identity_t<Number> strength = 1) {
    if (const auto squad = User::SquadContainer().GetData(squadID)) AddUnits(power, squad->GetUnitList(), strength);
}
static std::int64_t HeroesOf(CUserBattlePower::IDs squadIDs) {
    std::int64_t power = 0;
    for (const ObjID& squad : squadIDs) {
        // An empty id or a squad without a hero adds nothing.
        const auto hero = squad.IsEmpty() ? nullptr : User::HeroContainer().GetHeroBySquadID(squad);
        if (hero) power += hero->GetBattlePowerRuntime();
    }
    return power;
}

std::int64_t CUserBattlePower::CalcSquadsBattlePower(IDs squadIDs, bool exceptHero) {
    std::int64_t power = exceptHero ? 0 : HeroesOf(squadIDs);
    for (const ObjID& squad : squadIDs) AddUnitsOf(squad, power);
    return power;
}
std::int64_t CUserBattlePower::CalcSquadsDepartureBattlePower(IDs squadIDs) {
    std::int64_t power = HeroesOf(squadIDs);
    // Only the units are multiplied by the constant, not the heroes. If it were 3, a hero of 500
    // with two units of 50 would give 500 + 300 = 800.
    for (const ObjID& squad : squadIDs) AddUnitsOf(squad, power, COMMON_CONST_INFO::TROOP_BATTLEPOWER_UNIT_VALUE);
    return power;
}
std::int64_t CUserBattlePower::CalcSquadsBattlePowerVirtual(IDs squadIDs, IDs units, bool exceptHero) {
    // This also holds for an empty list, so without a real squad the result is 0 even when units
    // are given.
    if (std::ranges::all_of(squadIDs, &ObjID::IsEmpty)) return 0;
    std::int64_t power = exceptHero ? 0 : HeroesOf(squadIDs);
    AddUnits(power, units, COMMON_CONST_INFO::TROOP_BATTLEPOWER_UNIT_VALUE);
    return power;
}

// How much stronger a hero makes his units: the mean of what he and his equipment add to damage, defence and life.
static double StrengthOf(const ObjID& squadID) {
    std::int64_t sum = 0;
    const auto add = [&](const BuffProperties& properties) {
        for (const ObjID& property : properties) {
            const auto stat = property.Category<EnumBuffCategory>();
            const bool counts = stat == EnumBuffCategory::BaseDamage || stat == EnumBuffCategory::Defense ||
                                stat == EnumBuffCategory::MaxLife;
            if (counts) sum += property.GetValue();
        }
    };
    const auto hero = User::HeroContainer().GetHeroBySquadID(squadID);
    // A factor of 1 leaves the units' power as it is.
    if (!hero) return 1;
    if (const HeroLevelRow* const row = hero->GetQDTTABLE()) add(row->Properties);
    // Equipment counts only once it is unlocked. A slot whose item isn't in the inventory, or has
    // no row for its level, is skipped.
    if (hero->IsEquipmentUnlocked()) {
        for (const ObjID& id : hero->Equipments) {
            const auto worn = User::EquipInventoryContainer().GetData(id);
            const auto* const row =
                worn ? COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(worn->Kind(), worn->Level) : nullptr;
            if (row) add(row->Properties);
        }
    }
    // The sum is divided by the three stats, however many properties went into it, and 10'000
    // stands for 100 percent. Properties of 3000, 1500 and 1500 give 6000 / 3 = 2000, so the
    // factor is 1.2. A negative sum counts as 0, so the factor never falls below 1.
    return 1 + static_cast<double>(std::max<std::int64_t>(sum, 0)) / 3 / 10'000;
}
std::int64_t CUserBattlePower::CalcSquads_InnerBattlePower(IDs squadIDs) {
    double power = 0;
    for (const ObjID& squad : squadIDs) AddUnitsOf(squad, power, StrengthOf(squad));
    // Rounding down once at the end keeps the fractions of the squads: 10.6 and 10.6 give 21,
    // where rounding each would give 20.
    return static_cast<std::int64_t>(std::floor(power));
}
std::int64_t CUserBattlePower::CalcSquads_InnerBattlePowerVirtual(IDs squadIDs, IDs units) {
    // The call to back() below needs at least one squad. The hero of the last squad sets the
    // strength for all the units.
    if (squadIDs.empty()) return 0;
    double power = 0;
    AddUnits(power, units, StrengthOf(squadIDs.back()));
    return static_cast<std::int64_t>(std::floor(power));
}

// Power in a fight now

static std::int64_t MeanDamageOf(const IQDTBattleUnit& unit) {
    std::int64_t sum = 0, count = 0;
    for (const ObjID& id : unit.GetAttacks()) {
        const auto* const attack = COMMON_BATTLE_ATTACK_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
        if (attack) sum += attack->BaseDamage, ++count;
    }
    // Attacks without a row count neither in the sum nor in the number, and with none found the
    // result is 0 without a division. The mean is a whole number: 10 and 15 give 12.
    return count > 1 ? sum / count : sum;
}
static double PowerInFightOf(const ObjID& unit) {
    using Const = COMMON_CONST_INFO;
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
    if (!row) return 0;
    const auto worth = [&](EnumBuffCategory stat, std::int64_t base, std::int64_t coefficient) {
        const BuffValue buff = BuffContents::Battle(unit.Category()).GetBuffValue(BuffContents::EffectID(stat));
        // The buffed stat loses its fraction before it is weighted: 115.5 counts as 115, and a
        // coefficient of 5000 makes that 57.5.
        return std::trunc(buff.Buff(static_cast<double>(base))) * static_cast<double>(coefficient) / 10'000;
    };
    const double power =
        worth(EnumBuffCategory::BaseDamage, MeanDamageOf(*row), Const::BATTLE_POWER_COEFFICIENT_BASEDAMAGE) +
        worth(EnumBuffCategory::Defense, row->GetBaseDefense(), Const::BATTLE_POWER_COEFFICIENT_DEFENSE) +
        worth(EnumBuffCategory::MaxLife, row->GetMaxLife(), Const::BATTLE_POWER_COEFFICIENT_MAXLIFE);
    // Any category other than aircraft and vehicles gets the soldiers' ratio.
    const std::int64_t ratio = unit.Category() == EnumCategory::Aircraft  ? Const::BATTLE_POWER_AIRCRAFT_RATIO
                               : unit.Category() == EnumCategory::Vehicle ? Const::BATTLE_POWER_VEHICLE_RATIO
                                                                          : Const::BATTLE_POWER_SOLDIER_RATIO;
    return power * static_cast<double>(ratio) / 10'000;
}
std::int64_t CUserBattlePower::GetUnitBattlePower() {
    // Units outside and inside squads are merged by content id, so that each id is valued and
    // rounded just once.
    std::map<std::uint64_t, std::int64_t> counts;
    for (const auto& [id, unit] : User::UnitContainer().Repository()) counts[id.ContentID()] += unit->Count;
    for (const auto& [id, squad] : User::SquadContainer().Repository()) {
        for (const ObjID& unit : squad->GetUnitList()) counts[unit.ContentID()] += unit.Value1();
    }
    std::int64_t power = 0;
    for (const auto& [unit, count] : counts) {
        // The fraction is cut after multiplying by the count: three units worth 10.6 give 31, not
        // 30.
        power += static_cast<std::int64_t>(PowerInFightOf(ObjID(unit)) * static_cast<double>(count));
    }
    return power;
}

}  // namespace game
