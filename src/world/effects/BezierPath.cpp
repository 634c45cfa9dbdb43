/*
 * Turns a list of corners into a path whose corners are rounded by quadratic Bezier curves. The
 * constructor measures the legs between the corners; At and Rounded then hand a leg and a distance
 * along it to OnLeg, which alone decides between straight and curve. So a point found by At lies
 * on the same curves that Rounded samples for drawing.
 */
#include "world/effects/BezierPath.h"

#include <algorithm>

#include "core/QDebug.h"

namespace game {

BezierPath::BezierPath(std::vector<Vec3> corners, float curveOffset, bool isLoop)
    : m_corners(std::move(corners)), m_curveOffset(curveOffset), m_isLoop(isLoop) {
    if (m_corners.size() < 2) {
        QDebug::LogError("BezierPath need more point");
        return;
    }
    for (std::size_t i = 1; i < m_corners.size(); ++i) m_legs.push_back(length(m_corners[i] - m_corners[i - 1]));
    if (isLoop) m_legs.push_back(length(m_corners.front() - m_corners.back()));
    for (const float leg : m_legs) m_length += leg;
}

PathPoint BezierPath::At(float part) const {
    if (m_legs.empty()) return {};
    float distance = engine::clamp01(part) * m_length;
    // With legs of 3 and 4, part 0.5 is distance 3.5, which is 0.5 along the second leg. The last
    // leg is never stepped past, so a rounding surplus can't run out of m_legs.
    std::size_t leg = 0;
    while (leg + 1 < m_legs.size() && distance > m_legs[leg]) distance -= m_legs[leg++];
    return OnLeg(static_cast<int>(leg), distance);
}

static PathPoint OnCurve(Vec3 from, Vec3 corner, Vec3 to, float part) {
    const Vec3 in = lerp(from, corner, part), out = lerp(corner, to, part);
    return {lerp(in, out, part), normalize(out - in)};
}

PathPoint BezierPath::OnLeg(int leg, float distance) const {
    const int count = static_cast<int>(m_corners.size());
    // Wraps both ways, so in a loop -1 is the last corner and `count` is the first again.
    const auto corner = [&](int index) { return m_corners[static_cast<std::size_t>((index + count) % count)]; };
    const auto around = [&](int index, float part) {
        const Vec3 at = corner(index);
        const auto towards = [&](Vec3 next) { return at + normalize(next - at) * m_curveOffset; };
        return OnCurve(towards(corner(index - 1)), at, towards(corner(index + 1)), part);
    };
    const float length = m_legs[static_cast<std::size_t>(leg)];
    const float left = length - distance;
    // A leg starts in the middle of the curve around its first corner: with an offset of 0.2,
    // distance 0.1 gives part 0.75 of that curve.
    if (distance < m_curveOffset && (m_isLoop || leg > 0)) return around(leg, 0.5f + 0.5f * distance / m_curveOffset);
    // The first half of the next corner's curve. An open path has count - 1 legs, so leg count - 2
    // is the last and runs straight to its end.
    if (left < m_curveOffset && (m_isLoop || leg < count - 2))
        return around(leg + 1, 0.5f - 0.5f * left / m_curveOffset);
    const Vec3 from = corner(leg), to = corner(leg + 1);
    return {length > 0 ? lerp(from, to, distance / length) : from, normalize(to - from)};
}

std::vector<Vec3> BezierPath::Rounded(int stepsOfHalfCurve) const {
    std::vector<Vec3> line;
    const int steps = m_curveOffset > 0 ? std::max(stepsOfHalfCurve, 1) : 0;
    for (int leg = 0; leg < static_cast<int>(m_legs.size()); ++leg) {
        const float length = m_legs[static_cast<std::size_t>(leg)];
        const auto add = [&](float distance) { line.push_back(OnLeg(leg, distance).position); };
        if (leg == 0) add(0);
        for (int i = 1; i <= steps; ++i) add(m_curveOffset * static_cast<float>(i) / static_cast<float>(steps));
        // With offset 0.2 and two steps a leg adds 0.1, 0.2, then its length minus 0.2, 0.1 and 0.
        // That last point is also where the next leg starts, so only leg 0 adds its own start.
        for (int i = steps; i >= 0; --i) {
            add(length - (steps ? m_curveOffset * static_cast<float>(i) / static_cast<float>(steps) : 0));
        }
    }
    return line;
}

}  // namespace game
