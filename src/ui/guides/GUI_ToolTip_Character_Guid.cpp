/*
 * Shows a text beside a hero's picture if HeroIconKind leads to a known hero, otherwise in the
 * layout without one, and closes after the given time.
 */
#include "ui/guides/GUI_ToolTip_Character_Guid.h"

#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"

namespace game {

void GUI_ToolTip_Character_Guid::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_ToolTip_Character_Guid::ShowAll);
}
void GUI_ToolTip_Character_Guid::ShowAll() {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(m_param.HeroIconKind);
    Show(go_CharacterRoot, hero != nullptr);
    Show(go_SpriteRoot, hero != nullptr);
    Show(go_NotCaracterRoot, hero == nullptr);
    if (hero) Util::SpriteTo(spr_Character, hero->FullPortraitSpriteKey);
    // Both layouts get the text, as the hero alone decides which is visible.
    lbl_ChracterText->text = lbl_Text->text = m_param.Text;
    // A time of zero or less closes the window at once.
    m_param.DurationTime > 0 ? CloseAfter(m_param.DurationTime) : Close();
}

static const Named<GUI_ToolTip_Character_Guid> s_named;

}  // namespace game
