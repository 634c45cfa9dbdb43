// Lets the player choose a coupon for a product before he buys it.
//     Open<GUI_CouponConfirmPopup>({.productKind = kind});
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct PurchaseDetails;

class GUI_CouponConfirmPopup final : public PopupDisplay {
public:
    struct PARAM {
        int productKind = 0;            // a package or a monthly product
        std::int64_t couponUnique = 0;  // the coupon chosen so far; 0: none
    };

    Bound<Label> lbl_desc{"lbl_desc"}, lbl_Coupon{"btn_Coupon/lbl_Coupon"};
    Bound<Sprite> spr_Coupon{"btn_Coupon/spr_Coupon"};
    Bound<UIButtonEx> btn_Coupon{"btn_Coupon"}, btn_confirm{"btn_confirm"};
    Bound<Label> lbl_Price{"btn_confirm/lbl_Price"}, lbl_PriceBefore{"btn_confirm/lbl_PriceBefore"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    PurchaseDetails Details() const;
    void ShowAll();
    void OnClickCoupon();
    void OnClickPurchase();

    PARAM m_param;
};

}  // namespace game
