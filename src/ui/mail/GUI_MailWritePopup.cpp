/*
 * Takes a mail from typing to sending, either to one player or, with toGuild set, to the guild. A
 * click on send passes through OnClickSend, which checks the guild's rules and lets Judge look at
 * the text, and then Send, which checks the receiver and asks the server; the answer closes the
 * popup through OnSent. m_param is more than the opening parameter: a user picked in the search
 * popup overwrites its userID and userName, and Send relies on that pair.
 */
#include "ui/mail/GUI_MailWritePopup.h"

#include "core/Enums.h"
#include "core/text/Text.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/typed/PlayerText.h"
#include "engine/Named.h"
#include "model/guild/GuildRules.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"
#include "requests/Guild.h"
#include "requests/Mail.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"
#include "ui/messages/UnsentText.h"
#include "ui/player/GUI_UserSearchPopup.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

void GUI_MailWritePopup::OnBuilt() {
    using Me = GUI_MailWritePopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_enter, &Me::OnClickSearch);
    BindControlEvent(btn_send, &Me::OnClickSend);
    BindControlEvent(*input_info, input_info->onChange, &Me::OnTyped);
    // Which of the two answers comes depends on the request that Send chose by toGuild.
    ReceiveAnswer(&Me::OnSent<proto::GS_MAIL_INDIVIDUAL_SEND_ACK>);
    ReceiveAnswer(&Me::OnSent<proto::GS_GUILD_MAIL_SEND_ACK>);
}
void GUI_MailWritePopup::Begin() {
    input_info->value = "";
    // The field starts with the name that belongs to m_param.userID, so a popup opened for a known
    // receiver passes the check in Send without a search.
    input_userName->value = m_param.userName;
}
void GUI_MailWritePopup::ShowAll() {
    input_info->characterLimit = COMMON_CONST_INFO::MESSAGE_MAX;
    Util::TextTo(input_userName, "CHAT_UI_CONTENTS_NO_SUBSTANCE");
    Util::TextTo(input_info, "MAIL_UI_ENTER_THE_MESSAGE");
    Show(goInputUserName, !m_param.toGuild);
    Show(lbl_constName, m_param.toGuild);
    Util::TextTo(lbl_constName, "MAIL_UI_WRITE_MESSAGE_GUILD_MEMBER_ALL");
    Util::LabelColorTo(lbl_constName, FONT_COLOR::GREEN_1);
    // Drawing runs the same step as typing, so the send button fits the present text even before
    // the first key.
    OnTyped();
}
void GUI_MailWritePopup::OnClosed(bool) {
    input_userName->setSelected(false);
    input_info->setSelected(false);
}
bool GUI_MailWritePopup::ConfirmToClose(const Button* pressed) {
    // MayLose is reached only once the base class has agreed to close.
    return PopupDisplay::ConfirmToClose(pressed) && MayLose(*input_info, *this);
}
void GUI_MailWritePopup::OnTyped() {
    // The marked copy belongs to the text as it was last refused, so it goes as soon as the text
    // changes.
    Show(lbl_changedMessage, false);
    SetUsable(btn_send, !input_info->value->empty());
}

void GUI_MailWritePopup::OnClickSearch() {
    Open<GUI_UserSearchPopup>({.userName = input_userName->value, .onChosen = {this, &GUI_MailWritePopup::OnChosen}});
}
void GUI_MailWritePopup::OnChosen(const FoundUser& user) {
    // ID and name change together, since Send accepts the ID only while the field still shows this
    // name.
    m_param.userID = user.id;
    m_param.userName = user.name;
    input_userName->value = user.name;
}

namespace {
struct Verdict {
    EnumMessageFailedReason reason{};
    std::string marked;  // the message, with its forbidden parts in red
};
}  // namespace
static Verdict Judge(const std::string& message) {
    using enum EnumMessageFailedReason;
    // Length counts UTF-16 units, not bytes: an emoji above U+FFFF counts as 2.
    const auto length = static_cast<int>(ToUtf16(message).size());
    if (length < COMMON_CONST_INFO::MESSAGE_MIN || length > COMMON_CONST_INFO::MESSAGE_MAX) {
        return {SEND_MESSAGE_LENGTH, message};
    }
    const auto signs = Util::ChangeColor_BannedCharacter(message);
    // Words are looked for in the text already marked for signs, so a message with both keeps both
    // marks, and the word becomes the reason.
    if (const auto words = Util::ChangeColor_BannedWord(signs.value_or(message)))
        return {SEND_MESSAGE_BANNED_WORD, *words};
    // Verdict() holds the enum's zero value, which OnClickSend has to find equal to SUCCESS.
    return signs ? Verdict{SEND_MESSAGE_SPECIAL_CHAR, *signs} : Verdict();
}
void GUI_MailWritePopup::OnClickSend() {
    const std::string message = input_info->value;
    if (message.empty()) return;
    const auto refusal = m_param.toGuild ? GuildManager::CanSendMail() : GuildManager::FailedReason::NONE;
    if (refusal != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(refusal);
    const Verdict verdict = Judge(message);
    if (verdict.reason != EnumMessageFailedReason::SUCCESS) {
        lbl_changedMessage->text = verdict.marked;
        Show(lbl_changedMessage, true);
        return Util::ShowFailedMessage(verdict.reason, !m_param.toGuild);
    }
    Send(message);
}
// The popup stays open until the server has the mail: the server may refuse it, or the connection may break.
void GUI_MailWritePopup::Send(const std::string& message) {
    if (m_param.toGuild)
        return void(AskOnce<proto::GS_GUILD_MAIL_SEND_ACK>(SendHandle::SendGS_GUILD_MAIL_SEND_REQ, message));
    // With "Ann" chosen and the field then edited to "Anna", the ID would still be Ann's, so the
    // mail is held back.
    const bool isChosen = m_param.userID != 0 && *input_userName->value == m_param.userName;
    // A typed name counts only after a search.
    if (!isChosen) return void(ToastMessage::ShowFirst(Util::Text("E_USER_NAME_NOT_FOUND")));
    AskOnce<proto::GS_MAIL_INDIVIDUAL_SEND_ACK>(SendHandle::SendGS_MAIL_INDIVIDUAL_SEND_REQ, m_param.userID, message);
}

static const Named<GUI_MailWritePopup> s_named;

}  // namespace game
