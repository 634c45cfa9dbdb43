/*
 * Checks how answers about squads, units and buildings change the account. Several modes have no
 * message of their own here: their records arrive in the description of a building, which Build
 * wraps in an asset update, and the matching container has to be filled from it. The tests then
 * ask the containers behind User, the events caught by Heard or the waiting jobs. Where jobs are
 * checked, the job manager is reset before and after.
 */
#include <gtest/gtest.h>

#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "events/PlayEvents.h"
#include "events/jobs/RewardJobs.h"
#include "handlers/Heard.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/troops/AutoSquads.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_SQUAD.h"
#include "net/answer/GS_UNIT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Sends a building of level 1 under the id that belongs to its kind. Building the same kind again
// therefore updates it instead of adding another.
template <class Description>
void Build(eBuildingKind kind, const Description& description) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Buildings = {{.BuildingID = BuildingContainer::IDOf(kind), .LV = 1, .Description = ToBytes(description)}}});
}

TEST(SquadAnswer, BringsUnitsAlongAndTellsOnce) {
    const Heard<SQUAD_UPDATE> told;
    const ObjID squad(EnumCategory::Squad, 0, 5);
    const auto soldier = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Soldier, 1));
    // The squad has 4 soldiers of its own and the answer brings a unit record of 6. Both numbers
    // are stored as sent, so the 4 are neither added to the 6 nor taken from them.
    Receive(
        answer::GS_SQUAD_REGISTER_ACK{.Squads = {{.GameObjID = squad, .Units = {{.ContentID = soldier, .Count = 4}}}},
                                      .Units = {{.ContentID = soldier, .Count = 6}}});
    EXPECT_EQ(told.event->squadIDs, std::vector{squad});
    EXPECT_EQ(User::SquadContainer().GetData(squad)->GetTotalCount(), 4);
    EXPECT_EQ(User::UnitContainer().GetCount(EnumCategory::Soldier), 6);
}

TEST(SquadAnswer, EndsTheWaitingAlsoWhenItRefuses) {
    // A time here means that a request is still waiting; a default DateTime means that none is.
    Util::AutoSquadsAsked = RealTimer::UtcNow();
    const IPACKET_ERROR error{.code = static_cast<std::int32_t>(proto::Error::E_USER_NOT_FOUND)};
    OnRecvHandle::Find(ePACKET_ID::GS_SQUAD_AUTO_ACK)(nullptr, &error);
    EXPECT_EQ(Util::AutoSquadsAsked, DateTime()) << "else the next request complains of this one";
}

TEST(SecretOperation, KeepsItsHeroesUntilItsRewardIsTaken) {
    const ObjID hero(EnumCategory::Hero, 7), mission(EnumCategory::UnitMission, 3, 1);
    Build(eBuildingKind::OPERATIONCENTER, answer::INFO_BUILDING_DESC_OPERATIONCENTER{});
    // Looks the building up anew at each call, so the checks after an answer never rest on an
    // object fetched before it.
    const auto center = [] {
        return std::dynamic_pointer_cast<const OperationBuildingObj>(
            User::BuildingContainer().FindBuilding(eBuildingKind::OPERATIONCENTER));
    };
    Receive(answer::GS_UNIT_MISSION_ACK{
        .KIND = 3, .UnitMissions = {{.MissionObjID = mission, .KIND = 3, .State = 2, .Units = {hero}}}});
    EXPECT_TRUE(center()->CheckInOperationByHero(7));
    EXPECT_TRUE(User::UnitMissionContainer().CheckOperationCenterState(EnumMissionState::MissionCompleted));
    EXPECT_TRUE(User::UnitMissionContainer().CanReceiveReward(3));

    SubSequentJobManager::Reset();
    const ObjID gold(EnumCategory::Resource, 5, 10);
    // The answer names the mission but not its heroes, so the handler has to collect them for the
    // job before it forgets the mission. The same gold comes twice and must be listed once.
    Receive(answer::GS_UNIT_MISSION_REWARD_ACK{.MissionObjID = mission, .Rewards = {gold, gold}});
    EXPECT_FALSE(center()->CheckInOperationByHero(7));
    EXPECT_FALSE(User::UnitMissionContainer().GetUnitMissionByKind(3));
    const auto* const job = SubSequentJobManager::Waiting<SubSequentJob_SecretOperationReward>();
    ASSERT_TRUE(job);
    EXPECT_EQ(job->listReward, std::vector{gold});
    EXPECT_EQ(job->listJoinUnit, std::vector{hero});
    SubSequentJobManager::Reset();
}

