/*
 * Takes the event window through its pages: mission lists, a guide, a chain, a purchase track, a
 * ranking and a level ladder. The fixture loads sample tables, then Run() and Set() report events
 * and missions as the server would, and OpenAt() opens the window and takes one step. A tap makes
 * a page send a request, which Asked() hands to the test, and Answer() or Refuse() completes it.
 * HeldBack is shared state that tells whether gains still wait to be shown. Tables are loaded and
 * events started before the window opens at them.
 */
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_ACHIEVEMENT_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/Holdings.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_ACHIEVEMENT.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_ACHIEVEMENT.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"
#include "net/proto/GS_RANK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/events/GUI_EventRewardPopup.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/main/HeldBack.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

using Window = GUI_EventWindow;
using enum EnumMissionState;

// Three events with two missions each: HERO (10) and GUIDE (20) in the group NEW, CHAIN (30) in the group OLD.
struct EventWindow : GameFixture {
    EventWindow() {
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        // Level 1 meets ShowCommanderLevel 1 of the missions below and stays under the 9 in the
        // third step of the point table.
        User::UserBaseData().UserLevel = 1;
        // Each condition ends in 5, the number that the labels count up to, as in "[5/5]". HERO
        // and GUIDE missions carry a NameTextKey, CHAIN missions only an ActionGroupTextKey, which
        // is why the chain page prints CHAIN_2.
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  MissionType  ShowCommanderLevel  NameTextKey  ActionGroupTextKey  CompleteCondition  Rewards
            11    9            1                   HERO_1       -                   (Building.1:0:5)   (Resource.1:50)
            12    9            1                   HERO_2       -                   (Building.1:0:5)   (Resource.1:70)
            21    9            1                   GUIDE_1      -                   (Building.1:0:5)   (Resource.1:50)
            22    9            1                   GUIDE_2      -                   (Building.1:0:5)   (Resource.1:70)
            31    9            1                   -            CHAIN_1             (Building.1:0:5)   (Resource.1:50)
            32    9            1                   -            CHAIN_2             (Building.1:0:5)   (Resource.1:70)
        )");
        LoadSample<COMMON_MISSION_USER_SCHEDULE_INFO>(R"(
            [TABLE]
            KIND  Missions                  FinalReward
            10    (Mission.11)(Mission.12)  (Package.1:1)
            20    (Mission.21)(Mission.22)  -
            30    (Mission.31)(Mission.32)  (Package.1:1)
        )");
        // UI_Type picks the page: 1 shows NewHeroEvent, 2 Buy_Event, 3 BegginerGuide, 4
        // TotalWarEvent, 5 Commander_Upgrade and 6 Step3Event. TabCategory is the group in the
        // list, and SortPriority orders the rows within it, so GUIDE with 1 stands before HERO
        // with 2. Events 40, 50 and 51 have only their rows here; RunAndOpen() starts them.
        LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
            [USERSCHEDULE_EVENT]
            KIND  UI_Type  TabCategory  SortPriority  Tab_TitleText  MoveTarget
            10    1        1            2             HERO           -
            20    3        1            1             GUIDE          -
            30    6        2            1             CHAIN          (HeroUpgrade.1)
            [SCHEDULE_EVENT]
            KIND  UI_Type
            40    2
            [SERVERSCHEDULE_EVENT]
            KIND  UI_Type  RankingKind
            50    4        77
            51    4        0
            [ACHIEVEMENT_EVENT]
            KIND  UI_Type  Missions
            60    5        (Achievement.1)(Achievement.2)
        )");
        // Missions begin unfinished and at count 0, so a test has to set up any reward that it
        // wants to see.
        for (const int event : {10, 20, 30}) Run(event);
        for (const int mission : {11, 12, 21, 22, 31, 32}) Set(mission, MissionProcessing);
    }
    // The 7 is part of the ID both in the server's messages and in the links, so that both name
    // the same event. 0 gives an empty ID, which opens the window without a link.
    static ObjID IDOf(int event) { return event ? ObjID(EnumCategory::Schedule, event, 7) : ObjID(); }
    static answer::INFO_SCHEDULE Schedule(int event, EnumScheduleState state, bool isFinalRewardTaken = false) {
        return {.ScheduleObjID = IDOf(event),
                .State = static_cast<std::int8_t>(state),
                .EndTime = 9'000'000'000,
                .FinalReward = isFinalRewardTaken};
    }
    // The same message starts an event and, with ScheduleForceDeleted, takes it out of the list
    // again.
    static void Run(int event, EnumScheduleState state = EnumScheduleState::ScheduleProcessing) {
        game::Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = {Schedule(event, state)}});
    }
    // The 5 is part of the mission's ID and has to come back unchanged in the request for its
    // reward.
    static answer::INFO_MISSION Mission(int kind, EnumMissionState state, int count = 0) {
        return {.MissionObjID = ObjID(EnumCategory::Mission, kind, 5),
                .State = static_cast<std::int8_t>(state),
                .CurrValue = count};
    }
    static void Set(int mission, EnumMissionState state, int count = 0) {
        game::Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(mission, state, count)}});
    }
    // Takes a full ID, so it also opens events of the Mission and Achievement categories. The
    // overload below builds the ID from the KIND of a schedule.
    void OpenAt(const ObjID& event) {
        window = Window::OpenUI(event);
        step();
    }
    void OpenAt(int event) { OpenAt(IDOf(event)); }
    // Starts an event of the server that counts these points, with rewards at 10 and 20, and opens the window there.
    void RunAndOpen(EnumEventCategory category, int event, EnumResourcePoint points) {
        // Only the first two steps count for a player of level 1. At 15 points the bar then stands
        // at 15 / 20 = 0.75; with the third step at 30 it would be 0.5.
        LoadSample<COMMON_POINT_REWARD_INFO>(
            R"([REWARD]
            KIND  Step  Point  Rewards          Requirements    ShowEndCommandLevel
            5     1     10     (Resource.1:50)  -               0
            5     2     20     (Resource.1:70)  -               0
            5     3     30     (Resource.1:90)  (Commander.8:9) 9)");
        // RewardKIND 5 points at the rows above, and ResourceKIND names the resource that is given
        // next, so the 15 points count for this event.
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.MissionSchedule = {{.GroupID = static_cast<int>(category),
                                                                            .KIND = event,
                                                                            .DataBaseID = 1,
                                                                            .EndTime = 9'000'000'000,
                                                                            .ResourceKIND = static_cast<int>(points),
                                                                            .RewardKIND = 5,
                                                                            .Missions = {11, 12}}}});
        game::Give(points, 15);
        OpenAt(ObjID(EnumCategory::Mission, event));
    }
    // Title rows have an empty event ID and print their group. A folded group leaves only its
    // title in the sheet, so "[1] [2] CHAIN" means that group 1 is folded.
    std::string List() const {  // "[1] *GUIDE HERO [2] CHAIN": groups, and a star at the chosen event
        std::string text;
        for (const Window::Row* const row : window->m_sheetMenu->GetAllItemDatas<Window::Row>()) {
            const bool isTitle = row->event.id.IsEmpty();
            if (!text.empty()) text += ' ';
            if (row->isChosen) text += '*';
            text += isTitle ? "[" + std::to_string(row->group) + "]" : row->event.tabTitle;
        }
        return text;
    }
    // The index counts the rows on show, titles included, so folding a group moves up the rows
    // after it.
    void TapRow(int index) {
        EXPECT_TRUE(tap(window->m_sheetMenu->GetSheetBlockHandler<Window::Block>(index)->object()));
        step();
    }
    Ref<Window> window;
};

