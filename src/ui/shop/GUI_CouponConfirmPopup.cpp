/*
 * Shows a product's price with the coupon chosen so far, and passes both on to the purchase check.
 * It holds only the two ids in m_param and looks up product and coupon on each draw, so changes to
 * either list show at once. Choosing a coupon closes this popup and opens the list, which opens
 * this one again with the chosen id.
 */
#include "ui/shop/GUI_CouponConfirmPopup.h"

#include "core/Enums.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/Controls.h"
#include "ui/shop/GUI_CouponListPopup.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

void GUI_CouponConfirmPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_CouponConfirmPopup::ShowAll, {ID::UPDATE_DATA_BASE_INFO_SHOP_COUPON, ID::SHOP_CATALOGUE_CHANGED});
    BindControlEvent(btn_Coupon, &GUI_CouponConfirmPopup::OnClickCoupon);
    BindControlEvent(btn_confirm, &GUI_CouponConfirmPopup::OnClickPurchase);
}
void GUI_CouponConfirmPopup::OnRefreshed(const Param&, bool opening) {
    if (!opening) Close();  // opening it again closes it
}
void GUI_CouponConfirmPopup::ShowAll() {
    const auto package = PaymentManager::PackageShop().GetbyKind(m_param.productKind);
    const auto monthly = PaymentManager::MonthlyShop().GetbyMonthlyKind(m_param.productKind);
    // Without a product there is no price or name to show. Past this line one of the two pointers
    // is set.
    if (!package && !monthly) return Close();
    // Null if no coupon is chosen or the chosen one is no longer found. The popup then offers the
    // selection text and the full price.
    const CouponInfo* const coupon = Util::FindCoupon(m_param.couponUnique);
    const ObjID item(EnumCategory::Item, coupon ? coupon->ItemKind : 0);
    const int price = monthly ? monthly->NecessaryCoin : package->NecessaryCoin;
    const int rate = coupon ? coupon->DiscountRate : 0;
    Util::SetIcon(spr_Coupon, item);
    Show(spr_Coupon, coupon != nullptr);
    lbl_Coupon->text = coupon ? GUI_Utility::GetItemName(item.ContentID()) : Util::Text("COMMON_UI_COUPON_SELECT");
    lbl_Price->text = std::to_string(Util::PriceInCoins(price, Details()));
    // The price before the discount appears only with a rate above 0. For a price of 500 and a
    // rate of 10, this label gets 500 and lbl_Price gets the result of PriceInCoins.
    ShowText(lbl_PriceBefore, rate > 0 ? std::to_string(price) : "");
    lbl_desc->text = Util::TextFormat("SHOP_GEM_BILLING_CHECK_COUPON_DESC",
                                      monthly ? monthly->ProductTitle : package->GetPackageName());
}

// ShowAll and OnClickPurchase both use this, so the price shown and the purchase rest on the same
// coupon data. A coupon that isn't found gives default details, as if none had been chosen.
PurchaseDetails GUI_CouponConfirmPopup::Details() const {
    const CouponInfo* const coupon = Util::FindCoupon(m_param.couponUnique);
    return coupon
               ? PurchaseDetails{.CouponUnique = coupon->UniqueID, .CouponItemKind = static_cast<int>(coupon->ItemKind)}
               : PurchaseDetails();
}
void GUI_CouponConfirmPopup::OnClickCoupon() {
    const int product = m_param.productKind;
    Close();
    GUI_CouponListPopup::OpenUI(product);
}
void GUI_CouponConfirmPopup::OnClickPurchase() {
    // Details reads m_param, so it and the product are fetched before the popup closes.
    const PurchaseDetails details = Details();
    const int product = m_param.productKind;
    Close();
    Util::ShowPackagePurchaseCheckBox(product, {}, details);
}

static const Named<GUI_CouponConfirmPopup> s_named;

}  // namespace game
