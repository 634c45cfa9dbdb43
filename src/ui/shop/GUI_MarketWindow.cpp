/*
 * Shows the goods, the super sale and the refresh button of the player's market, and sends the
 * requests to buy and to refresh. Offers builds the goods from the market's slots and the goods
 * table; stall draws them and calls Buy when one is chosen. The requests don't change the goods on
 * the screen. That happens when events arrive: OnRenewed has the stall renew everything, and
 * OnBought only the slot concerned. m_shownUntil holds the nextTime of the goods on show, by which
 * ShowNewDay tells new goods from other changes to the buildings.
 */
#include "ui/shop/GUI_MarketWindow.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_MARKET_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_BUILDING.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "requests/Base.h"
#include "ui/items/ListedContent.h"
#include "ui/messages/MessageBox.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

static Ptr<const MarketBuildingObj> Market() {  // null when the player has none
    return User::BuildingContainer().Market();
}

// What the market offers

using GoodsRow = COMMON_BUILDING_MARKET_INFO::tagGOODS;
static MarketOffer OfferOf(const ObjID& slot, const GoodsRow& row) {
    // Decides which price counts. For a row with a price of 500 and a discount price of 300, a
    // normal slot costs 500 and has a fullPrice of 0; any other slot costs 300 and has a fullPrice
    // of 500.
    const bool isFixed = slot.Category<EnumSlotCategory>() == EnumSlotCategory::Normal;
    return {.slot = slot,
            .goods = ObjID(row.GoodsCategory, row.GoodsKIND, row.GoodsCount),
            .price = ObjID(row.PriceCategory, row.PriceKIND, isFixed ? row.PriceValue : row.DiscountPriceValue),
            .fullPrice = isFixed ? 0 : row.PriceValue};
}
static std::vector<MarketOffer> Offers() {
    std::vector<MarketOffer> offers;
    const auto market = Market();
    if (!market) return offers;
    for (const ObjID& slot : market->itemList) {
        const GoodsRow* const row = COMMON_BUILDING_MARKET_INFO::Instance().GetGOODS(slot.Value1());
        // A slot whose goods aren't in the table still gets an offer, with nothing but the slot
        // set, so the list keeps one entry for each slot of the market.
        offers.push_back(row ? OfferOf(slot, *row) : MarketOffer{.slot = slot});
    }
    return offers;
}
struct Refreshes {
    std::int64_t freeOnes = 0, gold = 0;  // free refreshes left, and the price of the next one
};
static Refreshes GetRefreshes() {
    const int level = User::BuildingContainer().GetBuildingHighestLevel(eBuildingKind::MARKET);
    const auto* const row = COMMON_BUILDING_MARKET_INFO::Instance().GetTABLE(level);
    const std::int64_t used = Market() ? Market()->refreshCount : 0;
    // Without a table row for this level there are no free refreshes, and the result is zero or
    // less.
    if (!row) return {-used, 0};
    const std::int64_t most = BuffContents::Building.GetBuffedQuantity(
        BuffContents::EffectID(EnumBuffCategory::MaxVolumeRefresh, EnumCategory::Market), row->FreeMaxCount);
    // The first number can fall below zero: 3 free refreshes with 5 used give -2. Callers
    // therefore test for less than 1 and not for 0.
    return {most - used, GoldForRefresh(row->UpdateConsumptions, row->UpdateScale, used, most)};
}

// The window

