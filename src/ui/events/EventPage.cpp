/*
 * Keeps a copy of the event a page shows and drives its drawing, and holds the actions on missions
 * that the pages share. Show stores the event before it calls Draw and Tick, because both read it
 * through Event(). Bind has to come before anything that uses Window().
 */
#include "ui/events/EventPage.h"

#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "model/events/MissionEventManager.h"
#include "model/missions/MissionWays.h"
#include "net/proto/GS_MISSION.h"
#include "requests/Missions.h"
#include "ui/messages/GUI_NoticePopup.h"
#include "world/sound/SoundManager.h"

namespace game {

void ShowEventTime(Label* label, std::int64_t endTime) {
    // The end is in seconds and the timer takes milliseconds, hence the factor. A time left of
    // exactly zero still counts as running.
    const TimeSpan left = RealTimer::GetTimeSpanFrom(endTime * 1000);
    label->text = left < TimeSpan() ? Util::Text("COMMON_SPECIAL_ENDED_EVENT") : Util::TimeSpanToDigitalString(left);
}

void EventPage::Show(const LiveEvent& event) {
    // Compared before m_event is overwritten. A hidden page counts as newly chosen even for the
    // same event.
    const bool isChosen = !object().activeSelf() || event.id != m_event.id;
    if (isChosen) Hide();  // two events may share the page
    m_event = event;
    object().setActive(true);
    Draw(isChosen);
    Tick();
}
void EventPage::Hide() {
    object().setActive(false);
}

void EventPage::OpenNotice() const {
    game::Open<GUI_NoticePopup>({.noticeTitle = m_event.noticeTitle, .noticeTextKey = m_event.notice});
}
void EventPage::GoToTarget() const {
    MissionEventManager::MoveToTarget(m_event.target, m_event.id);
}
void EventPage::BindMissions(const Ref<UISheet>& sheet) {
    ListenToRows<ListedMission>(Window(), sheet, eSheetEvent::ItemNotify,
                                [this](const ListedMission& mission, int wish) {
                                    if (wish == kGo) return GoTo(mission);
                                    SoundManager::Play_SFX(kClickSound);
                                    Take(mission);
                                });
}
void EventPage::Take(const ListedMission& mission) const {
    AskOnceFor<proto::GS_MISSION_REWARD_ACK>(Window(), static_cast<std::uint64_t>(mission.Kind()),
                                             SendHandle::SendGS_MISSION_REWARD_REQ, {mission.id});
}
void EventPage::GoTo(const ListedMission& mission) const {
    // Skips missions without an id, not open yet or already taken.
    if (mission.id.IsEmpty() || !mission.isOpen || mission.state == EnumMissionState::MissionFinished) return;
    // The window stays open if the jump reports failure.
    if (Util::GotoCompleteCondition(mission.Kind(), false)) Window().Close();
}

}  // namespace game
