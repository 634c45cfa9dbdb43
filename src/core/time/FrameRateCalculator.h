// How many frames pass in a second in which the phone doesn't rest, measured over one period after another.
#pragma once
#include "engine/Routine.h"

namespace game {

class FrameRateCalculator {
public:
    static engine::Routine OnCapturePerSecond(double refreshIntervalSec);  // measures as long as it runs
    static void Reset();
    static void Capture();            // ends a period
    static double FrameRate();        // of the last period
    static double GetFrameRateNow();  // of the running one
};

}  // namespace game
