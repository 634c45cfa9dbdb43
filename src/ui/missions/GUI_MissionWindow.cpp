/*
 * Lists the missions of one of three tabs, with the rewards for collected points above them, and
 * handles claiming and going to a mission. m_tab is the state that nearly everything reads: OnTab
 * sets it, and ShowAll then builds the missions and point steps for it through kLooks. A press on
 * a mission either asks for its reward or leads to the place where it is done. A claim comes back
 * in two stages: OnRewarded notes the row while the old list is still there, and the next ShowAll
 * plays the effect on that row.
 */
#include "ui/missions/GUI_MissionWindow.h"

#include "core/content/Defines.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/missions/MissionWays.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"
#include "requests/Events.h"
#include "requests/Missions.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/MissionCard.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {
using Type = EnumMissionType;
using enum EnumMissionState;

// Indexed by tab number, so the order must stay that of Daily, Main and Achievements. The array of
// counts in ShowTabs follows the same order.
static constexpr struct TabLook {
    Type missions;
    EnumResourcePoint points;  // points that the missions bring
    std::string_view titleKey, emptyKey;
} kLooks[] = {
    {Type::DailyMission, EnumResourcePoint::MissionDailyPoint, "MISSION_UI_TAB_DAILY", "MISSION_COMPLETE_TODAY"},
    {Type::MainMission, EnumResourcePoint::NonePoint, "MISSION_UI_TAB_MAIN", "MISSION_COMPLETE_MAIN"},
    {Type::Achievement, EnumResourcePoint::MissionAchievementPoint, "MISSION_UI_TAB_ACHIEVEMENT",
     "MISSION_COMPLETE_ACHIEVEMENTS"},
};

// The tab with a reward to take, or else one with missions to do.
static int BestTab(int before) {
    using Window = GUI_MissionWindow;
    const auto& missions = User::MissionContainer();
    const auto waiting = missions.GetAllCompleteMissionCount();
    // Rewards that wait decide before anything else, achievements first. With three daily ones and
    // one main one waiting, the main tab opens.
    if (waiting.achievements > 0) return Window::Achievements;
    if (waiting.main > 0) return Window::Main;
    if (waiting.daily > 0) return Window::Daily;
    constexpr int kKnowsItAll = 10;  // headquarters level; below it, main missions come first
    if (User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::HEAD_QUARTER) < kKnowsItAll) {
        return Window::Main;
    }
    // No tab was chosen yet. This must come before underWay, which uses the number as an index
    // into kLooks.
    if (before < 0) return Window::Daily;
    const auto underWay = [&](int tab) {
        return missions.GetMissionCount(kLooks[tab].missions, MissionProcessing, true);
    };
    // The tab used last is kept as long as it has missions in progress; only then are the others
    // tried, with achievements as the one left over.
    if (underWay(before) > 0) return before;
    return underWay(Window::Main) > 0    ? Window::Main
           : underWay(Window::Daily) > 0 ? Window::Daily
                                         : Window::Achievements;
}

std::string GUI_MissionWindow::MainTitle() const {
    return Util::Text("MISSION_UI_PAGE_TITLE");
}
void GUI_MissionWindow::OnBuilt() {
    using Me = GUI_MissionWindow;
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_POINTREWARD});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheet_mainList, eSheetEvent::ItemNotify, &Me::OnPress);
    BindSheetEvent(points.sheet, eSheetEvent::ItemNotify, &Me::OnTakeStep);
    ReceiveGameEvent(&Me::OnRewarded);
    // Only the remaining time changes by itself; the rest is redrawn when its data changes.
    Every(5s, &Me::ShowTime);
}
void GUI_MissionWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
    const int best = BestTab(tabs.Selected());
    // BestTab knows nothing of the server, so its choice is corrected here. Otherwise OnTab would
    // greet the player with a refusal.
    tabs.Select(best == Daily && RuntimeData::IsInAwayServer() ? Main : best);
}
void GUI_MissionWindow::OnClosed(bool) {
    Util::CloseToolTip();
}

void GUI_MissionWindow::OnTab(int tab) {
    if (tab == Daily && RuntimeData::IsInAwayServer()) {
        ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
        // m_tab hasn't been changed yet and still names the tab on display, so the selection goes
        // back to it.
        return tabs.Select(m_tab);
    }
    // Set before ShowAll, since the drawing methods read it. The two scrolls come after, because
    // they need the new lists.
    m_tab = tab;
    ShowAll();
    sheet_mainList->SetViewPositionToItemAt(0);
    points.GoToLastTaken();
}

// Drawing

