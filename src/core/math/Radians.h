// Angles that differ by whole turns.
#pragma once
#include <cmath>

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

}  // namespace game::Util
