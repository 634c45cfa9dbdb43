/*
 * Adds a title, a title menu bar and a countdown to PointShop, which runs the rest of the shop.
 * The opening, building and closing steps here each hand over to PointShop's version.
 */
#include "ui/shop/GUI_WeeklyShop.h"

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/shop/ShopRules.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"

namespace game {

std::string GUI_WeeklyShop::MainTitle() const {
    return Util::Text("UI_WEEKLIY_SHOP_TITLE");
}
void GUI_WeeklyShop::OnBuilt() {
    PointShop::OnBuilt();
    Every(1s, &GUI_WeeklyShop::ShowTime);
}
void GUI_WeeklyShop::OnOpened(const Param& param) {
    auto* const bar = Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::S1SHOP});
    if (bar) bar->SetAnimatorForEffect(false);
    PointShop::OnOpened(param);
}
void GUI_WeeklyShop::OnClosed(bool forced) {
    // GUI_ShopWindow uses the same value for its current tab.
    PaymentManager::Instance().m_ShopTabKind = -1;
    if (auto* const bar = GuiScene()->GetDisplay<GUI_WindowTitleMenuBar>()) {
        bar->SetLabelCumulative_amount(0);
        // Takes back what OnOpened switched off, since the bar may outlive this window.
        bar->SetAnimatorForEffect(true);
    }
    PointShop::OnClosed(forced);
}
void GUI_WeeklyShop::ShowTime() {
    const auto& event = Event();
    // Without an event the label is emptied, so no old time stays on view.
    ShowText(lbl_Time, event ? Util::GetPackageRemainTime(Util::ConvertDateTimeToUTCSeconds(event->EndTime)) : "");
}

static const Named<GUI_WeeklyShop> s_named;

}  // namespace game
