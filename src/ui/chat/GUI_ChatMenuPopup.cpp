/*
 * Runs the caller's copy or translate action and then closes itself; both buttons share one
 * handler, told apart by the bound flag.
 */
#include "ui/chat/GUI_ChatMenuPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_ChatMenuPopup::OnBuilt() {
    TakeParam(m_param);
    BindControlEvent(btn_Translate, &GUI_ChatMenuPopup::OnClick, false);
    BindControlEvent(btn_Copy, &GUI_ChatMenuPopup::OnClick, true);
    m_closeButtons = {btn_Mail};
}
void GUI_ChatMenuPopup::OnClick(bool isCopy) {
    isCopy ? m_param.copy() : m_param.translate();
    Close();
}

static const Named<GUI_ChatMenuPopup> s_named;

}  // namespace game
