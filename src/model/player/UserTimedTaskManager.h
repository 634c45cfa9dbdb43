// What the player's buildings, heroes and troops are busy with, and until when. So far only what listeners hear of a
// change.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_USER_TIMEDTASK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER_TIMEDTASK;
    bool taskRemoved = false, taskCanceled = false, taskExpired = false, taskFinishedByAccel = false;
    std::int64_t timedTaskID = 0;  // of a batch, the last
    ObjID targetObjID;
    EnumAcceleration accel{};
};

}  // namespace game
