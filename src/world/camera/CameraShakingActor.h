// Shakes the view when an effect appears, such as an explosion. The kind of battle says how strongly.
#pragma once
#include "engine/Bound.h"

namespace game {

class CameraShakingActor final : public engine::Component {
public:
    engine::Setting<float> shakeIntensity{"shakeIntensity", 1}, shakeDecay{"shakeDecay", 1};
    engine::Setting<float> shakeDelaySeconds{"shakeDelaySeconds"};
    bool Ignore = false;  // may still be set in the frame in which the effect appears

    void Shake();
    void onEnable() override {
        if (!Ignore) Shake();
    }

private:
    engine::Routine ShakeLater();
    engine::RoutineHandle m_shake;
};

// Shakes the view when it gets the message "Shake", for example from an animation.
class CameraShakeActor final : public engine::Component {
public:
    static void describe(engine::Class<CameraShakeActor>& c) { c.message<&CameraShakeActor::Shake>("Shake"); }
    engine::Setting<int> numberOfShakes{"numberOfShakes", 2};
    engine::Setting<float> distance{"distance", 1}, speed{"speed", 10};  // distance of each shake; shakes per second
    void Shake();
};

}  // namespace game
