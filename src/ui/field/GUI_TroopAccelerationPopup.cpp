/*
 * Speeds up one march with items, or with gold when an item has run out. Begin remembers the
 * march's target and state, and March compares the current data with them, so the popup serves a
 * single leg of the journey and closes once that leg is over. ShowMarch and OnLoop present the
 * time, ShowItems the offers. A tap on an offer goes through OnUseOrBuy, which sends the request;
 * the new times and counts come back through the shared containers.
 */
#include "ui/field/GUI_TroopAccelerationPopup.h"

#include "core/time/TimeCheck.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_TroopAccelerationPopup::OnBuilt() {
    using Me = GUI_TroopAccelerationPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowMarch);
    // Separate from ShowMarch, so a change of items or gold redraws the offers alone.
    Draws(&Me::ShowItems, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindSheetEvent(sheetItem, eSheetEvent::ItemNotify, &Me::OnUseOrBuy);
    ReceiveGameEvent(&Me::OnFieldTasksChanged);
}

void GUI_TroopAccelerationPopup::Begin() {
    const auto march = Field::FieldTaskContainer().GetData(m_param.fieldTaskID);
    // If the march is already gone, the next OnLoop closes the popup.
    m_lastTargetID = march ? march->DefenderID : ObjID();
    m_lastState = march ? march->FieldTaskState : EnumFieldTaskState::None;
}

void GUI_TroopAccelerationPopup::ShowMarch() {
    const auto march = March();
    const bool isRally = march && march->FieldTaskRallyType != EnumFieldTaskRally::Single;
    lbl_Title->text = Util::Text("FIELD_UI_MARCH_ACCELERATION_TITLE");
    // A rally has its own timer and title, so at most one of the two timers is visible; without a
    // march both are hidden.
    timer.Show(march && !isRally);
    jointAttackTimer.Show(isRally);
    Show(lbl_JointAttackTimerTitle, isRally);
    if (m_lastState == EnumFieldTaskState::GoToTarget) {
        lbl_JointAttackTimerTitle->text = Util::Text("COMMON_UNIT_SLOT_MOVE");
    } else if (m_lastState == EnumFieldTaskState::ComebackHome) {
        lbl_JointAttackTimerTitle->text = Util::Text("COMMON_UNIT_SLOT_RETURN");
    }
}

// Reads the times from the march on each pass, so an acceleration shows without a redraw.
void GUI_TroopAccelerationPopup::OnLoop() {
    const auto march = March();
    if (!march) return Close();
    const bool isRally = march->FieldTaskRallyType != EnumFieldTaskRally::Single;
    (isRally ? jointAttackTimer : timer).Update(march->BeginTime, march->EndTime);
}

// The same ID isn't enough. A march that was in GoToTarget and is now in ComebackHome counts as
// gone, which keeps an item from being spent on a leg the player didn't choose.
Ptr<const FieldTaskObj> GUI_TroopAccelerationPopup::March() const {
    const auto march = Field::FieldTaskContainer().GetData(m_param.fieldTaskID);
    const bool same = march && march->DefenderID == m_lastTargetID && march->FieldTaskState == m_lastState;
    return same ? march : nullptr;
}

void GUI_TroopAccelerationPopup::ShowItems() {
    constexpr std::uint64_t kGold = ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::Gold);
    std::vector<ItemData> rows;
    for (const std::int64_t kind :
         {COMMON_CONST_INFO::SQUAD_ACCELERATION_ITEM_01, COMMON_CONST_INFO::SQUAD_ACCELERATION_ITEM_02,
          COMMON_CONST_INFO::SQUAD_ACCELERATION_ITEM_03}) {
        const ItemRow* const item = COMMON_ITEM_INFO::Instance().GetTABLE(kind);
        // An item missing from the table is left out, so there may be fewer than three rows.
        if (!item) continue;
        const std::int64_t price = item->GetConsumptionValue(kGold);
        rows.push_back({item, User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, kind)),
                        price, User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, price)});
    }
    sheetItem->SetItems<Block>(std::move(rows));
}

void GUI_TroopAccelerationPopup::OnUseOrBuy(ItemData& item) {
    // Gold matters only when no item is left: with one item and no gold the tap goes on to the
    // request.
    if (item.Count <= 0 && !item.SatisfyGold) {
        return MessageBox::ShowGotoResourceRequirement<GUI_TroopAccelerationPopup>(EnumResourcePoint::Gold, m_param);
    }
    const auto march = March();
    if (!march) return;
    const std::int64_t left = Util::GetRemainedTime(march->EndTime).count();
    // A remaining time equal to the limit is refused too. The check comes before the request, so
    // nothing is spent on a march about to end.
    if (static_cast<double>(left) <= COMMON_CONST_INFO::FIELDWORKER_ACC_LIMIT_TIME) {
        ToastMessage::Show(Util::TextFormat("FIELD_UI_MARCH_ACCELERATION_LIMIT_NOTICE", 5));
        return Close();
    }
    // The server takes gold when the items are used up, so a second tap waits for the new count.
    AskOnce<proto::GS_FIELD_TASK_ACCELERATION_ACK>(SendHandle::SendGS_FIELD_TASK_ACCELERATION_REQ, m_param.fieldTaskID,
                                                   item.qdtData->KIND);
}

void GUI_TroopAccelerationPopup::OnFieldTasksChanged(const DATA_BASE_INFO_FIELDTASK& changed) {
    // Changes to other marches are ignored. After an acceleration this march is among the changed
    // ones, but its target and state are the same, so the popup stays open.
    if (!changed.dicChanged.contains(m_param.fieldTaskID)) return;
    if (!March()) Close();
}

// Both buttons send the same event; OnUseOrBuy decides by the item's data and not by which one was
// tapped.
void GUI_TroopAccelerationPopup::Block::OnInitialized() {
    NotifyOnClick(btn_useitem);
    NotifyOnClick(btn_usegold);
}
void GUI_TroopAccelerationPopup::Block::OnUpdatedBlock(const ItemData& item) {
    // With a count of 2 the block offers use and shows the quantity; with 0 it hides both and
    // offers to buy for gold.
    const bool held = item.Count > 0;
    const ItemRow& row = *item.qdtData;
    lbl_itemtitle->text = Util::Text(row.Name);
    lbl_itemexplain->text = Util::Text(row.NameDesc);
    if (const auto* look = CLIENT_ITEM_INFO::Instance().GetTABLE(row.KIND)) {
        Util::SpriteTo(spr_item, look->SpritePortraitKey);
    }
    Show(go_quantity, held);
    Show(btn_useitem, held);
    Show(btn_usegold, !held);
    lbl_quantity->text = Util::MakeAmountString(item.Count, {.fullset = true});
    lbl_usegold->text = Util::Text(held ? "COMMON_UI_BUTTON_ITEM_USE" : "COMMON_UI_BUTTON_BUY");
    ShowCost(lbl_usegoldcount, item.UseGold, item.SatisfyGold);
}

static const Named<GUI_TroopAccelerationPopup> s_named;

}  // namespace game
