// Asks the player to rate the game, once after each of several successes, until the player has answered.
//     GUI_WriteinfoPopup::OpenReview(GUI_WriteinfoPopup::STEP_04);
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/RollingText.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_WriteinfoPopup final : public PopupDisplay {
public:
    enum CONDITION_TYPE { STEP_01, STEP_02, STEP_03, STEP_04 };
    static GUI_WriteinfoPopup* OpenReview(CONDITION_TYPE type);  // null if the player isn't asked
    static bool CheckReviewPopupCondition(CONDITION_TYPE type);  // the player was already asked after this success

    Bound<UIButtonEx> btn_ReviewOK{"btn_ReviewOK"}, btn_ReviewNO{"btn_ReviewNO"};
    Bound<Button> btn_Close{"btn_Close"};  // the player will be asked another time
    Bound<RollingText> lbl_Rolling{"lbl_Rolling"};

protected:
    void OnBuilt() override;

private:
    void OnReviewOK();
    void OnReviewNO();
};

}  // namespace game
