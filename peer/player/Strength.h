// What makes a player stronger, and how strong he is with it.
#pragma once
#include <vector>

#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_LAB.h"
#include "peer/battles/Arena.h"
#include "peer/player/Buffs.h"
#include "peer/player/Power.h"

namespace peer {
struct Player;

constexpr int kSecondBuilder = 39'010;  // CONSTRUCTION_STATIC_BUFF_KIND in COMMON_CONST_INFO

std::vector<game::answer::INFO_LAB> LearnedForGood(Player& me);  // permanent effects, besides research
Buffs BuffsNow(Player& me);
Buffs BuffsInFight(Player& me);  // also with equipment, looks and temporary effects
FactoryLevels FactoriesNow(Player& me);
Help HelpInFight(Player& me);
Power PowerNow(Player& me);
game::answer::INFO_ASSET MostPower(Player& me);  // the highest so far

}  // namespace peer
