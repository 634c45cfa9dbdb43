// What the game server answers about things in the bag: it opens, uses, makes and sells them.
#pragma once
#include <vector>

#include "net/answer/INFO_SHIELD.h"

namespace peer {
struct Player;

std::vector<game::answer::INFO_SHIELD_LOG> ShieldLog(Player& me);

}  // namespace peer
