/*
 * Loads a table from text and finds its rows by key; [FIELDNAMES] says which column is which, and
 * a row may end early, as the second one does.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_VIP_INFO.h"

namespace game {

TEST(Table, FindsItsRowsByKey) {
    COMMON_VIP_INFO table;
    EXPECT_TRUE(table.GetTABLE().empty());
    ASSERT_TRUE(
        table.LoadText("[FIELDNAMES]\nKIND\tVIP_LEVEL\tVIP_EXP_POINT\tVIP_DAILY_REWARDS\n"
                       "[TABLE]\n1\t7\t100\t(Item.1001:5)(Resource:20)\n; a comment\n2\t8\n",
                       "vip"));
    ASSERT_EQ(table.GetTABLE().size(), 2u);
    const auto* const row = table.GetTABLE(1);
    ASSERT_TRUE(row);
    EXPECT_EQ(row->VIP_LEVEL, 7);
    ASSERT_EQ(row->VIP_DAILY_REWARDS.size(), 2u);
    // Category, kind and count: Item.1001:5 is five of item 1001.
    EXPECT_EQ(row->VIP_DAILY_REWARDS[0], ObjID(EnumCategory::Item, 1001, 5));
    EXPECT_EQ(table.GetNextTable(1), table.GetTABLE(2));
    // The last row has no next one.
    EXPECT_FALSE(table.GetNextTable(2));
}

}  // namespace game
