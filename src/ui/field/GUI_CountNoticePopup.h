// Tells the player which weaker monster he has to beat before he can attack this one, and searches for it. Closes
// itself once he can attack.
//     Open<GUI_CountNoticePopup>({.monster = target});
#pragma once
#include "core/ObjID.h"
#include "ui/field/SearchButtons.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CountNoticePopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID monster;  // that the player can't attack yet
    };
    Bound<Label> m_labelDesc{"m_labelDesc"}, m_labelPoint{"m_labelPoint"};
    Bound<Label> m_labelPointChargeTime{"m_labelPointChargeTime"};
    SearchButtons search{"m_btnSearch", "m_btnSearchCash", "m_btnSearchCash/lbl_Price"};

protected:
    void OnBuilt() override;

private:
    void ShowWanted();
    void ShowPoints();
    void Search();

    PARAM m_param;
};

}  // namespace game
