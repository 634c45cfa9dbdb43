/*
 * Fills the weekly and the one-dollar shop from the package list and turns touches into purchases
 * and requests for rewards. ShowAll rebuilds both sheets from the current packages, when the
 * catalogue changes and after a reward is taken. The rows hold only the kind of a package and look
 * up its data when they draw. Points and reward steps come from the first package in the list and
 * stand for the whole shop.
 */
#include "ui/shop/PointShop.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "events/PlayEvents.h"
#include "net/proto/GS_USER.h"
#include "ui/controls/Controls.h"
#include "ui/controls/PointTrack.h"
#include "ui/controls/RewardProgress.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

const PurchaseEventType WeeklyRules::kShop = PurchaseEventType::RECOMMENDSHOP;
const PurchaseEventType DollarRules::kShop = PurchaseEventType::S1SHOP;

// Being bought isn't enough here: the purchases during the event must also equal the limit. With a
// limit of 3, a package bought twice stays on sale, and one without event data never counts as
// sold out.
bool WeeklyRules::IsSoldOut(const PackageShopData& package) {
    const auto& event = package.EventPackageInfo;
    return package.bBuyItem && event && event->DuringEventPurchaseCnt == event->PurchaseLimitCnt;
}
PackageShopInfo::Packages DollarRules::Packages() {
    return PaymentManager::PackageShop().GetPackageListBySubGroup(SubGroupCode::ONE_DALLAR_SHOP);
}

// Packages

enum { kDetails, kPurchase };  // the buttons of a package

void PointPackageRow::OnInitialized() {
    NotifyOnClick(_btn_Details, kDetails);
    NotifyOnClick(_btn_Purchase, kPurchase);
}
void PointPackageRow::OnUpdatedBlock(const PointPackage& item) {
    const auto package = PaymentManager::PackageShop().GetbyKind(item.kind);
    // The catalogue can have changed since the row was filled, so the kind may find nothing; the
    // widgets then stay as they are.
    if (!package) return;
    constexpr std::size_t kSmallImage = ShopImageIndex::SmallImage;
    Util::TextureFromPackageShopData(_tex_Bg, nullptr, *package, kSmallImage);
    _lbl_Title->text = package->GetPackageName();
    _lbl_SubTitle->text = package->GetPackageContents();
    _lbl_Desc->text = Util::TextFormat("SHOP_DAILY_POINT_REWARD", package->PackageEventPoint);
    Show(_btn_Purchase, !item.isSoldOut);
    Show(_spr_Purchased, item.isSoldOut);
    ShowPrice(*package, item.isSoldOut);
}
void WeeklyPackageRow::ShowPrice(const PackageShopData& package, bool isSoldOut) {
    // Both labels get the price, and the two lines below decide which of them the player sees.
    _lbl_Cash->text = _lbl_Gem->text = Util::Text(package.GetPrice().strPrice);
    Show(_go_Gem, package.IsUseCoin);
    Show(_go_Cash, !package.IsUseCoin);
    Show(_go_effect, !isSoldOut);
    const auto& event = package.EventPackageInfo;
    if (event)
        _PurchaseCount->text =
            std::to_string(event->DuringEventPurchaseCnt) + " / " + std::to_string(event->PurchaseLimitCnt);
}
void DollarPackageRow::ShowPrice(const PackageShopData& package, bool) {
    _lbl_Price->text = Util::Text(package.GetPrice().strPrice);
}

// Rewards

void DollarReward::OnStateAppeared() {
    // Forgets the mark as well as stopping it. With m_waits false again, the next ShowMark(true)
    // counts as a change and plays the animation, while a stale true would leave the mark hidden.
    m_playing.stop();
    m_waits = false;
    itemReward->wrapper->SLOT().SetEffect(false);
}
void DollarReward::ShowMark(bool waits) {
    // Stores the new value and compares it with the old one, so that only a change starts an
    // animation. From false to true it plays; a redraw with true again leaves it running.
    if (std::exchange(m_waits, waits) == waits) return;
    // The old animation has to end first, or two of them would drive the same slot at once.
    m_playing.stop();
    m_playing = run(PlayRewardMark(itemReward->wrapper->SLOT(), !waits));
}
// The shop

template <class Rules>
void PointShop<Rules>::OnBuilt() {
    this->Draws(&PointShop::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    this->BindSheetEvent(Sheet_PackageList, eSheetEvent::ItemNotify, &PointShop::OnPackage);
    this->BindSheetEvent(Sheet_RewardList, eSheetEvent::ItemNotify, &PointShop::OnTake);
    this->ReceiveGameEvent(&PointShop::OnTaken);
}
template <class Rules>
void PointShop<Rules>::OnOpened(const Param&) {
    // Nothing is requested while the store isn't ready.
    if (!PaymentManager::ReadyStore()) return this->Close();  // OpenShop has told the player why
    if (PaymentManager::CurrentPurchaseMode() == PurchaseMode::QAMode) PaymentManager::RequestCumulativePayment();
    PaymentManager::BackgroundUpdateShop();
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_STORE);
}
template <class Rules>
void PointShop<Rules>::OnClosed(bool) {
    Util::CloseToolTip();
    Sheet_PackageList->ClearAllItems();
    Util::ReleasePictures(this->object());
    // Asks about the store again, because OnOpened also closes the shop when the store isn't
    // ready.
    if (PaymentManager::ReadyStore()) PaymentManager::BackgroundUpdateShop();  // updates the shortcut to the shop
}
template <class Rules>
const std::optional<ExEventPackageInfo>& PointShop<Rules>::Event() {
    // The result is a reference, so the empty value must outlive the call. Otherwise the reference
    // leads into the package itself, not into the local list, and is good only as long as that
    // package exists.
    static const std::optional<ExEventPackageInfo> kNone;
    const auto packages = Rules::Packages();
    return packages.empty() ? kNone : packages.front()->EventPackageInfo;
}

