/*
 * Moves a playing effect with its target and decides when it ends. start sets the first wake time
 * from LifeTime or from the particles, and lateUpdate does nothing but placement until then. The
 * end has two phases: BeginEnd marks the effect as done and leaves time for particles and line to
 * fade, and the next wake calls OnFinished and then Stop.
 */
#include "world/effects/EffectEntity.h"

#include <algorithm>
#include <limits>

#include "data/assets/ResourcesEx.h"
#include "engine/Animator.h"
#include "engine/Frame.h"
#include "engine/Particles.h"
#include "world/effects/LineEffect.h"

namespace game {

static constexpr double kLookAgain = 0.1;  // seconds between checks; nobody sees if an effect stays a little longer

void EffectEntity::Stop() {
    // Taken first, because after destroyNow this component is gone and none of its members may be
    // used.
    SceneObject& played = object();
    destroyNow(*this);
    ResourcesEx::Destroy(&played);
}
void EffectEntity::ResetParticles() {
    for (ParticleSystem* const particles : object().getAll<ParticleSystem>(true)) particles->play();
}
void EffectEntity::SetParticlesEmission(bool enable) {
    for (ParticleSystem* const particles : object().getAll<ParticleSystem>(true)) particles->emits = enable;
}

void EffectEntity::start() {
    // Remembered because TargetToFollow becomes null when the target is destroyed, which must
    // differ from never having had one.
    m_follows = TargetToFollow != nullptr;
    m_wakeTime = frame().time + std::max(LifeTime, 0.0f);
    if (LifeTime > 0) return;
    const bool isAnimated = !object().getAll<Animator>().empty();
    float emission = 0;
    for (const ParticleSystem* const particles : object().getAll<ParticleSystem>()) {
        m_particleTime = std::max(m_particleTime, particles->startLifetime);
        emission = std::max(emission, particles->duration);
    }
    if (!isAnimated) {
        // With a startLifetime of 2 and a duration of 3, the first check comes after 3 seconds and
        // m_particleTime is 5.
        m_particleTime += emission;
        m_wakeTime += emission;
    }
}

void EffectEntity::lateUpdate() {
    if (m_follows && TargetToFollow && TargetToFollow->active()) {
        object().setPosition(TargetToFollow->position());
        object().setRotation(TargetToFollow->rotation());
    } else if (m_follows && LifeTime <= 0 && !m_isDone) {
        return BeginEnd();
    } else if (FixedRotation) {
        // Set again each frame, since a turning parent would otherwise turn an attached effect
        // with it.
        object().setRotation(*FixedRotation);
    }
    if (frame().time < m_wakeTime) return;
    if (m_isDone) {
        // The callback may stop this very effect. The copy keeps the callable alive during the
        // call, and the Ref tells whether there is still something to stop.
        const Ref<EffectEntity> self = *this;
        const auto onFinished = OnFinished;
        onFinished();
        if (self) Stop();
    } else if (LifeTime > 0 || IsOver()) {
        BeginEnd();
    } else {
        m_wakeTime = frame().time + kLookAgain;
    }
}
void EffectEntity::BeginEnd() {
    m_isDone = true;
    m_wakeTime = frame().time + m_particleTime + DestroyDelayTime;
    if (auto* const line = object().get<LineEffectEntity>()) {
        line->BeginFadeOut();
        m_wakeTime += line->FadeTime;
    }
}

// An animated effect is over when none of its AnimStateNames plays any more. Without names only the caller ends it.
bool EffectEntity::IsOver() const {
    const auto isEmitting = [](const ParticleSystem* particles) { return particles->isEmitting(); };
    const auto particles = object().getAll<ParticleSystem>();
    const auto animators = object().getAll<Animator>();
    if (std::ranges::any_of(particles, isEmitting)) return false;
    // An effect with neither particles nor animators is never over by itself; it needs a LifeTime,
    // a lost target or Stop.
    if (animators.empty()) return !particles.empty();
    const auto plays = [&](const AnimatorState& state) {
        return std::ranges::count(AnimStateNames, state.name) && (state.loop || state.normalizedTime < 1);
    };
    // Only the first animator counts. During a transition the next state counts too, so passing
    // from one named state to another doesn't end the effect.
    const Animator& animator = *animators.front();
    return !AnimStateNames.empty() && !plays(animator.state()) &&
           !(animator.inTransition() && plays(animator.nextState()));
}

}  // namespace game
