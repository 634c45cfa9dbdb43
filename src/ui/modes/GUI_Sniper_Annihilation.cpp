/*
 * Shows the icon for the fallen target's level and plays one animation on opening, whose callback
 * closes the window.
 */
#include "ui/modes/GUI_Sniper_Annihilation.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "engine/Named.h"

namespace game {

void GUI_Sniper_Annihilation::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_Sniper_Annihilation::ShowIcon);
}
void GUI_Sniper_Annihilation::ShowIcon() {
    const auto& table = COMMON_SNIPERMODE::Instance();
    const auto* const level = table.GetDEFAULT(table.ConvertToMonsterLv(m_param.KIND));
    // Without a row for this level, the icon keeps the sprite it already has.
    if (level) Util::SpriteTo(m_spr_Icon, level->SpriteIcon);
}
void GUI_Sniper_Annihilation::OnOpened(const Param&) {
    AnimatorExtension::Play(m_Animator, "fx_ui_sniper_annihilation", false, {*this, [this](bool) { Close(); }});
}

static const Named<GUI_Sniper_Annihilation> s_named;

}  // namespace game
