/*
 * Runs the prize wheel on a page of the event popup, from the click on a spin button to the flight
 * of the prizes. OnSpin hands a package to PaymentManager, and nothing turns until the purchase
 * notice reaches OnWon, which starts the Spin routine. Won prizes wait in m_owed until LetFly
 * passes them on, while m_hits decides which bullet holes ShowWheel draws. The wheel counts as
 * turning as long as go_Dimmed is shown, so the end of a spin has to go through Rest.
 */
#include "ui/events/EventRoulettePage.h"

#include <algorithm>
#include <utility>

#include "core/scene/AnimatorExtension.h"
#include "core/time/RealTimer.h"
#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "platform/shop/RouletteEvents.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_HeroInfoPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/ListedContent.h"
#include "ui/shop/GUI_AdditionalRewardPopup.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void EventRoulettePage::Bind(GUIDisplay& window) {
    EventPage::Bind(window);
    rolling->way = RollingText::Way::LeftToItsEnd;
    rolling->speed = 100;
    Listen(window, single->button, [this] { OnSpin(Util::GetRouletteSpins(Group()).single); });
    Listen(window, multiple->button, [this] { OnSpin(Util::GetRouletteSpins(Group()).multiple); });
    Listen(window, btn_SpinFree, [this] {
        // The button may still be on screen after the free spin is gone, so the click asks again.
        // Without a free spin it only redraws the buttons, which brings back the paid single spin.
        const bool isThere = Util::IsExistRouletteFreeSpin(Group());
        isThere ? OnSpin(Util::GetRouletteSpins(Group()).free) : ShowButtons();
    });
    Listen(window, btn_GotoWebSite, &OpenLikelihoods);
    Listen(window, btn_BonusReward, [this] {
        const auto package = Util::GetRouletteSpins(Group()).multiple;
        if (package) game::Open<GUI_AdditionalRewardPopup>({.PackageKind = package->PackageKind});
    });
    Listen(window, btn_GotoGemShop, [this] {
        constexpr int kGems = 40007;
        LeaveFor([] { return OpenShop<GUI_ShopWindow>({.PackageKind = kGems}) != nullptr; });
    });
    Listen(window, btn_PackageDetail, [this] { OnClickHero(); });
    ListenToRows<Prize>(window, wheel, eSheetEvent::ItemNotify, [this](const Prize& prize) {
        SoundManager::Play_SFX(kClickSound);
        // A prize's place is its index in the list that ShowWheel built, and so also the index of
        // its block. No tooltip opens while the wheel turns.
        const auto* const block = wheel->GetSheetBlockHandler<Block>(static_cast<int>(prize.place));
        if (block && !IsTurning())
            Util::OpenToolTip(prize.reward, block->spr_Image->object(), {.positionOffset = {0, 30}});
    });
    ReceiveGameEvent(window, &EventRoulettePage::OnWon);
}
// The routine is stopped first, so that it can't go on behind a hidden page. Prizes still owed are
// handed over here because Spin no longer reaches its own LetFly. Without Rest, go_Dimmed would
// stay shown and OnSpin would take the wheel for turning at the next visit.
void EventRoulettePage::Hide() {
    m_spin.stop();
    LetFly(false);
    m_hits.clear();
    Rest();
    EventPage::Hide();
}
// Once the roulette is over, the shop is asked for new data, with more than ten seconds between
// two requests however often this runs.
void EventRoulettePage::Tick() {
    const DateTime now = RealTimer::UtcNow(), end = Util::GetRouletteSpins(Group()).endTime;
    if (now <= end) {
        lbl_RemainTime->text = Util::TimeSpanToDigitalString(end - now, {.absolutely = true});
    } else if (now - m_asked > 10s) {  // else an answer may still be on its way
        m_asked = now;
        PaymentManager::BackgroundUpdateShop(true);
    }
}

