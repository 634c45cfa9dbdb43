// Who holds which title on this server. So far only what listeners hear of a change.
#pragma once
#include <cstdint>

#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_ROLE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_ROLE;
    std::uint64_t ContentID = 0;  // of a batch, the last
    bool Remove = false;
};

}  // namespace game
