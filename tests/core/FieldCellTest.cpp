/*
 * Checks cells and rectangles on a map whose coordinates run from 0 to 1023. A rectangle is a
 * corner cell with a width and a height.
 */
#include <gtest/gtest.h>

#include "core/FieldCell.h"

namespace {
using namespace game;

TEST(FieldCell, StaysOnTheMap) {
    EXPECT_TRUE((FieldCell{1023, 0}.IsOnMap()));
    EXPECT_FALSE((FieldCell{1024, 0}.IsOnMap()) || (FieldCell{0, -1}.IsOnMap()));
    EXPECT_EQ((FieldCell{-5, 2000}.Clipped()), (FieldCell{0, 1023}));
}

TEST(CellRect, HoldsAndOverlapsItsCellsOnly) {
    // Covers x from 10 to 14 and y from 20 to 22; the cells at 15 and 23 are outside.
    const CellRect rect{{10, 20}, 5, 3};
    EXPECT_TRUE(rect.Holds({14, 22}));
    EXPECT_FALSE(rect.Holds({15, 20}) || rect.Holds({10, 23}) || rect.Holds({9, 20}));
    struct Case {
        const char* name;
        CellRect other;
        bool overlaps;
    };
    const Case cases[] = {
        {"a shared corner cell", {{14, 22}, 9, 9}, true},
        {"beside it", {{15, 20}, 5, 3}, false},
        {"above it", {{10, 23}, 5, 3}, false},
        {"around it", {{0, 0}, 99, 99}, true},
        {"empty inside", {{12, 21}, 0, 0}, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(rect.Overlaps(c.other), c.overlaps);
        EXPECT_EQ(c.other.Overlaps(rect), c.overlaps);
    }
}

TEST(CellRect, EndsAtTheMapsEdges) {
    // Grown by 2 on each side, it starts at (-1, 1019) and is 6 by 6; one column and one row fall
    // off the map, which leaves 5 by 5.
    EXPECT_EQ((CellRect{{1, 1021}, 2, 2}.Grown(2).Clipped()), (CellRect{{0, 1019}, 5, 5}));
    EXPECT_TRUE((CellRect{{1030, 5}, 4, 4}.Clipped().IsEmpty()));
}

}  // namespace
