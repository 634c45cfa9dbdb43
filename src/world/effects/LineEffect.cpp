/*
 * Line effects either fill the object's LineRenderer with points, which the poles follow, or at a
 * fixed length merely place and turn the object. The colour changer leaves the work to an Animator
 * where there is one; otherwise it saves the materials before it overwrites their values, and a
 * restore puts the saved ones back. The other two components pass a switch or a size on.
 */
#include "world/effects/LineEffect.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/math/Radians.h"
#include "engine/Animator.h"
#include "engine/Named.h"
#include "engine/Tween.h"
#include "world/graphics/ShaderColor.h"

namespace game {

void LineEffectEntity::SetLinePoint(Vec3 start, Vec3 end) {
    if (FixedLength) {
        m_start = start;
        m_end = end;
        object().setPosition(start);
        // Equal points give no direction to look in, so the object then gets the identity
        // rotation.
        object().setRotation(start == end ? Quat(1, 0, 0, 0) : lookRotation(end - start));
        return;
    }
    ClearLine();
    PushLinePoints({start, end});
}
void LineEffectEntity::ClearLine() {
    object().getOrAdd<LineRenderer>().points.clear();
}
void LineEffectEntity::PushLinePoints(const std::vector<Vec3>& points) {
    if (FixedLength || points.empty()) return;
    auto& line = object().getOrAdd<LineRenderer>().points;
    line.insert(line.end(), points.begin(), points.end());
    m_start = points.front();
    m_end = points.back();
    if (StartPole) StartPole->setPosition(m_start);
    if (EndPole) EndPole->setPosition(m_end);
}
void LineEffectEntity::PushArc(Vec3 center, float radius, float startAngle, float endAngle, bool clockwise) {
    PushLinePoints(Util::ArcPoints(center, radius, startAngle, endAngle, clockwise, 15));
}
float LineEffectEntity::LineMaxWidth() const {
    const auto* const line = object().get<LineRenderer>();
    return line ? std::max(line->startWidth, line->endWidth) : 0;
}
void LineEffectEntity::BeginFadeOut() {
    auto* const line = object().get<LineRenderer>();
    if (!line) return;
    // The alphas are captured once, so each step starts from the original value and not from the
    // last faded one: 0.8 becomes 0.6 at part 0.25.
    const auto fade = [line, start = line->startColor.a, end = line->endColor.a](float part) {
        line->startColor.a = start * (1 - part);
        line->endColor.a = end * (1 - part);
    };
    tween(FadeTime, fade, &object());
}

bool EffectColorChanger::Blend(float value) {
    auto* const animator = object().get<Animator>();
    if (animator) animator->parameters[AnimationBlendID] = value;
    return animator != nullptr;
}
void EffectColorChanger::ApplyDestColor() {
    // The flag is set first. A second call would otherwise save the already coloured materials as
    // the originals, and RestoreColor couldn't bring the real ones back.
    if (std::exchange(m_isApplied, true) || Blend(1)) return;
    const Color& color = DestColor;
    const Vec4 value = ToVec4(color);
    for (Renderer* const renderer : object().getAll<Renderer>(true)) {
        m_original.emplace_back(renderer, renderer->materials);
        for (Material& material : renderer->materials) {
            // _IsCustomColor is switched on just for materials without a _LineColor. _Color is
            // written in both cases, and added where it was absent.
            if (const auto line = material.values.find("_LineColor"); line != material.values.end()) {
                line->second = value;
            } else if (const auto custom = material.values.find("_IsCustomColor"); custom != material.values.end()) {
                custom->second = 1;
            }
            material.values["_Color"] = value;
        }
    }
}
void EffectColorChanger::RestoreColor() {
    if (!std::exchange(m_isApplied, false) || Blend(0)) return;
    // Taking the list out leaves m_original empty for the next ApplyDestColor.
    for (auto& [renderer, materials] : std::exchange(m_original, {})) {
        if (renderer) renderer->materials = std::move(materials);
    }
}

void EffectManagementComponent::ActiveEffect(bool isActive) const {
    for (const Ref<Renderer>& mesh : listMesh) {
        if (mesh) mesh->setEnabled(isActive);
    }
    for (const Ref<ParticleSystem>& particles : listParticle) {
        if (!particles) continue;
        particles->emits = isActive;
        particles->object().setActive(isActive);  // this restarts the particles
    }
}
void ParticleScalar::ApplyScale(float scale) {
    // A size of zero or less is stored too, but doesn't reach the object's scale.
    particleScale = scale;
    if (scale > 0 && alsoScaleGameobject) object().localScale = Vec3(scale);
}

static const Named<LineEffectEntity> s_line;
static const Named<EffectColorChanger> s_colors;
static const Named<EffectManagementComponent> s_switch;
static const Named<ParticleScalar> s_scalar;

}  // namespace game
