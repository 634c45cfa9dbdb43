// One playing effect. It ends by itself, or with Stop; a Ref to it is null from then on.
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
    float LifeTime = 0;          // seconds; 0: as long as its particles, or one of its animation states, last
    float DestroyDelayTime = 0;  // seconds that the effect stays after its end
    std::vector<std::string> AnimStateNames;
    Ref<SceneObject> TargetToFollow;
    std::optional<Quat> FixedRotation;  // in the world
    Callable<void()> OnFinished;        // not called after Stop

    void Stop();                             // at once
    void ResetParticles();                   // from the beginning
    void SetParticlesEmission(bool enable);  // particles that are already emitted live on

    void start() override;
    void lateUpdate() override;

private:
    bool IsOver() const;
    void BeginEnd();

    double m_wakeTime = 0;     // before this time there is nothing to check
    float m_particleTime = 0;  // seconds until its last particles are gone
    bool m_follows = false, m_isDone = false;
};

}  // namespace game
