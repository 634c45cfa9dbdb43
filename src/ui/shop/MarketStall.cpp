/*
 * Draws a market's offers into the slots and passes touches on to the trade callbacks. The offers
 * are fetched anew from m_trade on every draw and touch, so m_shown keeps which offer each slot
 * last drew, and a touch counts only while the two still match. Bind must come first, since
 * drawing and renewing use the window and the callbacks. A renewal runs as one routine per slot
 * that redraws the slot halfway, and its handle in m_renewing blocks touches meanwhile.
 */
#include "ui/shop/MarketStall.h"

#include <algorithm>
#include <cmath>

#include "core/Enums.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/PaymentManager.h"
#include "ui/items/ListedContent.h"
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

bool MarketOffer::IsAffordable() const {
    if (price.Category() == EnumCategory::Gem) return PaymentManager::CurCoin() >= price.Value1();
    return price.Category() == EnumCategory::Resource &&
           User::ResourcePointContainer().IsEnough(static_cast<EnumResourcePoint>(price.KIND()), price.Value1());
}
std::int64_t GoldForRefresh(List<ObjID> price, int growth, std::int64_t refreshes, std::int64_t freeOnes) {
    if (refreshes < freeOnes) return 0;
    const std::int64_t gold =
        ObjIDAnalyzer::FindValueInConsumptions(price, EnumCategory::Resource, EnumResourcePoint::Gold);
    // The first paid refresh costs the plain price, because the exponent counts only the paid ones
    // before it. With a price of 50 gold, growth 2 and one free refresh, refresh counts of 1, 2
    // and 3 give 50, 100 and 200.
    return gold * static_cast<std::int64_t>(std::pow(growth, refreshes - freeOnes));
}

void MarketStall::Bind(GUIDisplay& window, Trade trade) {
    m_window = window;
    m_trade = std::move(trade);
    for (const std::string_view id : {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_PAYMENT})
        ReceiveGameEvent(window, id, &MarketStall::ShowPrices);
    for (std::size_t place = 0; place < slot.size(); ++place) {
        Listen(window, slot[place].btn_buy, [this, place] {
            if (const auto offer = Touched(place)) Buy(*offer);
        });
        slot[place].itemSlot->wrapper->SLOT().BindButtonEvent(
            {window, [this, place] {
                 if (const auto offer = Touched(place))
                     Util::OpenToolTip(offer->goods, slot[place].itemSlot.object(), {.positionOffset = {0, 40}});
             }});
    }
}
std::optional<MarketOffer> MarketStall::Touched(std::size_t place) {
    const auto offers = m_trade.offers();
    if (m_renewing[place] || place >= offers.size() || offers[place].goods.IsEmpty()) return std::nullopt;
    if (offers[place].slot != m_shown[place]) {  // the market has got new goods, which the player hasn't seen yet
        // Redrawing all slots instead of returning the offer keeps the player from paying for
        // goods he never saw; the next touch then works on the new offer.
        Show();
        return std::nullopt;
    }
    return offers[place];
}

void MarketStall::Buy(const MarketOffer& offer) const {
    if (offer.price.Category() != EnumCategory::Gem) return m_trade.buy(offer);
    Open<GUI_PurchaseConfirmationPopup>({.content = offer.goods,
                                         .name = NameOfContent(offer.goods),
                                         .price = offer.price,
                                         .buy = [this, window = m_window, offer] {
                                             // The player may answer after the window has closed,
                                             // so the copied window reference is checked before
                                             // the purchase goes on. The offer is a copy too and
                                             // stays the one that was confirmed.
                                             if (window && window->IsOpened()) m_trade.buy(offer);
                                         }});
}