// In these cases a link comes first, then something new, then a reward, then the first event on
// show. A link or something new unfolds the group it needs. A reward in a folded group is passed
// over while another group is open, but is found when all are folded.
TEST_F(EventWindow, BeginsWithWhatMattersMost) {
    const auto nothing = [] {};
    const auto reward = [] { Set(11, MissionCompleted); };
    const auto news = [] {
        game::Receive(answer::GS_USER_NEWMARK_UPDATE_NFY{
            .NewMark = {{.NewMarkID = ObjID(EnumNewMark::Event, 30, 1), .Value = 1}}});
    };
    // The cases build on each other. Mission 11 is completed in the third one and stays so, which
    // is why the fourth says nothing and still finds a reward.
    const struct {
        const char* name;
        std::function<void()> say;
        std::vector<int> folded;
        int link;
        std::string list;
    } cases[] = {
        {"nothing waits", nothing, {}, 0, "[1] *GUIDE HERO [2] CHAIN"},
        {"a link into a folded group", nothing, {1, 2}, 30, "[1] [2] *CHAIN"},
        {"a reward", reward, {}, 0, "[1] GUIDE *HERO [2] CHAIN"},
        {"a reward, and all is folded", nothing, {1, 2}, 0, "[1] GUIDE *HERO [2]"},
        {"a reward in a folded group", nothing, {1}, 0, "[1] [2] *CHAIN"},
        {"something new in a folded group", news, {2}, 0, "[1] GUIDE HERO [2] *CHAIN"},
        {"a link, and something new in a folded group", news, {2}, 10, "[1] GUIDE *HERO [2] CHAIN"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The folds are kept in LocalData and outlast the window, so both groups are unfolded
        // before the case folds its own. Without this the folds of one case would reach into the
        // next.
        for (const int group : {1, 2}) LocalData::SetEventWindowOpenTabCategory(group, true);
        for (const int group : c.folded) LocalData::SetEventWindowOpenTabCategory(group, false);
        c.say();
        OpenAt(c.link);
        EXPECT_EQ(List(), c.list);
        window->Close();
        step();
    }
    EXPECT_TRUE(Asked<proto::GS_USER_NEWMARK_DELETE_REQ>()) << "he has seen it";
}

TEST_F(EventWindow, LeadsFromPageToPage) {
    OpenAt(0);
    EXPECT_TRUE(window->BegginerGuide->active());
    // Row 0 is the title of group 1. Folding it hides the chosen GUIDE but leaves its page open,
    // so no row in the list has a star.
    TapRow(0);
    EXPECT_EQ(List(), "[1] [2] CHAIN") << "folded";
    EXPECT_TRUE(window->BegginerGuide->active());
    // With group 1 folded the rows are [1], [2] and CHAIN, which puts CHAIN at index 2.
    TapRow(2);
    EXPECT_EQ(List(), "[1] [2] *CHAIN");
    EXPECT_FALSE(window->BegginerGuide->active());
    EXPECT_TRUE(window->Step3Event->active());
    // The event takes the title of its group along, as nothing else is in it. The window then goes
    // to the first event left and unfolds the group that was folded by the tap.
    Run(30, EnumScheduleState::ScheduleForceDeleted);
    step();
    EXPECT_EQ(List(), "[1] *GUIDE HERO") << "that one has ended";
    EXPECT_FALSE(window->Step3Event->active());
    for (const int event : {10, 20}) Run(event, EnumScheduleState::ScheduleForceDeleted);
    step();
    EXPECT_EQ(List(), "");
    EXPECT_FALSE(window->BegginerGuide->active());
}

TEST_F(EventWindow, ShowsAGainOnceTheServerHasGrantedIt) {
    Set(11, MissionCompleted, 5);
    OpenAt(10);
    const auto& row = *window->NewHeroEvent->m_sheetMission->GetSheetBlockHandler<EventMissionsPage::Block>(0);
    EXPECT_EQ(row.m_lblMissionCnt->text, "[5/5]");
    // The first click sends the request, and the row then waits for the reply. A second request
    // for the same mission must not go out in the meantime.
    row.m_btnObtain->click();
    row.m_btnObtain->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]), ObjID(EnumCategory::Mission, 11, 5));
    EXPECT_TRUE(HasAskedNothing()) << "the second tap takes nothing";
    // A refusal has to end the wait: nothing is held back, and the next click asks again.
    Refuse(ePACKET_ID::GS_MISSION_REWARD_ACK, 1);
    EXPECT_FALSE(HeldBack::Any());
    row.m_btnObtain->click();
    EXPECT_TRUE(Asked<proto::GS_MISSION_REWARD_REQ>());
    // The reply finishes the mission and brings 50 of resource 1, which is its reward in the
    // table. HeldBack is looked at right after it, the row only after a step.
    Answer(
        answer::GS_MISSION_REWARD_ACK{.Missions = {Mission(11, MissionFinished)}, .Asset = {{.KIND = 1, .Value = 50}}});
    EXPECT_TRUE(HeldBack::Any()) << "the counter waits for what flies to it";
    step();
    EXPECT_FALSE(row.m_btnObtain->isEnabled());
    EXPECT_TRUE(row.m_goComplete->active());
}

