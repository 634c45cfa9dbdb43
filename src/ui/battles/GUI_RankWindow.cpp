/*
 * Lists the rankings of the chosen tab and view, with the player's place in each as RankingManager
 * holds it. The window sends two requests: the answer to one ends the loading state and fills the
 * list, the other brings the servers of the group. Until the first arrives the list stays empty,
 * whichever tab or view is selected. A timer keeps the remaining time current and asks for the
 * servers again when the grouping changes. A click on a row leads to the details of that ranking.
 */
#include "ui/battles/GUI_RankWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/base/ChronicleHelper.h"
#include "model/battles/RankingManager.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_RANK.h"
#include "requests/Battles.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/battles/RankTexts.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_RankWindow::OpenUI(Tab tab) {
    if (!RuntimeData::IsInAwayServer()) return void(Open<GUI_RankWindow>({.tab = tab}));
    ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
}
std::string GUI_RankWindow::MainTitle() const {
    return Util::Text("COMMON_UI_BUTTON_RANKING");
}

void GUI_RankWindow::OnBuilt() {
    using Me = GUI_RankWindow;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForRankings);
    tabs.Bind(this, &Me::OnTab);
    views.Bind(this, &Me::OnView);
    // A tap goes to OnTapView first, which may refuse it. OnView deals with a view that has been
    // selected.
    views.onTap = {this, &Me::OnTapView};
    rolling->way = RollingText::Way::Left;
    rolling->speed = 50;
    Draws(&Me::NameTabs);
    Draws(&Me::ShowRankings);
    Draws(&Me::ShowServers);
    // The interval is well below a second, so the remaining time doesn't visibly skip seconds.
    Every(300ms, &Me::PassTime);
    ReceivePacket(&Me::OnRanked);
    ReceivePacket(&Me::OnGroup);
    BindSheetEvent(m_sheetRankMain, eSheetEvent::ItemClicked, &Me::OnClickRanking);
    BindHelp(m_btnRankGroupHelp, CLIENT_HELP_POPUP_INFO::KIND_RANK_GROUP);
}
// Brings the tabs and views in line with m_param. OnTab and OnView write later selections back
// into it, so it describes what is on screen when OnClickRanking hands it to LeaveFor.
void GUI_RankWindow::Begin() {
    tabs.Select(m_param.tab);
    views.Select(m_param.view);
}
static std::int64_t GroupNow() {
    return ChronicleHelper::TryGetMaxValue(EnumChronicleCategory::ServerRankingGroupKIND).value;
}
void GUI_RankWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_RANKING);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
    // PassTime compares with this value. Setting it here keeps the first tick from taking the
    // current grouping for a change and sending the request again.
    m_group = GroupNow();
    // Holds the list empty until OnRanked, so places from before this opening don't appear as
    // current ones.
    m_isLoading = true;
}
void GUI_RankWindow::AskForRankings() {
    SendHandle::SendGS_RANK_SIMPLE_REQ();
    SendHandle::SendGS_RANK_GROUP_SERVER_LIST_REQ();
}

// The player's server or its group

void GUI_RankWindow::OnTapView(int view) {
    // A tap on the selected view ends before the requirement is checked. If the group view isn't
    // open yet, the notice gives the reason and the old view stays selected.
    if (view == views.Selected()) return;
    if (view == GROUP_SERVER) {
        const auto [isOpen, why] = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::ServerRankingGroupOpen, 0);
        if (!isOpen) return void(ToastMessage::Show(why));
    }
    views.Select(view);
}
void GUI_RankWindow::OnView(int view) {
    m_param.view = static_cast<View>(view);
    ShowRankings();
    ShowServers();
}
void GUI_RankWindow::ShowServers() {
    const bool isOfGroup = m_param.view == GROUP_SERVER;
    std::string servers = isOfGroup ? "" : std::to_string(LocalData::ServerID);
    for (const std::int64_t server : m_groupServers) {
        // The comma is added only once the text has content: servers 3, 5 and 8 become "3, 5, 8".
        // Before the group's servers have arrived, the group view shows an empty text.
        if (isOfGroup) servers += (servers.empty() ? "" : ", ") + std::to_string(server);
    }
    m_labelRollingServerView->text = servers;
    const auto end =
        ChronicleHelper::TryGetChronicleContentEndTime(EnumChronicleCategory::ServerRankingGroupKIND, m_group);
    Show(m_labelRankGroupRemainTime, isOfGroup);
    // A grouping without a known end leaves the label empty rather than showing a wrong time.
    m_labelRankGroupRemainTime->text = end ? Util::RealTimeSpanToDigitalString(*end) : "";
}
void GUI_RankWindow::PassTime() {
    // The exchange stores the new grouping while returning the old one, so a change leads to one
    // request instead of one at every tick. The old servers stay on screen until OnGroup replaces
    // them.
    const std::int64_t before = std::exchange(m_group, GroupNow());
    if (m_group != before) SendHandle::SendGS_RANK_GROUP_SERVER_LIST_REQ();
    ShowServers();
}
void GUI_RankWindow::OnGroup(const proto::GS_RANK_GROUP_SERVER_LIST_ACK& answer) {
    m_groupServers = {answer.ServerID().begin(), answer.ServerID().end()};
    // The servers are shown in ascending order, whatever order the answer has.
    std::ranges::sort(m_groupServers);
    ShowServers();
}

// The rankings

