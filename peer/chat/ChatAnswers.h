// What the game server answers to what a player says to others.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

Answers LatestChats(Player& me);

}  // namespace peer