// Packages that are sold out come last.
template <class Rules>
void PointShop<Rules>::ShowAll() {
    const auto packages = Rules::Packages();
    // The list can become empty while the shop is open, and front() below needs at least one
    // package.
    if (packages.empty()) return this->Close();
    std::vector<PointPackage> rows;
    for (const auto& package : packages) rows.push_back({package->PackageKind, Rules::IsSoldOut(*package)});
    // A stable partition keeps the order of the catalogue within both groups. If 1 and 3 of the
    // kinds 1, 2, 3, 4 are sold out, the rows become 2, 4, 1, 3.
    std::ranges::stable_partition(rows, [](const PointPackage& row) { return !row.isSoldOut; });
    Sheet_PackageList->template ShowItems<typename Rules::PackageRow>(std::move(rows), &PointPackage::kind);
    lbl_TimeSubscribe->text = Util::Text("1DOLLAR_SHOP_POINT_DESC");

    const auto& event = packages.front()->EventPackageInfo;
    // The event must be of the type that this shop shows and have at least one step; back()
    // further down relies on that.
    const bool hasRewards = event && event->EventType == Rules::kTrack && !event->PurchaseEventInfo.empty();
    this->Show(Go_RewardProgress, hasRewards);
    if (!hasRewards) return Sheet_RewardList->ClearAllItems();
    auto steps = PurchasePointReward::StepsOf(*packages.front());
    std::vector<std::int64_t> goals;
    for (const auto& step : steps) goals.push_back(step.goal);
    Sheet_RewardList->template ShowItems<typename Rules::RewardRow>(std::move(steps),
                                                                    &PurchasePointReward::ItemData::RewardIndex);
    // The points come from the last step, the goals from all of them in the order of the rows.
    Util::FillRewardProgress(*Sheet_RewardList, *Progress_Reward, goals,
                             event->PurchaseEventInfo.back().TotalUserPoint);
}
// Scrolls the rewards to the first step that waits or is still ahead. FirstOpenStep gives -1 once
// all are taken, and the list then starts at its first row.
template <class Rules>
void PointShop<Rules>::OnRefreshed(const Param&, bool) {
    const auto packages = Rules::Packages();
    if (packages.empty()) return;
    const int first = PurchasePointReward::FirstOpenStep(PurchasePointReward::StepsOf(*packages.front()));
    Sheet_RewardList->SetViewPositionToItemAt(std::max(first, 0));
}

template <class Rules>
void PointShop<Rules>::OnPackage(PointPackage& package, int button) {
    SoundManager::Play_SFX(kClickSound);
    button == kDetails ? Util::ShowPackageDetail(package.kind) : Util::ShowPackagePurchaseCheckBox(package.kind);
}
// RewardIndex serves as the row number, since StepsOf counts the steps from 0 in the order in
// which they are shown. The row supplies the places for a tooltip if there turns out to be nothing
// to take, and the result of ReceivePurchaseReward tells whether a request was sent.
template <class Rules>
void PointShop<Rules>::OnTake(PurchasePointReward::ItemData& step) {
    const auto* const row = Sheet_RewardList->template GetSheetBlockHandler<PurchasePointReward::Reward>(
        static_cast<int>(step.RewardIndex));
    this->template AskOnceFor<proto::GS_USER_PURCHASE_EVENT_REWARD_ACK>(step.RewardIndex, [&] {
        return Util::ReceivePurchaseReward({.packageKind = step.PackageKind,
                                            .index = step.RewardIndex,
                                            .rewardID = step.rewardID,
                                            .eventType = Rules::kShop},
                                           row->itemReward->wrapper->SLOT().object(), row->object());
    });
}
template <class Rules>
void PointShop<Rules>::OnTaken(const SHOP_BONUSREWARD_REFRESH& taken) {
    // The reward must be read before ShowAll, which replaces the items that this pointer leads to.
    // The kind is compared because an index alone could also match a step of another package:
    // index 2 exists in any list with three steps.
    const auto* const step = Sheet_RewardList->template GetItemData<PurchasePointReward::ItemData>(taken.Index);
    const ObjID reward = step && step->PackageKind == taken.PackageKind ? step->rewardID : ObjID();
    ShowAll();
    if (!reward.IsEmpty()) GUI_RewardItemDirector::ReserveResourceDirector({reward}, {.immediately = true});
}

// The member functions are defined in this file, so the two shops have to be instantiated here for
// the rest of the program to link.
template class PointShop<WeeklyRules>;
template class PointShop<DollarRules>;

}  // namespace game