static std::vector<PointStep> StepsOfTab(int tab) {
    const EnumResourcePoint kind = kLooks[tab].points;
    const auto& schedules = User::MissionScheduleContainer();
    // Achievements have one fixed group of rewards, daily missions take theirs from the schedule,
    // and the main tab has none.
    if (tab == GUI_MissionWindow::Achievements) {
        const auto& rewards = COMMON_POINT_REWARD_INFO::Instance();
        return StepsOf(rewards.GetCollectREWARD(COMMON_POINT_REWARD_INFO::DEFAULT_ACHIEVEMENT_KIND), kind);
    }
    if (tab != GUI_MissionWindow::Daily) return {};
    const auto rows = schedules.Get_PointRewardInfo(EnumEventCategory::DailyMission);
    auto steps = StepsOf(rows, kind);
    // The bonus steps of an event follow the daily ones. Their numbers also count daily steps that only others see.
    std::int64_t number = 0;
    // Leaves the Step of the last row in number. It goes through rows and not steps, which may
    // hold fewer: if the last row is 5, the first bonus step is 6 even if only four are listed.
    for (const auto& row : rows) number = row.Step;
    constexpr auto kPlace = EnumBonusRewardsSupplyPlace::MissionDaliy;
    const auto bonus = schedules.Get_BonusRewardObjForSupplyPlace(kPlace);
    // Without daily steps there is no group to borrow, and steps.front() below needs at least one.
    if (steps.empty() || !bonus) return steps;
    auto items = bonus->Properties_BonusReward->Item;
    // Numbers are handed out in this order, so it must be by Step. After a last daily step 5,
    // items with Step 40 and 20 become number 6 for 20 and number 7 for 40.
    std::ranges::sort(items, {}, &BonusRewardItem::Step);
    for (const BonusRewardItem& item : items) {
        ++number;
        steps.push_back({.group = steps.front().group,
                         .step = number,
                         .points = item.Step,
                         .reward = schedules.Get_BonusRewardObjID(kPlace, item.Step),
                         .state = User::PointRewardContainer().GetRewardState(kind, number, item.Step),
                         .isBonus = true});
    }
    return steps;
}

static std::vector<ListedMission> MissionsOfTab(int tab) {
    std::vector<ListedMission> missions;
    for (const auto& own : User::MissionContainer().FindMissionsSortedByType(kLooks[tab].missions)) {
        const MissionRow* const row = own->TblMissionInfo();
        // Missions without a table row or with ShowType 0 stay out of the list; Block reads the
        // row without testing it.
        if (!row || row->ShowType == 0) continue;
        ListedMission& mission = missions.emplace_back(Listed(*row));
        // Only daily missions can be closed by the player's level. One that is already done stays
        // open even if the level is too low, so that its button keeps working.
        mission.isOpen = tab != GUI_MissionWindow::Daily || mission.IsDone() ||
                         MissionContainer::GetRequirementLevel(row->KIND) <= User::UserLevel();
    }
    return missions;
}

void GUI_MissionWindow::ShowAll() {
    ShowTabs();
    ShowTime();
    ShowNearest();
    // The main tab brings no points, so its progress part is hidden.
    Show(obj_ProgressRoot, m_tab != Main);
    points.Show(StepsOfTab(m_tab), User::ResourcePointContainer().GetAmount(kLooks[m_tab].points));
    sheet_mainList->ShowItems<Block>(MissionsOfTab(m_tab), &ListedMission::row);
    lbl_emptyMain->text = Util::Text(kLooks[m_tab].emptyKey);
    // Asks the sheet, so it must come after ShowItems has filled it.
    Show(lbl_emptyMain, sheet_mainList->Empty());
    if (m_claimedRow < 0) return;
    // The blocks must be up to date first: Block switches the effect off when it gets another
    // mission, which would undo the line below. Taking the row out with exchange makes the effect
    // play once and not at each redraw.
    sheet_mainList->UpdateAllItems();
    const auto* const block = sheet_mainList->GetSheetBlockHandler<Block>(std::exchange(m_claimedRow, -1));
    if (block) Show(block->go_FxNode, true);
}
void GUI_MissionWindow::ShowTabs() {
    const auto waiting = User::MissionContainer().GetAllCompleteMissionCount();
    const int counts[] = {waiting.daily, waiting.main, waiting.achievements};
    for (std::size_t tab = 0; tab < kTabs; ++tab) {
        lbl_title[tab]->text = Util::Text(kLooks[tab].titleKey);
        lbl_completeCount[tab]->text = std::to_string(counts[tab]);
        Show(lbl_completeCount[tab], counts[tab] > 0);
    }
}
void GUI_MissionWindow::ShowTime() {
    const std::int64_t end = User::ResourcePointContainer().GetCurEndTime(EnumResourcePoint::MissionDailyPoint);
    // Shown on the daily tab only, and only while there is an end to count down to.
    Show(lbl_renewalTimeInfo, m_tab == Daily && end > 0);
    lbl_renewalTimeInfo->text = Util::TextFormat("MISSION_DAILY_TIME_LIMIT", Util::RealTimeSpanToString(end * 1000));
}
void GUI_MissionWindow::ShowNearest() {
    constexpr float kNear = 0.5f, kVeryNear = 0.8f;
    const auto [part, row] = User::MissionContainer().GetHighestProgressAcheivement();
    Show(lbl_messagebox, row && part >= kNear);
    // Without an achievement there is no name to read; the label was hidden just above.
    if (!row) return;
    const std::string name = Util::Text(row->ActionGroupTextKey);
    // part is a share of 1. At 0.6 the text has no number; at 0.875 it says 87, as the cast cuts
    // the rest off. Below 0.5 the label is hidden, though its text is still set.
    lbl_messagebox->text = part >= kVeryNear
                               ? Util::TextFormat("MISSION_ACHIEVE_COMMENT_002", name, static_cast<int>(part * 100))
                               : Util::TextFormat("MISSION_ACHIEVE_COMMENT_001", name);
}

