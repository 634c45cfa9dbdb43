/*
 * Answers questions about events: which ones run, how they look, how far the player has come and
 * what rewards wait. Most functions start from an event's id, which Get_ScheduleObj resolves to a
 * schedule in the player's or the server's container; achievements have no schedule and take
 * separate branches. Answers are worked out from the tables and the User containers at each call.
 * The state kept here is s_exchanges, which CalcCollectEventNewMark has to fill before
 * PopCollectEventNewMark and CheckCollectEventNewMark can find a mark.
 */
#include "model/events/MissionEventManager.h"

#include <algorithm>
#include <numeric>

#include "core/time/RealTimer.h"
#include "data/shown/BuffText.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_SERVER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"

namespace game {

using enum EnumEventCategory;
using enum EnumEvent_UIType;
using EventTable = CLIENT_MISSION_SPECIAL_EVENT;
using MissionEventManager::Schedule;

// Membership here has several effects: Get_SpecialEventList collects these categories in this
// order, RowOf reads their appearance from the SERVERSCHEDULE_EVENT rows, and Get_RankingKind
// answers for them alone. Adding a category changes all three.
static constexpr EnumEventCategory kOfServer[] = {EventServerLife_Ranking,
                                                  EventServerLife_Daily,
                                                  Event_Season_Ranking_GetGem,
                                                  Event_Season_Ranking_UseGem,
                                                  Event_Season_Ranking_UseGold,
                                                  Event_Season_Ranking_GetGold,
                                                  Event_Season_Ranking_HeroLevelup,
                                                  Event_Season_Ranking_UseAccelerator,
                                                  Event_Season_Ranking_UseProductUpgradeItem,
                                                  Event_Season_Ranking_RallyBattle_WinPoint,
                                                  Event_BattlePowerUp,
                                                  Event_UseResearchItem,
                                                  Event_UsePackage,
                                                  Event_UseResource,
                                                  Event_UseCommanderResource,
                                                  Event_UseCommanderResource_Limit,
                                                  Event_ConsumeBuildingUpgrade,
                                                  Event_ConsumeResearch};
// The pass category must stay first, because Get_ExChangeEventList skips the first entry to get
// the other two.
static constexpr EnumEventCategory kOfHarbor[] = {Event_PassEvent, Event_Item_Collect, Event_Item_Exchange};

static bool IsOfServer(EnumEventCategory category) {
    return std::ranges::find(kOfServer, category) != std::end(kOfServer);
}
bool MissionEventManager::isBattlePassEvent(EnumEventCategory category) {
    return category == Event_PassEvent;
}
// Collecting and exchanging are treated as one kind of event throughout: both read the
// EXCHANGE_EVENT rows and both are counted through CanExchange.
bool MissionEventManager::isCollectEvent(EnumEventCategory category) {
    return category == Event_Item_Collect || category == Event_Item_Exchange;
}
bool MissionEventManager::isHarborEventType(EnumEventCategory category) {
    return isBattlePassEvent(category) || isCollectEvent(category);
}
// This decides more than the shape of the tab: GetFinalReward gives a server schedule a final
// reward only if its category passes here.
bool MissionEventManager::IsSquareTabType(EnumEventCategory category) {
    return category == EventServerLife_Ranking || category == EventServerLife_Daily;
}
// Covers just the three harbor categories. For the others the page is found in the event's row,
// through Get_EventUIType.
EnumEvent_UIType MissionEventManager::EventCategory_To_Event_UIType(EnumEventCategory category) {
    return category == Event_PassEvent       ? Event_ChallengePass
           : category == Event_Item_Exchange ? Event_ExChange
           : category == Event_Item_Collect  ? Event_Collect
                                             : NoneEvent_UIType;
}
// Reverses EventCategory_To_Event_UIType for its three pages; any other page gives None.
EnumEventCategory MissionEventManager::Event_UIType_To_EventCategory(EnumEvent_UIType type) {
    return type == Event_ChallengePass ? Event_PassEvent
           : type == Event_ExChange    ? Event_Item_Exchange
           : type == Event_Collect     ? Event_Item_Collect
                                       : EnumEventCategory::None;
}
// Categories without a case give None, even some that kOfServer lists, such as
// EventServerLife_Ranking, so callers must be ready for it.
EnumSpecialEvent MissionEventManager::EventCategory2SpecialEvent(EnumEventCategory category) {
    switch (category) {
        case Event_Season_Ranking_GetGem:
            return EnumSpecialEvent::GetGem;
        case Event_Season_Ranking_UseGem:
            return EnumSpecialEvent::UseGem;
        case Event_Season_Ranking_UseGold:
            return EnumSpecialEvent::UseGold;
        case Event_Season_Ranking_GetGold:
            return EnumSpecialEvent::GetGold;
        case Event_Season_Ranking_HeroLevelup:
            return EnumSpecialEvent::HeroLevelup;
        case Event_Season_Ranking_UseAccelerator:
            return EnumSpecialEvent::UseAccelerator;
        case Event_Season_Ranking_UseProductUpgradeItem:
            return EnumSpecialEvent::UseProductUpgradeItem;
        case Event_BattlePowerUp:
            return EnumSpecialEvent::BattlePowerUp;
        case Event_UseResearchItem:
            return EnumSpecialEvent::UseResearchItem;
        case Event_UsePackage:
            return EnumSpecialEvent::UsePackage;
        case Event_UseResource:
            return EnumSpecialEvent::UseResource;
        case Event_UseCommanderResource_Limit:
            return EnumSpecialEvent::UseCommanderResource_Limit;
        default:
            return EnumSpecialEvent::None;
    }
}

// Finding events

static void Append(std::vector<ObjID>& all, const std::vector<ObjID>& more) {
    all.insert(all.end(), more.begin(), more.end());
}
// EventUserLife events belong to the player and lie in his own container. The schedules of the
// other categories come from the server and are grouped by category.
std::vector<ObjID> MissionEventManager::Get_VisibleEventList(EnumEventCategory category) {
    return category == EventUserLife ? User::MissionUserScheduleContainer().Get_UserScheduleEvent()
                                     : User::MissionScheduleContainer().Get_ServerScheduleGroupEvent(category);
}
// The events come in the order of the given categories, and those of one category stay together.
std::vector<ObjID> MissionEventManager::Get_VisibleEventList(std::span<const EnumEventCategory> categories) {
    std::vector<ObjID> events;
    for (const EnumEventCategory category : categories) {
        auto more = Get_VisibleEventList(category);
        // A temporary buff is tied to a requirement of the player, so its event is dropped if he
        // doesn't meet it or if its row is missing. Asking for this category through the overload
        // for a single category skips this filter.
        if (category == Event_Temporary_Buff) {
            std::erase_if(more, [&](const ObjID& event) {
                const auto* const row = COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(
                    static_cast<std::int64_t>(category), static_cast<std::int64_t>(event.KIND()));
                return !row || !Util::VerifyRequirement(row->Requirements);
            });
        }
        Append(events, more);
    }
    return events;
}
// The order is the player's own events, period events, server events, then achievements.
// Visibility isn't checked here; ExistSpecialEvent and GetAll_NewEventCount do that themselves.
std::vector<ObjID> MissionEventManager::Get_SpecialEventList() {
    auto events = Get_VisibleEventList(EventUserLife);
    Append(events, Get_VisibleEventList(EventPeriod));
    Append(events, Get_VisibleEventList(kOfServer));
    Append(events, User::AchievementContainer().Get_CurrentAchievementEvent());
    return events;
}
bool MissionEventManager::ExistSpecialEvent() {
    return std::ranges::any_of(Get_SpecialEventList(), Check_VisibleEvent);
}
std::vector<ObjID> MissionEventManager::Get_PassEventList(EnumPassCategory category) {
    if (category == EnumPassCategory::Battle) return Get_VisibleEventList(Event_PassEvent);
    if (category == EnumPassCategory::Season) return Get_VisibleEventList(Event_Season_PassEvent);
    // The newbie pass is a schedule of the player and there is at most one, so an empty id has to
    // become an empty list and not a list with an empty id.
    if (category != EnumPassCategory::Newbie) return {};
    const ObjID pass = User::MissionUserScheduleContainer().Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass);
    return pass.IsEmpty() ? std::vector<ObjID>() : std::vector{pass};
}
std::vector<ObjID> MissionEventManager::Get_ExChangeEventList() {
    return Get_VisibleEventList(std::span(kOfHarbor).subspan(1));
}
// The category of the id says who owns the schedule: Schedule stands for the player's container
// and Mission for the server's. Other ids, achievements among them, give null, which callers use
// to tell that there is no run.
Schedule MissionEventManager::Get_ScheduleObj(const ObjID& event) {
    if (event.Category() == EnumCategory::Schedule) return User::MissionUserScheduleContainer().GetData(event);
    if (event.Category() == EnumCategory::Mission) return User::MissionScheduleContainer().GetData(event);
    return nullptr;
}
// The first match wins in the order of kOfHarbor, so a pass comes before a collection or an
// exchange of the same kind.
Schedule MissionEventManager::GetScheduleByHarborEvent(std::int64_t kind) {
    for (const ObjID& event : Get_VisibleEventList(kOfHarbor)) {
        if (static_cast<std::int64_t>(event.KIND()) == kind) return Get_ScheduleObj(event);
    }
    return nullptr;
}
// Finds the battle pass that counts the given points, by the ResourceKIND of its row. An empty id
// means that no such pass runs.
ObjID MissionEventManager::isProcessingBattlePassEvent(EnumResourcePoint points) {
    for (const ObjID& event : Get_PassEventList(EnumPassCategory::Battle)) {
        const auto* const row = COMMON_MISSION_EVENT_INFO::Instance().GetTABLE(
            static_cast<std::int64_t>(Event_PassEvent), static_cast<std::int64_t>(event.KIND()));
        if (row && row->ResourceKIND == static_cast<std::uint16_t>(points)) return event;
    }
    return {};
}
Schedule MissionEventManager::GetExChangeEventSchedule(EnumEventCategory category) {
    if (!isCollectEvent(category)) return nullptr;
    for (const ObjID& event : Get_VisibleEventList(category)) {
        if (Schedule schedule = Get_ScheduleObj(event); schedule->Properties_ExChange) return schedule;
    }
    return nullptr;
}
// The category alone isn't enough: a schedule that came without its exchange properties has
// nothing to trade.
bool MissionEventManager::CheckExChangeEvent(const ObjID& event) {
    const Schedule schedule = Get_ScheduleObj(event);
    return schedule && isCollectEvent(schedule->EventCategory) && schedule->Properties_ExChange;
}

