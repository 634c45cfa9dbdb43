/*
 * Drives the timers with chosen times and compares the marks their callbacks leave. The first
 * fixture feeds absolute milliseconds to a shared updater; the second steps the engine and then
 * updates a manager, with the game's time scale at 0. Both clear the shared object at the end,
 * because the callbacks hold a pointer to the fixture.
 */
#include <gtest/gtest.h>

#include "core/time/IntervalChecker.h"
#include "core/time/IntervalTimer.h"
#include "core/time/RealtimeTimerManager.h"
#include "core/time/StopwatchTimer.h"
#include "core/time/TimeoutTimer.h"
#include "engine/Test.h"

namespace {
using namespace game;

struct Timers : testing::Test {
    std::string heard;  // . for an update, ! for a firing

    void TearDown() override { TimerBase::Updater::DestroyInstance(); }
    template <class Timer>
    Ptr<Timer> Started(Ptr<Timer> timer) {
        timer->callback.add([this](TimerBase&, bool invoked) { heard += invoked ? '!' : '.'; });
        timer->Start();
        return timer;
    }
    std::string Update(std::initializer_list<std::int64_t> times) {
        heard.clear();
        for (const std::int64_t time : times) TimerBase::Updater::Instance().Update(TimeSpan(time));
        return heard;
    }
};

TEST_F(Timers, FireInEveryInterval) {
    const auto timer = Started(IntervalTimer::CreateTimer(1s));
    EXPECT_EQ(Update({5000, 5400, 5900, 6000, 6100}), "...!.");
    EXPECT_EQ(Update({13500, 14400, 14500}), "!.!") << "a late update counts once, and the next interval from there";
    timer->SetSpeed(2);
    // At double speed an interval takes 500 ms, so 15000 fires, counted from 14500. Going back to
    // 14000 fires nothing.
    EXPECT_EQ(Update({14900, 15000, 14000}), ".!.");
    EXPECT_EQ(IntervalTimer::CreateTimer(5ms)->Interval(), 10ms);
}

TEST_F(Timers, MakeUpForMissedIntervalsWhenToldAndAlwaysComeToAnEnd) {
    const auto timer = Started(IntervalTimer::CreateTimer(1s));
    timer->callAsCounting = true;
    // The first 3500 ms make three firings, and the half interval left over is kept, so 14000
    // brings the fourth.
    EXPECT_EQ(Update({10000, 13500, 14000}), ".!!!!");
    timer->SetSpeed(1e9);
    // At this speed 3 ms span three million intervals, yet one firing per millisecond is expected,
    // which keeps the catching up short.
    EXPECT_EQ(Update({14003}), "!!!");
}

TEST_F(Timers, WaitForTheFirstCallbackAndThroughPauses) {
    const auto timer = Started(IntervalTimer::CreateTimer("buy", 100ms, 500ms));
    // The first firing is due 500 ms after the first update, and updates before it aren't
    // reported, so 1000 and 1499 leave no mark.
    EXPECT_EQ(Update({1000, 1499, 1500, 1550}), "!.");
    timer->Pause();
    EXPECT_EQ(Update({5000}), ".");
    EXPECT_EQ(timer->ElapsedPauseTime(), 3450ms);
    timer->Resume();
    EXPECT_EQ(timer->ElapsedTime(), 550ms);
    // The pause began 50 ms into an interval, so 50 ms remain after resuming at 5000.
    EXPECT_EQ(Update({5049, 5050}), ".!");
}

TEST_F(Timers, FireOnceAfterATimeOutOrALapMark) {
    const auto timeout = Started(TimeoutTimer::CreateTimer(3s));
    EXPECT_EQ(Update({1000, 3000}), "..");
    EXPECT_EQ(timeout->RemainTime(), 1s);
    EXPECT_EQ(Update({4000, 9000}), "!");
    EXPECT_FALSE(timeout->Started());

    const auto stopwatch = Started(StopwatchTimer::CreateTimer());
    Update({10000, 10500});
    stopwatch->CheckLap();
    // The mark was set at 10500, so an update with that same time is too early and the next later
    // one fires.
    EXPECT_EQ(Update({10500, 10700, 10800}), ".!.");
    EXPECT_EQ(stopwatch->LapTime(), 300ms);
}

TEST_F(Timers, AreFoundByNameUntilReleased) {
    const auto timer = Started(IntervalTimer::CreateTimer("name", 10ms));
    EXPECT_EQ(IntervalTimer::CreateTimer("name", 20ms), timer);
    EXPECT_EQ(timer->Interval(), 20ms);
    EXPECT_FALSE(TimeoutTimer::CreateTimer("name", 20ms));
    const auto numbered = IntervalTimer::CreateTimer("1", 10ms);
    EXPECT_NE(IntervalTimer::CreateTimer(10ms), numbered);
    EXPECT_EQ(TimerBase::Updater::Instance().Count(), 3u);
    timer->callback.add([](TimerBase& self, bool) { self.ReleaseTimer(); });
    const auto next = Started(IntervalTimer::CreateTimer("other", 10ms));
    // Both timers report at 1, but the first releases itself in its callback, so 2 brings one mark
    // more.
    EXPECT_EQ(Update({1, 2}), "...");

    // The released timer no longer affects the new one of the same name.
    const auto successor = IntervalTimer::CreateTimer("name", 10ms);
    timer->Start();
    timer->ReleaseTimer();
    EXPECT_TRUE(TimerBase::Updater::Instance().Contains("name"));
    EXPECT_FALSE(successor->Started());
}

struct RealtimeTimers : testing::Test {
    std::string heard;

