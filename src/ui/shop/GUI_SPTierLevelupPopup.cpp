/*
 * Writes the tier number from its parameter into the label; the OK button is set as its close
 * button.
 */
#include "ui/shop/GUI_SPTierLevelupPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_SPTierLevelupPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_SPTierLevelupPopup::ShowTier);
    m_closeButtons = {m_btnOK};
}
void GUI_SPTierLevelupPopup::ShowTier() {
    m_lblTier->text = std::to_string(m_param.Tier);
}

static const Named<GUI_SPTierLevelupPopup> s_named;

}  // namespace game
