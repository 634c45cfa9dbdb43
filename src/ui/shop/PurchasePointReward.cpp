/*
 * Turns the purchase event of a package into steps and shows each as a row with its reward and
 * goal. StepsOf works out the state of a step once, and the rows draw and react from that copy. A
 * touch on a reward that can be taken goes to the sheet, whose owner sends the request; any other
 * touch opens a tooltip.
 */
#include "ui/shop/PurchasePointReward.h"

#include <algorithm>

#include "platform/shop/PackageShopInfo.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"

namespace game::PurchasePointReward {

std::vector<ItemData> StepsOf(const PackageShopData& package) {
    std::vector<ItemData> steps;
    if (!package.EventPackageInfo) return steps;
    for (const UserPurchaseEvent& step : package.EventPackageInfo->PurchaseEventInfo) {
        // Meeting the goal exactly is enough. With 30 points, the goals 10 and 30 are reached and
        // 50 is ahead.
        const bool isReached = step.TotalUserPoint >= step.PurchaseEvent.GoalValue;
        steps.push_back({.rewardID = Util::RewardOf(step.PurchaseEvent),
                         .goal = step.PurchaseEvent.GoalValue,
                         .isAhead = !isReached,
                         .isReceived = isReached && step.CanRewardCount < 1,
                         .CanReward = isReached && step.CanReward,
                         .isSpecial = step.PurchaseEvent.EffectFlag > 0,
                         .PackageKind = package.PackageKind,
                         .RewardIndex = steps.size()});
    }
    return steps;
}
// Finds the first step that still matters to the player. If the steps are taken, waiting, ahead,
// the result is 1; an empty list or one with everything taken gives -1.
int FirstOpenStep(const std::vector<ItemData>& steps) {
    const auto open = std::ranges::find_if(steps, [](const ItemData& step) { return step.isAhead || step.Waits(); });
    return open == steps.end() ? -1 : static_cast<int>(open - steps.begin());
}

void Reward::OnInitialized() {
    itemReward->wrapper->SLOT().BindButtonEvent({this, &Reward::OnClickReward});
}
void Reward::OnUpdatedBlock(const ItemData& item) {
    GUI_ItemSlot& slot = itemReward->wrapper->SLOT();
    slot.Make(item.rewardID);
    slot.SetDimmed(!item.CanReward && item.isReceived);
    slot.SetChecked(!item.CanReward && item.isReceived);
    // Goes through the virtual function, so that a derived row can animate the change.
    ShowMark(item.Waits());
    Label_Num->text = std::to_string(item.goal);
}
// Binds the effect only when it is about to be shown, and before it is switched on.
void Reward::ShowMark(bool waits) {
    GUI_ItemSlot& slot = itemReward->wrapper->SLOT();
    if (waits) slot.BindEffect("FX_UI_DAILY_MISSION_REWARD");
    slot.SetEffect(waits);
}
void Reward::OnClickReward() {
    const ItemData* const item = GetItemData();
    // A row without data has nothing to take or explain.
    if (!item) return;
    SceneObject& slot = itemReward->wrapper->SLOT().object();
    if (item->CanReward) return SendEventToSheet(&slot, 0);
    Util::OpenToolTip(item->rewardID, slot, {.positionOffset = {0, 30}});
}

}  // namespace game::PurchasePointReward
