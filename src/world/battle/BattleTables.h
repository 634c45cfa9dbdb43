// Packs the rows that matter to battles into one BT_BATTLE_QDT_DATA for the battle library. The server compares a
// digest of it, so each byte has to be in its place.
#pragma once
#include <cstdint>
#include <vector>

namespace game {

std::vector<std::uint8_t> MakeBattleTables();

}  // namespace game
