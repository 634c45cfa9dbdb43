// Lets its object go after a time: back into its pool, or for good.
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
