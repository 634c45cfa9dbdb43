/*
 * Writes small maps to bytes, reads them back and checks what a cell allows and which rocks belong
 * to a sector. Cells and decoration are separate data; the rocks test reads the cells first, since
 * their size and sector length say where the sectors lie. Cut-off copies of both kinds of data
 * must be refused and leave nothing usable behind.
 */
#include <gtest/gtest.h>

#include "model/field/FieldMapData.h"

namespace game {
namespace {

// 40 by 30 cells in sectors of 10 make 4 by 3 sectors. The second flag sits on the very last cell,
// so a map read with a wrong size or offset would show.
std::string SampleCells() {
    FieldMapData map(40, 30, 10);
    map.SetCellFlag({5, 6}, FMCell::Obstacle);
    map.SetCellFlag({39, 29}, FMCell::NoDeploy);
    return map.ToCellData();
}

TEST(FieldMap, KnowsWhereNobodyMayBuild) {
    FieldMapData map;
    ASSERT_TRUE(map.ReadCellData(SampleCells()));
    const struct {
        FieldCell cell;
        bool isFree, isObstacle, isNoDeploy;
    } cases[] = {{{0, 0}, true, false, false},
                 {{5, 6}, false, true, false},
                 {{39, 29}, false, false, true},
                 {{40, 0}, false, true, true},
                 {{-1, 5}, false, true, true}};
    for (const auto& c : cases) {
        const FMCell cell = map.GetFMCell(c.cell);
        EXPECT_TRUE(cell.IsFree() == c.isFree && cell.IsObstacle() == c.isObstacle && cell.IsNoDeploy() == c.isNoDeploy)
            << c.cell.x << " " << c.cell.y;
    }
    // The rectangle reaches past the map, and just its part inside, from {38, 28} to {39, 29}, can
    // be flagged. One flagged cell is enough for a true answer: a width of 3 from column 36
    // touches column 38, a width of 2 doesn't.
    map.SetCellDeployFlag({{38, 28}, 5, 5}, true);
    EXPECT_TRUE(map.GetCellDeployFlag({{36, 27}, 3, 2}));
    EXPECT_FALSE(map.GetCellDeployFlag({{36, 27}, 2, 2}));
}

TEST(FieldMap, PutsLargeRocksIntoAllSectorsThatTheyTouch) {
    FieldMapData map;
    ASSERT_TRUE(map.ReadCellData(SampleCells()));
    // The cliff at 10.4 with a size of 8 crosses the sector line at 10, so it is listed on both
    // sides. The stone at the same place, sized 7 by 7, is listed in its own sector alone.
    const FieldMapData::Groups groups = {
        {"rocks",
         {{"cliff", {{10.4f, 0, 15}}}, {"pier", {{42, 0, 5}}}, {"stone", {{10.4f, 0, 15}, {-3, 0, 5}, {90, 0, 0}}}}}};
    const std::string bytes =
        FieldMapData::ToDecoData(groups, {{"cliff", {8, 1}}, {"pier", {8, 1}}, {"stone", {7, 7}}});
    ASSERT_TRUE(map.ReadDecoData(bytes));
    const auto namesIn = [&](FieldCell sector) {
        std::string names;
        for (const auto& fixture : map.FixturesIn(sector)) names += map.AssetOf(fixture) + " ";
        return names;
    };
    EXPECT_EQ(namesIn({1, 1}), "cliff stone ");
    EXPECT_EQ(namesIn({0, 1}), "cliff ");
    EXPECT_EQ(namesIn({0, 0}), "stone ") << "just beyond the edge";
    EXPECT_EQ(namesIn({3, 0}), "pier ") << "which reaches onto the map";
    EXPECT_EQ(namesIn({9, 0}), "");  // beyond the map
    // Reading the groups returns every rock, including the stone at 90 that lies off the map.
    const auto read = FieldMapData::ReadGroups(bytes);
    EXPECT_TRUE(read && *read == groups);
}

TEST(FieldMap, UsesNothingOfADamagedFile) {
    const std::string cells = SampleCells();
    const std::string deco = FieldMapData::ToDecoData({{"rocks", {{"stone", {{1, 0, 1}}}}}}, {});
    for (std::size_t length = 0; length < 16 + 40 * 30; length += 7) {
        FieldMapData map(3, 3, 1);
        ASSERT_FALSE(map.ReadCellData(cells.substr(0, length))) << length;
        // A new map has free cells, so an obstacle here shows that the failed read dropped the old
        // map too.
        EXPECT_TRUE(map.GetFMCell({0, 0}).IsObstacle());
    }
    for (std::size_t length = 0; length < deco.size(); ++length) {
        FieldMapData map(9, 9, 3);
        ASSERT_FALSE(map.ReadDecoData(deco.substr(0, length))) << length;
        EXPECT_TRUE(map.FixturesIn({0, 0}).empty());
    }
}

}  // namespace
}  // namespace game
