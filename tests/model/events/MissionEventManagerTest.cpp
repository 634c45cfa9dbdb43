/*
 * Checks what is derived from the missions of an event: whether it shows, how many rewards wait in
 * it and whether it is complete. The fixture loads tables, sets the player's level and receives
 * three running schedules; the tests then change missions, points or schedules with further
 * answers and ask again. A mission is Completed while its reward waits and Finished once that is
 * taken, and the counts rest on this difference.
 */
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_MISSION_USER_SCHEDULE_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/events/MissionEventManager.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SpecialEventManager.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SPECIAL.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumMissionState;

struct LiveEvents : testing::Test {
    LiveEvents() {
        // Mission 3 has level 0, which hides it even at level 5 rather than showing it from the
        // start.
        LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND ShowCommanderLevel\n1 1\n2 5\n3 0");
        // Event 7 has a reward for all its missions together, which counts as one more; event 8
        // has none.
        LoadSample<COMMON_MISSION_USER_SCHEDULE_INFO>(R"(
            [TABLE]
            KIND  Missions                FinalReward
            7     (Mission.1)(Mission.2)  (Item.1:1)
            8     (Mission.1)             -
            9     (Mission.3)             -
        )");
        User::UserBaseData().UserLevel = 5;
        std::vector<answer::INFO_SCHEDULE> schedules;
        for (const int kind : {7, 8, 9}) {
            schedules.push_back({.ScheduleObjID = IDOf(kind),
                                 .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                                 .EndTime = 9'000'000'000});
        }
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = schedules});
    }
    static ObjID IDOf(int kind) { return ObjID(EnumCategory::Schedule, kind, 1); }
    static void Set(int kind, EnumMissionState state) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kind),
                                                             .State = static_cast<std::int8_t>(state)}}});
    }
};

TEST_F(LiveEvents, ShowWhenAllTheirMissionsDo) {
    using MissionEventManager::Check_VisibleEvent;
    EXPECT_TRUE(Check_VisibleEvent(IDOf(7)));
    EXPECT_FALSE(Check_VisibleEvent(IDOf(9)));
    EXPECT_FALSE(Check_VisibleEvent(IDOf(10))) << "there is none";
    User::UserBaseData().UserLevel = 4;
    EXPECT_FALSE(Check_VisibleEvent(IDOf(7)));
    // At level 4 mission 2 hides event 7, but event 8, which needs mission 1 alone, is still left.
    EXPECT_TRUE(MissionEventManager::ExistSpecialEvent());
}

TEST_F(LiveEvents, RewardThePlayerOnceMoreForAllMissions) {
    using MissionEventManager::Get_EventRewardCount;
    Set(1, MissionCompleted);
    Set(2, MissionProcessing);
    EXPECT_EQ(Get_EventRewardCount(IDOf(7)), 1);
    Set(2, MissionCompleted);
    // Two missions and the final reward, which joins in when no mission is left running: 2 + 1 =
    // 3.
    EXPECT_EQ(Get_EventRewardCount(IDOf(7)), 3);
    EXPECT_EQ(Get_EventRewardCount(IDOf(8)), 1);

    const auto isComplete = [](int kind) {
        return MissionEventManager::Get_EventCompleteState(IDOf(kind), EnumEvent_UIType::New_Hero);
    };
    Set(1, MissionFinished);
    Set(2, MissionFinished);
    EXPECT_TRUE(isComplete(8));
    EXPECT_FALSE(isComplete(7)) << "the last reward waits";
    EXPECT_EQ(Get_EventRewardCount(IDOf(7)), 1);
    // FinalReward says that the last reward has been taken; the states of the missions can't tell
    // that.
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Schedules = {{.ScheduleObjID = IDOf(7),
                       .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                       .FinalReward = true}}});
    EXPECT_EQ(Get_EventRewardCount(IDOf(7)), 0);
    // For this type finished missions aren't enough: the schedule itself is still processing.
    EXPECT_FALSE(MissionEventManager::Get_EventCompleteState(IDOf(8), EnumEvent_UIType::TotalWar)) << "it still runs";
}

TEST_F(LiveEvents, AreCompleteWithAllTheirMissions) {
    const auto areComplete = [](const std::vector<std::uint64_t>& kinds) {
        return MissionEventManager::CheckAllMissionComplete(MissionIDs(kinds));
    };
    Set(1, MissionFinished);
    Set(2, MissionProcessing);
    EXPECT_FALSE(areComplete({1, 2}));
    // Completed is enough here; the reward needn't have been taken.
    Set(2, MissionCompleted);
    EXPECT_TRUE(areComplete({1, 2}));
    EXPECT_FALSE(areComplete({1, 99})) << "he hasn't got that one";
}

TEST_F(LiveEvents, ForNewPlayersCountMissionsAndSteps) {
    LoadSample<COMMON_MISSION_USER_SCHEDULE_INFO>(R"(
        [TABLE]
        KIND  Missions
        1001  (Mission.1)(Mission.2)
        [GROUP]
        GroupID  RewardKIND
        1000     30
    )");
    // Group 1000 leads to reward kind 30 and so to its two steps, at 10 and 20 points.
    LoadSample<COMMON_POINT_REWARD_INFO>("[REWARD]\nKIND Step Point\n30 1 10\n30 2 20");
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{
        .Schedules = {{.ScheduleObjID = IDOf(1001),
                       .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                       .GroupID = 1000}}});
    constexpr auto kPoints = EnumResourcePoint::UserEvent_NewbieMissionPoint;
    const auto count = [&](EnumMissionState first, EnumMissionState second, int points) {
        // Give sets the points and doesn't add to them: the 9 that follows the 10 has to fall
        // short of the first step.
        Set(1, first), Set(2, second), Give(kPoints, points);
        const auto [rewards, complete] =
            MissionEventManager::Get_NewUserMissionRewardCount(EnumUserScheduleEvent::NewbieSpecial, kPoints);
        return std::to_string(rewards) + (complete ? " complete" : "");
    };
    // One reward is for mission 2 and one for the step at 10 points.
    EXPECT_EQ(count(MissionProcessing, MissionCompleted, 10), "2");
    EXPECT_EQ(count(MissionFinished, MissionFinished, 9), "0") << "steps are left";
    // An event is complete when both missions are finished and both steps received. With mission 1
    // running again, the last expectation has lost that.
    for (const int step : {1, 2}) User::PointRewardContainer().SuccessReceiveReward(kPoints, step);
    EXPECT_EQ(count(MissionFinished, MissionFinished, 20), "0 complete");
    EXPECT_EQ(count(MissionProcessing, MissionFinished, 20), "0");
}

TEST_F(LiveEvents, OfAnUnknownGroupArePresentedByTheirRow) {
    LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
        [SCHEDULE_EVENT]
        KIND  UI_Type  Tab_TitleTypeText  Tab_TitleText  Page_DescText
        5     2        TYPE               TITLE          (WHAT)
    )");
    // The group decides whose texts are used: those of the table's row for group 0, the server's
    // own for group 3.
    const auto tell = [](int group) {
        Receive(answer::GS_SPECIAL_EVENT_UPDATE_NFY{
            .Schedules = {{.GroupID = group, .KIND = 5, .DataBaseID = 1, .TabTitleText = "own"}}});
        return SpecialEventManager::Get_EventClientQDT(SpecialEventScheduleContainer::IDOf(5))->TabTitleText;
    };
    EXPECT_EQ(tell(0), "TYPE") << "tabs have title and type the other way round";
    EXPECT_EQ(tell(3), "own");
}

}  // namespace
}  // namespace game
