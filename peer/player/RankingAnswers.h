// The player's place in the rankings.
#pragma once
#include "peer/Answer.h"
#include "peer/player/Rankings.h"

namespace peer {
struct Player;

Ranked InRankings(Player& me);
void TellNewRanks(Player& me, Answers& answers);  // after a fight, which may change his rank and his opponent's

}  // namespace peer
