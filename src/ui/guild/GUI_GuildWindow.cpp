/*
 * Drives the main window of the player's guild: four tabs, the buttons that lead on from them, and
 * the requests to leave or dismiss the guild. Entries is the table behind most buttons: OnBuilt
 * binds each row by its index, OnClickEntry checks and follows it, and ShowWays sets its
 * visibility and its count of news. The other Show methods draw MyGuild's data and are tied in
 * OnBuilt to the IDs that make them run again. The open tab is kept in m_param, which goes along
 * through LeaveFor, and m_seesEvents stays set while the events tab is open.
 */
#include "ui/guild/GUI_GuildWindow.h"

#include <variant>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/field/CityRewardContainer.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/GuildClientNudgeContainer.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildLand.h"
#include "model/guild/GuildManager.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildRoleContainer.h"
#include "model/guild/MyGuild.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/AlliedGuilds.h"
#include "ui/guild/GUI_GuildCelebratePopup.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildPreferencesWindow.h"
#include "ui/guild/GUI_GuildRoleAssignPopup.h"
#include "ui/mail/GUI_MailWritePopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/system/GUIScene.h"

namespace game {

using GuildManager::FailedReason;
// The buttons, and where they lead

struct GUI_GuildWindow::Entry {
    // A pointer to a member, so the one static table serves whatever window object it is applied
    // to with this->*.
    BoundGroup<Way> GUI_GuildWindow::*way;
    Selector page;
    std::variant<std::string_view, void (GUI_GuildWindow::*)()> go;  // the window to open, or the function to call
    EnumGuildContents contents{};  // the button is shown only while these are available
    std::int64_t (*count)() = nullptr;
    FailedReason (*check)() = nullptr;  // tells why the player can't go there now
};

// Bakes the rank into the function, because Entry::check is a plain pointer to a function without
// arguments.
template <EnumGuildMemberRank rank>
static FailedReason NeedsRank() {
    return GuildManager::VerifyMyRank(rank);
}
static FailedReason IsAtHome() {
    return RuntimeData::IsInAwayServer() ? FailedReason::INVALID_SERVER_TYPE_INVASION : FailedReason::NONE;
}
static FailedReason CanSeeFestival() {  // also when it is over, as rewards are left to claim
    const auto reason = GuildManager::CanActiveFestival();
    return reason == FailedReason::FESTIVAL_NOT_PROCESSING ? FailedReason::NONE : reason;
}
static FailedReason CanSeeInvaders() {
    const auto reason = GuildManager::IsDimmedInvaderDefenseUI();
    // The reverse of CanSeeFestival: this one reason stops the player and any other lets him in,
    // so the window can be opened even while its UI counts as dimmed.
    return reason == FailedReason::INVADER_EVENT_INVALID_DATA ? reason : FailedReason::NONE;
}
static std::int64_t CountFestival() {
    return GuildManager::GetNewMarkCount_Festival() + User::GuildFestivalPointRewardContainer().GetNewMarkCount();
}
static std::int64_t CountBuildings() {
    return GuildManager::GetNewMarkCount_ConstructingUpgrading() + GuildManager::GetNewMarkCount_GemMineHarvest();
}
static std::int64_t CountCities() {
    return User::CityRewardContainer().GetNewMarkCount_CItyDailyReward(false);
}

std::span<const GUI_GuildWindow::Entry> GUI_GuildWindow::Entries() {
    using Me = GUI_GuildWindow;
    using enum Selector;
    using enum EnumGuildContents;
    using enum EnumGuildMemberRank;
    using namespace GuildManager;
    // Built once, on the first call. Rows can change places without other changes, since OnBuilt
    // binds by position and OnClickEntry looks up by the same position. A new row needs its Way
    // member in the header. Fields left out at the end keep their defaults, so such a row has no
    // count and no check.
    static const Entry kEntries[] = {
        {&Me::btn_Notice, GuildInfo, "GUI_GuildNoticeListPopup", Notice},
        {&Me::btn_Building, GuildInfo, "GUI_GuildBuildingWindow", Build, CountBuildings},
        {&Me::btn_Research, GuildInfo, "GUI_GuildTechTreeWindow", Research, GetNewMarkCount_Research},
        {&Me::btn_Support, GuildInfo, "GUI_GuildSupportWindow", None, GetNewMarkCount_MemberWorker, IsAtHome},
        {&Me::btn_MemberBattle, GuildInfo, "GUI_GuildMemberBattleWindow", None, GetNewMarkCount_MemberBattle},
        {&Me::btn_City, GuildInfo, "GUI_CityWindow", Field_City, CountCities},
        {&Me::btn_Gift, GuildInfo, "GUI_GuildGiftWindow", Gift, GetNewMarkCount_Gift},
        {&Me::btn_Attend, GuildInfo, "GUI_GuildAttendWindow", Attend, GetNewMarkCount_Attend},
        {&Me::btn_Alliance, GuildInfo, "GUI_GuildAllianceWindow"},
        {&Me::btn_Statistics, GuildInfo, "GUI_GuildStatisticsPopup", Tax},
        {&Me::btn_AlliancePlaces, GuildInfo, &Me::OnClickAlliancePlaces},
        {&Me::btn_Market, GuildInfo, "GUI_GuildMarketWindow"},

        {&Me::btn_Festival, GuildEvent, "GUI_GuildFestivalWindow", None, CountFestival, CanSeeFestival},
        {&Me::btn_InvaderDefense, GuildEvent, "GUI_GuildInvaderDefenseWindow", None, GetNewMarkCount_InvaderDefense,
         CanSeeInvaders},
        {&Me::btn_Raid, GuildEvent, "GUI_GuildRaidWindow"},
        {&Me::btn_SiegeWar, GuildEvent, "GUI_CityRequestWindow", Field_SiegewarReservation,
         GetNewMarkCount_SiegeWarReservation},

        {&Me::btn_Permissions, GuildMember, "GUI_GuildRankPermissionPopup"},

        {&Me::btn_JoinList, GuildManage, "GUI_GuildJoinListWindow", None, GetNewMarkCount_JoinApply, NeedsRank<R4>},
        {&Me::btn_Invite, GuildManage, "GUI_GuildInvitePopup", Member_Invite, nullptr,
         [] { return VerifyRankPermissions(Member_Invite); }},
        {&Me::btn_Mail, GuildManage, &Me::OnClickMail, None, nullptr, CanOpenSendGuildMessage},
        {&Me::btn_Preferences, GuildManage, "GUI_GuildPreferencesWindow", Info, GetNewMarkCount_JoinAllianceApply,
         NeedsRank<R5>},
        {&Me::btn_Mark, GuildManage, "GUI_GuildMarkWindow", Info_Mark, nullptr, NeedsRank<R5>},
        {&Me::btn_Leave, GuildManage, &Me::OnClickLeave, Exit},
        {&Me::btn_Dismiss, GuildManage, &Me::OnClickDismiss, EnumGuildContents::Dismiss},
    };
    return kEntries;
}

void GUI_GuildWindow::OnClickEntry(int index) {
    const Entry& entry = Entries()[static_cast<std::size_t>(index)];
    // The check runs at the click and ShowWays doesn't consult it, so a button stays visible to a
    // player who can't use it now and the tap tells him why. A member who fails NeedsRank<R4>
    // still has btn_JoinList before him, but gets the message instead of the window.
    const auto reason = entry.check ? entry.check() : FailedReason::NONE;
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    // get_if gives null for a row that holds a function, and only then is the second alternative
    // called.
    if (const auto* const window = std::get_if<std::string_view>(&entry.go)) return LeaveFor(*window, m_param);
    (this->*std::get<1>(entry.go))();
}

// A function and not a window name in the table, because the window must open at its kAlliance
// page and a bare name carries no parameter.
void GUI_GuildWindow::OnClickAlliancePlaces() {
    const GUI_GuildPreferencesWindow::PARAM places{.page = GUI_GuildPreferencesWindow::kAlliance};
    LeaveFor("GUI_GuildPreferencesWindow", m_param, places);
}
void GUI_GuildWindow::OnClickMail() {
    Open<GUI_MailWritePopup>({.toGuild = true});
}

void GUI_GuildWindow::ShowWays() {
    // One sum for each Selector, indexed by its number, so a fifth tab needs a larger array. With
    // 2 from CountFestival, 1 from the siege war and none from the invaders, counts[1] is 3, and
    // that goes to the mark of the GuildEvent tab.
    std::int64_t counts[4] = {};
    for (const Entry& entry : Entries()) {
        const Way& way = *(this->*entry.way);
        const std::int64_t count = entry.count ? entry.count() : 0;
        counts[static_cast<int>(entry.page)] += count;
        Util::SetCountIconUI(way.go_New, way.lbl_New, count);
        Show(way.button, GuildManager::VerifyContentsState(entry.contents) == FailedReason::NONE);
    }
    // Must follow the loop, which has just set this button by its contents alone: the last call
    // decides, and it asks for a market building.
    Show(btn_Market->button, User::BuildingContainer().GuildMarket() != nullptr);
    for (std::size_t tab = 0; tab < tabMarks.size(); ++tab) {
        Util::SetCountIconUI(tabMarks[tab].go_New, tabMarks[tab].lbl_New, counts[tab]);
    }
    Show(logInfo->btn_Log, GuildManager::VerifyContentsState(EnumGuildContents::Log) == FailedReason::NONE);
}

// The window

std::string GUI_GuildWindow::MainTitle() const {
    return Util::MakeNameTagText("", MyGuild::BaseInfo().GuildNick, MyGuild::BaseInfo().GuildName);
}

void GUI_GuildWindow::OnBuilt() {
    using Me = GUI_GuildWindow;
    TakeParam(m_param, &Me::ChooseTab);
    Asks(&Me::AskForMembers);
    Draws(&Me::ShowGuild,
          {ID::DATA_BASE_INFO_GUILD, ID::DATA_BASE_INFO_GUILD_BASEINFO, ID::DATA_BASE_INFO_GUILD_MEMBER});
    Draws(&Me::ShowMembers, {ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_GUILD_MEMBER_RANK,
                             ID::DATA_BASE_INFO_GUILD_RANKNAME, ID::UI_GUILD_ROLE_CHANGED});
    Draws(&Me::ShowNews, {ID::DATA_BASE_INFO_GUILD_NOTICE, ID::DATA_BASE_INFO_GUILD_NOTICE_SET_MAIN_NOTICE,
                          ID::DATA_BASE_INFO_GUILD_LOG});
    Draws(&Me::ShowAlliance, {ID::DATA_BASE_INFO_GUILD_ALLIANCE, ID::DATA_BASE_INFO_GUILD_ALLIANCE_NFY,
                              ID::DATA_BASE_INFO_GUILD_ALLIANCE_INFO_REFRESH});
    // A new row whose count reads other data needs that data's ID in this list. Without it the
    // mark stays old until another listed change or the 60 second PassTime redraws it.
    Draws(
        &Me::ShowWays,
        {ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_GUILD_MEMBER_RANK, ID::DATA_BASE_INFO_GUILD_MEMBER_WORKER,
         ID::DATA_BASE_INFO_GUILD_GIFT, ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX, ID::DATA_BASE_INFO_GUILD_JOIN_APPLY,
         ID::DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY, ID::DATA_BASE_INFO_GUILD_BUILDING_STATUS,
         ID::DATA_BASE_INFO_GUILD_RESEARCH, ID::DATA_BASE_INFO_GUILD_FESTIVAL_MISSION,
         ID::DATA_BASE_INFO_GUILD_FESTIVAL_BASE, ID::DATA_BASE_INFO_GUILD_INVADER_EVENT,
         ID::DATA_BASE_INFO_GUILD_CLIENT_NUDGE_REMOVED, ID::DATA_BASE_INFO_CITY_REWARD, ID::DATA_BASE_INFO_NEWMARK,
         ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_FIELDTASK, ID::DATA_BASE_INFO_GUILD_GEM_MINE});
    tabs.Bind(this, &Me::OnTab);
    for (int i = 0; i < static_cast<int>(Entries().size()); ++i) {
        BindControlEvent((this->*Entries()[static_cast<std::size_t>(i)].way)->button, &Me::OnClickEntry, i);
    }
    BindControlEvent(logInfo->btn_Log, &Me::OnClickLog);
    BindSheetEvent(members.sheet, eSheetEvent::ItemClicked, &Me::OnMember);
    BindSheetEvent(members.sheet, eSheetEvent::ItemNotify, &Me::OnClickRole);
    BindSheetEvent(sheetAlliance, eSheetEvent::ItemClicked, &Me::OnAllied);
    ReceivePacket(&Me::OnGuildInfo);
    ReceiveGameEvent(&Me::OnCelebrate);
    Every(60s, &Me::PassTime);

    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildWindow::OnOpened(const Param&) {
    if (!MyGuild::Exists()) return Close();  // the way back led here, but the player has left the guild
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
    run(OfferToMove());
}
Routine GUI_GuildWindow::OfferToMove() {
    co_await nextFrame();  // a congratulation may open right after this window; it makes the offer when it closes
    if (GuiScene()->IsDisplayOpened(DisplayID<GUI_GuildCelebratePopup>())) co_return;
    GuildManager::TryShowMoveToGuildAreaPopup();
}
void GUI_GuildWindow::ChooseTab() {
    tabs.Select(static_cast<int>(m_param.selector));
}
void GUI_GuildWindow::OnClosed(bool) {
    // Closing the window on the events tab counts as leaving that tab, just as a change of tab
    // does.
    LeaveEvents();
}

void GUI_GuildWindow::OnTab(int tab) {
    m_param.selector = static_cast<Selector>(tab);
    // Runs before m_seesEvents takes its new value, since LeaveEvents needs the old one to know
    // whether the events tab was open. From GuildEvent to GuildMember the flag is still true here
    // and the news can be marked as seen; from GuildInfo to GuildMember it is false and nothing
    // happens.
    if (m_param.selector != Selector::GuildEvent) LeaveEvents();
    m_seesEvents = m_param.selector == Selector::GuildEvent;
    AskForMembers();
}
void GUI_GuildWindow::AskForMembers() {
    // Called at each change of tab as well as through Asks, so the test for the tab belongs here:
    // the member list is requested only while its tab is selected.
    if (m_param.selector == Selector::GuildMember && MyGuild::Exists()) {
        AskOnce<proto::GS_GUILD_MEMBER_ACK>(SendHandle::SendGS_GUILD_MEMBER_REQ, MyGuild::GuildID());
    }
}
void GUI_GuildWindow::LeaveEvents() {  // the player has now seen the news about invaders
    // The exchange stands first, so the flag is cleared even when there is no news, and a second
    // call, such as the one from OnClosed after a change of tab, returns at once.
    if (!std::exchange(m_seesEvents, false) || GuildManager::GetNewMarkCount_InvaderDefense() < 1) return;
    MyGuild::GuildClientNudgeContainer().Set(EnumGuildClientNudgeKind::InvaderDefense);
}

void GUI_GuildWindow::ShowGuild() {
    const GuildBaseInfoObj& shown = MyGuild::BaseInfo();
    guild->Show(shown);
    lbl_Level->text = Util::GetTextLevel(shown.Level);
    const auto* const row = COMMON_GUILD_INFO::Instance().GetTABLE(shown.Level);
    // 0 stands for a level without a row. Both uses below test for it, so nothing is divided by 0.
    const std::int64_t most = row ? row->ExpMax : 0;
    // Multiplies first, as the whole-number division drops the fraction: 450 of 1200 gives 45000 /
    // 1200 = 37, while the bar gets 0.375. Dividing first would give 0 for anything below the
    // maximum.
    lbl_Exp->text = *Format("{0}%", most > 0 ? shown.Exp * 100 / most : 0);
    prog_Exp->value = most > 0 ? static_cast<float>(shown.Exp) / static_cast<float>(most) : 0;
    // MainTitle depends on the guild's data, so the title bar is refreshed too. This is skipped
    // until the window is open, as OnOpened brings up the bar itself.
    if (IsOpened() && MyGuild::Exists()) {
        Open<GUI_WindowTitleMenuBar>(
            {.targetDisplay = *this, .justRefresh = true, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
    }
}
void GUI_GuildWindow::ShowMembers() {
    std::vector<Ptr<const GuildMemberObj>> all;
    for (const auto& [id, member] : MyGuild::GuildMemberContainer().Repository()) all.push_back(member);
    members.Show(std::move(all), &MyGuild::GetRankName,
                 {.of =
                      [](std::uint64_t userID) {
                          // A member without a role yields 0.
                          const auto role = MyGuild::GuildRoleContainer().GetRole_ByUserID(userID);
                          return role ? role->KIND() : 0;
                      },
                  .areGiven = GuildManager::VerifyMyRank(EnumGuildMemberRank::R5) == FailedReason::NONE});
}
void GUI_GuildWindow::PassTime() {
    members.sheet->UpdateItemsInViewport();  // which tell how long ago each member was here
    ShowWays();                              // some have news only at certain hours
}
void GUI_GuildWindow::ShowNews() {
    const auto notice = MyGuild::GuildNoticeContainer().GetMainNotice();
    lbl_Notice->text = notice ? Util::AsWritten(notice->Notice) : "";
    logInfo->Update(EnumGuildLogType::NORMAL);
}
void GUI_GuildWindow::OnMember(GuildMemberRow& member) {
    Util::OpenCommanderDetailInfo(static_cast<std::int64_t>(member.userID));
}
void GUI_GuildWindow::OnClickRole(GuildMemberRow& member, int) {
    Open<GUI_GuildRoleAssignPopup>({.userID = member.userID});
}
void GUI_GuildWindow::OnCelebrate(const UI_GUILD_CELEBRATE_POPUP& news) {
    Open<GUI_GuildCelebratePopup>({.bGuildCreate = news.bGuildCreate, .guildName = MainTitle()});
}

// The guild's alliance

void GUI_GuildWindow::ShowAlliance() {
    // Returns without touching the sheet, which keeps what it showed. OnBuilt lists
    // DATA_BASE_INFO_GUILD_ALLIANCE_INFO_REFRESH for this method, so it runs again with that data,
    // and it fills the sheet only once IsNeedRefresh is false.
    if (MyGuild::GuildAllianceGroupContainer().IsNeedRefresh) {
        AskOnce<proto::GS_ALLIANCE_INFO_REFRESH_ACK>(SendHandle::SendGS_ALLIANCE_INFO_REFRESH_REQ);
        return;
    }
    // A copy, because the parent is inserted at the front and MyGuild's own list of child guilds
    // must stay as it is. With parent P and children A and B the sheet gets P, A, B; a parent with
    // an empty ID adds nothing.
    std::vector<GuildBaseInfoObj::AllianceData> guilds = MyGuild::BaseInfo().ChildGuilds;
    if (const auto& parent = MyGuild::BaseInfo().ParentGuild; !parent.GuildID.IsEmpty()) {
        guilds.insert(guilds.begin(), parent);
    }
    sheetAlliance->SetItems<AlliedGuildBlock>(std::move(guilds));
}
void GUI_GuildWindow::OnAllied(GuildBaseInfoObj::AllianceData& guild) {
    // Only asks; OnGuildInfo goes on to the other guild when the answer comes.
    AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, guild.GuildID);
}
void GUI_GuildWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    GoToGuild(answer, *this, m_param);
}

// Leaving the guild

void GUI_GuildWindow::OnClickLeave() {
    AskToLeave("GUILD_UI_LEAVE", &GUI_GuildWindow::Leave);
}
void GUI_GuildWindow::OnClickDismiss() {
    // The first reason that applies wins: a player who isn't the master gets ERROR_01 however many
    // members there are. For the master a count of 1 passes, and from 2 on it is ERROR_02.
    const std::string_view refusal = !GuildManager::IsGuildMaster()                ? "GUILD_UI_DISBAND_ERROR_01"
                                     : MyGuild::GuildMemberContainer().Count() > 1 ? "GUILD_UI_DISBAND_ERROR_02"
                                                                                   : std::string_view();
    if (!refusal.empty()) return void(ToastMessage::Show(Util::Text(refusal)));
    AskToLeave("GUILD_UI_DISBAND", &GUI_GuildWindow::Dismiss);
}
void GUI_GuildWindow::AskToLeave(std::string_view textKey, void (GUI_GuildWindow::*yes)()) {
    // Below this level yes runs at once, without a question and without the text about the wait.
    // From this level on it is handed to Ask instead.
    if (User::UserLevel() < COMMON_CONST_INFO::GUILD_REJOIN_COOLTIME_LEVEL) return (this->*yes)();
    const std::string wait = Util::TimeSpanSecToStringFully(GuildManager::GetWaitAfterLeaving());
    Ask(Util::TextFormat(textKey, wait), yes);  // wait: the time before he can join another guild
}
void GUI_GuildWindow::Leave() {
    AskOnce<proto::GS_GUILD_QUIT_ACK>(SendHandle::SendGS_GUILD_QUIT_REQ);
}
void GUI_GuildWindow::Dismiss() {
    AskOnce<proto::GS_GUILD_DISMISS_ACK>(SendHandle::SendGS_GUILD_DISMISS_REQ);
}

static const Named<GUI_GuildWindow> s_named;

}  // namespace game
