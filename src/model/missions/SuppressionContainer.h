// The stages of the explore battle that the player has cleared. So far only what listeners hear of a change.
#pragma once
#include <cstdint>

#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_SUPPRESSION_CLEAR {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SUPPRESSION_CLEAR;
    std::int64_t Kind = 0;  // of the stage that was cleared for the first time
};

}  // namespace game
