// Shows how a battle has ended: what it brought and cost, and how well it was won. The result comes from the server; in
// districts and in trial battles on this device the client decides it. Explore battles have
// GUI_SuppressionBattleResult, replays GUI_ReplayResult, the arena GUI_GlobalPvpBattleResult.
//     Open<GUI_BattleResult>({.record = result});
//     Open<GUI_BattleResult>({.winner = side, .isLocal = true});
#pragma once
#include <optional>

#include "engine/Animator.h"
#include "events/BattleEvents.h"
#include "ui/battles/ClearGradeStars.h"
#include "ui/battles/ResultPanel.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {

class GUI_BattleResult final : public WindowDisplay {
public:
    struct PARAM {
        std::optional<BATTLE_FINISHI_RESULT> record = {};  // from the server
        TeamSide winner{};                                 // used without a record
        bool isLocal = false;                              // the server doesn't know of the battle
    };
    struct Squad {  // a hero who fought, and how many of the squad's units fell
        struct Units {
            BoundGroup<UnitSlot> wrapper_Unit{"wrapper_Unit"};
            Bound<Label> lbl_DeadCount{"lbl_DeadCount"};
        };
        BoundGroup<HeroSlot> wrapper_Hero{"wrapper_Hero"};
        BoundGroups<Units> slot_Units{"slot_Units", 5};
    };
    struct Score {  // of the forgotten laboratory
        Bound<Label> lbl_ForgottenScoreValue{"lbl_ForgottenScoreValue"}, lbl_ForgottenRecord{"lbl_ForgottenRecord"};
        Bound<Label> lbl_ForgottenScoreUpValue{"lbl_ForgottenScoreUpValue"};
        Bound<SceneObject> go_ForgottenBest{"go_ForgottenBest"}, spr_ForgottenScoreUp{"spr_ForgottenScoreUp"},
            spr_ForgottenScoreDown{"spr_ForgottenScoreDown"}, spr_ForgottenScoreNothing{"spr_ForgottenScoreNothing"};
    };
    struct ResultButton {
        Bound<UIButtonEx> button{""};
        Bound<Animator> animator{""};
    };

    ResultPanel panel;
    Bound<Animator> anim{"anim"};
    Bound<SceneObject> goWin{"goWin"}, goLose{"goLose"};
    Bound<SceneObject> _ResultRoots{"_ResultRoots"};  // hidden after a local battle
    Bound<Label> lblContentsTitle{"lblContentsTitle"}, lbl_DamegeTitle{"lbl_DamegeTitle"};
    Bound<Label> lbl_ForgottenBattleInfo{"lbl_ForgottenBattleInfo"};  // a hint
    ClearGradeStars grade{"grade"};

    Bound<SceneObject> go_Exp{"go_Exp"};
    Bound<Label> lbl_OfficerExp{"go_Exp/lbl_OfficerExp"}, lbl_CommanderExp{"go_Exp/lbl_CommanderExp"};
    Bound<SceneObject> go_RewardRoot{"go_RewardRoot"}, go_NoReward{"go_NoReward"};
    Bound<UISheet> sheet_Reward{"go_RewardRoot/sheet_Reward"};
    BoundGroup<Score> go_ForgottenScore{"go_ForgottenScore"};
    BoundGroups<Squad> icons_Heroes{"icons_Heroes", 4};

    Bound<SceneObject> go_ButtonRoot{"go_ButtonRoot"};
    BoundGroup<ResultButton> btnOk_Normal{"go_ButtonRoot/btnOk_Normal"};
    BoundGroup<ResultButton> btnOk_Forgotten{"go_ButtonRoot/btnOk_Forgotten"}, btnRetry{"go_ButtonRoot/btnRetry"},
        btnNextStage{"go_ButtonRoot/btnNextStage"};
    Bound<Label> lblNextStage{"go_ButtonRoot/btnNextStage/lblNextStage"};
    Setting<Vec3> offsetFor2Button{"offsetFor2Button"};  // moves the buttons when only two are shown

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    struct Rewards {
        std::int64_t commanderExp = 0, officerExp = 0;
        std::vector<ObjID> others;  // in the order in which they appear
    };
    static Rewards RewardsOf(const PARAM& result);
    bool HasWon() const;
    void ShowAll();
    void ShowGrade();
    void ShowRewards();
    void ShowScore();
    void ShowSquads();
    Routine Direct();
    void OnClickOK();
    void OnClickRetry() { GoToLab(m_stage, true); }
    void OnClickNextStage();
    static void GoToLab(std::int64_t stage, bool choosesSquads);

    PARAM m_param;
    Rewards m_rewards;
    std::int64_t m_stage = 0;  // the laboratory's stage; 0: another kind of battle
    Vec3 m_buttonsPlace{0, 0, 0};
};

}  // namespace game