TEST_F(EventWindow, HasOneMoreRewardForAllMissions) {
    // Completed missions are enough to make the box ready; their own rewards needn't be taken
    // first.
    for (const int mission : {11, 12}) Set(mission, MissionCompleted);
    OpenAt(10);
    const EventFinalReward& box = *window->NewHeroEvent->finalReward;
    // Reads the animator at each call, since its state changes as time passes.
    const auto plays = [&] { return box.m_aniFinalReward->state().name; };
    EXPECT_EQ(plays(), "fx_ui_eventwindow_reward_ready");
    box.m_btnFinalRewardObtain->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_EVENT_FINAL_REWARD_REQ>()->ObjID()), IDOf(10));
    // The event itself goes on; only FinalReward tells that the box is taken.
    const auto taken = Schedule(10, EnumScheduleState::ScheduleProcessing, true);
    Answer(answer::GS_MISSION_EVENT_FINAL_REWARD_ACK{.Schedule = {taken}});
    // The opening plays once and passes into its loop without another message, so the test only
    // lets time go by.
    pass(0.3);
    EXPECT_EQ(plays(), "fx_ui_eventwindow_reward_open");
    pass(1);
    EXPECT_EQ(plays(), "fx_ui_eventwindow_reward_open_loop");
    EXPECT_FALSE(box.m_btnFinalRewardObtain->active());
}

