/*
 * Checks the vector geometry and the keyboard measurements with inputs whose answers can be worked
 * out by hand. Points and directions are compared by distance through ExpectNear, while exact
 * comparisons are kept for values that must come out exactly, such as the zero for a degenerate
 * angle. Many cases are degenerate on purpose: parallel lines, zero vectors, a flat ellipsoid, a
 * segment without length or a step without time. Functions that may have no answer return an
 * optional, and the tests check that it is empty.
 */
#include <gtest/gtest.h>

#include "core/math/Geometry.h"
#include "core/math/UMath3d.h"
#include "core/system/MobileUtils.h"
#include "engine/SceneObject.h"
#include "engine/Test.h"

namespace game {
namespace {

using engine::Vec2, engine::Vec3;

// The length of the difference must stay below 1e-4. A NaN in the point fails too, since it
// compares as not less.
void ExpectNear(Vec3 point, Vec3 expected) {
    EXPECT_LT(engine::length(point - expected), 1e-4) << point.x << " " << point.y << " " << point.z;
}
constexpr Vec3 kUp{0, 1, 0}, kAhead{0, 0, 1}, kRight{1, 0, 0};

TEST(Geometry, BendsRaysAndLeavesEllipsoids) {
    // A strength of 1 mirrors the ray. At 0.5 just the part going into the surface is taken away,
    // which leaves the way along it. The normal of length 2 and the unit results show that lengths
    // don't count.
    ExpectNear(Util::DeflectRay({1, -1, 0}, {0, 2, 0}, 1), {0.70711f, 0.70711f, 0});
    ExpectNear(Util::DeflectRay({1, -1, 0}, {0, 2, 0}, 0.5f), kRight);
    const engine::Quat turned = engine::angleAxis(90, kUp);
    const Vec3 corner{1, 0, 1};
    // The normal of an ellipsoid is the point divided by the squared radii: (1/4, 0, 1/1). Turned
    // by 90 degrees, the long axis lies along z and the quarter moves there.
    ExpectNear(Util::CalcNormalDirection(corner, {}, {2, 1, 1}, {1, 0, 0, 0}), engine::normalize({0.25f, 0, 1}));
    ExpectNear(Util::CalcNormalDirection(corner, {}, {2, 1, 1}, turned), engine::normalize({1, 0, 0.25f}));
    // A radius of zero can't be divided by, so the direction from the center to the point is
    // expected instead.
    ExpectNear(Util::CalcNormalDirection(corner, {}, {2, 0, 1}, turned), engine::normalize(corner));
}

TEST(Geometry, FitsALineToPoints) {
    const Vec2 points[] = {{0, 1}, {1, 3}, {2, 5}};
    const auto line = Util::LinearRegression(points);
    ASSERT_TRUE(line);
    EXPECT_FLOAT_EQ(line->slope, 2);
    EXPECT_FLOAT_EQ(line->intercept, 1);
    EXPECT_FLOAT_EQ(line->squared, 1);
    // One point doesn't settle a slope.
    EXPECT_FALSE(Util::LinearRegression({points, 1}));
    EXPECT_EQ(Util::CalcPointOnLine({.slope = 1}, {0, 2}), Vec2(1, 1));
}

TEST(UMath3d, TellsAnglesWithTheirSide) {
    EXPECT_FLOAT_EQ(UMath3d::SignedVectorAngle(kAhead, kRight, kUp), 90);
    EXPECT_FLOAT_EQ(UMath3d::SignedVectorAngle(kAhead, -kRight, kUp), -90);
    // For opposite vectors the cross product is zero and tells no side, so the angle must come out
    // as plus 180. The factor 3 shows that length doesn't matter.
    EXPECT_FLOAT_EQ(UMath3d::SignedVectorAngle(kAhead, -kAhead * 3.0f, kUp), 180);
    EXPECT_EQ(UMath3d::SignedVectorAngle(kAhead, {}, kUp), 0);
    // The dot product is slightly above 1 here, where an arc cosine would give NaN.
    EXPECT_EQ(UMath3d::DotProductAngle(kUp, kUp * 1.0000001f), 0);
}

TEST(UMath3d, FindsWhereThingsMeet) {
    const UMath3d::Segment ahead{{}, {0, 0, 2}};
    const UMath3d::Plane floor{kUp, {5, 1, 5}};
    ExpectNear(UMath3d::LinePlaneIntersection({{3, 9, 0}, -kUp}, floor).value(), {3, 1, 0});
    EXPECT_FALSE(UMath3d::LinePlaneIntersection({{3, 9, 0}, kRight}, floor));
    const auto edge = UMath3d::PlanePlaneIntersection(floor, {kRight, {4, 0, 0}});
    // The planes y = 1 and x = 4 meet in a line along z, and any point of it is a right answer, so
    // z is left out. value() comes first in the list and throws if there is no line, before the
    // arrow is used.
    ExpectNear({edge.value().point.x, edge->point.y, 0}, {4, 1, 0});
    EXPECT_FALSE(UMath3d::PlanePlaneIntersection(floor, {kUp, {}}));

    struct Case {
        const char* name;
        UMath3d::Line line;
        bool meets;
    };
    // The segment runs from z = 0 to z = 2. The other one is an endless line, which may start at x
    // = -5 and still meet it.
    const Case cases[] = {{"at its end", {{-5, 0, 2}, kRight}, true},
                          {"beyond its end", {{-5, 0, 3}, kRight}, false},
                          {"above it", {{-5, 1, 1}, kRight}, false},
                          {"beside it", {{-5, 0, 0}, kAhead}, false}};
    for (const Case& c : cases) EXPECT_EQ(UMath3d::LineLineIntersection(ahead, c.line).has_value(), c.meets) << c.name;

    // The sphere just touches the segment, at a distance equal to its radius, and that counts as
    // meeting. The next one reaches down to z = 3, while the segment ends at 2.
    EXPECT_TRUE(UMath3d::LineSphereIntersection(ahead, {1, 0, 1}, 1));
    EXPECT_FALSE(UMath3d::LineSphereIntersection(ahead, {0, 0, 4}, 1));
    // Both ends are the same point, so the squared length that a projection divides by is zero.
    ExpectNear(UMath3d::ClosestPointOnLineSeg({kUp, kUp}, {7, 7, 7}), kUp);
}

TEST(UMath3d, KnowsWhatReachesIntoARectangle) {
    // The corners go round in order, and the segments of the cases lie in the same plane, so only
    // the edges decide.
    const UMath3d::Rectangle rectangle{{}, {4, 0, 0}, {4, 0, 2}, {0, 0, 2}};
    struct Case {
        const char* name;
        UMath3d::Segment segment;
        bool reaches;
    };
    const Case cases[] = {{"begins inside", {{3, 0, 1}, {9, 0, 9}}, true},
                          {"crosses it", {{1, 0, -1}, {1, 0, 3}}, true},
                          {"beside an edge", {{0, 0, 3}, {4, 0, 3}}, false},
                          {"ends before it", {{1, 0, -3}, {1, 0, -1}}, false}};
    for (const Case& c : cases) EXPECT_EQ(UMath3d::IsLineInRectangle(c.segment, rectangle), c.reaches) << c.name;
}

TEST(UMath3d, CarriesAlongWhatStandsOnSomething) {
    const UMath3d::Pose turned{{0, 0, 5}, engine::angleAxis(90, kUp)};
    // The second pose is where the parent stood before and the third is where the child stood.
    // Their offset (0, 0, 2) turns with the parent to (2, 0, 0) and is added to its new place (0,
    // 0, 5).
    const auto [position, rotation] = UMath3d::TransformWithParent(turned, {{1, 0, 0}}, {{1, 0, 2}});
    ExpectNear(position, {2, 0, 5});
    ExpectNear(engine::rotate(rotation, kAhead), kRight);
}

TEST(UMath3d, TurnsAndPlacesObjectsByTheirOwnDirections) {
    engine::SceneObject& ship = *new engine::SceneObject("ship");
    ship.localScale = {2, 2, 2};
    // The local point (0, 0, 1) must land on (9, 0, 0). With the scale of 2 it lies 2 units from
    // the origin of the ship, which therefore ends up at x = 11.
    UMath3d::PreciseAlign(ship, {9, 0, 0}, kRight, kUp, {0, 0, 1}, -kAhead, kUp);  // turns its stern to the right
    ExpectNear(engine::rotate(ship.rotation(), -kAhead), kRight);
    ExpectNear(ship.toWorld({0, 0, 1}), {9, 0, 0});
    UMath3d::VectorsToTransform(ship, {1, 2, 3}, kRight, kUp);
    ExpectNear(ship.position(), {1, 2, 3});
    ExpectNear(ship.forward(), kRight);
    engine::reset();
}

TEST(UMath3d, EstimatesAccelerations) {
    UMath3d::Acceleration<Vec3> fall;
    UMath3d::Acceleration<engine::Quat> spin;
    for (const float time : {1.0f, 2.0f, 3.0f, 4.0f}) {
        // The positions -5, -20 and -45 give speeds of -15 and -25. Their difference of -10 over
        // two seconds makes -5. Two speeds need three samples, hence no result before the third.
        const auto change = fall.Add({0, -5 * time * time, 0}, time);
        const auto turn = spin.Add(engine::angleAxis(-10 * time * time, kUp), time);
        EXPECT_EQ(change.has_value(), time > 2);
        // The change of speed between two steps, divided by the time of both.
        if (change) ExpectNear(*change, {0, -5, 0});
        // The turn is a vector along the axis, in degrees: angles of -10, -40 and -90 give -30 and
        // -50, so -20 over two seconds.
        if (turn) EXPECT_NEAR(turn->y, -10, 0.01);
    }
    EXPECT_FALSE(fall.Add({}, 4));  // no time has passed
}

TEST(MobileUtils, TellHowMuchTheKeyboardCovers) {
    using enum MobileUtils::KeyboardPart;
    engine::device().keyboard = {.open = true, .height = 300, .inputHeight = 60};
    // Keys and input together cover 300 + 60 = 360, half of a screen that is 720 high.
    EXPECT_FLOAT_EQ(MobileUtils::GetKeyboardHeightRatio(KeysAndInput), 0.5f);
    EXPECT_EQ(MobileUtils::GetKeyboardHeight(Keys), 300);
    engine::screen().orientation = engine::ScreenOrientation::Unknown;
    EXPECT_EQ(MobileUtils::GetKeyboardHeightRatio(KeysAndInput), 0);
    engine::device().keyboard = {};
    EXPECT_EQ(MobileUtils::GetKeyboardHeight(KeysAndInput), 0);
}

}  // namespace
}  // namespace game
