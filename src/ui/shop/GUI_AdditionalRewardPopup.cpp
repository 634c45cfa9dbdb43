/*
 * Lists the reward steps of a roulette package, with the last one shown apart as the final reward,
 * and lets the player claim or inspect them. Nothing keeps the steps between calls: Steps derives
 * them from the shop's package each time, and ShowAll hands them to the sheet. A button in a row
 * comes back through ItemNotify to OnStep, which opens a tooltip or asks for the reward. Once
 * SHOP_BONUSREWARD_REFRESH arrives, OnTaken redraws the rows and plays the clip on the one just
 * taken.
 */
#include "ui/shop/GUI_AdditionalRewardPopup.h"

#include "core/Enums.h"
#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "net/proto/GS_USER.h"
#include "platform/shop/PaymentManager.h"
#include "ui/controls/Controls.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_AdditionalRewardPopup::OnBuilt() {
    using Me = GUI_AdditionalRewardPopup;
    NeedParam(m_param);
    m_closeButtons = {btn_Exit};
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    BindSheetEvent(sheetRewardList, eSheetEvent::ItemNotify, &Me::OnStep);
    BindControlEvent(FInalReward_btn_Item, &Me::OnClickFinalReward);
    ReceiveGameEvent(&Me::OnTaken);
}
void GUI_AdditionalRewardPopup::OnRefreshed(const Param&, bool) {
    const int first = PurchasePointReward::FirstOpenStep(Steps());
    // A negative index means that no step is open; the list then goes to its last row.
    sheetRewardList->SetViewPositionToItemAt(first < 0 ? sheetRewardList->ItemCount() - 1 : first);
}
void GUI_AdditionalRewardPopup::OnClosed(bool) {  // makes the roulette update its count of waiting rewards
    Raise(ID::UI_PAYMENT_COMPLETE);
}

std::vector<GUI_AdditionalRewardPopup::Step> GUI_AdditionalRewardPopup::Steps() const {
    const auto package = PaymentManager::PackageShop().GetbyKind(m_param.PackageKind);
    // A package that is missing, has no event or has an event of another type gives no steps,
    // which callers take as nothing to show.
    const bool isRoulette = package && package->EventPackageInfo &&
                            package->EventPackageInfo->EventType == EventPackageType::ROULETTE_PURCHASE_EVENT;
    return isRoulette ? PurchasePointReward::StepsOf(*package) : std::vector<Step>();
}
void GUI_AdditionalRewardPopup::ShowAll() {
    std::vector<Step> steps = Steps();
    // This check also covers the lines below: steps exist only when the package and its
    // EventPackageInfo do, so both are used there without another test.
    if (steps.empty()) return sheetRewardList->ClearAllItems();
    const auto package = PaymentManager::PackageShop().GetbyKind(m_param.PackageKind);
    lbl_Point->text = std::to_string(package->EventPackageInfo->PurchaseEventInfo.front().TotalUserPoint);
    // Has to come before ShowItems, which is given the vector by move.
    FinalReward->Show(steps.back());
    sheetRewardList->ShowItems<RewardBlock>(std::move(steps), &Step::RewardIndex);
}

void GUI_AdditionalRewardPopup::Reward::Show(const Step& step) {
    const ObjID& reward = step.rewardID;
    // A received step that can still be rewarded doesn't count as taken, so it gets neither the
    // mark nor its clip.
    const bool isTaken = step.isReceived && !step.CanReward;
    lbl_Amount->text = Util::MakeItemUseAmounString(static_cast<std::int64_t>(reward.KIND()));
    lbl_Count->text = "X" + Util::MakeAmountString(reward.Value1(), {.fullset = true});
    lbl_Point->text = std::to_string(step.goal);
    ShowText(lbl_Desc, NameOfContent(reward));
    Util::SetIcon(spr_Image, reward);
    // The qualifier is needed because the member Show hides the free function of that name.
    game::Show(go_SpecialEffectItem, step.isSpecial);
    m_special.Show(step.isSpecial ? CLIENT_EFFECT_INFO::FX_ROULETTE_SPECIALITEM : 0, *go_SpecialEffectItem);
    game::Show(go_Received, isTaken);
    if (isTaken) AnimatorExtension::Play(ani_Received, "fx_ui_additionalreward_clear_idle", false);
}

void GUI_AdditionalRewardPopup::RewardBlock::OnInitialized() {
    // Take and Explain travel as the param of NotifyOnClick and arrive in OnStep as `button`.
    NotifyOnClick(btn_Reward, Take);
    NotifyOnClick(btn_RewardDetail, Explain);
}
void GUI_AdditionalRewardPopup::RewardBlock::OnUpdatedBlock(const Step& step) {
    // One flag drives the marker, the effect, the button's sprite and its text colour. Each is set
    // in both cases, since the block may have drawn a step of the other kind before.
    const bool waits = step.Waits();
    reward->Show(step);
    Show(go_Receivable, waits);
    Show(go_SpecialEffectNudge, waits);
    m_nudge.Show(waits ? CLIENT_EFFECT_INFO::FX_ROULETTE_SPECIALNUDGE : 0, *go_SpecialEffectNudge);
    Util::SpriteTo(btn_RewardSprtite, waits ? "Win32_Button_03" : "Win32_Button_07");
    Util::LabelColorTo(lbl_Reward, waits ? FONT_COLOR::WHITE_1 : FONT_COLOR::GRAY_1);
}

void GUI_AdditionalRewardPopup::OnStep(Step& step, int button) {
    const auto* const row = sheetRewardList->GetSheetBlockHandler<RewardBlock>(static_cast<int>(step.RewardIndex));
    const SceneObject& picture = row->reward->spr_Image->object();
    // Explain ends here and sends no request; any other value goes on to claim the reward. Both
    // use the row's picture as the place to start from.
    if (button == RewardBlock::Explain) return Util::OpenToolTip(step.rewardID, picture, {.positionOffset = {0, 30}});
    AskOnceFor<proto::GS_USER_PURCHASE_EVENT_REWARD_ACK>(step.RewardIndex, [&] {
        return Util::ReceivePurchaseReward({.packageKind = step.PackageKind,
                                            .index = step.RewardIndex,
                                            .rewardID = step.rewardID,
                                            .eventType = PurchaseEventType::ROULETTE},
                                           picture, row->object());
    });
}
void GUI_AdditionalRewardPopup::OnTaken(const SHOP_BONUSREWARD_REFRESH& taken) {
    // The toast appears for a reward of any package, while the redraw below is only for the one
    // this popup shows.
    ToastMessage::Show(Util::Text("COMMON_ROULETTE_REWARD_GET"));
    if (taken.PackageKind != m_param.PackageKind) return;
    ShowAll();
    // The redraw makes Reward::Show start the idle clip on a taken step, so the start clip has to
    // be played after it or it would be replaced at once.
    sheetRewardList->UpdateAllItems();
    const auto* const row = sheetRewardList->GetSheetBlockHandler<RewardBlock>(taken.Index);
    // Without a block for that step there is nothing to animate, and the toast alone tells of the
    // reward.
    if (row) AnimatorExtension::Play(row->reward->ani_Received, "fx_ui_additionalreward_clear_start", true);
}
void GUI_AdditionalRewardPopup::OnClickFinalReward() {
    // The last step is the final reward, as in ShowAll; with no steps the click opens nothing.
    if (const std::vector<Step> steps = Steps(); !steps.empty())
        Util::OpenToolTip(steps.back().rewardID, FinalReward->spr_Image->object(), {.positionOffset = {0, 30}});
}

static const Named<GUI_AdditionalRewardPopup> s_named;

}  // namespace game
