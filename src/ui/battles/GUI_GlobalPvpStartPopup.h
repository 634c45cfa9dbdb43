// Tells that a new season of the arena has begun.
//     Open<GUI_GlobalPvpStartPopup>();
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GlobalPvpStartPopup final : public PopupDisplay {
public:
    struct PARAM {};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Subtitle{"lbl_Subtitle"}, lbl_Point_Num{"lbl_Point_Num"};
    Bound<Sprite> spr_Icon_Tier{"spr_Icon_Tier"}, spr_Icon_TierNum{"spr_Icon_TierNum"};
    Bound<Label> lbl_Tier{"lbl_Tier"};
    Bound<Button> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
};

}  // namespace game
