/*
 * Chooses one of three looks for a product, fills in its price and starts the purchase on a touch.
 * Show must come before a touch can mean anything, since it stores the kind that OnPurchase passes
 * on. The look and the usable state are independent: a product can show its price and still be
 * greyed out.
 */
#include "ui/shop/PurchaseButton.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "platform/shop/PaymentManager.h"
#include "ui/shop/PurchasePrompts.h"
#include "world/sound/SoundManager.h"

namespace game {

void PurchaseButton::awake() {
    mBtn_NormalPrice->onClick.add({this, &PurchaseButton::OnPurchase});
    mBtn_SalePrice->onClick.add({this, &PurchaseButton::OnPurchase});
}

// A price of 0 in money counts as unknown, so such a package gets no sale look even with a
// discount type set; a price in gems always counts as known. A free package shows its own text in
// place of the price and never a gem. Once bought, that look wins over a sale.
void PurchaseButton::Show(const PackageShopData& package, bool usable, std::int64_t mailID) {
    m_mailID = mailID;
    const bool isFree = package.GroupCode == GroupCode::FREE_PACKAGE;
    const bool isPriceKnown = package.IsUseCoin || package.CurrentPrice != 0;
    const bool isOnSale = package.DiscountDisplayType != 0 && isPriceKnown && !isFree;
    PriceTexts texts = package.GetPrice();
    if (isFree) texts.strPrice = "SHOP_FREE_PACKAGE_BUTTON_01";
    m_packageKind = package.PackageKind;
    ShowPrice(package.IsBuyComplete ? Look::Bought
              : isOnSale            ? Look::Sale
                                    : Look::Normal,
              texts, package.IsUseCoin && !isFree);
    SetUsable(usable);
}
void PurchaseButton::Show(const MonthlyShopData& product, bool usable) {
    m_packageKind = product.PackageKind;
    ShowPrice(Look::Normal, product.GetPrice(), product.IsUseCoin);
    SetUsable(usable);
}

// The using declaration is needed because the member functions named Show hide the free one.
void PurchaseButton::ShowPrice(Look look, const PriceTexts& texts, bool byGems) {
    using game::Show;
    Show(mBtn_NormalPrice, look == Look::Normal);
    Show(mBtn_SalePrice, look == Look::Sale);
    Show(mBtn_Complete, look == Look::Bought);
    Show(mSpr_NormalGem, byGems);
    Show(mSpr_SaleGem, byGems);
    Show(mLbl_GemPrice, byGems);
    Show(lbl_CashPrice, !byGems);
    Show(&mGo_DiscountGem.object(), byGems);
    Show(&mGo_DiscountCash.object(), !byGems);

    // Fills the labels of every look, hidden ones included, so that visibility alone decides what
    // the player sees.
    mLbl_GemPrice->text = lbl_CashPrice->text = Util::Text(texts.strPrice);
    for (const Discount* discount : {&*mGo_DiscountGem, &*mGo_DiscountCash}) {
        discount->before->text = Util::Text(texts.strOriginPrice);
        discount->after->text = Util::Text(texts.strPrice);
    }
}
void PurchaseButton::SetUsable(bool usable) {
    mBtn_NormalPrice->setIsEnabled(usable);
    mBtn_SalePrice->setIsEnabled(usable);
    mSpr_NormalPrice->grayscale = mSpr_NormalGem->grayscale = mSpr_SaleGem->grayscale = !usable;
    Util::LabelColorTo(mLbl_GemPrice, usable ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);
    game::Show(mSpr_Dimmed, !usable);
}

// The order matters. With asksEachTime no coupon is offered and the prompt can't be silenced. An
// offer from a mail skips the coupons as well, and if OfferCoupons returns true its popup has
// taken over, so no second prompt may open.
void PurchaseButton::OnPurchase() {
    SoundManager::Play_SFX(kClickSound);
    if (asksEachTime) return Util::ShowPackagePurchaseCheckBox(m_packageKind, {}, {}, false);
    if (m_mailID == 0 && Util::OfferCoupons(m_packageKind)) return;
    Util::ShowPackagePurchaseCheckBox(m_packageKind, {}, {.PurchaseMailID = m_mailID});
}

}  // namespace game
