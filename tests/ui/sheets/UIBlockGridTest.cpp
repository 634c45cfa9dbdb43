/*
 * Checks the arithmetic that places the cells of a sheet and finds those in view, without any
 * window. A grid gets its direction and the lengths of its cells first, then works out its bounds
 * for a view, and only then is asked for positions. Coordinates are measured from the middle of
 * the view, with y growing upwards.
 */
#include <gtest/gtest.h>

#include "ui/sheets/UIBlockGrid.h"

namespace game {
namespace {

TEST(BlockGrid, LaysCellsInLinesAroundTheMiddleOfTheView) {
    using enum eDirection;
    struct Case {
        const char* name;
        eDirection direction;
        bool inverse;
        BlockSize view;
        Vec2 first, second, third, last;  // the middles of cells 0, 1, 2 and 4
        Vec2 ratioOfThird;
    };
    // Lengths of 0 give standard cells of 100 by 100. Going down in a view 400 high, the first
    // line starts at the edge, 200, so its middle is at 150. In the last case the three lines are
    // 300 high and the view only 100: the whole is centred, its top is at 150 and the first middle
    // at 100. Cell 2 is in the second of three lines, hence 0.5 along the direction.
    const Case cases[] = {
        {"down", TopToBottom, false, {300, 400}, {-50, 150}, {50, 150}, {-50, 50}, {-50, -50}, {0, 0.5f}},
        {"down, from the right", TopToBottom, true, {300, 400}, {50, 150}, {-50, 150}, {50, 50}, {50, -50}, {1, 0.5f}},
        {"up", BottomToTop, false, {300, 400}, {-50, -150}, {50, -150}, {-50, -50}, {-50, 50}, {0, 0.5f}},
        {"right", LeftToRight, false, {400, 300}, {-150, 50}, {-150, -50}, {-50, 50}, {50, 50}, {0.5f, 0}},
        {"right, from below", LeftToRight, true, {400, 300}, {-150, -50}, {-150, 50}, {-50, -50}, {50, -50}, {0.5f, 1}},
        {"left", RightToLeft, false, {400, 300}, {150, 50}, {150, -50}, {50, 50}, {-50, 50}, {0.5f, 0}},
        {"larger than the view",
         TopToBottom,
         false,
         {100, 100},
         {-50, 100},
         {50, 100},
         {-50, 0},
         {-50, -100},
         {0, 0.5f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        UIBlockGrid grid;
        grid.direction = c.direction;
        grid.inverseColumn = c.inverse;
        grid.columnCount = 2;
        grid.RepositionAllValidBlocks(std::vector<float>(5));
        grid.RefreshAllBounds(c.view, grid.StandardPivot());
        EXPECT_EQ(grid.GetBlock(0).center(), c.first);
        EXPECT_EQ(grid.GetBlock(1).center(), c.second);
        EXPECT_EQ(grid.GetBlock(2).center(), c.third);
        EXPECT_EQ(grid.GetBlock(4).center(), c.last);
        EXPECT_EQ(grid.GetBlockPosRatio(2), c.ratioOfThird);
    }
}

TEST(BlockGrid, FindsWhatTheViewTouches) {
    for (const eDirection direction : {eDirection::TopToBottom, eDirection::BottomToTop, eDirection::LeftToRight}) {
        SCOPED_TRACE(static_cast<int>(direction));
        UIBlockGrid grid;
        grid.direction = direction;
        std::vector<float> lengths(1000);
        lengths[500] = 250;
        grid.RepositionAllValidBlocks(lengths);
        grid.RefreshAllBounds({100, 100}, Pivot::Center);
        const Rect cell = grid.GetBlock(500);
        // One unit smaller on each side, because a cell that only touches the edge of the view is
        // found too, as the next check but one shows.
        const Rect inside{cell.x + 1, cell.y + 1, cell.width - 2, cell.height - 2};
        EXPECT_EQ(grid.FindVisibleBlocks(inside), std::vector{500});
        EXPECT_EQ(grid.FindVisibleBlocks(cell), (std::vector{499, 500, 501}));
        grid.AdditiveRateForViewport = {1, 1};  // half a view more on each side
        // The view is 248 long and gains 124 at both ends. That reaches 123 beyond the long cell,
        // past a neighbour of 100 and 23 into the one after it.
        EXPECT_EQ(grid.FindVisibleBlocks(inside), (std::vector{498, 499, 500, 501, 502}));
        EXPECT_TRUE(grid.FindVisibleBlocks({-1e7f, -1e7f, 10, 10}).empty());
    }
}

}  // namespace
}  // namespace game
