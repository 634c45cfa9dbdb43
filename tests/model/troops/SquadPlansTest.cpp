// Tests plans of squads: proposed by the client, changed by the player, or only tried out.
#include <gtest/gtest.h>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/AutoSquads.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadEditData.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/VirtualSquad.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

constexpr std::uint64_t kElite = ObjID::MakeContentID(EnumCategory::Soldier, 4);
constexpr std::uint64_t kVeteran = ObjID::MakeContentID(EnumCategory::Soldier, 3);
constexpr std::uint64_t kRecruit = ObjID::MakeContentID(EnumCategory::Soldier, 1);
const ObjID kBase(EnumCategory::IsleUser, 0, 7);

// Keeps the sums small enough to check by hand: a recruit costs 5 points, a veteran 30 and an
// elite 120. The tables are loaded before a test calls Own, which tells the model through one
// notification what the player has.
struct SquadPlans : testing::Test {
    SquadPlans() {
        LoadSample<COMMON_UNIT_SOLDIER_INFO>(R"(
            [TABLE]
            KIND  Tier  Properties
            1     1     (CC.2034:BASE:5)
            3     3     (CC.2034:BASE:30)
            4     4     (CC.2034:BASE:120)
        )");
        // Hero 2 has 100 points at level 9 as at level 1, so his level moves him up in the order
        // without giving him more units. Hero 1 gains 60 points at level 2. Hero 3 leads aircraft,
        // which no test here owns.
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Properties
            1     1   (CP.2034:BASE:100)
            1     2   (CP.2034:BASE:160)
            2     1   (CP.2034:BASE:100)
            2     9   (CP.2034:BASE:100)
            3     1   (CP.2035:BASE:100)
            [DEFAULT]
            KIND  UnitType
            1     Soldier
            2     Soldier
            3     Aircraft
        )");
        // A squad holds at most two kinds of units.
        LoadSample<COMMON_CONST_INFO>("[CONST]\nSQUAD_UNIT_SLOT_LIMIT 2\n");
        User::Instance().IsleObjID = kBase;
    }
    static answer::INFO_UNIT Units(std::uint64_t unit, int count) {
        return {.ContentID = static_cast<std::int64_t>(unit), .Count = count};
    }
    static ObjID Squad(int hero) { return ObjID(EnumCategory::Squad, 0, hero); }
    static ObjID Hero(int hero) { return ObjID(EnumCategory::Hero, hero); }
    // Only hero 1's squad gets the led units; the others start without any. Hero 2 arrives at
    // level 9, the rest at level 1. Led units aren't part of the reserve, so the two lists add up.
    static void Own(std::vector<answer::INFO_UNIT> led, std::vector<answer::INFO_UNIT> reserve, int heroes = 1) {
        std::vector<answer::INFO_SQUAD> squads;
        for (int i = 1; i <= heroes; ++i) {
            squads.push_back({.GameObjID = Squad(i),
                              .Heroes = {{.HeroID = Hero(i), .LV = i == 2 ? 9 : 1, .SquadID = i}},
                              .Units = i == 1 ? led : std::vector<answer::INFO_UNIT>()});
        }
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = squads, .Units = reserve});
    }
};

// Hero 2 chooses first: 3 veterans cost 90 of his 100 points and 2 recruits the last 10. That
// leaves 2 veterans and 48 recruits, so hero 1 spends 60 points on veterans and 40 on 8 recruits.
TEST_F(SquadPlans, GiveTheBestHeroesTheBestFreeUnits) {
    Own({}, {Units(kVeteran, 5), Units(kRecruit, 50)}, 2);
    const auto squads = Util::MakeAutoSquad({.hostID = kBase, .maxCount = 3});
    ASSERT_EQ(squads.size(), 2u);
    EXPECT_EQ(squads[0].SquadID, Squad(2)) << "of the highest level";
    EXPECT_EQ(squads[0].Units, (std::vector{ObjID(kVeteran, 3), ObjID(kRecruit, 2)}));
    EXPECT_EQ(squads[1].Units, (std::vector{ObjID(kVeteran, 2), ObjID(kRecruit, 8)})) << "what the first has left";
    EXPECT_FALSE(Util::IsSameWithSquad(squads));
    // The order of the deck and its empty places don't count, but a planned squad that the deck
    // lacks does.
    EXPECT_TRUE(Util::IsSameWithDeck(squads, std::vector{Squad(1), ObjID(), Squad(2)}));
    EXPECT_FALSE(Util::IsSameWithDeck(squads, std::vector{Squad(1)}));
}