// Appearance

bool MissionEventManager::Check_VisibleEvent(const ObjID& event) {
    // Achievements have no schedule to check, so they depend only on whether the player is in an
    // away server.
    if (event.Category() == EnumCategory::Achievement) return !RuntimeData::IsInAwayServer();
    const Schedule schedule = Get_ScheduleObj(event);
    // One empty or hidden mission hides the whole event. An event without missions is visible,
    // because the test holds for an empty list.
    return schedule && std::ranges::all_of(schedule->Missions, [](const ObjID& mission) {
               return !mission.IsEmpty() &&
                      MissionContainer::IsVisibleMission(static_cast<std::int64_t>(mission.KIND()));
           });
}
// Picks the table by category and the row by the client kind. Categories that aren't named here
// share the SCHEDULE_EVENT rows, so a new category with its own rows needs a line before the last
// one.
static const IQDTEventData* RowOf(const ScheduleObj& schedule) {
    const EventTable& table = EventTable::Instance();
    const std::int64_t kind = schedule.GetClientKIND();
    if (IsOfServer(schedule.EventCategory)) return table.GetSERVERSCHEDULE_EVENT(kind);
    if (schedule.EventCategory == EventUserLife) return table.GetUSERSCHEDULE_EVENT(kind);
    if (schedule.EventCategory == Event_PassEvent) return table.GetMISSIONPASS_EVENT(kind);
    if (MissionEventManager::isCollectEvent(schedule.EventCategory)) return table.GetEXCHANGE_EVENT(kind);
    return table.GetSCHEDULE_EVENT(kind);
}
const IQDTEventData* MissionEventManager::Get_EventClientQDT(const ObjID& event) {
    if (event.Category() == EnumCategory::Achievement) {
        return EventTable::Instance().GetACHIEVEMENT_EVENT(static_cast<std::int64_t>(event.KIND()));
    }
    const Schedule schedule = Get_ScheduleObj(event);
    return schedule ? RowOf(*schedule) : nullptr;
}
// An event without a row gives NoneEvent_UIType and group 0, so callers needn't check for null.
std::pair<EnumEvent_UIType, std::int32_t> MissionEventManager::Get_EventUIType(const ObjID& event) {
    const IQDTEventData* const row = Get_EventClientQDT(event);
    return row ? std::pair(row->GetUIType(), row->GetTabCategory()) : std::pair(NoneEvent_UIType, 0);
}
// This depends on the order of the enum: pages of the event window must have values below
// End_EventWindow.
bool MissionEventManager::IsPageOfEventWindow(EnumEvent_UIType type) {
    return type < End_EventWindow;
}
// 0 stands for no ranking, be it for a null schedule, for a category outside kOfServer or for a
// missing row.
std::int64_t MissionEventManager::Get_RankingKind(const ScheduleObj* schedule) {
    if (!schedule || !IsOfServer(schedule->EventCategory)) return 0;
    const auto* const row = EventTable::Instance().GetSERVERSCHEDULE_EVENT(schedule->GetClientKIND());
    return row ? row->RankingKind : 0;
}
// The cast gives null for a null schedule as well as for one of the player, so both end in an
// empty list.
List<ObjID> MissionEventManager::Get_EventBuff(const ScheduleObj* schedule) {
    const auto* const ofServer = dynamic_cast<const ServerScheduleObj*>(schedule);
    return ofServer ? ofServer->GetBuffs() : List<ObjID>();
}
TimeSpan MissionEventManager::CalcRemainedTime(const ScheduleObj* schedule) {
    // EndTime is in seconds and the timer takes milliseconds: 1,700,000,000 is passed as
    // 1,700,000,000,000. A time in the past is raised to zero, so an ended event and a null
    // schedule give the same answer.
    return schedule ? std::max(RealTimer::GetTimeSpanFrom(schedule->EndTime * 1000), TimeSpan()) : TimeSpan();
}

