/*
 * Collects what a row shows about a usable item into a plain value, draws that value, and carries
 * out the tap. Usable reads the tables, the bag, the gold price and the running effect once, and
 * the row draws from this snapshot; only the remaining time is worked out anew on each update.
 * UseOrBuy takes just the item's kind and asks Util::ConfirmToUseItem again, so a tap doesn't
 * depend on how old the row's snapshot is.
 */
#include "ui/items/ItemUseRow.h"

#include "data/rows/ResourcePoint.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ItemUse.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "ui/controls/Controls.h"
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"
#include "world/sound/SoundManager.h"

namespace game {

Ptr<const UserTimedTaskObj> RunningBuff(EnumItemBuffGroup group) {
    return group == EnumItemBuffGroup::Shield ? CShieldHelper::GetShield() : Util::GetTimedTaskBuff(group);
}

// For a kind that isn't in the table, the result holds the kind alone, with nothing held and
// canPay false.
UsableItem Usable(std::int64_t itemKind) {
    UsableItem item{.kind = itemKind};
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(itemKind);
    if (!row) return item;
    const std::uint64_t content = ObjID::MakeContentID(EnumCategory::Item, itemKind);
    item.held = User::InventoryContainer().GetItemCount(content);
    auto prices = Util::ConvertConsumptions(row->Consumptions, 1);
    Util::ApplyConsumptionsWeight(itemKind, prices);
    // Prices in anything but gold are passed over; if there is no gold price, item.price stays 0.
    for (const ContentValue& price : prices) {
        if (price.KIND() == static_cast<std::uint64_t>(EnumResourcePoint::Gold)) item.price = price.Value;
    }
    item.canPay = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, item.price);
    // The effect is looked up by group, so another item may have started it. Comparing TargetKind
    // keeps the end time off the rows of the group's other items.
    const auto running = RunningBuff(Util::GetItemBuffGroup(content));
    if (running && running->TargetKind() == itemKind && !Util::IsTimeExpired(running->EndTime)) {
        item.endTime = running->EndTime;
    }
    return item;
}

// The gold error has two meanings, told apart by canUse: with canUse, the player confirms a
// purchase first; without it, he can't pay and the result is false. Other refusals return true, so
// the caller doesn't send him for gold.
bool UseOrBuy(std::int64_t itemKind) {
    const auto [canUse, error, kind] = Util::ConfirmToUseItem(itemKind, 1, true);
    const bool costsGold = error == proto::Error::E_BUILDING_CONSUMPTIONS;
    if (!canUse) return !costsGold;
    if (!costsGold) {
        Util::UseItem(itemKind);
    } else {
        Open<GUI_PurchaseConfirmationPopup>(
            {.content = ObjID(EnumCategory::Item, itemKind), .buy = [itemKind] { Util::UseItem(itemKind); }});
    }
    return true;
}

void ItemUseRow::OnInitialized() {
    for (const Ref<Button>& button : {Ref<Button>(btn_use), Ref<Button>(btn_buy)}) {
        NotifyOnClick(button);
        button->onClick.add({*this, [] { SoundManager::Play_SFX(kClickSound); }});
    }
}
void ItemUseRow::OnUpdatedBlock(const UsableItem& item) {
    const ItemRow* const row = COMMON_ITEM_INFO::Instance().GetTABLE(item.kind);
    if (!row) return;
    lbl_title->text = Util::Text(row->Name);
    lbl_subTitle->text = Util::Text(row->NameDesc);
    itemSlot->Show(ObjID(EnumCategory::Item, item.kind), {.count = item.held});
    // At most one of the two buttons shows. With none held and AcceptToUseWhenEmpty unset, both
    // are hidden.
    Show(btn_use, item.held > 0);
    Show(btn_buy, item.held < 1 && row->AcceptToUseWhenEmpty);
    ShowCost(lbl_Value, item.price, item.canPay);
    // Checked again here, since the effect can run out after Usable has stored its end time.
    const bool works = item.endTime != 0 && !Util::IsTimeExpired(item.endTime);
    (*itemSlot)->SetDimmed(works);
    (*itemSlot)->SetTimeInfoText(works, works ? Util::GameTimeSpanToDigitalString(item.endTime) : "");
    fxActive.Show(works ? "FX_UI_BUFF_ACTIVE" : "");
}

}  // namespace game
