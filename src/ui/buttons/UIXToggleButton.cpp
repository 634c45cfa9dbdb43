/*
 * Flips the check on the press or on the click, as the setting says, before the base class handles
 * the event; a disabled button or a validate callback that returns false prevents both the flip
 * and onChange.
 */
#include "ui/buttons/UIXToggleButton.h"

#include "engine/Named.h"

namespace game {

bool UIXToggleButton::SetCheck(bool value, bool instant) {
    // exchange stores the new value and returns the old one, so an unchanged value isn't shown
    // again.
    if (std::exchange(m_checked, value) == value) return false;
    ShowChange(instant);
    return true;
}
void UIXToggleButton::ProcessOnChange() {
    if (!isEnabled() || (m_onValidate && !m_onValidate(*this, !m_checked))) return;
    SetCheck(!m_checked);
    onChange();
}

void UIXToggleButton::InvokePressEvent(bool isPressed) {
    if (isPressed && m_changeCheckStateWhenPress) ProcessOnChange();
    UIXButton::InvokePressEvent(isPressed);
}
void UIXToggleButton::InvokeClickEvent() {
    if (!m_changeCheckStateWhenPress) ProcessOnChange();
    UIXButton::InvokeClickEvent();
}

static const Named<UIXToggleButton> s_named;

}  // namespace game
