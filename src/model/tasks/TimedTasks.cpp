/*
 * Fills tasks from server records, finds them by target and marks those whose time is up. Being
 * over is a flag that a record or EndTimedOut sets, not something worked out from the clock on
 * reading.
 */
#include "model/tasks/TimedTasks.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/GameTimer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_TIMEDTASK.h"

namespace game {
template class TDefaultObjContainer<TimedTasks, std::int64_t, UserTimedTaskObj, TASKS_CHANGED>;

void UserTimedTaskObj::SetData(const proto::INFO_TIMEDTASK& record) {
    constexpr std::int64_t kGrace = 500;
    Take(IsOver, record.RemoveFlag());
    Take(TargetObjID, record.GameObjID());
    Take(Acceleration, record.Acceleration());
    // Both times move by the same 500 ms, so the length of the task stays the same.
    BeginTime = record.BeginTime() + kGrace;
    EndTime = record.EndTime() + kGrace;
}
std::int64_t TimedTasks::ExportObjID(const proto::INFO_TIMEDTASK& record) {
    return record.TaskUID();
}
TimedTasks::Index<ObjID>::IDs TimedTasks::Of(const ObjID& target) const {
    return m_byTarget->GetValues(target);
}
void TimedTasks::EndTimedOut() {
    std::vector<std::int64_t> over;
    for (const auto& [id, task] : Repository()) {
        // Ids are gathered first, so that Modify doesn't change the repository while the loop
        // walks through it.
        if (task->EndTime < GameTimer::Now().count()) over.push_back(id);
    }
    Modify(over, [](UserTimedTaskObj& task) { task.IsOver = true; });
}

}  // namespace game
