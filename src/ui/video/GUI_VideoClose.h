// Lets the player skip a film, with a button or with the phone's back key.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_VideoClose final : public WindowDisplay {
public:
    Bound<Button> Button_Close{"Button_Close"};

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override { BindControlEvent(Button_Close, &GUI_VideoClose::GoBack); }
    bool OnKeyDown(Key key) override;

private:
    void GoBack();
};

}  // namespace game
