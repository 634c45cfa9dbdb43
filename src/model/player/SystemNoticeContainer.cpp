/*
 * Keeps the server's notices and gives them out as sorted lists by type, or one by one as text for
 * the chat. Whether a notice is on show is worked out from the clock at each call and isn't
 * stored, so a list can go out of date without any change in the container. Maintenance times are
 * a separate pair from the notice's own times and only go into the texts.
 */
#include "model/player/SystemNoticeContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/shown/FontColor.h"
#include "data/shown/TimeText.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_NOTICEINFO.h"

namespace game {
template class TDefaultObjContainer<SystemNoticeContainer, std::uint64_t, SystemNoticeObj,
                                    DATA_BASE_INFO_SYSTEM_NOTICE>;

void SystemNoticeObj::SetData(const proto::INFO_NOTICEINFO& record) {
    Take(noticeType, record.Type());
    Take(message, record.Message());
    Take(url, record.URL());
    Take(beginTime, record.BeginTime());
    Take(endTime, record.EndTime());
    Take(displayTime, record.DisplayTime());
    Take(interval, record.Interval());
    Take(isMaintenance, record.IsMaintenance());
    Take(maintenanceBeginTime, record.MaintenanceBeginTime());
    Take(maintenanceEndTime, record.MaintenanceEndTime());
}

SystemNoticeObj::ShowStatus SystemNoticeObj::GetShowStatus() const {
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::Now());
    // Both ends belong to the period: with a begin of 100 and an end of 200, the notice is coming
    // at 99, shown from 100 to 200 and over at 201. The end is tested first, so a notice whose end
    // has passed is over whatever its begin is.
    return endTime < now ? ShowStatus::Over : beginTime > now ? ShowStatus::Coming : ShowStatus::Shown;
}

std::uint64_t SystemNoticeContainer::ExportObjID(const proto::INFO_NOTICEINFO& record) {
    return record.NoticeID();
}

std::vector<Ptr<const SystemNoticeObj>> SystemNoticeContainer::GetNoticeList(NOTICE_TYPE type) const {
    auto notices = FindAll([&](const SystemNoticeObj& notice) { return notice.noticeType == type; });
    // A stable sort, so notices that begin in the same second keep the order in which FindAll gave
    // them.
    std::ranges::stable_sort(notices, {}, [](const auto& notice) { return notice->beginTime; });
    return notices;
}
std::vector<Ptr<const SystemNoticeObj>> SystemNoticeContainer::GetShownNoticeList(NOTICE_TYPE type) const {
    auto notices = GetNoticeList(type);
    std::erase_if(notices,
                  [](const auto& notice) { return notice->GetShowStatus() != SystemNoticeObj::ShowStatus::Shown; });
    return notices;
}

std::string SystemNoticeObj::MaintenancePeriod() const {
    // Doesn't look at isMaintenance, so a caller has to check that before showing the result.
    const std::string period = Util::DateTimeToTimeNotice(Util::ConvertUTCSecondsToDateTime(maintenanceBeginTime),
                                                          Util::ConvertUTCSecondsToDateTime(maintenanceEndTime));
    return Util::MakeLabelColorBBCodeText(period, FONT_COLOR::RED_1);
}

// Such as "3/7 02:05 - 04:30". The end has a date only on another day; years are shown only if they differ.
static std::string PeriodText(DateTime begin, DateTime end) {
    const auto dateOf = [](DateTime time) {
        // Days and years are compared in local time, so the same period can need a second date in
        // one time zone and not in another.
        return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(ToLocalTime(time)));
    };
    const bool sameYear = dateOf(begin).year() == dateOf(end).year();
    const auto text = [&](DateTime time) {
        // If the years differ, both sides get one: a period over New Year reads like "2024 12/31
        // 23:00 - 2025 1/1 02:00".
        return (sameYear ? "" : std::to_string(int(dateOf(time).year())) + " ") + Util::DateTimeToDigitalString(time);
    };
    return text(begin) + " - " + (dateOf(begin) == dateOf(end) ? FormatTime(ToLocalTime(end), "HH:mm") : text(end));
}

std::string SystemNoticeContainer::GetChattingNotice(std::uint64_t noticeID) const {
    const Ptr<const SystemNoticeObj> notice = GetData(noticeID);
    // Only the beginning is checked. A notice that is over still gives its line for as long as it
    // is in the container.
    if (!notice || notice->beginTime > Util::ConvertDateTimeToUTCSeconds(RealTimer::Now())) return {};
    std::string period;
    if (notice->isMaintenance) {
        period = PeriodText(Util::ConvertUTCSecondsToDateTime(notice->maintenanceBeginTime),
                            Util::ConvertUTCSecondsToDateTime(notice->maintenanceEndTime));
    }
    return Util::MakeLabelColorBBCodeText(period, FONT_COLOR::SKYBLUE_2) + " " + notice->message;
}
std::string SystemNoticeContainer::GetChattingNoticeURL(std::uint64_t noticeID) const {
    const Ptr<const SystemNoticeObj> notice = GetData(noticeID);
    // Unlike the text, the address is given even before the notice begins.
    return notice ? notice->url : "";
}
std::int64_t SystemNoticeContainer::GetChattingNoticeDisplayTime(std::uint64_t noticeID) const {
    const Ptr<const SystemNoticeObj> notice = GetData(noticeID);
    // 0 stands for a notice that isn't in the container, but a notice may also have 0 itself.
    return notice ? notice->displayTime : 0;
}

}  // namespace game
