/*
 * Checks lookups in the season pass, season reward and battle pass tables. Season passes are
 * searched by mission and by package, rewards by item and count, and big tiers by following
 * BigReward from one tier to another. What can't be found gives null or false.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_PASS_BATTLE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(SeasonPasses, AreFoundByMissionAndPackage) {
    const auto& passes = LoadSample<COMMON_PASS_SEASON_INFO>(R"(
        [TABLE]
        Season  KIND  MissionKIND  RewardGold
        9       1     70           1
        8       1     71           2
        8       2     72           3
        9       2     71           4
        [SEASONINFO]
        SEASON  PurchaseKIND  PlusPurchaseKIND
        8       500           501
        9       502           500
        10      503           -
    )");
    // Season 9 comes first in the table, so all its missions are searched first.
    ASSERT_TRUE(passes.SearchToMissioKIND(71));
    // Mission 71 is in both seasons, with 2 gold in season 8 and 4 in season 9.
    EXPECT_EQ(passes.SearchToMissioKIND(71)->RewardGold, 4);
    EXPECT_EQ(passes.SearchToMissioKIND(72)->RewardGold, 3);
    EXPECT_FALSE(passes.SearchToMissioKIND(73));
    // Either purchase column makes a package count: 501 is in the second, 502 in the first.
    EXPECT_TRUE(passes.isSeasonPasspackage(501));
    EXPECT_TRUE(passes.isSeasonPasspackage(502));
    EXPECT_FALSE(passes.isSeasonPasspackage(504));
    EXPECT_FALSE(passes.isSeasonPasspackage(0)) << "season 10 has only one package";
}

TEST(SeasonPasses, KnowTheirRewards) {
    const auto& tiers = LoadSample<COMMON_PASS_SEASON_REWARD_INFO>(R"(
        [TIER]
        KIND  PassTier  Reward      PremiumRewards
        9     1         (Item.1:5)  (Item.2:1)(Item.3:1)
    )");
    EXPECT_TRUE(tiers.isSeasonPassPackageTypeItem(ObjID(EnumCategory::Item, 1, 5)));
    EXPECT_TRUE(tiers.isSeasonPassPackageTypeItem(ObjID(EnumCategory::Item, 3, 1)));
    // Item.1 is a reward with count 5, so a count of 6 doesn't match.
    EXPECT_FALSE(tiers.isSeasonPassPackageTypeItem(ObjID(EnumCategory::Item, 1, 6)));
}

TEST(BattlePasses, KnowTheirBigTiers) {
    const auto& passes = LoadSample<COMMON_PASS_BATTLE_INFO>(R"(
        [SCHEDULE]
        KIND  PurchaseKIND
        1     500
        3     501
        [TIER]
        KIND  PassTier  BigReward
        1     1         3
        1     2         3
        1     3         0
        2     1         1
        3     1         0
        3     2         1
    )");
    struct Case {
        const char* name;
        int pass, tier;
        bool isBig;
    };
    // BigReward holds the number of a tier in the same pass. In pass 1, tiers 1 and 2 name 3,
    // while tier 3 names 0, which has no row. Pass 2 names its own tier 1 but is not in SCHEDULE.
    const Case cases[] = {
        {"named by others", 1, 3, true}, {"named by none", 1, 2, false}, {"named, but missing", 1, 0, false},
        {"not on sale", 2, 1, false},    {"another pass", 3, 1, true},   {"no pass", 4, 1, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const auto* const found = passes.FindBigRewardTable(c.pass, c.tier);
        // Comparing pointers shows that the row found is the tier that is named, not the one
        // naming it.
        EXPECT_EQ(found, c.isBig ? passes.GetTIER(c.pass, c.tier) : nullptr);
    }
    // Tier 1 of this pass has BigReward 3, which leads to the row of tier 3.
    EXPECT_EQ(passes.FindFirstBigRewardTable(1), passes.GetTIER(1, 3));
    EXPECT_FALSE(passes.FindFirstBigRewardTable(3));  // its first tier names no big reward
    EXPECT_FALSE(passes.FindFirstBigRewardTable(4));
}

}  // namespace
}  // namespace game
