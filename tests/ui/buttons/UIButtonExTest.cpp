/*
 * Checks buttons and the small components around them on bare scene objects, without layouts or
 * game tables. The tests attach labels, sprites and helpers as children or components, then tap,
 * set a state or let time pass, and read the resulting fields. A button finds its labels among its
 * children, and its state is passed on to the components that change colours, sprites and active
 * objects. The blinking signal and the radio groups work without a button.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Test.h"
#include "engine/WidgetTween.h"
#include "ui/buttons/RadioObjects.h"
#include "ui/buttons/ToggleSignal.h"
#include "ui/buttons/UIButtonState.h"

namespace game {
namespace {

// A fresh fixture is built for each test, so a button's flags and listeners don't carry over from
// one test to the next.
struct ButtonsEx : testing::Test {
    UIButtonEx& button = (new SceneObject("button"))->add<UIButtonEx>();
};

TEST_F(ButtonsEx, MayAnswerWhileTheyLookDisabled) {
    int clicks = 0;
    button.onClick.add([&] { ++clicks; });
    button.setIsEnabled(false);
    EXPECT_FALSE(tap(button));
    button.setIsEnabled(true);
    // The flag separates look from behaviour: the state is still Disabled, yet the tap gets
    // through. The count ends at 1 because the first tap, without the flag, was refused.
    button.allowOnClickEventWhenDisabled = true;
    button.setIsEnabled(false);
    EXPECT_EQ(button.state(), ButtonState::Disabled);
    EXPECT_TRUE(tap(button));
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonsEx, AreHeardByThoseWhoListenToAllButtons) {
    auto& plain = (new SceneObject("plain"))->add<Button>();
    std::vector<UIButtonBase*> heard;
    // The signal belongs to the class, not to one button, so it also reports the plain Button. A
    // touch and a direct click() both arrive, in the order they happened.
    UIButtonEx::onClickGlobal.add({button, [&](UIButtonBase& clicked) { heard.push_back(&clicked); }});
    tap(button);
    plain.click();
    EXPECT_EQ(heard, (std::vector<UIButtonBase*>{&button, &plain}));
}

TEST_F(ButtonsEx, HoldTheirTitlesAndPictures) {
    button.SetTitleText("Use");  // without a layout, the label is made
    EXPECT_EQ(button.GetTitleText(), "Use");
    EXPECT_EQ(button.GetIconSpriteName(0), "");
    button.SetIconSpriteName("icon", 0);  // widget 0 is the title, not a sprite
    EXPECT_EQ(button.GetIconSpriteName(), "");

    auto& other = (new SceneObject("other"))->add<UIButtonEx>();
    for (const char* name : {"shadow", "front"}) (new SceneObject(name, &other.object()))->add<Label>();
    // Without an index the text goes to both labels, which gives "BuyBuy". With index 1 only the
    // second changes, and an index past the last label yields null.
    other.SetTitleText("Buy");
    EXPECT_EQ(other.GetTitleText(0) + other.GetTitleText(1), "BuyBuy");
    other.SetTitleText("Sell", 1);
    EXPECT_EQ(other.GetTitleText(), "Buy");
    EXPECT_EQ(other.GetSubWidget(2), nullptr);
}

TEST_F(ButtonsEx, TellWhatLiesBelowHowTheyArePressed) {
    auto& label = (new SceneObject("label", &button.object()))->add<Label>();
    auto& color = label.object().add<UIButtonStateColor>();
    // Just the pressed colour is set, so the other states are expected to show the label's
    // default.
    color.statePressed = Color{0, 1, 0, 1};
    auto& picture = (new SceneObject("picture", &button.object()))->add<Sprite>();
    picture.spriteName = "normal";
    auto& sprite = picture.object().add<UIButtonStateSprite>();
    sprite.stateDisabled.value = "off";
    sprite.stateGrayscaleDisabled = true;
    auto &on = *new SceneObject("on", &button.object()), &off = *new SceneObject("off", &button.object());
    auto& active = button.object().add<UIButtonStateActive>();
    active.stateDefault.emplace_back(on);
    active.stateDisabled.emplace_back(off);

    struct Case {
        ButtonState state;
        Color color;
        const char* sprite;
        bool gray, on, off;
    };
    // Hover looks like Normal. Pressed changes the colour but has no sprite of its own, so the
    // picture stays, and since it has no objects either, both on and off are hidden.
    const Case cases[] = {
        {ButtonState::Normal, {}, "normal", false, true, false},
        {ButtonState::Hover, {}, "normal", false, true, false},
        {ButtonState::Pressed, {0, 1, 0, 1}, "normal", false, false, false},
        {ButtonState::Disabled, {}, "off", true, false, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.state));
        button.setState(c.state, true);
        EXPECT_EQ(label.color, c.color);
        EXPECT_EQ(picture.spriteName, c.sprite);
        EXPECT_EQ(picture.grayscale, c.gray);
        EXPECT_EQ(on.activeSelf(), c.on);
        EXPECT_EQ(off.activeSelf(), c.off);
    }
}

TEST_F(ButtonsEx, ACloneHasItsOwnParts) {
    auto& label = (new SceneObject("label", &button.object()))->add<Label>();
    button.subWidgets.emplace_back(label);
    auto& clone = *button.object().clone().get<UIButtonEx>();
    // The list of sub-widgets must point to the clone's own label. If it still pointed to the
    // original's, the new text would appear there.
    clone.SetTitleText("clone");
    EXPECT_EQ(label.text, "");
    EXPECT_EQ(clone.GetTitleText(), "clone");
}

TEST_F(ButtonsEx, ASignalBlinksAndEnds) {
    auto& signal = (new SceneObject("signal"))->add<ToggleSignalAlpha>();
    auto& lamp = (new SceneObject("lamp"))->add<Sprite>();
    signal.m_onObjects.emplace_back(lamp);
    signal.m_onDelay = 0.5f;
    signal.m_changeCount = 4;
    std::string seen;
    int finished = 0;
    signal.onFinished.add([&] { ++finished; });
    // Forty steps of 0.1 seconds leave time for the whole sequence. A sign is added only when the
    // lamp changes, so four changes give the five phases "10101", however long each lasts.
    for (int tenth = 0; tenth < 40; ++tenth) {
        step(0.1);
        const char now = lamp.alpha > 0 ? '1' : '0';
        if (seen.empty() || seen.back() != now) seen += now;
    }
    EXPECT_EQ(seen, "10101");
    EXPECT_EQ(finished, 1);
    // The signal switches itself off when it is done, which keeps onFinished at one call.
    EXPECT_FALSE(signal.enabled());
}

TEST_F(ButtonsEx, OneGroupOfRadioObjectsIsShown) {
    auto& radio = (new SceneObject("radio"))->add<RadioObjects>();
    radio.SetTurnon(1);  // without a layout, it only remembers what is on
    EXPECT_TRUE(radio.IsOn(1));
    std::vector<Ref<SceneObject>> marks;
    for (int i = 0; i < 3; ++i) {
        marks.emplace_back(new SceneObject("mark"));
        radio.AddGroup({marks.back()});
    }
    const auto shown = [&] {
        std::string all;
        for (const auto& mark : marks) all += mark->activeSelf() ? '1' : '0';
        return all;
    };
    radio.SetTurnon(2);
    EXPECT_EQ(shown(), "001");
    // The valid groups are 0 to 2, so 3 changes nothing and the last mark stays on.
    radio.SetTurnon(3);
    EXPECT_EQ(shown(), "001");
    // With switchType a group is turned on in addition: 0 joins 2, and "001" becomes "101" instead
    // of "100".
    radio.switchType = true;
    radio.SetTurnon(0);
    EXPECT_EQ(shown(), "101");
    radio.SetAllOff();
    EXPECT_EQ(shown(), "000");
}

}  // namespace
}  // namespace game
