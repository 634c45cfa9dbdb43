// The data tables as the battle library reads them: the rows that matter to a battle, as one BT_BATTLE_QDT_DATA. The
// server compares their digest, so each byte has its place.
#pragma once
#include <cstdint>
#include <vector>

namespace game {

std::vector<std::uint8_t> MakeBattleTables();

}  // namespace game
