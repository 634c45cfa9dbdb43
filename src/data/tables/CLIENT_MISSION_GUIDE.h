// The steps by which a mission guide leads the player: windows and controls to point at, and running work that will do
// instead.
#pragma once
#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_MISSION_GUIDE.h"

namespace game {

class CLIENT_MISSION_GUIDE final : public gen::CLIENT_MISSION_GUIDE {
public:
    // Whether the player's timed tasks include one of this acceleration for this target, with this work.
    using TimedTaskCheck = bool (*)(const ObjID& targetID, const ObjID& acceleration, const ObjID& workingTargetID);

    // Where the player has already begun what the guide would show him; empty when nowhere.
    ObjID ConfirmCheckGuideJump(std::int64_t guideKIND, TimedTaskCheck isRunning) const;
    EnumAcceleration GetJumpTaskAccelerationType(std::int64_t guideKIND) const;  // of such work
};

}  // namespace game
