/*
 * Leads either to the popup for writing an opinion, which replaces this one, or to customer
 * service, which leaves it open.
 */
#include "ui/settings/GUI_OpinionPopup.h"

#include "engine/Named.h"
#include "platform/login/CorvaneLoginManager.h"
#include "ui/settings/GUI_OpinionSendPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_OpinionPopup::OnBuilt() {
    BindControlEvent(btnEnter, &GUI_OpinionPopup::OnClickEnter);
    BindControlEvent(btnContactOneByOne, &GUI_OpinionPopup::OnClickContactOneByOne);
}
void GUI_OpinionPopup::OnClickEnter() {
    // The callback captures nothing, because this popup closes right away and may be gone when the
    // player cancels.
    Open<GUI_OpinionSendPopup>({.onCancel = [] { game::Open<GUI_OpinionPopup>(); }});
    Close();
}
void GUI_OpinionPopup::OnClickContactOneByOne() {
    CorvaneLoginManager::OpenCSView();
}

static const Named<GUI_OpinionPopup> s_named;

}  // namespace game
