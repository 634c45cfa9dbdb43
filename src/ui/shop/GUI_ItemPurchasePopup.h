// Asks how many of a package the player wants. So far only what its openers hand to it.
#pragma once
#include "platform/shop/PaymentManager.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemPurchasePopup : public PopupDisplay {
public:
    struct PARAM {
        int PackageKind = 0;
        PurchaseDetails details;  // but for the number
    };
};

}  // namespace game
