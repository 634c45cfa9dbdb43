// A fresh engine for each test.
#pragma once
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"

namespace engine {

// Destroys all scene objects and forgets routines, timers, tweens, touches and log lines; the clocks start anew.
void reset();

}  // namespace engine
