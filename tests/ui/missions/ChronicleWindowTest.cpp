/*
 * Checks how the chronicle window shows steps that are over, running or yet to come, and when it
 * lets a reward be taken. The fixture loads the tables and then a base answer whose schedule began
 * three days ago, so the second step is under way in the tests that share it. Tell feeds the
 * missions' states to the open window; the tests then read or click the cards and look at the
 * requests that result.
 */
#include "core/time/TimeCheck.h"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "data/tables/COMMON_WORLD_MISSION_INFO.h"
#include "model/loading/ContentSteps.h"
#include "net/answer/GS_CHRONICLE.h"
#include "net/answer/INFO_BASE.h"
#include "net/proto/GS_CHRONICLE.h"
#include "net/proto/INFO_BASE.h"
#include "terminal/Screen.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/missions/GUI_ChronicleWindow.h"

namespace game {
namespace {

using Window = GUI_ChronicleWindow;
constexpr std::int64_t kDay = 24 * 60 * 60;

struct ChronicleCards : GameFixture {  // three steps of two days each, of which the second runs
    ChronicleCards() {
        server.Faults().Add("silent:GS_USER_PING_REQ=99");  // a ping's answer would set the clock
        LoadSample<COMMON_CHRONICLE_INFO>(R"(
            [TABLENEW]
            KIND  Text_Title  ShowUI  ChronicleMission  TimeShow  Slot01_Type  Slot01_Index
            1     Dawn        1       1                 1         1            0
            2     Day         1       2                 1         1            0
            3     Dusk        1       0                 1         0            0)");
        LoadSample<COMMON_WORLD_MISSION_INFO>(R"(
            [TABLE]
            KIND  OwnerType  CompleteCondition       Count  Rewards         ProgressType
            1     1          (OwnerDeathMonster.0)   9      (Item.5:1)       1
            2     1          (OwnerDeathMonster.0)   9      (Resource.1:50)  1)");
        // Three days in is the middle of the second step, which lasts from day 2 to day 4; the
        // first ended a day ago. The third begins 1 day 05:01:30 from now, and the spare 30
        // seconds keep its label at "1D 05:01" while the test runs.
        const std::int64_t start = RealTimer::UtcNow().time_since_epoch() / 1s - 3 * kDay;
        const auto bytes = ToBytes(answer::INFO_BASE{
            .ChronicleInfo = answer::INFO_CHRONICLE{.StartTime = start, .TimePer = kDay},
            .ChronicleStep = {{.KIND = 1, .EndTimeSec = 2 * kDay},
                              {.KIND = 2, .BeginTimeSec = 2 * kDay, .EndTimeSec = 4 * kDay},
                              {.KIND = 3, .BeginTimeSec = 4 * kDay + 5 * 3600 + 90, .EndTimeSec = 6 * kDay}}});
        FindContentStep(EnumUserContents::ServerChronicle)->Load(*static_cast<const proto::INFO_BASE*>(Root(bytes)));
    }
    // The progress is fixed at 9 of 9 and 3 of 9, whatever states are passed. The third step has
    // ChronicleMission 0, so there is nothing to tell about it.
    void Tell(int first, int second) {  // the states of the missions
        Answer(answer::GS_CHRONICLE_WORLDMISSION_ACK{
            .WorldMission = {{.WorldMissionID = ObjID(EnumCategory::WorldMission, 1, 1),
                              .State = first,
                              .CurrValue = 9,
                              .MaxValue = 9},
                             {.WorldMissionID = ObjID(EnumCategory::WorldMission, 2, 1),
                              .State = second,
                              .CurrValue = 3,
                              .MaxValue = 9}}});
        step();
    }
    static Window::Block& Card(const Window& window, int index) {
        return *window.sheet->GetSheetBlockHandler<Window::Block>(index);
    }
};

TEST_F(ChronicleCards, GivesAStepsRewardOnceItIsOverAndWon) {
    const Ref window = Open<Window>();
    EXPECT_TRUE(Asked<proto::GS_CHRONICLE_WORLDMISSION_REQ>());
    Tell(2, 2);
    EXPECT_TRUE(Card(*window, 0).obj_finished->active()) << "lost";
    EXPECT_FLOAT_EQ(Card(*window, 1).bar_missionCount->value, 1.f / 3);
    EXPECT_TRUE(Card(*window, 2).obj_lock->active());
    EXPECT_EQ(Card(*window, 2).lbl_openTime->text, "1D 05:01");
    Tell(3, 2);
    EXPECT_TRUE(Card(*window, 0).obj_rewarded->active());
    Card(*window, 0).btn_contents[0]->click();
    // A second click before the answer must not ask again: one request is read below, and then
    // nothing may be left.
    Card(*window, 0).btn_contents[0]->click();
    Card(*window, 1).btn_contents[0]->click();  // this step still runs
    EXPECT_EQ(Asked<proto::GS_CHRONICLE_WORLDMISSION_REWARD_REQ>()->ChronicleKIND(), 1);
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_CHRONICLE_WORLDMISSION_REWARD_ACK{.ChronicleKIND = 1});
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>()) << "it flies to him";
}

TEST_F(ChronicleCards, TellsInWordsWhichRewardsCanBeTaken) {
    Open<Window>();
    Tell(3, 3);
    // Both missions are won here, but only the first step is over, so only its row offers
    // something to take; the second row explains the wait.
    const Seen seen = LookAround();
    const auto isToTake = [](const Thing& thing) { return thing.name.ends_with("(to take)"); };
    const auto& rows = seen.parts.at(0).rows;
    EXPECT_EQ(std::ranges::count_if(rows.at(0).things, isToTake), 1);
    EXPECT_EQ(std::ranges::count_if(rows.at(1).things, isToTake), 0);
    EXPECT_NE(rows.at(1).text.find("once the time is over"), std::string::npos) << rows.at(1).text;
}

TEST_F(ChronicleCards, TellsHowLongAStepWithoutAMissionRuns) {
    // With KIND 9 as its only row, the table knows neither mission 1 nor 2, so the running card
    // shows its remaining time instead of a count.
    LoadSample<COMMON_WORLD_MISSION_INFO>("[TABLE]\nKIND\n9");
    const Ref window = Open<Window>();
    step();
    EXPECT_TRUE(Card(*window, 1).lbl_remainTime->active());
    EXPECT_FALSE(Card(*window, 1).lbl_missionCount->active());
}

TEST_F(ChronicleCards, TurnsACardToItsStoryAndBack) {
    const Ref window = Open<Window>();
    step();
    for (const bool showsStory : {true, false}) {
        (showsStory ? Card(*window, 1).btn_showStory : Card(*window, 1).btn_closeStory)->click();
        pass(1);
        EXPECT_EQ(Card(*window, 1).obj_story->active(), showsStory);
    }
    // The same button turned the running card, but this step is still more than a day away, so the
    // click must change nothing.
    Card(*window, 2).btn_showStory->click();
    pass(1);
    EXPECT_FALSE(Card(*window, 2).obj_story->active()) << "it hasn't begun";
}

}  // namespace
}  // namespace game
