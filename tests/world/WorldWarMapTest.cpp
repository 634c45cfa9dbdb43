/*
 * Checks the editor for the world war map: that its saved text can be read back as a table, that
 * it finds mines and regions that collide, and that its cleaner takes away what stands on a
 * border. The collision tests fill the tool's maps of used cells and areas by hand and then ask
 * about a single object, which may itself be in those maps.
 */
#include "debug/LockRegionCleaner.h"
#include "debug/WorldWarMapEditor.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "world/field/FieldFixture.h"

namespace game {
namespace {

// The game reads exactly what the tool writes.
TEST(WorldWarMap, IsWrittenAsTheTableReadsIt) {
    // The sample holds the awkward values: a list with two entries and an empty one, a negative
    // position, and a number too large for 32 bits.
    auto& table = LoadSample<COMMON_WORLD_WAR_FIELD_INFO>(R"(
        [CONST]
        LOCK_REGION_UNIT_SIZE  32
        USER_GAIN_RATE         500
        [MINEPOSITION]
        KIND  MineID    PosX  PosY  Buff
        4     (Mine.2)  10    20    (Buff.5),(Buff.6)
        5     (Mine.1)  30    40    -
        [LOCKREGION]
        KIND  Group  StartPosX  EndPosX  TextMsg
        7     3      -5         60       OPENED
        [MINE]
        KIND  Name  UserPoint
        2     gems  5000000000)");
    WorldWarMap map;
    map.Load(table);
    map.HQPosition.Add({.KIND = 1, .PosX = 100, .PosY = 200});
    map.HQPosition.Add({.KIND = 1, .PosX = 5});  // ignored: there is one already
    const std::string text = map.Save();
    WorldWarMap again;
    ASSERT_TRUE(table.LoadText(text, "saved"));
    again.Load(table);
    // Equal texts show that saving and reading lose nothing between them. The values below also
    // catch what the first reading might have lost.
    EXPECT_EQ(again.Save(), text);
    EXPECT_EQ(again.LOCK_REGION_UNIT_SIZE, 32);
    EXPECT_EQ(again.MinePosition.Find(4)->Buff.size(), 2u);
    EXPECT_EQ(again.LockRegion.Find(7)->StartPosX, -5);
    EXPECT_EQ(again.HQPosition.Find(1)->PosX, 100);
    EXPECT_EQ(again.Mine.Find(2)->UserPoint, 5'000'000'000);
}

struct WorldWarMapEditor : testing::Test, GuiPlace {};

TEST_F(WorldWarMapEditor, RefusesWhatIsInTheWay) {
    auto& tool = (new SceneObject("tool"))->add<WWMapEditorMain>();
    auto& mine = (new SceneObject("mine"))->add<WWMapMine>();
    mine.object().localPosition = {10, 0, 20};
    EXPECT_FALSE(tool.IsCollision(mine));
    tool.UseCells[{11, 21}] = 1;  // the mine itself
    EXPECT_FALSE(tool.IsCollision(mine));
    // A fixed cell is in the way even where the count of used cells covers no more than the mine
    // itself.
    tool.ConstCells[{11, 21}] = true;
    EXPECT_TRUE(tool.IsCollision(mine));
    mine.object().localPosition = {1023, 0, 20};
    EXPECT_TRUE(tool.IsCollision(mine));  // it leaves the map

    auto& region = (new SceneObject("region"))->add<WWMapLockRegion>();
    region.object().localPosition = {50, 0, 50};
    region.object().localScale = {20, 1, 10};
    // The position is the middle and the scale the size: 50 - 20 / 2 = 40 and 50 - 10 / 2 = 45.
    EXPECT_EQ(region.Area(), (CellRect{{40, 45}, 20, 10}));
    // Both corners count here, so 40 to 60 makes 21 cells. The conversion below takes that one off
    // again.
    EXPECT_EQ(MakeRealRect({40, 45}, {60, 55}), (CellRect{{40, 45}, 21, 11}));
    EXPECT_EQ(ConvertRealRectToCellRect({{40, 45}, 21, 11}), region.Area());
    region.KIND = 1;
    // A region's own entry is found by its ID and must not count as a collision.
    tool.UseAreas[region.ID().ContentID()] = region.Area();
    EXPECT_FALSE(tool.IsCollisionArea(region));
    tool.UseAreas[5] = {{60, 45}, 5, 5};  // beside it
    EXPECT_FALSE(tool.IsCollisionArea(region));
    // The region covers x from 40 to 59, so 60 was free and 59 is shared.
    tool.UseAreas[5] = {{59, 45}, 5, 5};
    EXPECT_TRUE(tool.IsCollisionArea(region));
}

TEST_F(WorldWarMapEditor, KeepsBordersOfRegionsFree) {
    auto& cleaner = (new SceneObject("cleaner"))->add<FieldMapEditorLockRegionCleaner>();
    cleaner.MapLength = 1024, cleaner.UnitSize = 16;
    cleaner.AreaSizes = std::vector{2};
    SceneObject &rocks = *new SceneObject("rocks"), &removed = *new SceneObject("removed");
    cleaner.oneTarget = rocks, cleaner.removeTargetParent = removed;
    rocks.add<FieldFixture>();
    // The cell 447 adjoins 448, which is 28 units of 16, and is cleared. 440 lies half a unit from
    // there and stays, as does the middle of the map.
    for (const auto& [x, isRemoved] : {std::pair(512, false), {440, false}, {447, true}}) {
        SCOPED_TRACE(x);
        // Each round starts outside the parent for removed things, so a removal cannot be left
        // over from an earlier one.
        rocks.setParent(nullptr);
        rocks.localPosition = {x, 0, 512};
        cleaner.ExecuteCleanUpOneTarget();
        EXPECT_EQ(rocks.parent() == &removed, isRemoved);
    }
}

}  // namespace
}  // namespace game
