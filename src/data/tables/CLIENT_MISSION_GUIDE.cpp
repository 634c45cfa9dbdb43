/*
 * Reads a guide's timed task from the TimeTaskJump lists of its steps, which hold the target, the
 * acceleration and the work, in this order.
 */
#include "data/tables/CLIENT_MISSION_GUIDE.h"

#include "core/Enums.h"

namespace game {

ObjID CLIENT_MISSION_GUIDE::ConfirmCheckGuideJump(std::int64_t guideKIND, TimedTaskCheck isRunning) const {
    for (const tagTABLE& step : GetCollectTABLE(guideKIND)) {
        const List<ObjID> jump = step.TimeTaskJump;
        // Lists of another length are passed over, and the first step whose task runs wins.
        if (jump.size() == 3 && isRunning(jump[0], jump[1], jump[2])) return jump[0];
    }
    return {};
}

EnumAcceleration CLIENT_MISSION_GUIDE::GetJumpTaskAccelerationType(std::int64_t guideKIND) const {
    for (const tagTABLE& step : GetCollectTABLE(guideKIND)) {
        const List<ObjID> jump = step.TimeTaskJump;
        // The first step with a non-empty list decides, whether or not its task is running.
        if (!jump.empty()) return jump.size() > 1 ? EnumAcceleration(jump[1].KIND()) : EnumAcceleration::None;
    }
    return EnumAcceleration::None;
}

}  // namespace game
