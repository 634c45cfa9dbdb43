// What a hero leads, as lists of squads show it: his real units, or those of a battle that is only played with squads.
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
    ForgottenLab,  // as many as he can lead of what he has, or of the best that the player can make
    GlobalPvp      // of the best alone, with the command points of that battle
};

struct SquadUnits {
    std::vector<ObjID> units;         // of the highest tier first, with their count in Value1
    std::int64_t used = 0, most = 0;  // command points
    bool operator==(const SquadUnits&) const = default;
};
SquadUnits UnitsOf(const HeroObj& hero, SquadPoints points = SquadPoints::Real);
SquadUnits UnitsOf(const SquadEditData& edited);  // while the player changes it

}  // namespace game
