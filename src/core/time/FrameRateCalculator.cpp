/*
 * Divides the frames since a mark by the seconds since then, less those spent at rest. s_last and
 * s_restedBefore form the mark and must move together, as in Reset and Capture.
 */
#include "core/time/FrameRateCalculator.h"

#include <cmath>

#include "engine/Frame.h"
#include "engine/Rest.h"

namespace game {

static engine::Frame s_last;
static double s_restedBefore = 0, s_frameRate = 0;

engine::Routine FrameRateCalculator::OnCapturePerSecond(double refreshIntervalSec) {
    Reset();
    while (true) {
        co_await engine::realSeconds(refreshIntervalSec > 0 ? refreshIntervalSec : 1);
        Capture();
    }
}

void FrameRateCalculator::Reset() {
    s_last = engine::frame();
    s_restedBefore = engine::restedSeconds;
    s_frameRate = 0;
}

void FrameRateCalculator::Capture() {
    if (engine::frame().realTime <= s_last.realTime) return;
    // Must run before the mark moves, as it measures from the old one.
    s_frameRate = GetFrameRateNow();
    s_last = engine::frame();
    s_restedBefore = engine::restedSeconds;
}

double FrameRateCalculator::FrameRate() {
    return s_frameRate;
}

double FrameRateCalculator::GetFrameRateNow() {
    const double seconds = engine::frame().realTime - s_last.realTime - (engine::restedSeconds - s_restedBefore);
    if (seconds <= 0) return 0;
    // 100 frames over 3 s, of which 1 s was rest, give 50. The factor 100 keeps two decimals.
    return std::nearbyint(static_cast<double>(engine::frame().number - s_last.number) / seconds * 100) / 100;
}

}  // namespace game
