// What the template of an effect can be, beside its particles.
#pragma once
#include <vector>

#include "engine/Bound.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

// It lies between two points of the world, such as the line by which a skill is aimed.
class LineEffectEntity final : public Component {
public:
    Setting<bool> FixedLength{"FixedLength"};  // it only starts at the first, and points to the second
    Link<SceneObject> StartPole{"StartPole"}, EndPole{"EndPole"};

    float FadeTime = 1;  // seconds, at its end

    void SetLinePoint(Vec3 start, Vec3 end);
    // What has no fixed length can also go on and on.
    void ClearLine();
    void PushLinePoints(const std::vector<Vec3>& points);
    // Radians: 0 points ahead along z, and growing angles turn to x. What is pushed next brings its last point.
    void PushArc(Vec3 center, float radius, float startAngle, float endAngle, bool clockwise);
    float LineMaxWidth() const;
    void BeginFadeOut();
    Vec3 GetStartPosition() const { return StartPole ? StartPole->position() : m_start; }
    Vec3 GetEndPosition() const { return EndPole ? EndPole->position() : m_end; }

private:
    Vec3 m_start{0, 0, 0}, m_end{0, 0, 0};
};

// It can be shown in another colour for a while: where a skill can't be fired.
class EffectColorChanger final : public Component {
public:
    Setting<Color> DestColor{"DestColor"};
    Setting<std::string> AnimationBlendID{"AnimationBlendID"};  // its animator changes it, if it has one

    void ApplyDestColor();
    void RestoreColor();
    bool IsApplied() const { return m_isApplied; }

private:
    bool Blend(float value);
    std::vector<std::pair<Ref<Renderer>, std::vector<Material>>> m_original;
    bool m_isApplied = false;
};

// Its meshes and particles can be switched off while something else is shown.
class EffectManagementComponent final : public Component {
public:
    Links<Renderer> listMesh{"listMesh"};
    Links<ParticleSystem> listParticle{"listParticle"};
    void ActiveEffect(bool isActive) const;
};

// One of any size.
class ParticleScalar final : public Component {
public:
    static void describe(Class<ParticleScalar>& c) { c.message<&ParticleScalar::ApplyScale>("ApplyScale"); }
    Setting<float> particleScale{"particleScale", 1};
    Setting<bool> alsoScaleGameobject{"alsoScaleGameobject", true};
    void ApplyScale(float scale);
};

}  // namespace game
