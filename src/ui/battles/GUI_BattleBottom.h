// The bar below a battle: the player's heroes with their skills, the switches for automatic skills and targets, and the
// pause button. Explore battles have GUI_BattleSuppressionBottom instead.
#pragma once
#include <deque>

#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "ui/battles/BattleBar.h"
#include "ui/battles/SkillButton.h"
#include "ui/battles/SkillCancel.h"
#include "ui/controls/KeptUIEffect.h"

namespace game {

class GUI_BattleBottom final : public BattleBar {
public:
    class HeroButton final : public SkillButton {
    public:
        Bound<Sprite> spr_Hero{"btnSkill/spr_Hero"};
        Bound<ProgressBar> slid_LP{"btnSkill/slid_LP"}, slid_HP{"btnSkill/slid_HP"};
        Bound<SceneObject> goSilence{"btnSkill/goSilence"}, go_FX_Root{"go_FX_Root"};
        Bound<Animator> anim{"btnSkill"};
        KeptUIEffect rarity{"go_FX_Root/rarity"}, ready{"go_FX_Root/ready"};

        void PlayGain(bool isSpecial);  // for points that the hero gains

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const SkillRow& row) override;

    private:
        RoutineHandle m_gain, m_specialGain;
    };

    struct AutoTarget {  // whether heroes choose their own targets; shown only while the player fires their skills
        Bound<Animator> animator{""};
        Bound<UIButtonEx> btnAutoSkillTarget{"btnAutoSkillTarget"};
        Bound<Label> lblAutoSkillTarget{"btnAutoSkillTarget/lblAutoSkillTarget"};
        Bound<Sprite> sprAutoSkillTargetSelect{"btnAutoSkillTarget/sprAutoSkillTargetSelect"};
        Bound<SceneObject> goAutoSkillTargetLock{"btnAutoSkillTarget/goAutoSkillTargetLock"};
    };

    Bound<SceneObject> goBottom{"goBottom"};
    Bound<UISheet> sheetSkill{"goBottom/sheetSkill"};
    Bound<SceneObject> goSkillTargeting{"goBottom/goSkillTargeting"};  // tells how to aim the skill
    Bound<Label> lblSkillTargeting{"goBottom/goSkillTargeting/lblSkillTargeting"};
    SkillCancel cancel{"goBottom/go_SkillCancel"};

    Bound<SceneObject> goAutoSkill{"goBottom/goAutoSkill"};
    Bound<UIButtonEx> btnAutoSkill{"goBottom/goAutoSkill/btnAutoSkill"};
    Bound<Label> lblAutoSkill{"goBottom/goAutoSkill/btnAutoSkill/lblAutoSkill"};
    KeptUIEffect autoSkillEffect{"goBottom/goAutoSkill/goAutoSkillFxNode"};
    BoundGroup<AutoTarget> autoTarget{"goBottom/goAutoSkill/goAutoSkillTarget"};

    Bound<UIButtonEx> btnPause{"btnPause"};
    Bound<Sprite> sprPlayIcon{"btnPause/sprPlayIcon"}, sprPauseIcon{"btnPause/sprPauseIcon"};
    Bound<SceneObject> goNetStateIcon{"goNetStateIcon"};
    KeptUIEffect scope{"goFxRoot"};  // over the whole screen

    GUI_BattleBottom() : BattleBar("gui_battlebottom_in", "gui_battlebottom_out") {}
    void ShowScope(bool shown);
    // Shows above each squad of a side, one after the other, what buffs add to it. Returns the seconds that this takes.
    double StartHeroStatusAnim(TeamSide side);

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void ShowAiming();
    HeroButton* ButtonOf(const ObjID& hero) const;  // null: no such button
    Routine ShowStatus(ObjID squad, ObjID hero, double delay);
    void OnHeroSelected(const BATTLE_HERO_SELECTED& selected);
    void OnSkillPoints(const BATTLE_SKILL_POINT_CHANGED& gain);
    Routine TellGains();
    void OnSkillUsed(const BATTLE_SKILL_USE_NOTIFY& used);
    void OnClickAutoSkill();
    void OnClickAutoSkillTarget();
    void ShowAutoSkill();
    Routine SlideAutoTarget(bool shown);
    void ShowPause();
    void OnClickPause();
    void OnPaused(const PAUSE_BATTLE& event);
    void OnNetwork(const REFRESH_NETWORK_STATE& state);
    Routine SlideScope(bool shown);

    RoutineHandle m_autoTarget, m_scope, m_telling;
    std::deque<BATTLE_SKILL_POINT_CHANGED> m_gains;  // not shown yet
    std::vector<Ref<SceneObject>> m_statuses;
};

}  // namespace game