// Does nothing without a schedule or a row. The event's own id goes along with the target.
void MissionEventManager::MoveMissionTarget(const ScheduleObj* schedule) {
    const IQDTEventData* const row = schedule ? RowOf(*schedule) : nullptr;
    if (row) MoveToTarget(row->GetMoveTarget(), schedule->MyObjID);
}

// Progress

using Missions = std::span<const ObjID>;
// MissionForceDeleted serves as the answer for an unknown mission because none of the checks below
// accepts it as completed, finished or in progress.
static EnumMissionState StateOf(const ObjID& mission) {  // a mission that the player doesn't have isn't done
    const auto known = User::MissionContainer().GetMission(mission.KIND());
    return known ? known->State : EnumMissionState::MissionForceDeleted;
}
static bool IsDone(const ObjID& mission) {
    return User::MissionContainer().IsCompleted(mission.KIND());
}
// Holds for the state MissionCompleted alone. A mission that has moved on to MissionFinished, the
// state that AreAllRewarded wants, doesn't pass.
static bool IsCompleted(const ObjID& mission) {
    return StateOf(mission) == EnumMissionState::MissionCompleted;
}
// True for an empty list, as is AreAllRewarded, so an event without missions has none left to do.
bool MissionEventManager::CheckAllMissionComplete(Missions missions) {
    return std::ranges::all_of(missions, IsDone);
}
bool MissionEventManager::AreAllRewarded(Missions missions) {
    return std::ranges::all_of(missions,
                               [](const ObjID& id) { return StateOf(id) == EnumMissionState::MissionFinished; });
}

