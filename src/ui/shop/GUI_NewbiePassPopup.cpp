/*
 * Shows the newbie pass with its points, tiers, next big reward and purchase button. The schedule
 * and the pass are looked up anew for each use, and ShowAll and ShowTime close the popup once the
 * schedule is gone. No event says directly that the pass was bought: OnShopChanged compares its
 * state with m_wasBought, which OnOpened sets first, and plays Unlock when it turns from not
 * bought to bought. Taking rewards only sends requests; the popup is redrawn when the data events
 * bound in OnBuilt arrive.
 */
#include "ui/shop/GUI_NewbiePassPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_PASS.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Events.h"
#include "ui/controls/Controls.h"
#include "ui/controls/RewardProgress.h"
#include "ui/controls/WebPicture.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_PointListPopup.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"

namespace game {

static MissionUserScheduleContainer::Schedule CurrentSchedule() {  // null once it is over
    const auto& schedules = User::MissionUserScheduleContainer();
    return schedules.GetData(schedules.Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass));
}
static Pass CurrentPass() {
    const auto schedule = CurrentSchedule();
    // Once the event is over this is an empty Pass, so callers needn't test the schedule before
    // they ask for its package.
    return schedule ? FindPass(EnumPassCategory::Newbie, schedule->GetKIND()) : Pass();
}
static int CountWaiting() {
    // The schedule returned here lives until the end of the statement, which is long enough for
    // the raw pointer passed to the call.
    return User::PassRewardContainer().Get_AvailableRewardCount(EnumPassCategory::Newbie, CurrentSchedule().get());
}

// Until the shop's catalogue has come, nobody knows whether the player has the pass. He may have bought it long ago.
static bool IsBoughtOrUnknown(const Pass& pass) {
    return !pass.Package() || pass.IsBought();
}

void GUI_NewbiePassPopup::OnBuilt() {
    using Me = GUI_NewbiePassPopup;
    m_closeButtons = {btn_Close};
    Draws(&Me::ShowPicture, {ID::SHOP_CATALOGUE_CHANGED});
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_MISSION_USER_SCHEDULE, ID::DATA_BASE_INFO_PASS_EVENT, ID::DATA_BASE_INFO_RESOURCEPOINT});
    RefreshOn({ID::SHOP_CATALOGUE_CHANGED, ID::UI_PAYMENT_SHOP_UPDATED}, &Me::OnShopChanged);
    Every(1s, &Me::ShowTime);
    btn_AllReceive->allowOnClickEventWhenDisabled = true;  // a tap then tells why there is nothing to take
    BindControlEvent(btn_Info, &Me::OnClickInfo);
    BindControlEvent(btn_Buy, &Me::OnClickBuy);
    BindControlEvent(btn_AllReceive, &Me::OnClickReceiveAll);
    BindSheetEvent(sheet_Reward, eSheetEvent::ItemNotify, &Me::OnTake);
}
void GUI_NewbiePassPopup::OnOpened(const Param&) {
    LocalData::NewbiePassEventFirstActive = true;  // stops the glow of the shortcut
    // Unknown counts as bought. Otherwise a catalogue that arrives after opening would celebrate a
    // pass that the player has had for long.
    m_wasBought = IsBoughtOrUnknown(CurrentPass());
    premiumLock.Reset();
}
// Scrolls to the first tier that has a reward to take or isn't reached yet.
void GUI_NewbiePassPopup::OnRefreshed(const Param&, bool) {
    sheet_Reward->SetViewPositionToItemAt(FirstOpenTier(*sheet_Reward));
}
void GUI_NewbiePassPopup::ShowPicture() {
    const auto package = CurrentPass().Package();
    // There is no package before the catalogue has come; SHOP_CATALOGUE_CHANGED then draws the
    // picture.
    if (package) Util::TextureFromPackageShopData(tex_RewardImg, go_Loading, *package);
}
void GUI_NewbiePassPopup::OnClosed(bool) {
    // The popup can be closed during the waits in Unlock, so the lock is reset here as well as on
    // opening.
    premiumLock.Reset();
    Raise(UI_POPUP_CLOSE{eDynamicSlotCategory::NewbiePass});
}

