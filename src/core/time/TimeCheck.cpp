/*
 * Finds the start of the current day and of the next month in UTC, by RealTimer.
 */
#include "core/time/TimeCheck.h"

namespace game::Util {

DateTime GetTodayMorning() {
    return std::chrono::floor<std::chrono::days>(RealTimer::UtcNow());
}

DateTime GetNextMonthStartTime() {
    const std::chrono::year_month_day today(std::chrono::floor<std::chrono::days>(RealTimer::UtcNow()));
    // The sum carries into the year: December 2024 plus one month is January 2025.
    return std::chrono::sys_days((today.year() / today.month() + std::chrono::months(1)) / 1);
}

}  // namespace game::Util
