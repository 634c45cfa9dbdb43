/*
 * Builds the list of units and the points to show for a hero, either from his real squad, from an
 * edited one, or worked out for a special battle. UnitsOf picks the source, LabUnits scales the
 * real squad or falls back to BestUnits, and every filled result passes through Sorted. Nothing is
 * stored, so each call reflects the current containers.
 */
#include "model/troops/SquadUnits.h"

#include <algorithm>

#include "data/loading/ContentRows.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/Requirements.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadEditData.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitOrder.h"

namespace game {

static const IQDTBattleUnit* RowOf(const ObjID& unit) {
    return QdtManager::GetQDTUnit<IQDTBattleUnit>(unit);
}
static SquadUnits Sorted(SquadUnits squad) {
    // Units without a row must go first, because the sort below reads the tier through the row
    // without a test.
    std::erase_if(squad.units, [](const ObjID& unit) { return !RowOf(unit); });
    std::ranges::stable_sort(squad.units, std::greater(), [](const ObjID& unit) { return RowOf(unit)->GetTier(); });
    return squad;
}

// The best unit that the player can make for the hero, as many as the points allow; empty when he can make none.
static std::vector<ObjID> BestUnits(EnumCategory type, std::int64_t points) {
    const auto factory = User::BuildingContainer().FindBuilding(UnitOrder::FactoryOf(type));
    const BuildingRow* const step = factory ? factory->GetQDT() : nullptr;
    if (!step) return {};
    ObjID best;
    std::int64_t bestTier = 0;
    for (const ObjID& product : step->Products) {
        const auto* const row = Util::GetStandardQDT(type, static_cast<std::int64_t>(product.KIND()));
        // The tier is compared before the requirements, so these are checked only for a product
        // that would win. Of equal tiers, the first that qualifies stays.
        if (!row || (!best.IsEmpty() && row->GetTier() <= bestTier)) continue;
        if (!Util::VerifyRequirements(row->GetRequirements())) continue;
        best = ObjID(type, product.KIND());
        bestTier = row->GetTier();
    }
    const std::int64_t cost = best.IsEmpty() ? 0 : Util::GetCommandCostPerUnit(best.ContentID());
    // Covers both the case that no product qualified and a cost of 0, by which the next line would
    // divide.
    if (cost < 1) return {};
    // Whole units only: 1000 points at a cost of 30 give 33.
    return {best.ModValue1(points / cost)};
}

static std::vector<ObjID> LabUnits(const HeroObj& hero, const SquadObj& squad) {
    const std::int64_t points = hero.GetMaxCommandPoint(), used = squad.GetControlPoint();
    if (used < 1) return BestUnits(hero.GetUnitType(), points);
    std::vector<ObjID> units = squad.GetUnitList();
    const double rate = static_cast<double>(points) / static_cast<double>(used);
    for (ObjID& unit : units) {
        // Each count is rounded down on its own. With 300 points and 200 used, the rate is 1.5 and
        // 5 units become 7, so the sum can stay below the full points.
        unit = unit.ModValue1(static_cast<std::int64_t>(static_cast<double>(unit.Value1()) * rate));
    }
    return units;
}

SquadUnits UnitsOf(const HeroObj& hero, SquadPoints points) {
    const auto squad = User::SquadContainer().GetData(hero.SquadID);
    // A hero without a squad gets an empty result in each mode, even for GlobalPvp, which doesn't
    // read the squad's units.
    if (!squad) return {};
    const std::int64_t most = hero.GetMaxCommandPoint();
    switch (points) {
        case SquadPoints::ForgottenLab:
            // Used and most are both given as the full points, whatever the rounding in LabUnits
            // left over.
            return Sorted({LabUnits(hero, *squad), most, most});
        case SquadPoints::GlobalPvp: {
            const std::int64_t there = BuffContents::GetBuffedCP_GlobalPVP(hero);
            return Sorted({BestUnits(hero.GetUnitType(), there), there, there});
        }
        default:
            return Sorted({squad->GetUnitList(), squad->GetControlPoint(), most});
    }
}
SquadUnits UnitsOf(const SquadEditData& edited) {
    return Sorted({edited.Units(), edited.TotalCC(), edited.MaxCC()});
}

}  // namespace game
