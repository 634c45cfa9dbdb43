/*
 * Fills three tabs about one guild from m_param, which is built from a GS_GUILD_BASE_INFO_ACK. The
 * first tab needs nothing more, while members and allies are requested when their tab is chosen
 * and its sheet is still empty. Members come back as a packet, allies as a game event, and either
 * can concern another guild, so the handlers compare ids with the guild on show. Tapping an ally
 * asks for that guild's record, and GoToGuild then shows it in this same window, with the current
 * m_param as the way back.
 */
#include "ui/guild/GUI_GuildInfoWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/AlliedGuilds.h"
#include "ui/guild/GUI_GuildJoinPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/alliances/GuildAllianceManager.h"

namespace game {

GUI_GuildInfoWindow::PARAM::PARAM(const proto::INFO_GUILD_BASE& record) : guild(record) {
    for (const auto& name : record.RankNames()) {
        rankNames[static_cast<EnumGuildMemberRank>(name.Rank())] = Taken<std::string>(name.Name());
    }
    // Roles that nobody holds have user id 0. They are left out, since they would all share one
    // key in the map.
    for (const auto& role : record.GuildRoles()) {
        if (role.UserID() != 0) roles[role.UserID()] = ObjID::GetKIND(role.RoleID());
    }
}
void GoToGuild(const proto::GS_GUILD_BASE_INFO_ACK& answer, GUIDisplay& asker, const Param& wayBack) {
    // Without a guild in the answer, the asking window stays open and the history is untouched.
    if (!answer.GuildInfo()) return;
    const bool isFromGuild = asker.classInfo().name == DisplayID<GUI_GuildInfoWindow>();  // from one guild to the next
    // Windows receive the answer from the top down. If one above has just opened the guild, this one goes below it in
    // the history.
    const auto* const guild = asker.GuiScene()->GetDisplay<GUI_GuildInfoWindow>();
    if (!isFromGuild && guild && guild->IsOpened() && guild->OpenStamp() > asker.OpenStamp()) {
        HistoryManager::Instance().PushBelow(asker.classInfo().name, wayBack);
    } else {
        HistoryManager::Instance().Push_History(asker.classInfo().name, wayBack, isFromGuild);
    }
    Open<GUI_GuildInfoWindow>(Param(GUI_GuildInfoWindow::PARAM(*answer.GuildInfo())));
    if (!isFromGuild) asker.Close();  // last, so that the title bar of both windows stays
}

std::string GUI_GuildInfoWindow::MainTitle() const {
    return Util::MakeNameTagText("", m_param.guild.GuildNick, m_param.guild.GuildName);
}

void GUI_GuildInfoWindow::OnBuilt() {
    using Me = GUI_GuildInfoWindow;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForPage);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_NEW_SET, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
    tabs.Bind(this, &Me::OnTab);
    BindControlEvent(btn_Join, &Me::OnClickJoin);
    BindControlEvent(btn_Chat, &Me::OnClickChat);
    BindControlEvent(btn_Alliance, &Me::OnClickAlliance);
    BindControlEvent(btn_InviteToAlliance, &Me::OnClickInviteToAlliance);
    BindSheetEvent(members.sheet, eSheetEvent::ItemClicked, &Me::OnMember);
    BindSheetEvent(sheetAlliance, eSheetEvent::ItemClicked, &Me::OnAllied);
    ReceivePacket(&Me::OnMembers);
    ReceivePacket(&Me::OnGuildInfo);
    ReceiveGameEvent(&Me::OnAlliance);
    ReceiveGameEvent(&Me::OnJoined);
}
void GUI_GuildInfoWindow::OnRefreshed(const Param&, bool opening) {  // may be called for another guild
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .justRefresh = !opening, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
}
void GUI_GuildInfoWindow::ShowAll() {
    const GuildBaseInfoObj& shown = m_param.guild;
    guild->Show(shown);
    lbl_Desc->text = Util::AsWritten(shown.GuildDesc);
    lbl_Master->text = Util::MakeTextNameTagOnly(shown.MasterName);
    Util::TextFormatTo(lbl_JoinLevel, "GUILD_UI_JOIN_REQUIREMENT_LV", shown.JoinLevel);
    Util::TextFormatTo(lbl_JoinPower, "GUILD_UI_JOIN_REQUIREMENT_AP", shown.JoinPower);
    Show(btn_Join, !MyGuild::Exists());
    // The invitation needs three things: the player is master of his guild,
    // IsAlliance_EndRankMember does not hold for it, and the guild on show is not his own.
    Show(btn_InviteToAlliance,
         GuildManager::IsGuildMaster() && !Util::IsAlliance_EndRankMember() && shown.MyObjID != MyGuild::GuildID());
}
// Empties both sheets, because AskForPage requests only what is missing: leftover rows would pass
// for those of the new guild. Clearing m_next makes OnGuildInfo ignore a late answer to a tap made
// in the previous guild.
void GUI_GuildInfoWindow::Begin() {
    members.sheet->ClearAllItems();
    sheetAlliance->ClearAllItems();
    m_next = {};
    tabs.Select(0);
}

