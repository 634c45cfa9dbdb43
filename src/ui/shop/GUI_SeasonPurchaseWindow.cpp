/*
 * Shows the two packages of the season's pass and takes a purchase from the click to the pass
 * window. A click first asks the player; the server's answer then notes the season in m_granted,
 * which blocks further clicks. The window moves on only when a catalogue change shows the pass as
 * bought. The same change redraws both offers from the season's table and the shop's packages.
 */
#include "ui/shop/GUI_SeasonPurchaseWindow.h"

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/events/Raise.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/events/Pass.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "net/proto/GS_PRODUCT.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopBlock.h"
#include "ui/controls/WebPicture.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/items/ListedContent.h"
#include "ui/shop/GUI_SeasonPassWindow.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

static int Season() {
    return User::SeasonPassHistoryContainer().CurrentSeason();
}

void GUI_SeasonPurchaseWindow::OnBuilt() {
    using Me = GUI_SeasonPurchaseWindow;
    SetBlockOtherBGM(true);
    displayBGMData = BGMSound(Defines::BGM_SECRET_AGENT, 0.3f, 0.3f, 0.5f, true);
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    // The tick also leaves the window once the season is no longer in progress, so it does more
    // than refresh the text.
    Every(1s, &Me::ShowTime);
    BindControlEvent(m_btnExit, &Me::Leave);
    BindControlEvent(m_BtnDetail, &Me::OnClickDetail);
    BindControlEvent(m_ElitePackageUI->m_btnBuy, &Me::OnClickBuy, Elite);
    BindControlEvent(m_ElitePlusPackageUI->m_btnBuy, &Me::OnClickBuy, ElitePlus);
    ReceivePacket(&Me::OnAnswer);
    RefreshOn({ID::SHOP_CATALOGUE_CHANGED}, &Me::LeaveIfBought);
}
void GUI_SeasonPurchaseWindow::OnOpened(const Param&) {
    Raise(ID::GUI_OPEN, USE_BGM_EVENT{displayBGMData});
    GuiScene()->CloseDefaultMainScreenWindows();
    // Lets LeaveIfBought tell a pass bought while the window is open from one owned before; an
    // owner would otherwise be sent on at the next catalogue change.
    m_wasBought = FindSeasonPass().IsBought();
}
void GUI_SeasonPurchaseWindow::OnClosed(bool) {
    // Drops the lock of a purchase just requested, so it can't outlive the window. m_granted isn't
    // reset here and still holds after reopening.
    m_isBuying.end();
    Raise(ID::GUI_CLOSE, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
    GuiScene()->OpenDefaultMainScreenWindows();  // the title bar of a window that follows closes them again
}
// Closes first, then goes back one step in the history; with an empty history it only closes. The
// end of the season and a missing season row also lead here.
void GUI_SeasonPurchaseWindow::Leave() {
    HistoryManager& history = HistoryManager::Instance();
    Close();
    if (history.HasHistory()) history.UndoUIHistory();
}
bool GUI_SeasonPurchaseWindow::OnKeyDown(Key key) {
    if (key == Key::Escape) Leave();
    return key == Key::Escape;
}

// What is sold

void GUI_SeasonPurchaseWindow::ShowAll() {
    const auto* const season = COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(Season());
    if (!season) return Leave();
    ShowOffer(Elite);
    ShowOffer(ElitePlus);
    if (const auto package = FindSeasonPass().Package())
        Util::TextureFromPackageShopData(m_texMainTexure, nullptr, *package);
    m_lblBanner->text = Util::Text("COMMON_UI_SEASON_PASS_ELITE_SUB");
    std::vector<MainReward> rewards;
    for (const ObjID& reward : season->Main_ItemList)
        rewards.push_back({reward, ObjIDAnalyzer::GetPropertyValue(reward)});
    m_sheetItemList->SetItems<MainRewardRow>(std::move(rewards));
}
// Buttons and dimming follow the pass as a whole, the purchased label follows the package. With
// only Elite bought, both offers are locked but just Elite carries the label. If the shop lacks
// the package, the offer keeps what it showed before.
void GUI_SeasonPurchaseWindow::ShowOffer(Kind kind) {
    const Pass pass = FindSeasonPass();
    const Offer& offer = kind == Elite ? *m_ElitePackageUI : *m_ElitePlusPackageUI;
    const std::uint64_t packageKind = kind == Elite ? pass.package : pass.plusPackage;
    const auto package = kind == Elite ? pass.Package() : pass.PlusPackage();
    if (!package) return QDebug::LogError("{0}: the shop has no package {1}.", PrefabID(), packageKind);
    const bool isAnyBought = pass.IsBought();
    if (kind == ElitePlus) ShowDiscount(*package, isAnyBought);
    offer.m_lblPrice->text = package->GetPrice().strPrice;
    SetUsable(offer.m_btnBuy, !isAnyBought);
    Show(offer.m_goDimmed, isAnyBought);
    Show(offer.m_lblPurchased, package->bBuyItem);
    offer.m_lblTitle->text = Util::TextFormat(
        kind == Elite ? "COMMON_UI_SEASON_PASS_ELITE_TITLE" : "COMMON_UI_SEASON_PASS_ELITE_PLUS_TITLE", Season());
    offer.m_lblSubTitle->text = Util::TextFormat(
        kind == Elite ? "COMMON_UI_SEASON_PASS_ELITE_BUY_SUB" : "COMMON_UI_SEASON_PASS_ELITE_PLUS_BUY_SUB", Season());

    // Three sources in this order: the package's own rewards, marked as special; the season's
    // table rows for this package; and the texts of Package_ContentsMore, which have no item. From
    // "a;;b;" only a and b are added.
    std::vector<Content> contents;
    for (const ObjID& reward : package->m_RewardItemList) contents.push_back({NameOfContent(reward), reward, true});
    for (const auto& row : COMMON_PASS_SEASON_INFO::Instance().GetCollectPACKAGEINFO(Season())) {
        if (row.PurchaseKIND == packageKind) contents.push_back({std::string(row.Desc), row.ItemID});
    }
    for (const std::string_view more : Split(package->Package_ContentsMore, ';')) {
        if (!more.empty()) contents.push_back({std::string(more)});
    }
    offer.m_sheetContent->SetItems<ContentBlock>(std::move(contents));
}
void GUI_SeasonPurchaseWindow::ShowDiscount(const PackageShopData& package, bool isAnyBought) {
    const PriceTexts texts = package.GetPrice();
    const bool isLowered = !texts.strOriginPrice.empty();
    plusDiscount->m_lblDiscountRate->text = Util::Text(package.How_To_Sell);
    plusDiscount->m_lblAfterPrice->text = texts.strPrice;
    plusDiscount->m_lblBeforePrice->text = texts.strOriginPrice;
    Show(plusDiscount->m_goOriginal, !isLowered);
    Show(plusDiscount->m_goDiscount, isLowered);
    Show(plusDiscount->m_goDiscountRate, isLowered);
    Show(plusDiscount->m_gofx, !isAnyBought);
}
void GUI_SeasonPurchaseWindow::ContentBlock::OnUpdatedBlock(const Content& content) {
    m_lblContent->text = Util::Text(content.text);
    m_ItemSlot->Show(content.item);
    Show(m_goSpecialReward, content.isSpecialReward);
}
// In the break after a season its pass is no longer sold.
void GUI_SeasonPurchaseWindow::ShowTime() {
    const auto [state, left] = User::SeasonPassHistoryContainer().CalcRemainedTime();
    if (state != EnumSeasonPassState::Progress) return Leave();
    m_lblRemainedTime->text =
        Util::TextFormat("COMMON_PASS_SEASONEND_TIME", Util::TimeSpanToDigitalString(left, {.absolutely = true}));
}

void GUI_SeasonPurchaseWindow::OnClickDetail() {
    std::vector<ObjID> rewards;
    for (const PassTier& tier : FindSeasonPass().tiers)
        rewards.insert(rewards.end(), tier.premiumRewards.begin(), tier.premiumRewards.end());
    Open<GUI_ItemListBasicPopup>({.m_ItemIDList = std::move(rewards),
                                  .m_Title = Util::Text("COMMON_UI_SEASON_PASS_ELITE"),
                                  .m_SubTitle = Util::Text("COMMON_UI_SEASON_PASS_ELITE_SUB")});
}

// The purchase

void GUI_SeasonPurchaseWindow::OnClickBuy(Kind kind) {
    // m_isBuying covers the time right after the request, m_granted the time from the answer until
    // the catalogue catches up. As m_granted holds a season number, a pass bought in season 7
    // doesn't block season 8.
    if (m_isBuying || m_granted == Season() || ShopBlock::IsShown()) return;
    const Pass pass = FindSeasonPass();
    const auto package = kind == Elite ? pass.Package() : pass.PlusPackage();
    if (!package) return;
    // Only a package priced in gems is compared with the balance: at a price of 500, a player with
    // 499 never sees the question, one with 500 does.
    if (package->IsUseCoin && PaymentManager::CurCoin() < package->NecessaryCoin)
        return PaymentManager::CheckPurchasePackage(package);  // tells the player how many gems he lacks
    const std::string_view question =
        kind == Elite ? "COMMON_UI_SEASON_PASS_BUY_POPUP" : "COMMON_UI_SEASON_PASS_BUY_POPUP_1";
    // Runs once the player agrees, so refusing locks nothing. The timer's action is empty because
    // m_isBuying counts as set while the timer is pending.
    const auto buy = [this, package] {
        PaymentManager::CheckPurchasePackage(package);
        m_isBuying = after(5, [] {});
    };
    Util::AskToBuy(*this, Util::TextFormat(question, Season()), buy, Util::Text("COMMON_UI_BUTTON_BUY"));
}
void GUI_SeasonPurchaseWindow::OnAnswer(const proto::GS_PRODUCT_PURCHASE_ACK& answer) {
    // A zero result code isn't enough, the status must be Ok too. Answers for other products are
    // ignored by the package check below.
    const bool isGranted =
        answer.ResultCode() == 0 && static_cast<PurchaseStatus>(answer.Status()) == PurchaseStatus::Ok;
    const auto product = static_cast<std::uint64_t>(answer.ProductKind());
    if (isGranted && COMMON_PASS_SEASON_INFO::Instance().isSeasonPasspackage(product)) m_granted = Season();
}
void GUI_SeasonPurchaseWindow::LeaveIfBought() {
    if (m_wasBought || !FindSeasonPass().IsBought()) return;
    // Emptied before closing, so no step back leads to the offers after the purchase.
    HistoryManager::Instance().ClearUIStack();
    Close();
    Open<GUI_SeasonPassWindow>({.PurchaseEffectOn = true});
}

static const Named<GUI_SeasonPurchaseWindow> s_named;

}  // namespace game
