// Plays an animation of a model with baked poses in step with the cutscene's time.
#include <cmath>

#include "core/scene/TransformExtensionMethods.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "world/UnitAnimator.h"
#include "world/graphics/BakedLook.h"

namespace game {

struct BaseAnimationControlAsset final : Clip {
    Setting<std::string> animName{"animName"};  // empty: the animation that is playing already
    Setting<bool> useMotionTrail{"useMotionTrail"};

    void enter() override {
        SceneObject* const model = actor();
        const auto all = model ? model->getAll<BaseAnimation>() : std::vector<BaseAnimation*>();
        // Only the first animation found is driven. Without one, play() and leave() leave the
        // model's animation alone.
        m_animation = all.empty() ? nullptr : all.front();
        if (!m_animation) return;
        m_shown = animName->empty() ? m_animation->state().name : animName.value;
        // At speed 0 the animation doesn't advance by itself, so play() alone decides the pose.
        // The old speed is kept for leave().
        m_speed = std::exchange(m_animation->speed, 0);
        m_look = GetComponentRecursive<BakedLook>(*model);
        if (m_look) m_hadTrail = std::exchange(m_look->UseMotionTrail.value, useMotionTrail.value);
    }
    void leave() override {
        if (m_animation) m_animation->speed = m_speed;
        if (m_look) m_look->UseMotionTrail = m_hadTrail;
    }
    void play(float time) override {
        const float length = m_animation ? m_animation->clipLength(m_shown) : 0;
        // Covers a missing animation and also keeps a length of 0 out of the divisions below.
        if (length <= 0) return;
        const bool loops = m_animation->clips.find(m_shown)->second.loop;
        // The place is given as a fraction of the length. With a length of 2 and a time of 5, a
        // loop is at fmod(5, 2) / 2 = 0.5, while any other animation stays at its end, min(2.5, 1)
        // = 1.
        m_animation->play(m_shown, 0, loops ? std::fmod(time, length) / length : std::min(time / length, 1.0f));
    }

    Ref<BaseAnimation> m_animation;
    std::string m_shown;
    float m_speed = 1;
    Ref<BakedLook> m_look;
    bool m_hadTrail = false;
};
static const Named<BaseAnimationControlAsset> s_named;

}  // namespace game
