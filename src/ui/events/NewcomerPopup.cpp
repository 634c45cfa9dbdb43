/*
 * Draws a popup of day tabs, group tabs, a mission list and a strip of point rewards from the
 * player's schedule and a table of looks. Begin copies the parameters that fit into m_event,
 * ShowTitle loads m_looks from it, and ShowAll picks a tab if none is chosen yet, then draws the
 * rest from one list of days. Taps change m_tab or m_subTab and call ShowAll again. The draw
 * methods share m_goesOn, which lets a single redraw scroll to a waiting reward.
 */
#include "ui/events/NewcomerPopup.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/ScheduleObj.h"
#include "model/missions/MissionWays.h"
#include "net/proto/GS_MISSION.h"
#include "platform/servers/S3URL.h"
#include "requests/Missions.h"
#include "ui/controls/UIEffect.h"
#include "ui/controls/WebPicture.h"
#include "ui/events/EventPage.h"
#include "ui/messages/ToastMessage.h"

namespace game {
using Schedules = MissionUserScheduleContainer;

void NewcomerPopup::OnBuilt() {
    using Me = NewcomerPopup;
    TakeParam(m_param, &Me::Begin);
    // ShowTitle fills m_looks, from which ShowTabs makes the tabs, so the title has to be drawn
    // before ShowAll.
    Draws(&Me::ShowTitle);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_MISSION_USER_SCHEDULE, ID::DATA_BASE_INFO_MISSION,
                         ID::DATA_BASE_INFO_POINTREWARD, ID::DATA_BASE_INFO_RESOURCEPOINT});
    m_closeButtons = {btn_close};
    MainTabList->m_itemAccumDirection = SubTabList->m_itemAccumDirection = eDirection::LeftToRight;
    pointReward->Bind(*this);
    BindSheetEvent(MainTabList, eSheetEvent::ItemClicked, &Me::OnTab);
    BindSheetEvent(SubTabList, eSheetEvent::ItemClicked, &Me::OnSubTab);
    BindSheetEvent(sheet_missionList, eSheetEvent::ItemNotify, &Me::OnMission);
    ReceiveGameEvent(&Me::OnMissionRewarded);
    ReceiveGameEvent(&Me::OnStepRewarded);
    // Kinds without a stage have no clock, so ShowTime doesn't run for them.
    if (m_kind.hasStage) Every(500ms, &Me::ShowTime);
}
void NewcomerPopup::Begin() {
    const auto isWithin = [](auto value, const auto& range) { return value >= range.first && value <= range.second; };
    const bool isKnownLook = m_param.eUIType == EnumEvent_UIType::New_Hero_7_Days_5Tab ||
                             m_param.eUIType == EnumEvent_UIType::New_Hero_7_Days_3Tab;
    // A parameter that doesn't fit leaves the earlier value in m_event, so the rest of the code
    // can read m_event without checking it again.
    if (isKnownLook) m_event.eUIType = m_param.eUIType;
    if (isWithin(m_param.eUserSchedule, m_kind.events)) m_event.eUserSchedule = m_param.eUserSchedule;
    if (isWithin(m_param.resourcePointKIND, m_kind.points)) m_event.resourcePointKIND = m_param.resourcePointKIND;
    const int event = static_cast<int>(m_event.eUserSchedule);
    // The remembered day and tabs belong to one event. If they were kept for another one, a
    // lastDay of 4 would keep its tabs 1 to 4 from showing how their locks open.
    if (m_kind.lastEvent != event) {
        m_kind.lastEvent = event;
        for (CacheValue<int>* const seen : {&m_kind.lastDay, &m_kind.lastTab, &m_kind.lastSubTab}) *seen = 0;
    }
    // The next ShowAll then picks a tab for the new event instead of keeping the old one.
    m_hasChosen = false;
}
// Makes ShowAll choose again at each opening, because the rewards that wait may have changed since
// the last one.
void NewcomerPopup::OnOpened(const Param&) {
    m_hasChosen = false;
}
void NewcomerPopup::OnClosed(bool) {
    figure.Show("");
    Raise(UI_POPUP_CLOSE{m_kind.shortcut});
}

