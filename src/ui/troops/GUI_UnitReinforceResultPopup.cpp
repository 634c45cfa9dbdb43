#include "ui/troops/GUI_UnitReinforceResultPopup.h"

#include "core/events/GameEventHandler.h"
#include "core/scene/AnimatorExtension.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Named.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/troops/GUI_UnitReinforcePopup.h"

namespace game {

using Popup = GUI_UnitReinforceResultPopup;

void Popup::OnBuilt() {
    TakeParam(m_param);
    BindControlEvent(btn_btnConfirm, &Popup::OnClickConfirm);
    BindControlEvent(btn_Help, &Popup::OnClickHelp);
}
void Popup::OnOpened(const Param&) {
    m_goesOn = m_hasPlayed = false;
    m_canConfirm = m_param.state == State::AlreadyMax;
    if (m_param.state == State::None) return Close();
    ShowAll();
    if (!m_canConfirm) run(PlayResult());
}
void Popup::OnClosed(bool) {
    if (!m_goesOn) GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_UNIT_ENHANCE_PROCESS_COMPLETE);
}

void Popup::ShowAll() {
    const Enhancement step(m_param.unit, m_param.stat, m_param.grade);
    const bool isMax = m_param.state == State::AlreadyMax;
    const bool hasRisen = m_param.state == State::Succeed;
    Show(go_groupEnhanceUnit, !isMax);
    Show(go_groupMaxEnhanceUnit, isMax);
    Show(anim_buffInfo, isMax);  // else once the attempt has played
    Show(btn_Help, isMax);
    lbl_targetUnitTitle->text = step.title;
    lbl_currentEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_PRESENT_GRADE", step.grade);
    lbl_nextEnhanceLevel->text = Util::TextFormat("COMMON_UNIT_UPGRADE_NEXT_GRADE", step.grade + 1);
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

Routine Popup::PlayResult() {
    const bool isLarge =
        m_param.unit.Category() == EnumCategory::Vehicle || m_param.unit.Category() == EnumCategory::Aircraft;
    const std::string clip = std::string("fx_ui_unit_upgrade_start_") +
                             (m_param.state == State::Succeed ? "success" : "fail") + (isLarge ? "_2" : "");
    Show(go_centerArrow, false);
    Show(anim_unitEnhance, true);
    AnimatorExtension::Play(anim_unitEnhance, clip, true, {*this, [this](bool) { m_hasPlayed = true; }});
    co_await until([this] { return m_hasPlayed; });
    co_await seconds(0.5);
    Show(anim_buffInfo, true);
    co_await Play(anim_buffInfo, "fx_ui_stats_change");
    m_canConfirm = true;
}
bool Popup::OnTouched(SceneObject* target, bool) {
    if (!m_canConfirm && !m_hasPlayed) {
        m_hasPlayed = true;
        Show(anim_unitEnhance, false);
    }
    return PopupDisplay::OnTouched(target, m_canConfirm);
}

void Popup::OnClickConfirm() {
    if (!m_canConfirm) return;
    m_goesOn = m_param.state != State::AlreadyMax;
    Close();  // first, since at the highest grade this popup opens again
    if (m_goesOn) Open<GUI_UnitReinforcePopup>({m_param.unit, m_param.stat});
}
void Popup::OnClickHelp() {
    GUI_HelpInfoPopup::Open(CLIENT_HELP_POPUP_INFO::KIND_UNIT_STAT_ENHANCE);
}

static const Named<GUI_UnitReinforceResultPopup> s_named;

}  // namespace game