void EventRoulettePage::Draw(bool) {
    const auto spins = Util::GetRouletteSpins(Group());
    const auto shown = spins.Shown();
    if (!shown || !spins.multiple) return;  // the popup is about to close
    lbl_MainTitle->text = Util::Text(shown->GetPackageName());
    lbl_MainDesc->text = Util::Text(shown->GetPackageContents());
    lbl_advertise->text = spins.multiple->Red_Ribbon;
    Util::SpriteTo(tex_Character, Util::GetEventPopupRouletteTabImage(Group(), 1));
    ShowWheel();
    ShowButtons();
    ShowBonus();
}

// The wheel

std::vector<ObjID> EventRoulettePage::Prizes() const {
    // The first reward of the shown package is itself the kind of a package, whose contents fill
    // the places of the wheel. Without a package or a reward the list is empty, and
    // HeroOfFirstPrize then gives 0.
    const auto shown = Util::GetRouletteSpins(Group()).Shown();
    if (!shown || shown->m_RewardItemList.empty()) return {};
    return COMMON_PACKAGE_INFO::Instance().ConvertToObjIDList(
        static_cast<std::int64_t>(shown->m_RewardItemList.front().KIND()));
}
// Builds the whole list anew from Prizes, m_hits and m_hasStopped, so callers change those fields
// first and then call this. m_hits names prizes and not places: with the prizes A, B, A and the
// hits A, A, place 0 gets two hits and place 2 gets none.
void EventRoulettePage::ShowWheel() {
    std::vector<Prize> prizes;
    for (const ObjID& reward : Prizes()) {
        // Of equal prizes, only the first one is hit.
        const bool isRepeated = std::ranges::count(prizes, reward, &Prize::reward) > 0;
        const auto hits = isRepeated ? 0 : static_cast<std::size_t>(std::ranges::count(m_hits, reward));
        prizes.push_back({prizes.size(), reward, hits, m_hasStopped && hits > 0});
    }
    wheel->ShowItems<Block>(std::move(prizes), &Prize::place);
}
void EventRoulettePage::Block::OnUpdatedBlock(const Prize& prize) {
    Util::SetIcon(spr_Image, prize.reward);
    lbl_Amount->text = Util::GetItemAmount(prize.reward);
    lbl_Count->text = "X" + Util::MakeAmountString(prize.reward.Value1(), {.fullset = true});
    // Two hits show holes 0 and 1 and hide the rest, so a block can show five hits at most.
    for (std::size_t i = 0; i < go_BulletHoles.size(); ++i) game::Show(go_BulletHoles[i], i < prize.hits);
    m_choice.Show(prize.isWon ? CLIENT_EFFECT_INFO::FX_ROULETTE_WHEEL_CHOICE : 0, spr_Image->object());
}

// The buttons

