/*
 * Keeps the live events that the server schedules, answers questions about them by group, and
 * applies the side effects when one arrives or goes. Group queries go through the category index
 * and then arrival order, so a method that needs a single event takes the one that came first.
 * Reward questions join an event's table rows with the player's points and reward states from the
 * User containers. When an event changes, the pre-process hook notes the stored run and the
 * post-process hook compares it with the new one; they share m_runBefore and depend on running in
 * that order.
 */
#include "model/events/MissionScheduleContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/INFO_MISSION.h"

namespace game {
template class TDefaultObjContainer<MissionScheduleContainer, ObjID, ServerScheduleObj,
                                    DATA_BASE_INFO_MISSION_SCHEDULE>;

using Schedule = MissionScheduleContainer::Schedule;
using RewardStep = MissionScheduleContainer::RewardStep;

ObjID MissionScheduleContainer::ExportObjID(const proto::INFO_MISSION_SCHEDULE& record) {
    return ObjID(EnumCategory::Mission, record.KIND());
}

// Groups

std::vector<ObjID> MissionScheduleContainer::Get_ServerScheduleGroupEvent(EnumEventCategory group) const {
    // The order matters beyond display: GetServerScheduleObj takes the front of this list, and the
    // point type and default reward steps of a group follow from that choice.
    return ByArrival(*this, m_byGroup->GetValues(group));
}
std::vector<Schedule> MissionScheduleContainer::OfGroup(EnumEventCategory group) const {
    std::vector<Schedule> schedules;
    for (const ObjID& id : Get_ServerScheduleGroupEvent(group)) schedules.push_back(GetData(id));
    return schedules;
}
Schedule MissionScheduleContainer::GetServerScheduleObj(EnumEventCategory group) const {
    const auto ids = Get_ServerScheduleGroupEvent(group);
    return ids.empty() ? nullptr : GetData(ids.front());
}
// Looks the event up by its id and then compares the category, so a live event of another group
// with this kind gives false.
bool MissionScheduleContainer::ExistEvent(EnumEventCategory group, std::uint64_t kind) const {
    const Schedule schedule = GetData(ObjID(EnumCategory::Mission, kind));
    return schedule && schedule->EventCategory == group;
}
EnumResourcePoint MissionScheduleContainer::Get_ResourcePointType(EnumEventCategory group) const {
    const Schedule first = GetServerScheduleObj(group);
    return first ? first->resourcePoint : EnumResourcePoint::NonePoint;
}
// Appends only kinds that are not in the list yet and keeps the order of first appearance. Events
// with missions 7, 9 and then 9, 12 give 7, 9, 12.
static void AddKinds(std::vector<std::uint64_t>& kinds, List<ObjID> ids) {
    for (const ObjID& id : ids) {
        if (std::ranges::find(kinds, id.KIND()) == kinds.end()) kinds.push_back(id.KIND());
    }
}
std::vector<std::uint64_t> MissionScheduleContainer::Get_ContainMissionKinds(EnumEventCategory group) const {
    std::vector<std::uint64_t> kinds;
    for (const Schedule& schedule : OfGroup(group)) AddKinds(kinds, schedule->Missions);
    return kinds;
}
std::vector<std::uint64_t> MissionScheduleContainer::Get_ContainBuffKinds(EnumEventCategory group) const {
    std::vector<std::uint64_t> kinds;
    for (const Schedule& schedule : OfGroup(group)) {
        // Buffs are listed per run, so the row needs the schedule's Serial as well as its kind. A
        // run without a row adds nothing.
        const auto* const run = COMMON_MISSION_EVENT_INFO::Instance().GetMEMBERS(schedule->GetKIND(), schedule->Serial);
        if (run) AddKinds(kinds, run->lstBuffs);
    }
    return kinds;
}
// True also when the group has no event or its events have no missions, because all_of holds for
// an empty list. Callers that need a live event must check for one separately.
bool MissionScheduleContainer::Check_ValidEventMission(EnumEventCategory group) const {
    return std::ranges::all_of(Get_ContainMissionKinds(group), [](std::uint64_t kind) {
        return User::MissionContainer().CheckPreRequirement(static_cast<std::int64_t>(kind));
    });
}
float MissionScheduleContainer::GetDisplayPerCentValue(EnumEventCategory group) const {
    const Schedule first = GetServerScheduleObj(group);
    // Without an event this asks for group 0 and sequence 0. If no row is found, the result is the
    // neutral 1.
    const auto* const reward = COMMON_MISSION_EVENT_INFO::Instance().GetREWARD(first ? first->rewardGroupID : 0,
                                                                               first ? first->RewardSequenceID : 0);
    return reward ? reward->DisplayPerCentValue : 1;
}

// Rewards

Rows<RewardStep> MissionScheduleContainer::Get_PointRewardInfo(EnumEventCategory group, std::int64_t eventKind) const {
    // A given kind must be live in this very group. Otherwise the result is empty rather than the
    // steps of the group's first event, which would be the wrong rewards.
    if (eventKind > 0 && !ExistEvent(group, eventKind)) return {};
    const Schedule schedule =
        eventKind > 0 ? GetData(ObjID(EnumCategory::Mission, eventKind)) : GetServerScheduleObj(group);
    return schedule ? COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(schedule->rewardKind) : Rows<RewardStep>();
}
// A step without requirements is open to everyone; otherwise one fitting Commander requirement is
// enough. Its KIND is the lowest level and its Value1 the highest, both included: with 10 and 20,
// levels 10 and 20 pass and 21 does not. Requirements of other categories never fit, so a step
// that has only those stays closed.
bool MissionScheduleContainer::Check_PointRewardPreRequirement(const RewardStep& step, int level) {
    return step.Requirements.empty() || std::ranges::any_of(step.Requirements, [&](const ObjID& required) {
               return required.Category() == EnumCategory::Commander && static_cast<int>(required.KIND()) <= level &&
                      level <= required.Value1();
           });
}
// Collects pointers to the rows instead of copies, in table order. The callers receive null for no
// entry, only a shorter or empty list.
template <class Wanted>
static std::vector<const RewardStep*> Select(const Rows<RewardStep>& steps, const Wanted& wanted) {
    std::vector<const RewardStep*> selected;
    for (const RewardStep& step : steps) {
        if (wanted(step)) selected.push_back(&step);
    }
    return selected;
}
std::vector<const RewardStep*> MissionScheduleContainer::Meet_RequirementPointRewardList(
    EnumEventCategory group) const {
    // The level is read once, when the lambda is created, so all steps are judged by the same
    // value.
    return Select(Get_PointRewardInfo(group), [level = User::UserLevel()](const RewardStep& step) {
        return Check_PointRewardPreRequirement(step, level);
    });
}
std::vector<const RewardStep*> MissionScheduleContainer::Get_RewardListByPoint(EnumEventCategory group,
                                                                               std::int64_t point) const {
    // Matches the exact point value, not all steps up to it. Several steps may share one value,
    // hence a list.
    return Select(Get_PointRewardInfo(group), [&](const RewardStep& step) { return step.Point == point; });
}

int MissionScheduleContainer::Get_AvailableRewardCount(const ServerScheduleObj& schedule) const {
    // Passes the schedule's own kind, so another event of the same group does not lend its steps.
    // For a kind above 0 the schedule must still be in this container, or the point part counts 0.
    auto count = std::ranges::count_if(
        Get_PointRewardInfo(schedule.EventCategory, schedule.GetKIND()), [&](const RewardStep& step) {
            return User::PointRewardContainer().GetRewardState(step.KIND, step.Step, schedule.resourcePoint) ==
                   AchievementRewardState::Completed;
        });
    // Missions add to the count only when the event has no reward group; with one, only the point
    // steps count.
    if (schedule.rewardGroupID <= 0) {
        count += std::ranges::count_if(schedule.Missions,
                                       [](const ObjID& id) { return User::MissionContainer().IsClaimable(id); });
    }
    return static_cast<int>(count);
}
int MissionScheduleContainer::GetAllCompleteEventMissionCount(EnumEventCategory group) const {
    const Rows<RewardStep> rows = Get_PointRewardInfo(group);
    if (rows.empty()) return 0;  // then there is no bonus either
    const auto& points = User::PointRewardContainer();
    const EnumResourcePoint kind = Get_ResourcePointType(group);
    const std::int64_t amount = User::ResourcePointContainer().GetAmount(kind);
    int count = static_cast<int>(points.Claimable(kind, rows).size());
    // The bonus exists only for daily mission points; groups that count other points stop at the
    // claimable steps. Get_BonusRewardObjForSupplyPlace returns only schedules whose bonus
    // properties are set, so the loop below can use them without a check.
    const Schedule bonus = kind == EnumResourcePoint::MissionDailyPoint
                               ? Get_BonusRewardObjForSupplyPlace(EnumBonusRewardsSupplyPlace::MissionDaliy)
                               : nullptr;
    if (!bonus) return count;
    // The bonus steps are numbered on from the last daily step, whether the daily steps are taken or not.
    std::int64_t last = 0;
    for (const RewardStep& row : rows) last = row.Step;
    for (const BonusRewardItem& item : bonus->Properties_BonusReward->Item) {
        // The number advances only for items whose Step the amount has reached, since && skips the
        // rest otherwise. This relies on items in ascending order of Step. If the last daily step
        // is 5 and two items are reached, they are asked for as steps 6 and 7.
        if (item.Step <= amount && points.CanReceiveReward(kind, static_cast<std::int32_t>(++last))) ++count;
    }
    return count;
}

std::vector<ObjID> MissionScheduleContainer::Get_NewMissionEventList() const {
    const auto& events = COMMON_MISSION_EVENT_INFO::Instance();
    std::vector<ObjID> marks;
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Event)) {
        // Asks the event table rather than the live schedules, so a mark counts by its kind even
        // if no such event is running.
        const auto isOf = [&](EnumEventCategory group) {
            return events.GetTABLE(static_cast<std::int64_t>(group), static_cast<std::int64_t>(mark.KIND())) != nullptr;
        };
        if (isOf(EnumEventCategory::EventNormal) || isOf(EnumEventCategory::EventExtreame)) marks.push_back(mark);
    }
    return marks;
}
std::pair<int, int> MissionScheduleContainer::Get_NewMissionEventCount() const {
    const auto marks = Get_NewMissionEventList();
    const auto normal = std::ranges::count_if(marks, [](const ObjID& mark) {
        return COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(EnumEventCategory::EventNormal),
                                                              static_cast<std::int64_t>(mark.KIND())) != nullptr;
    });
    // The list holds only normal and extreme events, so what is not normal is extreme. Five marks
    // with three normal ones give {3, 2}. A kind found in both tables counts as normal.
    return {static_cast<int>(normal), static_cast<int>(marks.size()) - static_cast<int>(normal)};
}

