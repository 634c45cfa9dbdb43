/*
 * Builds one sheet of rows for each side of a battle from a stored mail detail. ShowAll looks up
 * the detail by its id and hands each side's members to ShowSide, which turns them into player
 * rows followed by squad rows. A touch on a squad changes the row data itself, then the sheets
 * redraw what is visible.
 */
#include "ui/battles/GUI_BattleReportDetailPopup.h"

#include <algorithm>
#include <iterator>

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/mail/BattleReport.h"
#include "model/mail/MailDetailContainer.h"
#include "ui/battles/GUI_BattleBuffPopup.h"

namespace game {

void GUI_BattleReportDetailPopup::OnBuilt() {
    using Me = GUI_BattleReportDetailPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_close, [this] { Close(); });
    BindControlEvent(btn_buffInfo, &Me::OnClickBuffInfo);
    for (const Side* const side : {&*attacker, &*defender}) {
        BindSheetEvent(side->sheet, eSheetEvent::ItemNotify, &Me::OnClickLosses);
    }
}

void GUI_BattleReportDetailPopup::OnRefreshed(const Param&, bool opening) {
    // Later refreshes keep the place to which the player has scrolled.
    if (!opening) return;
    for (const Side* const side : {&*attacker, &*defender}) side->sheet->SetViewPositionToItemAt(0);
}

static void ShowSide(const GUI_BattleReportDetailPopup::Side& side, const std::vector<BattleUserMailData>& members,
                     const BattleLeaderMailData& leader, bool hasWon, bool isRed) {
    Show(side.go_WinTitle, hasWon);
    Show(side.go_LoseTitle, !hasWon);
    std::vector<ReportRow> rows;
    bool hasSquads = false;
    for (const BattleUserMailData& member : members) {
        ReportPlayer player = PlayerOf(member, leader);
        player.isRed = isRed;
        rows.emplace_back(std::move(player));
        std::ranges::copy(InPairs(SquadsOf(member)), std::back_inserter(rows));
        // One member with a squad is enough to hide the notice; a side without members shows it.
        hasSquads |= !member.squadList.empty();
    }
    ShowReport(*side.sheet, std::move(rows));
    Show(side.go_EmptyNotice, !hasSquads);
}
void GUI_BattleReportDetailPopup::ShowAll() {
    const auto detail = User::MailDetailContainer().GetData(m_param.detailID);
    // The detail may be gone from the container, and then there is nothing to draw.
    if (!detail) return Close();
    m_lblTitle->text = Util::Text("COMMON_BUTTON_SHOW_BATTLE_DETAIL");
    const BattleReport report(*detail);
    ShowSide(*attacker, report.attackerMembers, report.attackerLeader, report.WinSide == TeamSide::TEAM_SIDE_ATTACKER,
             false);
    ShowSide(*defender, report.defenderMembers, report.defenderLeader, report.WinSide == TeamSide::TEAM_SIDE_DEFENDER,
             true);
}

void GUI_BattleReportDetailPopup::OnClickBuffInfo() {
    Open<GUI_BattleBuffPopup>({m_param.detailID});
}
// Only one squad's losses are explained at a time. A second touch hides them.
void GUI_BattleReportDetailPopup::OnClickLosses(ReportSquads& touched, int squad) {
    // This must be read before the loop clears it. With squad 1 explained, touching 1 gives -1 and
    // touching 0 gives 0.
    const int now = touched.explained == squad ? -1 : squad;
    for (const Side* const side : {&*attacker, &*defender}) {
        for (ReportSquads* const row : side->sheet->GetAllItemDatas<ReportSquads>()) row->explained = -1;
        // Set after the clearing in each pass, since the touched row may belong to either sheet,
        // and before that sheet redraws.
        touched.explained = now;
        side->sheet->UpdateItemsInViewport();
    }
}

static const Named<GUI_BattleReportDetailPopup> s_named;

}  // namespace game
