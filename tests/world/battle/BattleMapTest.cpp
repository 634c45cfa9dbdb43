/*
 * Tests the pieces of a battle map: grids that keep a distance, a collision or a bit for a cell,
 * the clearing of laid-out pawn objects, a mesh whose cells are coloured singly, and the shader
 * swap that fades obstacles. The grids are checked as plain values, while the removal and the fade
 * need time to pass before their results show.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "world/battle/BattleMap.h"
#include "world/battle/BattleObstacle.h"
#include "world/battle/GridMesh.h"

namespace game {
namespace {
using namespace BattleMap;

TEST(BattleMaps, KnowTheirCells) {
    EXPECT_EQ(Coords::FromPositionToCoords({-0.5f, 3, 2.9f}), (Coords{-1, 2}));
    PassableInfo ways(2, 3, 10);
    ways.SetDistance({1, 2}, 4);
    ways.SetDistance({2, 0}, 4);  // beyond the edge
    EXPECT_TRUE(ways.IsSet({1, 2}));
    EXPECT_EQ(ways.GetDistance({2, 0}), 10);
    // Cells are numbered row by row: {1, 2} in a grid 2 wide is 2 * 2 + 1 = 5.
    EXPECT_EQ(ways.GetDistance(5), 4);
    EXPECT_EQ(ways.ToJson().Write(), R"({"Displacements":[[10,10],[10,10],[10,4]]})");

    CollisionInfo things(2, 2);
    // A pop without a push must not count below zero, or the push after it would leave the cell
    // free.
    things.PopCollision({0, 0});
    EXPECT_TRUE(things.PushCollision({0, 0}));
    EXPECT_TRUE(things.IsCollision({0, 0}));
    EXPECT_FALSE(things.IsCollision({1, 0}));
    EXPECT_TRUE(things.IsCollision({-1, 0}));

    BitDisposition bits(3, 3);
    bits.SetValue({0, 0}, true);
    bits.SetValue({2, 2}, true);
    // Nine cells need two bytes, lowest bit first: {2, 2} is bit 8, the first of the second byte.
    const std::vector<std::uint8_t> bytes{1, 1};
    EXPECT_EQ(bits.ToBytes(), bytes);
    EXPECT_TRUE(BitDisposition(3, 3, bytes).GetValue({2, 2}));
}

TEST(BattleMaps, LoseWhatTheirDesignersLaidOut) {
    EXPECT_FALSE(RemoveLogicalPawnObjects());
    SceneObject& root = *new SceneObject("root");
    root.tag = "PawnObjectRoot";
    new SceneObject("team", &root);
    EXPECT_TRUE(RemoveLogicalPawnObjects());
    step();
    EXPECT_TRUE(root.children().empty());
}

TEST(BattleMaps, ColourSingleCells) {
    auto& mesh = (new SceneObject("mesh"))->add<GridMesh>();
    mesh.Init(10, 20, 4, 3);
    const Color red{1, 0, 0, 1};
    mesh.RefreshColor(11, 21, red);
    mesh.RefreshColor(14, 21, red);  // outside
    // A cell has six colours of its own: (11, 21) is column 1, row 1 from the corner (10, 20), so
    // cell 1 * 4 + 1 = 5 and colours 30 to 35.
    for (std::size_t i = 0; i < mesh.colors.size(); ++i) EXPECT_EQ(mesh.colors[i] == red, 30 <= i && i < 36) << i;
    EXPECT_FLOAT_EQ(castRay({{13.9f, 5, 22.9f}, {0, -1, 0}}).distance, 5);
    EXPECT_FALSE(castRay({{14.1f, 5, 22.9f}, {0, -1, 0}}));
}

TEST(BattleObstacles, FadeByTheirShaders) {
    SceneObject& rock = *new SceneObject("rock");
    auto& materials = rock.add<Renderer>().materials;
    materials = {{.shader = "Env/Rock"}, {.shader = "Env/Lamp_Glow"}};
    auto& obstacle = rock.add<BattleObstacleComponent>();
    obstacle.Fade(true);
    EXPECT_EQ(materials[0].shader, "Hidden/Env/Rock(Fade)");
    EXPECT_EQ(materials[1].shader, "Env/Lamp_Glow(Fade)");
    obstacle.Fade(false);
    pass(0.5);
    obstacle.Fade(true);  // fades again before it was fully back
    pass(1);
    EXPECT_EQ(materials[0].shader, "Hidden/Env/Rock(Fade)");
    obstacle.Fade(false);
    pass(1.1);
    EXPECT_EQ(materials[0].shader, "Env/Rock");
    EXPECT_EQ(materials[1].shader, "Env/Lamp_Glow");
}

}  // namespace
}  // namespace game
