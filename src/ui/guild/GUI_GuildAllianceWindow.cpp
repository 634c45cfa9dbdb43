/*
 * Runs a panel over the map of alliances: a list of guilds loaded page by page, a search by name,
 * and the reactions to taps on the map. The taps arrive through the two callbacks registered in
 * OnOpened. They end in a request for information, a toast, a change of window, or a question that
 * leads to sending or accepting an application. RequestParent and RequestChild in m_param decide
 * which. A refresh resets the paging and asks for the first page; later ones follow from FillView
 * and OnScrolled.
 */
#include "ui/guild/GUI_GuildAllianceWindow.h"

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/CheatManager.h"
#include "model/User.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "net/messages/Take.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/INFO_GUILD.h"
#include "requests/Guild.h"
#include "ui/debug/GUI_DebugPopup.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/guild/GUI_GuildPreferencesWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::string_view kGuildList = "GUI_GuildListWindow";

std::string GUI_GuildAllianceWindow::MainTitle() const {
    return Util::Text("GUILD_UI_GUILD_GROUP_REQUEST_TITLE");
}
// OnGuildInfo sets this target when the player visits a guild. Going back clears it, whereas
// OnClosed leaves it alone.
void GUI_GuildAllianceWindow::OnGoBackFromTitleMenu() {
    IUseWindowTitleMenuBar::OnGoBackFromTitleMenu();
    GuildAllianceManager::TargetGuildID = {};
}

void GUI_GuildAllianceWindow::OnBuilt() {
    using Me = GUI_GuildAllianceWindow;
    TakeParam(m_param);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::AskAgain);
    BindControlEvent(m_btn_GuildList, &Me::OnClickGuildList);
    BindControlEvent(m_btn_FindGuild, &Me::OnClickFind);
    BindControlEvent(m_btn_Back, &Me::OnGoBackFromTitleMenu);
    BindControlEvent(m_btn_GuildListMini, &Me::ToggleList);
    BindControlEvent(m_btn_Arrow, &Me::ToggleList);
    BindControlToOnPlaySfx(m_ipt_FindName, kClickSound);
    BindHelp(m_btn_Detail, CLIENT_HELP_POPUP_INFO::KIND_GUILD_ALLIANCE_LIST);
    // The two scroll events work together: the start of a drag notes the last row, and the
    // movement afterwards asks for the next page.
    BindSheetEvent(m_sheet_Guilds, eSheetEvent::DragStart, &Me::OnDragged);
    BindSheetEvent(m_sheet_Guilds, eSheetEvent::MomentumMoving, &Me::OnScrolled);
    BindSheetEvent(m_sheet_Guilds, eSheetEvent::ItemClicked, &Me::OnRow);
    BindSheetEvent(m_sheet_Guilds, eSheetEvent::ItemNotify, &Me::OnFlag);
    ReceivePacket(&Me::OnListed);
    ReceivePacket(&Me::OnGuildInfo);
    CloseOn({ID::UI_GUILD_CREATE});
}
void GUI_GuildAllianceWindow::OnOpened(const Param&) {
    using Me = GUI_GuildAllianceWindow;
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::None,
                                  .fullScreen = false,
                                  .openChattingBar = false});
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_GUILD);
    SniperViewManager::HideSniperHeadUp();
    // The map reports taps to this window from here on; OnClosed is the counterpart.
    GuildAllianceManager::Open({.onGuild = {this, &Me::OnGuild}, .onFreePlace = {this, &Me::OnFreePlace}});
}
void GUI_GuildAllianceWindow::OnRefreshed(const Param&, bool) {
    SetHoldCtrlEvent(true);  // the player hasn't typed this text, so it raises no event
    m_ipt_FindName->value = m_param.SearchGuildKeyword;
    SetHoldCtrlEvent(false);
    m_found.clear();
    m_sheet_Guilds->ClearAllItems();
    // Must be reset before AskForPage, which asks for m_page + 1. Late answers from the old list
    // are then dropped by OnListed: page 4 arrives, but page 1 is expected.
    m_page = m_lastSeen = 0;
    // The list is marked as closed so that ToggleList below opens it.
    m_hasAll = m_isListOpen = false;
    AskForPage();
    ToggleList();
}
void GUI_GuildAllianceWindow::OnClosed(bool) {
    SniperViewManager::ShowSniperHeadUp();
    // The head-up display hidden in OnOpened comes back in either case, but the map is closed only
    // if the game isn't shutting down.
    if (!GUIMain::IsDoingShutdown()) GuildAllianceManager::Close();
}

