// Offers more gems to a player who lacks them. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_RechargeGemPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t NeedResource = 0;
        std::function<void()> BtnMoveCallBack = {};
    };
};

}  // namespace game
