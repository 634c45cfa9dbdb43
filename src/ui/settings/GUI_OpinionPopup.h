// Lets the player choose whom to write to: the makers of the game or customer service.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_OpinionPopup final : public PopupDisplay {
public:
    Bound<UIButtonEx> btnEnter{"btnEnter"}, btnContactOneByOne{"btnContactOneByOne"};

protected:
    void OnBuilt() override;

private:
    void OnClickEnter();
    void OnClickContactOneByOne();
};

}  // namespace game
