// What the game server answers about what a guild has on the map, and its fights there.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

void TellInvaders(Player& me, Answers& answers);  // how the guild's fights against them go

}  // namespace peer