void EventRoulettePage::SpinButton::ShowPrice(const PriceTexts& price) const {
    // A text in strHowToSell is what marks a lowered price. Both price labels are filled either
    // way, since only the visible one matters.
    const bool isLower = !price.strHowToSell.empty();
    game::Show(lbl_Gem, !isLower);
    game::Show(discount, isLower);
    lbl_Gem->text = lbl_DiscountGem->text = price.strPrice;
    lbl_OriginGem->text = price.strOriginPrice;
    lbl_DiscountRate->text = price.strHowToSell;
}
// The limit counts points rather than purchases. If a single spin brings 1 point and was bought 3
// times, and a multiple one brings 5 and was bought twice, 13 points are used. With a limit of 15
// another single spin fits (14), but five more don't (18). A limit below 1 means there is none.
// Packages are checked for null here because the free button's listener calls this without the
// check in Draw.
void EventRoulettePage::ShowButtons() {
    const auto spins = Util::GetRouletteSpins(Group());
    const auto shown = spins.Shown();
    const std::int64_t limit = shown ? shown->EventPackageInfo->TotalLimitCount : 0;
    std::int64_t used = 0;
    for (const auto& package : {spins.single, spins.free, spins.multiple}) {
        // The count is widened before the multiplication, so that the product is computed in 64
        // bits.
        if (package)
            used += std::int64_t{package->EventPackageInfo->DuringEventPurchaseCnt} * package->PackageEventPoint;
    }
    const auto isAllowed = [&](int count) { return limit < 1 || used + count <= limit; };
    const bool isFree = Util::IsExistRouletteFreeSpin(Group());
    // The free and the single spin replace each other: exactly one of the two buttons is shown.
    game::Show(btn_SpinFree, isFree);
    game::Show(single->button, !isFree);
    SetUsable(btn_SpinFree, isAllowed(1));
    SetUsable(single->button, isAllowed(1));
    SetUsable(multiple->button, isAllowed(5));
    if (spins.single) single->ShowPrice(spins.single->GetPrice());
    if (spins.multiple) multiple->ShowPrice(spins.multiple->GetPrice());
    ShowText(lbl_RouletteLimitCount,
             limit > 0 ? Util::TextFormat("COMMON_ROULETTE_PURCHASE_LIMIT", Util::ThousandSeparateString(used),
                                          Util::ThousandSeparateString(limit))
                       : "");
    lbl_CurGem->text = Util::GetCurGemByString();
    game::Show(btn_PackageDetail, HeroOfFirstPrize() != 0);
}
// Draw calls this, and so does OnWon after adding the points of a spin, so the total moves without
// a full redraw.
void EventRoulettePage::ShowBonus() {
    const auto package = Util::GetRouletteSpins(Group()).multiple;
    const bool isOffered = package && package->EventPackageInfo->EventType == EventPackageType::ROULETTE_PURCHASE_EVENT;
    const auto steps =
        isOffered ? PurchasePointReward::StepsOf(*package) : std::vector<PurchasePointReward::ItemData>();
    game::Show(btn_BonusReward, !steps.empty());
    // The labels below may keep old values, because the button that holds them is hidden by now.
    if (steps.empty()) return;
    const auto waiting = std::ranges::count_if(steps, &PurchasePointReward::ItemData::Waits);
    // A negative index means that no step is open, and then the last goal stays on display. With
    // the goals 10, 20 and 30, index 1 shows 20 and -1 shows 30.
    const int next = PurchasePointReward::FirstOpenStep(steps);
    const int goal = (next < 0 ? steps.back() : steps[static_cast<std::size_t>(next)]).goal;
    game::Show(go_NewBonusReward, waiting > 0);
    lbl_NewBonusReward->text = std::to_string(waiting);
    lbl_BonusRewardPoint->text = std::to_string(package->EventPackageInfo->PurchaseEventInfo.front().TotalUserPoint) +
                                 "/" + std::to_string(goal);
    AnimatorExtension::Play(
        ani_BonusReward,
        waiting > 0 ? "fx_ui_button_additional_reward_openidle" : "fx_ui_button_additional_reward_idle", false);
}

// A spin

