// Starts a state of an animator and tells when it has played through once.
//     AnimatorExtension::Play(animator, "open", true, {this, &GUI_Window::OnOpenPlayed});
//
// Without isPlayForce a state that plays already isn't started again. On an inactive animator it starts when that
// becomes active. `playDone` gets true at the end, and false when there was nothing to play; of an animator destroyed
// meanwhile Play tells nothing. A new request with a callable takes the place of the one before.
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
void StopCallback(engine::Animator* animator);  // the state goes on, but nobody is told of its end
}  // namespace AnimatorExtension

// `co_await WaitForAnimator(animator, "open")`: while this state plays its first pass.
engine::Wait WaitForAnimator(engine::Animator* animator, std::string stateName, int layer = 0);
// `co_await Play(animator, "open")`: starts it and waits for its end, 5 s at the latest. What isn't there takes no
// time.
engine::Wait Play(engine::Animator* animator, std::string_view stateName);

}  // namespace game
