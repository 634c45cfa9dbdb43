/*
 * Checks the mission window: the tab it opens on, the rewards taken from its rows, and the point
 * steps of the achievements and the day. Missions and points arrive as server notices, the tests
 * tap rows, tabs or steps, and then compare the requests sent with what the window shows after the
 * answer. Many tests tap twice, because a reward may be asked for only once while its answer is
 * pending. Several run a table of cases on one fixture, so what one case builds or receives is
 * still there in the next.
 */
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "engine/Named.h"
#include "handlers/Receive.h"
#include "model/Holdings.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_POINT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/main/HeldBack.h"
#include "ui/missions/GUI_MissionWindow.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

using Window = GUI_MissionWindow;
using enum EnumMissionState;

struct UsualMissions : GameFixture {
    UsualMissions() {
        // Missions 1 to 3 are listed under Main, 4 under Achievements and 5 belongs to the day.
        LoadSample<COMMON_MISSION_INFO>(R"(
            [TABLE]
            KIND  MissionType  ShowType  Priority  ProgressType  CompleteCondition    Rewards          Requirements
            1     1            2         1         1             (KillMonster.1:0:9)  (Resource.1:50)  -
            2     1            2         2         1             (KillMonster.1:0:9)  (Resource.3:70)  -
            3     1            2         3         1             (KillMonster.1:0:9)  (Resource.3:70)  -
            4     3            2         1         1             (KillMonster.1:0:9)  (Resource.3:70)  -
            5     5            2         1         1             (KillMonster.1:0:9)  (Resource.3:70)  (Commander.9))");
        // Group 7 is the default for achievements, and the tests give group 8 to the day. Both
        // have steps 1 and 2, so a step number alone doesn't tell which reward is meant.
        LoadSample<COMMON_POINT_REWARD_INFO>(R"(
            [CONST]
            DEFAULT_ACHIEVEMENT_KIND  7
            [REWARD]
            KIND  Step  Point  Rewards
            7     1     100    (Resource.1:10)
            7     2     200    (Resource.1:20)
            7     3     300    (Resource.1:30)
            8     1     100    (Resource.1:10)
            8     2     200    (Resource.1:20))");
    }
    // The database id is 1000 plus the kind, so mission 4 has 1004 and the same mission keeps its
    // id when a later notice changes its state.
    static answer::INFO_MISSION Mission(int kind, EnumMissionState state) {
        return {.MissionObjID = ObjID(EnumCategory::Mission, kind, 1000 + kind),
                .State = static_cast<std::int8_t>(state)};
    }
    static void Take(std::vector<answer::INFO_MISSION> missions) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = std::move(missions)});
    }
    // Gives the kinds in the order of the list, each followed by a space, so a full list reads "1
    // 2 3 " with a space at the end.
    static std::string Listed(const Window& window) {
        std::string kinds;
        for (const auto* mission : window.sheet_mainList->GetAllItemDatas<ListedMission>()) {
            kinds += std::to_string(mission->Kind()) + " ";
        }
        return kinds;
    }
    // The tab is tapped rather than set, so the window may refuse it, as it does for the daily tab
    // on another server.
    void Choose(const Window& window, int tab) {
        pass(1);  // taps right after each other count as one
        window.tabs.Tab(tab)->click();
        step();
    }
    // The index is a place in the list and not a kind: row 0 holds mission 1 until that is
    // finished, and then mission 2.
    static Window::Block& Row(const Window& window, int index) {
        return *window.sheet_mainList->GetSheetBlockHandler<Window::Block>(index);
    }
};

TEST_F(UsualMissions, OpenWhereMostIsToBeHad) {
    struct Case {
        const char* name;
        std::vector<answer::INFO_MISSION> missions;
        int headquarters, tab;
    };
    // The order matters, as a headquarters once built stays: only the first case can be without
    // one. At level 9 the window opens on Main, and from level 10 it opens on Achievements unless
    // a main mission is there; a finished achievement comes before even that.
    const Case cases[] = {
        {"nothing, and no headquarters", {}, 0, Window::Main},
        {"a day's mission, but too early for those", {Mission(5, MissionProcessing)}, 9, Window::Main},
        {"nothing waits", {}, 10, Window::Achievements},
        {"a main mission to do", {Mission(1, MissionProcessing)}, 10, Window::Main},
        {"a main mission waits", {Mission(1, MissionCompleted)}, 10, Window::Main},
        {"and an achievement", {Mission(4, MissionCompleted)}, 10, Window::Achievements},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Take(c.missions);
        if (c.headquarters > 0) Build(eBuildingKind::HEAD_QUARTER, c.headquarters);
        const Ref window = Open<Window>();
        EXPECT_EQ(window->tabs.Selected(), c.tab);
        // The tab is chosen on opening, so each case needs the window closed first.
        window->Close();
    }
}

