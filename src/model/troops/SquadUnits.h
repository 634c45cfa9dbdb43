// The units that a hero leads, as lists of squads show them: his real units, or those of a special battle.
//     const SquadUnits squad = UnitsOf(*hero);
//     lblPoints->text = Format("{0}/{1}", squad.used, squad.most);
#pragma once
#include <vector>

#include "core/ObjID.h"

namespace game {
class SquadEditData;
struct HeroObj;

enum class SquadPoints {
    Real,
    ForgottenLab,  // his units, scaled up to all his command points; without any, the best that the player can make
    GlobalPvp      // the best that the player can make, for that battle's command points
};

struct SquadUnits {
    std::vector<ObjID> units;         // the highest tier first, each with its count in Value1
    std::int64_t used = 0, most = 0;  // command points
    bool operator==(const SquadUnits&) const = default;
};
SquadUnits UnitsOf(const HeroObj& hero, SquadPoints points = SquadPoints::Real);
SquadUnits UnitsOf(const SquadEditData& edited);  // while the player changes it

}  // namespace game
