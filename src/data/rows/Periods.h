// Periods as tables write them: between two dates, times of day or days of the week. Both ends are part of the period,
// except between dates, which stand for the beginning of their days.
#pragma once
#include "core/EnumsFwd.h"
#include "core/time/Time.h"

namespace game {

// Stands for "no date": the first day of the calendar.
inline constexpr DateTime kNoDate = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);

struct DurDate {
    DateTime Start = kNoDate, End = kNoDate;
    bool operator==(const DurDate&) const = default;
};
struct DurTime {
    TimeSpan Start{}, End{};
    bool operator==(const DurTime&) const = default;
};
struct DurWeek {
    EnumDayOfWeek Start{}, End{};
    bool operator==(const DurWeek&) const = default;
};

}  // namespace game
