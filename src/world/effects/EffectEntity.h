// One play of an effect. It ends by itself, or with Stop; whoever holds a Ref sees it gone then.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

class EffectEntity : public Component {
public:
    float LifeTime = 0;          // seconds; none: as long as its particles, or one of its states, last
    float DestroyDelayTime = 0;  // seconds that it still stands there
    std::vector<std::string> AnimStateNames;
    Ref<SceneObject> TargetToFollow;
    std::optional<Quat> FixedRotation;  // in the world
    Callable<void()> OnFinished;        // not after Stop

    void Stop();                             // at once
    void ResetParticles();                   // from the beginning
    void SetParticlesEmission(bool enable);  // what has been emitted lives on

    void start() override;
    void lateUpdate() override;

private:
    bool IsOver() const;
    void BeginEnd();

    double m_wakeTime = 0;     // until then there is nothing to look at
    float m_particleTime = 0;  // seconds that its last particles take
    bool m_follows = false, m_isDone = false;
};

}  // namespace game
