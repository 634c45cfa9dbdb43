/*
 * Sends missions to the player's MissionContainer as the server does and checks what it derives
 * from them and from the mission tables: progress, state, requirements, order, notices and
 * rewards. A test loads its rows, lets Take deliver missions and then asks the container, which
 * belongs to User and is shared. Missions are told apart by their whole ID, but most questions go
 * by kind, so several of one kind and kinds without a row are tried too.
 */
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "events/UIEvents.h"
#include "events/jobs/StoryJobs.h"
#include "handlers/Receive.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_SCHEDULE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumMissionState;

struct PlayersMissions : testing::Test {
    // The id matters only where the player has several missions of one kind.
    static answer::INFO_MISSION Mission(int kind, EnumMissionState state, int value = 0, int id = 0) {
        return {.MissionObjID = ObjID(EnumCategory::Mission, kind, id),
                .State = static_cast<std::int8_t>(state),
                .CurrValue = value};
    }
    static void Take(std::vector<answer::INFO_MISSION> missions) {
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Missions = std::move(missions)});
    }
    // Gives 0 if no mission of the type comes first, which is no kind used here.
    std::int64_t FirstOf(EnumMissionType type) const {
        const auto first = missions.GetPriorityObj(type);
        return first ? first->KIND() : 0;
    }
    MissionContainer& missions = User::MissionContainer();
};

TEST_F(PlayersMissions, CountTheirProgress) {
    // The last number of the condition is the goal. Mission 1, of ProgressType 2, ignores it and
    // the value: it shows 0/1 until it is finished. Mission 3 has the goal 0, which becomes 1, and
    // its value isn't cut down to that. Mission 4 has a goal, but its MissionType shows no
    // progress.
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  ProgressType  CompleteCondition
        1     1            2             (KillMonster.1:0:9)
        2     1            1             (KillMonster.1:0:9)
        3     1            1             (KillMonster.1:0:0)
        4     6            1             (KillMonster.1:0:9)
    )");
    Take({Mission(1, MissionProcessing, 5), Mission(2, MissionProcessing, 5), Mission(3, MissionCompleted, 5),
          Mission(4, MissionProcessing, 5), Mission(99, MissionProcessing, 5)});
    const auto progress = [&](int kind) {
        const auto mission = missions.GetMission(kind);
        return std::to_string(mission->CurrProgressCount) + "/" + std::to_string(mission->MaxProgressCount);
    };
    EXPECT_EQ(progress(1), "0/1");
    EXPECT_EQ(progress(2), "5/9");
    EXPECT_EQ(progress(3), "5/1");
    EXPECT_EQ(progress(4), "0/0");
    EXPECT_EQ(progress(99), "0/0") << "of no row";
    // The value is 0 now; the state alone makes this 1/1.
    Take({Mission(1, MissionFinished, 0)});
    EXPECT_EQ(progress(1), "1/1");
}

TEST_F(PlayersMissions, OfOneKindCountTheLastThatCame) {
    Take({Mission(1, MissionProcessing, 0, 1), Mission(1, MissionCompleted, 0, 2), Mission(2, MissionProcessing)});
    EXPECT_EQ(missions.GetState(1), MissionCompleted);
    // ID 1 goes and ID 3 comes in the same answer. 3 has to count as the last even if it is stored
    // where 1 was, before 2.
    Take({Mission(1, MissionForceDeleted, 0, 1), Mission(1, MissionFinished, 0, 3)});
    EXPECT_EQ(missions.GetState(1), MissionFinished) << "also in a place that became free";
    Take({Mission(1, MissionForceDeleted, 0, 3)});
    EXPECT_EQ(missions.GetState(1), MissionCompleted);
    // A kind he hasn't got has the state MissionFinished, so GetState alone can't tell whether he
    // finished it; IsFinished can.
    EXPECT_EQ(missions.GetState(7), MissionFinished) << "he hasn't got it";
    EXPECT_FALSE(missions.IsFinished(7));
}

