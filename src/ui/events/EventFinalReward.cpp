/*
 * Shows the reward for completing an event's missions and asks the server for it. Bind() has to
 * come first, as it sets the window for the request and the meaning of a tap. Show() then keeps a
 * copy of the event and counts its completed missions; Waits(), Take() and the listeners work from
 * these until the next Show().
 */
#include "ui/events/EventFinalReward.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/missions/MissionContainer.h"
#include "net/proto/GS_MISSION.h"
#include "requests/Missions.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void EventFinalReward::Bind(GUIDisplay& window, Tap tap) {
    m_window = window;
    m_tap = tap;
    Listen(window, m_btnFinalReward, [this] {
        if (m_tap == Tap::Takes && Waits()) return Take();
        Util::OpenToolTip(m_event.finalReward, m_btnFinalReward->object());
    });
    Listen(window, m_btnFinalRewardObtain, [this] { Take(); });
}

// Compares with the count from the last Show(). An event without missions counts as complete,
// since 0 equals 0.
bool EventFinalReward::Waits() const {
    return !m_event.isFinalRewardTaken && m_done == std::ssize(m_event.missions);
}
void EventFinalReward::Take() {
    // The obtain button calls this directly, so the check has to be made here as well as in the
    // tap on the box.
    if (!Waits()) return;
    AskOnce<proto::GS_MISSION_EVENT_FINAL_REWARD_ACK>(*m_window, SendHandle::SendGS_MISSION_EVENT_FINAL_REWARD_REQ,
                                                      m_event.category, m_event.run);
}

void EventFinalReward::Show(const LiveEvent& event, bool isChosen) {
    const bool isTaken = event.isFinalRewardTaken;
    // The opening plays if the reward turned out to be taken during a redraw, not when the page is
    // chosen. It compares with the event kept before, so it must be worked out before m_event is
    // replaced.
    const bool opens = isTaken && !isChosen && !m_event.isFinalRewardTaken;
    m_event = event;
    m_done = std::ranges::count_if(
        event.missions, [](const ObjID& mission) { return User::MissionContainer().IsCompleted(mission.KIND()); });
    const std::string all = std::to_string(event.missions.size());
    game::Show(&object(), !event.finalReward.IsEmpty());
    Util::TextTo(m_lblFinalReward, event.category == EnumEventCategory::EventServerLife_Ranking
                                       ? "MISSION_ALL_MISSION_COMPLETE"
                                       : "MISSION_EVENT_ALL_MISSION_COMPLETE");
    // Three of five missions done gives "[3/5]" here and 0.6 on the bar below. The bar divides by
    // at least 1, so an empty list gives 0.
    m_lblFinalRewardCount->text =
        isTaken ? Util::Text("COMMON_UI_MISSION_BUTTON_COMPLETE") : "[" + std::to_string(m_done) + "/" + all + "]";
    m_prgFinalReward->value =
        static_cast<float>(m_done) / static_cast<float>(std::max<std::size_t>(event.missions.size(), 1));
    Util::TextTo(m_lblFinalRewardBtn, "COMMON_UI_MISSION_BUTTON_REWARD");
    game::Show(m_btnFinalRewardObtain, m_tap == Tap::Explains && !isTaken);
    SetUsable(m_btnFinalRewardObtain, Waits());
    game::Show(m_goComplete, isTaken);
    Util::SetIcon(m_sprFinalReward, event.finalReward);
    m_sprFinalReward->grayscale = m_sprFinalRewardBack->grayscale = isTaken;
    if (opens) {
        // While m_opening is set, a redraw leaves the animator alone; otherwise the loop would cut
        // in on the opening.
        m_opening = run(Open());
    } else if (!m_opening) {
        AnimatorExtension::Play(m_aniFinalReward,
                                isTaken   ? "fx_ui_eventwindow_reward_open_loop"
                                : Waits() ? "fx_ui_eventwindow_reward_ready"
                                          : "fx_ui_eventwindow_reward_idle",
                                false);
    }
}
Routine EventFinalReward::Open() {
    co_await seconds(0.1);
    co_await Play(m_aniFinalReward, "fx_ui_eventwindow_reward_open");
    AnimatorExtension::Play(m_aniFinalReward, "fx_ui_eventwindow_reward_open_loop", false);
}

}  // namespace game
