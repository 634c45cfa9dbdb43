// What a battle of the arena brought, with its replay, and the way to revenge.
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
        ObjID battle;  // of the arena's replays
    };
    BoundGroup<PVP_USER> AttackerPVPUser{"AttackerPVPUser"}, DefenderPVPUser{"DefenderPVPUser"};
    Bound<SceneObject> go_LoseTitle{"go_LoseTitle"}, go_WinTitle{"go_WinTitle"};  // the second also of a draw
    Bound<Label> lbl_Wintitle{"go_WinTitle/lbl_Wintitle"}, lbl_DrawLogo{"lbl_DrawLogo"};
    ClearGradeStars ClearGrade{"ClearGrade"};

    // What was lost: all together, or by the parts of the battle
    Bound<SceneObject> go_Simple{"go_Simple"}, go_Detail{"go_Detail"};
    BoundGroup<UNIT_RESULT> AttackerUnitResult{"go_Simple/AttackerUnitResult"};
    BoundGroup<UNIT_RESULT> DefenderUnitResult{"go_Simple/DefenderUnitResult"};
    Bound<UISheet> sheetDetailResult{"go_Detail/sheetDetailResult"};

    Bound<UIButtonEx> btn_Ok{"btn_Ok"}, btn_Replay{"btn_Replay"}, btn_Detail{"btn_Detail"}, btn_Revenge{"btn_Revenge"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    const PvpReplay* Battle() const;  // null once the server has told of others
    void ShowAll();
    void ShowLosses();
    void OnClickReplay();
    void OnClickDetail();
    void OnClickRevenge();

    PARAM m_param;
    bool m_isDetailed = false;
};

}  // namespace game