TEST_F(PlayersMissions, AreAnnouncedOnceWhenDone) {
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND CompleteNoticeKIND RewardNoticeKind\n1 5 6");
    const auto notices = [] {
        std::vector<std::int64_t> kinds;
        for (const auto* job : SubSequentJobManager::AllWaiting<SubSequentJob_NPCNotice>()) {
            kinds.push_back(job->npcNoticeKIND);
        }
        return kinds;
    };
    Take({Mission(1, MissionProcessing)});
    EXPECT_TRUE(notices().empty());
    Take({Mission(1, MissionCompleted)});
    // The same state again is no change and mustn't bring a second notice. The jobs stay waiting,
    // so the last list still begins with 5.
    Take({Mission(1, MissionCompleted)});
    EXPECT_EQ(notices(), std::vector<std::int64_t>{5});
    Take({Mission(1, MissionFinished)});
    EXPECT_EQ(notices(), (std::vector<std::int64_t>{5, 6}));
}

// Requirements are read from left to right, and a commander's level overrides what stood before
// it. That is why 3 is met and 4 isn't, though both name the same two. Mission 5 fails by its
// ShowCommanderLevel of 9, and 8 has no row, so nothing forbids it.
TEST_F(PlayersMissions, WaitForWhatTheyRequire) {
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  ShowCommanderLevel  Requirements
        1     0                   -
        2     0                   (Mission.1)
        3     0                   (Mission.1)(Commander.5)
        4     0                   (Commander.5)(Mission.1)
        5     9                   (Commander.5)
        6     0                   (Mission.77)
        7     0                   (Building.4:3)
    )");
    User::UserBaseData().UserLevel = 5;
    Take({Mission(1, MissionProcessing)});
    const auto met = [&] {
        std::string kinds;
        for (int kind = 1; kind <= 8; ++kind) kinds += missions.CheckPreRequirement(kind) ? std::to_string(kind) : "-";
        return kinds;
    };
    EXPECT_EQ(met(), "1-3--6-8") << "a level decides anew, what he hasn't got forbids nothing";
    Take({Mission(1, MissionCompleted)});
    // Meets (Building.4:3), which wants building 4 at level 3.
    Build(eBuildingKind::MARKET, 3);
    EXPECT_EQ(met(), "1234-678");
    EXPECT_FALSE(missions.IsVisibleMission(1));
    EXPECT_FALSE(missions.IsVisibleMission(5));
    // Mission 5 becomes visible by the level alone; the player hasn't got it.
    User::UserBaseData().UserLevel = 9;
    EXPECT_TRUE(missions.IsVisibleMission(5));
}

TEST_F(PlayersMissions, ShowTheMostUrgentFirst) {
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  ShowType  Priority  RewardRequirements
        1     1            2         5         -
        2     1            2         3         -
        3     1            2         9         -
        4     1            1         1         -
        11    2            2         5         -
        12    2            2         3         -
        21    8            2         5         (Commander.50)
        22    8            2         3         -
    )");
    LoadSample<COMMON_MISSION_GROUP_INFO>("[TABLE]\nKIND Missions\n7 (Mission.20)\n8 (Mission.21)(Mission.22)");
    EXPECT_EQ(missions.GetCurChapterMissionGroupID(), -1);
    for (const int kind : {1, 2, 3, 4, 11, 12, 21, 22}) Take({Mission(kind, MissionProcessing)});
    // The lowest Priority comes first. Mission 4 would win with 1, but its ShowType isn't 2 like
    // that of the others.
    EXPECT_EQ(FirstOf(EnumMissionType::MainMission), 2);
    Take({Mission(3, MissionCompleted), Mission(11, MissionCompleted), Mission(21, MissionCompleted)});
    EXPECT_EQ(FirstOf(EnumMissionType::MainMission), 3) << "its reward waits";
    // Both 11 and 12 have MissionType 2. 11 is completed, yet 12 stays first, because 3 is below
    // 5.
    EXPECT_EQ(FirstOf(EnumMissionType::Achievement), 12) << "of side missions priority alone counts";
    EXPECT_EQ(FirstOf(EnumMissionType::CharpterMission), 22) << "its reward can't be taken yet";
    EXPECT_EQ(FirstOf(EnumMissionType::StoryMission), 0);
    EXPECT_EQ(missions.GetPriorityMissionState(EnumMissionType::StoryMission), MissionFinished);
    // The group is the one that holds the player's chapter missions; he has none of group 7.
    // Mission 21 counts as complete although its reward is still barred.
    EXPECT_EQ(missions.GetCurChapterMissionGroup()->KIND, 8);
    EXPECT_EQ(missions.GetCurChapterMissionGroupID(), 8);
    EXPECT_EQ(missions.GetCurChapterCompleteMissionCount(), 1);
}

