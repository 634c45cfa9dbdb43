// The main screen's top and bottom bars: what they show of the server's news, and where their buttons lead.
#include "app/Stage.h"
#include "app/StageManager.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_MAIN_UI_MANAGE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EVENT_HOT_TIME.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/Holdings.h"
#include "model/base/BuildingContainer.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/LockRegionManager.h"
#include "model/guild/GuildPlayer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_CHAT.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SERVER.h"
#include "net/answer/GS_TUTORIAL.h"
#include "net/answer/GS_VIP.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_COMMANDER.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_FIRST.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/INFO_COMMANDER.h"
#include "net/proto/INFO_FIELD.h"
#include "story/followups/FollowUps.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/GUI_BattlePowerNotice.h"
#include "ui/main/GUI_MainBottomMenuBar.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/main/HeldBack.h"
#include "world/field/SeamlessManager.h"

namespace game {
namespace {

using Assets = answer::GS_BASE_ASSET_UPDATE_NFY;
using enum EnumMissionState;

// Opens both bars on the territory stage, with tutorial 5 completed and a commander of level 1.
// The tests then feed answers through Receive, let a step pass and read labels or sheet data. The
// tables come first in the constructor, since the bars read them once they are open.
struct MainScreenBars : GameFixture {
    MainScreenBars() {
        // A dash sets no requirement, so these entries are there from the start. The arena's lock
        // comes from COMMON_GLOBAL_PVP_INFO below instead.
        LoadSample<CLIENT_MAIN_UI_MANAGE>(R"(
            [TABLE]
            KIND            Requirements
            Portrait        -
            BattlePower     -
            CommanderHonor  -
            Ranking         -
            GlobalPVP       -)");
        // The tests lean on these numbers: counts above 99 read 99+, mission 9 opens the way to
        // the field, and completing mission 100 brings the notice of ordinary missions. Tutorial 5
        // is the one completed below.
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            MAX_COUNT_NUDGE                                99
            OPEN_MISSIONKIND_FIELDMOVE                     9
            CHAPTER_MISSION_KIND_FOR_MISSION_NOTICE_UI_ON  100
            TUTORIAL_NUMBER_FOR_MISSION_NOTICE_UI_ON       5)");
        // The 9 that ends each condition is the goal, so a current value of 4 reads (4/9).
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  MissionType  ShowType  ProgressType  NameTextKey  CompleteCondition
            1     1            3         1             Hunt         (KillMonster.1:0:9)
            7     8            0         1             Later        (KillMonster.1:0:9)
            8     8            3         1             Chapter      (KillMonster.1:0:9))");
        // Battle power group 3 leads to reward kind 30, whose steps lie at 10 and 20 points. With
        // 10 points just the first step is reached, which makes a nudge of 1.
        LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
            [CONST]
            DEFAULT_BATTLE_POWER_GROUPID  3
            [REWARD]
            RewardGroupID  Sequence  RewardKIND
            3              1         30)");
        LoadSample<COMMON_POINT_REWARD_INFO>("[REWARD]\nKIND  Step  Point\n30    1     10\n30    2     20");
        LoadSample<COMMON_MISSION_GROUP_INFO>("[TABLE]\nKIND  Missions\n50    (Mission.8)(Mission.7)");
        // Building 1 at level 5 is asked for; the arena's test meets this by building the
        // headquarters to 5.
        LoadSample<COMMON_GLOBAL_PVP_INFO>("[SEASON]\nKIND  Requirements\n1     (Building.1:5)");
        LoadSample<COMMON_EVENT_HOT_TIME>("[TABLE]\nKIND  NameTextKey  TextParam\n10    Hot{0}       7");
        const auto tutorial = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Tutorial, 5));
        Receive(answer::GS_TUTORIAL_UPDATE_ACK{
            .Tutorial = {
                {.ContentsID = tutorial, .State = static_cast<std::int32_t>(EnumTutorialState::TutorialCompleted)}}});
        // SetData takes the serialized form, so the record is turned into bytes and read back
        // through a pointer. The named variable keeps those bytes alive during the call.
        const auto commander = ToBytes(answer::INFO_COMMANDER{.LV = 1});
        User::UserBaseData().SetData(*static_cast<const proto::INFO_COMMANDER*>(Root(commander)));
        // Comes last, so that the bars open on loaded tables and a known tutorial state.
        Enter(StageType::StageTerritory);
    }
    // The job manager is static and outlives the fixture; without the reset, jobs of one test
    // could run in the next.
    ~MainScreenBars() override { SubSequentJobManager::Reset(); }
    // Changes the stage, gives it three seconds in small steps to arrive, and fetches both bars
    // again. Later code must use the new top and bottom, and a reference taken from the old ones
    // should not be kept across this call.
    void Enter(StageType stage) {
        StageManager::ChangeStage(stage);
        pass(3, 0.1);
        top = Open<GUI_MainTopMenuBar>();
        bottom = Open<GUI_MainBottomMenuBar>();
    }

    // A hidden label reads as empty, so text left on it doesn't count as shown.
    static std::string Read(const Label& label) { return label.active() ? label.shownText() : ""; }
    static void Tell(const Assets& assets) { Receive(assets); }
    static answer::INFO_MISSION Mission(int kind, EnumMissionState state, int value = 0) {
        return {.MissionObjID = ObjID(EnumCategory::Mission, kind),
                .State = static_cast<std::int8_t>(state),
                .CurrValue = value};
    }
    // Looks a status button up in the sheet's data by its sprite key, and gives null if the bar
    // doesn't offer it. The pointer leads into that data, so ask again after a step instead of
    // keeping it.
    const StatusButton* Status(std::string_view spriteKey) const {
        const auto all = bottom->m_sheetStateButton->GetAllItemDatas<StatusButton>();
        const auto found =
            std::ranges::find_if(all, [&](const auto* button) { return button->spriteKey == spriteKey; });
        return found == all.end() ? nullptr : *found;
    }
    // Taps the block that draws the button, not just its data, so the row must have a block at
    // that moment. A missing block fails the test here.
    void Touch(std::string_view spriteKey) const {
        const int row = bottom->m_sheetStateButton->FindItemIndexByData<StatusButton>(
            [&](const StatusButton& button) { return button.spriteKey == spriteKey; });
        auto* const block = bottom->m_sheetStateButton->GetSheetBlockHandler<GUI_MainBottomMenuBar::StatusBlock>(row);
        EXPECT_TRUE(block && tap(*block));
    }

    Ref<GUI_MainTopMenuBar> top;
    Ref<GUI_MainBottomMenuBar> bottom;
};

