/*
 * Checks the records that a battle keeps of its units, squads and waiting players. The registry is
 * one shared instance, so the fixture empties it before and after each test. Add enters a unit
 * both as a record and as alive, two entries that part ways once the unit dies, and the tests read
 * the counts, queues and sums that follow. Where time matters, a test steps the engine by hand.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "engine/Frame.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {
namespace {
using enum TeamSide;

struct BattleRegistry : testing::Test {
    BattleContainer& units = BattleContainer::Instance();
    const ObjID team{ObjID::MakeContentID(EnumCategory::Team, TEAM_SIDE_ATTACKER, 0, 0)};
    const ObjID me{EnumCategory::User, 0, 7}, friendly{EnumCategory::User, 0, 8};
    const ObjID first{EnumCategory::Squad, 1, 1}, second{EnumCategory::Squad, 1, 2};
    const ObjID hero{EnumCategory::Hero, 5, 3};

    BattleRegistry() { units.Reset(); }
    ~BattleRegistry() override {
        units.Reset();
        BattleManager::Info() = {};
    }
    // PushUnit keeps the record, PushAliveUnit the entry that RemoveUnit takes away, so a test
    // that looks at both needs both calls.
    ObjID Add(const ObjID& player, const ObjID& squad, const ObjID& unit) {
        units.PushUnit({.PlayerID = player, .TeamID = team, .SquadID = squad, .UnitID = unit});
        units.PushAliveUnit(TEAM_SIDE_ATTACKER, player, squad, unit);
        return unit;
    }
};

TEST_F(BattleRegistry, AreCountedWhileTheyLive) {
    const ObjID a = Add(me, first, ObjID(EnumCategory::Soldier, 1, 10));
    const ObjID b = Add(me, first, ObjID(EnumCategory::Soldier, 1, 11));
    const ObjID c = Add(friendly, second, ObjID(EnumCategory::Vehicle, 1, 12));
    Add(me, first, hero);  // counts only in explore battles
    // Four units were added, but c belongs to another player and squad and the hero doesn't count,
    // which leaves a and b.
    EXPECT_EQ(units.GetLiveUnitCount(TEAM_SIDE_ATTACKER, 7, first), 2);
    EXPECT_EQ(units.GetLiveUnitIDs(TEAM_SIDE_ATTACKER), (std::vector{a, b, c}));
    EXPECT_EQ(units.GetLivePlayerFirstSquadID(TEAM_SIDE_ATTACKER, me), first);
    // The result isn't the number left on the whole side: it reaches 0 with b although c still
    // lives.
    EXPECT_EQ(units.RemoveUnit(a), 1);
    EXPECT_EQ(units.RemoveUnit(a), 1) << "already gone";
    EXPECT_EQ(units.RemoveUnit(b), 0);
    EXPECT_EQ(units.GetPlayerAliveList(TEAM_SIDE_ATTACKER), std::vector<std::uint64_t>{8});
    EXPECT_TRUE(units.FindUnitData(a)) << "its record stays";
    EXPECT_EQ(units.GetLivePlayerFirstSquadID(TEAM_SIDE_ATTACKER, me), ObjID());
}

TEST_F(BattleRegistry, LetTheNextPlayerOntoTheField) {
    units.EnqueueWaitingPlayer(TEAM_SIDE_ATTACKER, 8);
    units.EnqueueWaitingPlayer(TEAM_SIDE_ATTACKER, 7);
    Add(me, first, hero);
    EXPECT_EQ(units.PeekWaitingPlayer(TEAM_SIDE_ATTACKER), 8U) << "it isn't his turn yet";
    // Only the arrival of the player at the head moves the queue on. 7 came too early, so he is
    // next now although he already has a unit.
    Add(friendly, second, hero.ModDatabaseID(4));
    EXPECT_EQ(units.PeekWaitingPlayer(TEAM_SIDE_ATTACKER), 7U);
    EXPECT_EQ(units.WaitingPlayerCount(TEAM_SIDE_DEFENDER), 0);
}

TEST_F(BattleRegistry, NumberTheirSquadsAsTheyCome) {
    units.SetSquadHealthInfo(TEAM_SIDE_ATTACKER, me, second, {800, 1000});  // this alone gives the squad no number
    EXPECT_EQ(units.FindSquadIndex(TEAM_SIDE_ATTACKER, second), -1);
    EXPECT_EQ(units.TryAddSquadIndex(TEAM_SIDE_ATTACKER, first), 0);
    EXPECT_EQ(units.TryAddSquadIndex(TEAM_SIDE_ATTACKER, second), 1);
    EXPECT_EQ(units.TryAddSquadIndex(TEAM_SIDE_ATTACKER, first), 0);
    EXPECT_EQ(units.GetSquadIDList(TEAM_SIDE_ATTACKER), (std::vector{first, second}));
}

TEST_F(BattleRegistry, SumTheirHealth) {
    units.SetSquadHealthInfo(TEAM_SIDE_ATTACKER, me, first, {800, 1000});
    // Replaces the 800 instead of adding to it, so the team has 1 + 0 of 1000 + 1000.
    units.SetSquadHealthInfo(TEAM_SIDE_ATTACKER, me, first, {1, 1000});
    units.SetSquadHealthInfo(TEAM_SIDE_ATTACKER, friendly, second, {0, 1000});
    EXPECT_EQ(units.GetTeamHealthInfo(TEAM_SIDE_ATTACKER), (BattleGauge{1, 2000}));
    EXPECT_EQ(units.GetPlayerHealthInfo(TEAM_SIDE_ATTACKER, 7), (BattleGauge{1, 1000}));
    // 1 of 2000 is 0.05 percent, which is raised to 1.
    EXPECT_EQ(units.GetTeamHealthPercent(TEAM_SIDE_ATTACKER), 1) << "never 0 while somebody lives";
    EXPECT_EQ(units.GetTeamHealthPercent(TEAM_SIDE_DEFENDER), 0);
}

TEST_F(BattleRegistry, ShowPointsOnceTheirNoticeHasPlayed) {
    BattleUnitData unit;
    EXPECT_EQ(unit.GetSkillPointRatio(), 0);
    unit.SkillInfo.emplace();
    EXPECT_EQ(unit.GetSkillPointRatio(), 1) << "a skill that costs nothing";
    unit.SkillInfo->SkillPointMax = 100;
    unit.SkillInfo->CurSkillPoint = 60;
    unit.SkillInfo->EnqueReserveLP(10);
    unit.SkillInfo->EnqueReserveLP(20);
    // Points whose notice is still to come are held back: 60 - 10 - 20 = 30 of 100. After 11
    // seconds the reserves have lapsed and the full 60 count.
    EXPECT_FLOAT_EQ(unit.GetSkillPointRatio(), 0.3f);
    engine::step(11);
    EXPECT_FLOAT_EQ(unit.GetSkillPointRatio(), 0.6f) << "nobody showed it";
}

TEST_F(BattleRegistry, CoolDown) {
    const ObjID unit = Add(me, first, hero);
    units.SetCooltime(unit, 9, 1500);
    // The cooltime is set in milliseconds, the step is in seconds: 750 of 1500 are left.
    engine::step(0.75);
    ASSERT_TRUE(units.GetCooltime(unit, 9));
    EXPECT_FLOAT_EQ(units.GetCooltime(unit, 9)->RemainedRate(), 0.5f);
    engine::step(1);
    // An expired entry stays and reads as 0 with an empty text; setting a cooltime of 0 removes
    // it.
    EXPECT_EQ(units.GetCooltime(unit, 9)->RemainedRate(), 0);
    EXPECT_EQ(units.GetCooltime(unit, 9)->RemainedTime(), "");
    units.SetCooltime(unit, 9, 0);
    EXPECT_FALSE(units.GetCooltime(unit, 9));
}

}  // namespace
}  // namespace game
