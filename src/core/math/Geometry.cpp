/*
 * Works out directions and a least-squares line from plain values, with no state of its own.
 * CalcPointOnLine takes the kind of line that LinearRegression makes.
 */
#include "core/math/Geometry.h"

#include <cmath>

namespace game::Util {
using engine::dot, engine::normalize, engine::rotate, engine::Quat, engine::Vec2, engine::Vec3;

Vec3 DeflectRay(Vec3 ray, Vec3 normal, float scale) {
    const Vec3 up = normalize(normal), direction = normalize(ray);
    // Takes away the ray's part along the normal: `scale` 1 reflects like a mirror, 0.5 leaves a
    // ray along the surface.
    return normalize(direction - up * (2 * scale * dot(direction, up)));
}

Vec3 CalcNormalDirection(Vec3 position, Vec3 center, Vec3 ellipsoidSize, const Quat& rotation) {
    const Vec3 direction = normalize(position - center), size = ellipsoidSize;
    if (size.x <= 0 || size.y <= 0 || size.z <= 0) return direction;
    // In the ellipsoid's own axes, dividing by the squared sizes gives the gradient of its
    // equation, which is its normal.
    const Vec3 inside = rotate(engine::inverse(rotation), direction);
    return normalize(rotate(rotation, inside / (size * size)));
}

std::optional<StraightLine> LinearRegression(std::span<const Vec2> points) {
    if (points.size() < 2) return std::nullopt;
    const auto count = static_cast<double>(points.size());
    double x = 0, y = 0, xx = 0, yy = 0, xy = 0;
    for (const Vec2& point : points) {
        x += point.x;
        y += point.y;
        xx += double(point.x) * point.x;
        yy += double(point.y) * point.y;
        xy += double(point.x) * point.y;
    }
    // The points (0, 1) and (1, 3) give spreadX 1 and together 2, so slope 2 and intercept 1.
    const double spreadX = count * xx - x * x, spreadY = count * yy - y * y, together = count * xy - x * y;
    const double slope = together / spreadX;  // not a number when all points have the same x
    return StraightLine{static_cast<float>(slope), static_cast<float>((y - slope * x) / count),
                        static_cast<float>(together * together / (spreadX * spreadY))};
}

Vec2 CalcPointOnLine(const StraightLine& line, Vec2 point) {
    const Vec2 start(0, line.intercept), direction(1, line.slope);
    // The direction isn't of length 1, so its squared length must divide the product.
    return start + direction * (glm::dot(point - start, direction) / glm::dot(direction, direction));
}

}  // namespace game::Util