TEST_F(UsualMissions, GiveEachRewardOnceAndFromItsOwnRow) {
    Take({Mission(1, MissionCompleted), Mission(2, MissionCompleted), Mission(3, MissionProcessing)});
    const Ref window = Open<Window>();
    step();
    EXPECT_EQ(Listed(*window), "1 2 3 ");
    // Four taps on two rows must give two requests, one for each finished mission, as the second
    // tap on a row comes before its answer.
    for (const int row : {0, 1, 0, 1}) Row(*window, row).button->click();
    for (const int kind : {1, 2}) {
        EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]).KIND(), static_cast<std::uint64_t>(kind));
    }
    EXPECT_TRUE(HasAskedNothing());
    // Only mission 1 is acknowledged, so the request for mission 2 is still open. The 50 Food are
    // counted as held back at once.
    Answer(answer::GS_MISSION_REWARD_ACK{
        .Missions = {Mission(1, MissionFinished)},
        .Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = 50}}});
    EXPECT_EQ(HeldBack::Of(HeldBack::PointType::Food), 50);
    step();
    EXPECT_EQ(Listed(*window), "2 3 ");
    EXPECT_TRUE(Row(*window, 0).go_FxNode->active()) << "where the first one was";
    // Row 0 is now mission 2, whose earlier request gets this refusal. The row must then be free
    // to ask again.
    Refuse(ePACKET_ID::GS_MISSION_REWARD_ACK, 31006);
    Row(*window, 0).button->click();
    EXPECT_TRUE(Asked<proto::GS_MISSION_REWARD_REQ>()) << "a refusal doesn't lock it";
}

TEST_F(UsualMissions, GiveARewardOrLeadThereAndBesidesTheMainOnesWithASound) {
    SoundManager::CreateInstance();
    const struct {
        const char* name;
        int kind;
        EnumMissionState state;
        int rewards, clicks;  // how often each sound is heard
    } cases[] = {
        {"a main one to do", 1, MissionProcessing, 0, 0},
        {"a main one waits", 1, MissionCompleted, 0, 0},
        {"an achievement to do", 4, MissionProcessing, 0, 1},
        {"an achievement waits", 4, MissionCompleted, 1, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Take({Mission(c.kind, c.state)});
        const Ref window = Open<Window>();
        Choose(*window, c.kind == 4 ? Window::Achievements : Window::Main);
        // Opening the window and tapping a tab may make sounds of their own, so they are cleared
        // just before the tap that is counted.
        SoundManager::Clear_AllSFX();
        Row(*window, 0).button->click();
        EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_button_chaptermission_reward"), c.rewards);
        EXPECT_EQ(SoundManager::CountPlaying("sfx_ui_button_click"), c.clicks);
        // Taking a reward leaves the window open; being led to the mission closes it.
        EXPECT_EQ(window->IsOpened(), c.state == MissionCompleted);
        window->Close();
    }
}

TEST_F(UsualMissions, HaveNoDayOnAnotherServer) {
    // The home server is set to a number other than the current one, which makes the player a
    // guest here.
    RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
    Take({Mission(5, MissionCompleted)});
    const Ref window = Open<Window>();
    EXPECT_EQ(window->tabs.Selected(), Window::Main) << "though a reward of the day waits";
    Choose(*window, Window::Daily);
    EXPECT_EQ(Toast(), "E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS");
    EXPECT_EQ(window->tabs.Selected(), Window::Main);
    // The id is static, so it is put back for the tests that follow. The checks above are EXPECTs,
    // which go on after a failure; an ASSERT would skip this line.
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
}

// The AssetName in the effect table of the next test spells this type's name, so the two must
// change together.
struct StepEffect : Animator {};
const Named<StepEffect> s_effect;

TEST_F(UsualMissions, BringPointsForMoreRewards) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_MISSION_POINT_REWARD StepEffect");
    Take({Mission(4, MissionProcessing)});
    Give(EnumResourcePoint::MissionAchievementPoint, 250);
    const Ref window = Open<Window>();
    Choose(*window, Window::Achievements);
    // The bar has three steps of 100 points each, and 250 points fill two and a half of them.
    EXPECT_FLOAT_EQ(window->points.bar->value, 2.5f / 3);
    // Steps are counted from 0 here, so touch(1) means the step with SerialID 2. The row is looked
    // up anew at each call, since the sheet may have been filled again.
    const auto touch = [&](int step) {
        window->points.sheet->GetSheetBlockHandler<PointStepRow>(step)->itemSlot->wrapper->SLOT().btnItemSlot->click();
    };
    touch(2);  // a step that the player hasn't reached
    touch(1);
    touch(1);
    EXPECT_EQ(Asked<proto::GS_POINT_REWARD_REQ>()->SerialID(), 2);
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_POINT_REWARD_ACK{
        .KIND = static_cast<std::int32_t>(EnumResourcePoint::MissionAchievementPoint),
        .RewardGroup = 7,
        .SerialID = 2,
        .Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = 20}}});
    step();
    EXPECT_EQ(HeldBack::Of(HeldBack::PointType::Food), 20);
    // The step has been acknowledged as taken, so a further tap asks for nothing.
    touch(1);
    EXPECT_TRUE(HasAskedNothing());
    const auto mark = [&] {
        return window->points.sheet->GetSheetBlockHandler<PointStepRow>(1)->itemSlot->wrapper->SLOT().GetEffectRoot();
    };
    EXPECT_TRUE(mark()->active()) << "it plays";
    window->Close();
    // The result isn't kept: the code below goes on with the first Ref and relies on the same
    // window being opened again. The effect has played once and must not return.
    Open<Window>();
    Choose(*window, Window::Achievements);
    EXPECT_FALSE(mark()->active());

    // The daily missions have steps with the same numbers, and the second one can be taken.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::DailyMission),
                             .KIND = 1,
                             .DataBaseID = 1,
                             .EndTime = 9'000'000'000,
                             .ResourceKIND = static_cast<int>(EnumResourcePoint::MissionDailyPoint),
                             .RewardKIND = 8}}});
    Give(EnumResourcePoint::MissionDailyPoint, 250);
    Give(EnumResourcePoint::Food, 500);
    // Step 2 is taken in group 7 but not in group 8. Going to the day and back must not look as if
    // it had just been taken, which would hold back Food a second time.
    Choose(*window, Window::Daily);
    // Two steps show that group 8 is listed, as group 7 has three.
    ASSERT_EQ(window->points.sheet->ItemCount(), 2);
    Choose(*window, Window::Achievements);
    EXPECT_EQ(HeldBack::Of(HeldBack::PointType::Food), 0) << "nobody has taken anything";
}

