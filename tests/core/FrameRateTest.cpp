/*
 * Checks the frame rate measured over periods of one second, and that time spent resting isn't
 * counted against it.
 */
#include <gtest/gtest.h>

#include "core/time/FrameRateCalculator.h"
#include "engine/Rest.h"
#include "engine/Test.h"

namespace {
using namespace game;

TEST(FrameRate, IsThatOfTheLastWholePeriod) {
    auto& host = (new engine::SceneObject("host"))->add<engine::Component>();
    // The measurement must go by real time, which a time scale of 0 doesn't stop.
    engine::setTimeScale(0);
    host.run(FrameRateCalculator::OnCapturePerSecond(1));
    for (int i = 0; i < 3; ++i) engine::step(0.3);
    // After 0.9 seconds no period is complete, while the running one has 3 / 0.9 = 3.33. The next
    // frame closes it with 4 / 1.3 = 3.08.
    EXPECT_EQ(FrameRateCalculator::FrameRate(), 0);
    EXPECT_EQ(FrameRateCalculator::GetFrameRateNow(), 3.33);
    engine::step(0.4);
    EXPECT_EQ(FrameRateCalculator::FrameRate(), 3.08);
    EXPECT_EQ(FrameRateCalculator::GetFrameRateNow(), 0);
    engine::reset();
}
TEST(FrameRate, IsNoLowerWhileThePhoneRests) {
    auto& host = (new engine::SceneObject("host"))->add<engine::Component>();
    host.run(FrameRateCalculator::OnCapturePerSecond(1));
    for (int i = 0; i < 20; ++i) {
        engine::restedSeconds += 0.08;  // each frame works for only 0.02 of its 0.1 seconds
        engine::step(0.1);
        // 0.02 seconds of work per frame make 50, not the 10 that the steps alone would give.
        // Before this time the first period may still be open.
        if (engine::frame().realTime > 1.05) EXPECT_EQ(FrameRateCalculator::FrameRate(), 50);
    }
}

}  // namespace
