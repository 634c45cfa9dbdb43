// What the game server answers when a player chats.
#pragma once
#include "peer/Answer.h"

namespace peer {
struct Player;

Answers LatestChats(Player& me);

}  // namespace peer