void GUI_MissionWindow::Block::OnUpdatedBlock(const ListedMission& mission) {
    const MissionRow& row = *mission.row;
    // Only for another mission: a redraw of the same one must not cut off an effect that is
    // playing.
    if (ChangedItem()) Show(go_FxNode, false);
    lbl_title->text = Util::Text(row.ActionGroupTextKey) + mission.KindForDevelopers();
    lbl_subTitle->text = Util::Text(row.NameTextKey);
    // An Importance of 3 lights the first three and hides the rest.
    for (std::size_t i = 0; i < spr_grade.size(); ++i) Show(spr_grade[i], i < row.Importance);
    FillSlots(itemSlot, row.Rewards);
    SetUsable(button, mission.isOpen);
    button->SetIconSpriteName(mission.IsDone() ? "Win32_Button_03" : "Win32_Button_02");
    // A closed mission has an empty button that can't be used, and tells the level it needs
    // instead.
    lbl_buttonTitle->text = !mission.isOpen ? ""
                                            : Util::Text(mission.IsDone() ? "COMMON_UI_MISSION_BUTTON_REWARD"  //
                                                                          : "COMMON_UI_MISSION_BUTTON_MOVE");
    Show(lbl_condition, !mission.isOpen);
    lbl_condition->text =
        Util::TextFormat("MISSION_DAILY_REGISTATION_LV", MissionContainer::GetRequirementLevel(row.KIND));
    Show(spr_hide, !mission.isOpen);

    constexpr int kWithoutCount = 2;
    Show(lbl_progress, row.ProgressType != kWithoutCount);
    lbl_progress->text = *Format("{0:N0}/{1:N0}", mission.count, mission.most);
    // A mission that is done fills the bar whatever its count says; the others leave the share to
    // the container.
    progressBar->value =
        mission.IsDone() ? 1 : User::MissionContainer().GetAdjustedProgress(row.KIND, mission.count, mission.most);
}

// Buttons

void GUI_MissionWindow::OnPress(ListedMission& mission) {
    // A mission with a reward waiting is claimed and the window stays open. Any other press leads
    // to where the mission is done, and the window closes to clear the view.
    if (mission.Waits()) {
        AskOnceFor<proto::GS_MISSION_REWARD_ACK>(mission.ContentID(), SendHandle::SendGS_MISSION_REWARD_REQ,
                                                 {mission.id});
        if (m_tab != Main) SoundManager::Play_SFX(Defines::SFX_UI_CHAPTER_REWARD);
        return;
    }
    if (m_tab != Main) SoundManager::Play_SFX(kClickSound);
    Util::GotoMissionCompleteCondition(mission.Kind());
    Close();
}
void GUI_MissionWindow::OnTakeStep(PointStep& step) {
    const auto kind = static_cast<std::int32_t>(kLooks[m_tab].points);
    const auto group = static_cast<std::int32_t>(step.group), number = static_cast<std::int32_t>(step.step);
    const auto row = static_cast<std::uint64_t>(step.step);
    // Both requests name points, group and number; a bonus step also sends the points it needs,
    // and has an answer of its own.
    if (step.isBonus) {
        AskOnceFor<proto::GS_POINT_BONUS_REWARD_ACK>(row, SendHandle::SendGS_POINT_BONUS_REWARD_REQ, kind, group,
                                                     number, static_cast<std::int32_t>(step.points));
    } else {
        AskOnceFor<proto::GS_POINT_REWARD_ACK>(row, SendHandle::SendGS_POINT_REWARD_REQ, kind, group, number);
    }
}
// Called while the list still shows the mission.
void GUI_MissionWindow::OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded) {
    // Kept for the next ShowAll, which plays the effect at this row. The mission is searched by
    // its KIND, as the event carries no row.
    m_claimedRow = sheet_mainList->FindItemIndexByData<ListedMission>(
        [&](const ListedMission& mission) { return mission.Kind() == rewarded.KIND; });
    const auto* const block = sheet_mainList->GetSheetBlockHandler<Block>(m_claimedRow);
    if (!block) return;
    const auto& rewards = block->GetItemData()->row->Rewards;  // as the slots in the row show them
    // The rewards are matched with the slots one by one. If there are more rewards than slots, say
    // five for four, some would have no place to start from, and none fly.
    if (rewards.size() <= block->itemSlot.size()) FlyResources({rewards.begin(), rewards.end()}, block->itemSlot);
}

static const Named<GUI_MissionWindow> s_named;

}  // namespace game
