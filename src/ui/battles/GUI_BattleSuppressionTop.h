// The bar above an explore battle: the stage, the squads' progress, the time, the conditions for stars, and the boss.
#pragma once
#include "ui/battles/BattleBar.h"
#include "ui/battles/BattleClock.h"
#include "ui/battles/SkillCancel.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/controls/TrailingGauge.h"

namespace game {
class BattleObject;
struct BATTLE_EXPLOREBATTLE_WAVE_NOTIFY;
struct PAUSE_BATTLE;

class GUI_BattleSuppressionTop final : public BattleBar {
public:
    static constexpr int kConditions = 3;

    struct Way {  // a bar with a point for each wave
        struct Point {
            Bound<Sprite> spr_wavepoint{"spr_wavepoint"};
            Bound<Animator> ani_wavepoint{"ani_wavepoint"};
        };
        explicit Way(int waves) : points("point", waves) {}
        Bound<ProgressBar> prg_stage{""};
        BoundGroups<Point> points;
    };
    struct WayOfTwo : Way {
        WayOfTwo() : Way(2) {}
    };
    struct WayOfThree : Way {
        WayOfThree() : Way(3) {}
    };
    struct Condition {
        Bound<Label> lbl_ClearGradeCondition{"lbl_ClearGradeCondition"};
        Bound<Widget> tex_ConditionLine{"ani_clearGrade_Line"};  // strikes out a condition that can't be met any more
        Bound<Animator> ani_clearGrade_Line{"ani_clearGrade_Line"}, ani_clearGrade_Star{"ani_clearGrade_Star"};
    };
    struct Boss {
        Bound<Animator> ani_BossProgressbar{""};
        Bound<Sprite> spr_BossFace{"spr_BossFace"};
        TrailingGauge health{"prg_BossHPGauge_Bar", "prg_BossHPGauge_Back"};
        Bound<ProgressBar> prg_BossHPGauge_Bar{"prg_BossHPGauge_Bar"}, prg_BossHPGauge_Line{"prg_BossHPGauge_Line"};
        Bound<SceneObject> obj_HpDownFx{"obj_HpDownFx"};
    };

    Bound<Label> lbl_StageDesc{"lbl_StageDesc"};
    BoundGroup<WayOfTwo> stage2{"stage2"};
    BoundGroup<WayOfThree> stage3{"stage3"};
    BattleClock clock{"lblTimer_Minute", "lblTimer_Second", "fx_ui_battlecitytimer_label_start", BattleClock::White};

    Bound<UIButtonEx> btn_ClearGrade{"btn_ClearGrade"};
    Bound<Animator> ani_ClearGradeTap{"btn_ClearGrade"};
    BoundGroups<Condition> conditions{"btn_ClearGrade/condition", kConditions};

    Bound<UIButtonEx> btn_pause{"btn_pause"};
    Bound<Sprite> spr_pauseIcon{"btn_pause/spr_pauseIcon"}, spr_playIcon{"btn_pause/spr_playIcon"};
    Bound<UIButtonEx> btn_speed{"btn_speed"};
    Bound<Sprite> spr_speedSeleted{"btn_speed/spr_speedSeleted"};
    Bound<UIButtonEx> btn_autoSkill{"btn_autoSkill"};
    Bound<Label> lbl_autoSkill{"btn_autoSkill/lbl_autoSkill"};
    Bound<SceneObject> obj_autoSkillSelect{"btn_autoSkill/obj_autoSkillSelect"};
    KeptUIEffect autoSkillEffect{"btn_autoSkill/fxNode_autoSkill"};
    SkillCancel cancel{"obj_skillCancel"};

    Bound<SceneObject> go_BattleWarning{"go_BattleWarning"};
    Bound<Animator> ani_BattleWarning{"go_BattleWarning"};
    Setting<float> BattleWarningDelay{"BattleWarningDelay"};  // seconds
    BoundGroup<Boss> boss{"obj_BossProgressbar"};

    GUI_BattleSuppressionTop() : BattleBar("gui_battlecity_topmenu_in", "gui_battlecity_topmenu_out") {}
    // Both do nothing while the window is closed.
    static void ActiveBossAppear();                                                   // warns that a boss is coming
    static void ShowBossHealth(const ObjID& unit, float part, bool bySkill = false);  // any boss; `part` is 0 to 1

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void ShowStage();
    void OnWave(const BATTLE_EXPLOREBATTLE_WAVE_NOTIFY& wave);
    void ShowAdvance();
    void CheckConditions();
    void OnClickConditions();
    void OnClickPause();
    void OnPaused(const PAUSE_BATTLE& event);
    void OnClickSpeed();
    void ShowSpeed();
    void OnClickAutoSkill();
    void ShowAutoSkill();
    Routine WarnOfBoss();

    Way* m_way = nullptr;  // null: the stage has neither two nor three waves
    bool m_isOnItsWay = false, m_hasBoss = false, m_isBossThere = false, m_isListOpen = true;
    Ref<BattleObject> m_followed;  // the unit whose position shows how far the squads have come
    float m_from = 0, m_to = 0;    // where that unit starts and ends, on the x axis
    RoutineHandle m_warning;
    ObjID m_boss;
};

}  // namespace game
