// The player's coupons.
#pragma once

namespace game {

class GUI_CouponListPopup {
public:
    static void OpenUI();
};

}  // namespace game