// The cases share one state and run in order, each building on those before it. The notice count
// shows it: 3 points, then 4 with the new equipment, then 98 more make 102, which reads 99+.
TEST_F(MainScreenBars, ReadWhatTheServerTells) {
    struct Case {
        const char* name;
        std::function<void()> told;
        const Label& label;
        const char* shown;
    };
    // Ten minutes ahead, in seconds.
    const std::int64_t soon = RealTimer::Now().time_since_epoch().count() / 1000 + 600;
    // The labels are bound here, before anything is told, so the bars must stay open through the
    // loop.
    const Case cases[] = {
        {"a level", [] { Tell({.LV = 7}); }, *top->m_lblLevel, "7"},
        {"points to spend", [] { game::Give(EnumResourcePoint::CommanderBattleAttribute, 3); }, *top->m_lblNoticeCount,
         "3"},
        {"new equipment",
         [] { Tell({.NewMarks = {{.NewMarkID = ObjID(EnumNewMark::CommanderEquipment, 1, 1), .Value = 1}}}); },
         *top->m_lblNoticeCount, "4"},
        {"more points", [] { game::Give(EnumResourcePoint::CommanderGrowthAttribute, 98); }, *top->m_lblNoticeCount,
         "99+"},
        {"battle power", [] { game::Give(EnumResourcePoint::BattlePowerLab, 5'000); }, *top->m_lblBattlePower, "5,000"},
        {"a reward for battle power", [] { game::Give(EnumResourcePoint::BattlePowerMax, 10); },
         *top->m_lblNoticeBattlepower, "1"},
        {"a hot time",
         [=] {
             Tell({.MissionSchedule = {{.GroupID = 23, .KIND = 10, .Serial = 1, .DataBaseID = 1, .EndTime = soon}}});
         },
         *top->m_LblDropEventTime, "09:5"},
        {"a chapter's mission",
         [] { Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(8, MissionProcessing, 4)}}); },
         *bottom->MissionNotices[0].lbl_Notice, "Chapter (4/9)"},
        {"the end of the first chapters",
         [] {
             // Mission 100 ends the first chapters by the constant above. Mission 1 then takes the
             // first notice, and the chapter's mission moves to the second, as the last line of
             // this test checks.
             Receive(answer::GS_SCHEDULE_UPDATE_NFY{
                 .Missions = {Mission(100, MissionCompleted), Mission(1, MissionProcessing, 2)}});
         },
         *bottom->MissionNotices[0].lbl_Notice, "Hunt (2/9)"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The label must not show the value beforehand, or the case would pass without its message
        // having done anything. Comparing only the start leaves room for the running seconds of a
        // clock.
        EXPECT_FALSE(Read(c.label).starts_with(c.shown));
        c.told();
        step();
        EXPECT_TRUE(Read(c.label).starts_with(c.shown)) << Read(c.label);
    }
    EXPECT_EQ(Read(*top->m_lblVIPNudge), "1") << "today's gift waits";
    // A rewarded time that isn't past yet marks the gift as taken, and the nudge goes.
    Receive(answer::GS_VIP_DAILY_REWARD_ACK{.Info = {{.LV = 2, .RewardedTime = soon}}});
    step();
    EXPECT_EQ(Read(*top->m_lblVIPNudge), "");
    EXPECT_EQ(Read(*bottom->MissionNotices[1].lbl_Notice).substr(0, 7), "Chapter");
}

// Taps each button of the two bars and checks the window it opens. The messages before the table
// bring up the buttons that aren't there by default: the hot time's bubble and the two mission
// notices.
TEST_F(MainScreenBars, LeadWhereTheirButtonsSay) {
    struct Case {
        const Component& button;
        const char* window;
    };
    // Dividing the duration by 1s gives whole seconds, the unit of EndTime.
    Tell({.MissionSchedule = {{.GroupID = 23,
                               .KIND = 10,
                               .Serial = 1,
                               .DataBaseID = 1,
                               .EndTime = RealTimer::UtcNow().time_since_epoch() / 1s + 600}}});
    // With mission 100 completed, mission 1 holds the first notice and mission 8 the second. Both
    // are still in progress, so their icons lead to windows and there is no reward to take.
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Missions = {Mission(100, MissionCompleted), Mission(1, MissionProcessing), Mission(8, MissionProcessing)}});
    step();
    const Case cases[] = {
        {*top->m_BtnDropEvent, "GUI_BurningTimePopup"},
        {*bottom->MissionNotices[0].btn_Icon, "GUI_MissionWindow"},
        {*bottom->MissionNotices[1].btn_Icon, "GUI_ChapterMissionPopup"},
        {*top->m_btnPortrait, "GUI_CommanderWindow"},
        {*top->m_btnBattlePower, "GUI_BattlePowerPopup"},
        {*top->m_btnVIP, "GUI_CommanderHonorMainPopup"},
        {*bottom->m_ChatUI->m_btnEnter, "GUI_ChatPopup"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.window);
        EXPECT_TRUE(tap(c.button));
        EXPECT_TRUE(LedTo(c.window));
        // Clears the window away, so that the next button is tapped on the bare main screen.
        scene->CloseAllWindowExceptMainScreenWindows();
        step();
    }
}

