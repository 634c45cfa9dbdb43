/*
 * Loads a small building table from text and checks that the export for one kind gives its full
 * levels in ascending order, leaving out the steps between them.
 */
#include <gtest/gtest.h>

#include "data/rows/BuildingLevels.h"

namespace game {

TEST(BuildingLevels, StandInOrderWithoutTheStepsBetween) {
    auto& table = COMMON_BUILDING_INFO::Instance();
    ASSERT_TRUE(
        table.LoadText("[FIELDNAMES]\nKIND\tLevel\tSubLevel\n"
                       "[CONST]\n"
                       "[DEFAULT]\n"
                       "[TABLE]\n1\t3\t0\n1\t1\t0\n1\t2\t1\n1\t1\t1\n2\t2\t0\n",
                       "buildings"));
    // Kind 1 has levels 3 and 1 with SubLevel 0, in that order, so the result must be sorted.
    // Level 2 exists only with SubLevel 1 and does not appear.
    std::vector<std::int64_t> levels;
    for (const auto* row : ObjIDAnalyzer::ExportQDTBuildingsPerLevel(eBuildingKind(1))) levels.push_back(row->Level);
    EXPECT_EQ(levels, (std::vector<std::int64_t>{1, 3}));
    // A kind without rows gives an empty list.
    EXPECT_TRUE(ObjIDAnalyzer::ExportQDTBuildingsPerLevel(eBuildingKind(9)).empty());
    // The table is a shared instance, so its rows would otherwise remain for tests that run later
    // in the same process.
    table.Free();
}

}  // namespace game
