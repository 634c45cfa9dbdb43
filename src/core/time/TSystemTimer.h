// A clock that the server's messages set and the device keeps running in between. Changing the device's own clock
// doesn't affect it.
#pragma once
#include <cstdint>
#include <stdexcept>

#include "core/TSingleton.h"
#include "core/time/Time.h"
#include "engine/Clock.h"
#include "engine/Frame.h"

namespace game {

// TTime is DateTime or TimeSpan. Times can also be given in the server's milliseconds; those out of the clock's range
// throw. Within a frame the time stands still, except for functions with Exactly in their names.
template <class TInherit, class TTime>
class TSystemTimer : public TSingleton<TInherit> {
public:
    static TTime Now() {
        return TSystemTimer::Instance().m_updatedTime + TSystemTimer::Instance().m_elapsedTimeOnFrame;
    }
    static TTime NowExactly() { return TSystemTimer::Instance().m_updatedTime + TSystemTimer::Instance().Elapsed(); }
    static TTime ConvertFrom(std::int64_t serverTimeMS) {
        if (serverTimeMS < TInherit::kFirstMS || serverTimeMS > TInherit::kLastMS) {
            throw std::out_of_range("no time: " + std::to_string(serverTimeMS));
        }
        return TTime(TimeSpan(serverTimeMS));
    }

    static TimeSpan GetTimeSpanFrom(TTime target) { return target - Now(); }  // positive for a time in the future
    static TimeSpan GetTimeSpanFrom(std::int64_t targetMS) { return GetTimeSpanFrom(ConvertFrom(targetMS)); }
    static TimeSpan GetTimeSpanExactlyFrom(TTime target) { return target - NowExactly(); }
    static TimeSpan GetTimeSpanExactlyFrom(std::int64_t targetMS) {
        return GetTimeSpanExactlyFrom(ConvertFrom(targetMS));
    }
    static bool IsFutureTime(TTime target) { return target > Now(); }
    static bool IsFutureTime(std::int64_t targetMS) { return IsFutureTime(ConvertFrom(targetMS)); }
    static bool IsPastTime(TTime target) { return target < Now(); }
    static bool IsPastTime(std::int64_t targetMS) { return IsPastTime(ConvertFrom(targetMS)); }
    static TTime CalcExpectedTime(TimeSpan fromNow) { return Later(Now(), fromNow); }
    static TTime CalcExpectedTime(std::int64_t fromNowMS) { return Later(Now(), TimeSpan(fromNowMS)); }
    static TTime CalcExpectedTimeExactly(TimeSpan fromNow) { return Later(NowExactly(), fromNow); }
    static TTime CalcExpectedTimeExactly(std::int64_t fromNowMS) { return Later(NowExactly(), TimeSpan(fromNowMS)); }

    void Update() {  // once a frame
        if (m_updatedFrame == engine::frame().number) return;
        m_updatedFrame = engine::frame().number;
        m_elapsedTimeOnFrame = Elapsed();
    }
    void Set(TTime serverTime) {
        m_updatedTime = serverTime;
        m_internalTimeStamp = engine::steadyClock();
        m_elapsedTimeOnFrame = {};
        m_updatedFrame = 0;  // so that the next Update measures
    }
    void Set(std::int64_t serverTimeMS) { Set(ConvertFrom(serverTimeMS)); }

protected:
    explicit TSystemTimer(TTime start) { Set(start); }

private:
    static TTime Later(TTime time, TimeSpan span) {
        std::int64_t later = 0;
        if (__builtin_add_overflow(TimeSpan(time - TTime()).count(), span.count(), &later)) later = INT64_MAX;
        return ConvertFrom(later);
    }
    TimeSpan Elapsed() const {
        return std::chrono::round<TimeSpan>(std::chrono::duration<double>(engine::steadyClock() - m_internalTimeStamp));
    }

    TTime m_updatedTime{};
    double m_internalTimeStamp = 0;
    TimeSpan m_elapsedTimeOnFrame{};
    long m_updatedFrame = 0;
};

}  // namespace game
