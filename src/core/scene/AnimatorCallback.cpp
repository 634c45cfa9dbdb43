/*
 * Starts animator states and reports back once when they are over. The AnimatorExtension functions
 * pack their arguments into a Request, whose `play` holds the one call that differs between them,
 * and pass it to AnimatorCallback::Play. Without a callback the state starts at once; with one,
 * the routine PlayAndWait starts it, waits and calls back. Those routines are kept in m_watches,
 * where Stop finds them by animator. WaitForAnimator holds the test for the end, which the routine
 * and the awaitable Play share.
 */
#include "core/scene/AnimatorCallback.h"

#include <functional>

#include "core/scene/AnimatorExtension.h"
#include "engine/Frame.h"

namespace game {
using engine::Animator;

enum class ForDestroyed { Silent, FalseWhenItPlayed, False };  // what playDone gets if the animator is destroyed

struct AnimatorCallback::Request {
    engine::Ref<Animator> animator;
    std::string stateName;
    int layer;
    bool isPlayForce;
    PlayDone playDone;
    ForDestroyed forDestroyed;
    std::function<void(Animator&)> play;
};

// During a transition the target counts as the current state. A state that is just being faded in
// is therefore neither started again nor mistaken for one that another has replaced.
static const engine::AnimatorState& Current(const Animator& animator, int layer) {
    return animator.inTransition(layer) ? animator.nextState(layer) : animator.state(layer);
}

static void Start(const AnimatorCallback::Request& request) {
    Animator& animator = *request.animator;
    const bool plays = animator.active() && Current(animator, request.layer).name == request.stateName;
    if (request.isPlayForce || !plays) request.play(animator);
}

void AnimatorCallback::Play(Request request) {
    CreateInstance();
    if (!request.animator || request.stateName.empty()) {
        request.playDone(false);
    } else if (!ValidInstance()) {  // the game is quitting
        request.play(*request.animator);
        request.playDone(false);
    } else if (!request.playDone) {
        Start(request);
    } else {
        // Stop compares the animator but not the layer, so a request on layer 1 also ends the wait
        // for one on layer 0.
        Stop(request.animator);
        const engine::Ref<Animator> animator = request.animator;
        Instance().m_watches.push_back({animator, Instance().run(PlayAndWait(std::move(request)))});
    }
}

void AnimatorCallback::Stop(const Animator* animator) {
    if (!animator || !ValidInstance()) return;
    // Erasing goes by the handle, after stop(), and not by the animator. Watches of other
    // animators whose handle has become false leave the list here too.
    std::erase_if(Instance().m_watches, [&](Watch& watch) {
        if (watch.animator == animator) watch.routine.stop();
        return !watch.routine;
    });
}

void AnimatorCallback::StopAll() {
    if (!ValidInstance()) return;
    // The list is emptied before the first stop, so a change to m_watches during the loop can't
    // disturb the iteration.
    for (Watch& watch : std::exchange(Instance().m_watches, {})) watch.routine.stop();
}

engine::Routine AnimatorCallback::PlayAndWait(Request request) {
    // Refers to the routine's own copy of the request. The animator can be destroyed during any
    // wait, so it is tested again after each one.
    const auto& animator = request.animator;
    while (animator && !animator->active()) co_await engine::nextFrame();
    if (animator) {
        Start(request);
        // Without this frame, the wait below could still see the earlier state and take its
        // different name for the end.
        co_await engine::nextFrame();  // by then it has entered the state
    }
    // Taken after the frame: an animator destroyed right after Start counts as not played, and
    // FalseWhenItPlayed then stays silent.
    const bool played = animator;
    co_await WaitForAnimator(animator, request.stateName, request.layer);
    if (animator) {
        request.playDone(true);
    } else if (request.forDestroyed == ForDestroyed::False ||
               (played && request.forDestroyed == ForDestroyed::FalseWhenItPlayed)) {
        request.playDone(false);
    }
}

engine::Wait WaitForAnimator(Animator* animator, std::string stateName, int layer) {
    return engine::until([animator = engine::Ref<Animator>(animator), stateName = std::move(stateName), layer] {
        if (!animator || !animator->active()) return true;
        const engine::AnimatorState& state = Current(*animator, layer);
        // normalizedTime 1 is one full pass: 0.4 goes on waiting, 1.2 ends the wait.
        return state.name != stateName || state.normalizedTime >= 1;
    });
}

engine::Wait Play(Animator* animator, std::string_view stateName) {
    constexpr double kLongest = 5;
    if (animator) animator->play(stateName);
    // The deadline is fixed when the wait is made: begun at realTime 12, it ends at 17 at the
    // latest, whatever the animator does.
    return engine::until(
        [end = engine::frame().realTime + kLongest, played = WaitForAnimator(animator, std::string(stateName)).ready] {
            return engine::frame().realTime >= end || played();
        });
}

void AnimatorExtension::Play(Animator* animator, std::string_view stateName, bool isPlayForce, PlayDone playDone) {
    Play(animator, stateName, 0, isPlayForce, std::move(playDone));
}

void AnimatorExtension::Play(Animator* animator, std::string_view stateName, int layer, bool isPlayForce,
                             PlayDone playDone) {
    // An inactive animator may start the state many frames later, so the closure needs a string of
    // its own; the caller's view could be gone by then.
    const std::string state(stateName);
    AnimatorCallback::Play({animator, state, layer, isPlayForce, std::move(playDone), ForDestroyed::Silent,
                            [=](Animator& to) { to.play(state, layer); }});
}

void AnimatorExtension::PlayInFixedTime(Animator* animator, std::string_view stateName, int layer, float fixedTime,
                                        bool isPlayForce, PlayDone playDone) {
    const std::string state(stateName);
    AnimatorCallback::Play({animator, state, layer, isPlayForce, std::move(playDone), ForDestroyed::False,
                            [=](Animator& to) { to.playInFixedTime(state, layer, fixedTime); }});
}

void AnimatorExtension::CrossFadeInFixedTime(Animator* animator, std::string_view stateName,
                                             float fixedTransitionDuration, int layer, bool isPlayForce,
                                             PlayDone playDone) {
    const std::string state(stateName);
    AnimatorCallback::Play({animator, state, layer, isPlayForce, std::move(playDone), ForDestroyed::FalseWhenItPlayed,
                            [=](Animator& to) { to.crossFade(state, fixedTransitionDuration, layer); }});
}

void AnimatorExtension::StopCallback(Animator* animator) {
    AnimatorCallback::Stop(animator);
}

}  // namespace game