// The siren's button needs a free machine gun and a notice that hasn't been used up. Tapping it
// uses the notice up, so the same news of a free gun doesn't bring it back.
TEST_F(MainScreenBars, SoundTheSirenOnceWhenTheMachineGunIsFree) {
    // Tutorial 5 is the one the fixture completed, and hero 3 is given in the next line, so
    // neither stands in the way of the siren.
    LoadSample<COMMON_MACHINEGUNMODE>("[CONST]\nTUTORIAL_END_KIND 5\nMACINEGUN_BUFF_HERO 3");
    Tell({.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 3, 1), .LV = 1}}});
    LocalData::NanoModeActiveNotice = true;
    // Sends the building with its mode nested as bytes in Description, lets the bar react, and
    // tells whether the button shows.
    const auto tell = [&](bool isFree) {
        const answer::INFO_BUILDING_DESC_NANOMODE mode{.KIND = 1, .State = isFree};
        Tell({.Buildings = {{.BuildingID = BuildingContainer::IDOf(eBuildingKind::MACHINEGUNMODE),
                             .LV = 1,
                             .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                             .Description = ToBytes(mode)}}});
        step();
        return top->m_BtnNanoMode->active();
    };
    EXPECT_FALSE(tell(false));
    EXPECT_TRUE(tell(true));
    EXPECT_TRUE(tap(*top->m_BtnNanoMode));
    EXPECT_FALSE(tell(true));
}

