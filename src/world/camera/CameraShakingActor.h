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

// The same on a message, from an animation say.
class CameraShakeActor final : public engine::Component {
public:
    static void describe(engine::Class<CameraShakeActor>& c) { c.message<&CameraShakeActor::Shake>("Shake"); }
    engine::Setting<int> numberOfShakes{"numberOfShakes", 2};
    engine::Setting<float> distance{"distance", 1}, speed{"speed", 10};  // of each shake, and shakes a second
    void Shake();
};

}  // namespace game
