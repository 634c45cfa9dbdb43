/*
 * Shows the guild's settings on tabs and sends each change to the server as a request of its own.
 * Begin copies the saved values into the inputs; after that the Show methods compare inputs with
 * the saved data or redraw the sheets whenever the matching data event arrives. Which tabs exist
 * depends on the player's rank, the server type and the state of the guild's contents, and is
 * worked out anew by IsOffered each time. Several ways out of the window pass through LeaveTexts,
 * which protects an unsaved description.
 */
#include "ui/guild/GUI_GuildPreferencesWindow.h"

#include <algorithm>
#include <functional>

#include "core/Enums.h"
#include "core/text/Number.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/AllianceContents.h"
#include "model/guild/AllianceRules.h"
#include "model/guild/GuildLanguage.h"
#include "model/guild/GuildRankNameContainer.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_ALLIANCE.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_WORLDWAR.h"
#include "net/proto/INFO_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/ResourceLack.h"
#include "ui/guild/GUI_GuildAllianceWindow.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/messages/UnsentText.h"
#include "world/alliances/GuildAllianceManager.h"

namespace game {

using Me = GUI_GuildPreferencesWindow;
using GuildManager::FailedReason;

void GUI_GuildPreferencesWindow::OnBuilt() {
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowPages, {ID::DATA_BASE_INFO_GUILD_MEMBER_RANK});
    Draws(&Me::ShowTitle, {ID::DATA_BASE_INFO_GUILD_BASEINFO});
    // Resource changes matter here because ShowTexts also draws the prices in gold.
    Draws(&Me::ShowTexts, {ID::DATA_BASE_INFO_GUILD_BASEINFO, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowJoinOption, {ID::DATA_BASE_INFO_GUILD_BASEINFO});
    Draws(&Me::ShowRankNames, {ID::DATA_BASE_INFO_GUILD_RANKNAME});
    Draws(&Me::ShowLanguages, {ID::DATA_BASE_INFO_GUILD_BASEINFO});
    Draws(&Me::ShowNations, {ID::DATA_BASE_INFO_GUILD_BASEINFO});
    Draws(&Me::ShowAlliance, {ID::DATA_BASE_INFO_GUILD_ALLIANCE, ID::DATA_BASE_INFO_GUILD_ALLIANCE_GROUP,
                              ID::DATA_BASE_INFO_GUILD_ALLIANCE_NFY, ID::DATA_BASE_INFO_GUILD_ALLIANCE_JOIN_APPLY,
                              ID::DATA_BASE_INFO_GUILD_MEMBER_RANK});
    tabs.Bind(this, &Me::OnTab);

    // Typing in one of the three inputs updates the buttons of all three, since ShowTexts compares
    // them together.
    BindControlEvent(ipt_Name, &Me::ShowTexts);
    BindControlEvent(ipt_NickName, &Me::ShowTexts);
    BindControlEvent(ipt_Desc, &Me::ShowTexts);
    BindControlEvent(btn_Name, &Me::OnClickName);
    BindControlEvent(btn_NickName, &Me::OnClickNickName);
    BindControlEvent(btn_Desc, &Me::OnClickDesc);

    joinTypes.Bind(this, &Me::OnJoinType);
    BindControlEvent(ipt_JoinLevel, &Me::OnJoinLevel);
    BindControlEvent(ipt_JoinPower, &Me::OnJoinPower);
    BindControlEvent(btn_JoinOption, &Me::OnClickJoinOption);

    BindSheetEvent(sheet_RankNames, eSheetEvent::ItemNotify, &Me::OnRename);
    ReceiveGameEvent(&Me::OnRenamed);
    BindSheetEvent(sheet_Languages, eSheetEvent::ItemClicked, &Me::OnLanguage);
    BindSheetEvent(sheet_Nations, eSheetEvent::ItemClicked, &Me::OnNation);

    BindSheetEvent(alliance->sheet_Guilds, eSheetEvent::ItemClicked, &Me::OnPlace);
    BindSheetEvent(alliance->sheet_Guilds, eSheetEvent::ItemNotify, &Me::OnChangePlace);
    BindSheetEvent(alliance->sheet_Applies, eSheetEvent::ItemNotify, &Me::OnApply);
    ReceiveAnswer(&Me::OnGuildInfo);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}

// Pages

bool GUI_GuildPreferencesWindow::IsOffered(int page) {
    using enum EnumGuildContents;
    // Indexed by page, so its order must follow the Page enum. The alliance page has no entry and
    // must return before the table is read.
    constexpr EnumGuildContents kContents[] = {None, Info, Info_Join, Rank_Name, Info, Info_Nation};
    if (page == kAlliance) return true;
    // kFirst is a request to search and not a page, so it is refused here and Begin moves on from
    // it. The pages after it need rank R5.
    if (page == kFirst || GuildManager::VerifyMyRank(EnumGuildMemberRank::R5) != FailedReason::NONE) return false;
    const bool isWorldWar = RuntimeData::IsServerType(EnumGameServerType::WorldWar);
    // On world war servers the master's first possible page is therefore kRankNames.
    if (isWorldWar && (page == kDescription || page == kJoinOption)) return false;
    return GuildManager::VerifyContentsState(kContents[page]) == FailedReason::NONE;
}
void GUI_GuildPreferencesWindow::Begin() {
    const GuildBaseInfoObj& guild = MyGuild::BaseInfo();
    ipt_Name->value = guild.GuildName;
    ipt_NickName->value = guild.GuildNick;
    ipt_Desc->value = guild.GuildDesc;
    // Join types count from 1 and tabs from 0: type 3 selects tab 2. A type of 0 would give -1 and
    // is raised to the first tab.
    joinTypes.Select(std::max(static_cast<int>(guild.JoinType) - 1, 0));
    // Input and remembered text start out equal, so that KeepNumber has a valid text to restore
    // after the first wrong key.
    ipt_JoinLevel->value = m_joinLevel = std::to_string(guild.JoinLevel);
    ipt_JoinPower->value = m_joinPower = std::to_string(guild.JoinPower);
    sheet_RankNames->ClearAllItems();  // drops what was typed there
    // Searches upwards from the wanted page. A member below R5 who asks for kFirst passes 1 to 5
    // and ends at kAlliance, 6, which is tab 5.
    int page = m_param.page;
    while (!IsOffered(page)) ++page;  // the last page is always offered
    tabs.Select(page - kDescription);
}
void GUI_GuildPreferencesWindow::ShowPages() {
    // Tab 0 stands for kDescription, so a page is its tab plus one.
    for (int tab = 0; tab < tabs.Count(); ++tab) Show(tabs.Tab(tab), IsOffered(tab + kDescription));
    if (!IsOffered(m_param.page)) tabs.Select(kAlliance - kDescription);  // the player is no longer master
}
void GUI_GuildPreferencesWindow::OnTab(int tab) {
    // Keeps the parameter in step with the open tab. It is handed over as the way back when the
    // window is left, so the player returns to this page.
    m_param.page = tab + kDescription;
}

// Name, tag and description

void GUI_GuildPreferencesWindow::ShowTexts() {
    const GuildBaseInfoObj& guild = MyGuild::BaseInfo();
    // A button is usable while its text differs from the saved one, and turns unusable again when
    // the server's change arrives.
    SetUsable(btn_Name, *ipt_Name->value != guild.GuildName);
    SetUsable(btn_NickName, *ipt_NickName->value != guild.GuildNick);
    SetUsable(btn_Desc, *ipt_Desc->value != guild.GuildDesc);
    // Name and tag cost the same, so one constant serves both labels and the check in AskToRename.
    for (const auto& price : {lbl_NamePrice, lbl_NickNamePrice}) {
        ShowCost(price, COMMON_CONST_INFO::GUILD_CHANGE_NAME_COST, EnumResourcePoint::Gold);
    }
}
void GUI_GuildPreferencesWindow::OnClickName() {
    const std::string name = ipt_Name->value;
    // The text is checked before the call, and just the result is passed on, so AskToRename
    // needn't know which rules apply to a name and which to a tag.
    AskToRename(MyGuild::BaseInfo().GuildName, name, GuildManager::CanSetTextGuildFullName(name), &Me::ChangeName);
}
void GUI_GuildPreferencesWindow::OnClickNickName() {
    const std::string name = ipt_NickName->value;
    AskToRename(MyGuild::BaseInfo().GuildNick, name, GuildManager::CanSetTextGuildNickName(name), &Me::ChangeNickName);
}
// Goes through three steps in order: a refused text, too little gold, then the question whether to
// rename. The request is sent by the given method once the player agrees.
void GUI_GuildPreferencesWindow::AskToRename(const std::string& from, const std::string& to, FailedReason refusal,
                                             void (Me::*yes)(std::string)) {
    if (refusal != FailedReason::NONE) return GuildManager::ShowFailedMessage(refusal);
    if (User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold) < COMMON_CONST_INFO::GUILD_CHANGE_NAME_COST) {
        // Copies the parameter now, with the page that is open, so the way back doesn't depend on
        // this window later.
        const std::vector<MessageBox::WayBack> way{{PrefabID(), m_param}};
        const auto leave = [way] { Util::GotoResourceRequirement(EnumResourcePoint::Gold, {}, way); };
        // Runs when the player answers, long after this method has returned, so it holds its own
        // copy of leave. Going to get gold leaves the window, hence the detour through LeaveTexts.
        const auto answered = [this, leave](const MessageBox::Feedback& answer) {
            if (answer.Yes()) LeaveTexts(leave);
        };
        return void(MessageBox::Show(Util::Text("UI_COMMON_NOTICE"),
                                     Util::Text(MessageBox::GetResourceLackText(EnumResourcePoint::Gold)),
                                     MessageBox::OkCancel, {*this, answered}));
    }
    Ask(Util::TextFormat("GUILD_UI_NAME_CHANGE_TEXT", from, to), yes, to);
}
void GUI_GuildPreferencesWindow::ChangeName(std::string name) {
    AskOnce<proto::GS_GUILD_CHANGE_NAME_ACK>(SendHandle::SendGS_GUILD_CHANGE_NAME_REQ, name);
}
void GUI_GuildPreferencesWindow::ChangeNickName(std::string nickName) {
    AskOnce<proto::GS_GUILD_CHANGE_NICKNAME_ACK>(SendHandle::SendGS_GUILD_CHANGE_NICKNAME_REQ, nickName);
}
void GUI_GuildPreferencesWindow::OnClickDesc() {
    const std::string desc = ipt_Desc->value;
    const FailedReason refusal = GuildManager::CanSetTextGuildDesc(desc);
    if (refusal != FailedReason::NONE) return GuildManager::ShowFailedMessage(refusal);
    // The text is remembered just when the request was really started. If an earlier one is still
    // running, its text must stay, as that is the one the server will save.
    if (AskOnce<proto::GS_GUILD_CHANGE_DESC_ACK>(SendHandle::SendGS_GUILD_CHANGE_DESC_REQ, desc)) m_sentDesc = desc;
}
void GUI_GuildPreferencesWindow::LeaveTexts(const std::function<void()>& leave) {
    const bool isOnItsWay = IsAsking<proto::GS_GUILD_CHANGE_DESC_ACK>();
    // While the request runs, the guild data still holds the old text. With "A" saved and "B"
    // sent, an input of "B" counts as saved and "C" doesn't.
    const bool isSaved = *ipt_Desc->value == (isOnItsWay ? m_sentDesc : MyGuild::BaseInfo().GuildDesc);
    // Someone who is no longer offered the page couldn't save the text anyway, so the question is
    // skipped. Name and tag aren't looked at here.
    isSaved || !IsOffered(kDescription) ? leave() : AskToLose(*this, leave);
}
void GUI_GuildPreferencesWindow::OnGoBackFromTitleMenu() {
    // Names the base class on purpose: a plain call would come back to this override and ask
    // again.
    LeaveTexts([this] { IUseWindowTitleMenuBar::OnGoBackFromTitleMenu(); });
}

