/*
 * Turns touches into press and click events. The button's own event comes first, then the global
 * one. RunCallbacks makes the button current meanwhile, so changes of the look made by a callback
 * wait and are shown together at the end.
 */
#include "ui/buttons/UIXButton.h"

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

bool IsSideMouseButton() {
    constexpr int kRight = -2, kMiddle = -3;
    return UiCamera::currentTouchID() == kRight || UiCamera::currentTouchID() == kMiddle;
}

template <class Call>
void UIXButton::RunCallbacks(const Call& call) {
    {
        struct Running {
            explicit Running(UIXButton& button) { current = button; }
            ~Running() { current = nullptr; }
        } const running(*this);
        call();
    }
    // A callback may have destroyed the button. Running's destructor touches only the static
    // current, so it can run before this check.
    if (isAlive(*this)) Decorate(false);
}
void UIXButton::NotifyPressed(bool isPressed) {
    if (!current && !IsSideMouseButton()) RunCallbacks([&] { InvokePressEvent(isPressed); });
}
void UIXButton::NotifyClicked() {
    if (m_ignoreFrame == frame().number || current || IsSideMouseButton()) return;
    // Recorded before the callbacks run, so a second click in the same frame is dropped.
    m_ignoreFrame = frame().number;
    RunCallbacks([&] { InvokeClickEvent(); });
}

void UIXButton::touchPressed(bool down) {
    ProcessOnPress(down);
    NotifyPressed(down);
}
void UIXButton::touchClicked() {
    NotifyClicked();
}

void UIXButton::InvokePressEvent(bool isPressed) {
    (isPressed ? onPress : onRelease)();
    onPressGlobal(*this, isPressed);
}
void UIXButton::InvokeClickEvent() {
    onClick();
    onClickGlobal(*this);
}

static const Named<UIXButton> s_named;

}  // namespace game
