/*
 * Shows a thing with its price and hands the purchase to the caller's callback. ShowAll picks
 * between two ways: a price given by the caller is shown with the caller's name, an empty one is
 * worked out from the item's row. Both end in ShowPrice.
 */
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/player/Prices.h"
#include "platform/shop/PriceText.h"

namespace game {

void GUI_PurchaseConfirmationPopup::OnBuilt() {
    using Me = GUI_PurchaseConfirmationPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Buy, &Me::OnClickBuy);
    BindControlToOnPlaySfx(btn_Buy, Defines::SFX_UI_BUTTON_PURCHASE);
}
void GUI_PurchaseConfirmationPopup::ShowAll() {
    // The caller decides whether the player can pay; the popup doesn't compare the price with his
    // purse.
    Util::LabelColorTo(lbl_Price, m_param.isEnough ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    if (m_param.price.IsEmpty()) return ShowItem();
    lbl_ItemDesc->text = m_param.name;
    itemSlot->Show(m_param.content);
    ShowPrice(m_param.price);
}

// Shows an item at the price in its row. Some items cost more the more of their group were used today.
void GUI_PurchaseConfirmationPopup::ShowItem() {
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(m_param.content.KIND()));
    if (!row) return;
    auto prices = Util::ConvertConsumptions(row->Consumptions, 1);
    Util::ApplyConsumptionsWeight(row->KIND, prices);
    lbl_ItemDesc->text = Util::Text(row->Name);
    itemSlot->Show(m_param.content, {.count = 0});
    // Of several prices the first is shown; with none, an empty ID is passed on.
    ShowPrice(prices.empty() ? ObjID() : ObjID(prices.front().ContentID, prices.front().Value));
}
void GUI_PurchaseConfirmationPopup::ShowPrice(const ObjID& price) {
    lbl_Price->text = price.Value1() ? Util::ThousandSeparateString(price.Value1()) : "";
    Util::SetIcon(spr_resource, price);
}

void GUI_PurchaseConfirmationPopup::OnClickBuy() {
    // Copied before Close(), so the call doesn't depend on the popup's own data afterwards. An
    // empty callback is skipped, as calling it would throw.
    const auto buy = m_param.buy;
    Close();
    if (buy) buy();
}

static const Named<GUI_PurchaseConfirmationPopup> s_named;

}  // namespace game
