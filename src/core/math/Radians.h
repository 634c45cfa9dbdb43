// Angles that differ by whole turns.
#pragma once
#include <cmath>
#include <vector>

#include "engine/Math.h"

namespace game::Util {

inline float NormalizeRadian(float angle) {  // from -pi to pi
    return std::abs(angle) <= engine::kPi ? angle : std::remainder(angle, 2 * engine::kPi);
}

// The end of an arc from `start`: moved by whole turns until it isn't behind the start any more.
inline float NormalizeEndRadian(bool cw, float start, float end) {
    constexpr float kTurn = 2 * engine::kPi;
    if (cw ? start <= end : start >= end) return end;
    const float turns = (start - end) / kTurn;
    return end + (cw ? std::ceil(turns) : std::floor(turns)) * kTurn;
}
// That many points along it, from the start on; the end itself isn't among them. 0 lies before the center (+z).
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
