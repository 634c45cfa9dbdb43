/*
 * Shows one of two sprites by the parameter's type and gives it the image that the key names. For
 * another type, or if the image can't be set, the plate closes.
 */
#include "ui/hud/GUI_HUDBonus.h"

#include "data/shown/LocalizedSprite.h"
#include "engine/Named.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_HUDBonus::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDBonus::ShowAll);
}
void GUI_HUDBonus::ShowAll() {
    const std::uint32_t type = m_param.spriteObjType;
    Show(spr_Bonus_X, type == Times);
    Show(spr_Bonus_per, type == Percent);
    Sprite* const sprite = type == Times ? spr_Bonus_X.get() : type == Percent ? spr_Bonus_per.get() : nullptr;
    if (!sprite || !Util::SpriteTo(sprite, m_param.spriteKey)) Close();
}

static const Named<GUI_HUDBonus> s_named;

}  // namespace game
