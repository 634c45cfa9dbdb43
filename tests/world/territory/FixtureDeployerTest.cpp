/*
 * Checks which cells a deployer covers: the chosen area widened by the pad, without the inside of
 * the area before it.
 */
#include <gtest/gtest.h>

#include "world/territory/FixtureDeployer.h"

namespace game {
namespace {

TEST(FixtureDeployer, StrewsOverTheRingBetweenTwoAreas) {
    FixtureDeployer tool;
    EXPECT_FALSE(tool.GetDeployArea());
    tool.deployAtAreas = {{{10, 10}, 4, 4}, {{6, 6}, 12, 12}};
    tool.deployAtAreaPad = 1;
    EXPECT_EQ(tool.GetDeployArea()->include, (CellRect{{9, 9}, 6, 6}));
    EXPECT_TRUE(tool.GetDeployArea()->exclude.IsEmpty());
    // Area 1 grows from 12 to 14 cells a side, while area 0 shrinks from 4 to 2 as the hole.
    tool.deployAtAreaIdx = 1;
    EXPECT_EQ(tool.GetDeployArea()->include, (CellRect{{5, 5}, 14, 14}));
    EXPECT_EQ(tool.GetDeployArea()->exclude, (CellRect{{11, 11}, 2, 2}));
    tool.deployAtAreaIdx = 2;
    EXPECT_FALSE(tool.GetDeployArea());
}

}  // namespace
}  // namespace game