std::string GUI_MarketWindow::MainTitle() const {
    return Util::Text("BASE_KIND_004_NAME");
}
void GUI_MarketWindow::OnBuilt() {
    using Me = GUI_MarketWindow;
    stall.Bind(*this, {.offers = &Offers,
                       .buy = [this](const MarketOffer& offer) { Buy(offer); },
                       .onRenewed =
                           [this] {
                               // The time and the super sale change only when the stall reports
                               // its renewal; OnRenewed itself draws neither.
                               ShowTime();
                               ShowSuperSale();
                           }});
    lbl_superSaleCopy->way = RollingText::Way::LeftToItsEnd;
    lbl_superSaleCopy->speed = 100;
    Draws(&Me::ShowAll);
    Draws(&Me::ShowRefreshes, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    Every(500ms, &Me::ShowTime);
    BindControlEvent(btn_itemListRefresh, &Me::OnClickRefresh);
    ReceiveGameEvent(ID::UI_MARKET_REFRESH, &Me::OnRenewed);
    RefreshOn({ID::DATA_BASE_INFO_BUILDING}, &Me::ShowNewDay);
    ReceiveGameEvent(&Me::OnBought);
}
void GUI_MarketWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::Market});
}
void GUI_MarketWindow::ShowAll() {
    // Remembered so that a later building event with the same nextTime isn't taken for new goods.
    m_shownUntil = Market() ? Market()->nextTime : 0;
    stall.Show();
    ShowSuperSale();
    lbl_superSaleCopy->label->text = Util::Text("BASE_UI_MARKET_DETAIL_DESC_11");
}
void GUI_MarketWindow::ShowSuperSale() {
    const auto market = Market();
    const GoodsRow* const row =
        market ? COMMON_BUILDING_MARKET_INFO::Instance().GetGOODS(market->superSaleKind) : nullptr;
    // Hidden when there is no market or its super sale isn't in the table; the rest of the method
    // needs the row.
    Show(&goSuperSaleRoot.object(), row != nullptr);
    if (!row) return;
    // The slot is made up. Its category matters here, since it makes OfferOf take the discount
    // price and fill in fullPrice.
    const MarketOffer offer = OfferOf(ObjID(EnumSlotCategory::SuperSale, 0), *row);
    Util::SetIcon(goSuperSaleRoot->spr_superSaleCostType, offer.price);
    Util::SpriteTo(goSuperSaleRoot->spr_superSaleTagBG, "SPR_MARKET_SALE_BG_02");
    goSuperSaleRoot->lbl_superSaleItemName->text =
        NameOfContent(offer.goods) + " x " + std::to_string(offer.goods.Value1());
    goSuperSaleRoot->lbl_superSalePrice->text = Util::MakeAmountString(offer.fullPrice, {.fullset = true});
    goSuperSaleRoot->lbl_superSaleDiscountPrice->text = Util::MakeAmountString(offer.price.Value1(), {.fullset = true});
    const ItemSlot& slot = *goSuperSaleRoot->slot_superSaleItem;
    slot.Show(offer.goods);
    slot->BindEffect("FX_UI_MARKET_HOTSALE");
    slot->SetEffect(true);
}
void GUI_MarketWindow::ShowTime() {
    const auto market = Market();
    // nextTime is in seconds and is multiplied to milliseconds for the timer. The cast drops
    // fractions, so with 900 ms left the result is 0s and the text is already empty.
    const auto left =
        market ? std::chrono::duration_cast<std::chrono::seconds>(RealTimer::GetTimeSpanFrom(market->nextTime * 1000))
               : 0s;
    ShowText(lbl_superSaleRefreshRemainTime, left > 0s ? Util::Text("BASE_UI_MARKET_DETAIL_DESC_03") + " " +
                                                             Util::TimeSpanSecToDigitalString(left.count())
                                                       : "");
}

// Refreshing the goods

void GUI_MarketWindow::ShowRefreshes() {
    const auto [freeOnes, gold] = GetRefreshes();
    // The price and the number of free refreshes take turns: the price shows only once no free
    // refresh is left.
    Show(lbl_itemListRefreshCost, freeOnes < 1);
    ShowCost(lbl_itemListRefreshCost, gold, EnumResourcePoint::Gold);
    ShowText(lbl_itemListRefreshFree, freeOnes < 1 ? "" : Util::TextFormat("BASE_UI_MARKET_DETAIL_DESC_04", freeOnes));
}
void GUI_MarketWindow::OnClickRefresh() {
    if (stall.IsRenewing()) return;
    const auto [freeOnes, gold] = GetRefreshes();
    // Gold matters only after the free refreshes are used up, so a player without gold can still
    // use those.
    if (freeOnes < 1 && !User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, gold))
        return MessageBox::ShowGotoResourceRequirement<GUI_MarketWindow>(EnumResourcePoint::Gold);
    // The request must stay on the left of the &&. With the operands swapped, a free refresh would
    // never be sent. The purchase sound belongs only to a request that was made and costs gold.
    if (AskOnce<proto::GS_BUILDING_MARKET_REFRESH_ACK>(SendHandle::SendGS_BUILDING_MARKET_REFRESH_REQ) && freeOnes < 1)
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
}
void GUI_MarketWindow::ShowNewDay() {  // at midnight the server brings other goods by itself
    if (Market() && Market()->nextTime != m_shownUntil) OnRenewed();
}
void GUI_MarketWindow::OnRenewed() {
    // Stored before anything is renewed, so that a building event with this same nextTime doesn't
    // start a second renewal.
    m_shownUntil = Market() ? Market()->nextTime : 0;
    stall.RenewAll();
    ShowRefreshes();
}

// A purchase

void GUI_MarketWindow::Buy(const MarketOffer& offer) {
    const bool isForGems = offer.price.Category() == EnumCategory::Gem;
    // This block concerns gem prices alone and is checked first, so a blocked player isn't sent to
    // the gem popup either.
    if (isForGems && Util::BlockWasforInvasion(Util::WASBlockType::MARKET)) return;
    if (!offer.IsAffordable()) {
        if (isForGems) return void(Open<GUI_RechargeGemPopup>({.NeedResource = offer.price.Value1()}));
        // The price's KIND is cast to a resource point, so goods that don't cost gems must be
        // priced in one.
        return MessageBox::ShowGotoResourceRequirement<GUI_MarketWindow>(
            static_cast<EnumResourcePoint>(offer.price.KIND()), {}, offer.price);
    }
    // The lambda captures by reference, so it has to run before Buy returns. The slot's KIND
    // serves as the key of the request.
    AskOnceFor<proto::GS_BUILDING_MARKET_PURCHASE_ACK, proto::GS_BUILDING_MARKET_REFRESH_ACK>(
        offer.slot.KIND(), [&] { return SendHandle::SendGS_BUILDING_MARKET_PURCHASE_REQ(offer.slot); });
}
void GUI_MarketWindow::OnBought(const UI_MARKET_PURCHASE& bought) {
    stall.Renew(bought.updateItem);
}

static const Named<GUI_MarketWindow> s_named;

}  // namespace game