void NewcomerPopup::ShowTitle() {
    // Only the first look gives the title, picture and background; the later ones serve ShowTabs.
    // Without looks, the texts are empty and the stage stays hidden.
    m_looks = m_kind.looks(m_event.eUserSchedule, m_event.eUIType);
    const Look look = m_looks.empty() ? Look() : m_looks[0];
    Util::TextTo(lbl_title, look.title);
    Util::TextTo(lbl_detail, look.detail);
    Show(obj_TextureRoot, !look.isFigure && !look.picture.empty());
    figure.Show(look.isFigure && m_kind.hasStage ? look.picture : "");
    // The root is active only if the look has a picture and isn't a figure, so no texture is
    // requested for an empty name.
    if (obj_TextureRoot->active())
        Util::SetTexture(obj_TextureRoot, S3URL::GetContentRoot() + "mission_image/", look.picture, "mission_image");
    const bool hasStage = m_kind.hasStage && !m_looks.empty();
    // Backgrounds count from 0, but the decorations below count from 1: background 2 shows the
    // entry at index 2, decoration 2 the one at index 1.
    for (std::size_t i = 0; i < tex_backGroundList.size(); ++i)
        Show(tex_backGroundList[i], hasStage && i == look.background);
    for (std::size_t i = 0; i < leftTextureObjectList.size(); ++i)
        Show(leftTextureObjectList[i], hasStage && !look.isFigure && i + 1 == look.decoration);
}

// The chosen day, and the chosen group of its missions

NewcomerPopup::Days NewcomerPopup::OpenDays() const {
    if (m_event.eUserSchedule == EnumUserScheduleEvent::None) return {};
    // A day's position in this list is its tab index, and ShowTabs pairs it with the look at the
    // same position. The order by kind therefore decides which title a day gets.
    Days days = User::MissionUserScheduleContainer().Get_UserScheduleEventList(m_event.eUserSchedule,
                                                                               Schedules::SortedBy::Kind);
    std::erase_if(days, [](const auto& day) { return day->State == EnumScheduleState::ScheduleForceDeleted; });
    return days;
}
// Chooses the day with the most waiting rewards; of equal days, the later one. If none wait, it is the last open tab.
void NewcomerPopup::Choose(const Days& days) {
    int most = 0;
    for (std::size_t day = 0; day < days.size(); ++day) {
        const int waiting = Schedules::Get_RewardCountFromMissionList(days[day]->Missions);
        // Equal counts pass, so the later day wins: with 1, 3, 3 and 0 waiting rewards, m_tab
        // becomes 0, 1, then 2, and the last day is skipped. Days without missions don't count as
        // a choice, so m_hasChosen stays false while there are only such days.
        if (waiting < most || days[day]->Missions.empty()) continue;
        m_hasChosen = true;
        m_tab = static_cast<int>(day);
        most = waiting;
    }
    if (!m_hasChosen) return;  // chosen later, once there is a day
    most = 0;
    const std::vector<ObjID>& missions = days[static_cast<std::size_t>(m_tab)]->Missions;
    auto groups = Schedules::Get_PriorityMissionList(missions);
    for (const ObjID& mission : missions) {  // of two groups with equally many, the one that the day begins with wins
        const auto* const row = COMMON_MISSION_INFO::Instance().GetTABLE(static_cast<std::int64_t>(mission.KIND()));
        const int waiting = row ? Schedules::Get_RewardCountFromMissionList(groups[row->Priority]) : 0;
        // Unlike the days, a group needs more rewards than the best so far. If the day begins with
        // a mission of group 2, and groups 1 and 2 have two rewards each, group 2 stays chosen.
        if (waiting <= most) continue;
        // Priority counts the groups from 1, the tabs count from 0.
        m_subTab = row->Priority - 1;
        most = waiting;
    }
    // Here, most is the count of the chosen group. At zero, nothing waits, and the tabs that the
    // player last opened replace the choice made above.
    if (most > 0) return;
    // The remembered tab may lie beyond the open days: tab 5 with four days becomes 3. The list
    // can't be empty here, as m_hasChosen was set by one of its days.
    m_tab = std::min(m_kind.lastTab.Value(), static_cast<int>(days.size()) - 1);
    m_subTab = m_kind.lastSubTab;
}
void NewcomerPopup::OnTab(Tab& tab) {
    if (tab.index == m_tab) return;
    // A locked tab changes neither m_tab nor the remembered tab, so the chosen day always comes
    // from a tab that was open.
    if (tab.isLocked) return void(ToastMessage::Show(Util::Text("MISSION_HERO_7_DAYS_GROUP_NO_OPEN")));
    // The group isn't reset: whoever looks at the second group of one day sees the second group of
    // the next.
    m_kind.lastTab = m_tab = tab.index;
    m_goesOn = true;
    ShowAll();
}
void NewcomerPopup::OnSubTab(Tab& tab) {
    if (tab.index == m_subTab) return;
    m_kind.lastSubTab = m_subTab = tab.index;
    m_goesOn = true;
    ShowAll();
}

