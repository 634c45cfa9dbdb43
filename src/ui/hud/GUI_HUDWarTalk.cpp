/*
 * Shows a line of speech in one of three bubble shapes: with a portrait, text only or custom.
 * ShowAll shows exactly one of them.
 */
#include "ui/hud/GUI_HUDWarTalk.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

void GUI_HUDWarTalk::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDWarTalk::ShowAll);
}
void GUI_HUDWarTalk::ShowAll() {
    const bool isCustom = m_param.UIType == EnumTalkUIType::OnlyText_Custom;
    // A custom bubble does not try the portrait at all. For the others, a sprite that cannot be
    // set leads to the text-only shape.
    const bool hasPortrait = !isCustom && Util::SpriteTo(m_sprPortrait, m_param.SpriteKey);
    Show(m_ObjPortrait, hasPortrait);
    Show(m_sprTalk_Portrait, hasPortrait);
    Show(m_sprTalk_TextOnly, !isCustom && !hasPortrait);
    Show(m_sprTalk_Custom, isCustom);
    m_ObjTalkBox->localPosition.y = isCustom ? m_HeightOffset.value : 0;
    m_lblTalk->text = Util::Text(m_param.Message);
}
// Grows to twice its size as the camera moves away.
float GUI_HUDWarTalk::ScaleAt(const WorldUIScale& zoom) const {
    // A zoom rate of 0.5 gives 1.5 times the scale; negative rates count as 0.
    return zoom.scale.x * (1 + std::max(zoom.zoomRate, 0.0f));
}

static const Named<GUI_HUDWarTalk> s_named;

}  // namespace game
