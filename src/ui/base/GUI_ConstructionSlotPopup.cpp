/*
 * Lists up to three builder items from the constants table and, next to them, the shop's permanent
 * offer. Both parts redraw on their own data events, while a timer refreshes the visible rows
 * every second. Using an item either succeeds through UseOrBuy or ends in a message about missing
 * gold. The popup closes when the builder limit is reached or when the shop popup takes its place.
 */
#include "ui/base/GUI_ConstructionSlotPopup.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/tasks/TaskSlots.h"
#include "ui/base/BuilderOffer.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/base/GUI_ConstructionSlotNewPopup.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"

namespace game {

void GUI_ConstructionSlotPopup::OnBuilt() {
    using Me = GUI_ConstructionSlotPopup;
    TakeParam(m_param);
    Draws(&Me::ShowItems, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_LAB,
                           ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowProduct, {ID::SHOP_CATALOGUE_CHANGED});
    // Kept apart from the drawing: the same events that redraw the items may also mean that a
    // builder was gained.
    RefreshOn({ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_LAB}, &Me::CloseWhenFull);
    BindSheetEvent(sheetItem, eSheetEvent::ItemNotify, &Me::OnUse);
    BindControlEvent(btn_InAppDetail, &Me::OnClickProduct);
    Every(1s, &Me::PassTime);
}

void GUI_ConstructionSlotPopup::ShowItems() {
    using Const = COMMON_CONST_INFO;
    std::vector<UsableItem> items;
    for (const std::int64_t kind :
         {+Const::CONSTRUCTION_SLOT_ITEM_01, +Const::CONSTRUCTION_SLOT_ITEM_02, +Const::CONSTRUCTION_SLOT_ITEM_03}) {
        // A constant of 0 stands for no item. With kinds 5, 0 and 7, the sheet gets two rows, 5
        // and 7.
        if (kind != 0) items.push_back(Usable(kind));
    }
    sheetItem->ShowItems<ItemUseRow>(std::move(items), &UsableItem::kind);
}
void GUI_ConstructionSlotPopup::CloseWhenFull() {  // the player has as many builders as possible
    if (Util::GetBuildingSlotCount() >= COMMON_CONST_INFO::CAPACITY_TASK_BUILDING_MAX) Close();
}
void GUI_ConstructionSlotPopup::OnUse(UsableItem& item) {
    const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(item.kind);
    // The order matters: UseOrBuy acts on the item, so it may only run once the row is known to be
    // a BUFF. If it returns true, the matter is settled; false leads on to the gold message.
    if (!row || row->Type != EnumItemType::BUFF || UseOrBuy(item.kind)) return;
    // Opened from an upgrade, the message gets that window and its building position; otherwise it
    // gets this popup.
    if (m_param.parent) {
        MessageBox::ShowGotoResourceRequirement<GUI_BuildingUpgradeWindow>(
            EnumResourcePoint::Gold, GUI_BuildingUpgradeWindow::PARAM{.buildingPosition = m_param.buildingPosition});
    } else {
        MessageBox::ShowGotoResourceRequirement<GUI_ConstructionSlotPopup>(EnumResourcePoint::Gold);
    }
}

void GUI_ConstructionSlotPopup::ShowProduct() {
    const BuilderOffer offer = FindBuilderOffer();
    lbl_inAppPurchaceTitle->text = offer.benefits;
    // A kind of 0 means there is no offer and hides both panels; otherwise exactly one of them
    // shows.
    Show(go_InAppDetail, offer.kind && !offer.isBought);
    Show(go_InAppPurchaseComplete, offer.kind && offer.isBought);
    lbl_InAppDetail->text = Util::Text("COMMON_UI_VIEW_DETAIL_INFO");
    lbl_InAppPurchaseComplete->text = Util::Text("SHOP_PURCHASE_COMPLETED");
    lbl_btnInAppPurchace->text = Util::Text("COMMON_UI_BUTTON_BUY");
}
void GUI_ConstructionSlotPopup::OnClickProduct() {
    // OpenUI may return null, for instance when the package is already bought. This popup then
    // stays open, so the player isn't left with nothing.
    if (GUI_ConstructionSlotNewPopup::OpenUI()) Close();
}

static const Named<GUI_ConstructionSlotPopup> s_named;

}  // namespace game
