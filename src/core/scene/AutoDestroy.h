// Removes its object after a time: returns it to its pool, or destroys it.
#pragma once
#include "engine/Bound.h"

namespace game {

class AutoDestroy : public engine::Component {
public:
    engine::Setting<float> LifeTime{"LifeTime"};  // seconds

    void BeginTimer();
    void BeginTimer(float lifeTime);

private:
    engine::Routine OnLifeTime(float lifeTime);
};

}  // namespace game
