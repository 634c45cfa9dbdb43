// Why the game server refuses what a window has offered: mostly something has changed since it was drawn.
#pragma once
#include <cstdint>

#include "net/ePACKET_ID.h"

namespace game::proto {
enum class Error : std::int32_t;
}

namespace peer {

game::proto::Error ReasonToRefuse(game::ePACKET_ID request);  // for players who can pay what it costs

}  // namespace peer
