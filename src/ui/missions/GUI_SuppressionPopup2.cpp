/*
 * Colours the recommended level by the deck's average level and decides whether a departure may go
 * ahead. ConfirmDeparture first turns away a stage that isn't reached yet, then either departs at
 * once or asks the player about a weak deck. The label and the question use the same
 * RecommendedLevel.
 */
#include "ui/missions/GUI_SuppressionPopup2.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "engine/Named.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// Without a row the level is 0, so a deck with an average of 0 or more passes.
static std::int64_t RecommendedLevel(std::int64_t stage) {
    const auto* const row = CLIENT_EXPLOREBATTLE_INFO::Instance().GetSTAGE(stage);
    return row ? row->RecommendedLv : 0;
}
void GUI_SuppressionPopup2::OnBuilt() {
    StagePopup::OnBuilt();
    btn_Deplay->allowOnClickEventWhenDisabled = true;  // a click then says why the player can't fight here yet
    Draws(&GUI_SuppressionPopup2::ShowLevel, {ID::DATA_BASE_INFO_HERO});
}
void GUI_SuppressionPopup2::ShowLevel() {
    const std::int64_t level = RecommendedLevel(CurStageKind());
    lbl_Condition->text =
        Util::MakeLabelColorBBCodeText(Util::TextFormat("COMMON_UI_EXPLORE_RECOMMENDED_OFFICER_LV", level),
                                       Deck().AverageLevel() >= level ? FONT_COLOR::GREEN_1 : FONT_COLOR::RED_1);
}
void GUI_SuppressionPopup2::ConfirmDeparture() {
    if (!IsReached()) {
        // The stage to finish first is taken to be the one whose kind is lower by one; if it has
        // no row, no message appears.
        const auto* const before = COMMON_EXPLOREBATTLE_INFO::Instance().GetSTAGE(CurStageKind() - 1);
        if (before) ToastMessage::Show(Util::TextFormat("E_EXPLORE_SPEED_NOT_YET", before->Chapter, before->Stage));
        return;
    }
    constexpr std::uint32_t kWarned = 2;  // the last chapter in which the player is warned
    // In chapter 2 an average of 28 against a recommended 30 brings up the question, while 30
    // departs at once. From chapter 3 on, the level is not checked here.
    if (Row()->Chapter > kWarned || Deck().AverageLevel() >= RecommendedLevel(CurStageKind())) return Depart();
    const auto answer = [this](const MessageBox::Feedback& feedback) {
        // The answer comes later, when this popup may already be closed.
        if (feedback.Yes() && IsOpened()) Depart();
    };
    MessageBox::Show(Util::Text("COMMON_UI_POPUP_TITLE_WARNING"),
                     Util::Text("COMMON_UI_EXPLORE_RECOMMENDED_OFFICER_WARNING"), MessageBox::Callback(*this, answer),
                     {Util::Text("COMMON_HERO_STATE_BATTLE"), Util::Text("COMMON_UI_BUTTON_CLOSE")});
}

static const Named<GUI_SuppressionPopup2> s_named;

}  // namespace game
