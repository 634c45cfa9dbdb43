// Moves values gradually from what they are to a target, from the next frame on.
//     moveLocal(card, {0, 40, 0}, 0.3).ease(Ease::OutBack).onComplete({this, &GUI_Cards::ShowNext});
#pragma once
#include <functional>
#include <memory>

#include "engine/SceneObject.h"
#include "engine/Timer.h"

namespace engine {

enum class Ease {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InSine,
    OutSine,
    InOutSine,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    Punch,  // swings out and back to the start, less each time
};
float eased(Ease ease, float part);

// A handle of one running change. Copies refer to the same change; a default one to none.
class Tween {
public:
    Tween() = default;
    int id() const;                  // 0 for none
    explicit operator bool() const;  // still runs
    Tween& ease(Ease ease);
    Tween& delay(double seconds);
    Tween& loops(int count, bool backAndForth = false);  // -1: until it is cancelled
    Tween& clock(TimeKind kind);
    // The object may outlive the caller. A method, or {*this, [] {…}}, isn't called once its component is destroyed.
    Tween& onComplete(Callable<void()> call);  // replaces the one before
    void cancel();                             // without calling onComplete

    struct State;
    explicit Tween(std::shared_ptr<State> state) : m_state(std::move(state)) {}

private:
    std::shared_ptr<State> m_state;
};

// These end without calling onComplete when the object is destroyed. For a null object, none is started.
Tween move(SceneObject* object, Vec3 to, double seconds);
Tween moveLocal(SceneObject* object, Vec3 to, double seconds);
Tween rotateTo(SceneObject* object, Vec3 angles, double seconds);
Tween rotateLocal(SceneObject* object, Vec3 angles, double seconds);
Tween rotateAround(SceneObject* object, Vec3 axis, float angle, double seconds);
Tween scaleTo(SceneObject* object, Vec3 to, double seconds);
Tween fade(SceneObject* object, float alpha, double seconds);  // of the object's widget or panel
Tween tint(SceneObject* object, Color to, double seconds);
// Any other change: `apply` gets the eased progress, mostly between 0 and 1.
Tween tween(double seconds, std::function<void(float part)> apply, SceneObject* owner = nullptr);
Tween delayedCall(double seconds, Callable<void()> call, SceneObject* owner = nullptr);

Tween findTween(int id);
void cancelTweens(const SceneObject& object);
void cancelAllTweens();

}  // namespace engine