// The first event with a bonus for this place wins. The move takes the pointer out of the
// temporary list that OfGroup built, not out of the container.
Schedule MissionScheduleContainer::Get_BonusRewardObjForSupplyPlace(EnumBonusRewardsSupplyPlace place) const {
    for (Schedule& schedule : OfGroup(EnumEventCategory::Event_BonusRewards)) {
        const auto& bonus = schedule->Properties_BonusReward;
        if (bonus && bonus->SupplyPlace == static_cast<std::int64_t>(place)) return std::move(schedule);
    }
    return nullptr;
}
ObjID MissionScheduleContainer::Get_BonusRewardObjID(EnumBonusRewardsSupplyPlace place, std::int64_t step) const {
    for (const Schedule& schedule : OfGroup(EnumEventCategory::Event_BonusRewards)) {
        const auto& bonus = schedule->Properties_BonusReward;
        if (!bonus || bonus->SupplyPlace != static_cast<std::int64_t>(place)) continue;
        const auto item = std::ranges::find(bonus->Item, step, &BonusRewardItem::Step);
        // An event for the right place may lack this step, so the search goes on with the next
        // event.
        if (item == bonus->Item.end()) continue;
        // The item's kind alone does not tell its category, so the tables decide, items before
        // packages. A kind in neither table ends the search with an empty id, even if a later
        // event has the step too.
        if (COMMON_ITEM_INFO::Instance().GetTABLE(item->KIND)) return {EnumCategory::Item, item->KIND, item->Count};
        if (COMMON_PACKAGE_INFO::Instance().GetTABLE(item->KIND))
            return {EnumCategory::Package, item->KIND, item->Count};
        return {};
    }
    return {};
}

