// Geometry in space: angles, distances, and where lines, planes and rectangles meet. Directions and normals have length
// 1; what doesn't meet gives nothing.
//     const float yaw = UMath3d::SignedVectorAngle({0, 0, 1}, direction, {0, 1, 0});
#pragma once
#include <optional>
#include <utility>

#include "engine/Math.h"

namespace game::UMath3d {
using engine::Quat, engine::Vec3;

struct Line {
    Vec3 point, direction;
};
struct Segment {
    Vec3 from, to;
};
struct Plane {
    Vec3 normal, point;
};
struct Rectangle {  // its corners, one after the other
    Vec3 a, b, c, d;
};
struct Pose {
    Vec3 position;
    Quat rotation{1, 0, 0, 0};
};

Vec3 AddVectorLength(Vec3 vector, float size);
Vec3 SetVectorLength(Vec3 vector, float size);  // zero stays zero

float SignedVectorAngle(Vec3 reference, Vec3 other, Vec3 normal);  // degrees from -180 to 180, turned about the normal
float SignedDotProduct(Vec3 a, Vec3 b, Vec3 normal);               // above 0: b is on that side of a
float DotProductAngle(Vec3 a, Vec3 b);                             // radians
float AngleVectorPlane(Vec3 vector, Vec3 normal);                  // radians, 0 in the plane

Vec3 ProjectPointOnLine(const Line& line, Vec3 point);
Vec3 ClosestPointOnLineSeg(const Segment& segment, Vec3 point);
float SignedDistancePlanePoint(const Plane& plane, Vec3 point);  // above 0 where the normal points to
Vec3 ProjectPointOnPlane(const Plane& plane, Vec3 point);
Vec3 ProjectVectorOnPlane(Vec3 normal, Vec3 vector);

Plane PlaneFrom3Points(Vec3 a, Vec3 b, Vec3 c);  // its point is the triangle's middle
std::optional<Line> PlanePlaneIntersection(const Plane& one, const Plane& other);
std::optional<Vec3> LinePlaneIntersection(const Line& line, const Plane& plane);
std::optional<Vec3> LineLineIntersection(const Segment& segment, const Line& line);
std::optional<std::pair<Vec3, Vec3>> ClosestPointsOnTwoLines(const Line& one, const Line& other);
bool LineSphereIntersection(const Segment& segment, Vec3 center, float radius);
bool AreLineSegmentsCrossing(const Segment& one, const Segment& other);  // seen from where they seem nearest
bool IsPointInRectangle(Vec3 point, const Rectangle& rectangle);
bool IsLineInRectangle(const Segment& segment, const Rectangle& rectangle);  // a part of it

// Where something that was at `child` ends up when what carries it moves.
Pose TransformWithParent(const Pose& parent, const Pose& startParent, const Pose& child);

}  // namespace game::UMath3d
