/*
 * Checks that buttons tell of presses, clicks and changes at the right moment, and that decorators
 * turn the states of a controller into sprites, colours, scales and shown objects. The tests build
 * small scenes by hand and write the decorators' element lists as text. A call of step() lets a
 * frame pass, which matters because a button counts one click a frame. Results are read from
 * callbacks and from the widgets themselves.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Test.h"
#include "engine/WidgetTween.h"
#include "ui/buttons/UIXDecoController.h"
#include "ui/buttons/UIXRadioButton.h"
#include "ui/buttons/UIXToggleButton.h"

namespace game {
namespace {

// The object is created with plain new and not deleted here; callers get a reference to its
// component and reach the object through object().
template <class T>
T& Make(const char* name, SceneObject* parent = nullptr) {
    return (new SceneObject(name, parent))->add<T>();
}

// A button whose sprite follows its state: btn, btn_on, btn_down or btn_off.
template <class T>
struct Decorated {
    explicit Decorated(SceneObject* parent = nullptr) : button(Make<T>("button", parent)) {
        SceneObject& object = button.object();
        object.add<UIXDecoController>();
        sprite = object.add<Sprite>();
        sprite->spriteName = "btn";
        auto& receiver = object.add<UIXDecoReceiver>();
        receiver.m_controller = Ref<UIXDecoController>(object.get<UIXDecoController>());
        auto& decorator = object.add<UIXSpriteDecorator>();
        // Normal names no sprite, so the name set above, btn, is the look that the tests expect
        // back in the normal state.
        EXPECT_TRUE(readSetting(decorator.m_elems.value, "Normal, Checked=btn_on, Pressed=btn_down, Disabled=btn_off"));
    }
    const std::string& Look() const { return sprite->spriteName; }
    T& button;
    Ref<Sprite> sprite;
};

// Several elements can fit at once: Normal and Disabled both fit a disabled button, and Disabled
// wins because it stands later in the list.
TEST(UIXButtons, ShowTheirStatesByTheLastElementThatFits) {
    Decorated<UIXButton> made;
    std::string seen;
    // The look is copied during the press, since btn_down is already gone when click() returns.
    made.button.onPress.add([&] { seen = made.Look(); });
    made.button.onClick.add([&] {
        made.button.setIsEnabled(false);
        EXPECT_EQ(made.Look(), "btn");  // what a callback changes is drawn once the callback has ended
    });
    step();
    made.button.click();
    EXPECT_EQ(seen, "btn_down");
    EXPECT_EQ(made.Look(), "btn_off");
    made.button.setIsEnabled(true);
    EXPECT_EQ(made.Look(), "btn");
}

// Each refused click needs a frame in which nothing else would refuse it, hence the step() before
// the side button.
TEST(UIXButtons, TakeOneClickAFrameAndNoneOfASideButton) {
    auto& button = Make<UIXButton>("button");
    int clicks = 0;
    button.onClick.add([&] { ++clicks; });
    button.setIsEnabled(false);  // changes only the look: clicks still count
    step();
    button.click();
    button.click();
    EXPECT_EQ(clicks, 1);
    step();
    const Touch right{-2};
    UiCamera::currentTouch = &right;
    button.touchClicked();
    // The touch is a local variable, so the static pointer must be cleared before the test ends.
    UiCamera::currentTouch = nullptr;
    EXPECT_EQ(clicks, 1);
    button.object().setActive(false);
    button.object().setActive(true);
    button.click();  // in the frame in which it became active again
    EXPECT_EQ(clicks, 1);
}

// Three items with the identifiers 10, 11 and 12 at the indexes 0, 1 and 2, below one radio button
// that counts its clicks and changes.
struct RadioButtons : testing::Test {
    RadioButtons() {
        for (int i = 0; i < 3; ++i) {
            auto& item = Make<UIXRadioButtonItem>("item", group);
            item.SetIdentifier(10 + i);
            items.push_back(&item);
        }
        radio = &group->add<UIXRadioButton>();
        radio->onChange.add([this] {
            ++changes;
            // Both items are static members, so they are copied while the callback runs and can be
            // checked afterwards.
            was = UIXRadioButton::previousItem;
            now = UIXRadioButton::currentItem;
        });
        radio->onClick.add([this] { ++clicks; });
        step();
    }
    // Takes an index, not an identifier: Click(2) clicks the item 12. The step afterwards lets the
    // next click count, as it falls in a new frame.
    void Click(int item) {
        items[static_cast<std::size_t>(item)]->click();
        step();
    }
    SceneObject* group = new SceneObject("group");
    std::vector<UIXRadioButtonItem*> items;
    UIXRadioButton* radio = nullptr;
    int changes = 0, clicks = 0;
    Ref<UIXRadioButtonItem> was, now;
};

TEST_F(RadioButtons, KeepOneChecked) {
    EXPECT_EQ(radio->CheckedItemIndex(), -1);
    EXPECT_EQ(radio->SetCheck(11, true), nullptr);  // no other item was checked before
    Click(2);
    EXPECT_EQ(radio->CheckedItemIndex(), 2);
    EXPECT_EQ(was, items[1]);
    EXPECT_EQ(now, items[2]);
    Click(2);
    // Two clicks but one change: the check of item 11 by code isn't reported, and the second click
    // meets an item that is already checked.
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(clicks, 2);
    radio->m_allowClickToTurnOff = true;
    Click(2);
    EXPECT_FALSE(radio->isChecked());
    EXPECT_EQ(was, items[2]);
    EXPECT_FALSE(UIXRadioButton::currentItem);
}

// A refused click still counts as a click: the callback refuses identifier 11, the disabled button
// refuses the other, and item 10 stays checked.
TEST_F(RadioButtons, ChangeOnlyWhenTheyMay) {
    radio->SetCheck(10, true);
    radio->SetValidateCallback(
        [&](UIXRadioButton&, UIXRadioButtonItem& item, bool) { return item.Identifier() != 11; });
    Click(1);
    EXPECT_TRUE(items[0]->isChecked());
    radio->setIsEnabled(false);
    Click(2);
    EXPECT_TRUE(items[0]->isChecked());
    EXPECT_EQ(changes, 0);
    EXPECT_EQ(clicks, 2);
}

TEST(UIXButtons, AToggleTurnsAndTells) {
    Decorated<UIXToggleButton> made;
    std::vector<bool> told;
    made.button.onChange.add([&] { told.push_back(made.button.isChecked()); });
    step();
    made.button.click();
    EXPECT_EQ(made.Look(), "btn_on");
    made.button.SetCheck(false);  // a change by code isn't reported
    EXPECT_EQ(made.Look(), "btn");
    EXPECT_EQ(told, std::vector<bool>{true});
}

// Puts decorated widgets below one controller. Here receivers are linked through m_parent, whereas
// Decorated sets m_controller directly.
struct Decorators : testing::Test {
    UIXDecoController& controller = Make<UIXDecoController>("control");
    template <class D, class W = Widget>
    D& Add(int identifier = 0) {
        W& widget = Make<W>("part", &controller.object());
        auto& receiver = widget.object().template add<UIXDecoReceiver>();
        receiver.m_parent = Ref<SceneObject>(controller.object());
        receiver.m_identifier = identifier;
        return widget.object().template add<D>();
    }
};

TEST_F(Decorators, ChangeWhatTheyDecorate) {
    auto& size = Add<UIXScaleDecorator>();
    readSetting(size.m_elems.value, "Normal, Pressed=0.5");
    size.m_playTime = 1;
    auto& color = Add<UIXWidgetColorDecorator>();
    readSetting(color.m_elems.value, "Normal, Pressed=FF0000");
    auto& shown = Add<UIXActiveDecorator>();
    auto &mark = *new SceneObject("mark"), &frame = *new SceneObject("frame");
    shown.AddElem(EnumDecoStateID::Normal, frame);
    shown.AddElem(EnumDecoStateID::Pressed, mark);
    step();

    // Both elements fit, and Pressed wins as the later one. Colour and visibility change at once,
    // while the scale takes its play time of 1: after 0.5 it is halfway from 1 to 0.5, at about
    // 0.75.
    controller.Play({EnumDecoStateID::Normal, EnumDecoStateID::Pressed}, false);
    EXPECT_EQ(color.object().get<Widget>()->color, (Color{1, 0, 0, 1}));
    EXPECT_TRUE(mark.activeSelf());
    EXPECT_FALSE(frame.activeSelf());
    pass(0.5);
    EXPECT_NEAR(size.object().localScale.x, 0.75, 0.02);
    controller.Play(EnumDecoStateID::Extend04, false);  // no element has this state
    EXPECT_FALSE(frame.activeSelf());
    // With true the change is immediate: the scale is back at 1 without a frame passing, and the
    // tween left from the first Play is switched off.
    controller.Play(EnumDecoStateID::Normal, true);
    EXPECT_EQ(size.object().localScale.x, 1);
    EXPECT_FALSE(size.object().get<TweenScale>()->enabled());
    EXPECT_TRUE(frame.activeSelf());
}

// The object is inactive when the state is played, so it has to take the state over once it is
// active. The identifier 7 then lets SetSubSprite reach this receiver.
TEST_F(Decorators, CatchUpWhenTheyComeLater) {
    auto& late = Add<UIXSpriteDecorator, Sprite>(7);
    readSetting(late.m_elems.value, "Checked=on");
    late.object().setActive(false);
    controller.Play(EnumDecoStateID::Checked, false);
    late.object().setActive(true);
    step();
    EXPECT_EQ(late.object().get<Sprite>()->spriteName, "on");
    controller.SetSubSprite(7, "other");
    EXPECT_EQ(late.object().get<Sprite>()->spriteName, "other");
}

}  // namespace
}  // namespace game
