// The player's VIP level. So far only what listeners hear of a change.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_VIP_DAILY_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_VIP_DAILY_REWARD;
    std::vector<ObjID> rewards;
};

}  // namespace game