// Follows one notice through its round: in progress, completed, tapped, rewarded, in progress
// again. Then it tries the button between territory and field, which depends on mission 9.
TEST_F(MainScreenBars, TakeAMissionsRewardAndGoOn) {
    const auto take = [&](EnumMissionState state) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(8, state), Mission(7, MissionProcessing)}});
        step();
    };
    // Stays valid for the notice's whole round, because the stage doesn't change until the end of
    // the test.
    auto& notice = bottom->MissionNotices[0];
    take(MissionProcessing);
    EXPECT_FALSE(notice._buttonAnim->active());
    // The guide is made to work its step out anew, and it must point at the very button of this
    // notice.
    MissionGuideManager::ClearResetStep();
    EXPECT_EQ(MissionGuideManager::CurrentStep()->GetTargetInput(true), &notice.btn_Notice->object());
    take(MissionCompleted);
    EXPECT_EQ(notice._buttonAnim->state().name, "fx_ui_missionnotice_start");
    EXPECT_TRUE(tap(*notice.btn_Notice));
    // The request names the mission by its full ID, from which the kind is read back.
    EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]).KIND(), 8u);
    // Whether this tap lands doesn't matter, only that it sends nothing: a second request before
    // the answer would ask for the same reward twice.
    tap(*notice.btn_Notice);
    EXPECT_TRUE(HasAskedNothing()) << "the answer is still out";
    // The event stands for the arrived reward and starts the click animation.
    GameEventHandler::Instance().InvokeDispatchedEvent(
        UI_MISSION_REWARD_RECEIVE{.type = EnumMissionType::CharpterMission});
    // New mission data arrives while the animation still runs. It must not cut the animation
    // short; only after its time has passed does the object go inactive.
    take(MissionProcessing);
    EXPECT_EQ(notice._buttonAnim->state().name, "fx_ui_missionnotice_click") << "it plays to its end";
    pass(1.5);
    EXPECT_FALSE(notice._buttonAnim->active());

    // Mission 9 isn't finished yet, so the button answers with a toast and the stage stays.
    EXPECT_TRUE(tap(*bottom->m_btnToggleWorld));
    EXPECT_EQ(Toast(), "COMMON_NOTICE_NEED_MISSION_TO_FIELD");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(9, MissionFinished)}});
    EXPECT_TRUE(tap(*bottom->m_btnToggleWorld));
    // The change of stage takes several seconds. It went through the button and not through Enter,
    // so the bottom member wasn't renewed; the way back therefore opens the bar afresh.
    pass(5);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageField));
    EXPECT_TRUE(tap(*Open<GUI_MainBottomMenuBar>()->m_btnToggleWorld));
    pass(5);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
}

// While a reward flies to the top bar, its amount is held back from the shown total. The test
// checks that the mission's own reward is held back, and nothing more.
TEST_F(MainScreenBars, ResourcesOfAMissionFlyFromItsNotice) {
    // Loads the mission table again, now with a reward: five of resource 1, which is the food
    // checked below.
    LoadSample<COMMON_MISSION_INFO>(
        "[TABLE]\nKIND MissionType ShowType ProgressType NameTextKey Rewards\n8 8 3 1 Chapter (Resource.1:5)");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(8, MissionCompleted)}});
    // The 50 are the player's whole gain, of which the event should hold back just the 5 of the
    // mission's reward.
    Give(EnumResourcePoint::Food, 50);
    step();
    // FollowUps must exist before the event is sent, since it answers to it. It is destroyed by
    // hand at the end, or it would live on into other tests.
    FollowUps::CreateInstance();
    GameEventHandler::Instance().InvokeDispatchedEvent(
        UI_MISSION_REWARD_RECEIVE{.type = EnumMissionType::CharpterMission, .KIND = 8});
    EXPECT_EQ(HeldBack::Of(HeldBack::PointType::Food), 5);
    FollowUps::DestroyInstance();
}