TEST_F(EventWindow, ShowsHowFarAChainOfMissionsIs) {
    // The first mission is at 5 of 5 and the second at 2 of 5, so the bar shows (1 + 0.4) / 2 =
    // 0.7.
    Set(31, MissionCompleted, 5);
    Set(32, MissionProcessing, 2);
    OpenAt(30);
    const EventChainPage& page = *window->Step3Event;
    EXPECT_FLOAT_EQ(page.m_prgStep->value, 0.7f);
    const auto& box = *page.sheetMission->GetSheetBlockHandler<EventChainPage::Block>(1);
    EXPECT_EQ(box.m_lblMission->text, "CHAIN_2\n2/5");
    box.m_btnBox->click();
    EXPECT_TRUE(HasAskedNothing()) << "it only tells what it holds";
    // Index 0 is mission 31, which is completed, so here the same kind of click asks for the
    // reward.
    page.sheetMission->GetSheetBlockHandler<EventChainPage::Block>(0)->m_btnBox->click();
    EXPECT_TRUE(Asked<proto::GS_MISSION_REWARD_REQ>());
    // Event 30 has a MoveTarget, and going there closes the window but keeps it in the history.
    page.m_btnGo->click();
    EXPECT_FALSE(scene->IsDisplayOpened<Window>());
    EXPECT_TRUE(HistoryManager::Instance().CheckPreviousWindow<Window>()) << "the way back leads here";
}

// The effect table in the next test names BoxGlow as its asset. An empty Animator will do, since
// the test only looks for a child on the box.
struct BoxGlow : Animator {};
const Named<BoxGlow> s_glow;

TEST_F(EventWindow, LeavesNoEffectOnABoxThatIsTaken) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_EVENTWINDOW_BOXOPEN BoxGlow");
    Set(31, MissionCompleted, 5);
    OpenAt(30);
    // The box is looked up in every call, because the window is closed and opened again between
    // the checks.
    const auto glows = [&] {
        const auto& box = *window->Step3Event->sheetMission->GetSheetBlockHandler<EventChainPage::Block>(0);
        return !box.effect.at->children().empty();
    };
    EXPECT_TRUE(glows());
    // Taking the reward while the window is open leaves the effect in place for the opening. Only
    // a window opened afterwards shows the box without it.
    Set(31, MissionFinished, 5);
    step();
    EXPECT_TRUE(glows()) << "while it opens";
    window->Close();
    OpenAt(30);
    EXPECT_FALSE(glows());
}

