/*
 * Checks the window of mission events: how the bar fills, what labels and marks show, and how
 * often it asks who leads. Tell() sends the points and the event in one message, and the tables
 * are loaded before it. The first two tests start the event and then open the window; the last
 * opens it first and counts requests. An open window follows later messages, so a second Tell()
 * changes what it shows.
 */
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "handlers/Receive.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_RANK.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_RANK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/events/GUI_MissionEventWindow.h"

namespace game {
namespace {

// Serves as the KIND of the asset and as the event's ResourceKIND, which ties the points to the
// event.
constexpr auto kPoints = static_cast<int>(EnumResourcePoint::MissionEventNormalPoint);

struct MissionEvents : GameFixture {
    MissionEvents() { RuntimeData::HomeServerID = RuntimeData::CurrServerID(); }
    // Each call sends the same KIND, Serial and DataBaseID, so a later one changes the points of
    // the same event.
    static void Tell(int points) {  // starts the usual event with these points
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Assets = {{.KIND = kPoints, .Value = points}},
            .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::EventNormal),
                                 .KIND = 1,
                                 .Serial = 1,
                                 .DataBaseID = 1,
                                 .EndTime = 9'000'000'000,
                                 .ResourceKIND = kPoints,
                                 .RewardKIND = 5,
                                 .Missions = {11}}}});
        step();
    }
};

// Each step takes a third of the bar, however many points it spans. 300 lies halfway between 200
// and 400, which gives (2 + 0.5) / 3. The last step fills the bar to its end, so 200 gives 1 and
// not 2/3 when there are two steps.
TEST_F(MissionEvents, FillTheirBarUpToTheMarks) {
    const struct {
        const char* steps;
        int points;
        float part;  // how much is filled; a mark stands at each third
    } cases[] = {
        {"5 1 100 (Resource.1:5)", 50, 1 / 6.f},
        {"5 1 100 (Resource.1:5)\n5 2 200 (Resource.1:5)", 100, 1 / 3.f},
        {"5 1 100 (Resource.1:5)\n5 2 200 (Resource.1:5)", 200, 1},
        {"5 1 100 (Resource.1:5)\n5 2 200 (Resource.1:5)\n5 3 400 (Resource.1:5)", 300, 2.5f / 3},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.part);
        LoadSample<COMMON_POINT_REWARD_INFO>(std::string("[REWARD]\nKIND Step Point Rewards\n") + c.steps);
        Tell(c.points);
        const Ref<GUI_MissionEventWindow> window = GUI_MissionEventWindow::OpenUI();
        step();
        EXPECT_FLOAT_EQ(window->normal->progress->value, c.part);
        window->Close();
    }
}
TEST_F(MissionEvents, ShowTheirPointsAndWhoLeads) {
    // 150 is halfway from the first step to the second: 1.5 / 3 = 0.5. The fourth step has no
    // place on the bar, so 400 already counts as complete.
    LoadSample<COMMON_POINT_REWARD_INFO>(
        "[REWARD]\nKIND Step Point Rewards\n5 1 100 (Resource.1:5)\n5 2 200\n5 3 400\n5 4 900");
    // The title is found in three hops: event KIND 1, its member with MissionKIND 7, and the name
    // HUNT of mission 7.
    LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
        [TABLE]
        GroupID  KIND
        3        1
        [MEMBERS]
        KIND  Sequence  MissionKIND
        1     1         7
        [MISSION]
        KIND  Sequence  NameTextKey
        7     1         HUNT
    )");
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND\n11");
    Tell(150);
    const ObjID mark(EnumNewMark::Event, 1, 0);
    game::Receive(answer::GS_USER_NEWMARK_UPDATE_NFY{.NewMark = {{.NewMarkID = mark, .Value = 1}}});
    const Ref<GUI_MissionEventWindow> window = GUI_MissionEventWindow::OpenUI();
    step();
    const auto& half = *window->normal;
    EXPECT_EQ(half.lblMission->text, "HUNT");
    EXPECT_EQ(half.lblSteps[2]->text, "400") << "there is room for three";
    EXPECT_FLOAT_EQ(half.progress->value, 0.5f);
    EXPECT_FALSE(half.complete->active());
    EXPECT_FALSE(half.cover->active()) << "though he has no points of it yet";
    Answer(answer::GS_USER_NEWMARK_DELETE_ACK{.NewMarkID = {mark}});
    step();
    EXPECT_TRUE(half.newMark->active()) << "as long as he looks at it";
    EXPECT_TRUE(window->limited->cover->active()) << "that one doesn't run";
    Tell(400);
    EXPECT_TRUE(half.complete->active());

    EXPECT_TRUE(Asked<proto::GS_RANK_SIMPLE_REQ>());
    EXPECT_TRUE(half.best->lblEmpty->active());
    Answer(answer::GS_RANK_SIMPLE_ACK{
        .RankInfos = {
            {.RankKIND = 1151, .RankInfos = {{.TargetObjID = 9, .TargetKind = 1, .Rank = 1, .TargetName = "Kim"}}}}});
    step();
    EXPECT_EQ(half.best->lblName->shownText(), "Kim");

    // The button leads straight to the REWARD tab, whose first step holds one item, and going back
    // finds this window still open.
    half.btnRewards->click();
    step();
    const auto ranking = Opened<GUI_RankDetailWindow>();
    EXPECT_EQ(ranking->tabs.Selected(), GUI_RankDetailWindow::REWARD);
    EXPECT_EQ(ranking->rewardSteps[0].m_sheetReward->ItemCount(), 1);
    ranking->OnGoBackFromTitleMenu();
    step();
    EXPECT_TRUE(window->IsOpened());
}
TEST_F(MissionEvents, AskWhoLeadsOnceAfterALogin) {
    GUI_MissionEventWindow::OpenUI();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_RANK_SIMPLE_REQ), 1);
    Answer(answer::GS_RANK_SIMPLE_ACK{});
    // Each of the next calls could make the window load its data again, yet the count has to stay
    // at 1.
    scene->RefreshAll();
    GameEventHandler::Instance().AddUpdatedEvent(ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    Tell(100);  // the login brings the events, too
    // Sends back the start time that the client already holds, so the server doesn't appear to
    // have restarted.
    game::Receive(answer::GS_BASE_GAMESTART_ACK{.ServerStartTime = LocalData::ServerStartTime.Value()});
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_RANK_SIMPLE_REQ), 1);
}

}  // namespace
}  // namespace game
