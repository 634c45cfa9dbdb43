/*
 * Shows a research's title, card and present effect, read from the laboratory's data at each draw.
 */
#include "ui/base/GUI_TacticsLaboratoryCompletePopup.h"

#include "engine/Named.h"

namespace game {

void GUI_TacticsLaboratoryCompletePopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_TacticsLaboratoryCompletePopup::ShowAll);
}
void GUI_TacticsLaboratoryCompletePopup::ShowAll() {
    const LabTechs techs;
    _Label_Title->text = m_param.title;
    card.Show(techs, m_param.kind);
    // A research without a known level is shown with the effect of level 0.
    _Label_TechValue->text = TechEffect(techs, m_param.kind, techs.LevelOf(m_param.kind).value_or(0));
}

static const Named<GUI_TacticsLaboratoryCompletePopup> s_named;

}  // namespace game
