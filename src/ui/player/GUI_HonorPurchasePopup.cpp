/*
 * Lists the items that bring honor, with the held count and gold price of each, and lets the
 * player use or buy them. ShowItems builds the rows from the item table, the inventory and the
 * gold at hand; the blocks turn their buttons into numbers that reach OnClickItem. Using an item
 * only sends a request: the rows and the bar change when events announce new items, honor or
 * resources. A lack of gold leads to the shop, along with the list of windows to come back to.
 */
#include "ui/player/GUI_HonorPurchasePopup.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_INVEN.h"
#include "requests/Items.h"
#include "ui/controls/Controls.h"
#include "ui/controls/ResourceLack.h"
#include "ui/items/GUI_ItemBuyPopup.h"
#include "ui/items/GUI_ItemUsePopup.h"
#include "ui/player/GUI_HonorCashPopup.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_HonorPurchasePopup::OnBuilt() {
    using Me = GUI_HonorPurchasePopup;
    Draws(&Me::ShowHonor, {ID::USE_ITEM_EVENT, ID::DATA_BASE_INFO_VIP, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowItems, {ID::USE_ITEM_EVENT, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    RefreshOn({ID::USE_ITEM_EVENT, ID::DATA_BASE_INFO_VIP}, &Me::PlayGain);
    BindSheetEvent(sheet_useItem, eSheetEvent::ItemNotify, &Me::OnClickItem);
}
void GUI_HonorPurchasePopup::OnOpened(const Param&) {
    Show(go_expEffectFX, false);
    sheet_useItem->SetViewPosition(0, 0);
}
void GUI_HonorPurchasePopup::PlayGain() {  // restarts the effect
    // The effect may still be visible from the last gain, so it has to go off before it can start
    // again.
    Show(go_expEffectFX, false);
    Show(go_expEffectFX, true);
}

void GUI_HonorPurchasePopup::ShowItems() {
    constexpr std::uint64_t kGold = ObjID::MakeContentID(EnumCategory::Resource, EnumResourcePoint::Gold);
    std::vector<ItemData> rows;
    for (const ItemRow* const row : COMMON_ITEM_INFO::Instance().REPO_VIPPOINT()) {
        const std::int64_t price = row->GetConsumptionValue(kGold);
        const std::uint64_t content = ObjID::MakeContentID(EnumCategory::Item, row->KIND);
        rows.push_back({.kind = row->KIND,
                        .held = User::InventoryContainer().GetItemCount(content),
                        .price = price,
                        .canPay = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, price)});
    }
    sheet_useItem->ShowItems<Block>(std::move(rows), &ItemData::kind);
}
void GUI_HonorPurchasePopup::Block::OnInitialized() {
    NotifyOnClick(btn_useItem, kUse);
    NotifyOnClick(btn_useMultiItem, kUseMany);
    NotifyOnClick(btn_buyItem, kBuy);
}
void GUI_HonorPurchasePopup::Block::OnUpdatedBlock(const ItemData& item) {
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(item.kind);
    lbl_itemName->text = Util::Text(row->Name);
    lbl_itemDec->text = Util::Text(row->NameDesc);
    itemSlot->Show(ObjID(EnumCategory::Item, item.kind), {.count = item.held});
    Show(lbl_buyPrice, item.price > 0);
    ShowCost(lbl_buyPrice, item.price, item.canPay);
    // Buying and using exclude each other: with 0 held only the buy button shows, with 1 or more
    // only the two buttons for use.
    Show(btn_buyItem, item.held < 1);
    Show(btn_useItem, item.held > 0);
    Show(btn_useMultiItem, item.held > 0);
}

void GUI_HonorPurchasePopup::OnClickItem(ItemData& item, int button) {
    SoundManager::Play_SFX(kClickSound);
    if (button == kUseMany) {
        Open<GUI_ItemUsePopup>({.kind = item.kind, .purpose = GUI_ItemUsePopup::USER_POINT});
    } else if (button == kUse) {
        // Looks the item up again, because the row is a snapshot from the last redraw and the item
        // may have been used up since. The request below also needs the id of the held item, which
        // the row doesn't have.
        const auto held = User::InventoryContainer().GetItem(ObjID::MakeContentID(EnumCategory::Item, item.kind));
        if (!held || held->Count() < 1) return;
        AskOnceFor<proto::GS_INVEN_USE_RESOURCE_ACK>(static_cast<std::uint64_t>(item.kind),
                                                     SendHandle::SendGS_INVEN_USE_RESOURCE_REQ, held->MyObjID, 1, true);
    } else if (item.canPay || item.price == 0) {
        // Buying needs enough gold or an item without a gold price. A price of 500 with 300 gold
        // in hand ends in the message below instead.
        Open<GUI_ItemBuyPopup>({.resource = EnumResourcePoint::VIPPoint, .itemKind = item.kind});
    } else {
        MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_UI_POPUP_MOVE_GOLD_SHOP"),
                         MessageBox::OkCancel, {this, &GUI_HonorPurchasePopup::OnGoToShop});
    }
}
// Going back from the shop leads to where the player came from: the guild's gifts, the commander or the main screen.
void GUI_HonorPurchasePopup::OnGoToShop(const MessageBox::Feedback& answer) {
    // The answer comes later, when the popup may already be closed; only a yes while it is still
    // open counts.
    if (!answer.Yes() || !IsOpened()) return;
    std::vector<MessageBox::WayBack> way = {{"GUI_HonorPurchasePopup", {}}, {"GUI_CommanderHonorMainPopup", {}}};
    if (GuiScene()->IsDisplayOpened("GUI_CommanderWindow")) way.push_back({"GUI_CommanderWindow", {}});
    if (GuiScene()->IsDisplayOpened("GUI_GuildJoinNoticePopup")) {
        // This replaces the list built above rather than adding to it, so the guild's notice wins
        // even if the commander's window is open too.
        way = {{"GUI_GuildGiftWindow", {}}, {"GUI_GuildJoinNoticePopup", HonorOffer()}};
    }
    Util::GotoResourceRequirement(EnumResourcePoint::Gold, {}, way);
}

static const Named<GUI_HonorPurchasePopup> s_named;

}  // namespace game
