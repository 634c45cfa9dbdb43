// Tests the small game server's rules for missions and stories.
#include "core/Enums.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/INFO_BASE.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_CHRONICLE.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_MISSION.h"
#include "net/request/GS_POINT.h"
#include "net/request/GS_SUPPRESSION.h"
#include "net/request/GS_TRIGGEREVENT.h"
#include "net/request/GS_USER.h"
#include "peer/GameRules.h"
#include "peer/battles/Campaign.h"

namespace game {
namespace {

// Checks when rewards for missions, stories, stages and achievements can be taken, and that they
// can't be taken twice. Most tests try a reward too early, do the deed or let time pass, take it,
// and try again, often after Come. Taking is a request that changes state, so the order of the
// checks is part of each test. The stars test drives a Campaign directly instead of going through
// the fixture's requests.
struct GameRulesOfMissions : GameRules {};

TEST_F(GameRulesOfMissions, RewardEachStepOfTheChronicleOnceItIsOver) {
    const auto takes = [this](int step) {
        return Does(request::GS_CHRONICLE_WORLDMISSION_REWARD_REQ{.ChronicleKIND = step}).has_value();
    };
    // Step 1 is still running after 39 minutes and over after 40, so the two waits enclose its
    // end.
    Wait(39 * 60);
    EXPECT_FALSE(takes(1));
    Wait(60);
    EXPECT_TRUE(takes(1));
    Come();
    EXPECT_FALSE(takes(1));
    // Step 2 isn't over yet, and a step as high as 99 must be refused as well.
    EXPECT_FALSE(takes(2));
    EXPECT_FALSE(takes(99));
}

TEST_F(GameRulesOfMissions, TellAStoryUntilItIsHeard) {
    // Gives the state of each story listed, so comparing with a vector of one also checks that no
    // other story has turned up.
    const auto states = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Mission);
        std::vector<int> all;
        for (const auto& story : Open<proto::INFO_BASE>(data)->TriggerEvent()) all.push_back(story.State());
        return all;
    };
    const auto hear = [this](int story) {
        return Does(request::GS_TRIGGEREVENT_REWARD_REQ{.TriggerEvent = ObjID(EnumCategory::TriggerEvent, story)})
            .has_value();
    };
    EXPECT_FALSE(hear(1));
    // The level isn't sent; the loop just upgrades the same headquarters twice, at once, which is
    // what makes the story ready to hear.
    for (int level = 4; level <= 5; ++level) {
        const ObjID headquarters(EnumCategory::Building, 1, 1);
        EXPECT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = headquarters, .RightNow = true}));
    }
    Come();
    EXPECT_EQ(states(), std::vector{static_cast<int>(EnumMissionState::MissionCompleted)});
    EXPECT_TRUE(hear(1));
    EXPECT_FALSE(hear(1));
    // A story that was heard stays in the list as finished rather than dropping out, and so can't
    // be told again.
    Come();
    EXPECT_EQ(states(), std::vector{static_cast<int>(EnumMissionState::MissionFinished)});
}

TEST_F(GameRulesOfMissions, HaveMissionsForEachDay) {
    constexpr int kPoints = static_cast<int>(EnumResourcePoint::MissionDailyPoint), kRewards = 948'001;
    const auto takes = [=, this](int step) {
        return Does(request::GS_POINT_REWARD_REQ{.KIND = kPoints, .RewardGroup = kRewards, .SerialID = step})
            .has_value();
    };
    const auto takesBonus = [=, this](int step) {
        return Does(request::GS_POINT_BONUS_REWARD_REQ{.KIND = kPoints, .RewardGroup = kRewards, .SerialID = step})
            .has_value();
    };
    LeadSoldiers();
    Does(request::GS_EXPLORE_BATTLE_START_REQ{
        .KIND = 942'001, .SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    for (const bool hasBonus : {true, false}) {  // the bonus comes every other day
        ASSERT_TRUE(Does(request::GS_SUPPRESSION_SWEEP_REQ{.Count = 2, .Stage = 942'001}));
        // The sweep alone gives no points; they come with the mission's reward below. On the
        // second day this also shows that yesterday's points no longer count.
        EXPECT_FALSE(takes(1));
        Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 948'003)}});
        // One mission's points reach steps 1 and 2 but not 3.
        EXPECT_TRUE(takes(1) && takes(2));
        EXPECT_FALSE(takes(2)) << "he has it";
        EXPECT_FALSE(takes(3)) << "for all missions";
        // The first round expects the bonus and the second, a day later, expects a refusal, though
        // the deeds are the same.
        EXPECT_EQ(takesBonus(4), hasBonus);
        Come();
        EXPECT_FALSE(takes(1) || takesBonus(4)) << "he has them";
        // Moves on to the next day, when steps 1 and 2 must be open to him again.
        Wait(24 * 60 * 60);
        Does(request::GS_USER_PING_REQ{});
    }
}

TEST_F(GameRulesOfMissions, RewardStarsWithWhatTheTableNames) {
    std::vector<answer::INFO_SQUAD> squads;
    for (int i = 1; i <= 4; ++i) {
        squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, i), .Heroes = {{.LV = 30}}});
    }
    peer::Campaign campaign;
    for (int stage = 942'001; stage <= 942'006; ++stage) {
        const auto asked = ToBytes(request::GS_EXPLORE_BATTLE_START_REQ{
            .KIND = stage,
            .SquadIDs = {squads[0].GameObjID, squads[1].GameObjID, squads[2].GameObjID, squads[3].GameObjID}});
        campaign.Begin(*Open<proto::GS_EXPLORE_BATTLE_START_REQ>(asked), squads, {});
        // Each of the six stages must be won by strength and count as a first win; four squads
        // with a level 30 hero each are enough for that. A lost stage would leave the reward below
        // unearned, so the test stops here.
        ASSERT_TRUE(campaign.Finish(campaign.IsStronger()).isFirst) << stage;
    }
    constexpr ObjID kGoldenTicket(EnumCategory::Item, 934'012, 1);
    // The reward must be exactly one ticket and nothing else, and taking it uses it up.
    EXPECT_EQ(campaign.TakeReward(4), std::vector{kGoldenTicket});
    EXPECT_TRUE(campaign.TakeReward(4).empty()) << "he has it";
}

TEST_F(GameRulesOfMissions, RewardAchievementsAsFarAsTheirPointsGo) {
    // Builds the request without sending it, so that the same step can be tried before and after
    // the mission.
    const auto step = [](int number) {
        return request::GS_POINT_REWARD_REQ{
            .KIND = static_cast<int>(EnumResourcePoint::MissionAchievementPoint), .RewardGroup = 1, .SerialID = number};
    };
    // With no points yet even the first step is refused, and this failed try must not spoil the
    // later one.
    EXPECT_FALSE(Does(step(1)));
    Does(request::GS_MISSION_REWARD_REQ{.Mission = {ObjID(EnumCategory::Mission, 31)}});
    EXPECT_TRUE(Does(step(1)));
    // Mission 31 gives enough points for step 1 but not for step 2.
    EXPECT_FALSE(Does(step(2)));
}

}  // namespace
}  // namespace game
