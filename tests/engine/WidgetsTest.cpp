/*
 * Drives UI widgets through simulated touches and time, then compares what they hold, show or
 * report. A test builds objects with Make, sets their public fields and acts through tap, drag, or
 * touchDown and touchUp. Some effects are checked at once, others after step or pass has let time
 * go on, so the place of those calls matters. Callbacks count into local variables to show how
 * often something was told. Fingers adds a camera for tests that aim at points of the screen.
 * State that belongs to a class, such as Label::isRTLLanguage, is put back by the test that sets
 * it.
 */
#include <gtest/gtest.h>

#include "engine/Camera.h"
#include "engine/FontSizePreset.h"
#include "engine/ScrollView.h"
#include "engine/Test.h"
#include "engine/Text.h"
#include "engine/TextPrinter.h"
#include "engine/WidgetTween.h"
#include "engine/Widgets.h"

namespace {
using namespace engine;

struct Widgets : testing::Test {
    // Creates an object that carries one component of type T and returns the component; its object
    // is reached through object(). Without a parent the object stands on its own.
    template <class T>
    T& Make(const char* name, SceneObject* parent = nullptr) {
        return (new SceneObject(name, parent))->add<T>();
    }
};

TEST_F(Widgets, AButtonIsClickedWhileItsColliderIsOn) {
    auto& button = Make<Button>("button");
    int clicks = 0;
    button.onClick.add([&] { ++clicks; });
    EXPECT_TRUE(tap(button));
    button.setState(ButtonState::Disabled);  // changes only the look
    EXPECT_TRUE(tap(button));
    button.setIsEnabled(false);
    EXPECT_FALSE(tap(button));
    // Enabled again first, so that the next tap can fail only because the object is inactive.
    button.setIsEnabled(true);
    button.object().setActive(false);
    EXPECT_FALSE(tap(button));
    EXPECT_EQ(clicks, 2);
}

TEST_F(Widgets, AScreenWideColliderAboveTakesTheTouch) {
    auto& panel = Make<Panel>("window");
    panel.depth = 10;
    auto& button = Make<Button>("button", &panel.object());
    auto& blocker = Make<Panel>("blocker");
    blocker.depth = 20;
    auto& cover = Make<Widget>("cover", &blocker.object());
    cover.object().add<BoxCollider>();
    cover.autoResizeCollider = true;
    // The rectangle is centred on the origin and spans 1280 by 720, so it lies over the button.
    // Who gets the touch then depends on the depths of the two panels: 20 against 10 blocks the
    // button, 5 against 10 frees it.
    cover.setLocalRect({-640, -360, 1280, 720});
    int clicks = 0;
    button.onClick.add([&] { ++clicks; });
    EXPECT_FALSE(tap(button));
    blocker.depth = 5;
    EXPECT_TRUE(tap(button));
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, InputTakesWhatItsRulesAllow) {
    struct Case {
        const char* name;
        InputValidation rule;
        int limit;
        const char *typed, *taken;
    };
    // A minus is taken only in front, so "-1a2.-3" loses its second minus along with the letter
    // and the dot. The emoji needs two UTF-16 units: a limit of 3 is full after "a😀", while a
    // limit of 2 leaves one unit after "a", and the emoji is dropped whole rather than split. In a
    // name, a dropped digit doesn't use up the capital of the next word.
    const Case cases[] = {
        {"whole numbers", InputValidation::Integer, 0, "-1a2.-3", "-123"},
        {"limit in UTF-16 units", InputValidation::None, 3, "a😀b", "a😀"},
        {"a character that doesn't fit", InputValidation::None, 2, "a😀", "a"},
        {"names", InputValidation::Name, 0, "jOHN 4smith", "John Smith"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        auto& input = Make<Input>("input");
        input.validation = c.rule;
        input.characterLimit = c.limit;
        input.type(c.typed);
        EXPECT_EQ(*input.value, c.taken);
    }
}

TEST_F(Widgets, AnInputThatIsGoneTakesNoMoreText) {
    auto& input = Make<Input>("input");
    input.setSelected(true);
    step();
    EXPECT_TRUE(input.isSelected());
    // The input isn't told to give up its selection; it must notice during the next step that its
    // object is inactive.
    input.object().setActive(false);
    step();
    EXPECT_FALSE(input.isSelected());
}

TEST_F(Widgets, AnEmptyInputShowsItsDefaultText) {
    auto& input = Make<Input>("input");
    auto& label = Make<Label>("label");
    input.label = Ref<Label>(label);
    input.defaultText = "your name";
    // No step comes in between, so both the default text and typed text must reach the label at
    // once.
    EXPECT_EQ(label.text, "your name");
    input.type("Kim");
    EXPECT_EQ(label.text, "Kim");
}

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
    auto &first = Make<Toggle>("first"), &second = Make<Toggle>("second");
    first.group = second.group = 3;
    // Counts changes of the first toggle alone: one when it is switched on, one when the tap on
    // the second switches it off. The last tap changes neither, so the sum stays 2.
    int changes = 0;
    first.onChange.add([&] { ++changes; });
    first.value = true;
    tap(second);
    EXPECT_FALSE(first.value);
    EXPECT_TRUE(second.value);
    tap(second);  // one of the group must stay on
    EXPECT_TRUE(second.value);
    EXPECT_EQ(changes, 2);
}

TEST_F(Widgets, FontsAreDrawnAtTheSizesThatSuitThem) {
    // The first number of a pair is the largest asked size it covers, the second the size drawn,
    // and the pairs needn't be sorted. Thus 16 and 20 give 18, and 21 gives 28. A drawn size of 0
    // keeps the asked one, as for 35. Sizes above all pairs stay as they are, up to 256.
    EXPECT_TRUE(addFontSizePreset("Serif", {{30, 28}, {20, 18}, {40, 0}}));
    EXPECT_FALSE(addFontSizePreset("Serif", {{20, 12}}));  // the first preset stays
    for (const auto& [asked, drawn] : {std::pair(16, 18), {20, 18}, {21, 28}, {35, 35}, {50, 50}, {300, 256}}) {
        EXPECT_EQ(fixedFontSizeOf("Serif", asked), drawn) << asked;
    }
    removeFontSizePreset("Serif");
    EXPECT_EQ(fixedFontSizeOf("Serif", 16), 16);
}

TEST_F(Widgets, ABarShowsAPartWhateverItIsTold) {
    auto& bar = Make<ProgressBar>("bar");
    bar.steps = 3;
    // The bar has no children, so this is zero divided by zero, which gives NaN. NaN fails every
    // ordered comparison, so a plain check against 0 and 1 would let it through.
    const float nothingOfNothing = 0.0f / static_cast<float>(bar.object().children().size());
    // Three steps leave the values 0, 0.5 and 1, so 0.4 is shown as 0.5. Values outside the range
    // end at its nearer limit.
    for (const auto& [told, shown] : {std::pair(2.0f, 1.0f), {-1, 0}, {0.4f, 0.5f}, {nothingOfNothing, 0}}) {
        bar.value = told;
        EXPECT_EQ(bar.value, shown) << told;
    }
}

TEST_F(Widgets, AnchorsFollowTheirTarget) {
    auto& frame = Make<Widget>("frame");
    frame.width = 400;
    frame.height = 200;
    auto& inner = Make<Widget>("inner", &frame.object());
    inner.pivot = Pivot::TopLeft;
    // The offsets are for the left, bottom, right and top edges, counted from the same edges of
    // the frame. The width is 400 - 10 - 30 = 360 and the height 200 - 20 - 40 = 140, already
    // before a step.
    inner.setAnchor(&frame.object(), 10, 20, -30, -40);
    EXPECT_EQ(inner.width, 360);
    EXPECT_EQ(inner.height, 140);
    frame.width = 500;
    step();
    EXPECT_EQ(inner.width, 460);
    // The frame is centred on its origin, so its left edge is now at -250 and its top at 100. The
    // offsets 10 and -40 put the inner widget's top left pivot at -240 and 60.
    EXPECT_EQ(inner.object().localPosition, Vec3(-240, 60, 0));
}

TEST_F(Widgets, LabelsKnowTheirMarkup) {
    auto& label = Make<Label>("label");
    label.text = "[ff0000]red[-] [x] [b]bold[/b]";
    // Brackets that form no known tag, like [x], are ordinary text and stay visible.
    EXPECT_EQ(label.shownText(), "red [x] bold");
    label.markup = false;
    EXPECT_EQ(label.shownText(), label.text);
}

TEST_F(Widgets, LabelsTurnToTheRightForRightToLeftTexts) {
    struct Case {
        const char* name;
        const char* text;
        bool typed, language;
        Alignment shown;
    };
    // For the game's own text the language decides, so Arabic letters alone don't turn it. For
    // text a player typed the language is ignored and the first letter decides: in "12 ذهب gold"
    // the digits are passed over and the Arabic word turns it, while "gold ذهب" stays left.
    const Case cases[] = {
        {"the game's text in such a language", "100 ذهب", false, true, Alignment::Right},
        {"in another language", "ذهب", false, false, Alignment::Left},
        {"a player's text", "12 ذهب gold", true, false, Alignment::Right},
        {"a player's text that begins otherwise", "gold ذهب", true, true, Alignment::Left},
        {"nothing to turn", "gold", true, true, Alignment::Left},
    };
    auto& label = Make<Label>("label");
    label.pivot = Pivot::TopLeft;
    label.autoAlignForArabic = true;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        label.text = c.text;
        label.userTypingText = c.typed;
        Label::isRTLLanguage = c.language;
        EXPECT_EQ(label.shownAlignment(), c.shown);
    }
    // The flag is shared by all labels and would otherwise carry over into later tests.
    Label::isRTLLanguage = false;
}

