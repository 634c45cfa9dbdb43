/*
 * Asks for a review at certain steps of the game and remembers the outcome in local preferences.
 * There are two kinds of flags: one for each step, set when OpenReview is tried there, and a
 * common one, set by either answer, which stops the popup at later steps.
 */
#include "ui/events/GUI_WriteinfoPopup.h"

#include "data/local/PlayerPrefsX.h"
#include "data/tables/CLIENT_DISPLAY_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Device.h"
#include "engine/Named.h"
#include "ui/settings/GUI_OpinionSendPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

static constexpr std::string_view kAnswered = "IsPossibleShowReviewPopup";
static std::string KeyOf(GUI_WriteinfoPopup::CONDITION_TYPE type) {
    // Type 0 gives "STEP_01".
    return "STEP_0" + std::to_string(type + 1);
}

bool GUI_WriteinfoPopup::CheckReviewPopupCondition(CONDITION_TYPE type) {
    // True means that this step has already been used, so OpenReview then does nothing.
    return PlayerPrefsX::GetBool(KeyOf(type), false);
}
GUI_WriteinfoPopup* GUI_WriteinfoPopup::OpenReview(CONDITION_TYPE type) {
    if (COMMON_CONST_INFO::CONST_REVIEW == 0 || CheckReviewPopupCondition(type)) return nullptr;
    // Set before the common flag is read, so the step is used up even if the popup doesn't open.
    PlayerPrefsX::SetData(KeyOf(type), true);
    return PlayerPrefsX::GetBool(kAnswered, false) ? nullptr : game::Open<GUI_WriteinfoPopup>();
}

void GUI_WriteinfoPopup::OnBuilt() {
    using Me = GUI_WriteinfoPopup;
    BindControlEvent(btn_ReviewOK, &Me::OnReviewOK);
    BindControlEvent(btn_ReviewNO, &Me::OnReviewNO);
    // Closing this way leaves the common flag alone, so another step can ask again.
    m_closeButtons = {btn_Close};
    lbl_Rolling->rest = 1;
    lbl_Rolling->way = RollingText::Way::UpFromHere;
    lbl_Rolling->speed = CLIENT_DISPLAY_INFO::TEXT_ROLLING_SPEED;
}
void GUI_WriteinfoPopup::OnReviewOK() {
    const bool isIPhone = engine::device().platform == engine::Platform::IPhone;
    engine::openAddress(
        std::string(isIPhone ? COMMON_CONST_INFO::CONST_REVIEW_IOS_LINK : COMMON_CONST_INFO::CONST_REVIEW_GOOGLE_LINK));
    PlayerPrefsX::SetData(kAnswered, true);
    Close();
}
void GUI_WriteinfoPopup::OnReviewNO() {  // the player can tell the developers why
    PlayerPrefsX::SetData(kAnswered, true);
    Open<GUI_OpinionSendPopup>(GUI_OpinionSendPopup::PARAM());
    Close();
}

static const Named<GUI_WriteinfoPopup> s_named;

}  // namespace game
