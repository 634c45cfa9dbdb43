// Tests how the server tells the end of battles: of those on screen, and of those that marches fight.
#include "core/SceneChangeManager.h"
#include "events/BattleEvents.h"
#include "events/jobs/BattleJobs.h"
#include "handlers/Heard.h"
#include "handlers/Receive.h"
#include "model/base/FirstContentsContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/troops/DepartureMemory.h"
#include "net/answer/BT_BATTLE.h"
#include "net/answer/GS_BATTLE.h"
#include "net/answer/GS_GLOBALPVP.h"
#include "ui/GameFixture.h"
#include "world/battle/BattleFixture.h"

namespace game {
namespace {
using enum EnumBattle;

// Drops the arena's manager after each test, because the season flag, the match list and the
// battle ID that a test puts into it would otherwise still be there for the next one.
struct BattleResults : BattleFixture {
    ~BattleResults() override { GlobalPvpBattleManager::DestroyInstance(); }
    // Starts a battle of the given kind from a fresh game stage. The check at the end ties the
    // battle on screen to march, so a result sent for march is one the player has watched, and a
    // result for another ID is not.
    void Begin(EnumBattle kind) {
        StandIn::Restart();
        StageManager::ChangeStage<InGame>();
        Pass(1);
        Enter(Data(CombatOf(kind)));
        ASSERT_EQ(BattleManager::Info().FieldWorkID, march);
    }
    static bool IsLeft() {
        Pass(1);
        return !StageManager::IsCurrentStage(StageType::StageBattle);
    }
    // The player is on side 1, so WinSide 1 is his victory and 2 his defeat. The reward and hero 7
    // are filled in both cases; only the winning side, the grade and IsFirstKill depend on won.
    static answer::INFO_FIELD_BATTLE_RESULT Result(const ObjID& march, const ObjID& target, bool won) {
        return {.FieldTaskID = march,
                .WinSide = won ? 1 : 2,
                .TeamSide = 1,
                .FirstContents = answer::INFO_FIRST_CONTENT{.ContentID = static_cast<std::int64_t>(target.ContentID()),
                                                            .Grade = won},
                .FirstReward = {ObjID(EnumCategory::Resource, 5, 10)},
                .Squads = {{.Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 7)}}}, {}},
                .IsFirstKill = won};
    }
};

struct BattleEntries : GameFixture, peer::SampleBattle {};

TEST_F(BattleEntries, UncoverTheScreenWhenThereIsNoBattle) {
    Receive(answer::BT_BATTLE_ENTER_NFY{.EnterData = peer::EnterData(Data(CombatOf(BATTLE_MONSTER)))});
    engine::step();
    EXPECT_TRUE(SceneChangeManager::IsFadeScreenOpen());
    engine::pass(6, 0.05);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle)) << "its map is unknown";
    EXPECT_FALSE(SceneChangeManager::IsFadeScreenOpen());
}

TEST_F(BattleResults, OfMarchesAreToldWithTheirFirstKill) {
    const ObjID wolf(EnumCategory::Monster, 5), other(EnumCategory::FieldTask, 0, 100);
    const Heard<BATTLE_FINISH_RESULT_SQUAD> told;
    // No battle is on screen here, so the result is told as an event. The defeat carries a reward
    // too, yet it must not queue a first kill.
    Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Result(other, wolf, false)});
    ASSERT_TRUE(told.event);
    EXPECT_FALSE(told.event->bWin);
    EXPECT_FALSE(SubSequentJobManager::Waiting<SubSequentJob_FirstKill>());
    Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Result(other, wolf, true)});
    EXPECT_EQ(told.event->FieldTaskID, other);
    EXPECT_TRUE(told.event->bWin);
    const auto* const kill = SubSequentJobManager::Waiting<SubSequentJob_FirstKill>();
    ASSERT_TRUE(kill);
    EXPECT_EQ(kill->targetOID, wolf);
    EXPECT_EQ(kill->list_Rewards.size(), 1u);
    EXPECT_TRUE(User::FirstContentsContainer().DidFirstKill(wolf));
}

