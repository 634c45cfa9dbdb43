/*
 * Checks how a text is revealed over time: tags, pauses, fading, touch and the end of a text. The
 * fixture puts the effect on the same object as its label, and the effect rewrites the label's
 * text as time passes. A new text therefore has to go into the label before the effect is reset.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "ui/controls/CustomTypewriterEffect.h"

namespace game {
namespace {

struct Typewriter : testing::Test {
    Typewriter() {
        label = (new SceneObject("talk"))->add<Label>();
        typewriter = label->object().add<CustomTypewriterEffect>();
        typewriter->charsPerSecond = 10;
    }
    void Say(const char* text) {
        label->text = text;
        typewriter->ResetForSetNewText();
    }
    // Time adds up over several calls, so each expected text belongs to the sum of the seconds so
    // far.
    std::string After(double seconds) {
        pass(seconds);
        return label->text;
    }
    Ref<Label> label;
    Ref<CustomTypewriterEffect> typewriter;
};

// The first letter stands at once and the next comes after a tenth of a second. A tag takes no
// time of its own, and é counts as one letter although it has two bytes in UTF-8.
TEST_F(Typewriter, ShowsLetterByLetterAndTagsWhole) {
    Say("a[ff0000]é![-]");
    EXPECT_EQ(After(0.05), "a");
    EXPECT_EQ(After(0.1), "a[ff0000]é");
    EXPECT_FALSE(typewriter->IsTypewriteDirectionEnd());
    EXPECT_EQ(After(0.3), "a[ff0000]é![-]");
    EXPECT_TRUE(typewriter->IsTypewriteDirectionEnd());
}

// The second dot comes at 0.3 seconds. Its pause of 1 second holds the blank back to about 1.4,
// the line break follows at about 1.6, and its 2 seconds hold b back to about 3.7.
TEST_F(Typewriter, PausesAfterSentencesAndLines) {
    typewriter->delayOnPeriod = 1;
    typewriter->delayOnNewLine = 2;
    Say("1.5. a\nb");
    EXPECT_EQ(After(0.95), "1.5.");  // a dot within a number doesn't end a sentence
    EXPECT_EQ(After(0.6), "1.5. a");
    EXPECT_EQ(After(1.5), "1.5. a\n");
    EXPECT_EQ(After(0.8), "1.5. a\nb");
}

// After half of the fade time a has half its opacity, 7F of FF. The b is already in the text with
// opacity 00, so the label has its full size from the start.
TEST_F(Typewriter, FadesNewLettersInAndKeepsTheRoomOfTheOthers) {
    typewriter->fadeInTime = 0.2f;
    typewriter->keepFullDimensions = true;
    Say("ab");
    step(0.1);
    EXPECT_EQ(label->text, "[7F]a[00]b");
    pass(1);
    EXPECT_EQ(label->text, "ab");
}

TEST_F(Typewriter, ATouchShowsAllAndItsEndMayBeginTheNextText) {
    int ends = 0;
    // Only the first end begins another text, otherwise each end would lead to a new one.
    typewriter->onFinished.add([&] {
        if (++ends == 1) Say("next");
    });
    Say("a long story");
    step();
    typewriter->touchClicked();
    step(), step();
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(typewriter->IsActive());
    pass(0.15);
    EXPECT_EQ(label->text, "ne");
    typewriter->Finish();
    EXPECT_EQ(label->text, "next");
    EXPECT_EQ(ends, 2);
}

}  // namespace
}  // namespace game