// The sheet keeps three rows whatever there is to say. A hint takes the middle one while a tab is
// empty, messages fill up from the bottom, and a fourth pushes the oldest out.
TEST_F(MainScreenBars, ShowTheNewestLinesOfTheChat) {
    // Writes each row as name:chat|, so an empty row gives :| and still counts.
    const auto lines = [&] {
        std::string all;
        for (const auto* row : bottom->m_sheetThreeLineChat->GetAllItemDatas<BottomMenuBarBase::ItemData>()) {
            all += row->name + ":" + row->chat + "|";
        }
        return all;
    };
    EXPECT_EQ(lines(), ":|:CHAT_MESSAGE_SERVER_CHAT_SUGGESTION|:|");
    // The number serves as both ID and send time, so later calls are newer by either order.
    const auto write = [](std::int64_t id, const char* text) {
        Receive(answer::GS_CHAT_SERVER_SET_ACK{
            .ChatInfo = answer::INFO_CHAT_BASE{
                .ChatID = id, .SendTime = id, .SenderUID = 9, .SenderUserName = "Kim", .Message = text}});
        step();
    };
    write(1, "a");
    EXPECT_EQ(lines(), ":|:|Kim:a|");
    write(2, "b"), write(3, "c"), write(4, "d");
    EXPECT_EQ(lines(), "Kim:b|Kim:c|Kim:d|");

    // Drags the chat sideways and gives the tab that results. 40 to the right goes to the personal
    // tab, 40 to the left comes back, and 10 is too short to change anything.
    const auto wipe = [&](float by) {
        EXPECT_TRUE(drag(bottom->m_ChatUI.object(), {by, 0}, 1));
        step();
        return ChatUIHelper::Instance().CurrTab();
    };
    EXPECT_EQ(wipe(40), ChatTab::PERSONAL);
    // The personal tab has no messages and shows a hint of its own.
    EXPECT_EQ(lines(), ":|:CHAT_MESSAGE_PRIVATE_CHAT_CHECK|:|");
    EXPECT_EQ(wipe(-40), ChatTab::NORMAL);
    EXPECT_EQ(wipe(10), ChatTab::NORMAL);
    GameEventHandler::Instance().InvokeDispatchedEvent(UI_OPEN_CHATPOPUP_PERSONAL{9, "Kim"});
    EXPECT_TRUE(LedTo("GUI_ChatPopup"));
    EXPECT_EQ(ChatUIHelper::Instance().TargetUserID, 9);
    // The helper is a shared instance that keeps its tab, so it is put back for the tests that
    // follow.
    ChatUIHelper::Instance().ChangeTab(ChatTab::NORMAL);
}

struct Fighting : Stage {  // a stage where the bars are closed
    Fighting() : Stage({.IsInGame = true}) {}
};
// The ranking is offered in the territory, bookmarks and search on the field. A locked region adds
// a button of its own, but only when the view is zoomed far out, and a tip tells of it once per
// visit.
TEST_F(MainScreenBars, OfferWhatSuitsThePlace) {
    const auto leads = [&](const char* button, const char* window) {
        Touch(button);
        return LedTo(window);
    };
    EXPECT_TRUE(leads("BOTTOM_MENU_RANKING", "GUI_RankWindow"));
    EXPECT_FALSE(Status("BOTTOM_MENU_BOOKMARK"));
    Enter(StageType::StageField);
    EXPECT_FALSE(Status("BOTTOM_MENU_RANKING"));
    EXPECT_TRUE(leads("BOTTOM_MENU_BOOKMARK", "GUI_BookmarkPopup"));
    // Closes the popup, so that the next touch reaches the bar beneath.
    Escape();
    EXPECT_TRUE(leads("BOTTOM_MENU_FIELD_SEARCH", "GUI_SearchPopup"));
    Escape();

    const std::int64_t end = RealTimer::Now().time_since_epoch().count() / 1000 + 600;
    // The region belongs to the player's own server and ends in ten minutes. Its borders and its
    // end travel as JSON text, with the time in seconds.
    const auto region = ToBytes(answer::INFO_FIELD_LOCK_REGION{
        .GameObjID = ObjID(EnumCategory::LockRegion, 1),
        .ServerID = LocalData::ServerID,
        .MapLength = 1024,
        .Properties = R"({"Left":10,"Bottom":20,"Right":30,"Top":40,"EndTime":)" + std::to_string(end) + "}"});
    Field::LockRegionManager().Upsert(*Nested<proto::INFO_FIELD_LOCK_REGION>(region));
    // The region's button depends on the zoom, so the level is set after the region is known.
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomMax);
    pass(1);
    ASSERT_TRUE(Status("BOTTOM_MENU_LOCK_REGION"));
    EXPECT_TRUE(Status("BOTTOM_MENU_LOCK_REGION")->time.starts_with("09:5"));
    // Counts the log lines that name the tip's template. The second count below is again 1 and not
    // 2, which relies on takeLog emptying the log.
    const auto told = [] {
        return std::ranges::count_if(takeLog(),
                                     [](const std::string& line) { return line.find("<GUI_ToolTip_B>") != line.npos; });
    };
    EXPECT_EQ(told(), 1) << "by a tip, whose template tests don't have";
    // Leaving for another stage and coming back makes a new visit. The bar is closed first,
    // because the stage in between has no place for it.
    bottom->Close();
    StageManager::ChangeStage<Fighting>();
    pass(1);
    Enter(StageType::StageField);
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomMax);
    pass(1);
    EXPECT_EQ(told(), 1) << "at each visit";
    // Zooming in takes the button away, though the region is still locked.
    SeamlessManager::RefreshLOD(SeamlessManager::ZoomNear);
    EXPECT_FALSE(Status("BOTTOM_MENU_LOCK_REGION"));
}

