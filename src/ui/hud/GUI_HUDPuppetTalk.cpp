/*
 * Shows a message in a text box or beside a hero's picture, as UIType says. ShowAll switches and
 * scales the chosen group, and fits only the text box to its message.
 */
#include "ui/hud/GUI_HUDPuppetTalk.h"

#include <cmath>

#include "data/shown/LocalizedSprite.h"
#include "engine/Named.h"
#include "ui/hud/ProductIcon.h"

namespace game {

static constexpr int kWidestTalk = 320;

void GUI_HUDPuppetTalk::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDPuppetTalk::ShowAll);
}
void GUI_HUDPuppetTalk::ShowAll() {
    const bool isNormal = m_param.UIType == ShowType::Normal;
    Show(m_GoTalk, isNormal);
    Show(m_GoSpriteTalk, !isNormal);
    tf_Panel->localPosition = m_param.isOffset && isNormal ? Vec3(56, -30, 0) : Vec3(0);
    (isNormal ? m_GoTalk : m_GoSpriteTalk)->localScale = Vec3(m_param.Size);
    if (!isNormal) {
        m_lbl_SpriteTalk->text = m_param.Message;
        Util::SpriteTo(m_sprite_SpriteTalk, ProductIcon(EnumCategory::Hero, m_param.HeroKIND));
        return;
    }
    Show(m_spriteBG, m_param.isBigBG);
    Show(m_spriteBG_small, !m_param.isBigBG);
    // Widen before measuring, or a box shrunk to an earlier short line would wrap the new one. A
    // printed width of 120.3 is rounded up to 121 so that the text still fits.
    m_lblTalk->width = kWidestTalk;  // long lines wrap at this width, the box shrinks to short ones
    m_lblTalk->text = m_param.Message;
    m_lblTalk->width = std::min(static_cast<int>(std::ceil(m_lblTalk->printedSize().x)), kWidestTalk);
}

static const Named<GUI_HUDPuppetTalk> s_named;

}  // namespace game
