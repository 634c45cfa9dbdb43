/*
 * Implements the vector, angle, colour and rotation helpers on top of glm. Angles come in and go
 * out in degrees and are converted only around the trigonometric calls. Many functions build on
 * repeat, which wraps values, and on normalize, which returns zero for vectors too short to have a
 * direction; lookRotation tests for that zero.
 */
#include "engine/Math.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

Color Color::fromHsv(float hue, float saturation, float value) {
    // Hue wraps, so 1 is red again like 0. Hue 1/3 at full saturation and value gives sixth = 2,
    // and the channels come out as 0, 1, 0: green.
    const float sixth = repeat(hue, 1) * 6;
    const auto channel = [&](float shift) {
        const float k = std::fmod(shift + sixth, 6.0f);
        return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
    };
    return {channel(5), channel(3), channel(1), 1};
}

bool Bounds::contains(Vec3 point) const {
    const Vec3 low = min(), high = max();
    return point.x >= low.x && point.y >= low.y && point.z >= low.z && point.x <= high.x && point.y <= high.y &&
           point.z <= high.z;
}
void Bounds::grow(Vec3 point) {
    const Vec3 low = glm::min(min(), point), high = glm::max(max(), point);
    center = (low + high) * 0.5f;
    size = high - low;
}

Color lerp(const Color& from, const Color& to, float part) {
    return {lerp(from.r, to.r, part), lerp(from.g, to.g, part), lerp(from.b, to.b, part), lerp(from.a, to.a, part)};
}
float inverseLerp(float from, float to, float value) {
    // Equal ends would divide by zero, so they give 0. The ends may also fall: from 20 to 10, the
    // value 12.5 gives 0.75.
    return from == to ? 0 : clamp01((value - from) / (to - from));
}
float repeat(float value, float length) {
    // Rounding down makes negative values wrap upwards: -30 with length 360 becomes -30 + 360 =
    // 330.
    const float rest = value - std::floor(value / length) * length;
    return rest >= length ? 0 : rest;  // rounding may reach `length` itself
}
float deltaAngle(float from, float to) {
    // From 350 to 10 the wrapped difference is 20; from 10 to 350 it is 340, which becomes -20. A
    // half turn comes out as 180.
    const float turn = repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}
float moveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}
Vec3 moveTowards(Vec3 from, Vec3 to, float step) {
    const float distance = length(to - from);
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

Vec3 smoothDamp(Vec3 from, Vec3 to, Vec3& speed, float seconds, float maxSpeed, float delta) {
    if (delta <= 0) return from;
    const float omega = 2 / std::max(seconds, 0.0001f);
    const float x = omega * delta;
    // Approximates exp(-x) without calling it: for x = 1 it gives 1 / 2.715, about 0.368.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    Vec3 change = from - to;
    // Limits how far ahead the spring may pull: with maxSpeed 10 and seconds 0.5, a target farther
    // than 5 units is treated as if it were 5 away.
    if (const float far = length(change), most = maxSpeed * seconds; far > most) change *= most / far;
    const Vec3 target = from - change;
    const Vec3 push = (speed + change * omega) * delta;
    speed = (speed - push * omega) * decay;
    Vec3 next = target + (change + push) * decay;
    // A positive product means that next lies beyond the target as seen from the start. Clearing
    // the speed keeps the next call from carrying on past it.
    if (dot(to - from, next - to) > 0) {  // it would overshoot
        next = to;
        speed = {};
    }
    return next;
}
float smoothDamp(float from, float to, float& speed, float seconds, float maxSpeed, float delta) {
    Vec3 speeds{speed, 0, 0};
    const float next = smoothDamp(Vec3{from, 0, 0}, Vec3{to, 0, 0}, speeds, seconds, maxSpeed, delta).x;
    speed = speeds.x;
    return next;
}
float smoothDampAngle(float from, float to, float& speed, float seconds, float maxSpeed, float delta) {
    // The result isn't wrapped: going from 350 to 10 heads for 370, so the value runs on without a
    // jump.
    return smoothDamp(from, from + deltaAngle(from, to), speed, seconds, maxSpeed, delta);
}

float length(Vec2 vector) {
    return glm::length(vector);
}
float length(Vec3 vector) {
    return glm::length(vector);
}
float dot(Vec3 a, Vec3 b) {
    return glm::dot(a, b);
}
Vec3 cross(Vec3 a, Vec3 b) {
    return glm::cross(a, b);
}
Vec2 normalize(Vec2 vector) {
    const float size = length(vector);
    return size > 1e-5f ? vector / size : Vec2();
}
Vec3 normalize(Vec3 vector) {
    const float size = length(vector);
    return size > 1e-5f ? vector / size : Vec3();
}

Quat angleAxis(float angle, Vec3 axis) {
    return glm::angleAxis(angle * kDegrees, normalize(axis));
}
Quat fromEuler(Vec3 angles) {
    return angleAxis(angles.y, {0, 1, 0}) * angleAxis(angles.x, {1, 0, 0}) * angleAxis(angles.z, {0, 0, 1});
}
Vec3 toEuler(const Quat& rotation) {
    const Vec3 ahead = rotate(rotation, {0, 0, 1});
    // Rounding can push the component slightly past 1, where asin would return NaN.
    const float x = std::asin(std::clamp(-ahead.y, -1.0f, 1.0f)) / kDegrees;
    const bool upright = std::abs(ahead.y) > 0.99999f;  // looks straight up or down: y and z turn about the same axis
    const Vec3 side = rotate(rotation, {1, 0, 0});
    const float y = (upright ? std::atan2(-side.z, side.x) : std::atan2(ahead.x, ahead.z)) / kDegrees;
    // Undoing the x and y turns leaves only the turn about z, which can then be read from where
    // the side axis points.
    const Vec3 flat = rotate(inverse(fromEuler({x, y, 0})), side);
    const float z = upright ? 0 : std::atan2(flat.y, flat.x) / kDegrees;
    return {repeat(x, 360), repeat(y, 360), repeat(z, 360)};
}
Quat lookRotation(Vec3 forward, Vec3 up) {
    const Vec3 z = normalize(forward);
    if (z == Vec3()) return Quat(1, 0, 0, 0);
    Vec3 x = normalize(cross(up, z));
    // When up is parallel to forward, their cross product is zero and gives no side axis. Another
    // axis takes its place, chosen so that it isn't nearly parallel to forward as well.
    if (x == Vec3()) x = normalize(cross(std::abs(z.x) < 0.9f ? Vec3{1, 0, 0} : Vec3{0, 0, 1}, z));
    return glm::quat_cast(glm::mat3(x, cross(z, x), z));
}
Quat slerp(const Quat& from, const Quat& to, float part) {
    return glm::slerp(from, to, clamp01(part));
}
Vec3 rotate(const Quat& rotation, Vec3 vector) {
    if (rotation.x == 0 && rotation.y == 0 && rotation.z == 0) return vector;  // most objects aren't rotated
    return rotation * vector;
}
Quat inverse(const Quat& rotation) {
    if (rotation == Quat()) return rotation;
    return glm::inverse(rotation);
}

}  // namespace engine