void NewcomerPopup::ShowAll() {
    // The tabs and the missions are drawn from the same list, so their counts can't disagree
    // within one redraw.
    const Days days = OpenDays();
    // If Choose finds no day, m_hasChosen stays false, and the next redraw tries again.
    if (!m_hasChosen) {
        m_goesOn = true;
        Choose(days);
    }
    ShowTabs(days);
    ShowMissions(days);
    ShowPoints();
    // Cleared last, because ShowMissions and ShowPoints both read it. Later redraws leave the
    // lists where the player scrolled them, until a tap or a reward sets it again.
    m_goesOn = false;
}
void NewcomerPopup::ShowTabs(const Days& days) {
    std::vector<Tab> tabs, groups;
    // The looks decide how many tabs there are, not the open days: five looks and three days give
    // three open tabs and two locked ones.
    for (const Look& look : m_looks) {
        const std::size_t day = tabs.size();
        const int index = static_cast<int>(day);
        const bool isOpen = day < days.size();
        tabs.push_back({.index = index,
                        .title = Util::Text(look.tab),
                        .isChosen = index == m_tab,
                        .isLocked = !isOpen,
                        .unlocks = isOpen && m_kind.lastDay < index,
                        .waiting = isOpen ? Schedules::Get_RewardCountFromMissionList(days[day]->Missions) : 0});
        // Stored at once, so each lock opens only once. With lastDay 1 and four open days, tabs 2
        // and 3 both unlock and lastDay ends at 3. The first tab never unlocks this way, since
        // lastDay starts at 0.
        if (tabs.back().unlocks) m_kind.lastDay = index;
    }
    const auto day = static_cast<std::size_t>(m_tab);
    // The chosen day may not be open, for example before the schedule has arrived. The empty map
    // then gives each group a count of zero.
    auto missions = day < days.size() ? Schedules::Get_PriorityMissionList(days[day]->Missions)
                                      : std::map<int, std::vector<ObjID>>();
    for (const std::string& title : day < m_looks.size() ? m_looks[day].groups : std::vector<std::string>()) {
        const int index = static_cast<int>(groups.size());
        // Group tab 0 stands for Priority 1. For a group without missions, the lookup adds an
        // empty list to this local map, which counts as no rewards.
        groups.push_back({.index = index,
                          .title = Util::Text(title),
                          .isChosen = index == m_subTab,
                          .waiting = Schedules::Get_RewardCountFromMissionList(missions[index + 1])});
    }
    MainTabList->ShowItems<TabBlock>(std::move(tabs), &Tab::index);
    SubTabList->ShowItems<TabBlock>(std::move(groups), &Tab::index);
}
void NewcomerPopup::TabBlock::OnUpdatedBlock(const Tab& tab) {
    lbl_tab->text = tab.title;
    Util::LabelColorTo(lbl_tab, tab.isChosen ? FONT_COLOR::TOOLTIP_GRAY_1 : FONT_COLOR::GRAY_1);
    Show(spr_tabSelect, tab.isChosen);
    Show(spr_tabDisable, !tab.isChosen);
    Show(obj_tabNotice, tab.waiting > 0);
    lbl_tabNoticeCount->text = std::to_string(tab.waiting);
    // ShowTabs reports unlocks in one redraw only. While m_unlocking is set, later updates leave
    // the lock to Unlock; otherwise the next one would hide it in the middle of the animation.
    if (tab.unlocks && !m_unlocking) {
        m_unlocking = run(Unlock());
    } else if (!m_unlocking) {
        Show(obj_tabLock, tab.isLocked);
    }
}
Routine NewcomerPopup::TabBlock::Unlock() {
    // The tab is already open and its lock may be hidden, so it has to appear before its own
    // Animator can be seen playing.
    Show(obj_tabLock, true);
    co_await Play(lock, "fx_ui_eventnewpopup_lock_start");
    Show(obj_tabLock, false);
}

