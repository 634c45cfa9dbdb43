// On an effect that shakes the view when it appears, such as an explosion; more or less, as the kind of battle says.
#pragma once
#include "engine/Bound.h"

namespace game {

class CameraShakingActor final : public engine::Component {
public:
    engine::Setting<float> shakeIntensity{"shakeIntensity", 1}, shakeDecay{"shakeDecay", 1};
    engine::Setting<float> shakeDelaySeconds{"shakeDelaySeconds"};
    bool Ignore = false;  // may still be set in the frame in which it appears

    void Shake();
    void onEnable() override {
        if (!Ignore) Shake();
    }

private:
    engine::Routine ShakeLater();
    engine::RoutineHandle m_shake;
};

}  // namespace game
