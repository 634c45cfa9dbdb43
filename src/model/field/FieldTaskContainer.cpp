/*
 * Answers questions about marches by narrowing lists step by step. An index gives the ids for an
 * owner, target or rally, `Held` turns them into marches, and `Filter` or `First` keeps what is
 * wanted. Changes arrive through `OnPostProcessData`, which gathers them in an event for
 * listeners. Questions about the player compare owners with `User::ObjID()`.
 */
#include "model/field/FieldTaskContainer.h"

#include "core/objects/TDefaultObjContainer.inl"
#include "data/local/FTLocalOptions.h"
#include "model/User.h"
#include "net/proto/INFO_FIELD.h"

namespace game {
// The template's bodies come from the .inl, so they are instantiated here for code that includes
// only the header.
template class TDefaultObjContainer<FieldTaskContainer, ObjID, FieldTaskObj, DATA_BASE_INFO_FIELDTASK>;

void DATA_BASE_INFO_FIELDTASK::AddTask(const Ptr<const FieldTaskObj>& march, bool removed) {
    // A later change to the same march replaces the earlier one. The map by defender keeps just
    // one march for each target, the last one added.
    dicChanged[march->MyObjID] = removed;
    dicChangedData[march->MyObjID] = march;
    dicChangedDataByDefenderID[march->DefenderID] = march;
}

static ObjID TaskID(const ObjID& id) {
    return id.Category() == EnumCategory::FieldTask ? id : ObjID();
}
ObjID FieldTaskContainer::ExportObjID(const proto::INFO_FIELD_TASK& record) {
    return TaskID(record.GameObjID());
}
ObjID FieldTaskContainer::ExportObjID(const proto::INFO_FIELD_TASK_SIMPLE& record) {
    return TaskID(record.GameObjID());
}

void FieldTaskContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id, const Ptr<FieldTaskObj>& task,
                                           DATA_BASE_INFO_FIELDTASK* event) {
    // After a failure there is no change to tell.
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    if (event) event->AddTask(task, removed);
    // Local options go only with a march that has finished; one removed for another reason keeps
    // them.
    if (removed && task->IsFinish()) FTLocalOptions::Remove(id.DatabaseID());
}

// Questions

FieldTaskContainer::Tasks FieldTaskContainer::Held(const Index<ObjID>::IDs& ids) const {
    Tasks tasks;
    // This order matters to callers: `First` returns the earliest match, and
    // `GetDataByDefenderTargetID` takes the last.
    for (const ObjID& id : ByArrival(*this, ids)) tasks.push_back(GetData(id));
    return tasks;
}
FieldTaskContainer::Tasks FieldTaskContainer::Filter(Tasks tasks, const Wanted& wanted) {
    // `tasks` is the method's own copy, so erasing leaves the container alone. The order of the
    // rest stays.
    std::erase_if(tasks, [&](const Task& task) { return !wanted(*task); });
    return tasks;
}
FieldTaskContainer::Task FieldTaskContainer::First(const Tasks& tasks, const Wanted& wanted) {
    const auto found = std::ranges::find_if(tasks, [&](const Task& task) { return wanted(*task); });
    return found == tasks.end() ? nullptr : *found;
}
static bool IsMine(const FieldTaskObj& task) {
    return task.OwnerID == User::ObjID();
}

FieldTaskContainer::Tasks FieldTaskContainer::GetDataByTargetID(const ObjID& targetID, EnumFieldTaskState state) const {
    return Filter(GetDataByTargetID(targetID), [&](const FieldTaskObj& task) { return task.Is(state); });
}
FieldTaskContainer::Tasks FieldTaskContainer::GetDataByTargetID(const ObjID& targetID, EnumFieldTaskKind kind,
                                                                EnumFieldTaskState state) const {
    return Filter(GetDataByTargetID(targetID, state),
                  [&](const FieldTaskObj& task) { return task.FieldTaskKind() == kind; });
}

FieldTaskContainer::Tasks FieldTaskContainer::GetMyData() const {
    return GetDataByOwnerID(User::ObjID());
}
FieldTaskContainer::Task FieldTaskContainer::GetMyData(const ObjID& taskID) const {
    const Task task = GetData(taskID);
    // Null for an unknown march as well as for someone else's.
    return task && IsMine(*task) ? task : nullptr;
}
FieldTaskContainer::Task FieldTaskContainer::GetDataByDefenderTargetID(const ObjID& targetID) const {
    const Tasks mine = Filter(GetDataByTargetID(targetID), IsMine);
    // The newest one, as `Held` lists by arrival and `Filter` keeps that order.
    return mine.empty() ? nullptr : mine.back();
}
FieldTaskContainer::Tasks FieldTaskContainer::GetMyDataByDefenderTargetContentID(std::uint64_t contentID) const {
    return Filter(GetMyData(), [&](const FieldTaskObj& task) { return task.DefenderID.ContentID() == contentID; });
}

