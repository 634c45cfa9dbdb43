// Plays the states of a unit's model, wherever it stands: in a battle, on the field, in the base, in a window.
//     auto& animator = model.getOrAdd<UnitAnimator>();
//     animator.Play("attack", 0.2f, 0, {*this, [this](bool played) { … }});
// A looping state never ends, so its callback isn't called.
#pragma once
#include <string>
#include <string_view>

#include "engine/Animator.h"
#include "engine/Bound.h"
#include "engine/Timer.h"

namespace game {
using namespace engine;

// A model whose poses were baked: its clips are listed, and it has a single layer.
class BaseAnimation : public Animator {
public:
    static void describe(Class<BaseAnimation>& c) { c.base<Animator>().copiesWhole(); }
    Setting<std::string> defaultAnimationName{"defaultAnimationName"};  // plays first, or else one of the clips
    Setting<Vec3> RotationPivotPos{"RotationPivotPos"};  // the point about which the model's turret turns
    float RotationAngle = 0;                             // degrees
    void SetObjectScale(float scale);                    // below 1 it fades away
    void onEnable() override;
};

class UnitAnimator : public Component {
public:
    using Done = Callable<void(bool played)>;  // false: another state came first
    enum class UnitType { Battle, UI, Story };

    bool Play(std::string_view state, float blendSeconds = 0, int layer = 0, Done done = {});  // false: it can't play
    void Stop();  // tells whoever waits for the end, except of a baked model; the state plays on
    bool HasAnimation(std::string_view state) const { return m_animator->hasState(state); }
    bool IsPlaying(std::string_view state, int layer = 0) const { return Shown(layer).name == state; }
    const AnimatorState& Shown(int layer = 0) const;  // during a blend, the next state
    const std::string& LastState() const { return m_lastState; }
    float Length(int layer = 0) const;  // seconds that the state takes

    float Speed() const { return m_animator->speed; }
    void SetSpeed(float speed);
    int LayerCount() const { return IsBaked() ? 1 : 2; }  // body; upper body
    void FadeLayerWeight(int layer, float from, float to, float seconds);

    bool IsBaked() const { return Baked() != nullptr; }
    BaseAnimation* Baked() const { return dynamic_cast<BaseAnimation*>(m_animator.get()); }  // or null
    Animator& Engine() const { return *m_animator; }  // for AnimatorExtension, which can wait until it is active

    // A controller has the states of a kind of unit, apart from its model.
    static std::string ControllerName(UnitType type, std::string_view unit);
    bool AttachController(UnitType type, std::string_view unit);  // false: there are none
    const std::string& Controller() const { return m_controller; }

    void awake() override;
    void onEnable() override;

private:
    void Cut();
    void AwaitEnd();

    Ref<Animator> m_animator;
    std::string m_lastState, m_controller;
    Done m_done;
    int m_layer = 0;  // the layer that plays
    Subscription m_end;
};

}  // namespace game
