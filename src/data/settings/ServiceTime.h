// Since when the game server, and the service as a whole, have been running.
#pragma once
#include <cstdint>

#include "core/time/Time.h"

namespace game::Util {

// As the login tells it. True when the server has been started anew since the player was last here.
bool SetGameServerTime(std::int64_t ServerCreateTime, std::int64_t ServerStartTime);

DateTime GetServiceStartTime();
TimeSpan GetServiceTime();  // since then

}  // namespace game::Util