// Runs on each change of tab too, so a page that already has rows costs no further request. A
// guild without allies leaves its sheet empty and is asked about again on the next visit. The
// first tab is absent here because ShowAll fills it from m_param.
void GUI_GuildInfoWindow::AskForPage() {
    const ObjID& shown = m_param.guild.MyObjID;
    if (tabs.Selected() == 1 && members.sheet->Empty()) {
        AskOnce<proto::GS_GUILD_MEMBER_ACK>(SendHandle::SendGS_GUILD_MEMBER_REQ, shown);
    } else if (tabs.Selected() == 2 && sheetAlliance->Empty()) {
        // The rows are not read from this answer but from the search list event that OnAlliance
        // receives.
        AskOnce<proto::GS_ALLIANCE_SEARCH_ACK>(SendHandle::SendGS_ALLIANCE_SEARCH_REQ, "", 0, shown.Value1());
    }
}
void GUI_GuildInfoWindow::OnMembers(const proto::GS_GUILD_MEMBER_ACK& answer) {
    // The player may have moved on to another guild before the answer came, and its members must
    // not appear there.
    if (ObjID(answer.GuildID()) != m_param.guild.MyObjID) return;
    std::vector<Ptr<const GuildMemberObj>> all;
    for (const auto& record : answer.GuildMemberInfo()) {
        // These objects are made for this list alone. GuildMemberContainer only supplies the id
        // here, and the window does not add them to it.
        const auto member = std::make_shared<GuildMemberObj>(GuildMemberContainer::ExportObjID(record));
        member->SetData(record);
        all.push_back(member);
    }
    // A rank that the guild has not renamed is missing from the map and gets the default name.
    const auto rankName = [this](EnumGuildMemberRank rank) {
        const auto own = m_param.rankNames.find(rank);
        return own == m_param.rankNames.end() ? Util::GetDefaultGuildRankName(static_cast<int>(rank))
                                              : Util::AsWritten(own->second);
    };
    const auto roleOf = [this](std::uint64_t userID) {
        const auto role = m_param.roles.find(userID);
        // Kind 0 stands for a member without a role.
        return role == m_param.roles.end() ? 0 : role->second;
    };
    members.Show(std::move(all), rankName, {.of = roleOf});
}
void GUI_GuildInfoWindow::OnMember(GuildMemberRow& member) {
    Util::OpenCommanderDetailInfo(static_cast<std::int64_t>(member.userID));
}
void GUI_GuildInfoWindow::OnClickChat() {
    const GuildBaseInfoObj& shown = m_param.guild;
    Raise(UI_OPEN_CHATPOPUP_PERSONAL{shown.MasterID.Value1(), shown.MasterName});
}

// The alliance