// Each status button and the window that it opens. A prisoner goes before the wounded, and the guild before both.
TEST_F(MainScreenBars, TellWhatNeedsThePlayer) {
    using Kind = EnumFieldTaskKind;
    // The player is user 7 and the stranger user 8, each with a base of the same number. The two
    // assignments below tell the model who is who; whether a march is his own or a threat is
    // judged by these IDs.
    const ObjID me(EnumCategory::User, 0, 7), stranger(EnumCategory::User, 0, 8), hero(EnumCategory::Hero, 3, 1);
    const ObjID base(EnumCategory::IsleUser, 0, 7), other(EnumCategory::IsleUser, 0, 8);
    User::UserBaseData().MyObjID = me;
    User::Instance().IsleObjID = base;
    LoadSample<COMMON_GUILD_INFO>("[ACTIVITY]\nKIND         User\nSupportWork  1");
    const std::int64_t now = GameTimer::Now().count();
    // Puts a march straight into the container as nested bytes. The invader description with guild
    // 50 goes along for every kind, though it matters just for the march of invaders.
    const auto march = [](int number, Kind kind, const ObjID& owner, const ObjID& from, const ObjID& to) {
        answer::INFO_FIELD_TASK record{.GameObjID = ObjID(EnumCategory::FieldTask, kind, number),
                                       .OwnerID = owner,
                                       .State = static_cast<std::int8_t>(EnumFieldTaskState::GoToTarget),
                                       .AttackerID = from,
                                       .DefenderID = to,
                                       .PosTarget = answer::INFO_POINT{.X = 5}};
        record.Path = answer::INFO_PATH{};
        record.Description = ToBytes(answer::INFO_FIELD_TASK_BASE_CLIENT{
            .InvaderEvent = answer::INFO_FIELD_DESC_INVADER_EVENT{.GuildID = Guild(50)}});
        const auto bytes = ToBytes(record);
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
    };
    // Times are in milliseconds: begun a second ago, ten minutes to go. The owner is the player
    // unless the caller changes it, as the guild's work does.
    const auto task = [&](int id, const ObjID& thing, EnumAcceleration kind) {
        return answer::INFO_TIMEDTASK{.TaskUID = id,
                                      .GameObjID = thing,
                                      .OwnerID = me,
                                      .BeginTime = now - 1000,
                                      .EndTime = now + 600'000,
                                      .Acceleration = static_cast<std::int16_t>(kind)};
    };
    struct Case {
        const char* name;
        std::function<void()> told;
        const char* spriteKey;
        const char* shown;  // its count, its time and its effect
        const char* window;
        StageType stage = StageType::StageTerritory;
    };
    // The cases add up, and the order matters: each new need must push aside the button shown
    // before it. The scouts have an empty sprite key and differ by effect, the one for strangers'
    // scouts taking over from that for his own.
    const Case cases[] = {
        {"two hunts",
         [] {
             const auto bear = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Monster, 1));
             // Two wins make the count of 2 on the button.
             const auto fights = ToBytes(answer::INFO_FIRST_CONTENT_DESC{.WinCount = 2});
             Receive(answer::GS_FIRST_CONTENTS_UPDATE_NFY{
                 .FirstContents = {{.ContentID = bear, .Grade = 1, .Description = fights}}});
         },
         "BOTTOM_MENU_HUNT", "2||", "GUI_HuntReportPopup"},
        {"his scouts", [&] { march(1, Kind::Scout, me, base, other); }, "", "0||FX_UI_STATE_G",
         "GUI_UserFieldBattleWindow"},
        {"scouts of others", [&] { march(2, Kind::Scout, stranger, other, base); }, "", "0||FX_UI_STATE_R",
         "GUI_UserFieldBattleWindow"},
        {"a wounded hero",
         [&] {
             // The hero's wounded state and his repair task are sent in one message, so the bar
             // sees them together.
             Tell({.Heroes = {{.HeroID = hero, .LV = 1, .OperationState = static_cast<int>(EnumHeroState::Wounded)}},
                   .TimedTask = {task(1, hero, EnumAcceleration::Repair)}});
         },
         "BOTTOM_MENU_HEAL", "0||", "GUI_HealPopup"},
        {"a prisoner",
         [] {
             // The prisoner is a hero of user 8, held in the player's camp.
             const answer::INFO_BUILDING_DESC_POWCAMP camp{
                 .Plunders = {{.PlunderID = ObjID(EnumCategory::Hero, 5, 8), .NextLaborTime = 1}}};
             Tell({.Buildings = {{.BuildingID = BuildingContainer::IDOf(eBuildingKind::POWCAMP),
                                  .LV = 1,
                                  .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                                  .Description = ToBytes(camp)}}});
         },
         "BOTTOM_MENU_PLUNDER", "0||", "GUI_PrisonCampWindow"},
        {"work of his guild",
         [&] {
             // Both users join guild 50 first. The work then belongs to a fellow member, and the
             // invaders of the next case name the same guild.
             JoinGuild(50, {Member(7, Rank::R1), Member(8, Rank::R1)});
             answer::INFO_TIMEDTASK work = task(5, ObjID(EnumCategory::Building, 1, 1), EnumAcceleration::Upgrade);
             work.OwnerID = stranger;
             Receive(answer::GS_GUILD_MEMBER_WORKERS_NFY{.Workers = {{.MaxCount = 2, .TimedTask = {work}}}});
         },
         "BOTTOM_MENU_GUILD_SUPPORT", "0||", "GUI_GuildSupportWindow"},
        {"invaders of his guild", [&] { march(3, Kind::InvaderEvent, stranger, other, base); },
         "BOTTOM_MENU_GUILD_INVADER", "0||", "GUI_GuildMemberBattleWindow"},
        {"a shield that must wait", [&] { Tell({.TimedTask = {task(2, me, EnumAcceleration::ShieldRestriction)}}); },
         "BOTTOM_MENU_PROTECT_BLOCK", "0|09:5", "GUI_WarProtectionPopup", StageType::StageField},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Changes the stage only where a case needs it: Enter takes seconds and reopens the bars.
        if (!StageManager::IsCurrentStage(c.stage)) Enter(c.stage);
        // Gives count|time|effect, or nothing if the button is absent. It looks the button up at
        // each call, so it can be used before and after the news.
        const auto read = [&] {
            const StatusButton* const button = Status(c.spriteKey);
            return button
                       ? std::to_string(button->noticeCount) + "|" + button->time + "|" + std::string(button->effectKey)
                       : "";
        };
        // Makes sure that the state left by earlier cases doesn't already pass for this one.
        EXPECT_FALSE(read().starts_with(c.shown));
        c.told();
        step();
        EXPECT_TRUE(read().starts_with(c.shown)) << read();
        Touch(c.spriteKey);
        EXPECT_TRUE(LedTo(c.window));
        scene->CloseAllWindowExceptMainScreenWindows();
    }
    // The hero is still wounded and the prisoner still held, but the more urgent buttons have
    // taken their place.
    EXPECT_FALSE(Status("BOTTOM_MENU_HEAL"));
    EXPECT_FALSE(Status("BOTTOM_MENU_PLUNDER"));
    // 700 seconds outlast the shield's 600, and the button goes without any message.
    pass(700, 10);
    EXPECT_FALSE(Status("BOTTOM_MENU_PROTECT_BLOCK"));
}

