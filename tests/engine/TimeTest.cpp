/*
 * Checks what happens as time passes: timers, tweens, routines, animators, clocks, posted calls
 * and the broker. The tests set the time themselves: step(seconds) is one frame of that length,
 * and pass(seconds) goes through a span in several frames. The fixture gives each test a fresh
 * object, which often serves as the owner whose end must also end the timers, tweens or
 * subscriptions tied to it.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/Animator.h"
#include "engine/Broker.h"
#include "engine/Clock.h"
#include "engine/Test.h"
#include "engine/Tween.h"
#include "engine/Widgets.h"

namespace {
using namespace engine;

struct EngineTime : testing::Test {
    Ref<SceneObject> object = *new SceneObject("object");
};

TEST_F(EngineTime, TimersEndWithTheirOwnerOrByHand) {
    int ticks = 0, calls = 0;
    Subscription ticking = every(1, {*object, [&] { ++ticks; }});
    // The returned Subscription is dropped at once, and the timer runs on. It is due only in the
    // long step below, after 3 + 1 + 600 seconds.
    after(600, [&] { ++calls; });
    object->setActive(false);  // doesn't end the timer
    pass(3);
    EXPECT_EQ(ticks, 3);
    ticking.end();
    pass(1);
    EXPECT_EQ(ticks, 3);
    every(1, {*object, [&] { ++ticks; }});
    destroyNow(*object);
    step(600);
    EXPECT_EQ(ticks, 3);
    EXPECT_EQ(calls, 1);
}

TEST_F(EngineTime, WhatAComponentAsksForEndsWithIt) {
    static int s_calls;
    s_calls = 0;
    struct Asker : Component {
        int own = 0;
        void awake() override {
            // No owner is named here, but the timer is asked for within a hook of the component
            // and must end with it.
            every(1, [this] { s_calls += ++own; });
            // The tween moves the parent, which lives on, so only the end of the asker can stop it
            // and its handler.
            moveLocal(object().parent(), {}, 1).onComplete({*this, [this] { s_calls += ++own; }});
        }
    };
    auto& asker = (new SceneObject("asker", object))->add<Asker>();
    destroy(asker.object());
    // The asker is gone after this frame, before anything is due at 1 second. The next step passes
    // that moment.
    step(0.5);
    step(1);
    EXPECT_EQ(s_calls, 0);
    EXPECT_EQ(running(), Running());
}

TEST_F(EngineTime, AFrameHasItsOrder) {
    static std::string s_log;
    s_log.clear();
    struct Stations : Component {
        void start() override { s_log += "start "; }
        void fixedUpdate() override { s_log += "fixed "; }
        void update() override { s_log += "update "; }
        void lateUpdate() override { s_log += "late "; }
        void onDestroy() override { s_log += "destroyed "; }
    };
    auto& stations = object->add<Stations>();
    const auto wait = [&stations](const char* name, Wait wait) {
        stations.run([=]() -> Routine {
            co_await Wait(wait);
            s_log += name;
        });
    };
    // The object lives until the end of the frame, so its hooks and routines all run once more
    // before "destroyed".
    destroy(*object);
    // The four waits are asked for in the reverse of the order expected below, as are timer and
    // tween, and key and posted. The log thus can't just follow the order of asking.
    wait("end ", endOfFrame());
    wait("until ", until([] { return true; }));
    wait("seconds ", seconds(0.01));
    wait("frame ", nextFrame());
    after(0.01, [] { s_log += "timer "; });
    delayedCall(0.01, [] { s_log += "tween "; });
    UiCamera::onAnyKey.add([](SceneObject*, Key) { s_log += "key "; });
    keyPressed(Key::Escape);
    post([] { s_log += "posted "; });
    step(0.02);
    EXPECT_EQ(s_log, "posted key start fixed update tween timer frame seconds until late end destroyed ");
}

TEST_F(EngineTime, TimersMayEndInTheirOwnCalls) {
    int calls = 0;
    Subscription own, other;
    own = every(1, [&] { ++calls, own.end(), other.end(); });
    other = every(1, [&] { ++calls; });
    every(1, {*object, [&] { ++calls, destroyNow(*object); }});
    step(5);
    // The first timer ends itself and the second before that one is called. The third ends through
    // its owner. That makes two calls.
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(running(), Running());
    own = every(0, [&] { ++calls; });
    pass(1, 0.1);
    EXPECT_EQ(calls, 12);  // once a frame
    own.end();
    own = every(1, [&] { ++calls; });
    step(3600);  // as if the phone had slept
    pass(2);
    // The hour in one frame counts as one call, not 3600, and the next two seconds bring one each:
    // 12 + 1 + 2 = 15.
    EXPECT_EQ(calls, 15);
    // The timer refers to local variables, so it must not outlive the test.
    own.end();
}

TEST_F(EngineTime, TweensMoveEaseAndEnd) {
    int done = 0;
    moveLocal(object, {10, 0, 0}, 1).onComplete([&] { ++done; });
    step(0.5);
    EXPECT_NEAR(object->localPosition.x, 5, 1e-4);
    step(0.5);
    EXPECT_EQ(done, 1);
    // A cancelled tween doesn't call its onComplete, so done stays 1.
    moveLocal(object, {0, 0, 0}, 1).onComplete([&] { ++done; }).cancel();
    Tween forever = scaleTo(object, {2, 2, 2}, 1).loops(-1, true);
    step(1.5);
    EXPECT_NEAR(object->localScale.x, 1.5, 1e-4);  // on its way back
    destroyNow(*object);
    step(1);
    EXPECT_FALSE(forever);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(move(nullptr, {}, 1));
}

TEST_F(EngineTime, TweensTurnObjects) {
    SceneObject& part = *new SceneObject("part", object);
    object->localRotation = fromEuler({0, 30, 0});
    rotateLocal(&part, {0, 60, 0}, 1);
    step(1);
    EXPECT_NEAR(toEuler(part.rotation()).y, 90, 1e-3);
    rotateAround(&part, {0, 1, 0}, 200, 1);
    step(0.5);
    // Half of 200 degrees is added to 90. The turn keeps its given size and direction, although
    // the short way round would be 160 back.
    EXPECT_NEAR(toEuler(part.rotation()).y, 190, 1e-3);
}

TEST_F(EngineTime, AStallPassesNoTweenThatItBrought) {
    struct Mover : Component {
        void start() override { moveLocal(&object(), {10, 0, 0}, 1); }
    };
    object->add<Mover>();
    // The tween begins within this frame of 3 seconds. It must not be charged with that time, or
    // it would be over before it was seen.
    step(3);
    EXPECT_EQ(object->localPosition.x, 0);
    step(0.5);
    EXPECT_NEAR(object->localPosition.x, 5, 1e-4);
}

TEST_F(EngineTime, EveryEaseStartsAndEndsWhereItShould) {
    // Covers the eases listed before Punch. One that is added after it isn't tested here.
    for (int ease = 0; ease < static_cast<int>(Ease::Punch); ++ease) {
        EXPECT_NEAR(eased(static_cast<Ease>(ease), 0), 0, 1e-3) << ease;
        EXPECT_NEAR(eased(static_cast<Ease>(ease), 1), 1, 1e-3) << ease;
    }
    EXPECT_NEAR(eased(Ease::InOutQuad, 0.5f), 0.5f, 1e-6);
    EXPECT_GT(eased(Ease::OutBack, 0.7f), 1);
}

TEST_F(EngineTime, AnimatorsPassThroughTheirStates) {
    auto& animator = object->add<Animator>();
    // The number is the clip's length in seconds, so "open" is half through after 1 second.
    animator.clips = {{"open", {2, false}}, {"idle", {1, true}}};
    animator.play("missing");
    EXPECT_EQ(animator.state().name, "");
    animator.play("open");
    step(1);
    EXPECT_NEAR(animator.state().normalizedTime, 0.5, 1e-6);
    animator.crossFade("idle", 0.5f);
    EXPECT_TRUE(animator.inTransition());
    EXPECT_EQ(animator.nextState().name, "idle");
    step(0.5);
    EXPECT_EQ(animator.state().name, "idle");
}

TEST_F(EngineTime, ClocksPassWithTheFramesAndCanBeSet) {
    const auto before = wallClock();
    setTimeScale(0);
    step(2);
    EXPECT_EQ(wallClock() - before, 2000);
    EXPECT_EQ(frame().time, 0);
    setWallClock(before);
    EXPECT_EQ(wallClock(), before);
    const Stopwatch watch;
    step(3);
    // The time scale is still 0, so the stopwatch doesn't follow the scaled time.
    EXPECT_NEAR(watch.seconds(), 3, 1e-9);
}

TEST_F(EngineTime, CallsFromOtherThreadsRunInTheNextFrame) {
    int calls = 0;
    // The thread is joined before calls is read, so the 0 shows that the call waits for a frame.
    std::thread([&] { post([&] { ++calls; }); }).join();
    EXPECT_EQ(calls, 0);
    step();
    EXPECT_EQ(calls, 1);
}

TEST_F(EngineTime, TheBrokerTellsByType) {
    int sum = 0;
    Subscription listening = subscribe<int>({*object, [&](const int& value) { sum += value; }});
    // Delivered within publish, as no frame passes before the sum is checked.
    publish(3);
    publish(std::string("other"));
    listening.end();
    publish(4);
    EXPECT_EQ(sum, 3);
}

}  // namespace
