/*
 * Builds its geometry from a few dot products and projections that the larger tests share. The
 * test of a segment against a rectangle goes through segment crossings, and these through the
 * closest points of two lines. Distances to the pointer first flatten the world to pixels and then
 * use the same functions. Only Acceleration keeps state, a window of its latest samples, so they
 * must come in order of time. The functions that take a scene object change it in place.
 */
#include "core/math/UMath3d.h"

#include <algorithm>
#include <cmath>
#include <glm/mat4x4.hpp>

#include "engine/Camera.h"
#include "engine/SceneObject.h"
#include "engine/Touch.h"

namespace game::UMath3d {
using engine::cross, engine::dot, engine::length, engine::normalize;

// A negative size larger than the length turns the vector round: length 2 and size -3 give length
// 1 the opposite way.
Vec3 AddVectorLength(Vec3 vector, float size) {
    return SetVectorLength(vector, length(vector) + size);
}
Vec3 SetVectorLength(Vec3 vector, float size) {
    return normalize(vector) * size;
}

static float ArcCosine(float cosine) {
    // Rounding can push a cosine just beyond 1, for which acos would return NaN.
    return std::acos(std::clamp(cosine, -1.0f, 1.0f));
}
float SignedVectorAngle(Vec3 reference, Vec3 other, Vec3 normal) {
    const float lengths = length(reference) * length(other);
    if (lengths == 0) return 0;  // a vector without a length has no direction
    const float angle = ArcCosine(dot(reference, other) / lengths) / engine::kDegrees;
    // With +z as reference and +y as normal, +x gives 90 and -x gives -90. Exactly opposite
    // vectors have the product 0 and so give 180, not -180.
    return SignedDotProduct(reference, other, normal) < 0 ? -angle : angle;
}
float SignedDotProduct(Vec3 a, Vec3 b, Vec3 normal) {
    return dot(cross(normal, a), b);
}
float DotProductAngle(Vec3 a, Vec3 b) {
    // Doesn't divide by the lengths as SignedVectorAngle does, so both vectors must have the
    // length 1.
    return ArcCosine(dot(a, b));
}
float AngleVectorPlane(Vec3 vector, Vec3 normal) {
    return engine::kPi / 2 - DotProductAngle(vector, normal);
}

Vec3 ProjectPointOnLine(const Line& line, Vec3 point) {
    return line.point + line.direction * dot(point - line.point, line.direction);
}
Vec3 ClosestPointOnLineSeg(const Segment& segment, Vec3 point) {
    const Vec3 way = segment.to - segment.from;
    // The share of the way at which the point's projection lies. On a segment from 0 to 10, a
    // point at 15 gives 1.5, which is cut to 1, the end.
    const float part = dot(point - segment.from, way) / dot(way, way);
    return part > 0 ? segment.from + way * std::min(part, 1.0f) : segment.from;  // also if the segment has no length
}
float SignedDistancePlanePoint(const Plane& plane, Vec3 point) {
    return dot(plane.normal, point - plane.point);
}
Vec3 ProjectPointOnPlane(const Plane& plane, Vec3 point) {
    return point - plane.normal * SignedDistancePlanePoint(plane, point);
}
Vec3 ProjectVectorOnPlane(Vec3 normal, Vec3 vector) {
    return vector - normal * dot(vector, normal);
}

Plane PlaneFrom3Points(Vec3 a, Vec3 b, Vec3 c) {
    // The order of the points sets the side of the normal: swapping two of them reverses it.
    return {normalize(cross(b - a, c - a)), (a + b + c) / 3.0f};
}

std::optional<Line> PlanePlaneIntersection(const Plane& one, const Plane& other) {
    constexpr float kNearlyParallel = 0.006f;
    const Vec3 direction = cross(one.normal, other.normal);
    // Lies in the other plane at a right angle to the common line, so following it from
    // `other.point` leads to that line.
    const Vec3 across = cross(other.normal, direction);
    const float slope = dot(one.normal, across);
    // For normals of length 1, the slope is the squared sine of the angle between the planes, so
    // less than about 4.4 degrees counts as parallel.
    if (std::abs(slope) <= kNearlyParallel) return std::nullopt;
    return Line{other.point + across * (dot(one.normal, one.point - other.point) / slope), direction};
}

std::optional<Vec3> LinePlaneIntersection(const Line& line, const Plane& plane) {
    const float slope = dot(line.direction, plane.normal);
    // Also true for a line that lies in the plane, which therefore has no single point to return.
    if (slope == 0) return std::nullopt;
    return line.point + line.direction * (dot(plane.point - line.point, plane.normal) / slope);
}

std::optional<Vec3> LineLineIntersection(const Segment& segment, const Line& line) {
    constexpr float kInOnePlane = 0.00001f;
    const Vec3 way = segment.to - segment.from, between = line.point - segment.from;
    const Vec3 normal = cross(way, line.direction);
    // This product is 0 when both lie in one plane. It grows with the segment's length, so the
    // limit isn't a distance.
    if (std::abs(dot(between, normal)) >= kInOnePlane) return std::nullopt;
    // For a segment from (0, 0, 0) to (4, 0, 0) and a line through (1, -1, 0) along +y, this is 4
    // / 16, a quarter of the way: (1, 0, 0).
    const float part = dot(cross(between, line.direction), normal) / dot(normal, normal);
    if (!(part >= 0 && part <= 1)) return std::nullopt;  // `part` is NaN when they are parallel
    return segment.from + way * part;
}

std::optional<std::pair<Vec3, Vec3>> ClosestPointsOnTwoLines(const Line& one, const Line& other) {
    const float a = dot(one.direction, one.direction), b = dot(one.direction, other.direction);
    // `parallel` is 0 for parallel lines, where no pair of points is closer than the others. The
    // directions may have any length, since `a` and `e` account for it.
    const float e = dot(other.direction, other.direction), parallel = a * e - b * b;
    if (parallel == 0) return std::nullopt;
    const Vec3 between = one.point - other.point;
    const float c = dot(one.direction, between), f = dot(other.direction, between);
    return std::pair(one.point + one.direction * ((b * f - c * e) / parallel),
                     other.point + other.direction * ((a * f - c * b) / parallel));
}

bool LineSphereIntersection(const Segment& segment, Vec3 center, float radius) {
    // The sphere counts as solid: a segment wholly inside it, or one that only touches it,
    // intersects too.
    return length(center - ClosestPointOnLineSeg(segment, center)) <= radius;
}

static Line LineOf(const Segment& segment) {
    return {segment.from, normalize(segment.to - segment.from)};
}
OnSegment PointOnWhichSideOfLineSegment(const Segment& segment, Vec3 point) {
    const Vec3 way = segment.to - segment.from, toPoint = point - segment.from;
    // The start itself counts as Before, and so does everything on a segment without a length. The
    // point must lie on the segment's line, since only its distance from the start is compared
    // next.
    if (!(dot(toPoint, way) > 0)) return OnSegment::Before;
    return length(toPoint) <= length(way) ? OnSegment::Within : OnSegment::Behind;
}
static bool IsWithin(const Segment& segment, Vec3 pointOnItsLine) {
    return PointOnWhichSideOfLineSegment(segment, pointOnItsLine) == OnSegment::Within;
}
bool AreLineSegmentsCrossing(const Segment& one, const Segment& other) {
    const auto closest = ClosestPointsOnTwoLines(LineOf(one), LineOf(other));
    // Parallel segments have no closest pair and so never count as crossing, even where they
    // overlap.
    return closest && IsWithin(one, closest->first) && IsWithin(other, closest->second);
}

bool IsPointInRectangle(Vec3 point, const Rectangle& rectangle) {
    const auto& [a, b, c, d] = rectangle;
    const Vec3 middle = (a + c) / 2.0f;
    const auto distance = [&](Vec3 side) {  // from the point to the line through the middle, parallel to `side`
        return length(ProjectPointOnLine({middle, normalize(side)}, point) - point);
    };
    // Each distance is held against half of the other side: in a rectangle of 4 by 2, the point
    // may be 1 away from the long middle line and 2 from the short one.
    return distance(b - a) <= length(d - a) / 2 && distance(d - a) <= length(b - a) / 2;
}
bool IsLineInRectangle(const Segment& segment, const Rectangle& rectangle) {
    // Must come before the edges, because a segment wholly inside crosses none of them.
    if (IsPointInRectangle(segment.from, rectangle) || IsPointInRectangle(segment.to, rectangle)) return true;
    const auto& [a, b, c, d] = rectangle;
    const Segment edges[] = {{a, b}, {b, c}, {c, d}, {d, a}};
    return std::ranges::any_of(edges, [&](const Segment& edge) { return AreLineSegmentsCrossing(segment, edge); });
}

float LinearFunction2D(float x, Vec2 one, Vec2 other) {
    // Goes on beyond both points without a limit. They must differ in x, or the division is by 0.
    return one.y + (x - one.x) * ((other.y - one.y) / (other.x - one.x));
}

void LookRotationExtended(engine::SceneObject& object, Vec3 direction, Vec3 normal, Vec3 forward, Vec3 up) {
    // The inverse, applied first, brings the object's own directions onto the standard axes; the
    // other rotation takes them from there to the wanted ones.
    object.setRotation(engine::lookRotation(direction, normal) * engine::inverse(engine::lookRotation(forward, up)));
}
void PreciseAlign(engine::SceneObject& object, Vec3 position, Vec3 direction, Vec3 normal, Vec3 place, Vec3 forward,
                  Vec3 up) {
    LookRotationExtended(object, direction, normal, forward, up);
    // Needs the new rotation, since that decides where `place` lies in the world. The object then
    // moves by the gap that is left.
    object.setPosition(object.position() + position - object.toWorld(place));
}
void VectorsToTransform(engine::SceneObject& object, Vec3 position, Vec3 direction, Vec3 normal) {
    object.setPosition(position);
    object.setRotation(engine::lookRotation(direction, normal));
}
Pose PoseFromMatrix(const glm::mat4& matrix) {
    // glm stores matrices by columns: 3 holds the position, 2 the z axis and 1 the y axis.
    return {Vec3(matrix[3]), engine::lookRotation(Vec3(matrix[2]), Vec3(matrix[1]))};
}

std::optional<float> MouseDistanceToLine(const Segment& segment) {
    const engine::Camera* const camera = engine::Camera::main();
    if (!camera) return std::nullopt;
    const Vec2 pointer = engine::pointerPosition();
    // Depth is set to 0, so that the segment function measures pixels only.
    const auto pixelOf = [&](Vec3 place) { return Vec3(Vec2(camera->worldToScreen(place)), 0); };
    const Segment onScreen{pixelOf(segment.from), pixelOf(segment.to)};
    return engine::length(Vec2(ClosestPointOnLineSeg(onScreen, Vec3(pointer, 0))) - pointer);
}
std::optional<float> MouseDistanceToCircle(Vec3 center, float radius) {
    const engine::Camera* const camera = engine::Camera::main();
    if (!camera) return std::nullopt;
    return engine::length(Vec2(camera->worldToScreen(center)) - engine::pointerPosition()) - radius;
}

static Vec3 Way(const Vec3& from, const Vec3& to) {
    return to - from;
}
static Vec3 Way(const Quat& from, const Quat& to) {
    Vec3 angles = engine::toEuler(engine::inverse(from) * to);
    // A turn of 350 degrees about an axis becomes -10.
    for (int i = 0; i < 3; ++i) angles[i] -= angles[i] > 180 ? 360 : 0;  // the short way round
    return angles;
}
template <class Sample>
std::optional<Vec3> Acceleration<Sample>::Add(const Sample& sample, float seconds) {
    // Drops the oldest sample once the window is full, so from then on each call works with the
    // latest `m_most`.
    if (m_samples.size() == m_most) m_samples.erase(m_samples.begin());
    m_samples.emplace_back(sample, seconds);
    if (m_samples.size() < m_most) return std::nullopt;
    const auto speed = [&](std::size_t i) {
        const auto& [from, begin] = m_samples[i];
        const auto& [to, end] = m_samples[i + 1];
        // Two samples without time between them give no speed, and Add returns nothing until one
        // of them has left the window.
        return end > begin ? std::optional(Way(from, to) / (end - begin)) : std::nullopt;
    };
    Vec3 change(0);
    for (std::size_t i = 0; i + 2 < m_most; ++i) {
        const auto before = speed(i), after = speed(i + 1);
        if (!before || !after) return std::nullopt;
        change += *after - *before;
    }
    // Neither divisor can be 0: the constructor keeps `m_most` at 3 or more, and the loop has
    // found time between all neighbours.
    return change / static_cast<float>(m_most - 2) / (m_samples.back().second - m_samples.front().second);
}
// Add is defined here and not in the header, so another type of sample needs its own line to link.
template class Acceleration<Vec3>;
template class Acceleration<Quat>;

Pose TransformWithParent(const Pose& parent, const Pose& startParent, const Pose& child) {
    // The parent's turn since the start, which swings the child's offset around the parent as well
    // as turning the child.
    const Quat turn = parent.rotation * engine::inverse(startParent.rotation);
    return {parent.position + engine::rotate(turn, child.position - startParent.position), turn * child.rotation};
}

}  // namespace game::UMath3d
