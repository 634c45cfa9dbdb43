// Finds places and units in the battle, for its camera and for tutorials that wait for the player's squads.
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "engine/Math.h"

namespace game {
class BattleObject;

namespace BattleQueries {
using engine::Vec3;

std::optional<Vec3> FindSelectedCenterPosition();  // of the selected squads
std::optional<Vec3> FindTargetPosition();          // of the enemy that the player has tapped

// The unit nearest to the selected squads, or to the map's origin if none is selected; the fog may hide it. Null if
// there is none.
BattleObject* GetNearestUnitByCategory(EnumTarget target, std::span<const EnumCategory> categories);
// The nearest enemy. Null also if no squad is selected.
BattleObject* GetDefenderPositionNearby(std::span<const EnumCategory> categories);

struct SquadPlace {
    std::vector<ObjID> units;  // only living ones
    Vec3 position;
};
std::optional<SquadPlace> GetNearestAttackerSquadUnits(Vec3 goal);  // the player's squad that is nearest
struct NearestUnits {
    ObjID unit;                // the nearest one; empty: none is shown
    ObjID attacker, defender;  // the two that fight at the shortest distance, if any do
};
NearestUnits GetNearestUnit(Vec3 goal, std::span<const ObjID> units);
std::optional<Vec3> GetNearestUnitPoint(Vec3 goal, const ObjID& squadID);

bool HasArrivedSelectedSquad();  // at least half of its units stand, and none has yet to set off

}  // namespace BattleQueries
}  // namespace game