// Player schedules find their final reward by kind. Server schedules have one only in the two
// square tab categories, where subKIND and Serial select the row. A missing row gives an empty
// list, which the callers read as no final reward.
List<ObjID> MissionEventManager::GetFinalReward(const ScheduleObj* schedule) {
    if (!schedule) return {};
    if (schedule->EventCategory == EventUserLife) {
        const auto* const row = COMMON_MISSION_USER_SCHEDULE_INFO::Instance().GetTABLE(schedule->GetKIND());
        return row ? row->FinalReward : List<ObjID>();
    }
    const auto* const ofServer = dynamic_cast<const ServerScheduleObj*>(schedule);
    if (!ofServer || !IsSquareTabType(schedule->EventCategory)) return {};
    const auto* const day =
        COMMON_MISSION_SERVER_SCHEDULE_INFO::Instance().GetTODAY(ofServer->subKIND, schedule->Serial);
    return day ? day->FinalReward : List<ObjID>();
}
// An event without a final reward counts as having it taken, so that it can still become complete.
// A null schedule is false, not complete.
bool MissionEventManager::CheckMissionFinalRewardComplete(const ScheduleObj* schedule) {
    return schedule && (GetFinalReward(schedule).empty() || schedule->FinalReward);
}
bool MissionEventManager::Get_MissionsCompleteState(const ScheduleObj* schedule) {
    return schedule && AreAllRewarded(schedule->Missions) && CheckMissionFinalRewardComplete(schedule);
}
static Rows<PointRewardContainer::RewardStep> StepsOf(const ScheduleObj& schedule) {
    return User::MissionScheduleContainer().Get_PointRewardInfo(schedule.EventCategory, schedule.GetKIND());
}
// An open step still has something for the player: he is working on it, or its reward waits. An
// empty state compares unequal to both and isn't open.
static bool IsOpen(std::optional<AchievementRewardState> state) {
    return state == AchievementRewardState::Processing || state == AchievementRewardState::Completed;
}
// An event without steps gives false rather than true, and so does a null schedule, for which the
// steps are left empty and the pointer isn't followed.
bool MissionEventManager::Get_PointRewardCompleteState(const ScheduleObj* schedule) {
    const auto steps = schedule ? StepsOf(*schedule) : Rows<PointRewardContainer::RewardStep>();
    return !steps.empty() && std::ranges::none_of(steps, [&](const auto& step) {
        return IsOpen(User::PointRewardContainer().GetRewardState(step.KIND, step.Step, schedule->GetResourcePoint()));
    });
}
// What counts as complete depends on the page, and the caller passes it in. Pages without a case
// are false, as are events without a schedule, so achievements don't become complete here.
bool MissionEventManager::Get_EventCompleteState(const ObjID& event, EnumEvent_UIType type) {
    const Schedule schedule = Get_ScheduleObj(event);
    if (!schedule) return false;
    switch (type) {
        case New_Hero:
        case Begginer_Guide:
        case Step3:
        case New_Hero_7_Days_5Tab:
            return Get_MissionsCompleteState(schedule.get());
        case Buy_Event:
            // Purchases have two tracks, missions and point steps, and both must be used up.
            return Get_MissionsCompleteState(schedule.get()) && Get_PointRewardCompleteState(schedule.get());
        case TotalWar:
            // Taking all the rewards isn't enough here: the event also has to be over, so it stays
            // incomplete while time remains.
            return CalcRemainedTime(schedule.get()) <= 0ms && Get_MissionsCompleteState(schedule.get());
        case Event_ChallengePass:
            return User::PassRewardContainer().Get_PassEventCompleted(EnumPassCategory::Battle, schedule.get(), true);
        default:
            return false;
    }
}

