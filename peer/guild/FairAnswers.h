// What the game server answers about a guild's gifts and its festival.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

void TellCelebrated(Player& me, Answers& answers);  // that a mission of the festival has brought its points

}  // namespace peer
