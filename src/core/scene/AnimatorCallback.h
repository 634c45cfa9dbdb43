// Watches the animators whose callers want to know when a state has played; see AnimatorExtension.h.
#pragma once
#include <vector>

#include "core/TMonoSingleton.h"

namespace engine {
class Animator;
}

namespace game {

class AnimatorCallback : public TMonoSingleton<AnimatorCallback> {
public:
    struct Request;
    static void Play(Request request);
    static void Stop(const engine::Animator* animator);
    static void StopAll();

private:
    struct Watch {
        engine::Ref<engine::Animator> animator;
        engine::RoutineHandle routine;
    };
    static engine::Routine PlayAndWait(Request request);
    std::vector<Watch> m_watches;
};

}  // namespace game