// Rewards and marks

static int CountRewards(const ScheduleObj& schedule) {
    const auto* const ofServer = dynamic_cast<const ServerScheduleObj*>(&schedule);
    if (!ofServer) return MissionUserScheduleContainer::Get_RewardCountFromMissionList(schedule.Missions);
    if (schedule.EventCategory == Event_PassEvent) {
        return User::PassRewardContainer().Get_AvailableRewardCount(EnumPassCategory::Battle, &schedule);
    }
    // The bool becomes 0 or 1, so an exchange event counts once, however many of its items the
    // player can pay for.
    if (MissionEventManager::isCollectEvent(schedule.EventCategory)) return MissionEventManager::CanExchange(&schedule);
    return User::MissionScheduleContainer().Get_AvailableRewardCount(*ofServer);
}
int MissionEventManager::Get_EventRewardCount(const ObjID& event) {
    if (event.Category() == EnumCategory::Achievement) {
        return User::AchievementContainer().Get_AvailableRewardCount(event);
    }
    const Schedule schedule = Get_ScheduleObj(event);
    if (!schedule) return 0;
    // The final reward adds one when it exists, isn't taken yet and all missions are done. With
    // two other rewards waiting that makes 3; once it is taken, the schedule's flag brings the
    // count back to 2.
    const bool final = !CheckMissionFinalRewardComplete(schedule.get()) && CheckAllMissionComplete(schedule->Missions);
    return CountRewards(*schedule) + final;
}
// Events whose page lies outside the event window add nothing to the sum.
int MissionEventManager::GetAll_EventRewardCount() {
    int count = 0;
    for (const ObjID& event : Get_SpecialEventList()) {
        if (IsPageOfEventWindow(Get_EventUIType(event).first)) count += Get_EventRewardCount(event);
    }
    return count;
}
// Marks are compared by kind, so the returned id can differ from the event's in its other parts.
// Use the returned mark, not the event's id, to refer to the mark itself.
ObjID MissionEventManager::Get_NewMark(const ObjID& event) {
    if (event.Category() == EnumCategory::Achievement) return {};
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Event)) {
        if (mark.KIND() == event.KIND()) return mark;
    }
    return {};
}
int MissionEventManager::GetAll_NewEventCount() {
    // An event is new while it has a mark. Achievements get an empty one from Get_NewMark and so
    // don't count.
    return static_cast<int>(std::ranges::count_if(Get_SpecialEventList(), [](const ObjID& event) {
        return Check_VisibleEvent(event) && IsPageOfEventWindow(Get_EventUIType(event).first) &&
               !Get_NewMark(event).IsEmpty();
    }));
}
// One item is enough, but it must pass both tests. The trades made so far are held as resource
// points of the kind that the item names: with a Limit of 5, a counter at 4 leaves one trade and
// the price for a single one is checked, while at 5 the item is out even if the player could pay.
bool MissionEventManager::CanExchange(const ScheduleObj* schedule) {
    if (!schedule || !isCollectEvent(schedule->EventCategory) || !schedule->Properties_ExChange) return false;
    return std::ranges::any_of(schedule->Properties_ExChange->Item, [](const ExChangeItem& item) {
        const auto counter = static_cast<EnumResourcePoint>(item.EnumResourcePoint);
        return User::ResourcePointContainer().GetAmount(counter) < item.Limit &&
               Util::VerifyConsumptionsNew(Util::ConvertConsumptions(item.GetConsumptions(), 1));
    });
}

