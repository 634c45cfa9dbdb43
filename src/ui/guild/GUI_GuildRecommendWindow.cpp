/*
 * Shows the recommended guild held by MyGuild and clears that recommendation on closing only if
 * the player has responded to it. ShowAll resets m_isAnswered, the close button or the arriving
 * guild info sets it, and OnClosed reads it. The flag must therefore be set before Close is
 * called.
 */
#include "ui/guild/GUI_GuildRecommendWindow.h"

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "engine/Named.h"
#include "model/CheatManager.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildManager.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_GuildRecommendWindow::OnBuilt() {
    using Me = GUI_GuildRecommendWindow;
    Draws(&Me::ShowAll, {ID::UI_GUILD_RECOMMEND_POPUP});
    BindControlEvent(btn_View, &Me::OnClickView);
    BindControlEvent(btn_Close, &Me::OnClickClose);
    ReceiveAnswer(&Me::OnGuildInfo);
    CloseOn({ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN});
}
void GUI_GuildRecommendWindow::OnOpened(const Param&) {
    m_enableCloseToTouchSpace = CheatManager::IsOnOffTouched;
}
void GUI_GuildRecommendWindow::ShowAll() {
    m_isAnswered = false;
    const auto& [recommended, text] = MyGuild::Instance().Recommended;
    // With no recommendation left, the window closes with the flag still false, so OnClosed clears
    // nothing.
    if (!recommended) return Close();
    guild->Show(*recommended);
    lbl_Recommend->text = Util::Text(CLIENT_GUILD_INFO::Instance().GetRecommendTextKey(text));
}
void GUI_GuildRecommendWindow::OnClosed(bool) {
    // The exchange also resets the flag, so one response clears the recommendation once.
    if (std::exchange(m_isAnswered, false)) GuildManager::ClearRecommendGuild(true);
}

void GUI_GuildRecommendWindow::OnClickClose() {
    m_isAnswered = true;
    Close();
}
void GUI_GuildRecommendWindow::OnClickView() {
    const auto& recommended = MyGuild::Instance().Recommended.Guild;
    // The recommendation may be gone since the window was drawn.
    if (!recommended) return;
    AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, recommended->MyObjID);
}
void GUI_GuildRecommendWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    m_isAnswered = true;
    // An answer without a guild opens no window but still counts as a response.
    if (answer.GuildInfo()) Open<GUI_GuildInfoWindow>(Param(GUI_GuildInfoWindow::PARAM(*answer.GuildInfo())));
    Close();
}

static const Named<GUI_GuildRecommendWindow> s_named;

}  // namespace game
