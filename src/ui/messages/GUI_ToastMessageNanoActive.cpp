/*
 * Shows a hero's sprite with a text and closes after `m_keepAliveSec`, or earlier if OnLoop finds
 * the machine gun view open.
 */
#include "ui/messages/GUI_ToastMessageNanoActive.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {

void GUI_ToastMessageNanoActive::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_ToastMessageNanoActive::ShowAll);
}
void GUI_ToastMessageNanoActive::ShowAll() {
    Util::SpriteTo(spr_Hero, m_param.spriteKey);
    lbl_contentText->text = Util::Text(m_param.strContent);
    CloseAfter(m_keepAliveSec);
}
void GUI_ToastMessageNanoActive::OnLoop() {
    // Checked on each loop, because the view can open while the message is already showing.
    if (MachineGunViewManager::IsOpened()) Close();
}

static const Named<GUI_ToastMessageNanoActive> s_named;

}  // namespace game
