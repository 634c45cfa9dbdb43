/*
 * Checks how the hero utilities judge heroes that the server has sent: who is the best by level,
 * whether the experience points suffice for another level, what that level brings, and why a hero
 * can't be used or put into a deck. The fixture fills a small hero table, and the tests push
 * heroes, squads and timed tasks through one asset update message. The Util functions then answer
 * from the state that the message left in User, so the order of Receive, Give and the expectations
 * matters.
 */
#include <gtest/gtest.h>

#include "data/shown/BuffText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroUse.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct HeroGrowth : testing::Test {
    // Kind 1 ends at level 5 and kind 2 goes on to 6. At level 5 both have an EXPMAX of 300, so
    // just one of them can still rise.
    HeroGrowth() {
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  EXPMAX  Properties
            1     4   100     (CP.2034:BASE:100)
            1     5   300     (CP.2034:BASE:100)
            2     5   300     (CP.2034:BASE:100)
            2     6   900     (CP.2034:BASE:100)
            [DEFAULT]
            KIND  UnitType
            1     Soldier
            2     Soldier
        )");
    }
    // The kind also serves as the number, so the same kind gives the same hero in later messages.
    static ObjID Hero(int kind) { return ObjID(EnumCategory::Hero, kind, kind); }
    static void Receive(std::vector<answer::INFO_HERO> heroes, std::vector<answer::INFO_SQUAD> squads = {},
                        std::vector<answer::INFO_TIMEDTASK> tasks = {}) {
        // The qualification is needed, since the member function of the same name hides the free
        // one.
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Squads = std::move(squads), .Heroes = std::move(heroes), .TimedTask = std::move(tasks)});
    }
};

TEST_F(HeroGrowth, LooksAtTheHighestWhoCanStillRise) {
    // Both are at level 5. Hero 1 lacks the full 300 and hero 2 lacks 300 - 100 = 200, which
    // decides the tie when all are looked at.
    Receive({{.HeroID = Hero(1), .LV = 5}, {.HeroID = Hero(2), .LV = 5, .EXP = 100}});
    EXPECT_EQ(Util::GetBestLvHeroObj(Util::BestHero::OfAll)->MyObjID, Hero(1)) << "who lacks more";
    EXPECT_EQ(Util::GetBestLvHeroObj(Util::BestHero::WhoCanRise)->MyObjID, Hero(2));
    // 199 is one point short of the 200 that hero 2 lacks; exactly 200 is enough.
    Give(EnumResourcePoint::CommanderOfficerExpPoint, 199);
    EXPECT_FALSE(Util::CanBestLvHeroLevelUp());
    Give(EnumResourcePoint::CommanderOfficerExpPoint, 200);
    EXPECT_TRUE(Util::CanBestLvHeroLevelUp());
    EXPECT_TRUE(Util::CanLevelUpHero(Hero(2)));
    EXPECT_FALSE(Util::CanLevelUpHero(Hero(1))) << "at his last level";
    EXPECT_FALSE(Util::CanBestLvHeroLevelUp(3)) << "without a castle";
}

