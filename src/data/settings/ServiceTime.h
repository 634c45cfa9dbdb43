// When the game server was last started, and when it was opened to players.
#pragma once
#include <cstdint>

#include "core/time/Time.h"

namespace game::Util {

// Stores the times that the login brings. True if the server has been restarted since the last login.
bool SetGameServerTime(std::int64_t ServerCreateTime, std::int64_t ServerStartTime);

DateTime GetServiceStartTime();
TimeSpan GetServiceTime();  // how long this game server has been open

}  // namespace game::Util
