#include "ui/title/GUI_EmergencyNoticePopup.h"

#include "app/connect/NetGameConnector.h"
#include "core/GameFlow.h"
#include "core/jobs/SingleJobManager.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "net/RuntimeData.h"
#include "platform/login/NetAuthLoginJob.h"
#include "platform/sdk/Common.h"

namespace game {

static constexpr double kRetrySeconds = 10;

void GUI_EmergencyNoticePopup::OnBuilt() {
    using Me = GUI_EmergencyNoticePopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_gotoCommunity, &Me::OnClickGotoCommunity);
    Every(1s, &Me::UpdateTimer);
}
void GUI_EmergencyNoticePopup::OnOpened(const Param&) {
    run(RetryLogin());
}

void GUI_EmergencyNoticePopup::ShowAll() {
    Show(btn_gotoCommunity, !m_param.url.empty());
    lbl_title->text = m_param.title;
    lbl_contents->text = m_param.contents;
    const DateTime begin = Util::ConvertUTCSecondsToDateTime(m_param.beginTime);
    const DateTime end = Util::ConvertUTCSecondsToDateTime(m_param.endTime);
    lbl_time->text = Util::DateTimeToStringFully(begin) + " ~ " + Util::DateTimeToStringFully(end);

    // Outside of the announced period, expect the maintenance to take as long again, counted from the first such
    // notice: each refused login brings another one. The minute keeps a notice without times from rebooting the client
    // again and again.
    const DateTime now = RealTimer::Now();
    const bool isKnown = std::exchange(m_announcedEnd, end) == end;
    if (begin <= now && now <= end) {
        m_endTime = end;
    } else if (!isKnown || !RealTimer::IsFutureTime(m_endTime)) {
        m_endTime = now + std::max<TimeSpan>(end - begin, 1min);
    }
    UpdateTimer();
}

void GUI_EmergencyNoticePopup::OnClickGotoCommunity() {
    Corvane::Common::ShowWebviewByUI(true, m_param.url, {});
}

void GUI_EmergencyNoticePopup::UpdateTimer() {
    lbl_currentTime->text = Util::RealTimeSpanToDigitalString(m_endTime);
    if (RealTimer::IsFutureTime(m_endTime)) return;
    RuntimeData::ServerMaintenance = false;  // otherwise the next login would reboot the client once more
    GameFlow::Reboot();
    Close();
}

// A successful login closes this window, and another notice refreshes it.
Routine GUI_EmergencyNoticePopup::RetryLogin() {
    for (;;) {
        co_await realSeconds(kRetrySeconds);
        if (SingleJobManager::Instance().HasJob<NetAuthLoginJob>()) continue;  // a busy server needs longer to answer
        LocalData::ResetCachedAuthKey();
        NetGameConnector::ConnectToAuthGame(true);
    }
}

static const Named<GUI_EmergencyNoticePopup> s_named;

}  // namespace game
