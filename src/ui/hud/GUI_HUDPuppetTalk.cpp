#include "ui/hud/GUI_HUDPuppetTalk.h"

#include <cmath>

#include "data/shown/LocalizedSprite.h"
#include "engine/Named.h"
#include "ui/hud/ProductIcon.h"

namespace game {

static constexpr int kWidestTalk = 320;

void GUI_HUDPuppetTalk::OnRefreshed(const Param& param, bool) {
    const PARAM* const talk = param.As<PARAM>();
    if (!talk) return;
    const bool isNormal = talk->UIType == ShowType::Normal;
    Show(m_GoTalk, isNormal);
    Show(m_GoSpriteTalk, !isNormal);
    tf_Panel->localPosition = talk->isOffset && isNormal ? Vec3(56, -30, 0) : Vec3(0);
    (isNormal ? m_GoTalk : m_GoSpriteTalk)->localScale = Vec3(talk->Size);
    if (!isNormal) {
        m_lbl_SpriteTalk->text = talk->Message;
        Util::SpriteTo(m_sprite_SpriteTalk, ProductIcon(EnumCategory::Hero, talk->HeroKIND));
        return;
    }
    Show(m_spriteBG, talk->isBigBG);
    Show(m_spriteBG_small, !talk->isBigBG);
    m_lblTalk->width = kWidestTalk;  // long lines wrap there, the box hugs short ones
    m_lblTalk->text = talk->Message;
    m_lblTalk->width = std::min(static_cast<int>(std::ceil(m_lblTalk->printedSize().x)), kWidestTalk);
}

static const Named<GUI_HUDPuppetTalk> s_named;

}  // namespace game
