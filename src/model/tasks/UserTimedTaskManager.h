// What the player's buildings, heroes and items are busy with, and he himself, and until when. A thing doesn't know its
// tasks, it is asked for here:
//     const auto& tasks = User::UserTimedTaskManager();
//     if (tasks.Contains(castle.MyObjID)) ...
//     for (const auto& task : tasks.Of(EnumAcceleration::Repair)) ...
//     if (const auto task = tasks.First(lab.MyObjID, &UserTimedTaskObj::AccelerationOfLearn)) Show(task->WorkingKind);
// A task whose time is up ends by itself, and what it worked on is done: the building has its new level.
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
    bool Expired() const { return IsOver; }      // told, never computed: one that comes too late still has to end

    EnumCategory TargetCategory() const { return TargetObjID.Category(); }
    std::int32_t TargetKind() const { return static_cast<std::int32_t>(TargetObjID.KIND()); }
    eBuildingKind WorkingBuilding() const;  // that does the work; INVALID for none
    std::int64_t Duration() const { return EndTime - BeginTime; }
    bool IsRunning() const;  // its time has begun and isn't up
    bool FinishedByAccel() const;
    bool AccelerationOfLearn() const;
    bool AccelerationOfProduct() const;
    std::int64_t TotalCount() const;  // of the units under repair

    const std::int64_t MyObjID;
    bool IsOver = false;
    ObjID TargetObjID;                        // a building, a hero, an item, the player
    ObjID OwnerID;                            // whose task it is
    std::int64_t BeginTime = 0, EndTime = 0;  // game time in milliseconds
    EnumAcceleration Acceleration{};          // its kind
    std::int16_t SubType = 0;                 // of a shield, an EnumShieldType
    std::int64_t AccelAmount = 0, HelpAccelAmount = 0;
    std::int64_t AccelTimeStamp = 0;

    // What it makes, learns or raises. 0 where the kind of task has no such thing.
    std::int32_t WorkingKind = 0, WorkingLevel = 0, WorkingSubLevel = 0, WorkingCount = 0;
    std::vector<std::int64_t> HelperIDs;                                 // guild members who helped
    std::vector<std::pair<std::uint64_t, std::int32_t>> WorkingObjects;  // units under repair: content id and count
};

struct DATA_BASE_INFO_USER_TIMEDTASK {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USER_TIMEDTASK;
    bool taskRemoved = false, taskCanceled = false, taskExpired = false, taskFinishedByAccel = false;
    std::int64_t timedTaskID = 0;  // of a batch, the last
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

    // By what they work on, its category, or their kind.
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

    // The player has cancelled what these records end: nothing gets built, raised or torn down.
    template <class Records>
    int Cancel(const Records& records) {
        m_canceling = true;
        const int changed = Update(records);
        m_canceling = false;
        return changed;
    }
    // The tasks as they are now, when the player enters the game. What isn't among them ended elsewhere, and his
    // buildings and the like already know.
    void Reload(const proto::List<proto::INFO_TIMEDTASK>& records);
    void EndTimedOut();  // runs by itself

    // Milliseconds until it ends; 0 without a task. The bonus is what the player gets for free.
    static std::int64_t GetRemainedTime(const UserTimedTaskObj* task, bool applyBonusTime = false);
    std::int64_t GetRemainedTime(std::int64_t taskID, bool applyBonusTime = false) const;
    // Of the work of that kind on a thing, any research counting as Learn; -1 when there is none.
    std::int64_t GetRemainedTime(const ObjID& target, EnumAcceleration kind, bool applyBonusTime = false) const;
    static std::int64_t GetBonusTime(const UserTimedTaskObj& task);        // seconds
    static std::int64_t GetAccelTime_FromUserItem(EnumAcceleration kind);  // seconds that all his items would take off

    // Research and production each have a general kind and special ones.
    static bool IsAccelerationOfLearn(EnumAcceleration kind);
    static bool IsAccelerationOfProduct(EnumAcceleration kind);
    static EnumAcceleration ConvertRootAccel(EnumAcceleration kind);    // the general one, for which there are items
    static EnumAcceleration VerifyAcceleration(EnumAcceleration kind);  // likewise, of research alone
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
