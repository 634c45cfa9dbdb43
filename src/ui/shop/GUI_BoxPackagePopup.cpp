/*
 * Fills one sheet with the titles and contents of all parts, and under it the price and buttons of
 * an optional offer. The contents are drawn apart from the offer, which is looked up in the
 * package and monthly shops on each draw. A tap on the purchase button goes to the coupons or to
 * the purchase check for the product's type. The caller's onClosed is held in m_onClosed, because
 * one popup may show several lists in turn.
 */
#include "ui/shop/GUI_BoxPackagePopup.h"

#include <algorithm>
#include <iterator>

#include "core/content/Defines.h"
#include "data/shown/FontColor.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Named.h"
#include "platform/sdk/Common.h"
#include "platform/shop/PriceText.h"
#include "ui/items/ListedContent.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

void GUI_BoxPackagePopup::OnBuilt() {
    using Me = GUI_BoxPackagePopup;
    TakeParam(m_param, &Me::Begin);
    // Separate from ShowOffer, so that a catalogue change updates the price and buttons without
    // rebuilding the list and scrolling it back to the top.
    Draws(&Me::ShowContents);
    Draws(&Me::ShowOffer, {ID::SHOP_CATALOGUE_CHANGED});
    m_closeButtons = {btn_Check};
    BindControlEvent(btn_Purchase, &Me::OnClickPurchase);
    BindControlToOnPlaySfx(btn_Purchase, Defines::SFX_UI_BUTTON_PURCHASE);
    BindControlEvent(btn_View, &Me::OnClickPolicy);
}
// The list that was shown before counts as closed, so its onClosed is called now.
void GUI_BoxPackagePopup::Begin() {
    // The new callback is stored before the old one runs. If list B replaces list A, m_onClosed
    // already holds B's callback when A's is called. At the first opening the old one is empty and
    // nothing is called.
    if (const auto closed = std::exchange(m_onClosed, m_param.onClosed)) closed();
}
void GUI_BoxPackagePopup::OnClosed(bool) {
    // Emptied before the call, so that the same callback can't run a second time.
    if (const auto closed = std::exchange(m_onClosed, {})) closed();
}

void GUI_BoxPackagePopup::ShowContents() {
    if (!m_param.title.empty()) lbl_Title->text = m_param.title;
    std::vector<std::variant<ContentTitle, ListedContent>> rows;
    for (const Part& part : m_param.contents) {
        if (!part.title.empty()) rows.emplace_back(ContentTitle{part.title});
        // ListUnpacked gets the whole part at once, since equal contents of different boxes are
        // added up. ListPackage works item by item: three boxes give three rows.
        if (part.isUnpacked) {
            std::ranges::copy(ListUnpacked(part.items), std::back_inserter(rows));
        } else {
            std::ranges::transform(part.items, std::back_inserter(rows), &ListPackage);
        }
    }
    const Overloaded key{[](const ContentTitle& title) { return title.text; },
                         [](const ListedContent& row) { return row.content; }};
    sheet_List->ShowItems<ContentTitleBlock, ListedContentBlock>(std::move(rows), key);
    sheet_List->SetViewPosition(0, 0);
    lbl_Empty->text = Util::Text("COMMON_UI_PACKAGE_POPUP_EMPTY_ITEM");
    Show(lbl_Empty, sheet_List->Empty());
}

// A product that the shop no longer has can't be bought.
void GUI_BoxPackagePopup::ShowOffer() {
    const int kind = m_param.offer ? m_param.offer->PackageKind : 0;
    const auto package = PaymentManager::PackageShop().GetbyKind(kind);
    const auto monthly = PaymentManager::MonthlyShop().GetbyMonthlyKind(kind);
    const bool isOffered = m_param.offer && (package || monthly);
    // A package already bought keeps its button, but grey and unusable. A package with
    // PurchaseAble false gets btn_Dimmed instead, while a monthly product ignores that flag. An
    // offer found in neither shop also ends at btn_Dimmed, without price or policy.
    const bool isUsable = monthly ? monthly->CanBuy() : package && !package->bBuyItem;
    const bool isSold = isOffered && (monthly || m_param.offer->PurchaseAble);
    Show(btn_Check, !m_param.offer);
    Show(btn_Purchase, isSold);
    Show(btn_Dimmed, m_param.offer && !isSold);
    Show(obj_SystemInfo, isOffered);
    ShowText(lbl_Desc, m_param.description);
    // From here on either `monthly` or `package` is set, which the choices below rely on.
    if (!isOffered) return;
    ShowText(lbl_Desc, monthly ? monthly->ProductContents : package->GetPackageContents());
    lbl_Price->text = monthly ? Util::GetMonthlyPriceString(*monthly) : Util::GetPackagePriceString(*package);
    Util::LabelColorTo(lbl_Price, isUsable ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);
    Show(spr_Dia, monthly ? monthly->IsUseCoin : package->IsUseCoin);
    SetUsable(btn_Purchase, isUsable);
    lbl_Info->text = Util::Text("SHOP_MESSAGE_REFUND_POLICY");
    lbl_View->text = Util::Text("SHOP_POLICY_DETAILS");
}

void GUI_BoxPackagePopup::OnClickPurchase() {
    // The button is shown only when there is an offer, so the optional has a value here. The copy
    // keeps the details and onPurchase independent of m_param during the calls below.
    const Offer offer = *m_param.offer;
    // If OfferCoupons returns true, the direct purchase is skipped. A package then still goes on
    // to onPurchase and Close, whereas a monthly product returns before both.
    if (offer.details.PurchaseMailID == 0 && Util::OfferCoupons(offer.PackageKind)) {  // a mail's offer takes none
        if (offer.type == ProductType::MONTHLY) return;  // this popup stays open below the coupons
    } else if (offer.type == ProductType::MONTHLY) {
        PaymentManager::CheckPurchaseMonthly(PaymentManager::MonthlyShop().GetbyMonthlyKind(offer.PackageKind),
                                             offer.details);
    } else {
        PaymentManager::CheckPurchasePackage(PaymentManager::PackageShop().GetbyKind(offer.PackageKind), offer.details);
    }
    if (offer.onPurchase) offer.onPurchase();
    Close();
}
void GUI_BoxPackagePopup::OnClickPolicy() {
    const LanguageRow* const language = Language::Instance().GetLanguageRow();
    if (language) Corvane::Common::ShowWebviewByUI(true, language->POLICY_URL, {});
}

static const Named<GUI_BoxPackagePopup> s_named;

}  // namespace game