// Meeting the requirement ends the lock but leaves an unlocking that waits for a touch. The first
// touch just plays it; later ones try to enter, which also needs the server to have the content
// switched on.
TEST_F(MainScreenBars, UnlockTheArenaByATouch) {
    // Copies the button's data afresh at each call. It must exist, since the pointer isn't
    // checked.
    const auto arena = [&] { return *Status("BOTTOM_MENU_GLOBAL_PVP"); };
    EXPECT_TRUE(arena().isLocked);
    Build(eBuildingKind::HEAD_QUARTER, 5);
    step();
    EXPECT_FALSE(arena().isLocked);
    EXPECT_TRUE(arena().showUnLock);
    Touch("BOTTOM_MENU_GLOBAL_PVP");
    pass(1);
    EXPECT_FALSE(arena().showUnLock);
    Give(EnumResourcePoint::GlobalPVPTicket, 4);
    step();
    EXPECT_EQ(arena().noticeCount, 4);
    // The server hasn't reported the content's state yet, so the touch ends in a toast and no
    // window opens.
    Touch("BOTTOM_MENU_GLOBAL_PVP");
    EXPECT_EQ(Toast(), "E_UNIT_CONTENTS_OFF_MESSAGE");
    Receive(answer::GS_SERVER_CONTENTSTATE_NFY{.ContentStates = {{.ContentStateID = 7}}});
    Touch("BOTTOM_MENU_GLOBAL_PVP");
    EXPECT_TRUE(LedTo("GUI_GlobalPvpBattleWindow"));
}

