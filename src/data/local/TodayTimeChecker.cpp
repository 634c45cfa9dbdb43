/*
 * Keeps ids together with the tick at which each was added. The constructor loads the list from
 * the player prefs as JSON, and only Save writes it back, so what AddTodayTime and RemoveTimeCheck
 * change stays in memory until then.
 */
#include "data/local/TodayTimeChecker.h"

#include <cstdlib>

#include "core/text/JsonRecord.h"
#include "core/time/Ticks.h"
#include "data/local/PlayerPrefsX.h"

namespace game {

static constexpr std::int64_t kDay = 864'000'000'000;

static std::int64_t Now() {
    return ToTicks(RealTimer::LocalNowExactly());
}

struct TodayTimeChecker::TodayEvents {
    struct Data : Event {
        JSON_RECORD(Idx, Tick)
    };
    std::vector<Data> TodayEventDatas;
    JSON_RECORD(TodayEventDatas)
};

TodayTimeChecker::TodayTimeChecker(std::string className) : m_className(std::move(className)) {
    const auto stored = Util::JsonToObject<TodayEvents>(PlayerPrefsX::GetString(m_className));
    if (!stored) return;
    for (const Event& event : stored->TodayEventDatas) {
        // Age is checked only while loading, so an entry that passes 24 hours later still counts
        // in this object. The absolute value also drops entries more than a day ahead, as after
        // the clock was set back.
        if (std::abs(Now() - event.Tick) <= kDay) m_events.push_back(event);
    }
}

TodayTimeChecker TodayTimeChecker::ForNotices(std::int64_t userID) {
    return TodayTimeChecker("GUI_EventNoticePopup_" + std::to_string(userID));
}

bool TodayTimeChecker::Contains(std::int64_t idx) const {
    return std::ranges::find(m_events, idx, &Event::Idx) != m_events.end();
}
void TodayTimeChecker::AddTodayTime(std::int64_t idx) {
    // Keeps one entry for each id and restarts its 24 hours.
    RemoveTimeCheck(idx);
    m_events.push_back({idx, Now()});
}
void TodayTimeChecker::RemoveTimeCheck(std::int64_t idx) {
    std::erase_if(m_events, [idx](const Event& event) { return event.Idx == idx; });
}

void TodayTimeChecker::Save() const {
    TodayEvents events;
    for (const Event& event : m_events) events.TodayEventDatas.push_back({event});
    PlayerPrefsX::SetData(m_className, Util::ObjectToJson(events));
}

}  // namespace game