void EventRoulettePage::OnSpin(const Ptr<PackageShopData>& package) {
    // Clicks are dropped while the wheel turns, and also when the group has no package of the
    // clicked sort.
    if (IsTurning() || !package) return;
    // Clears the bullet holes of the previous spin before the purchase starts, not when its result
    // arrives.
    m_hits.clear();
    ShowWheel();
    // Kept until the notice arrives, as OnWon adds these points to the total.
    m_points = package->PackageEventPoint;
    PaymentManager::CheckPurchasePackage(package);
}
void EventRoulettePage::OnWon(const UI_ROULETTE_PURCHASE_NOTICE& won) {
    // Without rewards there is nothing to animate, so only the shop's data is refreshed.
    if (won.RouletteRewards.empty()) return PaymentManager::BackgroundUpdateShop(true);
    // Has to come before the assignment to m_owed, which would overwrite prizes that haven't flown
    // yet.
    LetFly(true);  // the prizes of earlier spins
    m_owed = won.RouletteRewards;
    // A hidden page has no wheel to wait for, so the new prizes fly without a spin.
    if (!object().activeSelf()) return LetFly(false);
    if (const auto package = Util::GetRouletteSpins(Group()).multiple) {
        // Taking the points out leaves 0 behind, so a further notice without a new spin can't add
        // them twice.
        Util::AddRoulettePoints(*package, std::exchange(m_points, 0));
        ShowBonus();
    }
    // A previous routine may still be in its last second. Left running, it would let the new
    // prizes fly before their own spin is over.
    m_spin.stop();
    m_spin = run(Spin());
}
// Plays the wheel and the gun one after the other, then releases the prizes. Hide and OnWon may
// stop it at any wait, so m_owed keeps the prizes until the end and those two can still hand them
// over.
Routine EventRoulettePage::Spin() {
    Rest();
    game::Show(go_Dimmed, true);
    m_hasStopped = false;
    co_await Play(go_Wheel, "fx_ui_event_wheel_start");
    co_await Play(go_Gun, m_owed.size() > 1 ? "fx_ui_event_wheel_shot_02" : "fx_ui_event_wheel_shot_01");
    // Set only after the shot, so that the bullet holes don't give the result away earlier.
    m_hits = m_owed;
    ShowWheel();
    co_await Play(go_Wheel, "fx_ui_event_wheel_end");
    m_hasStopped = true;
    // Draws again because isWon depends on m_hasStopped: the holes were there already, and the
    // winning effect comes now.
    ShowWheel();
    // Ends the turning before the pause, so the player can already spin again while the result is
    // on view.
    Rest();
    co_await seconds(1);
    LetFly(true);
}
void EventRoulettePage::Rest() {
    AnimatorExtension::Play(go_Wheel, "fx_ui_event_wheel_idle", true);
    AnimatorExtension::Play(go_Gun, "fx_ui_event_wheel_shot_idle", true);
    game::Show(go_Dimmed, false);
}
void EventRoulettePage::LetFly(bool immediately) {
    // Emptying m_owed with the handover means that each list flies once, although Hide, OnWon and
    // Spin all call this.
    if (m_owed.empty()) return;
    GUI_RewardItemDirector::ReserveResourceDirector(std::exchange(m_owed, {}), {.immediately = immediately});
}

// The ways to other windows, and back

void EventRoulettePage::LeaveFor(const std::function<bool()>& open) {
    const Param wayBack(GUI_EventPopup::PARAM{Event().id});
    // If no window opened, the popup stays and no way back is recorded.
    if (!open()) return;
    HistoryManager::Instance().Push_History<GUI_EventPopup>(wayBack);
    Window().Close();
}
// Follows the first prize from item to hero: it has to be of the Item category, have a row in the
// item table and be a piece there. ShowButtons hides the detail button on 0.
std::int64_t EventRoulettePage::HeroOfFirstPrize() const {
    const std::vector<ObjID> prizes = Prizes();
    if (prizes.empty() || prizes[0].Category() != EnumCategory::Item) return 0;
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(prizes[0].KIND()));
    const bool isPiece = item && item->Type == EnumItemType::PIECE;
    return isPiece ? COMMON_HERO_INFO::Instance().GetHeroKindByPieceKind(item->KIND) : 0;
}
void EventRoulettePage::OnClickHero() {
    const std::int64_t kind = HeroOfFirstPrize();
    if (kind == 0) return;
    // A hero that the player has opens in a popup above this page. For another hero the page is
    // left, with a way back.
    if (const auto hero = User::HeroContainer().FindHeroByKind(kind))
        return void(game::Open<GUI_HeroInfoPopup>({.heroID = hero->MyObjID}));
    LeaveFor([kind] { return game::Open<GUI_BarWindow>({.l_Kind = kind}) != nullptr; });
}

}  // namespace game
