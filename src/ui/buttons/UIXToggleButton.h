// A decorated button that is on or off.
#pragma once
#include "ui/buttons/UIXButton.h"

namespace game {

class UIXToggleButton final : public UIXButton {
public:
    using OnValidate = Callable<bool(UIXToggleButton& targetButton, bool willBeCheckOn)>;

    Event<void()> onChange;
    Setting<bool> m_changeCheckStateWhenPress{"m_changeCheckStateWhenPress"};  // false: by the click

    void SetValidateCallback(OnValidate onValidate) { m_onValidate = std::move(onValidate); }
    bool isChecked() const override { return m_checked; }
    bool SetCheck(bool value, bool instant = false) override;  // neither asks the validate callback nor raises onChange

protected:
    void InvokePressEvent(bool isPressed) override;
    void InvokeClickEvent() override;

private:
    void ProcessOnChange();

    OnValidate m_onValidate;
    bool m_checked = false;
};

}  // namespace game
