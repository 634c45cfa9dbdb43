// Battles for the home base's districts. The server has no part in them: the client makes up what the battle library
// has to know, from the district's row and the player's squads.
//     const auto squads = DistrictBattle::CreateAutoSquad(district);
//     DistrictBattle::Start(district, squads);
#pragma once
#include <cstdint>
#include <vector>

#include "core/ObjID.h"

namespace game::DistrictBattle {

// Each squad is its hero and then its units, whose counts are their Value2.
using Squads = std::vector<std::vector<ObjID>>;

Squads CreateAutoSquad(std::int32_t district);  // none for an unknown district
void Start(std::int32_t district, const Squads& squads);

std::vector<std::uint8_t> CreateData(std::int32_t district,
                                     const Squads& squads);  // a BT_BATTLE_ENTER_DATA, or nothing
std::vector<std::int64_t> SplitUnitCount(EnumCategory category, std::int64_t count);  // into units on the battlefield

// What a district tells during its battle, if it does.
void PlayDistrictTutorial();
void StopDistrictTutorial();

}  // namespace game::DistrictBattle
