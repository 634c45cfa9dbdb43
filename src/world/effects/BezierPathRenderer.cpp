/*
 * Cuts a march's route at both ends, rounds it into a BezierPath, draws it and fades it in and
 * out. GenerateLines keeps the path in m_path, and both GetTargetData methods read positions from
 * it, so they give a default point until a path has been generated. The visible alpha is held in
 * m_alpha, from which each new fade starts.
 */
#include "world/effects/BezierPathRenderer.h"

#include <cmath>

#include "core/QDebug.h"
#include "engine/Named.h"

namespace game {

static constexpr double kFadeSeconds = 0.3;
static constexpr float kAboveGround = 0.02f;

void BezierPathRenderer::awake() {
    ShowAlpha(0);
}

// Appearance

void BezierPathRenderer::SetLineTypes(LineColor color, LineType type, float width) {
    // Each type other than Single gets the joint material.
    Line->materials = {{.name = type == LineType::Single ? "TroopLine" : "TroopLine_Joint"}};
    Line->startWidth = Line->endWidth = width;
    ChangeLineColor(color);
}
void BezierPathRenderer::ChangeLineColor(LineColor color) {
    // Indexed by LineColor, so the order here has to match the enum's: Mine, Guild, Enemy,
    // InvaderEvent.
    constexpr Color kColors[] = {{0.3f, 0.9f, 0.3f}, {0.3f, 0.6f, 1}, {1, 0.25f, 0.2f}, {1, 0.6f, 0.1f}};
    Line->startColor = Line->endColor = kColors[static_cast<int>(color)];
}
void BezierPathRenderer::SetLineSpeed(float marchSpeed) {
    SetLineSpeedConst(marchSpeed * 9);
}
void BezierPathRenderer::SetLineSpeedConst(float speed) {
    Line->properties["_Speed_X"] = speed;
}

void BezierPathRenderer::ShowAlpha(float alpha) {
    m_alpha = alpha;
    if (Line) Line->properties["_LineColor"] = Vec4(1, 1, 1, alpha);
}
void BezierPathRenderer::Fade(float alpha, Callable<void()> then) {
    m_fade.cancel();
    const auto show = [this, from = m_alpha, alpha](float part) { ShowAlpha(lerp(from, alpha, part)); };
    // The time scales with the remaining change: from alpha 0.5 to 1 it takes 0.15 seconds. A fade
    // that is turned round halfway therefore neither jumps nor slows down.
    m_fade = tween(std::abs(alpha - m_alpha) * kFadeSeconds, show, &object()).onComplete(std::move(then));
}
void BezierPathRenderer::FadeIn() {
    object().setActive(true);
    Line->setEnabled(true);
    Fade(1);
}
void BezierPathRenderer::FadeOut(bool thenDestroy) {
    Fade(0, {*this, [this, thenDestroy] {
                 Line->setEnabled(false);
                 if (thenDestroy) destroy(object());
             }});
}

// Path

// Moves the start of the path to where the path leaves a circle around its first point.
static void CutStart(std::vector<Vec2>& path, float offset) {
    // The distance is measured straight from the first point, not along the path. With offset 1
    // and points (0,0), (0.5,0), (0.5,2), the middle point is dropped and the start moves 1
    // towards (0.5,2). If each later point is nearer than the offset, a single point remains.
    while (offset > 0 && path.size() > 1) {
        const Vec2 way = path[1] - path[0];
        if (length(way) >= offset) {
            path[0] += normalize(way) * offset;
            return;
        }
        path.erase(path.begin() + 1);
    }
}

float BezierPathRenderer::GenerateLines(std::span<const Vec2> path, float startOffset, float endOffset) {
    // The former path and its drawn points stay in place here. If the cuts below leave only one
    // point, both become empty instead.
    if (path.size() < 2) {
        QDebug::LogError("Invalid Path Line Count : {0}", path.size());
        return 0;
    }
    std::vector<Vec2> left(path.begin(), path.end());
    CutStart(left, startOffset);
    // CutStart only works on the front, so the path is turned round for its end and turned back to
    // keep the direction of the march.
    std::ranges::reverse(left);
    CutStart(left, endOffset);
    std::ranges::reverse(left);
    std::vector<Vec3> corners;
    for (const Vec2& point : left) corners.emplace_back(point.x, kAboveGround, point.y);
    m_path = BezierPath(std::move(corners), curveOffset, isLooping);
    Line->points = m_path.Rounded(curveSegment);
    return m_path.Length();
}
void BezierPathRenderer::ClearPath() {
    m_path = {};
    Line->points.clear();
}

PathPoint BezierPathRenderer::GetTargetData(float part, float startOffset, float targetOffset, float offset) const {
    const float whole = m_path.Length(), used = whole - startOffset + targetOffset;
    if (whole <= 0) return {};
    if (used < 0) {
        PathPoint start = m_path.At(0);
        start.position += start.direction * used;
        return start;
    }
    // On a line of 10 with startOffset 2 and targetOffset 1, the way is 9 long, and part 0.5
    // without offset lies at 0.2 + 0.45 = 0.65 of the line.
    const float at = startOffset / whole + used / whole * (clamp01(part) + offset / whole);
    PathPoint place = m_path.At(at);
    // At clamps to the ends of the line; the surplus carries the point on along the direction
    // there.
    place.position += place.direction * ((at - clamp01(at)) * used);
    // Puts the point on the ground, without the line's kAboveGround.
    place.position.y = place.direction.y = 0;
    return place;
}
PathPoint BezierPathRenderer::GetTargetData(float part, Vec3 offset) const {
    const float whole = m_path.Length();
    if (whole <= 0) return {};
    const float distance = offset.z + clamp01(part) * whole;
    PathPoint place = m_path.At(distance / whole);
    // Only the near side is extended: past the far end, At's clamp holds the point at the end.
    if (distance < 0) place.position += place.direction * distance;
    // The direction turned a quarter to the right: for (0, 0, 1) it is (1, 0, 0). offset.y isn't
    // used.
    place.position += normalize(Vec3(place.direction.z, 0, -place.direction.x)) * offset.x;
    return place;
}

static const Named<BezierPathRenderer> s_line;

}  // namespace game
