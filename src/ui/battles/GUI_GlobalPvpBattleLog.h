// Shows the result of a past battle in the arena, and starts its replay or a revenge.
//     Open<GUI_GlobalPvpBattleLog>({.battle = replay.MyObjID});
#pragma once
#include "ui/battles/ClearGradeStars.h"
#include "ui/battles/PvpResultPanels.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct PvpReplay;

class GUI_GlobalPvpBattleLog final : public PopupDisplay {
public:
    struct PARAM {
        ObjID battle;  // id of a replay in GlobalPvpBattleManager
    };
    BoundGroup<PVP_USER> AttackerPVPUser{"AttackerPVPUser"}, DefenderPVPUser{"DefenderPVPUser"};
    Bound<SceneObject> go_LoseTitle{"go_LoseTitle"}, go_WinTitle{"go_WinTitle"};  // go_WinTitle: also for a draw
    Bound<Label> lbl_Wintitle{"go_WinTitle/lbl_Wintitle"}, lbl_DrawLogo{"lbl_DrawLogo"};
    ClearGradeStars ClearGrade{"ClearGrade"};

    // Losses: in total, or for each part of the battle
    Bound<SceneObject> go_Simple{"go_Simple"}, go_Detail{"go_Detail"};
    BoundGroup<UNIT_RESULT> AttackerUnitResult{"go_Simple/AttackerUnitResult"};
    BoundGroup<UNIT_RESULT> DefenderUnitResult{"go_Simple/DefenderUnitResult"};
    Bound<UISheet> sheetDetailResult{"go_Detail/sheetDetailResult"};

    Bound<UIButtonEx> btn_Ok{"btn_Ok"}, btn_Replay{"btn_Replay"}, btn_Detail{"btn_Detail"}, btn_Revenge{"btn_Revenge"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    const PvpReplay* Battle() const;  // null once the server has sent other battles
    void ShowAll();
    void ShowLosses();
    void OnClickReplay();
    void OnClickDetail();
    void OnClickRevenge();

    PARAM m_param;
    bool m_isDetailed = false;
};

}  // namespace game
