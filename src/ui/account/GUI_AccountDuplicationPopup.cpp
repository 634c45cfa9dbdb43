/*
 * Lets the player settle which of two accounts goes on with a login, by showing the commanders and
 * asking before either choice is carried out. Staying asks the platform to merge the login, while
 * switching logs out of the platform. Both requests end in FollowPlatform, which logs the game out
 * on success and otherwise only writes to the log.
 */
#include "ui/account/GUI_AccountDuplicationPopup.h"

#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/User.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"

namespace game {
using Corvane::Auth;

void GUI_AccountDuplicationPopup::OnBuilt() {
    using Me = GUI_AccountDuplicationPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(Btn_Link[0], &Me::OnClickStay);
    BindControlEvent(Btn_Link[1], &Me::OnClickOther);
}

void GUI_AccountDuplicationPopup::Commander::Show(const LinkAccount& commander) const {
    Label_Name->text = Util::MakeNameTagText("", commander.guildName, commander.userName);
    Label_Server->text = Util::TextFormat("COMMON_SERVER_NAME", commander.serverId);
    Util::SetPortraitRound(Sprite_Port, Custom_Portraits, commander.portraitIndex);
}
void GUI_AccountDuplicationPopup::ShowAll() {
    const CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    CommanderInfoObj[0].Show(manager.LinkCurrent);
    // Without another commander the second group is hidden and left unfilled, because
    // m_param.other holds nothing to read.
    CommanderInfoObj.objectAt(1).setActive(m_param.other.has_value());
    if (m_param.other) CommanderInfoObj[1].Show(*m_param.other);
    Label_Info->text = Util::TextFormat("COMMON_ERROR_ACCOUNT_CORVANE_OVERLAP_ALREADY_DESC", manager.LinkAccountID);
}

// Takes a plain function pointer, so the answer can't reach into a window that has closed in the
// meantime.
static void AskFor(std::string_view question, void (*yes)()) {
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::Text(question),
                     [yes](const MessageBox::Feedback& answer) {
                         // A Yes that comes with touchSpace set doesn't count as consent.
                         if (answer.Yes() && !answer.touchSpace) yes();
                     },
                     {Util::Text("UI_COMMON_CONFIRM_CHECK"), Util::Text("UI_COMMON_CONFIRM_CANCEL")});
}
// Logs the game out once the platform has carried out the choice, whatever is open by then.
static void FollowPlatform(const Corvane::Result& result) {
    QDebug::LogForce("the platform's answer to the choice of an account: {0}", result.Success);
    if (result.Success) CorvaneLoginManager::ClientLogOut();
}
void GUI_AccountDuplicationPopup::OnClickStay() {
    AskFor("COMMON_ERROR_ACCOUNT_CORVANE_OVERLAP_NOW_CONNECT", [] {
        // The user is looked up at the answer, not at the click, and without one no request goes
        // out.
        const auto user = Corvane::User::LocalUser();
        if (user) Auth::RequestMergeAccount(std::to_string(user->UserKey), &FollowPlatform);
    });
}
void GUI_AccountDuplicationPopup::OnClickOther() {
    if (!m_param.other) return;  // the other account has no commander
    AskFor("COMMON_ERROR_ACCOUNT_CORVANE_OVERLAP_ALREADY_CONNECT", [] { Auth::Logout(&FollowPlatform); });
}

static const Named<GUI_AccountDuplicationPopup> s_named;

}  // namespace game
