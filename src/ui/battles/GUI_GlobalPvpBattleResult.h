// Shows how the player's attack in the arena has ended: what both sides gained and lost, and how well it was won. From
// here the way leads back to the opponents.
//     Open<GUI_GlobalPvpBattleResult>(GUI_GlobalPvpBattleResult::PARAM(notice));
#pragma once
#include "engine/Animator.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "ui/battles/ClearGradeStars.h"
#include "ui/battles/PvpResultPanels.h"
#include "ui/battles/ResultPanel.h"

namespace game {
namespace proto {
struct GS_GLOBALPVP_BATTLE_RESULT_NFY;
}

class GUI_GlobalPvpBattleResult final : public WindowDisplay {
public:
    struct PARAM {
        PARAM() = default;
        explicit PARAM(const proto::GS_GLOBALPVP_BATTLE_RESULT_NFY& told);
        bool IsDraw() const { return gained == 0 && opponentsGain == 0; }

        bool isTold = false, isWon = false;
        int grade = 0;
        PvpUser opponent;
        std::int64_t points = 0, gained = 0, coins = 0;  // the player's
        std::int64_t opponentsGain = 0;
        PvpLoss loss, opponentsLoss;
        std::vector<PvpPartLoss> parts;  // losses in each part of the battle
        std::int64_t clientSum = 0, serverSum = 0;
    };
    Bound<Animator> anim{""};
    Bound<SceneObject> go_LoseTitle{"go_ResultTitle0"}, go_WinTitle{"go_ResultTitle1"};  // go_WinTitle: also for a draw
    Bound<Label> lbl_WinTitle{"go_ResultTitle1/lbl_WinTitle"}, lbl_DrawInfo{"lbl_DrawInfo"};
    BoundGroup<PVP_USER> AttackerPVPUser{"AttackerPVPUser"}, DefenderPVPUser{"DefenderPVPUser"};
    BoundGroup<UNIT_RESULT> AttackerUnitResult{"AttackerUnitResult"}, DefenderUnitResult{"DefenderUnitResult"};
    Bound<UISheet> sheetDetailResult{"sheetDetailResult"};
    ClearGradeStars ClearGrade{"ClearGrade"};
    BoundGroup<ResultPanel> panel{""};
    Bound<UIButtonEx> btn_Ok{"btn_Ok"}, btn_Detail{"btn_Detail"};
    Bound<Animator> anim_OK{"btn_Ok"}, anim_Detail{"btn_Detail"};
    Bound<Label> lbl_Detail{"btn_Detail/lbl_Detail"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void NameDetails();
    Routine PlayResult();
    Routine TurnDetails();
    double PlayRows(std::string_view state);  // returns the seconds that it takes
    void OnClickDetail();
    void OnClickOK();

    PARAM m_param;
    bool m_isDetailed = false;
    RoutineHandle m_turning;  // from the total to the parts, or back
};

}  // namespace game
