/*
 * Serves two orders with one layout: moving the base, or calling a march back when returningMarch
 * is set. Item picks the item that pays, and ShowAll then offers either the item button or the
 * gold button, depending on what the player holds. Both buttons end in Go, which sends the request
 * that fits the order and closes the popup. The gold price is worked out while drawing and kept in
 * m_price for the payment.
 */
#include "ui/field/GUI_MoveUserIslePopup.h"

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Field.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"

namespace game {

static constexpr ObjID kGold(EnumCategory::Resource, EnumResourcePoint::Gold);

void GUI_MoveUserIslePopup::OnBuilt() {
    using Me = GUI_MoveUserIslePopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    // The march may get home while the popup is open, and then there is nothing left to call back.
    RefreshOn({ID::DATA_BASE_INFO_FIELDTASK}, &Me::CloseOnceHome);
    BindControlEvent(btn_MoveGold, &Me::OnPayGold);
    BindControlEvent(btn_MoveItem, &Me::OnPayItem);
}

ObjID GUI_MoveUserIslePopup::Item() const {
    using enum EnumFieldIsleMoveType;
    // A march to call back takes precedence over the move fields, so cell and moveType don't
    // matter then.
    const bool isMove = !IsReturn() && !m_param.isServerMove;
    const int kind = IsReturn()                             ? COMMON_CONST_INFO::SQUAD_RETURN_ITEM
                     : isMove && m_param.moveType == Normal ? COMMON_CONST_INFO::MOVE_BASE_ITEM
                     : isMove && m_param.moveType == Random ? COMMON_CONST_INFO::MOVE_BASE_RANDOM_ITEM
                                                            : 0;
    // Move types other than Normal and Random have no item here. The empty ID leads to a price of
    // 0, and ShowAll then hides both buttons.
    return kind ? ObjID(EnumCategory::Item, kind, 1) : ObjID();
}

void GUI_MoveUserIslePopup::OnOpened(const Param&) {
    if (m_param.isServerMove) Close();  // such a move has neither a price nor a request
    // Also checked at opening, because the march may already be gone by then and no further task
    // update need follow.
    CloseOnceHome();
}
void GUI_MoveUserIslePopup::CloseOnceHome() {
    if (IsReturn() && !Field::FieldTaskContainer().GetData(m_param.returningMarch)) Close();
}
void GUI_MoveUserIslePopup::ShowAll() {
    const ObjID item = Item();
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item.KIND()));
    const std::int64_t held = User::InventoryContainer().GetItemCount(item.ContentID());
    // Holding even one item rules out gold: with 3 held only the item button shows, with 0 only
    // the gold button, provided the item has a gold price.
    const bool paysItem = !item.IsEmpty() && held > 0;
    // The price comes from the item's own row, as its consumption value in gold. It is renewed at
    // each drawing, so OnPayGold checks and sends the amount the player sees.
    m_price = !item.IsEmpty() && row ? row->GetConsumptionValue(kGold.ContentID()) : 0;

    constexpr const char *kMove = "COMMON_UI_POPUP_TITLE_MOVE_BASE", *kReturn = "COMMON_UI_TROOP_RETURN_POPUP_TITLE";
    const auto text = [](std::string_view key) { return key.empty() ? std::string() : Util::Text(key); };
    const bool isMove = !IsReturn() && !m_param.isServerMove;
    lbl_Title->text = text(IsReturn() ? kReturn : isMove ? kMove : "");
    lbl_ItemDesc->text = text(item.IsEmpty() ? ""
                              : isMove       ? "COMMON_UI_POPUP_DESC_MOVE_BASE"
                              : paysItem     ? "COMMON_UI_TROOP_RETURN_POPUP_CONTENT_01"
                              : m_price > 0  ? "COMMON_UI_TROOP_RETURN_POPUP_CONTENT_02"
                                             : "");
    // The count is 0 when gold pays, though the item itself is still shown.
    itemSlot->Show(item, {.count = paysItem ? held : 0});
    lbl_MoveItemName->text = row ? Util::Text(row->Name) : "";

    Show(btn_MoveItem, paysItem);
    lbl_MoveItme->text = text(IsReturn() ? "COMMON_UI_TROOP_RETURN_POPUP_BUTON_RETURN" : kMove);
    // Held against needed: 3 items read "3/1".
    lbl_MoveItemCost->text = Util::MakeAmountString(held, {.fullset = true}) + "/1";
    Util::SetIcon(spr_MoveItemIcon, item);
    // Without an item and without a price neither button is shown.
    Show(btn_MoveGold, !paysItem && m_price > 0);
    lbl_MoveGold->text = text(IsReturn() ? "COMMON_UI_TROOP_RETURN_POPUP_BUTON_BUY" : "COMMON_UI_MOVE_BASE_BUTTON_BUY");
    ShowCost(lbl_MoveGoldCost, m_price, EnumResourcePoint::Gold);
    Util::SetIcon(spr_MoveGoldIcon, kGold);
}

void GUI_MoveUserIslePopup::OnPayGold() {
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, m_price)) {
        return MessageBox::ShowGotoResourceRequirement<GUI_MoveUserIslePopup>(EnumResourcePoint::Gold, m_param);
    }
    Go({}, m_price);
}
void GUI_MoveUserIslePopup::OnPayItem() {
    // Looked up again at the touch, since the request needs the ID of the held item and not just
    // its kind. If it is gone by now, nothing is sent and the popup stays open.
    const auto item = User::InventoryContainer().GetItem(Item().ContentID());
    if (item) Go(item->MyObjID, 0);
}
// The server decides what pays for calling a march back: the item, if the player has one.
void GUI_MoveUserIslePopup::Go(const ObjID& item, std::int64_t gold) {
    // Only a move passes on item and gold; the request to call a march back carries just the
    // march.
    if (!IsReturn()) {
        SendHandle::SendGS_FIELD_TASK_ISLE_MOVE_REQ(m_param.cell, item, gold, m_param.moveType);
    } else if (!SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(m_param.returningMarch)) {
        return;  // another march is still being called back, so the player has to order this again
    }
    Close();
}

static const Named<GUI_MoveUserIslePopup> s_named;

}  // namespace game