TEST_F(EventWindow, EndsAGuideWithItsLastMission) {
    // The last mission of the event stands apart in page.last, so the list holds one of the two.
    // It can be claimed as soon as it is completed, even with mission 21 still at 0 of 5.
    Set(22, MissionCompleted);
    OpenAt(20);
    const EventGuidePage& page = *window->BegginerGuide;
    ASSERT_EQ(page.sheetMission->ItemCount(), 1);
    const auto& line = *page.sheetMission->GetSheetBlockHandler<EventMissionLine::Block>(0);
    EXPECT_EQ(line.mission->m_lblMissionName->text, "GUIDE_1\n(0/5)");
    EXPECT_FALSE(line.mission->m_btnAquire->active());
    EXPECT_EQ(page.last->m_lblMissionName->text, "GUIDE_2") << "without its count";
    page.last->m_btnAquire->click();
    EXPECT_TRUE(Asked<proto::GS_MISSION_REWARD_REQ>());
    line.mission->m_btnGotoMission->click();
    // The Ref is tested first, as it may be empty once the window has gone.
    EXPECT_FALSE(window && window->IsOpened()) << "he goes to where it is done";
}

TEST_F(EventWindow, RewardsWhatThePlayerBuys) {
    // Set before the window opens, which then asks for both rewards in a single request.
    for (const int mission : {11, 12}) Set(mission, MissionCompleted);
    RunAndOpen(EnumEventCategory::EventPeriod, 40, EnumResourcePoint::MissionEventPoint_Payment_1);
    EXPECT_EQ(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission().size(), 2u) << "without a tap";
    const EventRewardStrip& strip = *window->Buy_Event->rewards;
    EXPECT_FLOAT_EQ(strip.track.bar->value, 0.75f);
    // With 15 points the mark at 10, index 0, is reached and the one at 20, index 1, is not. The
    // farther slot is tapped first, and it is item 0 that ends as Finished.
    for (const int step : {1, 0}) {
        EXPECT_TRUE(tap(*(*strip.track.sheet->GetSheetBlockHandler<PointStepRow>(step)->itemSlot)->btnItemSlot));
    }
    const auto* const asked = Asked<proto::GS_POINT_REWARD_REQ>();
    EXPECT_EQ(asked->KIND(), 10001);
    EXPECT_EQ(asked->RewardGroup(), 5);
    EXPECT_EQ(asked->SerialID(), 1);
    EXPECT_FALSE(HeldBack::Any());
    // The reply repeats the KIND, group and serial of the request, and its 50 of resource 1 is the
    // reward of the first step.
    Answer(answer::GS_POINT_REWARD_ACK{
        .KIND = 10001, .RewardGroup = 5, .SerialID = 1, .Asset = {{.KIND = 1, .Value = 50}}});
    EXPECT_TRUE(HeldBack::Any());
    step();
    EXPECT_EQ(strip.track.sheet->GetItemData<PointStep>(0)->state, AchievementRewardState::Finished);
}

