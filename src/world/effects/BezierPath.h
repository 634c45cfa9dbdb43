// A path with rounded corners. Each curve begins `curveOffset` before its corner and ends as far behind it:
//     const PathPoint half = BezierPath({a, b, c}, 0.2f).At(0.5f);
// Parts and lengths are measured along the path with sharp corners. Its legs are longer than two offsets.
#pragma once
#include <vector>

#include "engine/Math.h"

namespace game {
using engine::Vec3;

struct PathPoint {
    Vec3 position{0, 0, 0};
    Vec3 direction{0, 0, 1};  // of the path at that point
};

class BezierPath {
public:
    BezierPath() = default;  // an empty path, like one with fewer than two corners: At() gives the origin
    BezierPath(std::vector<Vec3> corners, float curveOffset, bool isLoop = false);

    float Length() const { return m_length; }
    PathPoint At(float part) const;                         // from 0 to 1
    std::vector<Vec3> Rounded(int stepsOfHalfCurve) const;  // the line as it is drawn

private:
    PathPoint OnLeg(int leg, float distance) const;

    std::vector<Vec3> m_corners;
    std::vector<float> m_legs;  // length of each leg
    float m_length = 0, m_curveOffset = 0;
    bool m_isLoop = false;
};

}  // namespace game
