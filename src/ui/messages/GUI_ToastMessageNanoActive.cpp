#include "ui/messages/GUI_ToastMessageNanoActive.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/MachineGunViewManager.h"

namespace game {

void GUI_ToastMessageNanoActive::OnRefreshed(const Param& param, bool opening) {
    const PARAM* shown = param.As<PARAM>();
    if (!shown) return opening ? Close() : void();
    Util::SpriteTo(spr_Hero, shown->spriteKey);
    lbl_contentText->text = Util::Text(shown->strContent);
    m_endTime = frame().time + m_keepAliveSec;
}
void GUI_ToastMessageNanoActive::OnLoop() {
    if (frame().time > m_endTime || MachineGunViewManager::IsOpened()) Close();
}

static const Named<GUI_ToastMessageNanoActive> s_named;

}  // namespace game
