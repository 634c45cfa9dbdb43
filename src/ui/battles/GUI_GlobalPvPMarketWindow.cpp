/*
 * Runs the arena's market window around a MarketStall, which gets its offers from the shared
 * market model and calls back when the player buys. Purchases and paid refreshes go to the server
 * as requests; the window then reacts to game events by renewing one slot or the whole stall. The
 * refresh price is computed anew for display and for the check on a click, so both follow the
 * model's current refresh count.
 */
#include "ui/battles/GUI_GlobalPvPMarketWindow.h"

#include "core/content/Defines.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_GLOBAL_PVP_MARKET_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "requests/Battles.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

static const PvpMarket& Market() {
    return GlobalPvpBattleManager::Instance().market;
}
// Makes one offer per slot, in the order of the item list. A slot whose goods have no row or no
// price still gets an offer, with nothing but the slot filled in, so the positions stay the same
// as in the list.
static std::vector<MarketOffer> Offers() {
    std::vector<MarketOffer> offers;
    for (const ObjID& slot : Market().GetItemList()) {
        const auto* const row =
            COMMON_GLOBAL_PVP_MARKET_INFO::Instance().GetGOODS(static_cast<std::int64_t>(slot.Value1()));
        const bool isSold = row && !row->Price.empty();
        // Just the first price of a row counts. The test for an empty list in isSold must come
        // before front(), which is undefined on an empty container.
        offers.push_back(isSold ? MarketOffer{.slot = slot, .goods = row->Goods, .price = row->Price.front()}
                                : MarketOffer{.slot = slot});
    }
    return offers;
}
// Uses the row of the start tier, whatever the player's own tier is. The result depends on the
// refresh count, so it must be read again after each refresh; without a row it is 0.
static std::int64_t RefreshPrice() {  // in gold
    const auto* const row = COMMON_GLOBAL_PVP_MARKET_INFO::Instance().GetTABLE(COMMON_GLOBAL_PVP_INFO::START_TIER_KIND);
    return row ? GoldForRefresh(row->UpdateConsumptions, row->UpdateScale, Market().refreshCount, row->FreeMaxCount)
               : 0;
}

std::string GUI_GlobalPvPMarketWindow::MainTitle() const {
    return Util::Text("COMMON_UI_COMBAT_MARKET");
}
void GUI_GlobalPvPMarketWindow::OnBuilt() {
    using Me = GUI_GlobalPvPMarketWindow;
    // The stall gets a function instead of a finished list, so it can fetch the offers of the
    // moment.
    stall.Bind(*this, {.offers = &Offers, .buy = [this](const MarketOffer& offer) { Buy(offer); }});
    Draws(&Me::ShowGoods);
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(btn_itemListRefresh, &Me::OnClickRefresh);
    ReceiveGameEvent(ID::UI_GLOBAL_PVP_BATTLE_MARKET_REFRESH, &Me::OnRenewed);
    ReceiveGameEvent(&Me::OnBought);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskAgain);
    Show(goSuperSaleRoot, false);
}
void GUI_GlobalPvPMarketWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::GlobalPvpMarket});
}

void GUI_GlobalPvPMarketWindow::AskAgain() {  // the answer with new goods may be lost
    SendHandle::SendGS_GLOBALPVP_ENTER_MAIN_REQ();
}
void GUI_GlobalPvPMarketWindow::ShowPrice() {
    ShowCost(lbl_itemListRefreshCost, RefreshPrice(), EnumResourcePoint::Gold);
}
void GUI_GlobalPvPMarketWindow::OnClickRefresh() {
    // Clicks are dropped while the stall is still renewing, so the player can't pay for another
    // selection before seeing this one.
    if (stall.IsRenewing()) return;
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, RefreshPrice()))
        return MessageBox::ShowGotoResourceRequirement<GUI_GlobalPvPMarketWindow>(EnumResourcePoint::Gold);
    // The sound depends on the result of AskOnce, so a click that it turns down stays silent.
    if (AskOnce<proto::GS_GLOBALPVP_MARKET_REFRESH_ACK>(SendHandle::SendGS_GLOBALPVP_MARKET_REFRESH_REQ))
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
}
void GUI_GlobalPvPMarketWindow::OnRenewed() {
    stall.RenewAll();
    // A refresh raises the count that RefreshPrice reads, so the label needs a redraw even if no
    // resource event follows.
    ShowPrice();
}

void GUI_GlobalPvPMarketWindow::Buy(const MarketOffer& offer) {
    if (!offer.IsAffordable()) return void(ToastMessage::Show(Util::Text("BASE_UI_BUNKER_DETAIL_DESC_13")));
    // The request is keyed by the slot's kind, not by its goods. The lambda captures the offer by
    // reference and therefore has to run before Buy returns.
    AskOnceFor<proto::GS_GLOBALPVP_MARKET_PURCHASE_ACK, proto::GS_GLOBALPVP_MARKET_REFRESH_ACK>(
        offer.slot.KIND(), [&] { return SendHandle::SendGS_GLOBALPVP_MARKET_PURCHASE_REQ(offer.slot); });
}
void GUI_GlobalPvPMarketWindow::OnBought(const UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE& bought) {
    stall.Renew(bought.updateItem);
}

static const Named<GUI_GlobalPvPMarketWindow> s_named;

}  // namespace game