void GUI_GuildAllianceWindow::AskAgain() {
    m_found.clear();  // the answer may have been lost, so the player can search for the same name again
    FillView();
}
void GUI_GuildAllianceWindow::OnClickFind() {
    const std::string word = m_ipt_FindName->value;
    // The same name isn't sent twice in a row. As m_found is empty after a refresh, an empty field
    // sends nothing then either.
    if (word == m_found) return;
    m_found = word;
    SendHandle::SendGS_ALLIANCE_SEARCH_REQ(word, 0, 0);
}
void GUI_GuildAllianceWindow::OnClickGuildList() {
    // If the player came from the guild list, this goes back to it instead of opening it a second
    // time. The typed name is passed on only when the list is opened anew.
    if (HistoryManager::Instance().CheckPreviousWindow(kGuildList)) return OnGoBackFromTitleMenu();
    LeaveFor(kGuildList, Param(PARAM{.SearchGuildKeyword = m_ipt_FindName->value}));
}

// The list

void GUI_GuildAllianceWindow::ToggleList() {
    m_isListOpen = !m_isListOpen;
    m_Animator->play(m_isListOpen ? "fx_ui_Guild_listpopup_in" : "fx_ui_Guild_listpopup_out");
}
// Pages count from 1, and m_page is 0 before the first arrives. Since m_page moves only with an
// answer, asking again before that requests the same page.
void GUI_GuildAllianceWindow::AskForPage() {
    constexpr int kCount = 8;
    m_askedAt = frame().realTime;
    SendHandle::SendGS_GUILD_LIST_REQ(m_page + 1, kCount, true);
}
void GUI_GuildAllianceWindow::OnListed(const proto::GS_GUILD_LIST_ACK& answer) {
    // This also drops duplicates: if page 3 was requested twice, its first answer sets m_page to
    // 3, and the second no longer matches the expected 4.
    if (answer.Page() != m_page + 1) return;  // requested before the list was reset
    m_page = answer.Page();
    // Only an empty page marks the end, so a last page with fewer than 8 guilds costs one more
    // request. The count is taken before the player's own guild is left out, so a page holding
    // just that guild doesn't end the list.
    m_hasAll = answer.Guilds().size() == 0;
    std::vector<ItemData> rows;
    for (const proto::INFO_GUILD_LIST& record : answer.Guilds()) {
        const GuildBaseInfoObj guild(record);
        if (guild.MyObjID != User::Instance().GuildID) rows.push_back({guild});
    }
    m_sheet_Guilds->AddItems<Block>(std::move(rows));
    // Goes back to the row noted when the last drag began, so the new rows appear below what the
    // player has already seen. Before any drag this is the top.
    m_sheet_Guilds->SetViewPositionToItemAt(m_lastSeen);
    FillView();
}
// Each answer calls this again through OnListed, so pages keep coming until the list is longer
// than its view or an empty page arrives.
void GUI_GuildAllianceWindow::FillView() {
    if (!m_hasAll && !m_sheet_Guilds->IsItemExtentsOverViewport()) AskForPage();
}
void GUI_GuildAllianceWindow::OnDragged() {
    // With 8 rows this is 7; an empty list gives 0 instead of -1.
    m_lastSeen = std::max(m_sheet_Guilds->ItemCount() - 1, 0);
}
void GUI_GuildAllianceWindow::OnScrolled() {
    constexpr float kEnd = 0.99f;
    constexpr double kWait = 1;  // seconds between two pages
    const bool isAtEnd =
        m_sheet_Guilds->IsItemExtentsOverViewport() && m_sheet_Guilds->GetViewPositionVertical() > kEnd;
    // Scroll events keep coming while an answer is on its way, so the wait stops each of them from
    // requesting the same page again.
    if (isAtEnd && !m_hasAll && frame().realTime - m_askedAt > kWait) AskForPage();
}
void GUI_GuildAllianceWindow::OnRow(ItemData& item) {
    const ObjID guild = item.guild.MyObjID;
    // OnListed leaves the player's own guild out, but he may have joined a listed one since.
    if (guild == User::Instance().GuildID) return void(ToastMessage::Show(Util::Text("E_GUILD_ALREADY_HAVE")));
    // The same request as the search by name, with an empty name and the guild's database ID
    // instead.
    SendHandle::SendGS_ALLIANCE_SEARCH_REQ("", 0, static_cast<std::int64_t>(guild.DatabaseID()));
}

void GUI_GuildAllianceWindow::Block::OnUpdatedBlock(const ItemData& item) {
    guild->Show(item.guild);
    Show(m_spr_GuildNational, CheatManager::ShowNational);
    Show(m_btn_GuildNational, CheatManager::ShowNational);
    Util::SpriteTo(m_spr_GuildNational, Util::GetGuildNationalitySpriteKey(item.guild.Nationality));
}
void GUI_GuildAllianceWindow::OnFlag(ItemData& item) {
    // A tap on the flag has an effect only while the debug console is open; it then puts a command
    // for this guild into the console.
    const auto* const console = GuiScene()->GetDisplay<GUI_DebugPopup>();
    if (!console || !console->IsOpened()) return;
    Open<GUI_DebugPopup>({.strCommand = *Format("/GNATIONAL {0}", item.guild.MyObjID.DatabaseID()), .bShowMenu = true});
}

// The map

