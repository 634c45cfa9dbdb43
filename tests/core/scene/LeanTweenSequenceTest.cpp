/*
 * Checks sequences of tweens, pauses and callbacks that run under a key. A sequence is built by
 * chained calls and does nothing until Play or PlayLoop, after which the key serves to ask for it,
 * replace it or kill it. The callbacks add words to a string, so the tests see both whether and in
 * what order they ran. Several cases end a sequence early, by a kill, a replacement or a destroyed
 * target, and check that later steps stay silent.
 */
#include <gtest/gtest.h>

#include "core/scene/LeanTweenSequence.h"
#include "engine/Test.h"

namespace game {
using engine::pass;
using engine::SceneObject;
using engine::step;
using LeanTweenSequence::IsTweening;
using LeanTweenSequence::Sequence;

struct TweenSequences : testing::Test {
    TweenSequences() { card = new SceneObject("card"); }
    // Keeps only the pointer, so the text must outlive the sequence, as a literal does.
    auto Tell(const char* what) {
        return [this, what] { told += what; };
    }
    SceneObject* card;
    std::string told;
};

TEST_F(TweenSequences, PlaysStepAfterStepAndThoseOfOneNumberTogether) {
    // The last two numbers are the duration and the step. Move and growth share step 1, and the
    // pause starts after 1 second with the end of the move, so the callback comes at 2 seconds and
    // not at 3.
    Sequence()
        .SetId("card")
        .OnStart(Tell("start "))
        .Append(engine::moveLocal, card, {10, 0, 0}, 1, 1)
        .Append(engine::scaleTo, card, {3, 3, 3}, 2, 1)
        .AppendInterval(1)
        .AppendCallback(Tell("call "))
        .OnComplete(Tell("end"))
        .Play();
    // OnStart is called within Play, before any time passes.
    EXPECT_EQ(told, "start ");
    pass(0.6);
    EXPECT_NEAR(card->localPosition.x, 5.8f, 0.5f);
    EXPECT_NEAR(card->localScale.x, 1.6f, 0.1f);
    pass(1);  // the move is over; the pause after it runs while the card still grows
    EXPECT_EQ(told, "start ");
    EXPECT_TRUE(IsTweening("card"));
    pass(0.6);
    EXPECT_EQ(told, "start call end");
    EXPECT_FALSE(IsTweening("card"));
}

TEST_F(TweenSequences, AnotherOneUnderTheSameKeyTakesItsPlace) {
    Sequence().SetId("card").Append(MoveLocalX, card, 10, 1).OnComplete(Tell("first ")).Play();
    pass(0.5);
    Sequence().SetId("card").Play();  // an empty sequence replaces nothing
    EXPECT_TRUE(IsTweening("card"));
    Sequence().SetId("card").Append(MoveLocalY, card, 10, 1).OnComplete(Tell("second")).Play();
    pass(2);
    // The first move stops halfway, after 0.5 of its 1 second, and its OnComplete is not called.
    EXPECT_NEAR(card->localPosition.x, 5, 0.5f);
    EXPECT_EQ(card->localPosition.y, 10);
    EXPECT_EQ(told, "second");
}

TEST_F(TweenSequences, KilledItCompletesOnceWhenAskedAndNeverInsideTheCall) {
    // The second round uses the same key, so it also shows that a kill leaves nothing behind.
    for (const bool complete : {false, true}) {
        told.clear();
        Sequence().SetId("card").AppendInterval(1).AppendInterval(1).OnComplete(Tell("end")).Play();
        pass(1.5);
        LeanTweenSequence::Kill("card", complete);
        EXPECT_FALSE(IsTweening("card"));
        // The key is free at once, but the completion comes later, so a caller of Kill is not
        // interrupted by its own callback.
        EXPECT_EQ(told, "");
        pass(2);
        EXPECT_EQ(told, complete ? "end" : "");
    }
}

TEST_F(TweenSequences, LoopsUntilACallKillsIt) {
    int rounds = 0;
    Sequence()
        .SetId("tick")
        .AppendCallback([&] {
            // The sequence is killed from inside one of its own steps. Without the kill, 5 seconds
            // would hold about 16 rounds of 0.3.
            if (++rounds == 3) LeanTweenSequence::Kill("tick");
        })
        .AppendInterval(0.3)
        .PlayLoop();
    pass(5);
    EXPECT_EQ(rounds, 3);
}

TEST_F(TweenSequences, EndsWithTheObjectThatItMoves) {
    Sequence().SetId("card").Append(MoveLocalX, card, 10, 1).AppendCallback(Tell("next")).Play();
    pass(0.5);
    engine::destroyNow(*card);
    pass(0.1);
    EXPECT_FALSE(IsTweening("card"));
    // A missing target is noticed only when its step comes, after the pause, and ends the sequence
    // there without the next callback.
    Sequence().SetId("gone").AppendInterval(0.1).Append(MoveLocalX, nullptr, 10, 1).AppendCallback(Tell("next")).Play();
    pass(1);
    EXPECT_FALSE(IsTweening("gone"));
    EXPECT_EQ(told, "");
}

TEST_F(TweenSequences, WhatRunsBesideTheLastStepComesToItsEnd) {
    // All three moves share step 0. The sequence is over after 1 second, but the longer move along
    // z must still reach 30 by itself.
    Sequence()
        .SetId("card")
        .Append(MoveLocalX, card, 10, 1, 0)
        .Append(MoveLocalY, card, 20, 1, 0)
        .Append(MoveLocalZ, card, 30, 2, 0)
        .OnComplete(Tell("end"))
        .Play();
    pass(1.1);
    EXPECT_EQ(told, "end");
    EXPECT_FALSE(IsTweening("card"));
    pass(1);
    EXPECT_EQ(card->localPosition, engine::Vec3(10, 20, 30));
}

}  // namespace game
