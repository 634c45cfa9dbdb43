// Tells how long it is until a time, how long since, and whether it has passed. Game times are given as a TimeSpan or
// in the server's milliseconds, dates as a DateTime.
//     if (Util::IsTimeExpired(task.EndTime)) return;
//     const TimeSpan left = Util::GetRemainedTime(task.EndTime);
#pragma once
#include <algorithm>
#include <chrono>

#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"

namespace game {

struct SpanArgument : TimeSpan {  // a span of any kind, or milliseconds
    template <class Rep, class Period>
    SpanArgument(std::chrono::duration<Rep, Period> span) : TimeSpan(std::chrono::duration_cast<TimeSpan>(span)) {}
    SpanArgument(std::int64_t milliseconds) : TimeSpan(milliseconds) {}
};

namespace Util {

enum class Negative { Allowed, Zero };  // whether a negative span is kept or becomes zero
constexpr TimeSpan Cut(TimeSpan span, Negative negative) {
    return negative == Negative::Allowed ? span : std::max(span, TimeSpan());
}

inline TimeSpan GetRemainedTime(SpanArgument target, Negative negative = Negative::Allowed) {
    return Cut(GameTimer::GetTimeSpanFrom(target), negative);
}
inline TimeSpan GetRemainedTime(DateTime target, Negative negative = Negative::Allowed) {
    return Cut(RealTimer::GetTimeSpanFrom(target), negative);
}
inline std::int64_t GetRemainTimeSec(SpanArgument target) {  // never below 0
    return std::chrono::duration_cast<std::chrono::seconds>(GetRemainedTime(target, Negative::Zero)).count();
}

inline TimeSpan GetElapsedTime(SpanArgument target, Negative negative = Negative::Allowed) {
    return Cut(-GameTimer::GetTimeSpanFrom(target), negative);
}
inline TimeSpan GetElapsedTime(DateTime target, Negative negative = Negative::Allowed) {
    return Cut(-RealTimer::GetTimeSpanFrom(target), negative);
}

// At exactly `target` plus `interval`, the time has not expired yet.
inline bool IsTimeExpired(SpanArgument target, SpanArgument interval = TimeSpan()) {
    return GameTimer::IsPastTime(target + interval);
}
inline bool IsTimeExpired(DateTime target, SpanArgument interval = TimeSpan()) {
    return RealTimer::IsPastTime(target + interval);
}

// By the server's calendar, UTC.
DateTime GetTodayMorning();
DateTime GetNextMonthStartTime();
inline bool IsToday(DateTime time) {
    return std::chrono::floor<std::chrono::days>(time) == GetTodayMorning();
}

}  // namespace Util
}  // namespace game
