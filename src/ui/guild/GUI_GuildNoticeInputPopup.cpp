/*
 * Collects the text of a notice and two switches, has GuildManager check the text, and sends it
 * with the switches in one request. A refused text stays in the input, with its marked copy shown
 * beside the failure message until the input changes. The popup closes when the server's answer
 * arrives, not when the button is pressed.
 */
#include "ui/guild/GUI_GuildNoticeInputPopup.h"

#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildRules.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/messages/UnsentText.h"

namespace game {

void GUI_GuildNoticeInputPopup::OnBuilt() {
    using Me = GUI_GuildNoticeInputPopup;
    BindControlEvent(*input_Notice, input_Notice->onChange, &Me::OnTyped);
    BindControlEvent(btn_Write, &Me::OnClickWrite);
    ReceiveAnswer(&Me::OnWritten);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildNoticeInputPopup::OnOpened(const Param&) {
    input_Notice->characterLimit = COMMON_CONST_INFO::GUILD_NOTICE_STR_MAX;
    input_Notice->value = "";
    tgl_Mail->value = false;
    tgl_Main->value = false;
    // Removes marked text left by an earlier opening, without relying on the assignment above to
    // raise onChange.
    OnTyped();
}
bool GUI_GuildNoticeInputPopup::ConfirmToClose(const Button* pressed) {
    // The base class decides first; if it refuses, the player isn't asked about losing the text.
    return PopupDisplay::ConfirmToClose(pressed) && MayLose(*input_Notice, *this);
}
void GUI_GuildNoticeInputPopup::OnTyped() {
    ShowText(lbl_Marked, "");
}
void GUI_GuildNoticeInputPopup::OnClickWrite() {
    const std::string text = input_Notice->value;
    // One check yields both the reason for the message and the marked text for the label, so the
    // two belong to the same input.
    const auto [reason, marked] = GuildManager::CanSetTextGuildNotice(text);
    if (reason != GuildManager::FailedReason::NONE) {
        ShowText(lbl_Marked, marked);
        return GuildManager::ShowFailedMessage(reason);
    }
    AskOnce<proto::GS_GUILD_NOTICE_CREATE_ACK>(SendHandle::SendGS_GUILD_NOTICE_CREATE_REQ, text, *tgl_Mail->value,
                                               *tgl_Main->value);
}
void GUI_GuildNoticeInputPopup::OnWritten(const proto::GS_GUILD_NOTICE_CREATE_ACK&) {
    Close();
}

static const Named<GUI_GuildNoticeInputPopup> s_named;

}  // namespace game
