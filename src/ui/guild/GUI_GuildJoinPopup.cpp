/*
 * Sends a written message with the guild's ID as an application. CheckMessage alone decides
 * whether the button can be used, at drawing and when the text changes; OnClickSend relies on that
 * and tests nothing again. Once the server confirms, OnSent closes the guild's window along with
 * the popup.
 */
#include "ui/guild/GUI_GuildJoinPopup.h"

#include "core/text/Text.h"
#include "engine/Named.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/alliances/GuildAllianceManager.h"

namespace game {

void GUI_GuildJoinPopup::OnBuilt() {
    using Me = GUI_GuildJoinPopup;
    TakeParam(m_param);
    Draws(&Me::CheckMessage);
    BindControlEvent(ipt_Message, &Me::CheckMessage);
    BindControlEvent(btn_Send, &Me::OnClickSend);
    ReceiveAnswer(&Me::OnSent);
    CloseOn({ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN});  // another guild may have accepted the player
}
void GUI_GuildJoinPopup::OnOpened(const Param&) {
    ipt_Message->value = "";
}

void GUI_GuildJoinPopup::CheckMessage() {
    constexpr std::size_t kLongest = 20;
    const std::string& message = ipt_Message->value;
    const bool isMarkup = message.find_first_of("<>{}") != message.npos;
    // The length is counted in UTF-16 units, not bytes: 20 Korean syllables take 60 bytes in UTF-8
    // and pass, while 11 emoji of two units each make 22 and do not.
    SetUsable(btn_Send,
              !message.empty() && ToUtf16(message).size() <= kLongest && !isMarkup && !m_param.guildID.IsEmpty());
}
void GUI_GuildJoinPopup::OnClickSend() {
    AskOnce<proto::GS_GUILD_APPLY_ACK>(SendHandle::SendGS_GUILD_APPLY_REQ, m_param.guildID, *ipt_Message->value);
}
void GUI_GuildJoinPopup::OnSent(const proto::GS_GUILD_APPLY_ACK&) {
    GuildAllianceManager::Clear();
    HistoryManager::Instance().ClearUIStack();
    GuiScene()->CloseDisplay("GUI_GuildInfoWindow");
    Close();
}

static const Named<GUI_GuildJoinPopup> s_named;

}  // namespace game
