// Where the battle is: for its camera, and for tutorials that wait for the player's squads.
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
std::optional<Vec3> FindTargetPosition();          // of the enemy that he has tapped

// The nearest one to the selected squads, or to the map's origin without any; also one in the fog. Null: there is none.
BattleObject* GetNearestUnitByCategory(EnumTarget target, std::span<const EnumCategory> categories);
BattleObject* GetDefenderPositionNearby(std::span<const EnumCategory> categories);  // an enemy; null without any, too

struct SquadPlace {
    std::vector<ObjID> units;  // those that live
    Vec3 position;
};
std::optional<SquadPlace> GetNearestAttackerSquadUnits(Vec3 goal);  // one of the player's
struct NearestUnits {
    ObjID unit;                // empty: none of them is seen
    ObjID attacker, defender;  // of the pair that fights at the least distance, if any does
};
NearestUnits GetNearestUnit(Vec3 goal, std::span<const ObjID> units);
std::optional<Vec3> GetNearestUnitPoint(Vec3 goal, const ObjID& squadID);

bool HasArrivedSelectedSquad();  // at least half of it stands, and nobody waits to go

}  // namespace BattleQueries
}  // namespace game
