// What the game server answers about battles that the client shows: it begins them, and says what they bring.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

// Begins a battle that the client shows, with the player's soldiers as strong as his base makes them.
Answer Enter(Player& me, const game::ObjID& march);

}  // namespace peer