// Who may join

Me::JoinOption GUI_GuildPreferencesWindow::TypedJoinOption() const {
    // Adds the 1 that Begin took off, so tab 2 gives type 3 again. An empty input gives no number.
    return {joinTypes.Selected() + 1, ParseNumber<std::int64_t>(*ipt_JoinLevel->value),
            ParseNumber<std::int64_t>(*ipt_JoinPower->value)};
}
void GUI_GuildPreferencesWindow::ShowJoinOption() {
    const GuildBaseInfoObj& guild = MyGuild::BaseInfo();
    // A missing number is unequal to every saved one, so an emptied input leaves the button
    // usable; OnClickJoinOption then explains the problem.
    SetUsable(btn_JoinOption,
              TypedJoinOption() != JoinOption{static_cast<int>(guild.JoinType), guild.JoinLevel, guild.JoinPower});
}
void GUI_GuildPreferencesWindow::OnJoinType(int) {
    ShowJoinOption();
}
// Restores the previous text if the new one is no number. Returns whether there is a number.
static bool KeepNumber(Input& input, std::string& before) {
    // Empty text is let through, or the player couldn't clear the input to type a new number. With
    // "12" before, "12x" is put back to "12" and gives false; empty text is remembered and also
    // gives false.
    if (!input.value->empty() && !ParseNumber<std::int64_t>(*input.value)) {
        input.value = std::string(before);
        return false;
    }
    before = input.value;
    return !before.empty();
}
void GUI_GuildPreferencesWindow::OnJoinLevel() {
    if (KeepNumber(*ipt_JoinLevel, m_joinLevel)) {
        // The allowed range comes from the levels that the headquarters has in the building table.
        std::int64_t least = INT64_MAX, most = 0;
        for (const BuildingRow& row : COMMON_BUILDING_INFO::Instance().GetTABLE()) {
            if (row.KIND != static_cast<std::int64_t>(eBuildingKind::HEAD_QUARTER)) continue;
            least = std::min(least, row.GetLevel());
            most = std::max(most, row.GetLevel());
        }
        const std::int64_t typed = *ParseNumber<std::int64_t>(m_joinLevel);
        // With levels 1 to 30, a typed 45 becomes 30 and a 0 becomes 1. If the table had no
        // headquarters, least would still be INT64_MAX and most 0; the inner min then makes both
        // ends 0, and so the level.
        const std::int64_t level = std::max(std::min(typed, most), std::min(least, most));
        // Input and remembered text change together, so a later wrong key restores the corrected
        // level.
        if (level != typed) ipt_JoinLevel->value = m_joinLevel = std::to_string(level);
    }
    ShowJoinOption();
}
void GUI_GuildPreferencesWindow::OnJoinPower() {
    // The result isn't needed, as power has no upper or lower bound to be fitted to here.
    KeepNumber(*ipt_JoinPower, m_joinPower);
    ShowJoinOption();
}
void GUI_GuildPreferencesWindow::OnClickJoinOption() {
    const auto [type, level, power] = TypedJoinOption();
    // Turns a missing number into -1, so one test refuses both missing and negative values. The
    // dereferences below depend on it.
    if (level.value_or(-1) < 0 || power.value_or(-1) < 0) {
        return void(ToastMessage::Show(Util::Text("E_GUILD_UI_JOIN_CONDITION_CHANGE")));
    }
    // The request takes power before level, the reverse of JoinOption.
    AskOnce<proto::GS_GUILD_CHANGE_JOIN_OPTION_ACK>(SendHandle::SendGS_GUILD_CHANGE_JOIN_OPTION_REQ, type, *power,
                                                    static_cast<std::int32_t>(*level));
}