// Letters are 10 wide, lines 20 high, and "☺" is a picture of 20 by 30.
TEST_F(Widgets, EmojisStandWhereTheTextLeavesRoom) {
    const EmojiSymbol smile{.sequence = "☺", .width = 20, .height = 30, .advance = 20};
    struct Case {
        const char* name;
        const char* text;
        int width, maxLines;
        EmojiAlignment place;
        std::vector<Vec3> lefts;  // the top left corner of each emoji
    };
    // Markup takes no width, so the emoji after "a[b]b[/b]" starts at 20. In "ab☺☺" the first
    // emoji ends at 40 and a second would end at 60, beyond 50; it moves down by 30, the height
    // the first gave its line. A limit of 0 lines means no limit. An emoji 20 wide never fits into
    // 15, so none is printed.
    const Case cases[] = {
        {"behind letters and markup", "a[b]b[/b]☺", 100, 0, EmojiAlignment::Top, {{20, 0, 0}}},
        {"in the middle of a line that it made higher", "☺", 100, 0, EmojiAlignment::Center, {{0, 0, 0}}},
        {"where the line is full, in the next", "ab☺☺", 50, 0, EmojiAlignment::Top, {{20, 0, 0}, {0, -30, 0}}},
        {"no further than the last line", "☺\n☺", 100, 1, EmojiAlignment::Top, {{0, 0, 0}}},
        {"nothing behind one that fits nowhere", "a\n☺", 15, 0, EmojiAlignment::Top, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        auto& label = Make<Label>("label");
        label.fontSize = 20;
        label.pivot = Pivot::TopLeft;
        label.width = c.width;
        label.maxLines = c.maxLines;
        label.overflow = LabelOverflow::ResizeHeight;
        TextPrinter printer(label);
        printer.emojiAlignment = c.place;
        // Answers whether an emoji starts at this byte of the text. It hands out a pointer to the
        // local smile, which therefore has to outlive the printer.
        printer.emojiProvider = [&](const std::string& text, std::size_t at) {
            return text.compare(at, smile.sequence.size(), smile.sequence) == 0 ? &smile : nullptr;
        };
        std::vector<Vec3> corners, lefts;
        printer.printEmojis(c.text, corners);
        // Every emoji adds four corners, and the second of the four is the top left one.
        for (std::size_t at = 1; at < corners.size(); at += 4) lefts.push_back(corners[at]);
        EXPECT_EQ(lefts, c.lefts);
    }
}

TEST_F(Widgets, NothingIsTouchedWhileInputIsIgnored) {
    auto& button = Make<Button>("button");
    int clicks = 0;
    button.onClick.add([&] { ++clicks; });
    UiCamera::startIgnoring();
    EXPECT_FALSE(tap(button));
    // Ignoring belongs to the class, not to this button, so it must be ended here for later taps
    // to work.
    UiCamera::stopIgnoring();
    EXPECT_TRUE(tap(button));
    EXPECT_EQ(clicks, 1);
}

struct Fingers : Widgets {
    Fingers() {
        auto& eye = Make<Camera>("camera");
        eye.orthographic = true;
        // Half the height of the 720 high screen, so one unit of the world is one pixel and the
        // world's origin appears at kMiddle.
        eye.orthographicSize = 360;
        eye.object().localPosition = {0, 0, -100};
        eye.object().add<UiCamera>();
    }
    SceneObject& Place(const char* name, int depth) {  // in the middle of the screen
        auto& widget = Make<Widget>(name);
        widget.depth = depth;
        widget.object().add<BoxCollider>();
        widget.resizeCollider();
        return widget.object();
    }
};
constexpr Vec2 kMiddle{640, 360};

TEST_F(Fingers, ClickWhatIsStillThereWhenTheyGoUp) {
    struct Case {
        const char* name;
        std::function<void(SceneObject& button)> meanwhile;
        int clicks;
    };
    // The last case adds its handler after the press was delivered, so it first runs on release.
    // It destroys the button at once, in the middle of the release, and the click that would
    // follow must not come.
    const Case cases[] = {
        {"nothing happens", [](SceneObject&) {}, 1},
        {"a window opens above", [&](SceneObject&) { Place("window", 5); }, 0},
        {"it is hidden", [](SceneObject& button) { button.setActive(false); }, 0},
        {"it is destroyed", [](SceneObject& button) { destroy(button); }, 0},
        {"it ends as the finger leaves it",
         [](SceneObject& button) { button.get<TouchEvents>()->onPress.add([&button](bool) { destroyNow(button); }); },
         0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        SceneObject& button = Place("button", 1);
        auto& events = button.add<TouchEvents>();
        int clicks = 0;
        events.onClick.add([&] {
            ++clicks;
            // While the click is being told, the finger still counts as active and its position
            // can still be asked for.
            EXPECT_EQ(activeTouches().size(), 1u);
            EXPECT_EQ(pointerPosition(), kMiddle);
        });
        touchDown(0, kMiddle);
        step();
        c.meanwhile(button);
        step();
        touchUp(0);
        step();
        EXPECT_EQ(clicks, c.clicks);
        // The cases share one scene, so a window or button left over from one would take the
        // touches of the next.
        for (const char* name : {"window", "button"}) {
            if (SceneObject* const left = findObject(name)) destroyNow(*left);
        }
    }
}

TEST_F(Fingers, FindTheTopmostWidgetThenTheWorld) {
    Place("high", 2);
    Place("low", 1).localPosition = {0, 0, -50};  // nearer to the camera, but of a lower depth
    auto& house = Make<BoxCollider>("house");
    house.size = {50, 50, 50};
    // This collider belongs to no widget. Its place 300 to the right of the origin is the screen
    // point 940, 360, touched second below.
    house.object().localPosition = {300, 0, 0};
    auto& list = Make<Panel>("list");
    list.clipping = Clipping::Soft;
    // The region lies around or above height 200, so the row at height 0 is clipped away. It must
    // not take the touch from the house behind it, although its depth is 3.
    list.clipRegion = {0, 200, 800, 100};
    Place("row out of view", 3).setParent(&list.object());
    list.object().find("row out of view")->localPosition = {300, 0, 0};

    std::vector<std::string> pressed;
    UiCamera::onAnyPress.add([&](SceneObject* object, bool down) {
        if (down) pressed.push_back(object ? object->name : "nothing");
    });
    for (const Vec2& place : {kMiddle, Vec2{940, 360}, Vec2{10, 10}}) {
        touchDown(0, place);
        touchUp(0);
        step();
    }
    EXPECT_EQ(pressed, (std::vector<std::string>{"high", "house", "nothing"}));
}

TEST_F(Widgets, AScrollViewFollowsTheFingerAndSpringsBack) {
    auto& view = Make<ScrollView>("view");
    view.panel().clipping = Clipping::Soft;
    view.panel().clipSoftness = {};
    view.panel().clipRegion = {0, 0, 200, 300};
    view.object().add<BoxCollider>();
    for (int row = 0; row < 10; ++row) {
        auto& widget = Make<Widget>("row", &view.object());
        widget.object().localPosition.y = -100.0f * static_cast<float>(row);
    }
    int stops = 0;
    view.onStoppedMoving.add([&] { ++stops; });
    view.resetPosition();
    // The position at rest at the start of the list; later moves are measured against it.
    const float top = view.object().localPosition.y;
    EXPECT_NEAR(view.bounds().max().y - view.panel().localRect().top(), 0, 0.01);

    drag(view.object(), {0, 250});
    pass(2);
    EXPECT_GT(view.object().localPosition.y, top + 200);
    EXPECT_GT(view.dragAmount().y, 0.25f);
    EXPECT_EQ(stops, 1);

    drag(view.object(), {0, -2000});  // far beyond the start
    pass(5);
    EXPECT_NEAR(view.object().localPosition.y, top, 1);
    view.setDragAmount(0, 1);
    EXPECT_NEAR(view.dragAmount().y, 1, 0.001);

    // The view now stands at its end, where a drag upwards would spring back. The rows added next
    // lie below that end, so the drag can succeed only if the view measures its content again.
    const float before = view.object().localPosition.y;
    for (int row = 10; row < 15; ++row) {
        auto& widget = Make<Widget>("late row", &view.object());
        widget.object().localPosition.y = -100.0f * static_cast<float>(row);
    }
    drag(view.object(), {0, 250});
    pass(5);
    EXPECT_GT(view.object().localPosition.y, before + 200);

    // The bar is a child of the view, so it is cloned along with it. The copy starts near the end
    // of its list, and setting the bar its own reference leads to must bring it back to the start.
    view.verticalScrollBar = Ref<ProgressBar>(Make<ProgressBar>("bar", &view.object()));
    auto& copy = *view.object().clone().get<ScrollView>();
    step();
    copy.verticalScrollBar->value = 0;
    EXPECT_NEAR(copy.dragAmount().y, 0, 0.001);
}

TEST_F(Widgets, AnAuthoredTweenPlaysBothWays) {
    auto& fade = Make<Sprite>("sprite").object().add<TweenAlpha>();
    fade.from = 0;
    int finished = 0;
    fade.onFinished.add([&] { ++finished; });
    // The tween was never told to play; it starts by itself and is half done after half a second.
    pass(0.5);
    EXPECT_NEAR(fade.object().get<Sprite>()->alpha, 0.5, 0.02);
    pass(1);
    fade.playReverse();
    pass(2);
    EXPECT_EQ(fade.object().get<Sprite>()->color.a, 0);
    EXPECT_EQ(finished, 2);
}

TEST(Text, CountsAndCutsUnits) {
    // Counted in UTF-16 units: one for each of the first three characters and two for the emoji.
    EXPECT_EQ(units("aé한😀"), 5u);
    // The emoji would need the second and third unit, so the cut comes before it.
    EXPECT_EQ(cut("한😀x", 2), "한");
    EXPECT_EQ(units("\xF0\x9F"), 2u);  // each invalid byte counts as a character
}

}  // namespace