void GUI_NewbiePassPopup::ShowTime() {
    const auto schedule = CurrentSchedule();
    if (!schedule) return Close();
    lbl_RemainTime->text = Util::RealTimeSpanToDigitalString(schedule->EndTime * 1000, {.absolutely = true});
}
void GUI_NewbiePassPopup::ShowAll() {
    const auto schedule = CurrentSchedule();
    if (!schedule) return Close();
    const Pass pass = CurrentPass();
    // Points beyond the last tier aren't shown: 1250 points with a final tier at 1000 appear as
    // 1000.
    const std::int64_t points =
        std::min<std::int64_t>(User::ResourcePointContainer().GetAmount(schedule->GetResourcePoint()),
                               PassRewardContainer::GetFinalTierPoint(EnumPassCategory::Newbie, schedule->GetKIND()));
    const auto package = pass.Package();
    const bool isBought = pass.IsBought();
    lbl_CurPoint->text = std::to_string(points);
    premiumLock.Show(isBought);
    Show(go_UsePackage, isBought);
    Show(go_NotUsePackage, !isBought);
    // The price comes with the catalogue. Until then the purchase side is visible, but its label
    // is left as it is.
    if (package && !isBought) lbl_Price->text = package->GetPrice().strPrice;

    sheet_Reward->ShowItems<PassTierRow>(StatesOf(pass, premiumLock.IsOpenFor(pass)), &PassTierState::number);
    std::vector<std::int64_t> needed;
    for (const PassTier& tier : pass.tiers) needed.push_back(tier.needPoint);
    Util::ShowRewardProgress(*sheet_Reward, *pg_Progress, needed, points);
    ShowNextTarget(pass, points);
    SetUsable(btn_AllReceive, CountWaiting() > 0);
}
// Each tier names the next big reward after it. A player who stands exactly on a tier sees that of the next tier.
void GUI_NewbiePassPopup::ShowNextTarget(const Pass& pass, std::int64_t points) {
    // Finds the first tier still out of reach, which requires the tiers to be sorted by rising
    // needPoint.
    const auto next =
        std::ranges::find_if(pass.tiers, [points](const PassTier& tier) { return tier.needPoint > points; });
    // The test against begin comes first, because before the first tier there is no previous one
    // to read.
    const bool isBetween = next != pass.tiers.begin() && std::prev(next)->needPoint < points;
    // With tiers at 100, 200 and 300 points, 150 points use the bigReward of the first tier, and
    // 50 points do so as well, as it is the next one. Exactly 200 use that of the third. At 300 no
    // tier is left, so the number of tiers stands for the last tier's number.
    const std::int64_t number = isBetween                  ? std::prev(next)->bigReward
                                : next != pass.tiers.end() ? next->bigReward
                                                           : std::ssize(pass.tiers);
    const auto target = std::ranges::find(pass.tiers, number, &PassTier::number);
    // If no tier has that number, the next tier is shown, and failing that an empty one, which
    // also covers a pass without tiers.
    const PassTier shown = target != pass.tiers.end() ? *target : next != pass.tiers.end() ? *next : PassTier();
    lbl_NextTargetPoint->text = std::to_string(shown.needPoint);
    Slot_NextTargetReward->Show(shown.reward);
    Slot_NextTargetPremiumReward->Show(shown.premiumRewards.empty() ? ObjID() : shown.premiumRewards.front());
}

// The purchase

void GUI_NewbiePassPopup::OnShopChanged() {
    const bool isBought = CurrentPass().IsBought();
    // Opened before the catalogue came, m_wasBought is true. If the catalogue shows the pass as
    // not bought, it becomes false, and a later purchase passes this test. If the pass was bought
    // already, it stays true and nothing is played.
    if (isBought && !m_wasBought) {
        // Has to come before the ShowAll below, which asks premiumLock whether to draw the premium
        // rewards as open.
        premiumLock.Shut();
        run(Unlock());
    }
    m_wasBought = IsBoughtOrUnknown(CurrentPass());
    ShowAll();
}
Routine GUI_NewbiePassPopup::Unlock() {
    co_await seconds(0.1);
    ToastMessage::Show(
        Util::TextFormat("COMMON_UI_NEWBIE_PASS_PURCHASE_COMPLETED", Util::Text("COMMON_UI_NEWBIE_PASS")),
        ToastMessage::PASS_UNLOCK_TOAST);
    co_await seconds(1.5);
    // ShowAll is handed over as the draw step, so that the tiers can be redrawn in the course of
    // the effect.
    co_await premiumLock.Break(
        {.list = *sheet_Reward, .effect = "FX_UI_PASS_NEWBIE_UNLOCK", .seconds = 1.2, .draw = [this] { ShowAll(); }});
}
void GUI_NewbiePassPopup::OnClickBuy() {
    const auto package = CurrentPass().Package();
    if (!package) return void(ToastMessage::Show(Util::Text("SHOP_RECONNECT_MESSAGE3")));
    if (package->bBuyItem) return void(ToastMessage::Show(Util::Text("COMMON_UI_ALREADY_BOUGH_PACKAGE_GOODS")));
    // Only opens the question. A completed purchase is noticed later, in OnShopChanged.
    Util::ShowPackagePurchaseCheckBox(package->PackageKind);
}

// Rewards

void GUI_NewbiePassPopup::OnTake(PassTierState& tier, int isPremium) {
    // The key is made from the tier and the premium flag together, as one tier has both a normal
    // and a premium side.
    AskOnceFor<proto::GS_PASS_REWARD_ACK, proto::GS_PASS_REWARD_ALL_ACK>(NumberOfReward(tier, isPremium != 0),
                                                                         SendTakeRequest, tier, isPremium != 0);
}
void GUI_NewbiePassPopup::OnClickReceiveAll() {
    if (CountWaiting() < 1) return void(ToastMessage::Show(Util::Text("COMMON_UI_REWARD_NONE")));
    AskOnce<proto::GS_PASS_REWARD_ALL_ACK, proto::GS_PASS_REWARD_ACK>(SendHandle::SendGS_PASS_REWARD_ALL_REQ,
                                                                      CurrentSchedule()->MyObjID);
}
void GUI_NewbiePassPopup::OnClickInfo() {
    Open<GUI_PointListPopup>();
}

static const Named<GUI_NewbiePassPopup> s_named;

}  // namespace game
