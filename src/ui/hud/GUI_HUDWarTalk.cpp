#include "ui/hud/GUI_HUDWarTalk.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

void GUI_HUDWarTalk::OnRefreshed(const Param& param, bool) {
    const PARAM* const talk = param.As<PARAM>();
    if (!talk) return;
    const bool isCustom = talk->UIType == EnumTalkUIType::OnlyText_Custom;
    const bool hasPortrait = !isCustom && Util::SpriteTo(m_sprPortrait, talk->SpriteKey);
    Show(m_ObjPortrait, hasPortrait);
    Show(m_sprTalk_Portrait, hasPortrait);
    Show(m_sprTalk_TextOnly, !isCustom && !hasPortrait);
    Show(m_sprTalk_Custom, isCustom);
    m_ObjTalkBox->localPosition.y = isCustom ? m_HeightOffset.value : 0;
    m_lblTalk->text = Util::Text(talk->Message);
}
// Twice as large from afar.
float GUI_HUDWarTalk::ScaleAt(const WorldUIScale& zoom) const {
    return zoom.scale.x * (1 + std::max(zoom.zoomRate, 0.0f));
}

static const Named<GUI_HUDWarTalk> s_named;

}  // namespace game
