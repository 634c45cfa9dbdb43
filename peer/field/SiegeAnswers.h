// What the game server answers about cities: their sieges, and the invasion of the neighbouring server.
#pragma once
#include "peer/Answer.h"
#include "peer/field/Siege.h"

namespace peer {
struct Player;

Answer TellFall(const Siege& siege);
void GiveUpCity(Player& me);
void TellOfCity(Player& me, Siege::News news);

}  // namespace peer
