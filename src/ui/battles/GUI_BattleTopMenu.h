// The bar above a battle: each side's leader, health and passive buffs; the time, the missions, and how often the skill
// that is being aimed can still be placed. Explore battles have GUI_BattleSuppressionTop instead.
#pragma once
#include "ui/battles/BattleBar.h"
#include "ui/battles/BattleClock.h"
#include "ui/battles/GUI_PassiveInfoPopup.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct BATTLE_MISSION_NOTIFY;
struct BATTLE_SKILL_REPEAT_CHANGED;
struct BATTLE_SKILL_SELECT_CHANGED;

class GUI_BattleTopMenu final : public BattleBar {
public:
    struct Side {
        Bound<Label> lblName{"lblName"}, lblLevel{"lblLevel"}, lblGaugeNum{"lblGaugeNum"};
        Bound<Sprite> sprPortrait{"sprPortrait"}, sprBG{"sprBG"}, sprLevelBack{"sprLevelBack"}, sprGauge{"sprGauge"};
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<ProgressBar> progGauge{"progGauge"};
        Bound<UISheet> sheet_Passive{"sheet_Passive"};
    };
    class PassiveBlock final : public UISheetBlock<PassiveBuff> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        KeptUIEffect effect{"fxNode"};

    protected:
        void OnUpdatedBlock(const PassiveBuff& passive) override;
    };
    struct Mission {
        std::string textKey;
        std::int64_t trigger = 0;
        bool isDone = false;
    };
    class MissionBlock final : public UISheetBlock<Mission> {
    public:
        Bound<Label> lblMission{"lblMission"};
        Bound<Animator> aniMission{""};

    protected:
        void OnUpdatedBlock(const Mission& mission) override;
    };

    struct Pip {
        bool isUsed = false, isLeaving = false;
    };
    class PipBlock final : public UISheetBlock<Pip> {
    public:
        Bound<Animator> anim_Block{""}, anim_Eff{"anim_Eff"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Pip& pip) override;
    };

    BoundGroup<Side> attacker{"attacker"}, defender{"defender"};
    BattleClock clock{"lblTimer_Minute", "lblTimer_Second", "fx_ui_battletimer_label_start"};
    Bound<SceneObject> goWarRing{"goWarRing"};  // shown instead of the clock when the battle has no time limit
    Bound<SceneObject> goFXEmergencyFirst{"goFXEmergencyFirst"}, goFXEmergencySecond{"goFXEmergencySecond"};
    Bound<SceneObject> goMission{"goMission"};
    Bound<UISheet> sheetMission{"goMission/sheetMission"};
    Bound<SceneObject> goSkillControl{"goSkillControl"};
    Bound<UISheet> sheet_SkillCtrl{"goSkillControl/sheet_SkillCtrl"};
    Bound<Animator> aniBattleStart{"goBattleStart"};

    GUI_BattleTopMenu() : BattleBar("gui_battletopmenu_in", "gui_battletopmenu_out") {}
    static Routine PreBattleStatusAnimation(TeamSide side);  // shows the side's buffs, here and above its squads
    static Wait ShowStart();  // tells that the fight begins; done when the banner has played

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    Routine ShowBanner(float length);
    void OnMission(const BATTLE_MISSION_NOTIFY& notice);
    void RemoveDone();
    const Side& Of(TeamSide side) const { return side == TeamSide::TEAM_SIDE_ATTACKER ? *attacker : *defender; }
    double ShowPassives(TeamSide side);  // returns the seconds until all are shown
    Routine AddPassives(TeamSide side, std::vector<PassiveBuff> passives);
    void ExplainPassives(TeamSide side) const;
    void OnClickAttackersPassive() { ExplainPassives(TeamSide::TEAM_SIDE_ATTACKER); }
    void OnClickDefendersPassive() { ExplainPassives(TeamSide::TEAM_SIDE_DEFENDER); }
    void OnSkillSelected(const BATTLE_SKILL_SELECT_CHANGED& selected);
    void OnSkillRepeated(const BATTLE_SKILL_REPEAT_CHANGED& repeated);
    Routine AddPips(int count);
    Routine RemovePips();

    RoutineHandle m_banner, m_pips;
};

}  // namespace game
