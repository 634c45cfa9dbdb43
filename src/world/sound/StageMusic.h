// Picks the background music of a stage by what is going on there.
#pragma once
#include <string>

namespace game {

enum class StageType;

std::string TerritoryMusic();
std::string DefaultTerritoryMusic();      // without the season's music
std::string StageMusic(StageType stage);  // empty: the stage has no music of its own

}  // namespace game
