// Finds the reason why the game server refuses something that a window has offered. Mostly something has changed since
// the window was drawn.
#pragma once
#include <cstdint>

#include "net/ePACKET_ID.h"

namespace game::proto {
enum class Error : std::int32_t;
}

namespace peer {

game::proto::Error ReasonToRefuse(game::ePACKET_ID request);  // for a player who could have paid

}  // namespace peer
