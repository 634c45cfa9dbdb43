// What the game server answers about soldiers and machines, and the squads that they fill.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

bool JoinRepaired(Player& me);  // true: there were some
void TellRepaired(Player& me, Answers& answers);
Answer TellTrained(Player& me, const game::ObjID& units);  // the missions that these units advance

}  // namespace peer
