// Sells tickets for draws of heroes. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GachaTicketPurchasePopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t gachaKind = 0;  // of COMMON_GACHA_INFO
    };
};

}  // namespace game
