/*
 * Turns server records into events, finds them by group, and counts the rewards that are ready for
 * the player. An event's id comes from its kind alone, so a later run takes the place of the
 * earlier one and differs only in DataBaseID. The two hooks at the end use this: OnPreProcessData
 * notes the known run in m_runBefore, and OnPostProcessData compares it with the new one to decide
 * whether the reward info must be cleared.
 */
#include "model/events/SpecialEventScheduleContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "model/User.h"
#include "model/events/PointRewardContainer.h"
#include "model/missions/MissionContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SPECIAL.h"

namespace game {
template class TDefaultObjContainer<SpecialEventScheduleContainer, ObjID, SpecialEventObj,
                                    DATA_BASE_INFO_MISSION_SCHEDULE>;

void SpecialEventObj::SetData(const proto::INFO_SPECIAL_EVENT_SCHEDULE& record) {
    Take(GroupID, record.GroupID());
    Take(BeginTime, record.BeginTime());
    Take(EndTime, record.EndTime());
    // Tells runs of the same event apart in OnPostProcessData. A value below 1 makes the event
    // expired.
    Take(DataBaseID, record.DataBaseID());
    Take(EventKIND, record.KIND());
    Take(ResourceKIND, record.ResourceKIND());
    Take(RankingKIND, record.RankingKIND());
    Take(RankingJoinPoint, record.RankingJoinPoint());
    Missions = MissionIDs(Taken<std::vector<std::uint64_t>>(record.Missions()));
    Take(Requirements, record.Requirements());
    // The steps are appended one by one, so filling the same object again without this would turn
    // 3 steps into 6, and Get_AvailableRewardCount would count each of them twice.
    Rewards.clear();
    for (const auto& reward : record.Rewards()) {
        Rewards.push_back({reward.Step(), reward.Point(), Taken<std::vector<ObjID>>(reward.Rewards())});
    }

    SpecialEventUI& ui = clientUIData;
    Take(ui.MoveTarget, record.MoveTarget());
    Take(ui.MoveTargetText, record.MoveTargetText());
    Take(ui.NoticeText, record.NoticeText());
    Take(ui.PageDescSpriteKey, record.PageDescSpriteKey());
    Take(ui.PageTypeText, record.PageTypeText());
    Take(ui.PageDescText, record.PageDescText());
    Take(ui.PageSpriteURL, record.PageSpriteURL());
    Take(ui.PageTitleText, record.PageTitleText());
    Take(ui.TabSpriteURL, record.TabSpriteULR());
    Take(ui.TabTypeText, record.TabTypeText());
    Take(ui.TabTitleText, record.TabTitleText());
    Take(ui.SortPriority, record.SortPriority());
    Take(ui.UIType, record.UIType());
    Take(ui.TabCategory, record.TabCategory());
}

ObjID SpecialEventScheduleContainer::ExportObjID(const proto::INFO_SPECIAL_EVENT_SCHEDULE& record) {
    return IDOf(record.KIND());
}

std::vector<ObjID> SpecialEventScheduleContainer::Get_SpecialScheduleGroupEvent(EnumSpecialEvent group) const {
    // The order matters to callers: GetSpecialEventObj takes the front of this list as the group's
    // first event.
    return ByArrival(*this, m_byGroup->GetValues(group));
}
SpecialEventScheduleContainer::Event SpecialEventScheduleContainer::GetSpecialEventObj(EnumSpecialEvent group) const {
    const auto ids = Get_SpecialScheduleGroupEvent(group);
    return ids.empty() ? nullptr : GetData(ids.front());
}
// The first event speaks for the whole group, even if later ones count other points. An empty
// group gives NonePoint.
EnumResourcePoint SpecialEventScheduleContainer::Get_ResourcePointType(EnumSpecialEvent group) const {
    const Event first = GetSpecialEventObj(group);
    return first ? first->ResourceKIND : EnumResourcePoint::NonePoint;
}
std::vector<std::uint64_t> SpecialEventScheduleContainer::Get_ContainMissionKinds(EnumSpecialEvent group) const {
    std::vector<std::uint64_t> kinds;
    for (const ObjID& id : Get_SpecialScheduleGroupEvent(group)) {
        for (const ObjID& mission : GetData(id)->Missions) {
            // Events of a group can share missions, and each kind is listed once, where it first
            // appears: 5, 7 and then 7, 9 give 5, 7, 9.
            if (std::ranges::find(kinds, mission.KIND()) == kinds.end()) kinds.push_back(mission.KIND());
        }
    }
    return kinds;
}
// A single mission whose requirements aren't met makes this false. A group without missions gives
// true.
bool SpecialEventScheduleContainer::Check_ValidEventMission(EnumSpecialEvent group) const {
    return std::ranges::all_of(Get_ContainMissionKinds(group), [](std::uint64_t kind) {
        return User::MissionContainer().CheckPreRequirement(static_cast<std::int64_t>(kind));
    });
}
int SpecialEventScheduleContainer::Get_AvailableRewardCount(const SpecialEventObj& event) {
    // Adds up two separate kinds of reward: 2 completed point steps and 3 claimable missions give
    // 5.
    const auto steps = std::ranges::count_if(event.Rewards, [&](const SpecialEventRewardInfo& reward) {
        return User::PointRewardContainer().GetRewardState(
                   event.ResourceKIND, reward.Step, std::int64_t{reward.Point}) == AchievementRewardState::Completed;
    });
    const auto missions =
        std::ranges::count_if(event.Missions, [](const ObjID& id) { return User::MissionContainer().IsClaimable(id); });
    return static_cast<int>(steps + missions);
}

void SpecialEventScheduleContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_MISSION_SCHEDULE*) {
    // The old run has to be read before the new data is stored, because both have the same id. An
    // event that wasn't known leaves 0. There is one value for all events, so it's valid only
    // until the next record is processed.
    const Event known = GetData(id);
    m_runBefore = known ? known->DataBaseID : 0;
}
void SpecialEventScheduleContainer::OnPostProcessData(eObjContainerProcess result, const ObjID&,
                                                      const Ptr<SpecialEventObj>& special,
                                                      DATA_BASE_INFO_MISSION_SCHEDULE*) {
    // A new run starts without taken rewards. While the player enters the game (events are locked then), the rewards
    // that came with the schedules already belong to these runs.
    if (result != eObjContainerProcess::PostUpserted || LockedDispatchEvent()) return;
    // Run 12 followed by 12 is a mere update and keeps the reward info; 12 followed by 13, or 0
    // followed by 12 for an event that wasn't known, clears it. The info is found by the points
    // that the event counts, not by the event's id.
    if (special->DataBaseID != m_runBefore) User::PointRewardContainer().ClearRewardInfo(special->ResourceKIND);
}

}  // namespace game
