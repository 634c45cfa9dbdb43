/*
 * Opens no popup and only passes its name to NotBuilt.
 */
#include "ui/shop/GUI_CouponListPopup.h"

#include "pending/NotBuilt.h"

namespace game {

void GUI_CouponListPopup::OpenUI() {
    NotBuilt("GUI_CouponListPopup::OpenUI");
}

}  // namespace game
