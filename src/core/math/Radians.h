// Angles in radians, normalized by whole turns, and points on arcs.
#pragma once
#include <cmath>
#include <vector>

#include "engine/Math.h"

namespace game::Util {

inline float NormalizeRadian(float angle) {  // from -pi to pi
    return std::abs(angle) <= engine::kPi ? angle : std::remainder(angle, 2 * engine::kPi);
}

// Moves the end of an arc by whole turns until it doesn't lie before `start` in the direction of the arc.
inline float NormalizeEndRadian(bool cw, float start, float end) {
    constexpr float kTurn = 2 * engine::kPi;
    if (cw ? start <= end : start >= end) return end;
    const float turns = (start - end) / kTurn;
    return end + (cw ? std::ceil(turns) : std::floor(turns)) * kTurn;
}
// `count` points along the arc, from the start on and without the end point. Angle 0 points along +z.
inline std::vector<engine::Vec3> ArcPoints(engine::Vec3 center, float radius, float start, float end, bool cw,
                                           int count) {
    const float step = (NormalizeEndRadian(cw, start, end) - start) / static_cast<float>(count);
    std::vector<engine::Vec3> points;
    for (int i = 0; i < count; ++i) {
        const float angle = start + step * static_cast<float>(i);
        points.push_back(center + engine::Vec3(std::sin(angle), 0, std::cos(angle)) * radius);
    }
    return points;
}

}  // namespace game::Util
