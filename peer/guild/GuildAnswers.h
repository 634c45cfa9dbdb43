// What the game server answers about guilds: who is in them, and what they are called.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

void TellWhoJoins(Player& me, Answers& answers);  // a guild that takes the player in, or people who join his

}  // namespace peer
