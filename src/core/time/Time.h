// Points in time and spans as the server counts them: whole milliseconds, UTC. Players see their local time.
#pragma once
#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>

namespace game {
using namespace std::chrono_literals;

using TimeSpan = std::chrono::milliseconds;
using DateTime = std::chrono::sys_time<TimeSpan>;
using LocalTime = std::chrono::local_time<TimeSpan>;

constexpr DateTime FromUnixMS(std::int64_t milliseconds) {
    return DateTime(TimeSpan(milliseconds));
}
constexpr std::int64_t ToUnixMS(DateTime time) {
    return time.time_since_epoch().count();
}

namespace Util {
// Whole seconds; a broken one before 1970 counts up.
constexpr std::int64_t ConvertDateTimeToUTCSeconds(DateTime time) {
    return std::chrono::duration_cast<std::chrono::seconds>(time.time_since_epoch()).count();
}
constexpr DateTime ConvertUTCSecondsToDateTime(std::int64_t seconds) {
    return DateTime(std::chrono::seconds(seconds));
}
}  // namespace Util

DateTime DeviceNow();  // what the player set; the server's view is in RealTimer
LocalTime ToLocalTime(DateTime time);

// yyyy, MM, dd, HH, mm, ss, and f for each decimal of a second; all else stands as it is: "[HH:mm:ss.fff] ".
std::string FormatTime(LocalTime time, std::string_view pattern);

}  // namespace game
