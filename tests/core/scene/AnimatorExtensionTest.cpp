/*
 * Checks when the callbacks of played animator states are called and with which answer. The
 * fixture owns one animator with a short clip and a looping one, and its callbacks write into a
 * shared string, so one comparison covers both the order and the outcome. Time moves only when a
 * test calls pass or step, which lets it look just before and just after a clip ends.
 */
#include <gtest/gtest.h>

#include "core/scene/AnimatorCallback.h"
#include "core/scene/AnimatorExtension.h"
#include "engine/Test.h"

namespace {
using namespace game;
using engine::pass, engine::step;

struct AnimatorCalls : testing::Test {
    engine::Animator* animator = nullptr;
    std::string heard;

    void SetUp() override {
        animator = &(new engine::SceneObject("door"))->add<engine::Animator>();
        // A clip is its length in seconds and whether it loops: "open" ends after 2 seconds,
        // "turn" starts over after each one.
        animator->clips = {{"open", {2, false}}, {"turn", {1, true}}};
    }
    void TearDown() override { engine::reset(); }
    // Adds the name and a plus when the state has played, or a minus when it could not. The
    // callback points to the fixture, so it must not be called after the test.
    PlayDone Hear(std::string name) {
        return [this, name](bool played) { heard += name + (played ? "+" : "-"); };
    }
};

TEST_F(AnimatorCalls, TellWhenAStateHasPlayedOnce) {
    AnimatorExtension::Play(animator, "turn", true, Hear("lost"));
    // A second Play on the same animator takes the place of the first, whose callback is dropped
    // without a word: "lost" is not heard.
    AnimatorExtension::Play(animator, "open", true, Hear("open"));
    pass(1.9);
    AnimatorExtension::Play(animator, "open", false);  // goes on without a restart
    EXPECT_EQ(heard, "");
    pass(0.2);
    EXPECT_EQ(heard, "open+");
    AnimatorExtension::Play(animator, "nowhere", true, Hear("nowhere"));
    AnimatorExtension::Play(nullptr, "open", true, Hear("none"));
    step(), step();
    // A missing animator reports a failure, and does so before the earlier call for an unknown
    // state, which counts as played.
    EXPECT_EQ(heard, "open+none-nowhere+");
    AnimatorExtension::Play(animator, "turn", true, Hear("stopped"));
    AnimatorExtension::StopCallback(animator);
    pass(2);
    EXPECT_EQ(heard, "open+none-nowhere+");
}

TEST_F(AnimatorCalls, LetARoutineWaitButNeverForLong) {
    animator->clips["long"] = {60, false};
    // The unknown state must not hold up the routine, "open" takes its 2 seconds, and the wait for
    // the clip of 60 seconds is given up within the last 5.
    animator->run([&]() -> engine::Routine {
        for (const char* state : {"nowhere", "open", "long"}) {
            co_await Play(animator, state);
            heard += state;
        }
    });
    pass(1.9);
    EXPECT_EQ(heard, "nowhere");
    pass(0.2);
    EXPECT_EQ(heard, "nowhereopen");
    pass(5);
    EXPECT_EQ(heard, "nowhereopenlong");
}

TEST_F(AnimatorCalls, WaitForInactiveAnimators) {
    animator->object().setActive(false);
    // While the object is inactive no time counts, so after 5 seconds nothing is heard. Once
    // active, one round of the loop takes 1 second.
    AnimatorExtension::Play(animator, "turn", false, Hear("turn"));
    pass(5);
    EXPECT_EQ(heard, "");
    animator->object().setActive(true);
    pass(1.1);
    EXPECT_EQ(heard, "turn+");
}

TEST_F(AnimatorCalls, ForDestroyedAnimatorsDiffer) {
    const auto play = [&](auto&& start) {
        auto& doomed = (new engine::SceneObject("doomed"))->add<engine::Animator>();
        start(&doomed);
        step(), step();
        engine::destroyNow(doomed.object());
    };
    // When the animator is destroyed early, the callback of Play is dropped, while the two fixed
    // time variants report a failure. Callers that wait for an answer have to know the difference.
    play([&](auto* doomed) { AnimatorExtension::Play(doomed, "a", true, Hear("play")); });
    play([&](auto* doomed) { AnimatorExtension::PlayInFixedTime(doomed, "a", 0, 0.1f, true, Hear("fixed")); });
    play([&](auto* doomed) { AnimatorExtension::CrossFadeInFixedTime(doomed, "a", 0.1f, 0, true, Hear("fade")); });
    step(), step();
    EXPECT_EQ(heard, "fixed-fade-");
}

}  // namespace
