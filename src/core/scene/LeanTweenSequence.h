// Short scripts of tweens, pauses and calls, one step after the other. A key finds a running one again:
//     LeanTweenSequence::Sequence()
//         .SetId("GUI_MarketWindow.PlayItemListRefreshAnim")
//         .Append(engine::moveLocal, card, {0, 40, 0}, 0.3)
//         .AppendInterval(1)
//         .AppendCallback({this, &GUI_MarketWindow::ShowNext})
//         .Play();
// What plays under a key ends when another one is played under it. A step may also be any tween that a function starts.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/Callable.h"
#include "engine/Tween.h"

namespace game {

class LeanTweenQueue {  // copies mean the same one
public:
    using Call = engine::Callable<void()>;
    using Ease = engine::Ease;
    static constexpr int kNextStep = -1;

    LeanTweenQueue();

    // Each makes a step of its own, unless it gets the number of another one, from 0: those start together, and the
    // next step begins when the first of them has ended. `complete` runs at the end of this tween.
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
    LeanTweenQueue& OnStart(Call call);     // the first of step 0, in each round of a loop
    LeanTweenQueue& OnComplete(Call call);  // after the last step, in each round of a loop

    LeanTweenQueue& SetId(std::string_view key, engine::SceneObject* owner = nullptr);
    LeanTweenQueue& SetGameObject(engine::SceneObject* owner);  // pauses and calls end with it
    LeanTweenQueue& Play();                                     // the calls of its first step run at once
    LeanTweenQueue& PlayLoop();                                 // until it is killed
    void Dispose();                                             // stops it where it is

    struct State;

private:
    std::shared_ptr<State> m_state;
};

namespace LeanTweenSequence {

LeanTweenQueue Sequence();
bool IsTweening(std::string_view key);
// Stops it where it is. With `complete` its OnComplete runs too, in the next frame.
void Kill(std::string_view key, bool complete = false);
void Dispose();  // all of them, and all other tweens

}  // namespace LeanTweenSequence

// Beside the engine's own changes, those of one axis.
engine::Tween MoveY(engine::SceneObject* object, float to, double seconds);  // in the world
engine::Tween MoveLocalX(engine::SceneObject* object, float to, double seconds);
engine::Tween MoveLocalY(engine::SceneObject* object, float to, double seconds);
engine::Tween MoveLocalZ(engine::SceneObject* object, float to, double seconds);

}  // namespace game
