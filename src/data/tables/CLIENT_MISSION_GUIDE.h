// The steps of mission guides: windows and controls to point at, and timed tasks that are shown instead while they run.
#pragma once
#include "core/EnumsFwd.h"
#include "data/tables/base/CLIENT_MISSION_GUIDE.h"

namespace game {

class CLIENT_MISSION_GUIDE final : public gen::CLIENT_MISSION_GUIDE {
public:
    // Whether the player has a timed task of this acceleration for this target, with this work.
    using TimedTaskCheck = bool (*)(const ObjID& targetID, const ObjID& acceleration, const ObjID& workingTargetID);

    // The target of the guide's timed task that is already running; empty: none is.
    ObjID ConfirmCheckGuideJump(std::int64_t guideKIND, TimedTaskCheck isRunning) const;
    EnumAcceleration GetJumpTaskAccelerationType(std::int64_t guideKIND) const;  // of the guide's timed task
};

}  // namespace game
