/*
 * Fills a sheet of guilds from one of two requests, chosen by whether a search word is set, and
 * marks those the player has applied to. The guilds and the applications come in separate answers,
 * in either order. Both meet in m_applied: ShowGuilds reads it while it builds rows, and
 * OnApplications replaces it and corrects the rows already there. A tap on a row asks for that
 * guild's details, and their answer leads on to the guild.
 */
#include "ui/guild/GUI_GuildListWindow.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

static constexpr std::string_view kAllianceWindow = "GUI_GuildAllianceWindow";

std::string GUI_GuildListWindow::MainTitle() const {
    return Util::Text("COMMON_UI_GUILD_JOIN_NOTICE_TITLE");
}

void GUI_GuildListWindow::OnBuilt() {
    using Me = GUI_GuildListWindow;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForGuilds);
    BindControlEvent(btn_Search, &Me::OnClickSearch);
    BindControlEvent(btn_Alliance, &Me::OnClickAlliance);
    BindSheetEvent(sheetGuilds, eSheetEvent::ItemClicked, &Me::OnGuild);
    ReceivePacket(&Me::OnListed);
    ReceivePacket(&Me::OnFound);
    ReceivePacket(&Me::OnApplications);
    ReceivePacket(&Me::OnGuildInfo);
    CloseOn({ID::UI_GUILD_CREATE});
}
void GUI_GuildListWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
}
void GUI_GuildListWindow::Begin() {
    // Needed for a fresh start: AskForGuilds does nothing while the sheet still has rows.
    sheetGuilds->ClearAllItems();
    ipt_Search->value = m_param.searchWord;
}

void GUI_GuildListWindow::AskForGuilds() {
    constexpr int kFirstPage = 1, kCount = 10;
    // Rows that are already there are kept, and neither the guilds nor the applications are asked
    // for again.
    if (!sheetGuilds->Empty()) return;
    if (m_param.searchWord.empty()) {
        AskOnce<proto::GS_GUILD_LIST_ACK>(SendHandle::SendGS_GUILD_LIST_REQ, kFirstPage, kCount, true);
    } else {
        AskOnce<proto::GS_GUILD_LIST_SEARCH_ACK>(SendHandle::SendGS_GUILD_LIST_SEARCH_REQ, m_param.searchWord);
    }
    AskOnce<proto::GS_GUILD_APPLY_INFO_BY_USER_ACK>(SendHandle::SendGS_GUILD_APPLY_INFO_BY_USER_REQ, User::ObjID());
}
void GUI_GuildListWindow::OnClickSearch() {
    // Stored before the check for an empty word. Searching for nothing thus leaves the rows alone
    // but forgets the old word, and the next AskForGuilds on an empty sheet asks for the offered
    // guilds instead.
    m_param.searchWord = ipt_Search->value;  // kept for when the player comes back
    if (m_param.searchWord.empty()) return;
    // Emptied at once, so that the old guilds are not taken for results while the answer is on its
    // way.
    sheetGuilds->ClearAllItems();
    AskOnce<proto::GS_GUILD_LIST_SEARCH_ACK>(SendHandle::SendGS_GUILD_LIST_SEARCH_REQ, m_param.searchWord);
}

void GUI_GuildListWindow::OnListed(const proto::GS_GUILD_LIST_ACK& answer) {
    ShowGuilds(answer.Guilds());
}
void GUI_GuildListWindow::OnFound(const proto::GS_GUILD_LIST_SEARCH_ACK& answer) {
    ShowGuilds(answer.GuildList());
}
// Both kinds of answer end here. The player's own guild is left out, so ten records that include
// it give nine rows. If the applications have not come yet, m_applied is empty or old, and
// OnApplications sets the marks right later.
void GUI_GuildListWindow::ShowGuilds(const proto::List<proto::INFO_GUILD_LIST>& guilds) {
    std::vector<ItemData> rows;
    for (const proto::INFO_GUILD_LIST& record : guilds) {
        const GuildBaseInfoObj guild(record);
        if (guild.MyObjID != User::Instance().GuildID) rows.push_back({guild, m_applied.contains(guild.MyObjID)});
    }
    sheetGuilds->SetItems<Block>(std::move(rows));
    sheetGuilds->SetViewPositionToItemAt(0);
}
void GUI_GuildListWindow::OnApplications(const proto::GS_GUILD_APPLY_INFO_BY_USER_ACK& answer) {
    // The answer replaces the set instead of adding to it, so applications that no longer stand
    // lose their mark. An answer without applications leaves the set empty and clears every mark.
    m_applied.clear();
    if (const auto* const applications = answer.GuildApply()) {
        for (const ObjID& guild : Taken<std::vector<ObjID>>(applications->GuildID())) m_applied.insert(guild);
    }
    // These pointers lead to the sheet's own rows, so the marks change in place and the list need
    // not be rebuilt. The rows in view must then be updated, or they would go on showing the old
    // marks.
    for (ItemData* const item : sheetGuilds->GetAllItemDatas<ItemData>()) {
        item->hasApplied = m_applied.contains(item->guild.MyObjID);
    }
    sheetGuilds->UpdateItemsInViewport();
}

void GUI_GuildListWindow::OnGuild(ItemData& item) {
    if (item.guild.MyObjID == User::Instance().GuildID) {  // the guild has accepted the player meanwhile
        ToastMessage::Show(Util::Text("E_GUILD_ALREADY_HAVE"));
    } else {
        AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, item.guild.MyObjID);
    }
}
void GUI_GuildListWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    GoToGuild(answer, *this, m_param);
}

void GUI_GuildListWindow::OnClickAlliance() {
    // If the player came from the alliance window, this goes back to it instead of opening it
    // anew, so that switching between the two does not pile up history.
    if (HistoryManager::Instance().CheckPreviousWindow(kAllianceWindow)) return OnGoBackFromTitleMenu();
    LeaveFor(kAllianceWindow, m_param);
}

void GUI_GuildListWindow::Block::OnUpdatedBlock(const ItemData& item) {
    guild->Show(item.guild);
    Show(go_Applied, item.hasApplied);
}

static const Named<GUI_GuildListWindow> s_named;

}  // namespace game