// Sums up all schedules of one type together with the point steps of their group. Without
// schedules the result keeps its defaults and the steps aren't looked at.
MissionEventManager::NewUserMissions MissionEventManager::Get_NewUserMissionRewardCount(EnumUserScheduleEvent type,
                                                                                        EnumResourcePoint points) {
    NewUserMissions result;
    const auto schedules = User::MissionUserScheduleContainer().Get_UserScheduleEventList(
        type, MissionUserScheduleContainer::SortedBy::Kind);
    if (schedules.empty()) return result;
    // Turns true once something is left to do or to take, in a mission or in a step, and
    // CompleteState is its opposite. A step in Completed adds 1 to RewardCount and still keeps
    // CompleteState false, because its reward waits.
    bool open = false;
    for (const auto& schedule : schedules) {
        result.RewardCount += MissionUserScheduleContainer::Get_RewardCountFromMissionList(schedule->Missions);
        open = open || std::ranges::any_of(schedule->Missions, [](const ObjID& id) {
                   return IsCompleted(id) || StateOf(id) == EnumMissionState::MissionProcessing;
               });
    }
    // The steps belong to the type and not to a single schedule, so they are counted after the
    // loop; inside it, two schedules would count them twice.
    if (const auto* const group = COMMON_MISSION_USER_SCHEDULE_INFO::Instance().GetGROUP(static_cast<int>(type))) {
        for (const auto& step : COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(group->RewardKIND)) {
            const auto state = User::PointRewardContainer().GetRewardState(step.KIND, step.Step, points);
            open = open || IsOpen(state);
            if (state == AchievementRewardState::Completed) ++result.RewardCount;
        }
    }
    result.CompleteState = !open;
    return result;
}

