// The guilds that the player has left, as they were.
#pragma once
#include <map>
#include <tuple>

#include "core/ObjID.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildYard.h"

namespace peer {

struct LeftGuilds : std::map<game::ObjID, std::tuple<GuildFriends, GuildFair, GuildBoard, GuildYard>> {};

}  // namespace peer
