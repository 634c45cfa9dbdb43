// Types for points in time and time spans: whole milliseconds, UTC, as the server counts them. Players see local time.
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
// Cuts off fractions of a second, which rounds times before 1970 up.
constexpr std::int64_t ConvertDateTimeToUTCSeconds(DateTime time) {
    return std::chrono::duration_cast<std::chrono::seconds>(time.time_since_epoch()).count();
}
constexpr DateTime ConvertUTCSecondsToDateTime(std::int64_t seconds) {
    return DateTime(std::chrono::seconds(seconds));
}
}  // namespace Util

DateTime DeviceNow();  // the device's clock, as the player set it; RealTimer has the server's
LocalTime ToLocalTime(DateTime time);

// The pattern has yyyy, MM, dd, HH, mm, ss, and an f for each decimal of a second. All else is copied: "[HH:mm] ".
std::string FormatTime(LocalTime time, std::string_view pattern);

}  // namespace game
