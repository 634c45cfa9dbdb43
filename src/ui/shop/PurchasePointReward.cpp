#include "ui/shop/PurchasePointReward.h"

#include "core/Enums.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"

namespace game::PurchasePointReward {

void Reward::OnUpdatedBlock(const ItemData& item) {
    const bool canTake = item.CanReward && !item.isReceived;
    itemReward->Show(item.rewardID);
    GUI_ItemSlot& slot = itemReward->wrapper->SLOT();
    slot.BindButtonEvent({this, &Reward::OnClickReward});
    if (canTake) slot.BindEffect("FX_UI_DAILY_MISSION_REWARD");
    slot.SetEffect(canTake);
    slot.SetDimmed(!item.CanReward && item.isReceived);
    slot.SetChecked(!item.CanReward && item.isReceived);
    Label_Num->text = std::to_string(item.goal);
}

void Reward::OnClickReward() {
    const ItemData* const item = GetItemData();
    if (!item) return;
    const SceneObject& slot = itemReward->wrapper->SLOT().object();
    if (!item->CanReward) return Util::OpenToolTip(item->rewardID, slot, {.positionOffset = {0, 30}});
    Util::ReceivePurchaseReward({.packageKind = item->PackageKind,
                                 .index = item->RewardIndex,
                                 .rewardID = item->rewardID,
                                 .eventType = PurchaseEventType::RECOMMENDSHOP},
                                slot, object(), [this] { SetPurchased(); });
}
void Reward::SetPurchased() {
    ItemData& item = *GetItemData();
    item.isReceived = true;
    item.CanReward = false;
    OnUpdatedBlock(item);
}

}  // namespace game::PurchasePointReward
