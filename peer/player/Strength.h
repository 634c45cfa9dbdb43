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

constexpr int kSecondBuilder = 39'010;  // CONSTRUCTION_STATIC_BUFF_KIND

std::vector<game::answer::INFO_LAB> LearnedForGood(Player& me);  // beside his research: what works for him for good
Buffs BuffsNow(Player& me);
Buffs BuffsInFight(Player& me);  // with what he wears, has made of himself and works for a while
FactoryLevels FactoriesNow(Player& me);
Help HelpInFight(Player& me);
Power PowerNow(Player& me);
game::answer::INFO_ASSET MostPower(Player& me);  // that he has ever had

}  // namespace peer
