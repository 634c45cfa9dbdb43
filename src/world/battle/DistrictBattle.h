// Starts the battles for the home base's districts. The server has no part in them: the client itself makes the data
// for the battle library, from the district's row and the player's squads.
//     const auto squads = DistrictBattle::CreateAutoSquad(district);
//     DistrictBattle::Start(district, squads);
#pragma once
#include <cstdint>
#include <vector>

#include "core/ObjID.h"

namespace game::DistrictBattle {

// Each squad lists its hero and then its units. A unit's count is its id's Value2.
using Squads = std::vector<std::vector<ObjID>>;

Squads CreateAutoSquad(std::int32_t district);  // empty for an unknown district
void Start(std::int32_t district, const Squads& squads);

std::vector<std::uint8_t> CreateData(std::int32_t district,
                                     const Squads& squads);  // a BT_BATTLE_ENTER_DATA, or nothing
std::vector<std::int64_t> SplitUnitCount(EnumCategory category, std::int64_t count);  // into units on the battlefield

// The tutorial that a district may play during its battle.
void PlayDistrictTutorial();
void StopDistrictTutorial();

}  // namespace game::DistrictBattle