static std::span<const EnumRankingPointType> PointsOf(GUI_RankWindow::Tab tab) {
    using enum EnumRankingPointType;
    // Points that have no name in EnumRankingPointType.
    constexpr EnumRankingPointType kCastle{3}, kCommanderRank{61}, kKilledPlayers{70}, kKilledTerrorists{71},
        kKilledEmpire{72}, kMines{73}, kCities{74};
    // The order in these lists is the order of the rows on screen. The arrays are static because
    // the returned span only points at them.
    static constexpr EnumRankingPointType kPersonal[] = {BattlePoint,       kCastle,          kKilledPlayers,
                                                         kKilledTerrorists, kKilledEmpire,    ForgottenLab,
                                                         kCommanderRank,    NanoModeKillCount};
    static constexpr EnumRankingPointType kGuild[] = {BattlePoint,   kKilledPlayers, kKilledTerrorists,
                                                      kKilledEmpire, kMines,         kCities};
    static constexpr EnumRankingPointType kDetail[] = {
        BattlePointCommander, BattlePointBuilding,           BattlePointHero,
        BattlePointUnit,      BattlePointCommanderEquipment, BattlePointLap};
    if (tab == GUI_RankWindow::PERSONAL) return kPersonal;
    if (tab == GUI_RankWindow::GUILD) return kGuild;
    return kDetail;
}
// Joins the player's standing with the title and icon from the table. A kind without a row keeps
// both empty, and its block then hides the icon.
static GUI_RankWindow::Ranking RankingOf(std::int64_t kind) {
    const RankingManager::RankInfo& own = Global::RankingManager().GetRanking(static_cast<std::int32_t>(kind));
    GUI_RankWindow::Ranking ranking{
        .kind = kind, .place = own.myRankCur, .risen = own.Risen(), .point = own.myRankingPoint};
    if (const auto* const row = COMMON_RANKING_INFO::Instance().GetTABLE(kind)) {
        ranking.title = Util::Text(row->Text);
        ranking.icon = row->RankingWindowSpriteKey;
    }
    return ranking;
}
void GUI_RankWindow::ShowRankings() {
    std::vector<Ranking> rows;
    const auto& table = COMMON_RANKING_INFO::Instance();
    // Only the GUILD tab ranks guilds; PERSONAL and DETAIL both rank users. The view then decides
    // which lookup turns target and points into a kind, so the same points lead to separate
    // rankings for the server and the group.
    const auto target = m_param.tab == GUILD ? EnumRankingTargetKind::Guild : EnumRankingTargetKind::User;
    for (const EnumRankingPointType points : PointsOf(m_param.tab)) {
        // Leaving the loop instead of the method still hands the sheet an empty list, which clears
        // the earlier rows.
        if (m_isLoading) break;
        rows.push_back(RankingOf(m_param.view == GROUP_SERVER ? table.GetChronicleGroupRankingKind(target, points)
                                                              : table.GetRankingKind(target, points)));
    }
    m_sheetRankMain->SetItems<Block>(std::move(rows));
    m_sheetRankMain->SetViewPositionToItemAt(0);
}
void GUI_RankWindow::NameTabs() {
    Util::TextTo(lblTab[PERSONAL], "COMMON_UI_BUTTON_PRIVATE");
    Util::TextTo(lblTab[GUILD], "COMMON_UI_BUTTON_ALLIANCE");
    Util::TextTo(lblTab[DETAIL], "COMMON_RANKING_RANKER");
}
void GUI_RankWindow::OnTab(int tab) {
    m_param.tab = static_cast<Tab>(tab);
    ShowRankings();
}
// The answer itself isn't read here, since the rows take their numbers from RankingManager.
void GUI_RankWindow::OnRanked(const proto::GS_RANK_SIMPLE_ACK&) {
    m_isLoading = false;
    ShowRankings();
}
void GUI_RankWindow::Block::OnUpdatedBlock(const Ranking& row) {
    Show(spr_icon, !row.icon.empty());
    Util::SpriteTo(spr_icon, row.icon);
    Show(spr_rankingTrend, row.risen != 0);
    Show(spr_rankingTrendNoChange, row.risen == 0);
    // A risen of 3 shows the up arrow and -2 the down arrow. For 0 the down arrow is chosen too,
    // but it is hidden above.
    Util::SpriteTo(spr_rankingTrend, row.risen > 0 ? "SPR_RANKING_UP" : "SPR_RANKING_DOWN");
    lbl_title->text = row.title;
    lbl_battlePower->text = Util::RankPointText(row.kind, row.point);
    lbl_ranking->text = Util::RankText(row.place);
}

void GUI_RankWindow::OnClickRanking(Ranking& ranking) {
    using enum EnumRankingPointType;
    constexpr int kServerGroup = 6;
    const auto* const row = COMMON_RANKING_INFO::Instance().GetTABLE(ranking.kind);
    const auto points = row ? static_cast<EnumRankingPointType>(row->PointType) : EnumRankingPointType();
    // The reward button needs all of this: a known ranking, not of a server group, of users, and
    // for one of two kinds of points. The BattlePoint ranking of guilds, for example, opens
    // without it.
    const bool hasRewards = row && row->ServerType != kServerGroup &&
                            row->TargetKind == static_cast<int>(EnumRankingTargetKind::User) &&
                            (points == ForgottenLab || points == BattlePoint);
    LeaveFor(DisplayID<GUI_RankDetailWindow>(), m_param,
             GUI_RankDetailWindow::PARAM{.ranking = ranking.kind, .showRewardButton = hasRewards});
}

static const Named<GUI_RankWindow> s_named;

}  // namespace game
