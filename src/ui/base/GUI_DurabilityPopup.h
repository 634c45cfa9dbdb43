// How damaged the headquarters are. They mend themselves, are repaired for free after a while, or for gold at once.
//     Open<GUI_DurabilityPopup>();
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_DurabilityPopup final : public PopupDisplay {
public:
    Bound<UIButtonEx> btn_ImmediateRepair{"btn_ImmediateRepair"}, btn_FreeRepair{"btn_FreeRepair"};
    Bound<UIButtonEx> btn_FreeRepairRemainTime{"btn_FreeRepairRemainTime"};
    Bound<Label> lbl_ImmediateGold{"btn_ImmediateRepair/lbl_ImmediateGold"};
    Bound<Label> lbl_FreeRepairRemainTime{"btn_FreeRepairRemainTime/lbl_FreeRepairRemainTime"};
    Bound<Label> lbl_Durability{"lbl_Durability"}, lbl_NPCText{"lbl_NPCText"};
    Bound<ProgressBar> bar_Durability{"bar_Durability"};
    Bound<Label> lbl_RecoverAmoutPer60Second{"lbl_RecoverAmoutPer60Second"};

protected:
    void OnBuilt() override;
    void OnLoop() override { ShowAll(); }  // they mend themselves

private:
    void ShowAll();
    void OnClickRepair();
    void OnClickFreeRepair();
};

}  // namespace game
