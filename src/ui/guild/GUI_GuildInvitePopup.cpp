/*
 * Lists players on two pages, those that the server proposes and those found by name, and invites
 * the one selected on the page in view. Proposals are requested while page 0 is empty; a search
 * keeps its name in m_wanted until the answer comes. Both answers pass through ShowUsers. Shown()
 * follows the selected tab, so a tab must be selected before it is used. ShowInvite has to run
 * after a change of page, rows or selection, because the invite button does not follow them by
 * itself.
 */
#include "ui/guild/GUI_GuildInvitePopup.h"

#include "core/Enums.h"
#include "core/time/GameTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "model/guild/GuildRules.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "requests/Guild.h"
#include "requests/Player.h"

namespace game {

void GUI_GuildInvitePopup::OnBuilt() {
    using Me = GUI_GuildInvitePopup;
    for (const Page& page : pages) {
        page.sheetUsers->m_selectStyle = UISheet::eStyle::SingleSelect;
        BindSheetEvent(page.sheetUsers, eSheetEvent::ItemSelected, &Me::OnChosen);
    }
    tabs.Bind(this, &Me::OnTab);
    Asks(&Me::AskForPlayers);
    // Repeats a search that is still waiting for its answer. Without one, m_wanted is empty and
    // Search does nothing.
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::Search);
    BindControlEvent(btn_Search, &Me::OnClickSearch);
    BindControlEvent(btn_Invite, &Me::OnClickInvite);
    ReceivePacket(&Me::OnProposed);
    ReceivePacket(&Me::OnFound);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildInvitePopup::OnOpened(const Param&) {
    // Selected() is negative before the first choice, and Shown() would turn that into a huge
    // index. This stands before the early return, so that a page is chosen on that path too.
    if (tabs.Selected() < 0) tabs.Select(0);
    m_wanted.clear();
    const TimeSpan now = GameTimer::Now();
    // Reopened 3 seconds after m_asked, the popup keeps its lists; after 3.1 seconds it starts
    // over. The early return leaves m_asked as it is, so opening again and again does not prolong
    // the wait.
    if (m_asked && now - *m_asked <= 3s) return;  // the players proposed before are still listed
    tabs.Select(0);
    // AskForPlayers asks only while this sheet is empty, so clearing it is what allows new
    // proposals.
    Shown().ClearAllItems();
    ShowInvite();
    m_asked = now;
}
void GUI_GuildInvitePopup::AskForPlayers() {
    if (!pages[0].sheetUsers->Empty()) return;
    AskOnce<proto::GS_GUILD_RECOMMEND_USER_ACK>(SendHandle::SendGS_GUILD_RECOMMEND_USER_REQ);
}

void GUI_GuildInvitePopup::OnProposed(const proto::GS_GUILD_RECOMMEND_USER_ACK& answer) {
    ShowUsers(*pages[0].sheetUsers, answer.UserInfo());  // the player may have gone on to the search
}
void GUI_GuildInvitePopup::OnFound(const proto::GS_USER_FIND_NAME_NEW_ACK* answer, const IPACKET_ERROR* error) {
    // Forgotten on failure too, or the notice bound to Search would send the same name again.
    m_wanted.clear();
    if (NetErrorHelper::ShowErrorMsg(error) || !answer) return;
    // Must come before Shown(), so that the results go to their own page even if the player has
    // turned back to the proposals.
    tabs.Select(1);
    ShowUsers(Shown(), answer->User());
}
void GUI_GuildInvitePopup::ShowUsers(UISheet& sheet, const proto::List<proto::INFO_USER>& users) {
    std::vector<FoundUser> rows = FoundUsers(users);
    std::erase_if(rows, [](const FoundUser& user) { return user.name.empty(); });
    sheet.SetItems<Block>(std::move(rows));
    sheet.SetViewPositionToItemAt(0);
    ShowInvite();
}
void GUI_GuildInvitePopup::ShowInvite() {
    SetUsable(btn_Invite, Shown().SelectedCount() > 0);
}
void GUI_GuildInvitePopup::Block::OnInitialized() {
    m_onSelectObjects = {go_Select};
}
void GUI_GuildInvitePopup::Block::OnUpdatedBlock(const FoundUser& user) {
    GUI_UserSearchPopup::Block::OnUpdatedBlock(user);
    lbl_Level->text = Util::GetTextLevel(user.level);
}

void GUI_GuildInvitePopup::OnClickSearch() {
    if (!CanSearchFor(input_Search->value)) return;
    // Checked before m_wanted is overwritten, so it keeps the name of the search under way.
    if (IsAsking<proto::GS_USER_FIND_NAME_NEW_ACK>()) return;
    m_wanted = input_Search->value;
    Search();
    Shown().ClearAllItems();  // if the server refuses, the list stays empty
    ShowInvite();
}
void GUI_GuildInvitePopup::Search() {
    if (m_wanted.empty()) return;
    AskOnce<proto::GS_USER_FIND_NAME_NEW_ACK>(SendHandle::SendGS_USER_FIND_NAME_NEW_REQ, m_wanted);
}
void GUI_GuildInvitePopup::OnClickInvite() {
    const auto* const user = Shown().GetItemData<FoundUser>(Shown().GetSelectedItemIndex());
    if (!user) return;
    // The guild's rules are tested at the click and not in ShowInvite, so a usable button may
    // still lead to a message.
    const auto reason = GuildManager::Verify(EnumGuildContents::Member_Invite);
    if (reason != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    AskOnce<proto::GS_GUILD_INVITE_SEND_ACK>(SendHandle::SendGS_GUILD_INVITE_SEND_REQ,
                                             ObjID(EnumCategory::IsleUser, 0, user->id));
}

static const Named<GUI_GuildInvitePopup> s_named;

}  // namespace game
