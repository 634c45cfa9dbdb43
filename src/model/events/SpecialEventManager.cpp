/*
 * Answers questions about single events and about lists of them, without keeping any state: each
 * call looks the events up in SpecialEventScheduleContainer again and joins them with missions,
 * rewards and table rows. An event that isn't found leads to a neutral answer such as false, 0 or
 * an empty value. Check_VisibleEvent and Get_EventClientQDT also take achievements, which they
 * handle before they search the container. The total for the event window is built from the list
 * of events, their UI types and the count for each one.
 */
#include "model/events/SpecialEventManager.h"

#include <algorithm>

#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/PointRewardContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/Requirements.h"
#include "net/RuntimeData.h"

namespace game {

static Ptr<const SpecialEventObj> Find(const ObjID& event) {
    return User::SpecialEventScheduleContainer().GetData(event);
}

std::vector<ObjID> SpecialEventManager::Get_SpecialEventList() {
    std::vector<Ptr<const SpecialEventObj>> events;
    for (const auto& [id, event] : User::SpecialEventScheduleContainer().Repository()) {
        if (event->GroupID != EnumSpecialEvent::None) events.push_back(event);
    }
    // The group decides first and the order within it second, so (group 1, order 7) comes before
    // (group 2, order 3).
    std::ranges::sort(events, {}, [](const auto& event) { return std::pair(event->GroupID, event->Order); });
    std::vector<ObjID> ids;
    for (const auto& event : events) ids.push_back(event->MyObjID);
    return ids;
}
bool SpecialEventManager::ExistSpecialEvent() {
    return std::ranges::any_of(Get_SpecialEventList(), Check_VisibleEvent);
}
// The result follows the order of the groups passed in, and a group that is passed twice appears
// twice. Only temporary buffs must also meet their requirements; Check_VisibleEvent isn't applied.
std::vector<ObjID> SpecialEventManager::Get_VisibleEventList(std::span<const EnumSpecialEvent> groups) {
    std::vector<ObjID> events;
    for (const EnumSpecialEvent group : groups) {
        for (const ObjID& id : User::SpecialEventScheduleContainer().Get_SpecialScheduleGroupEvent(group)) {
            const bool isBuff = group == EnumSpecialEvent::Temporary_Buff;
            // Find can be used without a null check because the id has just come from the same
            // container.
            if (!isBuff || Util::VerifyRequirements(Find(id)->Requirements)) events.push_back(id);
        }
    }
    return events;
}
// The kind alone leads to the event, and the group is then only compared. A kind that belongs to
// another group therefore gives an empty id.
ObjID SpecialEventManager::GetObjID_SpecialScheduleEvent(EnumSpecialEvent group, std::int64_t kind) {
    const auto event = Find(SpecialEventScheduleContainer::IDOf(kind));
    return event && event->GroupID == group ? event->MyObjID : ObjID();
}

bool SpecialEventManager::Check_VisibleEvent(const ObjID& id) {
    if (id.Category() == EnumCategory::Achievement) return !RuntimeData::IsInAwayServer();
    const auto event = Find(id);
    // One hidden mission hides the whole event. An event without missions is visible, as all_of is
    // true for an empty list.
    return event && std::ranges::all_of(event->Missions, [](const ObjID& mission) {
               return MissionContainer::IsVisibleMission(static_cast<std::int64_t>(mission.KIND()));
           });
}

static SpecialEventUI MakeClientData(const IQDTEventData& row) {
    const auto texts = row.GetPageDescTextKeys();
    const auto sprites = row.GetPageDescSpriteKey();
    // Lists in the table can be shorter than the page needs, and a missing entry becomes an empty
    // string. The first text is the page's description and the second the button's label, so a row
    // with one text leaves the label empty.
    const auto nth = [](const List<std::string_view>& all, std::size_t n) {
        return std::string(n < all.size() ? all[n] : std::string_view());
    };
    return {.UIType = row.GetUIType(),
            .SortPriority = row.GetSortPriority(),
            .TabCategory = row.GetTabCategory(),
            .TabSpriteURL = std::string(row.GetTabSpriteKey()),
            .TabTypeText = std::string(row.GetTabTitleTextKey()),  // these two texts are swapped on tabs
            .TabTitleText = std::string(row.GetTabTitleTypeTextKey()),
            .PageSpriteURL = std::string(row.GetPageSpriteKey()),
            .PageTypeText = std::string(row.GetPageTitleTypeTextKey()),
            .PageTitleText = std::string(row.GetPageTitleTextKey()),
            .PageDescSpriteKey = nth(sprites, 0),
            .PageDescText = nth(texts, 0),
            .NoticeText = std::string(row.GetNoticeTextKey()),
            .NoticeTitle = std::string(row.GetNoticeTitleKey()),
            .MoveTarget = row.GetMoveTarget(),
            .MoveTargetText = nth(texts, 1)};
}
// Chooses between three sources: achievements have their own table rows, events with a group use
// what the server sent, and events without a group use the schedule table. The result is empty if
// the id is unknown or the table has no row for it.
std::optional<SpecialEventUI> SpecialEventManager::Get_EventClientQDT(const ObjID& id) {
    const auto& table = CLIENT_MISSION_SPECIAL_EVENT::Instance();
    const IQDTEventData* row = nullptr;
    if (id.Category() == EnumCategory::Achievement) {
        row = table.GetACHIEVEMENT_EVENT(static_cast<std::int64_t>(id.KIND()));
    } else if (const auto event = Find(id)) {
        if (event->GroupID != EnumSpecialEvent::None) return event->clientUIData;
        row = table.GetSCHEDULE_EVENT(event->EventKIND);
    }
    return row ? std::optional(MakeClientData(*row)) : std::nullopt;
}
// Reads only the data stored with the event and, unlike Get_EventClientQDT, doesn't turn to the
// tables.
EnumEvent_UIType SpecialEventManager::Get_EventUIType(const ObjID& id) {
    const auto event = Find(id);
    return event ? event->clientUIData.UIType : EnumEvent_UIType::NoneEvent_UIType;
}
TimeSpan SpecialEventManager::CalcRemainedTime(const SpecialEventObj& event) {
    // A moment in the past would give a negative span, so it's raised to 0.
    return std::max(RealTimer::GetTimeSpanFrom(event.EndTime * 1000), TimeSpan());
}
void SpecialEventManager::MoveMissionTarget(const SpecialEventObj& event) {
    MissionEventManager::MoveToTarget(event.clientUIData.MoveTarget, event.MyObjID);
}

static bool AreAllStepsTaken(const SpecialEventObj& event) {
    // An event without steps counts as having them all taken.
    return std::ranges::all_of(event.Rewards, [&](const SpecialEventRewardInfo& reward) {
        return !User::PointRewardContainer().CanReceiveReward(event.ResourceKIND, reward.Step);
    });
}
bool SpecialEventManager::Get_EventCompleteState(const ObjID& id, EnumEvent_UIType type) {
    using enum EnumEvent_UIType;
    const auto event = Find(id);
    // Rewarded missions are required for every type; what else is needed depends on the type that
    // the caller passes, not on the one stored in the event.
    if (!event || !MissionEventManager::AreAllRewarded(event->Missions)) return false;
    // This type also has to wait for its end, even when all missions are rewarded.
    if (type == TotalWar) return CalcRemainedTime(*event) <= 0ms;
    // Types not named here or above never count as complete.
    return (type == New_Hero || type == Buy_Event || type == Begginer_Guide) && AreAllStepsTaken(*event);
}
int SpecialEventManager::Get_EventRewardCount(const ObjID& id) {
    const auto event = Find(id);
    return event ? SpecialEventScheduleContainer::Get_AvailableRewardCount(*event) : 0;
}
int SpecialEventManager::GetAll_EventRewardCount() {
    int count = 0;
    for (const ObjID& id : Get_SpecialEventList()) {
        // Rewards of events that are shown elsewhere would raise the number without a page in this
        // window to collect them on.
        if (MissionEventManager::IsPageOfEventWindow(Get_EventUIType(id))) count += Get_EventRewardCount(id);
    }
    return count;
}

}  // namespace game
