/*
 * Keeps up to one line and one bunch of goal marks for a squad, found by its id. A line has to be
 * created before segments or arcs can be pushed into it; without one, a push returns false.
 * Removing a line forgets it at once while its effect fades out separately, so a new line can be
 * created for the same squad in the meantime.
 */
#include "world/battle/SquadPaths.h"

#include <cmath>

#include "engine/Tween.h"
#include "world/camera/Picking.h"

namespace game {
using Effects = CLIENT_EFFECT_INFO;

static constexpr float kShortest = 0.001f;

// Where no ground is found, the point is used as it is, so a path is still drawn there.
static Vec3 OnGround(Vec3 point) {
    return Util::GetGroundPos(point, Effects::BATTLE_GROUND_OFFSETY).value_or(point);
}

LineEffectEntity* SquadPaths::CreatePathLine(const ObjID& squad, const Look& look) {
    RemovePathLine(squad);
    const auto* const row = Effects::Instance().GetTABLE(look.effect);
    const auto effect =
        row ? EffectManager::PlayEffect(row->AssetName, nullptr, {.lifeTime = look.lifeTime}) : Ref<EffectEntity>();
    if (!effect) return nullptr;
    auto& line = effect->object().getOrAdd<LineEffectEntity>();
    line.ClearLine();
    line.FadeTime = look.fadeTime;
    auto* const colors = effect->object().get<EffectColorChanger>();
    if (look.inDestColor && colors) colors->ApplyDestColor();
    m_lines[squad] = line;
    return &line;
}
bool SquadPaths::PushPathLine(const ObjID& squad, Vec3 start, Vec3 end) {
    const auto line = m_lines.find(squad);
    const Vec3 way = end - start;
    // The squared length is compared here, so the limit is about 0.032 units: a step of 0.03 gives
    // 0.0009 and is refused.
    if (dot(way, way) < kShortest || line == m_lines.end() || !line->second) return false;
    const Vec3 above(0, line->second->LineMaxWidth() / 2, 0);
    line->second->PushLinePoints({OnGround(start) + above, OnGround(end) + above});
    return true;
}
bool SquadPaths::PushPathArc(const ObjID& squad, Vec3 center, float radius, float startAngle, float endAngle,
                             bool clockwise) {
    const auto line = m_lines.find(squad);
    const bool isSeen = radius > kShortest && std::abs(startAngle - endAngle) > kShortest;
    if (!isSeen || line == m_lines.end() || !line->second) return false;
    // Unlike the ends of a straight line, the center isn't put on the ground; the caller's height
    // counts, raised by half the line's width.
    const Vec3 above(0, line->second->LineMaxWidth() / 2, 0);
    line->second->PushArc(center + above, radius, startAngle, endAngle, clockwise);
    return true;
}
void SquadPaths::RemovePathLine(const ObjID& squad) {
    const auto line = m_lines.find(squad);
    if (line == m_lines.end()) return;
    if (line->second) {
        line->second->BeginFadeOut();
        // The effect has to outlive the map entry erased below, or the fade couldn't be seen; it
        // is stopped after FadeTime.
        auto& effect = *line->second->object().get<EffectEntity>();
        delayedCall(line->second->FadeTime, {effect, [&effect] { effect.Stop(); }}, &effect.object());
    }
    m_lines.erase(line);
}

void SquadPaths::CreatePathMark(const ObjID& squad, Vec3 position) {
    // Starts with an empty bunch, or the marks of the squad's earlier goal would stay in it beside
    // the new ones.
    m_marks.erase(squad);
    for (const std::int64_t kind : {Effects::FX_BATTLE_POINT_MOVE_01, Effects::FX_BATTLE_POINT_MOVE_02}) {
        m_marks[squad].Add(EffectManager::PlayEffect(kind, nullptr, {.position = OnGround(position)}));
    }
}
void SquadPaths::RemovePathLineMark(const ObjID& squad) {
    RemovePathLine(squad);
    m_marks.erase(squad);
}

}  // namespace game
