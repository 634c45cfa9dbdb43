/*
 * Checks what packages and reward sets give once they are opened. A set is read by occasion, and
 * packages in it are replaced by their contents, which may hold further packages. The fixture
 * loads the package table, so a test that adds reward sets can refer to those packages. Unknown
 * kinds lead to empty results, not to errors.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using Reward = COMMON_REWARDS_INFO::RewardType;

// These are the ids that the samples should turn into. In a package the first number after the
// kind is dropped, so (Resource.1:1:500) becomes kFood with 500 and (Item.7:1:-1:3) becomes kBox
// with -1 and 3.
const ObjID kFood(EnumCategory::Resource, 1, 500), kBox(EnumCategory::Item, 7, -1, 3), kCore(EnumCategory::Element, 9);

struct Packages : testing::Test {
    COMMON_PACKAGE_INFO& packages = LoadSample<COMMON_PACKAGE_INFO>(R"(
        [TABLE]
        KIND  RewardPreviewType  Properties
        1     0                  (Resource.1:1:500)(Equipment.5:1:1)(Package.2:1:9)(Package.99:1:1)(Item.7:1:-1:3)
        2     1                  (Item.7:1:-1:3)(Element.9)(EquipmentReward.40:1:1)
        3     3                  (EquipmentReward.40:1:1)(Item.40:1:1)(EquipmentReward.40:1:1)
        4     4                  (EquipmentReward.40:1:1)(EquipmentReward.41:1:1)
        5     0                  (Resource.1:1:500)(Package.6:1:1)
        6     0                  (Package.5:1:1)(Package.2:1:1)
    )");
};

TEST_F(Packages, GiveWhatIsInThemAndInThoseInside) {
    // Package 2 is opened in place and only once, in spite of its 9, which puts a box and a core
    // between the food and the last box. Equipment is left out, and the absent package 99 adds
    // nothing.
    EXPECT_EQ(packages.ExtractPackage(1), (std::vector{kFood, kBox, kCore, kBox}));
    EXPECT_TRUE(packages.ExtractPackage(99).empty());
    // The plain conversion opens nothing: packages stay in the list as ids, even the absent one,
    // and equipment is kept.
    EXPECT_EQ(packages.ConvertToObjIDList(1),
              (std::vector{kFood, ObjID(EnumCategory::Equipment, 5, 1), ObjID(EnumCategory::Package, 2, 9),
                           ObjID(EnumCategory::Package, 99, 1), kBox}));
    // Empties the log, so that the count below covers just the message about the loop.
    engine::takeLog();
    EXPECT_EQ(packages.ExtractPackage(5), (std::vector{kFood, kBox, kCore}));  // packages 5 and 6 contain each other
    EXPECT_EQ(engine::takeLog().size(), 1u);
}

TEST_F(Packages, AreFoundByTheEquipmentThatTheyShow) {
    packages.PostLoad();
    packages.PostLoad();  // a second time changes nothing
    std::vector<std::int64_t> kinds;
    for (const auto* const package : packages.GetIncluded_EquipRewardPackages(40)) kinds.push_back(package->KIND);
    // Package 3 holds the equipment twice and is listed twice. Package 2 holds it too but has
    // preview type 1, so it stays out.
    EXPECT_EQ(kinds, (std::vector<std::int64_t>{3, 3, 4}));
    EXPECT_TRUE(packages.GetIncluded_EquipRewardPackages(42).empty());
}

TEST(PackageNotices, StartAtALevel) {
    const auto& packages =
        LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND NoticeObjIDs\n3 (Equipment.5:0:30)(Equipment.5:0:10)");
    const std::uint64_t sword = ObjID::MakeContentID(EnumCategory::Equipment, 5);
    // Two entries name the same equipment, and the one with 30 counts, which is both the first and
    // the higher. Without an entry the answer is the largest int, a level that nobody reaches.
    EXPECT_EQ(packages.GetNoticeLimitLevel(3, sword), 30);
    EXPECT_EQ(packages.GetNoticeLimitLevel(3, sword + 1), 2147483647);
    EXPECT_EQ(packages.GetNoticeLimitLevel(99, sword), 2147483647);
}

TEST_F(Packages, CountAmongRewardsByWhatTheyGive) {
    const auto& rewards = LoadSample<COMMON_REWARDS_INFO>(R"(
        [TABLE]
        KIND  First    Repeat                                                 HeroEXP
        1     (Gem.5)  (Resource.1:500)(Element.9)(Equipment.5)(Package.2:1)  (Gem.6)
    )");
    const ObjID set(EnumCategory::Rewards, 1), item(EnumCategory::Item, 1), gem(EnumCategory::Gem, 5);
    // A set that occurs twice gives its rewards twice, while an id that isn't a reward set gives
    // nothing.
    EXPECT_EQ(rewards.GetRewardByType(std::vector{set, item, set}, Reward::FIRST), (std::vector{gem, gem}));
    // Equipment 5 is dropped and package 2 opened. Element 9 is given both directly and by the
    // package but appears once, behind the box. The gem under HeroEXP must not slip in.
    EXPECT_EQ(rewards.GetRewardByType_UIAble(std::vector{set}, Reward::REPEAT), (std::vector{kFood, kBox, kCore}));
}

TEST(Rewards, AreListedByOccasion) {
    const auto& rewards = LoadSample<COMMON_REWARDS_INFO>(R"(
        [TABLE]
        KIND  First    Repeat   Random   Rating   FixedPoint  Core     CoreBig  UI_KillBonus  Plunder  HeroEXP
        1     (Gem.0)  (Gem.1)  (Gem.2)  (Gem.3)  (Gem.4)     (Gem.5)  (Gem.6)  (Gem.7)       (Gem.8)  (Gem.9)
    )");
    // Each column holds the gem with the number of its type, so two swapped columns would show.
    // HeroEXP is the tenth column, but type 9 doesn't lead to it.
    for (int type = 0; type <= 8; ++type) {
        const List<ObjID> found = rewards.GetRewardByType(1, static_cast<Reward>(type));
        ASSERT_EQ(found.size(), 1u);
        EXPECT_EQ(found[0], ObjID(EnumCategory::Gem, type));
    }
    EXPECT_TRUE(rewards.GetRewardByType(1, static_cast<Reward>(9)).empty());
    EXPECT_TRUE(rewards.GetRewardByType(2, Reward::FIRST).empty());
    EXPECT_TRUE(rewards.GetRewardByType(ObjID(EnumCategory::Item, 1), Reward::FIRST).empty());
}

}  // namespace
}  // namespace game
