// Where the player stands among all others.
#pragma once
#include "peer/Answer.h"
#include "peer/player/Rankings.h"

namespace peer {
struct Player;

Ranked InRankings(Player& me);
void TellNewRanks(Player& me, Answers& answers);  // after a fight he and his opponent may have another one

}  // namespace peer
