#include "ui/battles/GUI_ScoutInfoPopup.h"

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
    if (!detail) return Close();
    const ScoutReport report(*detail);
    sheet->ClearAllItems();
    const auto add = [this](const ScoutMemberMailData& member) {
        ReportPlayer player = RowOf(member);
        const bool isFolded = m_folded.contains(player.id);
        player.isFolded = isFolded;
        sheet->AddItem<ReportPlayerBlock>(std::move(player));
        if (!isFolded) AddBelow(member);
    };
    ScoutMemberMailData target = report.target;
    target.name = Util::Text(target.name);
    if (!report.IsEmpty()) add(target);
    for (const ScoutMemberMailData& member : report.supportMembers) add(member);
}
ReportPlayer ScoutReportPopup::RowOf(const ScoutMemberMailData& player) const {
    ReportPlayer row = PlayerOf(player);
    row.isRed = true;
    return row;
}
void ScoutReportPopup::OnClickPlayer(const ReportPlayer& player) {
    if (m_folded.erase(player.id) == 0) m_folded.insert(player.id);
    ShowAll();
}

void GUI_ScoutInfoPopup::OnBuilt() {
    ScoutReportPopup::OnBuilt();
    BindControlEvent(btnBuffInfo, [this] { Open<GUI_ScoutReportBuffPopup>(m_param); });
}
void GUI_ScoutInfoPopup::AddBelow(const ScoutMemberMailData& player) {
    sheet->AddItems<ReportSquadsBlock>(InPairs(SquadsOf(player)));
}

void GUI_ScoutReportBuffPopup::OnBuilt() {
    ScoutReportPopup::OnBuilt();
    BindControlEvent(btnClose, [this] { Close(); });
}
ReportPlayer GUI_ScoutReportBuffPopup::RowOf(const ScoutMemberMailData& player) const {
    ReportPlayer row = ScoutReportPopup::RowOf(player);
    if (player.battlePower < 1) row.power.clear();
    return row;
}
void GUI_ScoutReportBuffPopup::AddBelow(const ScoutMemberMailData& player) {
    sheet->AddItems<ReportBuffBlock>(player.buffList);
}

static const Named<GUI_ScoutInfoPopup> s_named;
static const Named<GUI_ScoutReportBuffPopup> s_namedBuffs;

}  // namespace game