void GUI_GuildInfoWindow::OnAlliance(const DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST& found) {
    const std::vector<GuildData>& around = found.CashData.AllianceList;  // neighbours on the map of alliances
    const auto shown = std::ranges::find(around, m_param.guild.MyObjID, &GuildData::GuildID);
    std::vector<GuildBaseInfoObj::AllianceData> allies;
    for (const GuildData& guild : around) {
        // Alliance id 0 means no alliance, so two guilds with 0 are not allies. If the shown guild
        // has id 7, the guilds around it with 7 are listed, except itself. The test against end()
        // must stay first, as `shown` is read after it. The next line reads `shown` only once
        // isAllied is true, so it relies on that order as well.
        const bool isAllied = shown != around.end() && shown->AllianceID != 0 && guild.AllianceID == shown->AllianceID;
        if (!isAllied || guild.GuildID == shown->GuildID) continue;
        allies.push_back({guild.GuildID, guild.NickName, guild.Nationality, guild.Mark});
    }
    sheetAlliance->SetItems<AlliedGuildBlock>(std::move(allies));
}
void GUI_GuildInfoWindow::OnAllied(GuildBaseInfoObj::AllianceData& guild) {
    if (guild.GuildID == MyGuild::GuildID()) return void(ToastMessage::Show(Util::Text("E_GUILD_ALREADY_HAVE")));
    // Kept before asking, because OnGuildInfo recognizes its answer by this id. A second tap on
    // another ally replaces it, and the answer to the first is then ignored.
    m_next = guild.GuildID;
    AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, guild.GuildID);
}
void GUI_GuildInfoWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    const bool isIt = !m_next.IsEmpty() && answer.GuildInfo() && ObjID(answer.GuildInfo()->GuildID()) == m_next;
    if (isIt) GoToGuild(answer, *this, m_param);  // otherwise another window has asked
}
void GUI_GuildInfoWindow::OnClickAlliance() {
    // A player without a guild gets m_param as the way back, so that this guild can be shown again
    // when he returns.
    if (!MyGuild::Exists()) return LeaveFor("GUI_GuildAllianceWindow", m_param);
    GuiScene()->OpenDisplay("GUI_GuildAllianceWindow");
    HistoryManager::Instance().Push_History("GUI_GuildWindow", {});  // for a member, the back button leads there
    Close();
}
void GUI_GuildInfoWindow::OnClickInviteToAlliance() {
    // The guild's id is handed over with the question, so InviteToAlliance does not have to look
    // at m_param, which may hold another guild by then.
    Ask(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::TextFormat("GUILD_UI_GUILD_GROUP_DESC_5", m_param.guild.GuildNick),
        &GUI_GuildInfoWindow::InviteToAlliance, m_param.guild.MyObjID);
}
void GUI_GuildInfoWindow::InviteToAlliance(ObjID guild) {
    Util::Send_Alliance_Apply_Send_To_Child(guild);
}

// Joining

void GUI_GuildInfoWindow::OnClickJoin() {
    constexpr proto::Error kTakesNobody{18034};  // the error that the server would answer
    const GuildBaseInfoObj& shown = m_param.guild;
    // The guild's refusal comes first, then the obstacles on the player's side, and only then the
    // way of joining. Free guilds are joined by a request at once, while those that confirm their
    // members open a popup with the guild's id. A join type beyond these three does nothing.
    if (shown.JoinType == EnumGuildJoinType::Disabled) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_GUILD_JOIN_ACK, kTakesNobody);
    } else if (const auto reason = GuildManager::CanJoinGuild(); reason != GuildManager::FailedReason::NONE) {
        GuildManager::ShowFailedMessage(reason);
    } else if (shown.JoinType == EnumGuildJoinType::Free) {
        AskOnce<proto::GS_GUILD_JOIN_ACK>(SendHandle::SendGS_GUILD_JOIN_REQ, shown.MyObjID);
    } else if (shown.JoinType == EnumGuildJoinType::Confirm) {
        Open<GUI_GuildJoinPopup>({.guildID = shown.MyObjID});
    }
}
void GUI_GuildInfoWindow::OnJoined(const DATA_BASE_INFO_GUILD_NEW_SET& joined) {
    if (joined.GuildID != m_param.guild.MyObjID) return;  // another guild has accepted the player
    GuildAllianceManager::Clear();
    // Emptied before the guild window opens, so that the back button does not lead to windows from
    // the time before he joined.
    HistoryManager::Instance().ClearUIStack();
    GuiScene()->OpenDisplay("GUI_GuildWindow");  // which then congratulates the player
    Close();
}

static const Named<GUI_GuildInfoWindow> s_named;

}  // namespace game
