/*
 * Shows what the next grade of one stat of a unit would bring, what it costs and how likely it is,
 * then asks the server to try it. Each drawing step reads a fresh Enhancement for the unit and
 * stat, and the popup closes itself when there is no further step. A click leads through the
 * payment question to the request, and the answer opens the result popup. m_handsOver links these
 * steps: it tells the closing code whether another popup carries the process on.
 */
#include "ui/troops/GUI_UnitReinforcePopup.h"

#include "core/events/Raise.h"
#include "core/text/Format.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "net/proto/GS_UNIT.h"
#include "requests/Troops.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "ui/troops/GUI_UnitReinforceResultPopup.h"

namespace game {

void GUI_UnitReinforcePopup::OnBuilt() {
    using Me = GUI_UnitReinforcePopup;
    TakeParam(m_param);
    Draws(&Me::CheckStep);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM});
    costs.Bind(*this, [this] { return Param(m_param); }, {DisplayID<GUI_UnitProductWindow>()});
    costs.tellsLack = true;
    costs.windowBelow = [this] { return GUI_UnitProductWindow::WayTo(m_param.unit.Category(), m_param.unit); };
    BindControlEvent(btn_Reinforce, &Me::OnClickReinforce);
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_UNIT_STAT_ENHANCE);
    m_closeButtons.push_back(btn_Cancel);
    ReceiveAnswer(&Me::OnAnswered);
}
void GUI_UnitReinforcePopup::OnOpened(const Param&) {
    // Clears what an earlier opening left behind; a stale true would keep OnClosed from raising
    // the completion event.
    m_handsOver = false;
}
void GUI_UnitReinforcePopup::CheckStep() {  // closes the popup when there is none
    const Enhancement step(m_param.unit, m_param.stat);
    if (!step.stats.empty() && !step.isHighest) return;
    // With no stats and no highest grade this stays false, so closing reports completion. At the
    // highest grade the result popup takes over that duty.
    m_handsOver = step.isHighest;
    if (m_handsOver) {
        Open<GUI_UnitReinforceResultPopup>(
            {GUI_UnitReinforceResultPopup::State::AlreadyMax, m_param.unit, m_param.stat, step.grade});
    }
    Close();
}
void GUI_UnitReinforcePopup::OnClosed(bool) {
    // The result popup raises the same event when it ends the process, so raising it here too
    // would announce completion while the player is still being shown the result.
    if (!m_handsOver) Raise(ID::UI_UNIT_ENHANCE_PROCESS_COMPLETE);
}

void GUI_UnitReinforcePopup::ShowAll() {
    const Enhancement step(m_param.unit, m_param.stat);
    lbl_targetUnitTitle->text = step.title;
    lbl_Reinforce->text = Util::Text("COMMON_UNIT_UPGRADE_BUTTON_REINFORCE");
    lbl_Cancel->text = Util::Text("COMMON_UNIT_UPGRADE_BUTTON_CANCEL");
    lbl_currentEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_PRESENT_GRADE", step.grade);
    lbl_nextEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_NEXT_GRADE", step.grade + 1);
    // The rate counts hundredths of a percent: 2550 becomes 25.5. The cast keeps the fraction that
    // an integer division would drop.
    const auto percent = Format("{0}%", static_cast<float>(step.rate) / 100);
    lbl_SuccessProbability->text = Util::TextFormat("COMMON_UNIT_UPGRADE_SUCCESS_PROBABILLITY", *percent);
    for (UnitSlot* const card : {&*unitSlot_currentUnit, &*unitSlot_nextUnit}) {
        card->Show(m_param.unit, {.enhanced = 0, .card = UnitCard::ByType});
    }
    lbl_unitBuffTitle->text = Util::TextFormat("COMMON_UNIT_UPGRADE_UNIT_BUFF_TITLE");
    lbl_branchBuffTitle->text = Util::TextFormat("COMMON_UNIT_UPGRADE_ARM_BUFF_TITLE");
    ShowLines(list_unitBuffInfo, step.figures, true);
    ShowLines(list_branchBuffInfo, step.groupBuffs, true);
    ShowCosts(step);
}
void GUI_UnitReinforcePopup::ShowCosts(const Enhancement& step) {
    lbl_EnhanceConsumptions->text = Util::Text("COMMON_UNIT_UPGRADE_COST");
    std::vector<Need> rows;
    for (const ObjID& cost : step.costs) rows.push_back(NeedOfAmount(cost));
    costs.Show(std::move(rows));
    // Asked after Show, so that the answer belongs to the rows just handed over and not to those
    // of an earlier grade.
    SetUsable(btn_Reinforce, costs.Met());
}

void GUI_UnitReinforcePopup::OnClickReinforce() {
    AskToPay(PaidWith::Resources, Util::Text("COMMON_UNIT_UPGRADE_INFORMATION_POPUP"),
             &GUI_UnitReinforcePopup::Enhance);
}
void GUI_UnitReinforcePopup::Enhance() {
    // Read anew instead of being kept from the drawing, so the request names the grade as it
    // stands now.
    const Enhancement step(m_param.unit, m_param.stat);
    if (AskOnce<proto::GS_UNIT_STAT_ENHANCE_ACK>(SendHandle::SendGS_UNIT_STAT_ENHANCE_REQ, step.stats,
                                                 m_param.unit.ContentID(), step.grade)) {
        // The result popup needs the grade from before the attempt, and the unit's own grade may
        // have moved on when the answer arrives.
        m_grade = step.grade;
    }
}
void GUI_UnitReinforcePopup::OnAnswered(const proto::GS_UNIT_STAT_ENHANCE_ACK& answer) {
    using enum GUI_UnitReinforceResultPopup::State;
    // Has to precede Close, because OnClosed reads it.
    m_handsOver = true;
    Open<GUI_UnitReinforceResultPopup>({answer.IsSucceed() ? Succeed : Failed, m_param.unit, m_param.stat, m_grade});
    Close();
}

static const Named<GUI_UnitReinforcePopup> s_named;

}  // namespace game