TEST_F(HeroGrowth, TellsWhatAnotherLevelBrings) {
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV  Properties
        1     4   (CP.2034:BASE:100),(MaxLife:ADD:50),(Defense:ADD:5),(BaseDamage:ADD:5)
        1     5   (CP.2034:BASE:130),(MaxLife:ADD:50),(Defense:ADD:9),(BaseDamage:ADD:9)
        [GRADE]
        KIND  GradeLV  GradePiece  Properties
        1     1        0           (MaxLife:ADD:1),(Defense:ADD:1),(BaseDamage:MUL:1)
    )");
    // Between the levels 4 and 5 CP grows by 130 - 100 = 30 and MaxLife stays at 50, so the latter
    // has no text. Defense and BaseDamage both go from 5 to 9, but the grade row adds to the first
    // and multiplies the second, and only the first is expected to have a text.
    Receive({{.HeroID = Hero(1), .LV = 5, .AwakenLV = 1}});
    const HeroObj& hero = *User::HeroContainer().GetData(Hero(1));
    EXPECT_NE(Util::GetLevelUpStatValueText(hero, 4, 5, EnumBuffCategory::Defense), "");
    EXPECT_EQ(Util::GetLevelUpStatValueText(hero, 4, 5, EnumBuffCategory::BaseDamage), "");
    EXPECT_EQ(Util::GetLevelUpStatValueText(hero, 4, 5, EnumBuffCategory::CP), Util::BattleStatValueToString(30));
    EXPECT_EQ(Util::GetLevelUpStatValueText(hero, 4, 5, EnumBuffCategory::MaxLife), "");
    // There is no row for level 6, so there is nothing to compare with.
    EXPECT_EQ(Util::GetLevelUpStatValueText(hero, 4, 6, EnumBuffCategory::CP), "");
}

TEST_F(HeroGrowth, TellsWhyAHeroCantBeUsed) {
    const ObjID home(1, 7);
    User::Instance().IsleObjID = home;
    const auto wounded = static_cast<std::int32_t>(EnumHeroState::Wounded);
    // Hero 1 is wounded, belongs to a squad whose host is home, and has a repair task. Hero 2 has
    // no squad, no task and the default state.
    Receive({{.HeroID = Hero(1), .LV = 5, .OperationState = wounded, .SquadID = 8}, {.HeroID = Hero(2), .LV = 5}},
            {{.GameObjID = ObjID(EnumCategory::Squad, 0, 8), .HostID = home}},
            {{.TaskUID = 3,
              .GameObjID = Hero(1),
              .EndTime = 99'999'999'999'999,
              .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair)}});
    using namespace EnumHeroUseStateFlag;
    // The host asked for differs from home, where squad 8 is, so the flags combine two reasons.
    // HostID still tells the real host.
    const auto use = Util::MakeUserHeroUseState(
        {.HeroID = Hero(1), .IsCheckHeroState = true, .IsCheckFieldTask = true, .CheckHostID = ObjID(1, 2)});
    EXPECT_EQ(use.Flag, HeroState_Wounded | Host_Other);
    EXPECT_TRUE(use.TimedTaskEndTime) << "he is in hospital";
    EXPECT_EQ(use.HostID, home);
    EXPECT_EQ(Util::MakeUserHeroUseState({.HeroID = Hero(2), .IsCheckFieldTask = true}).Flag, HeroState_Dead);
    EXPECT_TRUE(Util::MakeUserHeroUseState({.HeroID = Hero(2), .IsCheckHeroState = true}).IsEmpty());
    // Hero 3 was never received, which is a reason in itself even when no check is requested.
    EXPECT_FALSE(Util::MakeUserHeroUseState({.HeroID = Hero(3)}).IsEmpty());

    // This reference is used again after the next Receive, so the test relies on the container
    // updating a known hero in place.
    const HeroObj& hero = *User::HeroContainer().GetData(Hero(1));
    EXPECT_FALSE(Util::CanRegistToDeck(hero, {.host = home}));
    EXPECT_TRUE(Util::CanRegistToDeck(hero, {.isVirtual = true}));
    // The hero comes without a state and is no longer wounded. No squads are sent, and the squad
    // from the first message still gives him his host.
    Receive({{.HeroID = Hero(1), .LV = 5, .SquadID = 8}});
    EXPECT_TRUE(Util::CanRegistToDeck(hero, {.host = home}));
    // Squad 8 was sent without units.
    EXPECT_FALSE(Util::CanRegistToDeck(hero, {.host = home, .needsUnits = true}));
    EXPECT_FALSE(Util::CanRegistToDeck(hero, {.host = ObjID(1, 2)}));
}

}  // namespace
}  // namespace game
