// Lets the player skip a show in his home base, also by the phone's way back.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_AnimationClose final : public WindowDisplay {
public:
    Bound<Button> Button_Close{"Button_Close"};

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override { BindControlEvent(Button_Close, &GUI_AnimationClose::CloseAnimation); }
    bool OnKeyDown(Key key) override;

private:
    void CloseAnimation();
};

}  // namespace game