// Changes

void MissionScheduleContainer::GrantHotTime(const ObjID& hotTime) const {
    // Only a task of the ItemBuff type counts; other timed tasks for the same id leave the hot
    // time off.
    const bool runs = User::UserTimedTaskManager().First(hotTime, [](const UserTimedTaskObj& task) {
        return task.Acceleration == EnumAcceleration::ItemBuff;
    }) != nullptr;
    const auto* const row =
        runs ? COMMON_MISSION_EVENT_INFO::Instance().GetMEMBERS(static_cast<std::int64_t>(hotTime.KIND()),
                                                                COMMON_MISSION_EVENT_INFO::DEFAULT_SEQUENCE)
             : nullptr;
    // Grant is called in both cases. Without a running task or a table row it gets an empty list
    // under the same contributor, so this must not be skipped when the hot time is over.
    User::CUserBuffManager().Grant({eBuffContributor::Event, hotTime}, row ? row->lstBuffs : List<ObjID>());
    if (runs) Raise(START_HOT_TIME_EVENT{hotTime});
}

// Must read the stored schedule before the new data replaces it. All runs of a kind share one id,
// so only DataBaseID tells a new run from an update of the current one. 0 stands for no earlier
// run.
void MissionScheduleContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_MISSION_SCHEDULE*) {
    const Schedule known = GetData(id);
    m_runBefore = known ? known->DataBaseID : 0;
}
void MissionScheduleContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                                 const Ptr<ServerScheduleObj>& schedule,
                                                 DATA_BASE_INFO_MISSION_SCHEDULE* event) {
    const bool runs = result == eObjContainerProcess::PostUpserted;
    // The flag means removed, the opposite of runs. The event pointer may be null, and then
    // nothing is noted.
    if (event) event->updatedItemDic[id] = !runs;
    User::CUserBuffManager().Grant({eBuffContributor::Event, id}, runs ? schedule->GetBuffs() : List<ObjID>());
    // A new run starts without taken rewards. While the player enters the game (events are locked then), the rewards
    // that came with the schedules already belong to these runs.
    if (runs && schedule->DataBaseID != m_runBefore && !LockedDispatchEvent()) {
        // An update within the same run keeps its DataBaseID and does not get here, so the steps
        // already taken stay taken. The reset goes by point type, so it reaches beyond this event
        // if another one counts the same points.
        User::PointRewardContainer().ClearRewardInfo(schedule->resourcePoint);
        if (schedule->EventCategory == EnumEventCategory::Event_PassEvent) {
            // A battle pass keeps its rewards in a separate container, under an id made from the
            // pass category and the event's kind, so it needs its own removal.
            User::PassRewardContainer().Remove(ObjID(ObjID::MakeContentID(EnumPassCategory::Battle, id.KIND())));
        }
    }
}

}  // namespace game
