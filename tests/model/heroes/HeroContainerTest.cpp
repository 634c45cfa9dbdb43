/*
 * Checks how a hero's state follows from the server's messages and the tables: command points,
 * grades, the search by squad or equipment, imprisonment and the lock on raising levels. Messages
 * go through the normal handler into the player's own container, and the tests read it back there.
 * A later message about the same hero replaces what the earlier one said.
 */
#include <gtest/gtest.h>

#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/Requirements.h"
#include "net/answer/INFO_HERO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

const ObjID kHero(EnumCategory::Hero, 3, 1);

struct OwnHeroes : testing::Test {
    OwnHeroes() {
        LoadSample<COMMON_HERO_GRADE_INFO>("[CONST]\nMAX_PIECE_COUNT 2\n");
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Properties
            3     5   (CP.2034:BASE:100),(CP.2034:ADD:7)
            [DEFAULT]
            KIND  UnitType
            3     Soldier
            [GRADE]
            KIND  GradeLV  GradePiece  Properties
            3     1        2           (CP.2034:MUL:2500)
            3     2        0           -
        )");
    }
    // Gives every hero the same id, so a second call updates him instead of adding another. The
    // name hides the free function, hence game:: in the call.
    static void Receive(answer::INFO_HERO hero) {
        hero.HeroID = kHero;
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Heroes = {std::move(hero)}});
    }
    HeroContainer& heroes = User::HeroContainer();
};

TEST_F(OwnHeroes, LeadAsManyAsTheirPointsAllow) {
    Receive({.LV = 5, .AwakenLV = 1, .AwakenPiece = 2});
    const auto hero = heroes.GetData(kHero);
    EXPECT_EQ(hero->GetUnitClass(), EnumCategory::Bionic);
    EXPECT_EQ(hero->GetBaseCommanderPoint(), 100);
    // MUL counts in ten-thousandths and applies to the base alone: 100 + 100 * 2500 / 10000 = 125,
    // then the ADD of 7 gives 132. Grade 2 has no properties, which leaves 107.
    EXPECT_EQ(hero->GetMaxCommandPoint(), 132) << "125 by his grade, and 7 of his level";
    Receive({.LV = 5, .AwakenLV = 2});
    EXPECT_EQ(hero->GetMaxCommandPoint(), 107);
}

TEST_F(OwnHeroes, RiseByPiecesAndThenByGrades) {
    Receive({.LV = 5, .AwakenLV = 1, .AwakenPiece = 2});
    EXPECT_EQ(heroes.GetData(kHero)->GetNextQDTGRADE()->GradeLV, 2);
    Receive({.LV = 5, .AwakenLV = 2});
    EXPECT_EQ(heroes.GetData(kHero)->GetNextQDTGRADE(), nullptr);
    // One step back from grade 2 without pieces is grade 1 with its full 2 pieces.
    EXPECT_EQ(Util::GetHeroGrade(3, {2, 0}, true), (Util::HeroStep{1, 2}));
    EXPECT_TRUE(Util::VerifyRequirement(ObjID(EnumCategory::Awaken, 0, 2), kHero));
    EXPECT_FALSE(Util::VerifyRequirement(ObjID(EnumCategory::Awaken, 0, 3), kHero));
    // No hero of kind 4 has been received, so even level 1 isn't met.
    EXPECT_FALSE(Util::VerifyRequirement(ObjID(EnumCategory::Hero, 0, 1), ObjID(EnumCategory::Hero, 4)));
}

TEST_F(OwnHeroes, AreFoundByWhatTheyHaveNow) {
    const auto squad = [](int id) { return ObjID(EnumCategory::Squad, 0, id); };
    const ObjID gun(EnumCategory::Equipment, 1, 1);
    Receive({.LV = 5, .SquadID = 1, .Equipments = {gun}});
    EXPECT_EQ(heroes.GetEquipmentOwnerHero(gun), kHero);
    // The second message names another squad and no equipment. The searches must forget the old
    // squad and the gun's owner too, or they would lead to a hero who no longer has them.
    Receive({.LV = 5, .SquadID = 2});
    EXPECT_EQ(heroes.GetHeroBySquadID(squad(2))->MyObjID, kHero);
    EXPECT_FALSE(heroes.GetHeroBySquadID(squad(1)));
    EXPECT_TRUE(heroes.GetEquipmentOwnerHero(gun).IsEmpty());
    EXPECT_TRUE(heroes.FindHeroByKind(3));
}

TEST_F(OwnHeroes, AreImprisonedByWhoeverHoldsThem) {
    // A warder with user id 0 means that nobody holds the hero, even though the description is
    // there.
    Receive({.LV = 5, .Description = ToBytes(answer::INFO_HERO_PRISONER{.UserInfo = answer::INFO_USER{.UserID = 0}})});
    EXPECT_FALSE(heroes.HasImprisonedHero());
    Receive({.LV = 5,
             .Description =
                 ToBytes(answer::INFO_HERO_PRISONER{.UserInfo = answer::INFO_USER{.UserID = 8, .Name = "Eve"}})});
    EXPECT_TRUE(heroes.HasImprisonedHero());
    EXPECT_EQ(heroes.GetData(kHero)->Warder.Name, "Eve");
}

TEST_F(OwnHeroes, AreRaisedOneAtATime) {
    GameTimer::Instance().Set(0);
    heroes.HeroLevelUpLockOn();
    // The lock lasts through the 5000th millisecond and is gone one later.
    GameTimer::Instance().Set(5'000);
    EXPECT_TRUE(heroes.IsHeroLevelUpLock());
    GameTimer::Instance().Set(5'001);
    EXPECT_FALSE(heroes.IsHeroLevelUpLock());
}

}  // namespace
}  // namespace game
