// When the player was protected. So far only what listeners hear of a change.
#pragma once
#include <cstdint>

#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_USER_SHIELD_LOG {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER_SHIELD_LOG;
    std::uint64_t UpdatedID = 0;  // of a batch, the last
    bool isNewData = false;
};

}  // namespace game