// Missions

void NewcomerPopup::ShowMissions(const Days& days) {
    // Keeps the missions of the chosen group and sorts them by kind, counting 1000 more for a
    // taken one. A taken 4001 ranks as 5001: behind an open 4050, but before an open 5100.
    const auto day = static_cast<std::size_t>(m_tab);
    std::vector<ListedMission> missions =
        day < days.size() ? MissionsOf(days[day]->Missions) : std::vector<ListedMission>();
    std::erase_if(missions, [&](const ListedMission& mission) { return mission.row->Priority != m_subTab + 1; });
    // Missions whose reward was taken move down the list, but not behind all others.
    std::ranges::stable_sort(
        missions, {}, [](const ListedMission& mission) { return mission.Kind() + (mission.IsTaken() ? 1000 : 0); });
    sheet_missionList->ShowItems<MissionBlock>(std::move(missions), &ListedMission::Kind);
    // An ordinary redraw must not move the list under the player's finger.
    if (!m_goesOn) return;
    const int waits = sheet_missionList->FindItemIndexByData<ListedMission>(
        [](const ListedMission& mission) { return mission.state == EnumMissionState::MissionCompleted; });
    // If no reward waits, the negative index becomes 0 and the list returns to its top.
    sheet_missionList->SetViewPositionToItemAt(std::max(waits, 0));
}
void NewcomerPopup::MissionBlock::OnInitialized() {
    // The value given here arrives as wish in OnMission, which does the work; the block itself
    // sends nothing.
    NotifyOnClick(btn_receive, Take);
    NotifyOnClick(btn_move, Go);
}
static bool IsPointOfEvent(const ObjID& reward) {  // these are shown in the strip of rewards for points
    // Both ends belong to the range: 12000 and 12999 get no item slot, 13000 does.
    return reward.Category() == EnumCategory::Resource && reward.KIND() >= 12000 && reward.KIND() <= 12999;
}
void NewcomerPopup::MissionBlock::OnUpdatedBlock(const ListedMission& mission) {
    using enum EnumMissionState;
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    const std::string title = Util::Text(mission.row->NameTextKey) + mission.KindForDevelopers();
    const bool hasProgress = mission.row->ProgressType == 1, isUnderWay = mission.state == MissionProcessing;
    Show(go_missionProgress, hasProgress);
    Show(go_missionNormal, !hasProgress);
    // Only one of the two layouts is visible, so both can get the title without a check.
    lbl_normalTitle->text = lbl_progressTitle->text = title;
    // After completion, the full count is shown whatever mission.count holds: 3 of 5 reads as 3/5
    // under way and as 5/5 once completed or taken.
    lbl_value->text = amount(isUnderWay ? mission.count : mission.most) + "/" + amount(mission.most);
    // The bar is full unless the mission is under way. Counts below 1 give exactly 0 without
    // asking GetAdjustedProgress.
    prog_mission->value = !isUnderWay ? 1
                          : mission.count < 1
                              ? 0
                              : MissionContainer::GetAdjustedProgress(mission.Kind(), mission.count, mission.most);
    Show(btn_receive, mission.state == MissionCompleted);
    Show(btn_move, isUnderWay);
    Show(btn_complete, mission.IsTaken());
    Show(go_sheetDimmed, mission.IsTaken());
    // Copied, because the table row is shared and the points have to be removed before the slots
    // are filled.
    std::vector<ObjID> rewards(mission.row->Rewards.begin(), mission.row->Rewards.end());
    std::erase_if(rewards, &IsPointOfEvent);
    FillSlots(itemSlots, rewards);
}
void NewcomerPopup::OnMission(ListedMission& mission, int wish) {
    // The wish counts only if the state still allows it, so a reward is requested just for a
    // completed mission.
    if (wish == MissionBlock::Take && mission.state == EnumMissionState::MissionCompleted) {
        // The request is keyed by the mission's kind but carries its id.
        AskOnceFor<proto::GS_MISSION_REWARD_ACK>(static_cast<std::uint64_t>(mission.Kind()),
                                                 SendHandle::SendGS_MISSION_REWARD_REQ, {mission.id});
    } else if (wish == MissionBlock::Go && mission.state == EnumMissionState::MissionProcessing) {
        Util::GotoMissionCompleteCondition(mission.Kind());
        Close();
    }
}
void NewcomerPopup::OnMissionRewarded(const UI_MISSION_REWARD_RECEIVE& received) {
    const int row = sheet_missionList->FindItemIndexByData<ListedMission>(
        [&](const ListedMission& mission) { return mission.Kind() == received.KIND; });
    const auto* const block = sheet_missionList->GetSheetBlockHandler<MissionBlock>(row);
    // The mission may have no block at the moment, for example if it belongs to another tab. Then
    // there is no effect, but the next redraw still scrolls.
    if (block) run(PlayUIEffect(block->go_FXRoot, "FX_UI_NEWPLAYER_EVENT_GET_REWARD", "fx_ui_sheetMission"));
    // Nothing is drawn here. The flag waits for the next ShowAll, which then moves on to the next
    // completed mission.
    m_goesOn = true;
}

