// The bar below an explore battle: the leader, whose skill costs nothing, the other heroes, and their shared points.
#pragma once
#include "ui/battles/BattleBar.h"
#include "ui/battles/SkillButton.h"
#include "ui/buttons/UIXToggleButton.h"
#include "ui/controls/TrailingGauge.h"

namespace game {
struct BATTLE_SKILL_USE_NOTIFY;

// Keeps no copy of the battle's state apart from the gauge: rows and points are read anew in
// OnLoop, and only the use of a skill arrives as an event.
class GUI_BattleSuppressionBottom final : public BattleBar {
public:
    // One block type serves both sheets; the leader's button differs only in its hidden cost
    // label.
    class HeroButton final : public SkillButton {
    public:
        Bound<Sprite> spr_heroFace{"btnSkill/spr_heroFace"}, spr_heroSkillFace{"btnSkill/spr_heroSkillFace"};
        Bound<Sprite> spr_heroTypeLine{"btnSkill/spr_heroTypeLine"};
        Bound<ProgressBar> prg_coolTime{"btnSkill/prg_coolTime"};
        Bound<Label> lbl_coolTime{"btnSkill/lbl_coolTime"}, lbl_SkillPoint{"btnSkill/lbl_SkillPoint"};
        Bound<SceneObject> obj_Group_Death{"btnSkill/obj_Group_Death"};
        // Sits on the button's root, above the other controls. Its current clip also serves as the
        // record of whether a skill is being used.
        Bound<Animator> ani_BattleSkillUse{"btnSkill"};

        // Started by the bar on a skill notification. It waits for the clip to end and then lets
        // PlayReady choose the next state.
        Routine PlayUse();

    protected:
        void OnUpdatedBlock(const SkillRow& row) override;

    private:
        void ShowHero(const BattleUnitData& hero);
        void PlayReady(const SkillRow& row);
    };

    Bound<SceneObject> obj_bottom{"obj_bottom"};
    Bound<UISheet> sheet_Leader{"obj_bottom/sheet_Leader"};  // a single row with a larger button
    Bound<UISheet> sheet_Skill{"obj_bottom/sheet_Skill"};
    Bound<Label> lbl_SkillPoint{"obj_bottom/lbl_SkillPoint"};
    // Front and back bar slide with separate timings taken from the client constants.
    TrailingGauge points{"obj_bottom/prg_SkillGauge_Bar", "obj_bottom/prg_SkillGauge_Back"};
    // Shown only while the gauge is falling, so gaining points doesn't trigger it.
    Bound<SceneObject> obj_SkillGaugeDownFx{"obj_bottom/obj_SkillGaugeDownFx"};
    Bound<UIButtonEx> btn_autoSkill{"obj_bottom/btn_autoSkill"};  // only shows the setting; the upper bar changes it
    Bound<Label> lbl_SkillButton{"obj_bottom/btn_autoSkill/lbl_SkillButton"};
    Bound<UIXToggleButton> toggle_autoSkill{"obj_bottom/toggle_autoSkill"};

    GUI_BattleSuppressionBottom() : BattleBar("gui_battlecity_bottommenu_in", "gui_battlecity_bottommenu_out") {}

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void ShowTexts();
    void ShowPoints();
    void OnSkillUsed(const BATTLE_SKILL_USE_NOTIFY& used);
};

}  // namespace game
