/*
 * Lets the player choose how many of one package to buy and hands the purchase to PaymentManager.
 * The package is looked up by its kind at each step instead of being kept, so a catalogue that
 * changes between drawing, tapping and confirming is noticed. ShowAll sets the range of the count,
 * ShowCount redraws the texts that depend on it, and Details merges the count into the caller's
 * details. OnClickBuy only asks; Buy runs once the player has agreed.
 */
#include "ui/shop/GUI_ItemPurchasePopup.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/PriceText.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

void GUI_ItemPurchasePopup::OnBuilt() {
    using Me = GUI_ItemPurchasePopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    count.Bind(this, &Me::ShowCount);
    BindControlEvent(m_btn_Use, &Me::OnClickBuy);
}
void GUI_ItemPurchasePopup::CloseOutdated() {
    PaymentManager::BackgroundUpdateShop();
    Close();
}

void GUI_ItemPurchasePopup::ShowAll() {
    const auto package = Package();
    // A missing package gives a maximum of 0, so it leaves by the same way as one of which none
    // can be bought.
    const int most = package ? PaymentManager::GetPackageMultiPurchageMaxCount(*package) : 0;
    if (most < 1) return CloseOutdated();
    m_lbl_Title->text = Util::Text("SHOP_GEM_PURCHASE_GUIDE_TITLE");
    m_lbl_Info2->text = Util::Text("SHOP_GEM_PURCHASE_MULTIPLE_DESC03");
    m_lbl_Info3->text = Util::Text("SHOP_GEM_PURCHASE_MULTIPLE_DESC02");
    m_lbl_Used->text = Util::Text("SHOP_PURCHASE");
    count.SetRange(1, most);
}
void GUI_ItemPurchasePopup::ShowCount(std::int64_t chosen) {
    const auto package = Package();
    if (!package) return;
    const bool isGold = package->GroupCode == GroupCode::GOLD_SHOP;
    m_lbl_Info1->text =
        Util::TextFormat(isGold ? "SHOP_GEM_02_PURCHASE_MULTIPLE_DESC01" : "SHOP_GEM_PURCHASE_MULTIPLE_DESC01",
                         package->GetPackageName(), chosen);
    m_lbl_Purchase->text = Util::ThousandSeparateString(Util::PriceInCoins(package->NecessaryCoin, Details()));
    m_lbl_Count->text = Util::TextFormat("SHOP_GEM_PURCHASE_MULTIPLE_COUNT", chosen, count.Most());
}

PurchaseDetails GUI_ItemPurchasePopup::Details() const {
    // Works on a copy, so the details that the caller passed in stay as they were.
    PurchaseDetails details = m_param.details;
    details.PurchaseCount = static_cast<int>(count.Count());
    return details;
}

static std::string_view QuestionFor(int group) {
    switch (group) {
        case GroupCode::COIN_SHOP:
            return "SHOP_GEM_02_BILLING_CHECK_DESC";
        case GroupCode::GOLD_SHOP:
            return "SHOP_GEM_03_BILLING_CHECK_DESC";
        default:
            return "SHOP_GEM_BILLING_CHECK_DESC";
    }
}
void GUI_ItemPurchasePopup::OnClickBuy() {
    const auto package = Package();
    if (!package) return CloseOutdated();
    Util::AskToBuy(Util::TextFormat(QuestionFor(package->GroupCode), package->GetPackageName()), true,
                   [popup = Ref<GUI_ItemPurchasePopup>(*this)] {
                       if (popup && popup->IsOpened()) popup->Buy();
                   });
}
void GUI_ItemPurchasePopup::Buy() {
    // Looked up again, because the catalogue may have changed while the question was on the
    // screen.
    const auto package = Package();
    if (!package) return CloseOutdated();
    PaymentManager::CheckPurchasePackage(package, Details());
    Close();
}

static const Named<GUI_ItemPurchasePopup> s_named;

}  // namespace game
