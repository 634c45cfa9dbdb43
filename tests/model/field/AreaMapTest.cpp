/*
 * Checks who owns which cells when the areas around guild buildings overlap. Areas are set in an
 * AreaMap under their object's ID; the map then gives the borders by owner and answers whether a
 * piece of ground overlaps, lies within or collides with an owner's land. Borders are compared as
 * text, which makes both the order of the outlines and the order of their corners part of what is
 * tested.
 */
#include <gtest/gtest.h>

#include "core/Enums.h"
#include "model/field/AreaMap.h"

namespace game {
namespace {

struct Areas : testing::Test {
    AreaMap map;
    static ObjID Object(int number) { return ObjID(EnumCategory::GuildBuilding, 1, number); }
    // Borders as "owner: x,y x,y …", in the order of the map.
    std::string Borders(const std::function<bool(const ObjID&)>& isWanted = [](const ObjID&) { return true; }) const {
        std::string text;
        for (const AreaMap::Outline& outline : map.Outlines(isWanted)) {
            text += (text.empty() ? "" : " | ") + std::to_string(outline.owner) + ":";
            for (const FieldCell& corner : outline.corners) {
                text += " " + std::to_string(corner.x) + "," + std::to_string(corner.y);
            }
        }
        return text;
    }
};

TEST_F(Areas, ReachAroundTheGroundOfTheirObjectUpToTheEdgeOfTheMap) {
    // The position is the low corner of the 3 cells of ground, and the 20 is split between both
    // sides: 100 - 10 = 90, and 3 + 20 = 23 wide. Near the edge the rest is cut off: 2 - 10 gives
    // 0, leaving 2 + 3 + 10 = 15 columns, and rows 1012 to 1023 leave 12.
    EXPECT_EQ(FieldArea::Around({100, 200}, 3, 20), (CellRect{{90, 190}, 23, 23}));
    EXPECT_EQ(FieldArea::Around({2, 1022}, 3, 20), (CellRect{{0, 1012}, 15, 12}));
}

TEST_F(Areas, HaveBordersByOwner) {
    // The last number of an area is its priority, and the lower one keeps the disputed cells.
    // Areas with a false after their cells aren't complete: they overlap others without cutting
    // them. The outline of a hole runs the opposite way round to the outer one.
    const struct {
        const char* name;
        std::vector<FieldArea> areas;
        const char* borders;
    } cases[] = {
        {"neighbours of one guild", {{1, {{0, 0}, 2, 2}}, {1, {{2, 0}, 2, 2}}}, "1: 0,0 0,2 4,2 4,0"},
        {"the first keeps its land",
         {{1, {{0, 0}, 2, 2}, true, true, 1}, {2, {{1, 0}, 2, 2}, true, true, 2}},
         "1: 0,0 0,2 2,2 2,0 | 2: 2,0 2,2 3,2 3,0"},
        {"the second keeps its land",
         {{1, {{0, 0}, 2, 2}, true, true, 2}, {2, {{1, 0}, 2, 2}, true, true, 1}},
         "1: 0,0 0,2 1,2 1,0 | 2: 1,0 1,2 3,2 3,0"},
        {"around a hole",
         {{1, {{0, 0}, 3, 1}}, {1, {{0, 2}, 3, 1}}, {1, {{0, 1}, 1, 1}}, {1, {{2, 1}, 1, 1}}},
         "1: 0,0 0,3 3,3 3,0 | 1: 1,1 2,1 2,2 1,2"},
        {"one that isn't built yet takes no land",
         {{1, {{0, 0}, 2, 2}}, {2, {{1, 0}, 2, 2}, false, true, 0}},
         "2: 1,0 1,2 3,2 3,0 | 1: 0,0 0,2 2,2 2,0"},
        {"corners that only touch", {{1, {{0, 0}, 1, 1}}, {1, {{1, 1}, 1, 1}}}, "1: 0,0 0,1 1,1 1,2 2,2 2,1 1,1 1,0"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The cases share one map and number their objects from 1 again, so areas of the case
        // before would otherwise remain.
        map.Clear();
        int number = 0;
        for (const FieldArea& area : c.areas) map.Set(Object(++number), area);
        EXPECT_EQ(Borders(), c.borders);
    }
    // This goes on with the two touching cells of the last case, so that case has to stay last.
    EXPECT_EQ(Borders([](const ObjID& object) { return object == Object(1); }), "1: 0,0 0,1 1,1 1,0");
    map.Remove(Object(1));
    EXPECT_EQ(Borders(), "1: 1,1 1,2 2,2 2,1");
}

TEST_F(Areas, TellWhoseAPlaceIs) {
    map.Set(Object(1), {.owner = 1, .cells = {{0, 0}, 10, 10}});
    // Columns 8 and 9 are claimed by both guilds. Guild 1 keeps them with its default priority
    // against the 2 here, so guild 2's land begins at column 10.
    map.Set(Object(2), {.owner = 2, .cells = {{8, 0}, 10, 10}, .priority = 2});
    map.Set(Object(3), {.owner = 3, .cells = {{30, 0}, 10, 10}, .complete = false});
    // Ground from column 8 to 10 is therefore own land in two columns and guild 2's in the third.
    // An empty ground has no cell that could fail a check, so it counts as overlapping and
    // covered.
    const struct {
        const char* name;
        CellRect ground;
        FieldArea::Wanted wanted;
        bool overlapsOwn, isCovered;
        std::int64_t other;
    } cases[] = {
        {"own land", {{1, 1}, 3, 3}, FieldArea::Any, true, true, 0},
        {"own up to the border, which another's claim crosses", {{7, 0}, 3, 3}, FieldArea::Any, true, true, 0},
        {"half of it", {{8, 0}, 3, 3}, FieldArea::Any, true, false, 2},
        {"nobody's in part", {{0, 8}, 3, 3}, FieldArea::Any, true, false, 0},
        {"where somebody builds", {{31, 0}, 3, 3}, FieldArea::Any, false, false, 3},
        {"where somebody builds, which doesn't count", {{31, 0}, 3, 3}, FieldArea::Complete, false, false, 0},
        {"no ground at all", {{50, 50}, 0, 0}, FieldArea::Any, true, true, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(map.IsOverlapArea(1, c.ground, c.wanted), c.overlapsOwn);
        EXPECT_EQ(map.IsCoverArea(1, c.ground, c.wanted), c.isCovered);
        EXPECT_EQ(map.GetOverlabOtherAreaID(1, c.ground, c.wanted), c.other);
    }
    // Owner 0 means no guild, and it must not match cells that belong to nobody.
    const CellRect free{{50, 50}, 3, 3};
    EXPECT_FALSE(map.IsOverlapArea(0, free, FieldArea::Any) || map.IsCoverArea(0, free, FieldArea::Any))
        << "who has no guild has no land";
}

}  // namespace
}  // namespace game