// The exchange events that had something to trade when CalcCollectEventNewMark last ran. The list
// doesn't follow later changes of the player's resources by itself.
static std::vector<std::uint64_t> s_exchanges;  // content ids
// Starts from an empty list, so a mark that was popped comes back if the player can still pay for
// something in that event.
void MissionEventManager::CalcCollectEventNewMark() {
    s_exchanges.clear();
    for (const ObjID& event : Get_ExChangeEventList()) {
        if (Get_EventRewardCount(event) > 0) s_exchanges.push_back(event.ContentID());
    }
}
// Removes the mark and tells whether there was one, so a second call for the same event gives
// false until the marks are calculated again. CheckCollectEventNewMark looks without removing.
bool MissionEventManager::PopCollectEventNewMark(const ObjID& event) {
    return std::erase(s_exchanges, event.ContentID()) > 0;
}
bool MissionEventManager::CheckCollectEventNewMark(const ObjID& event) {
    return std::ranges::find(s_exchanges, event.ContentID()) != s_exchanges.end();
}

// Lets through buffs contributed by events, and of these just three categories. Where there is no
// schedule to ask, the category is read from the id itself.
static bool IsDiscount(const BuffSource& source) {
    if (source.contributor != eBuffContributor::Event) return false;
    const Schedule schedule = MissionEventManager::Get_ScheduleObj(source.id);  // null: a hot time from an item
    const auto category = schedule ? schedule->EventCategory : source.id.Category<EnumEventCategory>();
    return category == EventExtreame || category == EventNormal || category == Event_Hot_Time;
}
// IsDiscount filters the sources, so the text shows what those events contribute to the effect and
// leaves out the player's other buffs.
std::string MissionEventManager::CalcPriceDiscountEventValue(std::uint64_t target, std::uint64_t effect) {
    const BuffQuery query{.target = target, .effect = effect};
    return Util::BuffValueToString(effect, User::CUserBuffManager().GetBuffValue(query, &IsDiscount),
                                   eBuffString::INVERSE);
}

// Tells whether fighting this monster counts for the event. The schedule, its target properties
// and the monster's row must all exist, and a category other than Monster fails at once.
bool MissionEventManager::VerifyEventTarget(const ObjID& event, EnumCategory category, std::int64_t kind,
                                            bool isRally) {
    const Schedule schedule = Get_ScheduleObj(event);
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(kind);
    if (!schedule || !schedule->Properties || !monster || category != EnumCategory::Monster) return false;
    struct Target {
        std::int64_t group;
        EnumMonsterType type;
        bool byRally;
    };
    // Translates the event's target group into a monster type and a need for a rally. Group 2
    // takes an Empire monster with or without a rally, group 6 only with one. Groups that aren't
    // listed, such as 4, match nothing.
    static constexpr Target kTargets[] = {
        {1, EnumMonsterType::Normal, false}, {2, EnumMonsterType::Empire, false}, {3, EnumMonsterType::Elite, false},
        {6, EnumMonsterType::Empire, true},  {7, EnumMonsterType::Elite, true},
    };
    const auto* const target = std::ranges::find(kTargets, schedule->Properties->TargetGroup, &Target::group);
    // Both level bounds are included: with LvMin 10 and LvMax 20, monsters of level 10 and 20
    // count and one of level 21 doesn't.
    return target != std::end(kTargets) && static_cast<EnumMonsterType>(monster->Type) == target->type &&
           (isRally || !target->byRally) && schedule->Properties->LvMin <= monster->Level &&
           monster->Level <= schedule->Properties->LvMax;
}

}  // namespace game
