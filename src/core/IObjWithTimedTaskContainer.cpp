/*
 * Reports a timed task id that a container doesn't know, both to the debug log and to ZQLogger,
 * which also gets the user and the target's content id. It leaves the task and the object as they
 * are.
 */
#include "core/IObjWithTimedTaskContainer.h"

#include "core/QDebug.h"
#include "model/User.h"
#include "platform/ZQLogger.h"

namespace game {

void IObjWithTimedTaskContainer::ReportUnknownTask(const ObjID& targetObjID, std::int64_t timedTaskID) {
    QDebug::LogError("[Critical] Unknown TimedTaskID - {0}", timedTaskID);
    ZQLogger::Error("BaseObjContainer.RegisterTimedTaskToBaseObj",
                    {{"UserID", std::to_string(User::UserID())},
                     {"errContentID", std::to_string(targetObjID.ContentID())},
                     {"errTaskID", std::to_string(timedTaskID)}});
}

}  // namespace game
