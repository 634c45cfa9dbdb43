// Shows the health of a unit in battle, over the unit. The unit's row selects the look: a gauge, the number of soldiers
// who still live, or the gauge of explore battles, which slides to each new value. The unit reports each change:
//     plates.OpenHUD<GUI_HUDBattleHp>(this, {.look = look, .health = health, .squad = 2, .isOurs = true});
#pragma once
#include "ui/controls/TrailingGauge.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/battle/BattleContainer.h"

namespace game {
struct BATTLE_CAM_ANIM_STATE;
struct BATTLE_EXPLOREBATTLE_WAVE_NOTIFY;

class GUI_HUDBattleHp final : public BillboardDisplay {
public:
    struct PARAM {
        EnumHPBarType look{};
        BattleHealth health;
        int squad = -1;  // the squad's number on its side, from 0; -1: none
        bool isOurs = false;
    };
    struct Gauge {
        Bound<Widget> widget_HP{"widget_HP"};
        Bound<ProgressBar> progress_HP{"widget_HP/progress_HP"};
        Bound<Sprite> spr_Foreground{"widget_HP/progress_HP/spr_Foreground"};
        Bound<Widget> widget_SquadIdx{"widget_SquadIdx"};  // only for the player's side
        Bound<Label> lbl_SquadIdx{"widget_SquadIdx/lbl_SquadIdx"};
        Bound<SceneObject> go_SquadIdxBG{"widget_SquadIdx/go_SquadIdxBG"};
    };
    struct Soldiers {
        Bound<Widget> widget_HP{""};
        Bound<ProgressBar> progress_HP{"progress_HP"};
        Bound<Sprite> spr_BG{"spr_BG"};
        Bound<Label> lbl_Count{"lbl_Count"};
    };
    struct Sliding {
        Bound<Widget> widget_HP{""};
        TrailingGauge health{"prg_HPGauge_Front", "prg_HPGauge_Back"};
        Bound<Sprite> spr_Foreground{"prg_HPGauge_Front/spr_Foreground"};
    };
    Bound<Widget> all{"all"};
    BoundGroups<Gauge> HPBAR_GROUP{"all/HPBAR_GROUP", 4};  // three widths, and one for an arena's base
    BoundGroup<Soldiers> HPBAR_UNIT{"all/HPBAR_UNIT"};
    BoundGroup<Sliding> HPBAR_UNIT_LERP{"all/HPBAR_UNIT_LERP"};
    Setting<float> tweenAlphaDelay_Enemy{"tweenAlphaDelay_Enemy"};  // seconds

    GUI_HUDBattleHp() : BillboardDisplay(eHUDMirroredTransform::HPBar) {}
    bool UnitDeadProc();  // the unit has died; true: the plate fades out, false: close it

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    bool IsVisibleCondition() const override;

private:
    bool IsSliding() const { return m_param.look == EnumHPBarType::HPB_EXPLOREBATTLE; }
    void ShowHealth();
    void ShowSliding(float part);
    void SetForceShow(bool show);
    void OnWave(const BATTLE_EXPLOREBATTLE_WAVE_NOTIFY& wave);
    void OnFilm(const BATTLE_CAM_ANIM_STATE& film);

    PARAM m_param;
    double m_shownTime = 0;                   // seconds since the last change
    bool m_isForced = false;                  // a gauge doesn't fade while this is set
    bool m_isSeen = false, m_isGone = false;  // for sliding gauges: an enemy's appears once he is hurt
    bool m_isFilmed = false;                  // a camera film is playing, which sliding gauges would disturb
};

}  // namespace game
