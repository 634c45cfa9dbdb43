// Plays tweens, pauses and callbacks, one step after the other. A running sequence is found again by its key:
//     LeanTweenSequence::Sequence()
//         .SetId("GUI_MarketWindow.PlayItemListRefreshAnim")
//         .Append(engine::moveLocal, card, {0, 40, 0}, 0.3)
//         .AppendInterval(1)
//         .AppendCallback({this, &GUI_MarketWindow::ShowNext})
//         .Play();
// A sequence ends when another one is played with the same key. A step may also be a function that starts any tween.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Callable.h"
#include "engine/Tween.h"

namespace game {

class LeanTweenQueue {  // copies refer to the same sequence
public:
    using Call = engine::Callable<void()>;
    using Ease = engine::Ease;
    static constexpr int kNextStep = -1;

    LeanTweenQueue();

    // Each call adds a step, unless `step` is the number of an existing one (from 0). Tweens of one step start
    // together, and the next step begins when the first of them in the list has ended. `complete` is called at this
    // tween's end.
    template <class To>
    LeanTweenQueue& Append(engine::Tween (*action)(engine::SceneObject*, To, double), engine::SceneObject* target,
                           std::type_identity_t<To> to, double seconds, int step = kNextStep, Ease ease = Ease::Linear,
                           Call complete = {}) {
        return Append([=, target = engine::Ref(target)] { return action(target, to, seconds).ease(ease); }, step,
                      std::move(complete));
    }
    LeanTweenQueue& Append(std::function<engine::Tween()> start, int step = kNextStep, Call complete = {});
    LeanTweenQueue& AppendInterval(double seconds, int step = kNextStep);
    LeanTweenQueue& AppendCallback(Call call, int step = kNextStep);
    LeanTweenQueue& OnStart(Call call);     // at the beginning of step 0, in each round of a loop
    LeanTweenQueue& OnComplete(Call call);  // after the last step, in each round of a loop

    LeanTweenQueue& SetId(std::string_view key, engine::SceneObject* owner = nullptr);
    LeanTweenQueue& SetGameObject(engine::SceneObject* owner);  // if it is destroyed in a pause, the sequence ends
    LeanTweenQueue& Play();                                     // callbacks of the first step run at once
    LeanTweenQueue& PlayLoop();                                 // until it is killed
    void Dispose();                                             // stops it where it is

    struct State;

private:
    std::shared_ptr<State> m_state;
};

namespace LeanTweenSequence {

LeanTweenQueue Sequence();
bool IsTweening(std::string_view key);
// Stops the sequence where it is. With `complete`, its OnComplete is called too, in the next frame.
void Kill(std::string_view key, bool complete = false);
void Dispose();  // stops all sequences, and all other tweens

}  // namespace LeanTweenSequence

// Tweens that move an object along one axis, in addition to those of the engine.
engine::Tween MoveY(engine::SceneObject* object, float to, double seconds);  // in the world
engine::Tween MoveLocalX(engine::SceneObject* object, float to, double seconds);
engine::Tween MoveLocalY(engine::SceneObject* object, float to, double seconds);
engine::Tween MoveLocalZ(engine::SceneObject* object, float to, double seconds);

}  // namespace game
