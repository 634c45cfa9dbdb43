#include "engine/Test.h"

#include "engine/Frame.h"
#include "engine/FrameSteps.h"
#include "engine/Lifetime.h"

namespace engine {

void reset() {
    while (!rootObjects().empty()) destroyNow(*rootObjects().back());
    buryDestroyed();
    resetFrame();
    resetRoutines();
    resetTouches();
    resetTweens();
    resetTimers();
    takeLog();
}

}  // namespace engine
