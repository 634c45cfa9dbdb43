/*
 * Empties the scene and the engine's global state between tests, and counts what still runs.
 */
#include "engine/Test.h"

#include "engine/FrameSteps.h"
#include "engine/Lifetime.h"

namespace engine {

void reset() {
    while (!rootObjects().empty()) destroyNow(*rootObjects().back());
    // Objects go first, so that what their destruction leaves behind is cleared too.
    resetAssets();
    buryDestroyed();
    resetFrame();
    resetRoutines();
    resetTouches();
    resetTweens();
    resetTimers();
    resetDevice();
    resetPlugins();
    takeLog();
}

Running running() {
    return {countRoutines(), countTimers(), countTweens()};
}

}  // namespace engine
