// Lets the player skip a cutscene in the home base, with a button or with the phone's back key.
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
