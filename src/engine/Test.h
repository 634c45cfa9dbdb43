// A fresh engine for each test.
#pragma once
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"

namespace engine {

// Destroys all scene objects and forgets routines, timers, tweens, touches and log lines; `frame()` starts anew.
void reset();

// Counts what is still running. If two counts that should be equal differ, something was left behind.
struct Running {
    std::size_t routines = 0, timers = 0, tweens = 0;
    bool operator==(const Running&) const = default;
};
Running running();

}  // namespace engine
