#include <gtest/gtest.h>

#include "world/field/FieldBattleGrid.h"

namespace game {
namespace {

TEST(FieldBattleGrid, IsMarkedAllAround) {
    auto& grid = (new SceneObject("grid"))->add<FieldBattleGrid>();
    EXPECT_TRUE(grid.GetMark(0, 0));
    grid.SetGridSize(10);
    EXPECT_FALSE(grid.GetMark(9, 9));
    EXPECT_TRUE(grid.GetMark(10, 0));
    EXPECT_TRUE(grid.GetMark(-1, 3));
    grid.ResetMark(true);
    grid.SetMark(3, 4, false);
    grid.SetMark(3, 14, false);
    EXPECT_FALSE(grid.GetMark(3, 4));
    EXPECT_TRUE(grid.GetMark(4, 3));
}

}  // namespace
}  // namespace game
