// How much is left of a unit in battle, over it. The unit's row says how that looks: as a gauge, with the soldiers who
// still live, or as the gauge of explore battles, which slides to each new value. The unit tells each change:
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
        int squad = -1;  // its number on its side, from 0
        bool isOurs = false;
    };
    struct Gauge {
        Bound<Widget> widget_HP{"widget_HP"};
        Bound<ProgressBar> progress_HP{"widget_HP/progress_HP"};
        Bound<Sprite> spr_Foreground{"widget_HP/progress_HP/spr_Foreground"};
        Bound<Widget> widget_SquadIdx{"widget_SquadIdx"};  // of the player's side alone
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
    BoundGroups<Gauge> HPBAR_GROUP{"all/HPBAR_GROUP", 4};  // of three widths, and that of an arena's base
    BoundGroup<Soldiers> HPBAR_UNIT{"all/HPBAR_UNIT"};
    BoundGroup<Sliding> HPBAR_UNIT_LERP{"all/HPBAR_UNIT_LERP"};
    Setting<float> tweenAlphaDelay_Enemy{"tweenAlphaDelay_Enemy"};  // seconds

    GUI_HUDBattleHp() : BillboardDisplay(eHUDMirroredTransform::HPBar) {}
    bool UnitDeadProc();  // false: it can close now, else it fades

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
    double m_shownTime = 0;                   // since the last change
    bool m_isForced = false;                  // a gauge doesn't fade
    bool m_isSeen = false, m_isGone = false;  // a sliding one: enemies show none before they are hurt, nor after
    bool m_isFilmed = false;                  // nothing may be in the way
};

}  // namespace game
