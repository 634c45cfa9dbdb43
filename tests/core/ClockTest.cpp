/*
 * Checks the two clocks of the game, RealTimer for UTC and GameTimer for the server's
 * milliseconds. Both are single shared instances, set to known times before each test. Their
 * current time moves when Update is called after a step of the engine.
 */
#include <gtest/gtest.h>

#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "engine/Test.h"

namespace {
using namespace game;

struct Clocks : testing::Test {
    void SetUp() override {
        RealTimer::Instance().Set(FromUnixMS(1'700'000'000'000));
        GameTimer::Instance().Set(5000);
    }
    static void Pass(TimeSpan time) {
        // The step has to come first, as the clocks pick up the new time in Update.
        engine::step(std::chrono::duration<double>(time).count());
        RealTimer::Instance().Update();
        GameTimer::Instance().Update();
    }
};

TEST_F(Clocks, StandStillWithinAFrameAndIgnoreTheDevicesOwnClock) {
    Pass(2s);
    engine::setWallClock(0);
    EXPECT_EQ(GameTimer::Now(), 7s);
    EXPECT_EQ(RealTimer::UtcNow(), FromUnixMS(1'700'000'002'000));
    // Time passes here without a new frame: even after Update, Now stays at 7s, and only
    // NowExactly sees the extra second.
    engine::passClocks(1);
    GameTimer::Instance().Update();
    EXPECT_EQ(GameTimer::Now(), 7s);
    EXPECT_EQ(GameTimer::NowExactly(), 8s);
    GameTimer::Instance().Set(1000);  // the server may set the clock back
    EXPECT_EQ(GameTimer::Now(), 1s);
}

TEST_F(Clocks, MeasureTheServersMilliseconds) {
    EXPECT_EQ(GameTimer::GetTimeSpanFrom(7500), 2500ms);
    EXPECT_EQ(GameTimer::CalcExpectedTime(500), 5500ms);
    EXPECT_EQ(GameTimer::ConvertFromSecond(90), 90s);
    // The present moment, 5000, is neither past nor future.
    EXPECT_FALSE(GameTimer::IsFutureTime(5000) || GameTimer::IsPastTime(5000));
    EXPECT_TRUE(GameTimer::IsFutureTime(5001) && GameTimer::IsPastTime(4999));
    EXPECT_TRUE(RealTimer::IsPastTime(0));
    EXPECT_EQ(RealTimer::ToUtcTimeFrom(1500), FromUnixMS(1500));
}

TEST_F(Clocks, RefuseWhatIsOutOfRange) {
    // Arithmetic on these extremes would overflow, so each call has to throw rather than return a
    // wrapped time.
    for (const std::int64_t wrong : {INT64_MIN, INT64_MAX}) {
        EXPECT_THROW(GameTimer::GetTimeSpanFrom(wrong), std::out_of_range);
        EXPECT_THROW(GameTimer::CalcExpectedTime(wrong), std::out_of_range);
        EXPECT_THROW(GameTimer::ConvertFromSecond(wrong), std::out_of_range);
        EXPECT_THROW(RealTimer::IsFutureTime(wrong), std::out_of_range);
        EXPECT_THROW(RealTimer::CalcExpectedTime(wrong), std::out_of_range);
    }
}

}  // namespace
