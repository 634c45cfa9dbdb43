// Which music belongs to a stage, as things stand there.
#pragma once
#include <string>

namespace game {

enum class StageType;

std::string TerritoryMusic();
std::string DefaultTerritoryMusic();      // without the season's
std::string StageMusic(StageType stage);  // empty: none of its own

}  // namespace game
