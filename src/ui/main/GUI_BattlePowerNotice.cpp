/*
 * Shows the gain from its parameter and plays an animation whose callback sets the flag behind
 * IsFinished, so other code can tell when the notice is done.
 */
#include "ui/main/GUI_BattlePowerNotice.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_BattlePowerNotice::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_BattlePowerNotice::ShowAll);
}
void GUI_BattlePowerNotice::ShowAll() {
    lblBattlePowerText->text = Util::Text("COMMON_SYSTEM_MESSAGE_AP_INCREASE");
    lblBattlePowerValue->text = "+" + Util::MakeAmountString(m_param.AddPower, {.fullset = true});
}
void GUI_BattlePowerNotice::OnOpened(const Param&) {
    // Cleared before playing, so a reopened window doesn't still report its previous animation as
    // finished.
    m_isFinished = false;
    AnimatorExtension::Play(aniBattlePower, "fx_ui_battlepowernotice", true, {this, &GUI_BattlePowerNotice::OnPlayed});
}

static const Named<GUI_BattlePowerNotice> s_named;

}  // namespace game