TEST(SuppressionStages, EarnStars) {
    LoadSample<COMMON_EXPLOREBATTLE_INFO>(R"(
        [STAGE]
        KIND  Type         Chapter  Stage
        1     Suppression  1        1
        2     Suppression  1        2
        3     Suppression  2        1
        [CLEARPOINTREWARD]
        KIND  Point
        1     4
        2     5
        3     6
    )");
    using Stages = std::vector<answer::INFO_SUPPRESSION_CLEAR>;
    const ObjID hero(EnumCategory::Hero, 7);
    const auto clear = [](const Stages& stages) {
        Build(eBuildingKind::OPERATIONCENTER_EXPLORE,
              answer::INFO_BUILDING_DESC_OPERATIONCENTER_EXPLORE{.SuppressionRecords = stages, .ClearPointSteps = {1}});
    };
    clear({{.KIND = 1, .ClearGrade = 3, .HeroList = {hero}}});
    const Heard<DATA_BASE_INFO_SUPPRESSION_CLEAR> cleared;
    // The whole list is sent again with stage 2 added. Stage 1 comes without heroes this time, yet
    // those stored before must be kept, and the event must name only the new stage.
    clear({{.KIND = 2, .ClearGrade = 2}, {.KIND = 1, .ClearGrade = 3}});
    EXPECT_EQ(cleared.event->Kind, 2) << "the other one was cleared before";
    const auto& stages = User::SuppressionContainer();
    EXPECT_EQ(stages.GetData(1)->HeroList, std::vector{hero});
    // Chapter 1 has two stages with grades 3 and 2, so 5 of 6 points. It counts as cleared without
    // full points, and stage 3, the first of chapter 2, is next.
    EXPECT_EQ(stages.GetChapterClearGrade(EnumExploreBattleType::Suppression, 1), 5);
    EXPECT_EQ(stages.GetChapterMaxGrade(EnumExploreBattleType::Suppression, 1), 6);
    EXPECT_TRUE(stages.IsClearChater(EnumExploreBattleType::Suppression, 1));
    EXPECT_EQ(stages.GetCurrentProgressStage(), 3);
    // With 5 points, step 1 is finished because ClearPointSteps lists it as taken, step 2 needs
    // just 5 and can be collected, and step 3 needs 6 and is still open.
    EXPECT_EQ(stages.GetPointRewardState(1), RewardStateType::RewardFinished);
    EXPECT_EQ(stages.GetPointRewardState(2), RewardStateType::RewardComplete);
    EXPECT_EQ(stages.GetPointRewardState(3), RewardStateType::RewardProcessing);
}

TEST(BattleModes, FollowTheirBuildings) {
    const ObjID target(EnumCategory::GlobalSniperManager, 1, 100);
    // Group 1 has two units but only one user in TargetID, so the second target gets user 0. Group
    // 2 has no units and adds no target.
    Build(eBuildingKind::SNIPERMODE,
          answer::INFO_BUILDING_DESC_SNIPERMODE{
              .ComboCnt = 4,
              .SniperModes = {{.GroupKIND = 1, .Units = {target, target}, .TargetID = {9}}, {.GroupKIND = 2}}});
    const auto targets = User::SniperModeContainer().GetAllTargets();
    ASSERT_EQ(targets.size(), 2u);
    EXPECT_EQ(targets[0].userID, 9);
    EXPECT_EQ(targets[1].userID, 0);
    // The building runs one mode at a time, so the record of kind 4 must replace that of kind 3
    // instead of joining it.
    for (const int kind : {3, 4}) {
        Build(eBuildingKind::MACHINEGUNMODE, answer::INFO_BUILDING_DESC_NANOMODE{.KIND = kind, .State = true});
    }
    EXPECT_FALSE(User::MachineGunModeContainer().GetData(3));
    EXPECT_TRUE(User::MachineGunModeContainer().GetData(4)->State);
}

}  // namespace
}  // namespace game
