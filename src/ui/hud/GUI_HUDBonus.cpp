#include "ui/hud/GUI_HUDBonus.h"

#include "data/shown/LocalizedSprite.h"
#include "engine/Named.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_HUDBonus::OnRefreshed(const Param& param, bool) {
    const auto* const bonus = param.As<PARAM>();
    const std::uint32_t type = bonus ? bonus->spriteObjType : None;
    Show(spr_Bonus_X, type == Times);
    Show(spr_Bonus_per, type == Percent);
    Sprite* const sprite = type == Times ? spr_Bonus_X.get() : type == Percent ? spr_Bonus_per.get() : nullptr;
    if (!sprite || !Util::SpriteTo(sprite, bonus->spriteKey)) Close();
}

static const Named<GUI_HUDBonus> s_named;

}  // namespace game
