/*
 * Shows a general text at first, and after a touch on one of three buttons the text for that
 * category of units. A single effect object marks the touched button and moves along with the
 * choice.
 */
#include "ui/troops/GUI_UnitInfoPopup.h"

#include "core/scene/TransformExtensionMethods.h"
#include "engine/Named.h"
#include "ui/controls/UIEffect.h"

namespace game {

void GUI_UnitInfoPopup::OnBuilt() {
    using Me = GUI_UnitInfoPopup;
    Draws(&Me::ShowAll);
    BindControlEvent(btn_Soldier, &Me::OnClickUnits, EnumCategory::Soldier);
    BindControlEvent(btn_Vehicle, &Me::OnClickUnits, EnumCategory::Vehicle);
    BindControlEvent(btn_Aircraft, &Me::OnClickUnits, EnumCategory::Aircraft);
}
void GUI_UnitInfoPopup::ShowAll() {
    lbl_Desc->text = Util::Text("COMMON_SYSTEM_BATTLE_INFO_MESSAGE_01");
}

void GUI_UnitInfoPopup::OnClickUnits(EnumCategory units) {
    const auto tell = [&](UIButtonEx& button, std::string_view textKey) {
        lbl_Desc->text = Util::Text(textKey);
        // Made at the first touch and reused afterwards. If it can't be made, the text has still
        // changed and the next touch tries again.
        if (!m_effect) m_effect = Util::UIEffectTo("FX_UI_POINT", &button.object());
        if (!m_effect) return;
        m_effect->setParent(&button.object());
        // Otherwise the effect could keep an offset or scale from its former parent.
        LocalResetTransform(*m_effect);
    };
    if (units == EnumCategory::Soldier) return tell(*btn_Soldier, "COMMON_SYSTEM_BATTLE_INFO_MESSAGE_02");
    if (units == EnumCategory::Aircraft) return tell(*btn_Aircraft, "COMMON_SYSTEM_BATTLE_INFO_MESSAGE_03");
    // Vehicles are also the fallback for any other category.
    tell(*btn_Vehicle, "COMMON_SYSTEM_BATTLE_INFO_MESSAGE_04");
}

static const Named<GUI_UnitInfoPopup> s_named;

}  // namespace game
