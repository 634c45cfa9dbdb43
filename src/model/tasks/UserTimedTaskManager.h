// The timed tasks of the player's buildings, heroes and items, and of the player himself. An object doesn't know its
// own tasks; ask for them here:
//     const auto& tasks = User::UserTimedTaskManager();
//     if (tasks.Contains(castle.MyObjID)) ...
//     for (const auto& task : tasks.Of(EnumAcceleration::Repair)) ...
//     if (const auto task = tasks.First(lab.MyObjID, &UserTimedTaskObj::AccelerationOfLearn)) Show(task->WorkingKind);
// When the time of a task is up, it ends by itself, and its result is applied: the building has its new level.
#pragma once
#include <functional>
#include <map>
#include <utility>
#include <vector>

#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_TIMEDTASK;
}  // namespace proto
class TimerBase;

struct UserTimedTaskObj {
    explicit UserTimedTaskObj(std::int64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_TIMEDTASK& record);
    void SetAccelTimeStamp(std::int64_t stamp);  // the server's time when it was accelerated
    bool Expired() const { return IsOver; }  // never computed from EndTime: a task that arrives late still has to end

    EnumCategory TargetCategory() const { return TargetObjID.Category(); }
    std::int32_t TargetKind() const { return static_cast<std::int32_t>(TargetObjID.KIND()); }
    eBuildingKind WorkingBuilding() const;  // the building that does the work; INVALID: none
    std::int64_t Duration() const { return EndTime - BeginTime; }
    bool IsRunning() const;  // its time isn't up yet
    bool FinishedByAccel() const;
    bool AccelerationOfLearn() const;
    bool AccelerationOfProduct() const;
    std::int64_t TotalCount() const;  // of the units under repair

    const std::int64_t MyObjID;
    bool IsOver = false;
    ObjID TargetObjID;                        // a building, a hero, an item, the player
    ObjID OwnerID;                            // whose task it is
    std::int64_t BeginTime = 0, EndTime = 0;  // game time in milliseconds
    EnumAcceleration Acceleration{};          // the kind of task
    std::int16_t SubType = 0;                 // for a shield: an EnumShieldType
    std::int64_t AccelAmount = 0, HelpAccelAmount = 0;
    std::int64_t AccelTimeStamp = 0;

    // What the task makes, learns or upgrades; 0 where its kind has no such thing.
    std::int32_t WorkingKind = 0, WorkingLevel = 0, WorkingSubLevel = 0, WorkingCount = 0;
    std::vector<std::int64_t> HelperIDs;                                 // guild members who helped
    std::vector<std::pair<std::uint64_t, std::int32_t>> WorkingObjects;  // units under repair: content id and count
};

struct DATA_BASE_INFO_USER_TIMEDTASK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER_TIMEDTASK;
    bool taskRemoved = false, taskCanceled = false, taskExpired = false, taskFinishedByAccel = false;
    std::int64_t timedTaskID = 0;  // of the last change in a batch
    ObjID targetObjID;
    EnumAcceleration accel{};
};

class UserTimedTaskManager final
    : public TTimedTaskContainer<UserTimedTaskManager, UserTimedTaskObj, DATA_BASE_INFO_USER_TIMEDTASK> {
public:
    using Task = Ptr<const UserTimedTaskObj>;
    using Wanted = std::function<bool(const UserTimedTaskObj&)>;

    UserTimedTaskManager();
    ~UserTimedTaskManager() override;
    static std::int64_t ExportObjID(const proto::INFO_TIMEDTASK& record);

    // Find tasks by the object that they work on, by its category, or by their own kind.
    using Base::Contains;
    bool Contains(const ObjID& target) const { return m_byTarget->contains(target); }
    bool Contains(EnumCategory target) const { return m_byCategory->contains(target); }
    bool Contains(EnumAcceleration kind) const { return m_byKind->contains(kind); }
    std::vector<Task> Of(const ObjID& target) const;
    std::vector<Task> Of(EnumCategory target) const;
    std::vector<Task> Of(EnumAcceleration kind) const;
    template <class Group>
    Task First(const Group& group, const Wanted& wanted) const {  // null when there is none
        for (const Task& task : Of(group)) {
            if (wanted(*task)) return task;
        }
        return nullptr;
    }

    // For records that end tasks which the player has cancelled: nothing gets built, upgraded or torn down.
    template <class Records>
    int Cancel(const Records& records) {
        m_canceling = true;
        const int changed = Update(records);
        m_canceling = false;
        return changed;
    }
    // Replaces all tasks when the player enters the game. A task that is no longer there ended on the server, and the
    // player's buildings and so on already have its result.
    void Reload(const proto::List<proto::INFO_TIMEDTASK>& records);
    void EndTimedOut();  // called by a timer

    // Milliseconds until the task ends; 0 without a task. The bonus is the time that the player gets for free.
    static std::int64_t GetRemainedTime(const UserTimedTaskObj* task, bool applyBonusTime = false);
    std::int64_t GetRemainedTime(std::int64_t taskID, bool applyBonusTime = false) const;
    // The same for this kind of task on `target`; any research counts as Learn. -1: there is no such task.
    std::int64_t GetRemainedTime(const ObjID& target, EnumAcceleration kind, bool applyBonusTime = false) const;
    static std::int64_t GetBonusTime(const UserTimedTaskObj& task);        // seconds
    static std::int64_t GetAccelTime_FromUserItem(EnumAcceleration kind);  // seconds that the player's items would save

    // Research and production each have a general kind and special ones.
    static bool IsAccelerationOfLearn(EnumAcceleration kind);
    static bool IsAccelerationOfProduct(EnumAcceleration kind);
    static EnumAcceleration ConvertRootAccel(EnumAcceleration kind);    // the general kind, for which there are items
    static EnumAcceleration VerifyAcceleration(EnumAcceleration kind);  // the same, but only for research
    static bool CanAccelerate(const UserTimedTaskObj* task, EnumAcceleration itemKind);

private:
    void OnPostProcessData(eObjContainerProcess result, const std::int64_t& id, const Ptr<UserTimedTaskObj>& task,
                           DATA_BASE_INFO_USER_TIMEDTASK* event) override;
    void OnPostWork(eObjContainerMethod method) override;
    void OnTimer(TimerBase& timer, bool invoked);
    void Finish(const UserTimedTaskObj& task) const;
    std::string CompletionText(const UserTimedTaskObj& task) const;

    Index<ObjID> m_byTarget{this, [](const UserTimedTaskObj& task) { return task.TargetObjID; }};
    Index<EnumCategory> m_byCategory{this, [](const UserTimedTaskObj& task) { return task.TargetCategory(); }};
    Index<EnumAcceleration> m_byKind{this, [](const UserTimedTaskObj& task) { return task.Acceleration; }};
    Ptr<TimerBase> m_timer;
    bool m_canceling = false;
    bool m_reloading = false;
};

}  // namespace game
