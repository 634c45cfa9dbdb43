/*
 * Plays the outcome of an attempt to enhance a unit and then reveals the changed figures, or shows
 * at once that the highest grade is reached. A refresh with new parameters resets the flags and
 * starts the routine that plays the animations; a touch can cut the first of them short.
 * Confirming is refused until that routine has finished. After an attempt, confirming leads back
 * to the popup for the next one, while any other way of closing raises the completion event.
 */
#include "ui/troops/GUI_UnitReinforceResultPopup.h"

#include "core/events/Raise.h"
#include "core/scene/AnimatorExtension.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "ui/troops/GUI_UnitReinforcePopup.h"

namespace game {

void GUI_UnitReinforceResultPopup::OnBuilt() {
    using Me = GUI_UnitReinforceResultPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_btnConfirm, &Me::OnClickConfirm);
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_UNIT_STAT_ENHANCE);
}
void GUI_UnitReinforceResultPopup::OnRefreshed(const Param& param, bool) {
    // A refresh without parameters leaves the flags and a running animation as they are.
    if (!param) return;
    m_goesOn = m_hasPlayed = false;
    // At the highest grade there is no attempt to play, so the player may confirm straight away.
    m_canConfirm = m_param.state == State::AlreadyMax;
    Show(anim_buffInfo, m_canConfirm);  // otherwise shown once the attempt has played
    // Stopped before a new one starts, or a routine left from the previous result could set
    // m_canConfirm in the middle of the new animation.
    m_result.stop();
    if (!m_canConfirm) m_result = run(PlayResult());
}
void GUI_UnitReinforceResultPopup::OnClosed(bool) {
    if (!m_goesOn) Raise(ID::UI_UNIT_ENHANCE_PROCESS_COMPLETE);
}

void GUI_UnitReinforceResultPopup::ShowAll() {
    if (m_param.state == State::None) return Close();
    // The grade is passed in, so the figures describe the step that was tried. Without it they
    // would follow the unit's present grade, which a success has raised.
    const Enhancement step(m_param.unit, m_param.stat, m_param.grade);
    const bool isMax = m_param.state == State::AlreadyMax;
    const bool hasRisen = m_param.state == State::Succeed;
    Show(go_groupEnhanceUnit, !isMax);
    Show(go_groupMaxEnhanceUnit, isMax);
    Show(btn_Help, isMax);
    lbl_targetUnitTitle->text = step.title;
    lbl_currentEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_PRESENT_GRADE", step.grade);
    lbl_nextEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_NEXT_GRADE", step.grade + 1);
    // Uses the grade itself, without the + 1 of the label above: at the highest grade there is no
    // next one to name.
    lbl_maxEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_NEXT_GRADE", step.grade);
    lbl_maxEnhanceLabel->text = Util::Text("COMMON_SOCKET_BUFF_MAX");
    for (UnitSlot* const card : {&*unitSlot_currentUnit, &*unitSlot_nextUnit, &*unitSlot_maxEnhanceUnit}) {
        card->Show(m_param.unit, {.enhanced = 0, .card = UnitCard::ByType});
    }
    lbl_unitBuffTitle->text = Util::TextFormat("COMMON_UNIT_UPGRADE_UNIT_BUFF_TITLE");
    lbl_branchBuffTitle->text = Util::TextFormat("COMMON_UNIT_UPGRADE_ARM_BUFF_TITLE");
    ShowLines(list_unitBuffInfo, step.figures, hasRisen);
    ShowLines(list_branchBuffInfo, step.groupBuffs, hasRisen);
}

Routine GUI_UnitReinforceResultPopup::PlayResult() {
    const bool isLarge =
        m_param.unit.Category() == EnumCategory::Vehicle || m_param.unit.Category() == EnumCategory::Aircraft;
    // Joins outcome and size: a failed attempt on a vehicle plays fx_ui_unit_upgrade_start_fail_2,
    // a successful one on a soldier fx_ui_unit_upgrade_start_success.
    const std::string clip = std::string("fx_ui_unit_upgrade_start_") +
                             (m_param.state == State::Succeed ? "success" : "fail") + (isLarge ? "_2" : "");
    Show(go_centerArrow, false);
    Show(anim_unitEnhance, true);
    AnimatorExtension::Play(anim_unitEnhance, clip, true, {*this, [this](bool) { m_hasPlayed = true; }});
    // Waits for a flag and not for the clip, since OnTouched sets the same flag to skip ahead.
    co_await until([this] { return m_hasPlayed; });
    co_await seconds(0.5);
    Show(anim_buffInfo, true);
    co_await Play(anim_buffInfo, "fx_ui_stats_change");
    m_canConfirm = true;
}
bool GUI_UnitReinforceResultPopup::OnTouched(SceneObject* target, bool) {
    // Skips the first animation alone. Once m_hasPlayed is set, further touches can't shorten the
    // pause or the change of the figures.
    if (!m_canConfirm && !m_hasPlayed) {
        m_hasPlayed = true;
        Show(anim_unitEnhance, false);
    }
    // The base class gets m_canConfirm in place of the second argument, so what it does with a
    // touch depends on whether the result is fully shown.
    return PopupDisplay::OnTouched(target, m_canConfirm);
}

void GUI_UnitReinforceResultPopup::OnClickConfirm() {
    if (!m_canConfirm) return;
    // Set before Close, because OnClosed reads it to decide whether the process is complete.
    m_goesOn = m_param.state != State::AlreadyMax;
    Close();  // first, since at the highest grade this popup opens again
    if (m_goesOn) Open<GUI_UnitReinforcePopup>({m_param.unit, m_param.stat});
}

static const Named<GUI_UnitReinforceResultPopup> s_named;

}  // namespace game