    void SetUp() override { engine::setTimeScale(0); }
    void TearDown() override {
        engine::reset();
        RealtimeTimerManager::Instance().Reset();
    }
    Ptr<RealtimeTimer> Started(RealtimeTimer::Mode mode) {
        const auto timer = RealtimeTimer::Create(4s, mode);
        timer->OnUpdate.add([this](RealtimeTimer&, bool timed) { heard += timed ? '!' : '.'; });
        timer->Start();
        return timer;
    }
    void Pass(std::initializer_list<double> steps) {
        for (const double seconds : steps) {
            engine::step(seconds);
            RealtimeTimerManager::Instance().Update();
        }
    }
};

TEST_F(RealtimeTimers, CountFromTheFrameThatFired) {
    Started(RealtimeTimer::Mode::Repeat);
    // The firing at 5 s is a second late and the next is due at 9 s; counted from 4 s it would
    // have come at 8 s.
    Pass({3, 2, 3, 1});
    EXPECT_EQ(heard, ".!.!");
}

TEST_F(RealtimeTimers, EndAfterOneFiringOrWhenReleased) {
    const auto once = Started(RealtimeTimer::Mode::Once);
    Pass({4, 4});
    EXPECT_EQ(heard, "!");
    once->OnUpdate.add([](RealtimeTimer& self, bool) {
        self.Release();
        // The error must neither reach the caller nor keep the other timer from its update.
        throw std::runtime_error("broken");
    });
    const auto other = Started(RealtimeTimer::Mode::Repeat);
    once->Start();
    Pass({1});
    EXPECT_EQ(heard, "!..");
    RealtimeTimerManager::Instance().Push(once);  // it was released, so this doesn't add it twice
    // Empties the log of earlier lines, so that the one counted below comes from pushing a timer
    // that is already held.
    engine::takeLog();
    RealtimeTimerManager::Instance().Push(other);
    EXPECT_EQ(engine::takeLog().size(), 1u);
    Pass({1});
    EXPECT_EQ(heard, "!...");
}

TEST(IntervalChecker, SaysYesOnceAnInterval) {
    // Puts the two starting points 2 s apart: after 299 more seconds the interval is over since
    // start-up, but not yet for fromNow.
    engine::step(2);
    IntervalChecker fromStartUp(300s, IntervalChecker::From::StartUp), fromNow(300s);
    engine::step(299);
    EXPECT_TRUE(fromStartUp.IsTimed());
    EXPECT_FALSE(fromStartUp.IsTimed());
    EXPECT_FALSE(fromNow.IsTimed());
    engine::step(2);
    EXPECT_TRUE(fromNow.IsTimed());
}

}  // namespace
