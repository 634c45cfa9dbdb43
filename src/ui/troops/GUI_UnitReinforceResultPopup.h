// Shows how an attempt to enhance a unit went, or that there is nothing left to enhance.
#pragma once
#include "engine/Animator.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/slots/GUI_UnitSlot.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/Enhancement.h"

namespace game {

// Each result passes through two flags: m_hasPlayed ends the wait for the first animation, and
// m_canConfirm is set after the figures have changed. At the highest grade m_canConfirm is true
// from the start and no routine runs.
class GUI_UnitReinforceResultPopup final : public PopupDisplay {
public:
    // None is what a default PARAM holds; drawing with it closes the popup. Succeed and Failed
    // both lead on to another attempt when confirmed, AlreadyMax doesn't.
    enum class State { None, AlreadyMax, Succeed, Failed };
    struct PARAM {
        State state{};
        ObjID unit;
        EnumBuffCategory stat{};
        std::uint32_t grade = 0;  // before the attempt
    };
    Bound<Label> lbl_targetUnitTitle{"lbl_targetUnitTitle"};
    Bound<SceneObject> go_groupEnhanceUnit{"go_groupEnhanceUnit"};  // after an attempt
    // Has to be hidden when a touch skips it, as the routine doesn't do so.
    Bound<Animator> anim_unitEnhance{"go_groupEnhanceUnit/go_reinforceAnim"};
    Bound<SceneObject> go_centerArrow{"go_groupEnhanceUnit/go_centerArrow"};
    BoundGroup<UnitSlot> unitSlot_currentUnit{"go_groupEnhanceUnit/unitSlot_currentUnit"};
    BoundGroup<UnitSlot> unitSlot_nextUnit{"go_groupEnhanceUnit/unitSlot_nextUnit"};
    Bound<Label> lbl_currentEnhanceLevel{"go_groupEnhanceUnit/lbl_currentEnhanceLevel"};
    Bound<Label> lbl_nextEnhanceLevel{"go_groupEnhanceUnit/lbl_nextEnhanceLevel"};
    Bound<SceneObject> go_groupMaxEnhanceUnit{"go_groupMaxEnhanceUnit"};  // at the highest grade
    BoundGroup<UnitSlot> unitSlot_maxEnhanceUnit{"go_groupMaxEnhanceUnit/unitSlot_maxEnhanceUnit"};
    Bound<Label> lbl_maxEnhanceLabel{"go_groupMaxEnhanceUnit/lbl_maxEnhanceLabel"};
    Bound<Label> lbl_maxEnhanceLevel{"go_groupMaxEnhanceUnit/lbl_maxEnhanceLevel"};
    // Stays hidden while an attempt plays, so that the figures don't give away the outcome early.
    Bound<Animator> anim_buffInfo{"go_groupBuffInfo"};
    Bound<Label> lbl_unitBuffTitle{"go_groupBuffInfo/lbl_unitBuffTitle"};
    Bound<Label> lbl_branchBuffTitle{"go_groupBuffInfo/lbl_branchBuffTitle"};
    BoundGroups<EnhancementLine> list_unitBuffInfo{"go_groupBuffInfo/list_unitBuffInfo", 2};
    BoundGroups<EnhancementLine> list_branchBuffInfo{"go_groupBuffInfo/list_branchBuffInfo", 4};
    Bound<UIButtonEx> btn_btnConfirm{"btn_btnConfirm"}, btn_Help{"btn_Help"};

    // Stays true after a touch has skipped the first animation, until the figures have changed
    // too.
    bool IsPlaying() const { return !m_canConfirm; }
    bool HasFailed() const { return m_param.state == State::Failed; }

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    void ShowAll();
    Routine PlayResult();
    void OnClickConfirm();

    // Its grade is fixed at the attempt, so a redraw after the unit has changed still shows the
    // same step.
    PARAM m_param;
    // Kept so that a refresh can stop the routine of the previous result.
    RoutineHandle m_result;
    bool m_hasPlayed = false;   // the attempt's animation is over, or skipped by a touch
    bool m_canConfirm = false;  // the changes are shown
    bool m_goesOn = false;      // the player tries once more
};

}  // namespace game
