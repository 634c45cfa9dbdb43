// Starts a state of an animator and tells when it has played through once.
//     AnimatorExtension::Play(animator, "open", true, {this, &GUI_Window::OnOpenPlayed});
//
// Without isPlayForce, the animator's present state isn't restarted, even if it has ended. On an inactive animator, the
// state starts when the animator becomes active. `playDone` gets true once the state has ended, another one plays or
// the animator is inactive, and false without an animator or a state; if the animator is destroyed meanwhile, Play
// doesn't call it. A new request with a `playDone` replaces the animator's previous one.
#pragma once
#include <string>
#include <string_view>

#include "engine/Animator.h"
#include "engine/Callable.h"

namespace game {

using PlayDone = engine::Callable<void(bool)>;

namespace AnimatorExtension {
void Play(engine::Animator* animator, std::string_view stateName, bool isPlayForce, PlayDone playDone = {});
void Play(engine::Animator* animator, std::string_view stateName, int layer, bool isPlayForce, PlayDone playDone = {});
void PlayInFixedTime(engine::Animator* animator, std::string_view stateName, int layer, float fixedTime,
                     bool isPlayForce, PlayDone playDone = {});
void CrossFadeInFixedTime(engine::Animator* animator, std::string_view stateName, float fixedTransitionDuration,
                          int layer, bool isPlayForce, PlayDone playDone = {});
void StopCallback(engine::Animator* animator);  // the state goes on, but its playDone isn't called
}  // namespace AnimatorExtension

// `co_await WaitForAnimator(animator, "open")` waits until the state has played once, or another one plays.
engine::Wait WaitForAnimator(engine::Animator* animator, std::string stateName, int layer = 0);
// `co_await Play(animator, "open")` starts a state and waits for its end, at most 5 seconds. It doesn't wait if the
// animator or the state is missing.
engine::Wait Play(engine::Animator* animator, std::string_view stateName);

}  // namespace game
