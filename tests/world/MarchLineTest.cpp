/*
 * Checks the geometry of a march's line and the way it fades. The first test asks the bare path
 * for points and directions; the others use a renderer on an object of its own, which first gets a
 * path and then answers where rows of a troop stand, or is faded in and out while time passes.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "world/effects/BezierOutlineRenderer.h"
#include "world/effects/BezierPathRenderer.h"

namespace game {
namespace {

void ExpectNear(Vec3 found, Vec3 wanted) {
    EXPECT_LT(length(found - wanted), 0.001f) << found.x << ' ' << found.y << ' ' << found.z;
}

TEST(BezierPath, RoundsItsCornersButNotTheEndsOfAnOpenWay) {
    const std::vector<Vec3> corners{{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    const Vec3 right{1, 0, 0}, up{0, 0, 1}, between = normalize(right + up);
    // Parts are measured along the unrounded corners, 20 in all, so 0.25 gives x = 5. The curve
    // runs from (8, 0, 0) to (10, 0, 2) with the corner as its control point: its middle is at x =
    // 8/4 + 10/2 + 10/4 = 9.5 and z = 2/4 = 0.5. Parts below 0 or above 1 give the ends.
    const struct {
        const char* name;
        float part;
        Vec3 position, direction;
    } cases[] = {
        {"start", -1, {0, 0, 0}, right},
        {"straight", 0.25f, {5, 0, 0}, right},
        {"middle of the curve", 0.5f, {9.5f, 0, 0.5f}, between},
        {"end", 2, {10, 0, 10}, up},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const PathPoint found = BezierPath(corners, 2).At(c.part);
        ExpectNear(found.position, c.position);
        ExpectNear(found.direction, c.direction);
    }
    const BezierPath loop(corners, 2, true);
    EXPECT_FLOAT_EQ(loop.Length(), 20 + std::sqrt(200.0f));
    EXPECT_GT(loop.At(0).position.z, 0.1f);  // a loop cuts this corner, too
    ExpectNear(loop.Rounded(2).front(), loop.Rounded(2).back());
    EXPECT_EQ(BezierPath({{1, 2, 3}}, 1).At(0.5f).position, Vec3(0));
}

struct MarchLine : testing::Test {
    BezierPathRenderer& line = (new SceneObject("line"))->add<BezierPathRenderer>();
    float Alpha() const { return std::get<Vec4>(line.Line->properties.at("_LineColor")).w; }
};

TEST_F(MarchLine, TellsWhereRowsStandAlsoBeyondItsEnds) {
    const Vec2 path[] = {{0, 0}, {10.2f, 0}};
    // The gaps of 0.1 at both ends leave 10 of 10.2. A row then stands at x = 0.1 + 10 * part +
    // target + offset, for example 0.1 + 5 - 1 = 4.1, and neither end cuts this off.
    EXPECT_NEAR(line.GenerateLines(path, 0.1f, 0.1f), 10, 0.001f);
    const struct {
        float part, target, offset, x;
    } cases[] = {{0, 0, 0, 0.1f}, {0.5f, 0, -1, 4.1f}, {0, 0, -2, -1.9f}, {1, -3, 0, 7.1f}, {1, 0, 2, 12.1f}};
    for (const auto& c : cases) {
        ExpectNear(line.GetTargetData(c.part, 0, c.target, c.offset).position, {c.x, 0, 0});
    }
    ExpectNear(line.GetTargetData(0.5f, Vec3{2, 0, 1}).position, {6.1f, 0.02f, -2});  // to the right
    // A way shorter than its gap leaves no line, and its places are all zero.
    const Vec2 near[] = {{0, 0}, {0.05f, 0}};
    EXPECT_EQ(line.GenerateLines(near, 0.1f, 0), 0);
    EXPECT_EQ(line.GetTargetData(0.5f, 0, 0, 0).position, Vec3(0));
}

TEST_F(MarchLine, FadesInAndOut) {
    line.SetLineTypes(BezierPathRenderer::LineColor::Enemy, BezierPathRenderer::LineType::Single, 1);
    EXPECT_EQ(Alpha(), 0);
    line.FadeIn();
    pass(0.15, 0.01);
    EXPECT_NEAR(Alpha(), 0.5f, 0.1f);
    line.FadeOut(false);
    pass(0.4);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_FALSE(line.Line->enabled());
    line.FadeIn();
    pass(0.4);
    EXPECT_EQ(Alpha(), 1);
    // FadeOut(true) destroys the renderer, unlike FadeOut(false), which switches its line off. The
    // Ref can tell this, the fixture's plain reference can't.
    const Ref<BezierPathRenderer> gone = line;
    line.FadeOut(true);
    pass(0.4);
    EXPECT_FALSE(gone);
}

}  // namespace
}  // namespace game
