// The missions of the server's chronicle that are over. So far only what listeners hear of a change.
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_WORLD_MISSION_HISTORY {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_WORLD_MISSION_HISTORY;
    struct SimpleInfo {
        bool isExist = false;
        std::int32_t State = 0;
    };
    ObjID id;  // of a batch, the last
    SimpleInfo kPrevInfo, kCurrInfo;
    bool isRemoved = false;
};

}  // namespace game
