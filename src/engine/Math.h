// Vectors, rotations, colours and shapes, with the few functions that the game needs.
#pragma once
#include <glm/ext/quaternion_float.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Quat = glm::quat;

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegrees = kPi / 180;  // 90 * kDegrees is a right angle in radians

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    static Color fromHsv(float hue, float saturation, float value);  // all from 0 to 1
};
struct Hsv {
    float hue = 0, saturation = 0, value = 0;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    float right() const { return x + width; }
    float top() const { return y + height; }
    Vec2 center() const { return {x + width / 2, y + height / 2}; }
    bool contains(Vec2 point) const { return point.x >= x && point.x < right() && point.y >= y && point.y < top(); }
};

struct Ray {
    Vec3 origin;
    Vec3 direction{0, 0, 1};  // of length 1
    Vec3 at(float distance) const { return origin + direction * distance; }
};

struct Bounds {
    Vec3 center;
    Vec3 size;
    Vec3 min() const { return center - size * 0.5f; }
    Vec3 max() const { return center + size * 0.5f; }
    bool contains(Vec3 point) const;
    void grow(Vec3 point);  // so that it holds the point
};

inline float clamp01(float value) {
    return value < 0 ? 0 : value > 1 ? 1 : value;
}
inline float lerp(float from, float to, float part) {  // part is kept between 0 and 1
    return from + (to - from) * clamp01(part);
}
inline Vec2 lerp(Vec2 from, Vec2 to, float part) {
    return from + (to - from) * clamp01(part);
}
inline Vec3 lerp(Vec3 from, Vec3 to, float part) {
    return from + (to - from) * clamp01(part);
}
Color lerp(const Color& from, const Color& to, float part);
float inverseLerp(float from, float to, float value);
float repeat(float value, float length);  // wraps the value into 0 to `length`, negative values too
float deltaAngle(float from, float to);   // the shorter turn in degrees, from -180 to 180
float moveTowards(float from, float to, float step);
Vec3 moveTowards(Vec3 from, Vec3 to, float step);
// Moves towards a target like a damped spring that never overshoots. The caller keeps `speed` between calls.
float smoothDamp(float from, float to, float& speed, float seconds, float maxSpeed, float delta);
Vec3 smoothDamp(Vec3 from, Vec3 to, Vec3& speed, float seconds, float maxSpeed, float delta);
float smoothDampAngle(float from, float to, float& speed, float seconds, float maxSpeed, float delta);  // the short way

float length(Vec2 vector);
float length(Vec3 vector);
float dot(Vec3 a, Vec3 b);
Vec3 cross(Vec3 a, Vec3 b);
Vec2 normalize(Vec2 vector);  // zero stays zero
Vec3 normalize(Vec3 vector);

// Left-handed coordinates: x points right, y up, z ahead. Angles are in degrees and turn about z, then x, then y.
Quat fromEuler(Vec3 angles);
Vec3 toEuler(const Quat& rotation);  // each from 0 up to 360
Quat angleAxis(float angle, Vec3 axis);
Quat lookRotation(Vec3 forward, Vec3 up = {0, 1, 0});
Quat slerp(const Quat& from, const Quat& to, float part);
Vec3 rotate(const Quat& rotation, Vec3 vector);
Quat inverse(const Quat& rotation);

}  // namespace engine
