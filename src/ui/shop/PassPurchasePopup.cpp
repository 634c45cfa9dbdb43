/*
 * Lets the player choose an amount, previews the rewards it reaches and asks before buying. Each
 * step calls MakePlan again instead of keeping a plan, so it works with the current points and
 * prices. ShowRange limits the selector, OnCount redraws the preview through ShowAll, and
 * OnClickBuy passes the confirmed amount to the derived popup's Buy.
 */
#include "ui/shop/PassPurchasePopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "platform/shop/PaymentManager.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/MessageBox.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void PassPurchasePopup::OnBuilt() {
    // The player may gain points meanwhile, and shouldn't pay for those.
    Draws(&PassPurchasePopup::ShowRange, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&PassPurchasePopup::ShowAll, {ID::DATA_BASE_INFO_PAYMENT, ID::DATA_BASE_INFO_RESOURCEPOINT});
    count.Bind(this, &PassPurchasePopup::OnCount);
    BindControlEvent(m_btnUseGem, &PassPurchasePopup::OnClickBuy);
}
void PassPurchasePopup::ShowRange() {
    const Plan plan = MakePlan();
    if (plan.most <= plan.has) return Close();
    count.SetBase(plan.has);
    // With 30 now and 100 at most, the player can buy 1 to 70. The check above keeps the upper end
    // at 1 or more.
    count.SetRange(1, plan.most - plan.has);
}
void PassPurchasePopup::OnRefreshed(const Param&, bool opening) {
    // Only on opening, so a later refresh keeps the amount that the player has chosen.
    if (opening) count.Select(MakePlan().first);
}

// A touch only shows a text, since a list of what a box may hold would cover the popup.
void PassPurchasePopup::RewardBlock::OnUpdatedBlock(const ObjID& reward) {
    m_ItemSlot->Show(reward);
    (*m_ItemSlot)->BindButtonEvent({*this, [this, reward] { Util::OpenSimpleTooptlp(reward, m_ItemSlot.object()); }});
}
// Adds up equal rewards.
static void Add(std::vector<ObjID>& rewards, const ObjID& more) {
    const auto same = std::ranges::find(rewards, more.ContentID(), &ObjID::ContentID);
    if (more.IsEmpty()) return;
    // The first of its kind starts an entry and later ones raise it: 5 and then 10 become 15.
    if (same == rewards.end()) return rewards.push_back(more);
    *same = ObjID(more.ContentID(), same->Value1() + more.Value1(), more.Value2());
}
void PassPurchasePopup::ShowAll() {
    const Plan plan = MakePlan();
    const std::int64_t then = plan.has + count.Count(), price = count.Count() * plan.gemsEach;
    std::vector<ObjID> rewards;
    for (const PassTier& tier : plan.pass.tiers) {
        const std::int64_t needed = plan.needed(tier);
        // Only tiers that this purchase newly reaches count: with 30 now and 20 selected, those
        // needing 31 to 50.
        if (needed <= plan.has || needed > then) continue;
        Add(rewards, tier.reward);
        if (!plan.pass.IsBought()) continue;
        for (const ObjID& reward : tier.premiumRewards) Add(rewards, reward);
    }
    m_lblMyPoint->text = TextOf(plan.has);
    m_lblPostPoint->text = TextOf(then);
    ShowCost(m_lblPay, price, PaymentManager::CurCoin() >= price);
    m_SheetItem->SetItems<RewardBlock>(std::move(rewards));
}

void PassPurchasePopup::OnClickBuy() {
    const Plan plan = MakePlan();
    if (!plan.isSold) return;  // no longer in the shop
    const std::int64_t price = count.Count() * plan.gemsEach;
    if (PaymentManager::CurCoin() < price) return void(Open<GUI_RechargeGemPopup>({.NeedResource = price}));
    MessageBox::ShowCheckbox({.title = Util::Text(plan.title),
                              .message = Util::Text(plan.question),
                              .CheckBoxText = Util::Text("SHOP_GEM_BILLING_CHECK_PASS"),
                              .PlayerPrefsKey = std::string(GUI_CheckMsgbox::SHOP_PREFESKEY),
                              .ActiveCheckBox = false},
                             {*this, [this, amount = count.Count()](const MessageBox::Feedback& answer) {
                                  // The question may outlast the popup, hence IsOpened. The amount
                                  // is the one at the touch, and the popup stays open if Buy sends
                                  // nothing.
                                  if (answer.Yes() && IsOpened() && Buy(amount)) Close();
                              }});
}

}  // namespace game