// Names of ranks

void GUI_GuildPreferencesWindow::ShowRankNames() {
    std::vector<RankRow> rows;
    // Goes from rank 5 down to 1, so a rank keeps its position: rank 5 is row 0, rank 1 is row 4.
    // The lookup of the earlier row below relies on that.
    for (int rank = 5; rank > 0; --rank) {
        const auto each = static_cast<EnumGuildMemberRank>(rank);
        RankRow& row = rows.emplace_back(each, MyGuild::GetRankName(each), MyGuild::GetRankName(each));
        const auto* const before = sheet_RankNames->GetItemData<RankRow>(static_cast<int>(rows.size()) - 1);
        // Unsent text is carried over when another rank's name changes. With the name "Elder" and
        // "Sage" typed, the new row still has "Sage"; an untouched row takes the new name for
        // both.
        if (before && before->typed != before->name) row.typed = before->typed;  // the player may still be typing
    }
    sheet_RankNames->ShowItems<RankBlock>(std::move(rows), &RankRow::rank);
}
void GUI_GuildPreferencesWindow::RankBlock::OnInitialized() {
    NotifyOnClick(btn_Rename);
    ipt_RankName->onChange.add({this, &RankBlock::OnTyped});
}
void GUI_GuildPreferencesWindow::RankBlock::OnUpdatedBlock(const RankRow& row) {
    // Shows the typed text and not the name, so an input filled again for its row doesn't lose
    // what was entered.
    ipt_RankName->value = std::string(row.typed);
}
void GUI_GuildPreferencesWindow::RankBlock::OnTyped() {
    // Stores the text in the row, where OnRename and ShowRankNames read it. A block without a row
    // has nowhere to store it.
    if (RankRow* const row = GetItemData()) row->typed = ipt_RankName->value;
}
void GUI_GuildPreferencesWindow::OnRename(RankRow& row) {
    FailedReason refusal = GuildManager::CanSetTextGuildRankName(row.typed);
    // The second check runs just when the text itself is acceptable, so the player sees the first
    // reason that applies.
    if (refusal == FailedReason::NONE) refusal = GuildManager::CanRenameRankName(row.rank, row.typed);
    if (refusal != FailedReason::NONE) return GuildManager::ShowFailedMessage(refusal);
    // Keyed by rank, so that renaming one rank is told apart from renaming another.
    AskOnceFor<proto::GS_GUILD_CHANGE_RANKNAME_ACK>(static_cast<std::uint64_t>(row.rank),
                                                    SendHandle::SendGS_GUILD_CHANGE_RANKNAME_REQ, row.rank, row.typed);
}
void GUI_GuildPreferencesWindow::OnRenamed(const DATA_BASE_INFO_GUILD_RANKNAME&) {
    // The names can also change while another page is open, and the message would make no sense
    // there.
    if (m_param.page == kRankNames) ToastMessage::Show(Util::Text("GUILD_UI_RANK_NAME_CHANGE"));
}

