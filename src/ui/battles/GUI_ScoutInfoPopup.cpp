/*
 * Rebuilds the rows of a scouting report from the stored mail whenever it is drawn: each player,
 * then the rows below unless that player is folded. The shared base does this, and the two popups
 * decide through virtual methods what stands below a player, squads in one and buffs in the other.
 * A click only changes the set of folded ids and draws again.
 */
#include "ui/battles/GUI_ScoutInfoPopup.h"

#include <algorithm>
#include <iterator>

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/ScoutReport.h"

namespace game {

void ScoutReportPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&ScoutReportPopup::ShowAll);
    BindSheetEvent(sheet, eSheetEvent::ItemClicked, &ScoutReportPopup::OnClickPlayer);
}
void ScoutReportPopup::ShowAll() {
    const auto detail = User::MailDetailContainer().GetData(m_param.detailID);
    // The mail may no longer be there when a redraw comes, and then there is nothing left to show.
    if (!detail) return Close();
    const ScoutReport report(*detail);
    std::vector<ReportRow> rows;
    const auto add = [&](const ScoutMemberMailData& member) {
        ReportPlayer player = RowOf(member);
        const bool isFolded = m_folded.contains(player.id);
        player.isFolded = isFolded;
        rows.emplace_back(std::move(player));
        if (!isFolded) std::ranges::move(RowsBelow(member), std::back_inserter(rows));
    };
    // A copy, because the target's name is a text key that has to be replaced by its text. The
    // names of supporting members are used as they are.
    ScoutMemberMailData target = report.target;
    target.name = Util::Text(target.name);
    // An empty report has no target row, but supporting members are still listed.
    if (!report.IsEmpty()) add(target);
    for (const ScoutMemberMailData& member : report.supportMembers) add(member);
    ShowReport(*sheet, std::move(rows));
}
ReportPlayer ScoutReportPopup::RowOf(const ScoutMemberMailData& player) const {
    ReportPlayer row = PlayerOf(player);
    row.isRed = true;
    return row;
}
void ScoutReportPopup::OnClickPlayer(const ReportPlayer& player) {
    // Erasing nothing means the player was unfolded, so the id is added; otherwise erasing has
    // already unfolded them. ShowAll then replaces the rows, so don't use the player after that
    // call.
    if (m_folded.erase(player.id) == 0) m_folded.insert(player.id);
    ShowAll();
}

void GUI_ScoutInfoPopup::OnBuilt() {
    ScoutReportPopup::OnBuilt();
    // Hands on the same parameter, so the buffs come from the same mail.
    BindControlEvent(btnBuffInfo, [this] { Open<GUI_ScoutReportBuffPopup>(m_param); });
}
std::vector<ReportRow> GUI_ScoutInfoPopup::RowsBelow(const ScoutMemberMailData& player) const {
    const std::vector<ReportSquads> squads = InPairs(SquadsOf(player));
    return {squads.begin(), squads.end()};
}

void GUI_ScoutReportBuffPopup::OnBuilt() {
    ScoutReportPopup::OnBuilt();
    BindControlEvent(btnClose, [this] { Close(); });
}
ReportPlayer GUI_ScoutReportBuffPopup::RowOf(const ScoutMemberMailData& player) const {
    ReportPlayer row = ScoutReportPopup::RowOf(player);
    // Without battle power the text is left empty, so no zero appears.
    if (player.battlePower < 1) row.power.clear();
    return row;
}
std::vector<ReportRow> GUI_ScoutReportBuffPopup::RowsBelow(const ScoutMemberMailData& player) const {
    return {player.buffList.begin(), player.buffList.end()};
}

static const Named<GUI_ScoutInfoPopup> s_named;
static const Named<GUI_ScoutReportBuffPopup> s_namedBuffs;

}  // namespace game
