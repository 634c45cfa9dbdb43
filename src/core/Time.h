// Points in time and spans as the server counts them: whole milliseconds, UTC.
#pragma once
#include <chrono>
#include <cstdint>

namespace game {
using namespace std::chrono_literals;

using TimeSpan = std::chrono::milliseconds;
using DateTime = std::chrono::sys_time<TimeSpan>;

constexpr DateTime FromUnixMS(std::int64_t milliseconds) {
    return DateTime(TimeSpan(milliseconds));
}
constexpr std::int64_t ToUnixMS(DateTime time) {
    return time.time_since_epoch().count();
}

}  // namespace game
