#include "ui/player/CommanderRank.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/field/Cities.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"
#include "ui/battles/GUI_RankDetailWindow.h"
#include "ui/player/GUI_CommanderWindow.h"

namespace game {

using Ranks = COMMON_COMMANDER_INSIGNIA_INFO;

void CommanderRank::RankBlock::OnUpdatedBlock(const RankRow& row) {
    Util::SetCommanderRankUI(wrapper_RankSlot, row.kind, false);
}
void CommanderRank::RequirementBlock::OnUpdatedBlock(const Requirement& row) {
    lbl_Require->text = row.text;
    Util::SpriteTo(spr_Icon, row.icon);
    Show(go_Check, row.isMet);
}

void GUI_CommanderWindow::BindRank() {
    rank->sheet_Ranks->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(rank->sheet_Ranks, eSheetEvent::ItemSelected, &GUI_CommanderWindow::OnChooseRank);
    BindControlEvent(rank->btn_Rank, &GUI_CommanderWindow::OnClickRanking);
    BindControlEvent(rank->btn_Salary, &GUI_CommanderWindow::OnClickSalary);
    BindControlEvent(rank->btn_RewardList, &GUI_CommanderWindow::OnClickRewards);
    Draws(&GUI_CommanderWindow::ShowRankHeader,
          {ID::DATA_BASE_INFO_USER, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::UI_RANK_HISTORY_UPDATED});
    Draws(&GUI_CommanderWindow::ShowRequirements,
          {ID::DATA_BASE_INFO_USER, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_BUILDING,
           ID::UI_RANK_HISTORY_UPDATED, ID::UPDATE_DATA_BASE_INFO_RANKING});
    Draws(&GUI_CommanderWindow::ShowSalary, {ID::UPDATE_COMMANDER_RECVED_TODAY_SALARY});
}

void GUI_CommanderWindow::ShowRankHeader() {
    if (m_at.page != Page::Rank) return;
    const std::int64_t kind = User::UserBaseData().Rank;
    const auto* const row = Ranks::Instance().GetTABLE(kind);
    const auto* const next = Ranks::Instance().GetTABLE(kind + 1);
    Util::SetCommanderRankUI(m_wrapper_Rank, row ? kind : 0, false);
    if (row) m_wrapper_Rank->SLOT().SetEffect("FX_UI_COMMANDERRANK_SHINE", false);
    GUI_RankSlot::SetGradeSprite(m_spr_Grade, row ? kind : -1);
    m_lblRankName->text = row ? Util::Text(row->Name) : std::string();
    rank->sheet_Reward->ShowItems<CommanderRank::RewardBlock>(
        row ? std::vector<ObjID>(row->Rewards.begin(), row->Rewards.end()) : std::vector<ObjID>(), &ObjID::ContentID);

    const auto& reached = User::UserBaseData().GetRankData();
    const auto since = reached.find(kind);
    const auto seconds = since == reached.end() ? 0 : static_cast<std::int64_t>(since->second);
    m_lblRankDate->text =
        row && seconds != 0 ? Util::DateTimeToStringFully(seconds * 1000, {.showAsUTC = true}) : std::string();

    const std::int64_t exp = User::UserRankExp(), from = row ? row->RequirementInsigniaPoint : 0;
    const std::int64_t to = next ? next->RequirementInsigniaPoint : 0;
    const bool isLast = to == 0 || to == from;
    m_lblRankExp->text = !row ? "" : isLast ? "-" : *Format("{0:N0}/{1:N0}", exp, to);
    m_pbarRank->value = !row ? 0 : isLast ? 1 : static_cast<float>(exp - from) / static_cast<float>(to - from);
}

// Selects the rank after the player's own.
void GUI_CommanderWindow::BeginRank() {
    const auto* const own = Ranks::Instance().GetTABLE(User::UserBaseData().Rank);
    std::vector<CommanderRank::RankRow> rows;
    int next = -1, last = 0;
    for (const auto& row : Ranks::Instance().GetTABLE()) {
        if (row.KIND < 1 || row.KIND > Ranks::SHOW_RANK_MAX || row.RANK == std::exchange(last, row.RANK)) continue;
        rows.push_back({row.KIND});
        if (own && row.RANK == own->RANK) next = static_cast<int>(rows.size());
    }
    const int count = static_cast<int>(rows.size());
    m_rank = next >= 0 && next < count ? rows[static_cast<std::size_t>(next)].kind : 0;
    rank->sheet_Ranks->SetItems<CommanderRank::RankBlock>(std::move(rows));
    if (next >= 0 && next < count) rank->sheet_Ranks->SelectItemAt(next);
    if (next >= 0) rank->sheet_Ranks->SetViewPositionToItemAt(std::min(next, count - 1));
    rank->sheet_Reward->SetViewPositionToItemAt(0);
}
void GUI_CommanderWindow::OnChooseRank(CommanderRank::RankRow& row) {
    m_rank = row.kind;
    ShowRequirements();
    rank->sheet_Require->SetViewPositionToItemAt(0);
}

static std::vector<CommanderRank::Requirement> RequirementsOf(const Ranks::tagTABLE& row) {
    std::vector<CommanderRank::Requirement> rows;
    const auto add = [&](std::int64_t needed, std::string_view textKey, std::string_view icon, bool isMet) {
        if (needed > 0) rows.push_back({Util::TextFormat(textKey, needed), icon, isMet});
    };
    constexpr std::string_view kPoints = "SPR_INSIGNIA_REQUIRE_POINT";
    const int place = Global::RankingManager().GetMyRankingInfo(RankingManager::KIND_PVP);  // 0: none
    const std::int64_t rallies = User::ResourcePointContainer().GetAmount(EnumResourcePoint::RallyCount);
    const bool hasRallied = rallies >= row.RequirementRally;
    add(row.RequirementInsigniaPoint, "COMMANDER_INSIGNIA_PROMOTION_CASE_001", kPoints,
        User::UserRankExp() >= row.RequirementInsigniaPoint);
    add(row.RequirementCommanderLV, "COMMANDER_INSIGNIA_PROMOTION_CASE_004", kPoints,
        User::UserLevel() >= row.RequirementCommanderLV);
    add(row.RequirementCastleLV, "COMMANDER_INSIGNIA_PROMOTION_CASE_005", kPoints,
        User::CastleLevel() >= row.RequirementCastleLV);
    add(row.RequirementPvPRank, "COMMANDER_INSIGNIA_PROMOTION_CASE_006", "SPR_INSIGNIA_REQUIRE_RANKING",
        place >= 1 && place <= row.RequirementPvPRank);
    add(row.RequirementRally, "COMMANDER_INSIGNIA_PROMOTION_CASE_008", "SPR_INSIGNIA_REQUIRE_RALLY", hasRallied);
    if (row.RequirementRally > 0 && !hasRallied) {
        rows.back().text += *Format(" ({0} / {1})", rallies, row.RequirementRally);
    }
    constexpr int kCapital = 3;
    const game::ObjID& guild = User::Instance().GuildID;
    add(row.CapitalOccupation, "COMMANDER_INSIGNIA_PROMOTION_CASE_003", "SPR_INSIGNIA_REQUIRE_CAPITAL",
        !guild.IsEmpty() && !Util::GetGuildCitys(guild, kCapital).empty());
    return rows;
}

void GUI_CommanderWindow::ShowRequirements() {
    if (m_at.page != Page::Rank) return;
    const auto* const row = Ranks::Instance().GetTABLE(m_rank);
    const bool isOpen = m_rank < Ranks::REQUIREMENT_SERVER_BATTLE, isReached = User::UserBaseData().Rank >= m_rank;
    const std::string name = row ? Util::Text(Ranks::GetRANKNameKey(row->RANK)) : std::string();
    rank->lbl_RequireTitle->text = row ? Util::TextFormat("COMMANDER_INSIGNIA_PROMOTION_CASE_TITLE", name) : name;
    Show(rank->lbl_NotOpened, row && !isOpen);
    Show(rank->go_Promoted, row && isOpen && isReached);
    rank->sheet_Require->SetItems<CommanderRank::RequirementBlock>(
        row && isOpen && !isReached ? RequirementsOf(*row) : std::vector<CommanderRank::Requirement>());

    const auto& reached = User::UserBaseData().GetRankData();
    const auto since = reached.find(m_rank);
    const auto seconds = since == reached.end() ? 0 : static_cast<std::int64_t>(since->second);
    rank->lbl_PromotedDate->text =
        seconds == 0 ? ""
                     : Util::TextFormat("COMMANDER_INSIGNIA_PROMOTED_DESC", Util::MakeTextNameTagOnly(User::UserName()),
                                        Util::DateTimeToStringFully(seconds * 1000, {.showAsUTC = true}), name);
}

void GUI_CommanderWindow::ShowSalary() {
    if (m_at.page != Page::Rank) return;
    const bool isTaken = User::UserBaseData().IsRecvedTodaySalary();
    Show(rank->go_Salary, !isTaken);
    Show(rank->go_SalaryCoolTime, isTaken);
    if (isTaken) rank->lbl_SalaryCoolTime->text = Util::DigitalStringRemainTimeToTomorrow();
}
void GUI_CommanderWindow::OnClickSalary() {
    if (User::UserBaseData().IsRecvedTodaySalary()) return;
    AskOnce<proto::GS_COMMANDER_RANK_REWARD_ACK>(SendHandle::SendGS_COMMANDER_RANK_REWARD_REQ);
}
void GUI_CommanderWindow::OnClickRanking() {
    LeaveFor(DisplayID<GUI_RankDetailWindow>(), m_at,
             GUI_RankDetailWindow::PARAM{.ranking = RankingManager::KIND_COMMANDER_RANK});
}
void GUI_CommanderWindow::OnClickRewards() {
    GuiScene()->OpenDisplay("GUI_CommanderRankRewardPopup");
}

}  // namespace game
