// Measures the frame rate, period by period. Time in which the phone rests because nothing moves doesn't count.
#pragma once
#include "engine/Routine.h"

namespace game {

class FrameRateCalculator {
public:
    static engine::Routine OnCapturePerSecond(double refreshIntervalSec);  // calls Capture at this interval
    static void Reset();
    static void Capture();            // ends the current period
    static double FrameRate();        // of the last period
    static double GetFrameRateNow();  // of the current period so far
};

}  // namespace game
