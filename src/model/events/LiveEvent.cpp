/*
 * Builds the lists of live events for the event window and the event popup. Events known to the
 * tables go from an id to a table row, then through a visibility check to OfTables, where
 * AddSchedule adds the data of the current run. Events that the server describes go through
 * OfServer, and roulettes are put together directly in ListOfEventPopup. Each list is then sorted
 * by its own keys. Both are built anew at each call and show the state of that moment, so a caller
 * has to ask again after a change.
 */
#include "model/events/LiveEvent.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SpecialEventManager.h"
#include "platform/shop/RouletteEvents.h"

namespace game {

// Adds what a scheduled run knows. An achievement has no schedule and keeps the defaults, such as
// an endTime of 0 and no missions. The look must be set before this call, because it decides the
// kind of points.
static void AddSchedule(LiveEvent& event, const ScheduleObj& schedule) {
    event.run = ObjID(event.id.ContentID(), schedule.DataBaseID);
    event.category = schedule.EventCategory;
    event.endTime = schedule.EndTime;
    event.missions = schedule.Missions;
    const auto rewards = MissionEventManager::GetFinalReward(&schedule);
    // Just the first final reward is kept, even if the row lists more.
    if (!rewards.empty()) event.finalReward = rewards[0];
    event.isFinalRewardTaken = schedule.FinalReward;
    // A Buy_Event page counts payment points, whatever kind the schedule itself names.
    const bool isOfPurchases = event.look == EnumEvent_UIType::Buy_Event;
    event.points = isOfPurchases ? EnumResourcePoint::MissionEventPoint_Payment_1 : schedule.GetResourcePoint();
    if (MissionEventManager::IsSquareTabType(schedule.EventCategory)) event.tabLook = LiveEvent::TabLook::Square;
}
static LiveEvent OfTables(const ObjID& id, const IQDTEventData& row) {
    LiveEvent event{.id = id,
                    .look = row.GetUIType(),
                    .group = row.GetTabCategory(),
                    .priority = row.GetSortPriority(),
                    .tabLook = static_cast<LiveEvent::TabLook>(row.GetTabDir()),
                    .tabType = std::string(row.GetTabTitleTypeTextKey()),
                    .tabTitle = std::string(row.GetTabTitleTextKey()),
                    .tabSprite = std::string(row.GetTabSpriteKey()),
                    .type = std::string(row.GetPageTitleTypeTextKey()),
                    .title = std::string(row.GetPageTitleTextKey()),
                    .sprite = std::string(row.GetPageSpriteKey()),
                    .noticeTitle = std::string(row.GetNoticeTitleKey()),
                    .notice = std::string(row.GetNoticeTextKey()),
                    .target = row.GetMoveTarget(),
                    .newMark = MissionEventManager::Get_NewMark(id),
                    .rewards = MissionEventManager::Get_EventRewardCount(id)};
    for (const std::string_view line : row.GetPageDescTextKeys()) event.lines.emplace_back(line);
    for (const std::string_view sprite : row.GetPageDescSpriteKey()) event.lineSprites.emplace_back(sprite);
    // Rows of the other types make the cast null, and the addresses stay empty, so the sprites are
    // used.
    if (const auto* const own = dynamic_cast<const CLIENT_MISSION_SPECIAL_EVENT::tagUSERSCHEDULE_EVENT*>(&row)) {
        event.tabAddress = own->Tab_ImageS3;
        event.address = own->Page_ImageS3;
    }
    // AddSchedule can't do this for achievements, as they have no schedule.
    if (id.Category() == EnumCategory::Achievement) event.tabLook = LiveEvent::TabLook::Square;
    if (const auto schedule = MissionEventManager::Get_ScheduleObj(id)) AddSchedule(event, *schedule);
    // The look is passed on because it selects what counts as complete.
    event.isComplete = MissionEventManager::Get_EventCompleteState(id, event.look);
    return event;
}
// Here the server's own data takes the place of a table row. The page's description is the first
// line and the text for the move target the second. The pictures come as addresses, so tabSprite
// and sprite stay empty, and there is no final reward.
static LiveEvent OfServer(const SpecialEventObj& special) {
    const SpecialEventUI& ui = special.clientUIData;
    const ObjID& id = special.MyObjID;
    return {.id = id,
            .look = ui.UIType,
            .group = ui.TabCategory,
            .priority = ui.SortPriority,
            .tabType = ui.TabTypeText,
            .tabTitle = ui.TabTitleText,
            .tabAddress = ui.TabSpriteURL,
            .type = ui.PageTypeText,
            .title = ui.PageTitleText,
            .address = ui.PageSpriteURL,
            .lines = {ui.PageDescText, ui.MoveTargetText},
            .lineSprites = {ui.PageDescSpriteKey},
            .noticeTitle = ui.NoticeTitle,
            .notice = ui.NoticeText,
            .target = ui.MoveTarget,
            .run = ObjID(id.ContentID(), special.DataBaseID),
            .category = EnumEventCategory::SpecialEvent,
            .endTime = special.EndTime,
            .missions = special.Missions,
            .points = special.ResourceKIND,
            .newMark = MissionEventManager::Get_NewMark(id),
            .rewards = SpecialEventManager::Get_EventRewardCount(id),
            .isComplete = SpecialEventManager::Get_EventCompleteState(id, ui.UIType)};
}

// The exact id is tried first, then the content id alone, so an id kept from an earlier run still
// leads to the event. The pointer leads into the given vector and holds only while that vector
// lives unchanged.
const LiveEvent* FindEvent(const std::vector<LiveEvent>& events, const ObjID& id) {
    auto found = std::ranges::find(events, id, &LiveEvent::id);
    if (found == events.end()) {
        found = std::ranges::find(events, id.ContentID(), [](const LiveEvent& event) { return event.id.ContentID(); });
    }
    return found == events.end() ? nullptr : &*found;
}

static void AddOfTables(std::vector<LiveEvent>& events, const std::vector<ObjID>& ids) {
    for (const ObjID& id : ids) {
        const IQDTEventData* const row = MissionEventManager::Get_EventClientQDT(id);
        // A row whose type is NoneEvent_UIType has no page to show, so its event is skipped like
        // one without a row.
        const bool hasPage = row && row->GetUIType() != EnumEvent_UIType::NoneEvent_UIType;
        if (hasPage && MissionEventManager::Check_VisibleEvent(id)) events.push_back(OfTables(id, *row));
    }
}
std::vector<LiveEvent> ListOfEventPopup() {
    constexpr std::uint16_t kRoulette = 2, kExchange = 3;  // compared with the priorities of passes
    std::vector<LiveEvent> events;
    AddOfTables(events, MissionEventManager::Get_ExChangeEventList());
    // This has to run before passes and roulettes are added, because it rewrites every event in
    // the vector.
    for (LiveEvent& event : events) {
        event.priority = kExchange;
        // The count is turned into a mark: with rewards at 1, newMark becomes the event's own id
        // and rewards goes back to 0. With 0, a mark set by OfTables is cleared.
        event.newMark = std::exchange(event.rewards, 0) > 0 ? event.id : ObjID();  // the player can pay for something
    }
    AddOfTables(events, MissionEventManager::Get_PassEventList(EnumPassCategory::Battle));
    for (const ObjID& id : Util::GetRouletteEventIDs()) {
        // The database part of a roulette's id carries its group, which the roulette functions ask
        // for.
        const auto group = static_cast<int>(id.DatabaseID());
        const bool isFree = Util::IsExistRouletteFreeSpin(group) || Util::IsExistRouletteBonusReward(group);
        events.push_back({.id = id,
                          .look = EnumEvent_UIType::Event_Roulette,
                          .priority = kRoulette,
                          .tabTitle = Util::GetEventPopupRouletteTabText(group),
                          .tabSprite = Util::GetEventPopupRouletteTabImage(group, 0),
                          .newMark = isFree ? id : ObjID()});
    }
    // The sort is stable, so equal priorities keep the order of adding: exchanges, passes,
    // roulettes. A pass with priority 1 or 2 comes before the roulettes at 2, and one with 3 comes
    // after the exchanges at 3.
    std::ranges::stable_sort(events, {}, &LiveEvent::priority);
    return events;
}
std::vector<LiveEvent> ListOfEventWindow() {
    std::vector<LiveEvent> events;
    AddOfTables(events, MissionEventManager::Get_SpecialEventList());
    for (const ObjID& id : SpecialEventManager::Get_SpecialEventList()) {
        const auto special = User::SpecialEventScheduleContainer().GetData(id);
        if (special && SpecialEventManager::Check_VisibleEvent(id)) events.push_back(OfServer(*special));
    }
    std::erase_if(events, [](const LiveEvent& event) {
        return !MissionEventManager::IsPageOfEventWindow(event.look) || event.look == EnumEvent_UIType::Event_Hide;
    });
    // The group outweighs the priority: group 1 with priority 5 comes before group 2 with priority
    // 1. The kind and the content id settle ties, which this sort would otherwise leave in no
    // fixed order.
    std::ranges::sort(events, {}, [](const LiveEvent& event) {
        return std::tuple(event.group, event.priority, event.id.KIND(), event.id.ContentID());
    });
    return events;
}

}  // namespace game
