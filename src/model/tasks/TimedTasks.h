// What the player's buildings, heroes and items are busy with, and until when.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "model/player/UserTimedTaskManager.h"

namespace game {
namespace proto {
struct INFO_TIMEDTASK;
}

struct UserTimedTaskObj {
    explicit UserTimedTaskObj(std::int64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_TIMEDTASK& record);
    bool Expired() const { return IsOver; }  // told, not computed: one that comes too late still has to end

    const std::int64_t MyObjID;
    ObjID TargetObjID;
    EnumAcceleration Acceleration{};
    std::int64_t BeginTime = 0, EndTime = 0;  // game time, milliseconds
    bool IsOver = false;
};

struct TASKS_CHANGED {
    static constexpr std::string_view ID = "BOTH.TASKS";
    void SetCurr(const UserTimedTaskObj* task, bool removed) { id = task->MyObjID, taskRemoved = removed; }
    std::int64_t id = 0;
    bool taskRemoved = false;
};

class TimedTasks final : public TTimedTaskContainer<TimedTasks, UserTimedTaskObj, TASKS_CHANGED> {
public:
    static std::int64_t ExportObjID(const proto::INFO_TIMEDTASK& record);
    Index<ObjID>::IDs Of(const ObjID& target) const;
    void EndTimedOut();

private:
    Index<ObjID> m_byTarget{this, [](const UserTimedTaskObj& task) { return task.TargetObjID; }};
    Index<EnumAcceleration> m_byKind{this, [](const UserTimedTaskObj& task) { return task.Acceleration; }};
};

}  // namespace game
