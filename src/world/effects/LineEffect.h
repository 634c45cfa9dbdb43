// Components that the template of an effect can have beside its particles.
#pragma once
#include <vector>

#include "engine/Bound.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

// An effect between two points of the world, such as the line by which a skill is aimed.
class LineEffectEntity final : public Component {
public:
    Setting<bool> FixedLength{"FixedLength"};  // it only starts at the first point, and turns to the second
    Link<SceneObject> StartPole{"StartPole"}, EndPole{"EndPole"};

    float FadeTime = 1;  // seconds, at the end of the effect

    void SetLinePoint(Vec3 start, Vec3 end);
    // A line without a fixed length can also run through any number of points.
    void ClearLine();
    void PushLinePoints(const std::vector<Vec3>& points);
    // Angles are in radians: 0 points ahead along z, and growing angles turn to x. The end of the arc isn't part of it:
    // what is pushed next has to begin there.
    void PushArc(Vec3 center, float radius, float startAngle, float endAngle, bool clockwise);
    float LineMaxWidth() const;
    void BeginFadeOut();
    Vec3 GetStartPosition() const { return StartPole ? StartPole->position() : m_start; }
    Vec3 GetEndPosition() const { return EndPole ? EndPole->position() : m_end; }

private:
    Vec3 m_start{0, 0, 0}, m_end{0, 0, 0};
};

// Shows the effect in another colour for a while, such as where a skill can't be fired.
class EffectColorChanger final : public Component {
public:
    Setting<Color> DestColor{"DestColor"};
    Setting<std::string> AnimationBlendID{"AnimationBlendID"};  // parameter that changes an animated effect's colour

    void ApplyDestColor();
    void RestoreColor();
    bool IsApplied() const { return m_isApplied; }

private:
    bool Blend(float value);
    std::vector<std::pair<Ref<Renderer>, std::vector<Material>>> m_original;
    bool m_isApplied = false;
};

// Switches the effect's meshes and particles off while something else is shown.
class EffectManagementComponent final : public Component {
public:
    Links<Renderer> listMesh{"listMesh"};
    Links<ParticleSystem> listParticle{"listParticle"};
    void ActiveEffect(bool isActive) const;
};

// Lets the effect have any size.
class ParticleScalar final : public Component {
public:
    static void describe(Class<ParticleScalar>& c) { c.message<&ParticleScalar::ApplyScale>("ApplyScale"); }
    Setting<float> particleScale{"particleScale", 1};
    Setting<bool> alsoScaleGameobject{"alsoScaleGameobject", true};
    void ApplyScale(float scale);
};

}  // namespace game
