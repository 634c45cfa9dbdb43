/*
 * Offers to join the fight against a monster that an attacker has engaged. FindTask picks the
 * matching field task from the parameters, and OnOpened closes the popup if there is none. While
 * it is open, OnTaskChanged closes it once that task can't be entered, and starting leads the
 * player to the field, where the battle is entered.
 */
#include "ui/battles/GUI_BattleInterventionPopup.h"

#include "core/FieldMove.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "requests/FunnelLog.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/system/HistoryManager.h"

namespace game {

static constexpr std::int64_t kTutorial = 103;

static const auto* RowOf(const ObjID& monster) {
    return COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(monster.KIND()));
}
// A result of 0 means that nothing stands against entering.
static bool CanEnter(const ObjID& task) {
    return Util::CanFieldEnterBattle(task, true) == 0;
}

void GUI_BattleInterventionPopup::OnBuilt() {
    using Me = GUI_BattleInterventionPopup;
    NeedParam(m_param, &Me::FindTask);
    Draws(&Me::ShowMonster);
    BindControlEvent(m_btn_Start, &Me::OnClick_StartBattle);
    BindControlEvent(m_btn_Close, &Me::OnClick_Close);
    ReceiveGameEvent(&Me::OnTaskChanged);
}
void GUI_BattleInterventionPopup::FindTask() {
    // Cleared first, so that no task from an earlier opening remains. If nothing matches, the
    // empty id makes OnOpened close the popup.
    m_fieldTaskID = {};
    for (const auto& task : Field::FieldTaskContainer().GetDataByAttackerID(m_param.AttackerID)) {
        // One attacker may have several tasks; the first that is aimed at this monster and can be
        // entered is taken.
        if (task->DefenderID != m_param.MonsterID || !CanEnter(task->MyObjID)) continue;
        m_fieldTaskID = task->MyObjID;
        return;
    }
}
void GUI_BattleInterventionPopup::OnOpened(const Param&) {
    const bool isKnown = !m_param.MonsterID.IsEmpty() && !m_param.AttackerID.IsEmpty() && m_param.MonsterLevel > 0;
    if (!isKnown || m_fieldTaskID.IsEmpty() || !RowOf(m_param.MonsterID)) return Close();
    // The condition captures the task id by value, so it can be checked later without the popup.
    TutorialManager::PlayFreeTutorial(kTutorial, {.blocksJobs = true,
                                                  .endsWithConnection = true,
                                                  .isWanted = [task = m_fieldTaskID] { return CanEnter(task); }});
}
void GUI_BattleInterventionPopup::ShowMonster() {
    const auto* const row = RowOf(m_param.MonsterID);
    if (!row) return;
    m_lbl_MonsterName->text = Util::Text(row->Name);
    Util::SpriteTo(m_sprte_Monster, row->PortraitSpriteKey);
    Util::SetLevelUI(m_lbl_MonsterLevel, m_spr_MonsterLevelBack, row->Level, Util::LevelPlate::Red);
}
void GUI_BattleInterventionPopup::OnTaskChanged(const DATA_BASE_INFO_FIELDTASK_MINE& changed) {
    if (changed.fieldTaskID == m_fieldTaskID && !CanEnter(m_fieldTaskID)) Close();
}

void GUI_BattleInterventionPopup::OnClick_StartBattle() {
    const auto task = Field::FieldTaskContainer().GetData(m_fieldTaskID);
    // Checked again at the click, because the task may have ended since the popup opened.
    if (!task || !CanEnter(m_fieldTaskID)) return Close();
    if (TutorialManager::CurKind() == kTutorial) {
        Util::GotoFieldMap();  // the tutorial goes on there
    } else {
        Util::ShowOnField({.cell = {task->TargetPosX, task->TargetPosY}, .target = task->DefenderID, .click = true});
    }
    HistoryManager::Instance().ClearUIStack();
    Close();
}
void GUI_BattleInterventionPopup::OnClick_Close() {
    LogRefusal();
    Close();
}
// Refuses to close while the tutorial runs, and logs nothing then. Otherwise this counts as a
// refusal, just like the close button.
bool GUI_BattleInterventionPopup::ConfirmToClose(const Button* pressed) {
    if (TutorialManager::CurKind() == kTutorial) return false;
    LogRefusal();
    return PopupDisplay::ConfirmToClose(pressed);
}
void GUI_BattleInterventionPopup::LogRefusal() const {
    Util::SendFunnelLog(ObjID(EnumCategory::Monster, m_param.MonsterID.KIND(), 5), {3});
}

static const Named<GUI_BattleInterventionPopup> s_named;

}  // namespace game