TEST_F(SquadPlans, LeaveOutWhoLeadsWhatThereIsNotAlsoInTheForgottenLaboratory) {
    Own({Units(kRecruit, 4)}, {Units(kRecruit, 50)}, 3);
    const auto squads = Util::MakeAutoSquad({.hostID = kBase, .maxCount = 2, .forgottenLabStage = 957'101});
    ASSERT_EQ(squads.size(), 2u);
    EXPECT_EQ(squads[0].SquadID, Squad(2));
    EXPECT_EQ(squads[1].SquadID, Squad(1)) << "the third has no aircraft";
    // He has 80 points free, and hero 2 can pay for no more than 20 of the 50 recruits, so the
    // list isn't empty for want of points or units.
    EXPECT_TRUE(squads[1].Units.empty()) << "he goes with what he has";
}

// The elite costs 120 and hero 1 has 100 points. The answer then has no squad at all, rather than
// one that lists the four recruits he leads.
TEST_F(SquadPlans, StayEmptyWhenTheBestUnitsAreTooDear) {
    Own({Units(kRecruit, 4)}, {Units(kElite, 1)});
    EXPECT_TRUE(Util::MakeFillUpSquads(std::vector{Squad(1)}).empty());
}

TEST_F(SquadPlans, ChangeWithinTheHerosPoints) {
    Own({Units(kVeteran, 1)}, {Units(kVeteran, 20), Units(kRecruit, 4)});
    SquadEditData squad(Hero(1));
    EXPECT_EQ(squad.FailedReasons(), SquadEditData::SQUAD_STATE_EQUAL_FIRST);
    // Three veterans cost 90 points and four would cost 120. The number includes the one he
    // already leads; with 21 at hand, the points are the limit and not the units.
    EXPECT_EQ(squad.GetEditableTotalUnitCount(kVeteran), 3);
    EXPECT_TRUE(squad.IsValidForChangeValue(kVeteran, 3));
    EXPECT_FALSE(squad.IsValidForChangeValue(kVeteran, 4));
    // One Add takes as many of a kind as fit: the veterans rise from 1 to 3, and the 10 points
    // left pay for 2 of the 4 recruits.
    squad.Add(kVeteran);
    squad.Add(kRecruit);
    EXPECT_EQ(squad.FailedReasons(), 0u);
    EXPECT_EQ(squad.TotalCC(), 100);
    EXPECT_EQ(squad.Units(), (std::vector{ObjID(kRecruit, 2), ObjID(kVeteran, 3)}));

    Own({Units(kVeteran, 1)}, {Units(kVeteran, 1)});
    // The plan outlives a change of the holdings and is fitted to them by Refresh: 1 led and 1 in
    // reserve leave 2 of the 3 planned veterans.
    squad.Refresh();
    EXPECT_EQ(squad.All().at(kVeteran).SquadCount, 2) << "there are no more";
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = Squad(1), .Heroes = {{.HeroID = Hero(1), .LV = 2, .SquadID = 1}}}}});
    squad.Refresh();
    EXPECT_EQ(squad.MaxCC(), 160) << "he has learned meanwhile";
    // Remove drops the whole kind and not a single unit.
    squad.Remove(kVeteran);
    EXPECT_EQ(squad.Units(), std::vector{ObjID(kRecruit, 2)});
    User::HeroContainer().Modify(Hero(1), [](HeroObj& hero) { hero.HeroState = EnumHeroState::Processing; });
    // The hero's new state shows without another Refresh.
    EXPECT_EQ(squad.FailedReasons(), SquadEditData::HERO_STATE_UNUSUAL) << "he is on a secret operation";
}

TEST_F(SquadPlans, PlayWithCopies) {
    Own({Units(kVeteran, 1)}, {Units(kVeteran, 1), Units(kRecruit, 50)});
    VirtualSquad troop;
    troop.SettingQDTDeck(std::vector{Hero(1), ObjID(kVeteran)});
    troop.SettingQDTDeck({});
    troop.SettingQDTDeck(std::vector{Hero(5).ModValue1(3), ObjID(kElite, 1, 2)});
    EXPECT_TRUE(troop.isValid());
    // The 1 means the first deck, squadDecks[0], and not the empty squadDecks[1]. The led veteran
    // and the one in reserve cost 60 points, and 8 recruits fill up the other 40.
    troop.AutoRegistSquad(1);
    EXPECT_EQ(troop.GetCurrentCP(1), 100);
    EXPECT_EQ(troop.GetCount(kVeteran, 0), 0);
    const auto fight = troop.MakeBattleSquadTroop();
    ASSERT_EQ(fight.size(), 3u);
    EXPECT_EQ(fight[0], (std::vector{Hero(1).ModValues(1, 1), ObjID(kRecruit, 1, 8), ObjID(kVeteran, 1, 2)}));
    EXPECT_TRUE(fight[1].empty());
    EXPECT_EQ(fight[2].size(), 2u) << "as the table says";
    // HasUnit is false here although this squad now fights with ten units; it is true for the
    // third deck, whose elites came with a count.
    EXPECT_FALSE(troop.squadDecks[0].HasUnit());
    EXPECT_TRUE(troop.squadDecks[2].HasUnit());
    EXPECT_EQ(troop.squadDecks[2].GetControlPoint(), 240) << "of two, and not of their hero";
    // Each call takes out one unit, so it needs ten to empty the squad.
    for (int i = 0; i < 2; ++i) troop.UnRegistSquad(1, kVeteran);
    for (int i = 0; i < 8; ++i) troop.UnRegistSquad(1, kRecruit);
    EXPECT_FALSE(troop.isValid()) << "the hero is alone";
    EXPECT_EQ(User::SquadContainer().GetData(Squad(1))->GetTotalCount(), 1) << "his own squad is untouched";
}

}  // namespace
}  // namespace game
