/*
 * Adds a title and a running clock to the shared point shop. The clock is set anew every second
 * from the end of the event.
 */
#include "ui/shop/GUI_S1Shop.h"

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/shop/ShopRules.h"

namespace game {

void GUI_S1Shop::OnBuilt() {
    PointShop::OnBuilt();
    m_titleLabels = {lbl_Title};
    m_closeButtons = {btn_Exit};
    Draws(&GUI_S1Shop::ShowTitle);
    Every(1s, &GUI_S1Shop::ShowTime);
}
void GUI_S1Shop::ShowTitle() {
    SetCaption(Util::Text("1DOLLAR_SHOP_TITLE"));
}
void GUI_S1Shop::ShowTime() {
    // Without an event, or once no time remains, the clock isn't updated any more.
    const auto& event = Event();
    if (event && !Util::GetPackageRemainTime(Util::ConvertDateTimeToUTCSeconds(event->EndTime)).empty())
        mUi_FlipClock->Update(event->EndTime);
}

static const Named<GUI_S1Shop> s_named;

}  // namespace game
