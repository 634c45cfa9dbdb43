// What the game server answers about heroes.
#pragma once

namespace peer {
struct Player;

void DischargeHealed(Player& me);  // and tells the client

}  // namespace peer
