// Rays, slopes and lines through points, as effects and guides on the screen need them. More is in UMath3d.h.
#pragma once
#include <optional>
#include <span>

#include "engine/Math.h"

namespace game::Util {

// The direction of a ray after it has hit a surface. With a `scale` below 1, it is turned less than by a mirror.
engine::Vec3 DeflectRay(engine::Vec3 ray, engine::Vec3 normal, float scale);
// The direction straight out of an ellipsoid, on the side of `position`. Without a size, it counts as a sphere.
engine::Vec3 CalcNormalDirection(engine::Vec3 position, engine::Vec3 center, engine::Vec3 ellipsoidSize,
                                 const engine::Quat& rotation);

struct StraightLine {  // y = slope * x + intercept
    float slope = 0, intercept = 0;
    float squared = 0;  // how well it fits the points, 1 at best
};
std::optional<StraightLine> LinearRegression(std::span<const engine::Vec2> points);  // none for fewer than two points
engine::Vec2 CalcPointOnLine(const StraightLine& line, engine::Vec2 point);          // the nearest point on the line

inline engine::Vec3 ReplaceZeroeVector(engine::Vec3 vector) {  // for scales that must not be zero
    return engine::length(vector) < 1e-5f ? engine::Vec3(0.1f) : vector;
}

}  // namespace game::Util