void GUI_GuildAllianceWindow::OnGuild(const GuildData& guild) {
    if (guild.GuildID == User::Instance().GuildID) {
        ToastMessage::Show(Util::Text("GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_6"));
    } else if (!GuildManager::IsGuildMaster() || !(m_param.RequestParent || m_param.RequestChild)) {
        AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, guild.GuildID);
    } else if (!guild.ParentID.IsEmpty()) {
        ToastMessage::Show(Util::Text("GUILD_MESSAGE_GUILD_GROUP_JOIN_FAIL"));
    } else {
        AskToJoin(guild);
    }
}
// If the tapped guild has already applied to the player's, the question is about accepting that
// application, so no second one crosses it.
void GUI_GuildAllianceWindow::AskToJoin(const GuildData& guild) {
    using Me = GUI_GuildAllianceWindow;
    const std::string title = Util::Text("COMMON_UI_TITLE_NOTICE");
    const auto& applies = MyGuild::GuildAllianceJoinApplyContainer();
    if (const auto apply = applies.GetData(guild.GuildID.DatabaseID())) {  // that guild has applied first
        const bool isTop = apply->ApplyType == EnumGuildAlliancApplyType::Parent;
        const auto key = isTop ? "GUILD_UI_GUILD_GROUP_DESC_7" : "GUILD_UI_GUILD_GROUP_DESC_8";
        Ask(title, Util::TextFormat(key, guild.NickName), &Me::Accept, apply->SendID, apply->RecvID);
    } else {
        // The same flag picks the text and is passed on to Apply, so the question matches what is
        // sent. If both flags are set, RequestParent wins.
        const auto key = m_param.RequestParent ? "GUILD_UI_GUILD_GROUP_DESC_6" : "GUILD_UI_GUILD_GROUP_DESC_5";
        Ask(title, Util::TextFormat(key, guild.NickName), &Me::Apply, guild.GuildID, m_param.RequestParent);
    }
}
void GUI_GuildAllianceWindow::Apply(ObjID guild, bool asParent) {
    asParent ? Util::Send_Alliance_Apply_Send_To_Parent(guild) : Util::Send_Alliance_Apply_Send_To_Child(guild);
}
void GUI_GuildAllianceWindow::Accept(ObjID sender, ObjID receiver) {
    Util::Send_Alliance_Apply_Assign(sender, receiver);
}
void GUI_GuildAllianceWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    if (answer.GuildInfo()) GuildAllianceManager::TargetGuildID = answer.GuildInfo()->GuildID();
    GoToGuild(answer, *this);
}
void GUI_GuildAllianceWindow::OnFreePlace(const GuildAlliance::Place& place) {
    // Only a search for a guild above makes use of a free place. Otherwise a guild member is taken
    // to the alliance page of his guild's preferences, and a player without a guild stays here.
    if (m_param.RequestParent) return AskForPlace(place);
    if (User::Instance().GuildID.IsEmpty()) return;
    HistoryManager::Instance().ClearUIStack();
    LeaveFor("GUI_GuildPreferencesWindow", {},
             Param(GUI_GuildPreferencesWindow::PARAM{.page = GUI_GuildPreferencesWindow::kAlliance}));
}

// Returns the text key of the first reason against joining below this guild, or an empty string if
// there is none. That a guild exists is checked first, because the later steps read its data.
static std::string_view RefusalBelow(const GuildData& above) {
    if (!MyGuild::Exists()) return "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_2";
    if (!GuildManager::IsGuildMaster()) return "GUILD_UI_NOTICE_ERROR_01";
    const std::int64_t alliance = MyGuild::BaseInfo().AllianceID;
    if (alliance == 0) return "";
    if (alliance == above.AllianceID) return "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_4";
    // With a depth of 2 above and 1 for the player's guild, the sum is 2 + 1 + 1 = 4: a limit of 4
    // allows it, a limit of 3 refuses.
    const int depth = above.Depth + MyGuild::GuildAllianceGroupContainer().GetMyDepth() + 1;
    return depth > Util::GetGuildAllianceDepth() ? "GUILD_MESSAGE_GUILD_GROUP_WRONG_SELECT_5" : "";
}
void GUI_GuildAllianceWindow::AskForPlace(const GuildAlliance::Place& place) {
    // The place knows only its object on the map, so the alliance that contains it has to tell
    // which guild lies above. Without one there is nobody to apply to.
    const GuildData* const above = place.object().getAbove<GuildAlliance>()->Above(place);
    if (!above) return;
    const std::string_view refusal = RefusalBelow(*above);
    if (!refusal.empty()) return void(ToastMessage::Show(Util::Text(refusal)));
    // OnFreePlace comes here only when a guild above is sought, so the application always goes to
    // a parent.
    Ask(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::TextFormat("GUILD_UI_GUILD_GROUP_DESC_6", above->NickName),
        &GUI_GuildAllianceWindow::Apply, above->GuildID, true);
}

static const Named<GUI_GuildAllianceWindow> s_named;

}  // namespace game
