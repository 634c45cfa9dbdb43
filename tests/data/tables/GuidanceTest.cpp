/*
 * These tables help the player along: guides that jump to a building, requirements for a capacity,
 * product guides and remarks about monsters. Most questions are answered by the first row that
 * fits, so the order of rows matters and is checked here. Requirements need PostLoad before they
 * can be looked up. Every test frees its table at the end, after the last use of its rows.
 */
#include <gtest/gtest.h>

#include "core/Enums.h"
#include "data/tables/CLIENT_MISSION_GUIDE.h"
#include "data/tables/CLIENT_MONSTER_HUNTING_DIALOGUE.h"
#include "data/tables/CLIENT_PRODUCT_GUIDE_INFO.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(MissionGuides, JumpToWorkThatIsAlreadyRunning) {
    auto& table = LoadSample<CLIENT_MISSION_GUIDE>(R"(
        [TABLE]
        KIND  Index  TimeTaskJump
        1     3      (Building.5),(Accelerator.7)
        1     2      (Building.6),(Accelerator.5),(Item.1)
        1     1      (Building.7),(Accelerator.5),(Item.1)
        2     1      -
        2     2      (Building.7)
    )");
    // The three ids come in the order of TimeTaskJump: where to jump, what speeds the work up, and
    // the work itself. This one accepts only the row for building 7.
    const auto confirm = [](const ObjID& target, const ObjID& acceleration, const ObjID& work) {
        return target.KIND() == 7 && acceleration.KIND() == 5 && work.KIND() == 1;
    };
    // The row for building 5 names no work and is passed over even though everything is accepted.
    // The next row in the table wins, with Index 2, so steps aren't sorted by Index.
    EXPECT_EQ(table.ConfirmCheckGuideJump(1, [](auto&...) { return true; }), ObjID(EnumCategory::Building, 6));
    EXPECT_EQ(table.ConfirmCheckGuideJump(1, confirm), ObjID(EnumCategory::Building, 7));
    // Neither row of guide 2 has all three ids: one is empty and the other has only a target.
    EXPECT_TRUE(table.ConfirmCheckGuideJump(2, confirm).IsEmpty());
    EXPECT_EQ(table.GetJumpTaskAccelerationType(1), EnumAcceleration::Upgrade) << "the first step with any work";
    EXPECT_EQ(table.GetJumpTaskAccelerationType(2), EnumAcceleration::None) << "it names no work";
    EXPECT_EQ(table.GetJumpTaskAccelerationType(3), EnumAcceleration::None);
    table.Free();
}

TEST(Requirements, AreFoundByCapacityAndLevel) {
    auto& table = LoadSample<CLIENT_REQUIREMENT_CONDITIONS_INFO>(R"(
        [TABLE]
        KIND  BuffContentID  LV
        1     BaseDamage     2
        2     BaseDamage     2
        3     BaseDamage     1
        4     -              1
    )");
    EXPECT_TRUE(table.PostLoad());
    // The second run mustn't enter the rows twice, which the size below would show.
    EXPECT_TRUE(table.PostLoad()) << "again";
    const ObjID damage(EnumBuffCategory::BaseDamage, 0);
    const auto levels = table.GetCollectLookupTABLE(damage);
    // Level 2 stands twice, and its first row, 1, is kept. Row 3 for level 1 comes after the
    // repetition and is still taken in. Row 4 has no capacity to be found by.
    ASSERT_EQ(levels.size(), 2u) << "the rows behind a repeated level count";
    EXPECT_EQ(levels[0]->KIND, 1);
    EXPECT_EQ(table.GetLookupTABLE(damage, 1)->KIND, 3);
    EXPECT_FALSE(table.GetLookupTABLE(damage, 3));
    // The whole id is the key: the same capacity with 1 in place of 0 is another one.
    EXPECT_TRUE(table.GetCollectLookupTABLE(ObjID(EnumBuffCategory::BaseDamage, 1)).empty());
    table.Free();
}

TEST(ProductGuides, NeedAKind) {
    auto& table = LoadSample<CLIENT_PRODUCT_GUIDE_INFO>("[TABLE]\nKIND UI_Kind\n0 5\n9 5\n8 6\n7 5");
    const auto guides = table.GetTABLEsByUI_Kind(5);
    // Three rows have UI_Kind 5, but the one with KIND 0 is left out of this lookup. The others
    // keep their order, 9 before 7, and GetTABLE still finds row 0.
    ASSERT_EQ(guides.size(), 2u);
    EXPECT_EQ(guides[0]->KIND, 9);
    EXPECT_TRUE(table.GetTABLE(0));
    table.Free();
}

TEST(MonsterHunting, IsTalkedAboutByLevelGapAndResult) {
    auto& table = LoadSample<CLIENT_MONSTER_HUNTING_DIALOGUE>(R"(
        [TABLE]
        KIND  LevelGapMin  LevelGapMax  Result
        1     -500         0            2
        2     0            500          -1
        [DATA]
        KIND  Index  TextKey
        1     1      STRONG
        2     1      WEAK
    )");
    // A gap of 0 fits both rows, and the first one answers. At -101 there is no text any more
    // although LevelGapMin is -500, so that column isn't simply compared with the gap as it is
    // passed in.
    const std::pair<int, const char*> starts[] = {{-101, ""}, {-100, "STRONG"}, {0, "STRONG"}, {100, "WEAK"}};
    for (const auto& [gap, key] : starts) EXPECT_EQ(table.GetBattleStartText(gap), key) << gap;
    // A Result of -1 in the table is no match for a result of -1; both it and the unlisted 0 give
    // an empty text.
    const std::pair<int, const char*> results[] = {{-1, ""}, {0, ""}, {2, "STRONG"}};
    for (const auto& [result, key] : results) EXPECT_EQ(table.GetBattleResultText(result), key) << result;
    table.Free();
}

}  // namespace
}  // namespace game