TEST_F(UsualMissions, GoOnWithAnEventsStepsAfterAllOfTheDay) {
    LoadSample<COMMON_POINT_REWARD_INFO>(R"(
        [REWARD]
        KIND  Step  Point  Rewards         Requirements
        8     1     100    (Resource.1:10) -
        8     2     200    (Resource.1:20) (Commander.8:9))");
    // Both schedules share the day's points and RewardKIND 8; they differ in category and in the
    // properties, which carry the event's extra step at 300 points.
    const auto run = [](EnumEventCategory category, std::string properties) {
        return answer::INFO_MISSION_SCHEDULE{.GroupID = static_cast<int>(category),
                                             .KIND = static_cast<int>(category),
                                             .DataBaseID = 1,
                                             .EndTime = 9'000'000'000,
                                             .ResourceKIND = static_cast<int>(EnumResourcePoint::MissionDailyPoint),
                                             .RewardKIND = 8,
                                             .Properties = std::move(properties)};
    };
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .MissionSchedule = {run(EnumEventCategory::DailyMission, ""),
                            run(EnumEventCategory::Event_BonusRewards,
                                R"({"SupplyPlace":3,"Item":[{"Step":300,"KIND":5,"Count":7}]})")}});
    Give(EnumResourcePoint::MissionDailyPoint, 400);
    const Ref window = Open<Window>();
    Choose(*window, Window::Daily);
    // Step 2 requires a commander that this player lacks, so the list holds the day's step 1 and
    // then the event's. The 400 points reach both.
    ASSERT_EQ(window->points.sheet->ItemCount(), 2) << "the second is for other players";
    EXPECT_FALSE(window->lbl_renewalTimeInfo->isVisible()) << "nobody has told when the day ends";
    window->points.sheet->GetSheetBlockHandler<PointStepRow>(1)->itemSlot->wrapper->SLOT().btnItemSlot->click();
    // The event's step is numbered after all of the day's steps, including the hidden one: two in
    // the table, so it gets 3 although it is second in the list.
    EXPECT_EQ(Asked<proto::GS_POINT_BONUS_REWARD_REQ>()->SerialID(), 3);
    EXPECT_EQ(window->lbl_completeCount[Window::Daily]->text, "2");
    // This acknowledges the day's step 1 and not the event's step that was tapped, so the count
    // falls from 2 to 1.
    Answer(answer::GS_POINT_REWARD_ACK{
        .KIND = static_cast<std::int32_t>(EnumResourcePoint::MissionDailyPoint), .RewardGroup = 8, .SerialID = 1});
    step();
    EXPECT_EQ(window->lbl_completeCount[Window::Daily]->text, "1") << "the event's still waits";
}

}  // namespace
}  // namespace game
