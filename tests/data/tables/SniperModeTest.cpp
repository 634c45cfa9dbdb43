/*
 * Checks that an enemy is taken from the level that comes first in the table, here 3, even if a
 * lower one has him too.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_SNIPERMODE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(SniperMode, FindsAnEnemyAtTheFirstLevelOfTheFileThatHasHim) {
    const auto& table = LoadSample<COMMON_SNIPERMODE>(R"(
        [ENEMYTABLE]
        LV  KIND  HP
        3   1     31
        1   1     11
        1   2     12
        3   2     32
    )");
    EXPECT_EQ(table.GetENEMYTABLE(1)->HP, 31);
    // Level 1 has this enemy in an earlier row, but level 3 was opened first.
    EXPECT_EQ(table.GetENEMYTABLE(2)->HP, 32);
    EXPECT_EQ(table.ConvertToMonsterLv(2), 3);
    EXPECT_FALSE(table.GetENEMYTABLE(9));
    EXPECT_EQ(table.ConvertToMonsterLv(9), 0);
}

}  // namespace
}  // namespace game
