// A way over corners, each rounded from `curveOffset` before it to as far behind it:
//     const PathPoint half = BezierPath({a, b, c}, 0.2f).At(0.5f);
// Parts and lengths are those of the way before its corners are rounded; its legs are longer than two offsets.
#pragma once
#include <vector>

#include "engine/Math.h"

namespace game {
using engine::Vec3;

struct PathPoint {
    Vec3 position{0, 0, 0};
    Vec3 direction{0, 0, 1};  // in which the way goes on there
};

class BezierPath {
public:
    BezierPath() = default;  // empty, as one without two corners: each of its points is at 0
    BezierPath(std::vector<Vec3> corners, float curveOffset, bool isLoop = false);

    float Length() const { return m_length; }
    PathPoint At(float part) const;                         // from 0 to 1
    std::vector<Vec3> Rounded(int stepsOfHalfCurve) const;  // the way as it is drawn

private:
    PathPoint OnLeg(int leg, float distance) const;

    std::vector<Vec3> m_corners;
    std::vector<float> m_legs;  // how long each is
    float m_length = 0, m_curveOffset = 0;
    bool m_isLoop = false;
};

}  // namespace game
