// The plain decorated button (UIXButtonBase.h): it is only pressed and clicked.
#pragma once
#include "ui/buttons/UIXButtonBase.h"

namespace game {

bool IsSideMouseButton();  // the touch comes from the right or middle mouse button, which never clicks

class UIXButton : public UIXButtonBase {
public:
    Event<void()> onClick, onPress, onRelease;
    static inline Ref<UIXButton> current;  // the button whose callbacks run; no other is pressed or clicked meanwhile
    static inline Event<void(UIXButton&)> onClickGlobal;
    static inline Event<void(UIXButton&, bool)> onPressGlobal;

    Event<void()>* eventOnClick() override { return &onClick; }
    void touchPressed(bool down) override;
    void touchClicked() override;

protected:
    bool IsCallingMyCallback() const override { return current.get() == this; }
    virtual void InvokePressEvent(bool isPressed);
    virtual void InvokeClickEvent();
    void NotifyPressed(bool isPressed);
    void NotifyClicked();

private:
    template <class Call>
    void RunCallbacks(const Call& call);
};

}  // namespace game