// Points

namespace {
// Differs from PointStepRow in the side on which the hint opens and in the effect that marks a
// step.
class NewcomerStep final : public PointStepRow {
public:
    NewcomerStep() { m_hint.direction = Util::TIP_DIRECTION::RIGHT; }

private:
    void ShowMark(const PointStep& step) override { Glow(step, "FX_UI_MAILSHOP_SLOT", "fx_ui_itemslot_mailshop"); }
};
}  // namespace
void NewcomerPopup::ShowPoints() {
    const auto* const group =
        COMMON_MISSION_USER_SCHEDULE_INFO::Instance().GetGROUP(static_cast<std::int64_t>(m_event.eUserSchedule));
    // An event without a table group, or without points to count, hides the whole strip instead of
    // showing an empty one.
    const bool hasPoints = group && m_event.resourcePointKIND != EnumResourcePoint::NonePoint;
    Show(pointReward, hasPoints);
    if (!hasPoints) return;
    const auto& rows = COMMON_POINT_REWARD_INFO::Instance().GetCollectREWARD(group->RewardKIND);
    // The strip gets the same flag as the mission list, so both follow the same taps and rewards.
    pointReward->Show<NewcomerStep>(m_event.resourcePointKIND, StepsOf(rows, m_event.resourcePointKIND), m_goesOn);
}
void NewcomerPopup::OnStepRewarded(const UI_POINT_REWARD_RECEIVE_NOTICE& granted) {
    const auto* const row = COMMON_POINT_REWARD_INFO::Instance().GetREWARD(granted.groupID, granted.serialID);
    // If the table has no such step, the list of rewards is empty, but the strip is still told
    // about the grant.
    pointReward->LetFly(granted,
                        row ? std::vector<ObjID>(row->Rewards.begin(), row->Rewards.end()) : std::vector<ObjID>(),
                        RewardFlight());  // waits for rewards that are still flying
    m_goesOn = true;
}
void NewcomerPopup::ShowTime() {
    const Days days = OpenDays();
    // The clock runs to the end of the first day in the list, whichever tab is chosen. Without
    // open days, the label keeps its last text.
    if (!days.empty()) ShowEventTime(lbl_remainTime, days[0]->EndTime);
}

}  // namespace game
