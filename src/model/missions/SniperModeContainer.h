// The player's progress as a sniper. So far only what listeners hear of a change.
#pragma once
#include <cstdint>

#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_SNIPERMODE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SNIPERMODE;
    std::int64_t ComboCnt = 0;  // hits in a row
};

}  // namespace game