// Language and flag

void GUI_GuildPreferencesWindow::ShowLanguages() {
    std::vector<LanguageRow> rows;
    for (const eLANGUAGE_CODE code : Util::GetGuildUseLanguageTypeList()) {
        const int language = static_cast<int>(code);
        // The mark is part of the row, so a change of language alters two rows: the old one and
        // the new one.
        rows.push_back({language, language == MyGuild::BaseInfo().Language});
    }
    sheet_Languages->ShowItems<LanguageBlock>(std::move(rows), &LanguageRow::language);
}
void GUI_GuildPreferencesWindow::LanguageBlock::OnUpdatedBlock(const LanguageRow& row) {
    lbl_Language->text = Util::GetLanguageName(row.language);
    Show(go_Selected, row.isOurs);
}
void GUI_GuildPreferencesWindow::OnLanguage(LanguageRow& row) {
    // The current language needs no request.
    if (row.isOurs) return;
    AskOnce<proto::GS_GUILD_CHANGE_LANGUAGE_ACK>(SendHandle::SendGS_GUILD_CHANGE_LANGUAGE_REQ, row.language);
}
void GUI_GuildPreferencesWindow::ShowNations() {
    Util::SpriteTo(spr_Nationality, Util::GetGuildNationalitySpriteKey(MyGuild::BaseInfo().Nationality));
    // A nationality is a plain number and serves as its own key. The blocks are those of the
    // popup, but a click here sends the change directly.
    sheet_Nations->ShowItems<GUI_GuildNationalityPopup::Block>(GUI_GuildNationalityPopup::AllNations(),
                                                               std::identity());
}
void GUI_GuildPreferencesWindow::OnNation(int& nationality) {
    if (nationality == MyGuild::BaseInfo().Nationality) return;
    AskOnce<proto::GS_GUILD_CHANGE_NATIONALITY_ACK>(SendHandle::SendGS_GUILD_CHANGE_NATIONALITY_REQ, nationality);
}

