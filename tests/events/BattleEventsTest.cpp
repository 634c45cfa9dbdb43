/*
 * Packs a battle result into bytes as a server would send it, reads it back as a
 * BATTLE_FINISHI_RESULT and checks the outcome, the merged rewards and the data of its hero.
 */
#include <gtest/gtest.h>

#include "events/BattleEvents.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_FIELD.h"

namespace game {
namespace {

TEST(BattleResult, AddsUpRewardsAndKnowsEachHero) {
    constexpr auto kGold = EnumCategory::Resource;
    const ObjID hero(EnumCategory::Hero, 7);
    const auto bytes = ToBytes(answer::INFO_FIELD_BATTLE_RESULT{
        .WinSide = 2,
        .TeamSide = 2,
        .FirstReward = {ObjID(kGold, 5, 50), ObjID(EnumCategory::Item, 1, 1)},
        .RepeatReward = {ObjID(kGold, 5, 100), ObjID()},
        .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 3),
                    .Heroes = {{.HeroID = hero, .LV = 12}},
                    .Units = {{.ContentID = 1006, .Count = 40}, {.ContentID = 1007, .Count = 2}},
                    .LineNum = 1}}});
    // Root gives an untyped pointer, so the cast must name the very record that was packed above.
    const BATTLE_FINISHI_RESULT result(*static_cast<const proto::INFO_FIELD_BATTLE_RESULT*>(Root(bytes)), 1, 2);
    EXPECT_TRUE(result.bWin);
    // The same gold appears in both lists and is added up, 50 + 100 = 150. The empty ObjID is left
    // out.
    EXPECT_EQ(result.MergeRewards(), (std::vector{ObjID(kGold, 5, 150), ObjID(EnumCategory::Item, 1, 1)}));
    ASSERT_EQ(result.HeroResultData.size(), 1u);
    EXPECT_EQ(result.HeroResultData[0].id, hero);
    EXPECT_EQ(result.HeroResultData[0].Level, 12);
    // The squad's two kinds of units are listed with its hero.
    EXPECT_EQ(result.HeroResultData[0].unitList.size(), 2u);
}

}  // namespace
}  // namespace game
