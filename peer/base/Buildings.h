// The buildings of the player's base as they are now, and the work in them.
#pragma once
#include <cstdint>
#include <vector>

#include "core/Enums.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "peer/Answer.h"

namespace peer {
struct Player;

int LevelOf(Player& me, game::eBuildingKind building);  // for kinds that the player can build once
int CastleLevel(Player& me);
game::answer::INFO_BUILDING Headquarters(Player& me);
game::answer::INFO_BUILDING BarrackNow(Player& me);
game::answer::INFO_BUILDING AirStrip(Player& me);
std::vector<game::answer::INFO_BUILDING> Buildings(Player& me);
std::vector<game::answer::INFO_BUILDING> Levels(Player& me);  // the same buildings, but only their ids and levels

game::answer::INFO_TIMEDTASK* FindWork(Player& me, std::int64_t task);  // in any building; null: no such task
void TellReady(Player& me, Answers& answers);  // soldiers, missiles and all else that is finished

}  // namespace peer