TEST_F(BattleResults, OfFirstKillsAreToldOnce) {
    const answer::GS_BATTLE_FINISH_NFY victory{.BattleResult = Result(march, ObjID(EnumCategory::Monster, 5), true)};
    Receive(victory);
    Receive(victory);  // after a lost connection
    EXPECT_EQ(SubSequentJobManager::AllWaiting<SubSequentJob_FirstKill>().size(), 1u);
}

TEST_F(BattleResults, OfTheLaboratoryTeachWhoToSendAgain) {
    const ObjID stage(EnumCategory::ForgottenLab, 3001);
    // The defeat has to come first: it must leave no squad stored for the stage, which could not
    // be seen once a victory had stored one.
    for (const bool won : {false, true}) {
        SCOPED_TRACE(won);
        // Drops the growth guide that the lost round queued, or the won round would find it still
        // waiting.
        SubSequentJobManager::Reset();
        Begin(BATTLE_FORGOTTON_LAB);
        const Heard<BATTLE_FINISH_RESULT_SQUAD> told;
        Receive(answer::GS_BATTLE_FINISH_NFY{.BattleResult = Result(march, stage, won)});
        EXPECT_FALSE(told.event) << "he has seen it himself";
        EXPECT_EQ(SubSequentJobManager::Waiting<SubSequentJob_GrowthGuide>() != nullptr, !won);
        const auto heroes = SquadAutoRegist::Get(EnumCategory::ForgottenLab, stage.KIND());
        // Hero 7 of the first squad takes the first slot and the list is filled up with zeros to
        // eight slots. A defeat stores nothing at all.
        EXPECT_EQ(heroes, won ? (std::vector<std::int32_t>{7, 0, 0, 0, 0, 0, 0, 0}) : std::vector<std::int32_t>());
        EXPECT_TRUE(IsLeft());
    }
}

TEST_F(BattleResults, OfTheArenaChangeWhoCanBeFought) {
    auto& arena = GlobalPvpBattleManager::Instance();
    arena.seasonActive = true;
    Receive(answer::GS_GLOBALPVP_MATCH_REFRESH_NFY{
        .MatchList = {{.BaseInfo = answer::INFO_PVP_USER{.ServerID = 1, .UserID = 2}},
                      {.BaseInfo = answer::INFO_PVP_USER{.ServerID = 1, .UserID = 3}}}});
    // Ends a battle against the given opponent. The attacker's new points are 100 times the
    // opponent's ID, so a win over user 2 must leave the player with 200.
    const auto end = [](const ObjID& work, std::int64_t opponent, int winSide) {
        Receive(answer::GS_GLOBALPVP_BATTLE_RESULT_NFY{
            .FieldTaskID = work,
            .WinSide = winSide,
            .AttackerPVPUser = answer::INFO_PVP_USER{.WinningPoint = 100 * opponent},
            .DefenderPVPUser = answer::INFO_PVP_USER{.UserID = opponent, .WinningPoint = 5, .PVP_Rank = 40}});
    };
    Begin(BATTLE_GLOBAL_PVP);
    end(ObjID(EnumCategory::FieldTask, 0, 100), 2, 1);
    EXPECT_FALSE(arena.matches.CheckInvisibleUser(2)) << "that was another battle";
    // Set by hand so that the check for an empty ID below shows that the result clears it. The
    // second battle runs without it.
    arena.battleFieldTaskID = march;
    end(march, 2, 1);
    EXPECT_TRUE(arena.matches.CheckInvisibleUser(2));
    EXPECT_EQ(arena.me.user.winningPoint, 200);
    EXPECT_TRUE(arena.battleFieldTaskID.IsEmpty());
    EXPECT_TRUE(IsLeft());

    Begin(BATTLE_GLOBAL_PVP);
    end(march, 3, 2);
    // A lost fight keeps opponent 3 in the list, but counts one retry and remembers rank 40 from
    // the defender's record.
    EXPECT_FALSE(arena.matches.CheckInvisibleUser(3));
    EXPECT_EQ(arena.matches.GetRetryCount(3), 1);
    EXPECT_EQ(arena.matches.GetDefeatUserRanking(3), 40);
    EXPECT_TRUE(SubSequentJobManager::Waiting<SubSequentJob_GrowthGuide>());
}

}  // namespace
}  // namespace game
