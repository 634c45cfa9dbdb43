/*
 * Runs a timed routine, started by BeginTimer, that ends by handing the component's object to
 * ResourcesEx::Destroy.
 */
#include "core/scene/AutoDestroy.h"

#include "data/assets/ResourcesEx.h"
#include "engine/Named.h"

namespace game {

void AutoDestroy::BeginTimer() {
    run(OnLifeTime(LifeTime));
}

// The time is stored, so later calls without an argument use it too.
void AutoDestroy::BeginTimer(float lifeTime) {
    LifeTime = lifeTime;
    BeginTimer();
}

engine::Routine AutoDestroy::OnLifeTime(float lifeTime) {
    co_await engine::seconds(lifeTime);
    ResourcesEx::Destroy(&object());
}

static const engine::Named<AutoDestroy> s_named;

}  // namespace game
