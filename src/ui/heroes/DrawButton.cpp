/*
 * Works out what a hero draw costs and whether the player can pay, and shows both on a button. The
 * price and the ticket's kind come from one ObjID in the draw's table row, which TicketOf fetches
 * for Price, Tickets and Show alike.
 */
#include "ui/heroes/DrawButton.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"

namespace game {

Draw Draw::Of(std::int64_t kind, std::size_t button) {
    return {kind, button == 0 ? 1 : COMMON_GACHA_INFO::CONST_PLURAL_GACHA_COUNT};
}
static ObjID TicketOf(const Draw& draw) {
    const auto* const row = COMMON_GACHA_INFO::Instance().GetTABLE(draw.kind);
    return row ? row->Consumption : ObjID();
}
std::int64_t Draw::Price() const {
    // Value1 is the price of a single draw: at 2 tickets each, 10 draws cost 20.
    return TicketOf(*this).Value1() * count;
}
std::int64_t Draw::Tickets() const {
    // The ID is rebuilt from the ticket's kind alone, because the one in the table also carries
    // the price.
    return User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, TicketOf(*this).KIND()));
}

void DrawButton::Show(const Draw& draw) const {
    const auto* const ticket = CLIENT_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(TicketOf(draw).KIND()));
    // Without a ticket row the button keeps its former icon and text.
    if (!ticket) return;
    Util::SpriteTo(sprIcon, ticket->SpritePortraitKey);
    const std::string held = std::to_string(draw.Tickets());
    // With 3 tickets and a price of 10 it reads 3/10, with only the 3 in red.
    lblConsum->text = (draw.CanPay() ? held : Util::MakeLabelColorBBCodeText(held, FONT_COLOR::RED_1)) + "/" +
                      std::to_string(draw.Price());
}

}  // namespace game