// Rallies

static bool IsActiveLeader(const FieldTaskObj& task) {
    return task.IsRallyLeader() && !task.IsCombackHome();
}
static bool IsWithRally(const FieldTaskObj& task) {
    // A member is with the rally between reaching its meeting point and turning home.
    return !task.IsGotoRallyPointTarget() && !task.IsCombackHome();
}

FieldTaskContainer::Task FieldTaskContainer::GetLeaderRallyByOwnerID(const ObjID& ownerID) const {
    // Also finds a leader on the way home, unlike the active variants below.
    return First(GetDataByOwnerID(ownerID), &FieldTaskObj::IsRallyLeader);
}
FieldTaskContainer::Task FieldTaskContainer::GetLeaderRallyByAttackerID(const ObjID& attackerID) const {
    return First(GetDataByAttackerID(attackerID), &FieldTaskObj::IsRallyLeader);
}
FieldTaskContainer::Task FieldTaskContainer::GetActiveLeaderRallyByOwnerID(const ObjID& ownerID) const {
    return First(GetDataByOwnerID(ownerID), IsActiveLeader);
}
FieldTaskContainer::Task FieldTaskContainer::GetActiveLeaderRallyByAttackerID(const ObjID& attackerID) const {
    return First(GetDataByAttackerID(attackerID), IsActiveLeader);
}
FieldTaskContainer::Tasks FieldTaskContainer::GetMemberDataByRallyLeaderID(const ObjID& memberID,
                                                                           const ObjID& leaderTaskID) const {
    return Filter(GetDataByRallyLeaderTaskID(leaderTaskID),
                  [&](const FieldTaskObj& task) { return task.OwnerID == memberID; });
}
bool FieldTaskContainer::IsJoinStateRallyMember(const ObjID& ownerID, const ObjID& leaderTaskID) const {
    return First(GetMemberDataByRallyLeaderID(ownerID, leaderTaskID), IsWithRally) != nullptr;
}
int FieldTaskContainer::GetRallyMemberCount(const ObjID& leaderTaskID) const {
    const Tasks tasks = GetDataByRallyLeaderTaskID(leaderTaskID);
    // Leaves out only those still heading for the meeting point; being on the way home isn't
    // tested here, as it is in `IsJoinStateRallyMember`.
    return static_cast<int>(
        std::ranges::count_if(tasks, [](const Task& task) { return !task->IsGotoRallyPointTarget(); }));
}
FieldTaskContainer::Tasks FieldTaskContainer::GetTaskList_CityRally(const ObjID& cityID) const {
    // Narrows by target, then state, then kind, and last to leaders, so that each rally appears
    // once.
    return Filter(GetDataByTargetID(cityID, EnumFieldTaskKind::City, EnumFieldTaskState::CityWait),
                  &FieldTaskObj::IsRallyLeader);
}

std::optional<int> FieldTaskContainer::GetReadyBattleNumber(const ObjID& taskID, bool checkRallyLeader) const {
    const Task task = GetData(taskID);
    // No number for a march that is unknown, isn't for battle or isn't ready yet.
    if (!task || !task->IsTaskKind_Battle() || !task->IsReadyBattle()) return std::nullopt;
    // With `checkRallyLeader`, only the leader of a rally gets a number; its other troops get
    // none.
    if (checkRallyLeader && task->IsRallyType() && !task->IsRallyLeader()) return std::nullopt;
    // Members don't queue themselves, so a member looks for its leader's march.
    const ObjID fighter = task->IsRallyMember() ? task->RallyInfo.LeaderFieldTaskID : task->MyObjID;
    // Without the members, a rally takes one place however many troops it has.
    Tasks queue = Filter(GetDataByTargetID(task->DefenderID, EnumFieldTaskState::ReadyBattle),
                         [](const FieldTaskObj& each) { return !each.IsRallyMember(); });
    // Whoever's `EndTime` is earlier fights first. The sort must be stable so that equal times
    // keep the order of arrival.
    std::ranges::stable_sort(queue, {}, [](const Task& each) { return each->EndTime; });
    const auto place = std::ranges::find(queue, fighter, [](const Task& each) { return each->MyObjID; });
    // The comparison adds 1 for a fighter that is found, which turns the index into a place: index
    // 0 gives 1, index 2 gives 3.
    return static_cast<int>(place - queue.begin()) + (place != queue.end());
}

}  // namespace game
