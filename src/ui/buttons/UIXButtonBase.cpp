/*
 * Works out which states a decorated button is in and passes them to its UIXDecoController.
 * Setters and touches change a flag or m_curInputEvent. Refresh then translates the flags of
 * ButtonState into decorator states and notes whether they differ, and Decorate plays them; both
 * do nothing until start has run. SetEnable and SetHighlight leave the playing to the end of a
 * running callback, while SetInputState plays at once.
 */
#include "ui/buttons/UIXButtonBase.h"

#include "engine/Frame.h"
#include "ui/buttons/UIXDecoController.h"

namespace game {

void UIXButtonBase::SetTweenTarget(SceneObject* target) {
    if (target == m_tweenTarget.get()) return;
    m_tweenTarget = Ref<SceneObject>(target);
    m_curInputEvent = eInputEvent::Normal;
    // The new target hasn't been told the states yet, so the next Decorate must play them even if
    // Refresh finds no change.
    m_needToDecorate = true;
}
UIXDecoController* UIXButtonBase::DecoController() const {
    return (m_tweenTarget ? *m_tweenTarget : object()).get<UIXDecoController>();
}

// States

unsigned UIXButtonBase::ButtonState() const {
    // Flags add up: a pressed button gives 1 + 2 + 4 = 7. A disabled one that is checked gives 1 +
    // 16 + 32 = 49, whatever m_curInputEvent is.
    unsigned state = Normal;
    if (!isEnabled()) state |= Disabled;
    if (isChecked()) state |= CheckOn;
    if (isHighlighted()) state |= Highlight;
    if (isEnabled() && m_curInputEvent >= eInputEvent::Hover) state |= Hover;
    if (isEnabled() && m_curInputEvent >= eInputEvent::Pressed) state |= Pressed;
    return state;
}

bool UIXButtonBase::Refresh() {
    if (!m_started) return false;
    struct {
        EnumButtonState state;
        EnumDecoStateID decoID;
    } const looks[] = {
        {Normal, decoIDNormal},
        {Disabled, decoIDDisabled},
        {CheckOn, decoIDChecked},
        {Highlight, decoIDHighlight},
        {Hover, m_allowHoverState ? decoIDHover : EnumDecoStateID::_Unused},
        {Pressed, m_allowPressedState ? decoIDPressed : EnumDecoStateID::_Unused},
    };
    DecoStates states;
    for (const auto& look : looks) {
        if (ButtonState() & look.state) states.Add(look.decoID);
    }
    const bool changed = std::exchange(m_repoDecoState, states) != states;
    // Keeps an earlier change that still waits to be shown, even if this call finds nothing new.
    m_needToDecorate |= changed;
    return changed;
}
void UIXButtonBase::Decorate(bool instant, bool forced) {
    if (!m_started || (!forced && !m_needToDecorate)) return;
    m_needToDecorate = false;
    if (UIXDecoController* controller = DecoController()) controller->Play(m_repoDecoState, instant);
}
void UIXButtonBase::ShowChange(bool instant) {
    Refresh();
    // Several changes during a callback thus end in a single Play.
    if (!IsCallingMyCallback()) Decorate(instant);
}

bool UIXButtonBase::SetEnable(bool value, bool instant) {
    if (std::exchange(m_enabled, value) == value) return false;
    ShowChange(instant);
    return true;
}
bool UIXButtonBase::SetHighlight(bool value, bool instant) {
    if (std::exchange(m_highlighted, value) == value) return false;
    ShowChange(instant);
    return true;
}
bool UIXButtonBase::SetInputState(eInputEvent level, bool instant) {
    if (std::exchange(m_curInputEvent, level) == level) return false;
    if (Refresh()) Decorate(instant);
    return true;
}

// Lifecycle and touches

void UIXButtonBase::awake() {
    object().getOrAdd<BoxCollider>();
}
void UIXButtonBase::start() {
    // Comes first, because Refresh and Decorate return at once without it.
    m_started = true;
    Refresh();
    // Forced, so that the first look is played whatever Refresh has found.
    Decorate(true, true);
}
void UIXButtonBase::onEnable() {
    if (!m_started) return;
    // NotifyClicked skips this frame, so a click that causes the button to appear doesn't also
    // click it.
    m_ignoreFrame = frame().number;
    const bool over = m_allowHoverState && isEnabled() && UiCamera::hoveredObject.get() == &object();
    SetInputState(over ? eInputEvent::Hover : eInputEvent::Normal, true);
}
void UIXButtonBase::onDisable() {
    if (m_started) SetInputState(eInputEvent::Normal, true);
}

void UIXButtonBase::touchHovered(bool over) {
    if (m_allowHoverState && isEnabled()) SetInputState(over ? eInputEvent::Hover : eInputEvent::Normal, false);
}
static bool BeganOn(const SceneObject& object) {
    // A touch that began on another object and slides over this one must not press it.
    return UiCamera::currentTouch && UiCamera::currentTouch->pressed.get() == &object;
}
void UIXButtonBase::touchDraggedOver(SceneObject*) {
    if (m_allowPressedState && isEnabled() && BeganOn(object())) SetInputState(eInputEvent::Pressed, false);
}
void UIXButtonBase::touchDraggedOut(SceneObject*) {
    if (m_allowPressedState && isEnabled() && BeganOn(object())) SetInputState(eInputEvent::Normal, false);
}

// After a release, a mouse is still over the button; a finger isn't.
void UIXButtonBase::ProcessOnPress(bool isPressed) {
    if (!m_allowPressedState || !isEnabled()) return;
    // Mouse buttons have negative touch IDs, such as the -2 and -3 in IsSideMouseButton.
    const bool byMouse = UiCamera::currentTouchID() < 0;
    const bool over = m_allowHoverState && byMouse && UiCamera::hoveredObject.get() == &object();
    SetInputState(isPressed ? eInputEvent::Pressed : over ? eInputEvent::Hover : eInputEvent::Normal, false);
}

}  // namespace game
