/*
 * Fills a popup with one greeting card, taking the texts and the character from the card's row and
 * the picture from the item that the row names.
 */
#include "ui/items/GUI_SpecialItemPopup.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/COMMON_GRITTINGS_CARD.h"
#include "engine/Named.h"

namespace game {

void GUI_SpecialItemPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_SpecialItemPopup::ShowCard);
    // Replaces the whole list, so this button is the only one left in it.
    m_closeButtons = {m_btn_Cofrm};
}
void GUI_SpecialItemPopup::ShowCard() {
    const auto* const card = COMMON_GRITTINGS_CARD::Instance().GetTABLE(m_param.KIND);
    const auto* const item = card ? CLIENT_ITEM_INFO::Instance().GetTABLE(card->DisplayItemKind) : nullptr;
    // If either row is missing, nothing is drawn and the popup stays open.
    if (!item) return;
    Util::SpriteTo(m_Sprite_Caracter, card->CaracterSpriteKey);
    Util::SpriteTo(m_Sprite_Item, item->SpritePortraitKey);
    m_ItemName->text = Util::Text(card->TitleTextKey);
    m_ItemDec->text = Util::Text(card->DescTextKey);
}

static const Named<GUI_SpecialItemPopup> s_named;

}  // namespace game
