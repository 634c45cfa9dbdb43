/*
 * Builds a BattleReport from the stored mail detail on each draw and lists each side's players
 * with their buffs beneath them. The only state between draws is m_folded, the ids of players
 * whose buffs are hidden; a click changes it and draws again.
 */
#include "ui/battles/GUI_BattleBuffPopup.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/mail/BattleReport.h"
#include "model/mail/MailDetailContainer.h"

namespace game {

void GUI_BattleBuffPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_BattleBuffPopup::ShowAll);
    for (const Side* const side : {&*attacker, &*defender}) {
        BindSheetEvent(side->sheet, eSheetEvent::ItemClicked, &GUI_BattleBuffPopup::OnClickPlayer);
    }
}
void GUI_BattleBuffPopup::OnOpened(const Param&) {
    // Folds from an earlier opening must not carry over to another battle.
    m_folded.clear();
}

static void ShowSide(const GUI_BattleBuffPopup::Side& side, const std::vector<BattleUserMailData>& members,
                     const BattleLeaderMailData& leader, bool hasWon, const std::set<ObjID>& folded) {
    Show(side.go_WinTitle, hasWon);
    Show(side.go_LoseTitle, !hasWon);
    std::vector<ReportRow> rows;
    for (const BattleUserMailData& member : members) {
        ReportPlayer player = PlayerOf(member, leader);
        // Looked up by member.objID, while OnClickPlayer stores player.id, so PlayerOf has to give
        // both the same value.
        player.isFolded = folded.contains(member.objID);
        rows.emplace_back(player);
        // A folded player keeps the heading row. Two players with 3 and 2 buffs make 7 rows;
        // folding the first leaves 4.
        if (!*player.isFolded) rows.insert(rows.end(), member.buffList.begin(), member.buffList.end());
    }
    ShowReport(*side.sheet, std::move(rows));
}
void GUI_BattleBuffPopup::ShowAll() {
    const auto detail = User::MailDetailContainer().GetData(m_param.detailID);
    if (!detail) return Close();
    lbl_Title->text = Util::Text("COMMON_BUTTON_BUFF_INFO");
    const BattleReport report(*detail);
    ShowSide(*attacker, report.attackerMembers, report.attackerLeader, report.WinSide == TeamSide::TEAM_SIDE_ATTACKER,
             m_folded);
    ShowSide(*defender, report.defenderMembers, report.defenderLeader, report.WinSide == TeamSide::TEAM_SIDE_DEFENDER,
             m_folded);
}
void GUI_BattleBuffPopup::OnClickPlayer(const ReportPlayer& player) {
    // erase returns 0 if the player was not folded, and only then is the id added, so each click
    // toggles.
    if (m_folded.erase(player.id) == 0) m_folded.insert(player.id);
    ShowAll();
}

static const Named<GUI_BattleBuffPopup> s_named;

}  // namespace game