TEST_F(EventWindow, TellsWhoHasMostPoints) {
    // The tables lead from the event to the rewards of its ranking: KIND 50 has RewardGroupID 9,
    // group 9 has RankingRewardKIND 5, and KIND 5 has one row in COMMON_RANKING_INFO. That row is
    // the one item on the popup's second tab.
    LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
        [MISSION]
        KIND  Sequence  RewardGroupID
        50    0         9
        [REWARD]
        RewardGroupID  Sequence  RankingRewardKIND
        9              0         5)");
    LoadSample<COMMON_RANKING_INFO>("[REWARDINFO]\nKIND SerialID MinLevel MaxLevel\n5 1 1 1");
    RunAndOpen(EnumEventCategory::Event_UseResource, 50, EnumResourcePoint::MissionEventPoint_ServerLife);
    EXPECT_TRUE(Asked<proto::GS_RANK_SIMPLE_REQ>());
    // RankKIND 77 matches the RankingKind of event 50. With one entry in the list, the first place
    // shows a name and the second its text for an empty place.
    Answer(answer::GS_RANK_SIMPLE_ACK{
        .RankInfos = {{.RankKIND = 77,
                       .MyRank = 2,
                       .RankInfos = {{.TargetObjID = 9, .TargetKind = 1, .Rank = 1, .TargetName = "Kim"}}}}});
    step();
    const EventWarPage::Ranking& ranking = *window->TotalWarEvent->ranking;
    EXPECT_EQ(ranking.best[0].lblName->shownText(), "Kim");
    EXPECT_EQ(ranking.best[1].lblEmpty->text, "MISSION_S_EVENT_MY_RANK_WAIT");
    EXPECT_EQ(ranking.m_lblRankTitle->text, "MISSION_S_EVENT_MY_RANK");
    EXPECT_FALSE(window->TotalWarEvent->next.object().active());
    ranking.m_btnRanking->click();
    step();
    const auto places = Opened<GUI_EventRewardPopup>();
    places->tabs.Tab(1)->click();
    step();
    EXPECT_EQ(places->sheet_Reward->ItemCount(), 1) << "the tables know, though the server names no group";
    places->Close();
    // The window asks again when it is reopened, although it already has an answer, so that the
    // ranking it shows is a new one.
    window->Close();
    OpenAt(ObjID(EnumCategory::Mission, 50));
    EXPECT_TRUE(Asked<proto::GS_RANK_SIMPLE_REQ>()) << "each time";

    EXPECT_TRUE(window->TotalWarEvent->m_btnSeasonRanking->active());
    // Event 51 has RankingKind 0 and therefore no ranking: its page shows the next reward and
    // hides the button for the season.
    RunAndOpen(EnumEventCategory::Event_UsePackage, 51, EnumResourcePoint::MissionEventPoint_Payment_1);
    EXPECT_TRUE(window->TotalWarEvent->next.object().active()) << "nobody is ranked here";
    EXPECT_FALSE(window->TotalWarEvent->m_btnSeasonRanking->active());
}

TEST_F(EventWindow, RewardsTheLevelsOfTheHeadquarters) {
    LoadSample<COMMON_BUILDING_INFO>("[DEFAULT]\nKIND\n1");
    LoadSample<COMMON_ACHIEVEMENT_INFO>(R"(
        [TABLE]
        KIND  Requirements    Rewards          PremiumRewards
        1     (Building.1:2)  (Resource.1:50)  (Resource.1:90)
        2     (Building.1:3)  (Resource.1:70)  -
    )");
    // Level 2 meets the first row, which wants 2, and misses the second, which wants 3.
    game::Build(eBuildingKind::HEAD_QUARTER, 2);
    OpenAt(ObjID(EnumCategory::Achievement, 60));
    const EventLadderPage& page = *window->Commander_Upgrade;
    const auto block = [&](int row) { return page.m_sheetReward->GetSheetBlockHandler<EventLadderPage::Block>(row); };
    EXPECT_EQ(block(1)->lblLevel->text, "3");
    // Three clicks may lead to one request only. PremiumFlags is false, so it comes from the
    // normal slot, and HasAskedNothing() then shows that the other two sent none.
    block(1)->normal->btnSelect->click();   // not reached
    block(0)->premium->btnSelect->click();  // not bought
    block(0)->normal->btnSelect->click();
    EXPECT_FALSE(Asked<proto::GS_ACHIEVEMENT_REWARD_REQ>()->PremiumFlags());
    EXPECT_TRUE(HasAskedNothing());
    // The reply names the achievement by its content ID, built here from the category and KIND 1
    // of the table.
    const auto id = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Achievement, 1));
    Answer(answer::GS_ACHIEVEMENT_REWARD_ACK{.Achievement = {{.ContentID = id, .DataBaseID = 1, .RewardFlags = true}}});
    EXPECT_EQ(Toast(), "COMMON_LEVELUP_REWARD_GET");
    EXPECT_EQ(page.m_sheetReward->GetItemData<EventLadderPage::ItemData>(0)->normal.state,
              AchievementRewardState::Finished);
}

}  // namespace
}  // namespace game
