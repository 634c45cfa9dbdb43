#include "ui/battles/GUI_ScoutInfoPopup.h"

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
        ReportPlayer player = PlayerOf(member);
        const bool isFolded = m_folded.contains(player.id);
        player.isFolded = isFolded;
        sheet->AddItem<ReportPlayerBlock>(std::move(player));
        if (!isFolded) AddBelow(member);
    };
    if (!report.IsEmpty()) add(report.target);
    for (const ScoutMemberMailData& member : report.supportMembers) add(member);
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
void GUI_ScoutReportBuffPopup::AddBelow(const ScoutMemberMailData& player) {
    sheet->AddItems<ReportBuffBlock>(player.buffList);
}

static const Named<GUI_ScoutInfoPopup> s_named;
static const Named<GUI_ScoutReportBuffPopup> s_namedBuffs;

}  // namespace game
