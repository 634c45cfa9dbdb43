/*
 * Fills in one fixed localized text on opening, then schedules its own closing after
 * m_keepAliveSec, 2 by default.
 */
#include "ui/shop/GUI_ShopToastMessageGadget.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_ShopToastMessageGadget::OnOpened(const Param&) {
    m_contentText->text = Util::Text("BASE_UI_MARKET_DETAIL_DESC_14");
    CloseAfter(m_keepAliveSec);
}

static const Named<GUI_ShopToastMessageGadget> s_named;

}  // namespace game