void MarketStall::Show() {
    // This draw replaces any renewal under way, so its routines are stopped first; otherwise they
    // would draw the slots again and call onRenewed afterwards.
    m_renewingAll.stop();
    for (RoutineHandle& renewing : m_renewing) renewing.stop();
    for (std::size_t place = 0; place < slot.size(); ++place) ShowSlot(place);
}
void MarketStall::ShowSlot(std::size_t place) {
    const auto offers = m_trade.offers();
    // A place past the end of the list gets an empty offer, which hides its slot: with four
    // offers, places 4 and 5 stay hidden.
    const MarketOffer offer = place < offers.size() ? offers[place] : MarketOffer();
    const Slot& at = slot[place];
    m_shown[place] = offer.slot;
    game::Show(&slot.objectAt(place), !offer.goods.IsEmpty());
    if (offer.goods.IsEmpty()) return;
    const auto sale = offer.slot.Category<EnumSlotCategory>();
    at.lbl_itemDetail->text = NameOfContent(offer.goods);
    GUI_ItemSlot& tile = at.itemSlot->wrapper->SLOT();
    tile.Make(offer.goods);
    tile.SetEffect(false);
    if (sale == EnumSlotCategory::Sale) tile.BindEffect("FX_UI_MARKET_SALE");
    if (sale == EnumSlotCategory::SuperSale) tile.BindEffect("FX_UI_MARKET_HOTSALE");
    tile.SetEffect(sale == EnumSlotCategory::Sale || sale == EnumSlotCategory::SuperSale);
    ShowPrice(at, offer);
}
void MarketStall::ShowPrices() {  // what the player can pay has changed
    const auto offers = m_trade.offers();
    for (std::size_t place = 0; place < std::min(offers.size(), slot.size()); ++place) {
        // A slot whose offer has changed still shows the old goods, for instance in the first
        // second of a renewal, so the new price mustn't appear beside them.
        const bool isSeen = !offers[place].goods.IsEmpty() && offers[place].slot == m_shown[place];
        if (isSeen) ShowPrice(slot[place], offers[place]);
    }
}
void MarketStall::ShowPrice(const Slot& at, const MarketOffer& offer) const {
    const bool isLowered = offer.fullPrice > 0;
    const bool isHot = offer.slot.Category<EnumSlotCategory>() == EnumSlotCategory::SuperSale;
    game::Show(at.obj_fixedPriceInfo, !isLowered);
    game::Show(at.obj_discountInfo, isLowered);
    game::Show(at.spr_discountBG, isLowered);
    at.lbl_discountRate->text = Util::Text(isHot ? "COMMON_UI_TXT_HOT_SALE" : "COMMON_UI_TXT_SALE");
    Util::LabelColorTo(at.lbl_discountRate, FONT_COLOR::WHITE_1);
    Util::SpriteTo(at.spr_discountBG, isHot ? "SPR_MARKET_SALE_BG_02" : "SPR_MARKET_SALE_BG_01");
    at.lbl_discountInfo_discountvalue->text = Util::MakeAmountString(offer.fullPrice, {.fullset = true});
    ShowCost(isLowered ? at.lbl_discountInfo_value : at.lbl_fixedPriceInfo_value, offer.price.Value1(),
             offer.IsAffordable());
    Util::SetIcon(isLowered ? at.spr_discountIcon : at.spr_fixedIcon, offer.price);
}

// Renewing the goods

void MarketStall::Renew(const ObjID& bought) {
    const auto offers = m_trade.offers();
    // An offer that isn't found gives offers.size() as its place, so the check below catches it
    // along with places beyond the slots.
    const auto place = static_cast<std::size_t>(std::ranges::find(offers, bought, &MarketOffer::slot) - offers.begin());
    if (place >= std::min(offers.size(), slot.size())) return;
    m_renewing[place].stop();
    m_renewing[place] = m_window->run(Renew(place));
}
void MarketStall::RenewAll() {
    m_renewingAll.stop();
    m_renewingAll = m_window->run(RenewEach());
}
bool MarketStall::IsRenewing(const SceneObject* button) const {
    for (std::size_t place = 0; place < slot.size(); ++place) {
        const auto buttons = slot.objectAt(place).getAll<UIButtonBase>();
        const auto isIt = [&](const UIButtonBase* each) { return &each->object() == button; };
        if (m_renewing[place] && std::ranges::any_of(buttons, isIt)) return true;
    }
    return false;
}
Routine MarketStall::RenewEach() {
    for (std::size_t place = 0; place < slot.size(); ++place) {
        slot[place].itemSlot->wrapper->SLOT().SetEffect(false);
        m_renewing[place].stop();
        m_renewing[place] = m_window->run(Renew(place));
    }
    co_await seconds(1);
    // By now the slots' own routines have waited the same second and draw the new goods, so
    // onRenewed comes as they change. The second wait keeps m_renewingAll set until the slots are
    // done.
    if (m_trade.onRenewed) m_trade.onRenewed();
    co_await seconds(1);
}
Routine MarketStall::Renew(std::size_t place) {
    AnimatorExtension::Play(slot[place].fx_ui_marketwindow, "fx_ui_marketwindow", true);
    co_await seconds(1);
    // The goods change halfway through the two seconds. The offers are read only now, so the new
    // ones must have arrived by then.
    ShowSlot(place);
    co_await seconds(1);
}

}  // namespace game