// Runs the rise once to its end and once cut short. The notice shows the difference, 12,500 -
// 10,000 = 2,500, while the top bar rolls up to the new total.
TEST_F(MainScreenBars, LetBattlePowerRollUp) {
    top->StartBattlePowerUpAsync(10'000, 12'500);
    pass(0.5);
    const auto notice = Opened<GUI_BattlePowerNotice>();
    EXPECT_EQ(notice->lblBattlePowerValue->text, "+2,500");
    // Two seconds in, the roll is still going; two more and it is done.
    pass(1.5);
    EXPECT_TRUE(top->IsRunningBattlePowerUpAsync());
    pass(2);
    EXPECT_EQ(top->m_lblBattlePowerRolling[0]->text, "12,500");
    EXPECT_FALSE(top->IsRunningBattlePowerUpAsync());
    // The reference may be empty once the notice has closed, so it is tested before use.
    EXPECT_FALSE(notice && notice->IsOpened());
    top->StartBattlePowerUpAsync(10'000, 12'500);
    pass(1.5);
    // The plain label is hidden while the rolling ones stand in for it. Closing the bar at this
    // point must also close the notice and bring the label back for the next opening.
    EXPECT_FALSE(top->m_lblBattlePower->active());
    top->Close();
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_BattlePowerNotice>());
    EXPECT_TRUE(Open<GUI_MainTopMenuBar>()->m_lblBattlePower->active()) << "closed while it rolled";
}

TEST_F(MainScreenBars, ShowNoRiseThatANewLoginHasForgotten) {
    // The job must be made before the relogin count is cleared: it then dates from before the
    // clearing, and running it must not start the roll.
    const SubSequentJob_BattlePowerUp job;
    RuntimeData::ClearReloginCount();
    scene->run(job.Run());
    EXPECT_FALSE(top->IsRunningBattlePowerUpAsync());
}

// Starts something that runs over time, closes both bars one step later, and compares the number
// of running routines with that from before the bars were opened.
TEST_F(MainScreenBars, ClosedAtAnyMomentLeaveNothingRunning) {
    // Level 5 meets the arena's requirement, so that the touch below starts the unlocking.
    Build(eBuildingKind::HEAD_QUARTER, 5);
    // The scripts reach the bars through this, so they use the ones opened anew in each round, not
    // those open when the table is made.
    const std::pair<const char*, std::function<void()>> scripts[] = {
        {"battle power rolls up", [this] { top->StartBattlePowerUpAsync(10'000, 12'500); }},
        {"the arena is unlocked", [this] { Touch("BOTTOM_MENU_GLOBAL_PVP"); }},
        {"a mission's notice appears",
         [] { Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {Mission(8, MissionCompleted)}}); }},
    };
    for (const auto& [name, begin] : scripts) {
        SCOPED_TRACE(name);
        // The bars are closed and given a second to wind down before counting, so that their own
        // routines don't raise the number compared against.
        top->Close();
        bottom->Close();
        pass(1);
        const std::size_t before = running().routines;
        top = Open<GUI_MainTopMenuBar>();
        bottom = Open<GUI_MainBottomMenuBar>();
        step();
        begin();
        // One step is enough to begin but not to finish, so the closing falls in the middle.
        step();
        top->Close();
        bottom->Close();
        pass(1);
        // Fewer is fine, since unrelated routines may end meanwhile; more would mean that a closed
        // bar left one behind.
        EXPECT_LE(running().routines, before);
    }
}

}  // namespace
}  // namespace game
