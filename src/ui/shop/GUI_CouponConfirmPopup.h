// Lets the player choose a coupon for a product before he buys it. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CouponConfirmPopup : public PopupDisplay {
public:
    struct PARAM {
        int productKind = 0;            // a package or a monthly product
        std::int64_t couponUnique = 0;  // chosen already; 0: none
    };
};

}  // namespace game
