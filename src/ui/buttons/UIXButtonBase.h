// The base of decorated buttons, which don't draw their states themselves: they tell a UIXDecoController which states
// are on, and its decorators show them. A disabled button only looks disabled; its clicks still arrive.
#pragma once
#include "engine/Widgets.h"
#include "ui/buttons/UIXDecoratorBase.h"

namespace game {

class UIXDecoController;

class UIXButtonBase : public UIButtonBase, public TouchListener {
public:
    enum class eInputEvent { Normal, Hover, Pressed };
    enum EnumButtonState : unsigned { Normal = 1, Hover = 2, Pressed = 4, Highlight = 8, CheckOn = 16, Disabled = 32 };

    Link<SceneObject> m_tweenTarget{"m_tweenTarget"};  // carries the UIXDecoController; unset: the button's own object
    Setting<int> m_identifier{"m_identifier"};
    // What decorators are told for each of the button's states; _Unused: nothing.
    Setting<EnumDecoStateID> decoIDNormal{"decoIDNormal", EnumDecoStateID::Normal};
    Setting<EnumDecoStateID> decoIDChecked{"decoIDChecked", EnumDecoStateID::Checked};
    Setting<EnumDecoStateID> decoIDDisabled{"decoIDDisabled", EnumDecoStateID::Disabled};
    Setting<EnumDecoStateID> decoIDHighlight{"decoIDHighlight", EnumDecoStateID::Highlight};
    Setting<EnumDecoStateID> decoIDHover{"decoIDHover", EnumDecoStateID::Hover};
    Setting<EnumDecoStateID> decoIDPressed{"decoIDPressed", EnumDecoStateID::Pressed};
    Setting<bool> m_allowHoverState{"m_allowHoverState", false};
    Setting<bool> m_allowPressedState{"m_allowPressedState", true};

    int Identifier() const { return m_identifier; }
    void SetIdentifier(int identifier) { m_identifier = identifier; }
    void SetTweenTarget(SceneObject* target);
    UIXDecoController* DecoController() const;

    // The setters return whether anything has changed.
    bool isEnabled() const override { return m_enabled; }
    void setIsEnabled(bool enabled) override { SetEnable(enabled); }
    bool SetEnable(bool value, bool instant = false);
    virtual bool isHighlighted() const { return m_highlighted; }
    virtual bool SetHighlight(bool value, bool instant = false);
    virtual bool isChecked() const { return false; }
    virtual bool SetCheck(bool /*value*/, bool /*instant*/ = false) { return false; }

    eInputEvent CurInputEvent() const { return m_curInputEvent; }
    unsigned ButtonState() const;  // flags; a pressed button has Normal and Hover, too
    virtual bool NeedToDecorate() const { return m_needToDecorate; }
    virtual bool Refresh();  // finds out which states are on; Decorate shows them
    virtual void Decorate(bool instant, bool forced = false);

    void awake() override;
    void start() override;
    void onEnable() override;
    void onDisable() override;
    void touchHovered(bool over) override;
    void touchDraggedOver(SceneObject* dragged) override;
    void touchDraggedOut(SceneObject* dragged) override;

protected:
    virtual bool IsCallingMyCallback() const = 0;  // while true, changes of the look wait for the callback's end
    void ProcessOnPress(bool isPressed);
    void ShowChange(bool instant);
    bool SetInputState(eInputEvent level, bool instant);
    bool Started() const { return m_started; }

    long m_ignoreFrame = -1;  // a frame that takes no more clicks: it had one, or enabled the button

private:
    bool m_enabled = true, m_highlighted = false, m_started = false, m_needToDecorate = false;
    eInputEvent m_curInputEvent = eInputEvent::Normal;
    DecoStates m_repoDecoState;
};

}  // namespace game
