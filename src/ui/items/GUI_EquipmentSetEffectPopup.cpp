/*
 * Fills the popup from a single pair of SetGroup and Tier, which gives both the title and the
 * listed options, so that the two can't describe different sets.
 */
#include "ui/items/GUI_EquipmentSetEffectPopup.h"

#include "engine/Named.h"
#include "model/items/EquipmentNames.h"
#include "ui/items/EquipmentOptions.h"

namespace game {

void GUI_EquipmentSetEffectPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_EquipmentSetEffectPopup::ShowAll);
    m_closeButtons = {m_btnOK};
}
void GUI_EquipmentSetEffectPopup::ShowAll() {
    m_lblTitle->text = Util::GetEquipmentSetBuffName(m_param.SetGroup, m_param.Tier);
    ShowOptions(*m_SheetSetOption, SetOptions(m_param.SetGroup, m_param.Tier));
}

static const Named<GUI_EquipmentSetEffectPopup> s_named;

}  // namespace game
