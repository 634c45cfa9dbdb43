// Geometry in space: angles, distances, and intersections of lines, planes and rectangles. Directions and normals must
// have the length 1. Functions return nothing if there is no intersection.
//     const float yaw = UMath3d::SignedVectorAngle({0, 0, 1}, direction, {0, 1, 0});
#pragma once
#include <glm/fwd.hpp>
#include <optional>
#include <utility>
#include <vector>

#include "engine/Math.h"

namespace engine {
class SceneObject;
}

namespace game::UMath3d {
using engine::Quat, engine::Vec2, engine::Vec3;

struct Line {
    Vec3 point, direction;
};
struct Segment {
    Vec3 from, to;
};
struct Plane {
    Vec3 normal, point;
};
struct Rectangle {  // its corners, in order around it
    Vec3 a, b, c, d;
};
struct Pose {
    Vec3 position;
    Quat rotation{1, 0, 0, 0};
};

Vec3 AddVectorLength(Vec3 vector, float size);
Vec3 SetVectorLength(Vec3 vector, float size);  // zero stays zero

float SignedVectorAngle(Vec3 reference, Vec3 other, Vec3 normal);  // degrees from -180 to 180, turned about the normal
float SignedDotProduct(Vec3 a, Vec3 b, Vec3 normal);               // has the sign of SignedVectorAngle
float DotProductAngle(Vec3 a, Vec3 b);                             // radians
float AngleVectorPlane(Vec3 vector, Vec3 normal);                  // radians, 0 in the plane

Vec3 ProjectPointOnLine(const Line& line, Vec3 point);
Vec3 ClosestPointOnLineSeg(const Segment& segment, Vec3 point);
float SignedDistancePlanePoint(const Plane& plane, Vec3 point);  // above 0 on the side that the normal points to
Vec3 ProjectPointOnPlane(const Plane& plane, Vec3 point);
Vec3 ProjectVectorOnPlane(Vec3 normal, Vec3 vector);

Plane PlaneFrom3Points(Vec3 a, Vec3 b, Vec3 c);  // its point is the triangle's middle
std::optional<Line> PlanePlaneIntersection(const Plane& one, const Plane& other);
std::optional<Vec3> LinePlaneIntersection(const Line& line, const Plane& plane);
std::optional<Vec3> LineLineIntersection(const Segment& segment, const Line& line);
std::optional<std::pair<Vec3, Vec3>> ClosestPointsOnTwoLines(const Line& one, const Line& other);
bool LineSphereIntersection(const Segment& segment, Vec3 center, float radius);
// The segments needn't touch: it is enough that each contains the point where its line comes closest to the other line.
bool AreLineSegmentsCrossing(const Segment& one, const Segment& other);
bool IsPointInRectangle(Vec3 point, const Rectangle& rectangle);
bool IsLineInRectangle(const Segment& segment, const Rectangle& rectangle);  // a part of it is enough

enum class OnSegment { Within, Before, Behind };
OnSegment PointOnWhichSideOfLineSegment(const Segment& segment, Vec3 point);
float LinearFunction2D(float x, Vec2 one, Vec2 other);  // y of the straight line through both points

// These rotate and place an object so that its own directions `forward` and `up` point along `direction` and `normal`,
// and its own point `place` lies at `position`.
void LookRotationExtended(engine::SceneObject& object, Vec3 direction, Vec3 normal, Vec3 forward, Vec3 up);
void PreciseAlign(engine::SceneObject& object, Vec3 position, Vec3 direction, Vec3 normal, Vec3 place, Vec3 forward,
                  Vec3 up);
void VectorsToTransform(engine::SceneObject& object, Vec3 position, Vec3 direction, Vec3 normal);
Pose PoseFromMatrix(const glm::mat4& matrix);

// Pixels from the pointer to a line or circle in the world; below 0 inside the circle. Nothing without a camera.
std::optional<float> MouseDistanceToLine(const Segment& segment);
std::optional<float> MouseDistanceToCircle(Vec3 center, float radius);  // radius in pixels

// Estimates the acceleration of an object from samples of its position or rotation.
template <class Sample>  // Vec3 for positions; Quat for rotations, in degrees about each axis
class Acceleration {
public:
    explicit Acceleration(std::size_t samples = 3) : m_most(samples < 3 ? 3 : samples) {}
    std::optional<Vec3> Add(const Sample& sample, float seconds);  // nothing until there are enough samples

private:
    std::size_t m_most;
    std::vector<std::pair<Sample, float>> m_samples;
};

// Where `child` ends up when its parent moves from `startParent` to `parent`.
Pose TransformWithParent(const Pose& parent, const Pose& startParent, const Pose& child);

}  // namespace game::UMath3d
