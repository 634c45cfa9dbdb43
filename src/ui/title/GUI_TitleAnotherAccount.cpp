/*
 * Hands the player's choice to the login manager, a guest login from one button and the login by
 * its own UI from the other, and closes the window right after the request in both cases.
 */
#include "ui/title/GUI_TitleAnotherAccount.h"

#include "engine/Named.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginCommands.h"

namespace game {

void GUI_TitleAnotherAccount::OnBuilt() {
    using Me = GUI_TitleAnotherAccount;
    BindControlEvent(Btn_Login, &Me::OnLogin);
    BindControlEvent(Btn_ChangeLogin, &Me::OnChangeLogin);
}
void GUI_TitleAnotherAccount::OnLogin() {
    CorvaneLoginManager::Execute<Corvane_Login>(Corvane::Auth::GUEST);
    Close();
}
void GUI_TitleAnotherAccount::OnChangeLogin() {
    CorvaneLoginManager::Execute<Corvane_LoginByUI>();
    Close();
}

static const Named<GUI_TitleAnotherAccount> s_named;

}  // namespace game
