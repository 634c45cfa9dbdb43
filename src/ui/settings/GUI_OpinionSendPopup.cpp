/*
 * Collects a title and a text, checks their lengths and sends them to the server. Each edit runs
 * ShowAll, which updates the counter and the send button. The popup then ends through CloseWith,
 * either when the answer reaches OnSent or when the player agrees to lose what he wrote.
 */
#include "ui/settings/GUI_OpinionSendPopup.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "engine/Text.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/UnsentText.h"

namespace game {

void GUI_OpinionSendPopup::OnBuilt() {
    using Me = GUI_OpinionSendPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    BindControlEvent(*inputTitle, inputTitle->onChange, &Me::ShowAll);
    BindControlEvent(*inputContent, inputContent->onChange, &Me::ShowAll);
    BindControlEvent(btnSend, &Me::OnClickSend);
    ReceiveAnswer(&Me::OnSent);
}
void GUI_OpinionSendPopup::Begin() {
    inputTitle->characterLimit = COMMON_CONST_INFO::OPTION_USER_OPINION_TITLE_MAX;
    inputContent->characterLimit = COMMON_CONST_INFO::OPTION_USER_OPINION_CONTENT_MAX;
    inputTitle->value = "";
    inputContent->value = "";
}

static bool IsWithin(const std::string& text, int most) {
    // With a limit of 20, lengths from 1 to 20 pass. cmp_less_equal compares by value even if only
    // one of the two numbers is signed.
    return !text.empty() && std::cmp_less_equal(engine::units(text), most);
}
bool GUI_OpinionSendPopup::CanSend() const {
    return IsWithin(inputTitle->value, COMMON_CONST_INFO::OPTION_USER_OPINION_TITLE_MAX) &&
           IsWithin(inputContent->value, COMMON_CONST_INFO::OPTION_USER_OPINION_CONTENT_MAX);
}
void GUI_OpinionSendPopup::ShowAll() {
    // Counts in the same units as IsWithin, so that the counter and the send button agree on the
    // limit.
    lblTextLength->text =
        *Format("{0}/{1}", engine::units(*inputContent->value), COMMON_CONST_INFO::OPTION_USER_OPINION_CONTENT_MAX);
    SetUsable(btnSend, CanSend());
}

void GUI_OpinionSendPopup::OnClickSend() {
    if (CanSend())
        AskOnce<proto::GS_USER_OPINION_ACK>(SendHandle::SendGS_USER_OPINION_REQ, *inputTitle->value,
                                            *inputContent->value);
}
void GUI_OpinionSendPopup::OnSent(const proto::GS_USER_OPINION_ACK&) {
    MessageBox::Show(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_POPUP_OPINION_SEND_DESC_07"), {},
                     {Util::Text("UI_COMMON_CONFIRM_CHECK")});
    CloseWith(m_param.onOK);
}
bool GUI_OpinionSendPopup::ConfirmToClose(const Button*) {
    AskToLose(*this, [this] { CloseWith(m_param.onCancel); });
    // Keeps the popup open while the question is asked; the callback above closes it later.
    return false;
}
void GUI_OpinionSendPopup::CloseWith(const Callable<void()>& then) {
    // Closes first, so that a popup opened by the callback comes after this one has been closed.
    Close();
    then();
}

static const Named<GUI_OpinionSendPopup> s_named;

}  // namespace game