TEST_F(PlayersMissions, GoOnWhereTheAchievementBeforeEnded) {
    LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  Priority  ProgressType  CompleteCondition    NextMissions
        1     3            1         1             (KillMonster.1:0:20)  (Mission.2)
        2     3            1         1             (KillMonster.1:0:50)  -
        3     3            1         1             (KillMonster.1:0:10)  -
    )")
        .PostLoad();
    // Mission 1 ended at 20, so 2 runs from 20 to 50: (35 - 20) / (50 - 20) = 0.5. With a goal of
    // 20 nothing would be left to divide by, and the result is 0.
    EXPECT_EQ(missions.GetAdjustedProgress(2, 35, 50), 0.5f);
    EXPECT_EQ(missions.GetAdjustedProgress(2, 20, 20), 0) << "no division by nothing";
    Take({Mission(1, MissionFinished, 20), Mission(2, MissionProcessing, 35), Mission(3, MissionProcessing, 7)});
    // Mission 3 is at 7 / 10 = 0.7 and beats the 0.5 of mission 2. Unadjusted, 35 / 50 would be
    // 0.7 as well.
    EXPECT_EQ(missions.GetHighestProgressAcheivement().second->KIND, 3);
    const auto sorted = missions.FindMissionsSortedByType(EnumMissionType::Achievement);
    // The finished mission 1 is left out.
    ASSERT_EQ(sorted.size(), 2u);
    EXPECT_EQ(sorted[0]->KIND(), 3);
}

TEST_F(PlayersMissions, TellWhatTheirRewardWas) {
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND MissionType\n1 1\n2 5");
    std::string heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<UI_MISSION_REWARD_RECEIVE>();
        heard += std::to_string(event->KIND) + ":" + std::to_string(event->items.at(0).Value1()) + " ";
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {UI_MISSION_REWARD_RECEIVE::ID});
    const std::vector rewarded{Mission(1, MissionFinished), Mission(2, MissionFinished), Mission(3, MissionFinished),
                               Mission(2, MissionProcessing)};
    const std::vector<answer::INFO_ITEM> items{{.ItemID = ObjID(EnumCategory::Item, 5, 77), .Count = 4}};
    // The answer raises a single event, which names mission 2 and has the item's count, 4, as its
    // value. The notice below raises one for each finished mission that has a row, with the item's
    // own number, 77.
    Receive(answer::GS_MISSION_REWARD_ACK{.Missions = rewarded, .Item = items});
    EXPECT_EQ(std::exchange(heard, ""), "2:4 ") << "all at once";
    Receive(answer::GS_MISSION_REWARD_NFY{.Missions = rewarded, .Item = items});
    EXPECT_EQ(heard, "1:77 2:77 ") << "one by one, with the items as they are";
}

TEST_F(PlayersMissions, ForgetWhatHeChoseWhenHeChoosesAnew) {
    LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND MissionType\n1 8\n2 8\n3 8\n4 8");
    LoadSample<COMMON_MISSION_GROUP_INFO>("[TABLE]\nKIND Missions\n50 (Mission.1)(Mission.2)\n51 (Mission.3)");
    std::vector<answer::INFO_MISSION> chosen;
    for (const auto& [kind, state] :
         {std::pair{1, MissionProcessing}, {2, MissionFinished}, {3, MissionCompleted}, {4, MissionProcessing}}) {
        chosen.push_back(Mission(kind, state));
        chosen.back().SelectRewards = {ObjID(EnumCategory::Item, 5)};
    }
    Take(chosen);
    // The answer brings mission 3 with its choice. Of the others only 1 loses its own, being
    // unfinished and in a chapter; 2 is finished and keeps it.
    Receive(answer::GS_MISSION_CHAPTER_REWARD_SELECT_ACK{.Missions = {chosen[2]}});
    std::string kept;
    for (const int kind : {1, 2, 3, 4}) {
        if (!missions.GetMission(kind)->SelectRewardList.empty()) kept += std::to_string(kind);
    }
    EXPECT_EQ(kept, "234") << "4 is of no chapter";
}

}  // namespace
}  // namespace game
