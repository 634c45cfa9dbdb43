/*
 * Shows a guide text for a limited time, as long as the player's building is within the level
 * given by the table. The static methods reach the display through Opened and do nothing if it
 * isn't open. OnRefreshed starts CheckPlayTime, which ends in CloseUI, as does CloseTuchMessage.
 * From there PlayClosing plays the closing animation and closes the display.
 */
#include "ui/messages/GUI_TouchGuidMessage.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_FIXED_UI_NOTIFICATION.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "ui/system/GUIScene.h"

namespace game {

static constexpr std::string_view FX_IDLE = "gui_toastmessagetouch_loop", FX_CLOSE = "gui_toastmessagetouch_out";

static GUI_TouchGuidMessage* Opened() {
    const GUIScene* scene = GUIScene::Instance();
    auto* message = scene ? scene->GetDisplay<GUI_TouchGuidMessage>() : nullptr;
    return message && message->IsOpened() ? message : nullptr;
}

void GUI_TouchGuidMessage::OpenTuchMessage() {
    const auto* row = CLIENT_FIXED_UI_NOTIFICATION::Instance().GetTABLE("UI_FIXED_NOTIFICATION");
    if (!row) return;
    const int level =
        User::BuildingContainer().GetBuildingHighestLevel(static_cast<eBuildingKind>(row->Requirements.KIND()));
    // With a Value1 of 3 the message opens at levels 1 to 3, but not at 0 or 4.
    if (level == 0 || level > row->Requirements.Value1()) return;
    Open<GUI_TouchGuidMessage>({.PlayTime = static_cast<double>(row->Time), .Title = std::string(row->TextKey)});
}
void GUI_TouchGuidMessage::CloseTuchMessage() {
    if (auto* message = Opened()) message->CloseUI();
}
void GUI_TouchGuidMessage::HideMessage() {
    if (auto* message = Opened()) message->Show(false);
}
void GUI_TouchGuidMessage::ShowMessage() {
    if (auto* message = Opened()) message->Show(true);
}

void GUI_TouchGuidMessage::OnRefreshed(const Param& param, bool opening) {
    const PARAM* guide = param.As<PARAM>();
    // Without a guide there is nothing to show at opening, so the display closes. A later refresh
    // without one leaves the running message alone.
    if (!guide) return opening ? Close() : void();
    m_lbl_Title->text = Util::Text(guide->Title);
    m_animation->play(FX_IDLE);
    m_closeSeconds = m_animation->clipLength(FX_CLOSE);
    // The closing animation is part of PlayTime. With 5 seconds and a clip of 1, the idle part
    // lasts 4. A clip of 3 doesn't fit into 2 seconds, so closing gets 1 and idling 1. With a
    // PlayTime of 0.5 closing gets 0 instead of a negative time.
    if (m_closeSeconds >= guide->PlayTime) m_closeSeconds = std::max(guide->PlayTime - 1, 0.0);
    // A new guide may arrive while the last one is still idling or closing. Its routines must
    // stop, or they would close the new message too early.
    m_playTime.stop();
    m_closing.stop();
    m_playTime = run(CheckPlayTime(guide->PlayTime - m_closeSeconds));
}
Routine GUI_TouchGuidMessage::CheckPlayTime(double idleSeconds) {
    co_await seconds(idleSeconds);
    CloseUI();
}
void GUI_TouchGuidMessage::CloseUI() {
    // If closing has already begun, another call must not start the animation again.
    if (!m_closing) m_closing = run(PlayClosing());
}
Routine GUI_TouchGuidMessage::PlayClosing() {
    m_animation->play(FX_CLOSE);
    // Waits for the time set in OnRefreshed, which may be shorter than the clip.
    co_await seconds(m_closeSeconds);
    Close();
}

static const Named<GUI_TouchGuidMessage> s_named;

}  // namespace game
