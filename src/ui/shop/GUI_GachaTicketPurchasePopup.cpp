/*
 * Offers tickets for a draw at several prices, one offer per slot, and sends the purchase once the
 * player confirms. OffersOf reads the price table for both drawing and tapping, so a slot's index
 * means the same offer in both. A tap passes the checks for server, table data and balance before
 * the question appears. Only a clear yes reaches Buy.
 */
#include "ui/shop/GUI_GachaTicketPurchasePopup.h"

#include "data/shown/BuffText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_GACHA.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Events.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_RechargeGemPopup.h"

namespace game {

using Offer = COMMON_GACHA_INFO::tagTICKETPRICE;

// Only as many offers as there are slots.
static std::vector<const Offer*> OffersOf(std::int64_t gachaKind) {
    // Offers are taken in table order: with 3 slots and 5 offers, the first 3 are shown. The
    // pointers are used only during one call, and each caller asks for them again.
    std::vector<const Offer*> offers;
    for (const Offer& offer : COMMON_GACHA_INFO::Instance().GetTICKETPRICE(gachaKind)) {
        if (offers.size() < GUI_GachaTicketPurchasePopup::MAX_SLOT_CNT) offers.push_back(&offer);
    }
    return offers;
}
// The amount of the first product stands for the whole offer; further products aren't counted. An
// offer without products gives 0, and OnClick_Purchase refuses it.
static std::int64_t TicketsOf(const Offer& offer) {
    return offer.Product.empty() ? 0 : offer.Product.front().Value1();
}

void GUI_GachaTicketPurchasePopup::OnBuilt() {
    using Me = GUI_GachaTicketPurchasePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    for (int i = 0; i < MAX_SLOT_CNT; ++i) {
        // The index is bound with the button, so a single handler serves all slots.
        BindControlEvent(m_purchaseSlots[static_cast<std::size_t>(i)].btn_purchase, &Me::OnClick_Purchase, i);
    }
}

static void ShowOffer(const GUI_GachaTicketPurchasePopup::PurchaseSlot& slot, const Offer& offer) {
    const auto* const ticket = CLIENT_ITEM_INFO::Instance().GetTABLE(offer.GoodsKind);
    for (const auto& icon : slot.spr_ticketIcons) {
        // Without a row for the ticket the icons stay as they are, and the texts are still filled.
        if (ticket) Util::SpriteTo(icon, ticket->SpritePortraitKey);
    }
    slot.lbl_amount->text = Util::TextFormat("COMMON_BUFF_DISPLAY_AMOUNT", TicketsOf(offer));
    slot.lbl_price->text = std::to_string(offer.Cost);
    slot.lbl_disCount->text = std::to_string(offer.FixedCost);
    slot.lbl_sale->text = Util::PercentToBuffString(offer.DiscountRate, eBuffString::INVERSE);
    // The price before the discount and the sale mark appear only with a discount. With Cost 900,
    // FixedCost 1000 and a rate other than 0, both prices are visible; with a rate of 0 only 900
    // is.
    Show(slot.lbl_disCount, offer.DiscountRate != 0);
    Show(slot.go_sale, offer.DiscountRate != 0);
}
void GUI_GachaTicketPurchasePopup::ShowAll() {
    const auto* const draw = COMMON_GACHA_INFO::Instance().GetTABLE(m_param.gachaKind);
    m_lblTitle->text = draw ? Util::Text(draw->TicketPurchaseName) : "";
    const std::vector<const Offer*> offers = OffersOf(m_param.gachaKind);
    for (std::size_t i = 0; i < m_purchaseSlots.size(); ++i) {
        // Slots beyond the last offer are hidden. The same test guards the access to offers[i] in
        // the next line.
        m_purchaseSlots.objectAt(i).setActive(i < offers.size());
        if (i < offers.size()) ShowOffer(m_purchaseSlots[i], *offers[i]);
    }
}

void GUI_GachaTicketPurchasePopup::OnClick_Purchase(int slot) {
    if (RuntimeData::IsInAwayServer()) {
        return void(ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS")));
    }
    const std::vector<const Offer*> offers = OffersOf(m_param.gachaKind);
    const auto* const draw = COMMON_GACHA_INFO::Instance().GetTABLE(m_param.gachaKind);
    // The offers were read anew for this tap, so the index is checked against the present list
    // before it is used.
    if (!draw || slot >= static_cast<int>(offers.size())) return;
    const Offer& offer = *offers[static_cast<std::size_t>(slot)];
    // The recharge popup gets the full cost, not the missing part: with 300 coins and a cost of
    // 500 it receives 500.
    if (PaymentManager::CurCoin() < offer.Cost) return void(Open<GUI_RechargeGemPopup>({.NeedResource = offer.Cost}));
    const ItemRow* const ticket = COMMON_ITEM_INFO::Instance().GetTABLE(offer.GoodsKind);
    if (!ticket || offer.Product.empty()) return;
    const std::string question =
        Util::Text(draw->TicketPurchaseDesc).empty()
            ? ""
            : Util::TextFormat(draw->TicketPurchaseDesc, offer.Cost, Util::Text(ticket->Name), TicketsOf(offer));
    // The answer comes after this method has returned, so the product's kind is captured by value
    // and not the reference to the offer. A yes that has touchSpace set doesn't buy.
    const auto buy = [this, product = offer.ProductKIND](const MessageBox::Feedback& answer) {
        if (answer.Yes() && !answer.touchSpace) Buy(product);
    };
    MessageBox::Show(Util::Text("COMMON_HERO_CAMP_GEM_LEVELUP01"), question, {*this, buy},
                     {Util::Text("COMMON_UI_BUTTON_ITEM_USE")});
}
// The request names the draw and the product but carries no price or ticket count.
void GUI_GachaTicketPurchasePopup::Buy(std::int64_t product) {
    AskOnce<proto::GS_GACHA_TICKET_PURCHASE_ACK>(SendHandle::SendGS_GACHA_TICKET_PURCHASE_REQ, m_param.gachaKind,
                                                 product);
}

static const Named<GUI_GachaTicketPurchasePopup> s_named;

}  // namespace game