// The alliance

void GUI_GuildPreferencesWindow::ShowAlliance() {
    // The page is drawn at once with the data at hand; the alliance events bound in OnBuilt draw
    // it again when newer data comes in.
    if (MyGuild::GuildAllianceGroupContainer().IsNeedRefresh) {
        AskOnce<proto::GS_ALLIANCE_INFO_REFRESH_ACK>(SendHandle::SendGS_ALLIANCE_INFO_REFRESH_REQ);
    }
    alliance->ShowAll();
}
void GUI_GuildPreferencesWindow::OnPlace(GuildAlliancePage::ItemData& item) {
    // A free place has no guild to visit.
    if (item.guild.GuildID.IsEmpty()) return;
    // The id is copied because the player may first be asked about unsaved text, and the row may
    // have changed by then.
    LeaveTexts([this, guild = item.guild.GuildID] {
        AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, guild);
    });
}
void GUI_GuildPreferencesWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    // The target is set before the window is left, so it is in place for whatever opens next.
    if (answer.GuildInfo()) GuildAllianceManager::TargetGuildID = answer.GuildInfo()->GuildID();
    GoToGuild(answer, *this, m_param);
}
// The top place holds the guild above, the others hold guilds below. Adding therefore looks for a
// parent or for a child, while removing means quitting at the top and kicking elsewhere.
void GUI_GuildPreferencesWindow::OnChangePlace(GuildAlliancePage::ItemData& item, int action) {
    if (action == GuildAlliancePage::Block::Add) {
        const GUI_GuildAllianceWindow::PARAM wanted{.RequestParent = item.bIsTop, .RequestChild = !item.bIsTop};
        // Both the wish and the current page are kept by value until the player has agreed to
        // leave.
        LeaveTexts([this, wanted] { LeaveFor("GUI_GuildAllianceWindow", m_param, wanted); });
    } else if (item.bIsTop) {
        Ask(Util::TextFormat("GUILD_UI_GUILD_GROUP_EXIT_DESC", item.guild.NickName), &Me::Quit);
    } else {
        Ask(Util::TextFormat("GUILD_UI_GUILD_GROUP_DELETE_DESC", item.guild.NickName), &Me::Kick, item.guild.GuildID);
    }
}
void GUI_GuildPreferencesWindow::Quit() {
    AskOnce<proto::GS_ALLIANCE_QUIT_ACK>(SendHandle::SendGS_ALLIANCE_QUIT_REQ);
}
void GUI_GuildPreferencesWindow::Kick(ObjID guild) {
    AskOnce<proto::GS_ALLIANCE_KICK_ACK>(SendHandle::SendGS_ALLIANCE_KICK_REQ, guild);
}
void GUI_GuildPreferencesWindow::OnApply(GuildAlliancePage::ApplyData& item, int answer) {
    if (answer == GuildAlliancePage::ApplyBlock::Accept) {
        // Refers to the item by reference, so it must be called before this method returns and
        // can't be stored.
        const auto accept = [&] { return Util::Send_Alliance_Apply_Assign(item.sender, item.receiver); };
        const std::uint64_t row = item.sender.DatabaseID();
        // The same function sends on both kinds of server, but the answer has another type on
        // world war servers, and the request must wait for the right one.
        RuntimeData::IsServerType(EnumGameServerType::WorldWar)
            ? AskOnceFor<proto::GS_WORLDWAR_ALLIANCE_APPLY_ASSIGN_ACK>(row, accept)
            : AskOnceFor<proto::GS_ALLIANCE_APPLY_ASSIGN_ACK>(row, accept);
    } else {
        // Keyed by the applicant like the acceptance, so that applications from several guilds are
        // told apart.
        AskOnceFor<proto::GS_ALLIANCE_REFUSE_APPLY_ACK>(
            item.sender.DatabaseID(), SendHandle::SendGS_ALLIANCE_REFUSE_APPLY_REQ, item.sender, item.receiver);
    }
}

static const Named<GUI_GuildPreferencesWindow> s_named;

}  // namespace game
