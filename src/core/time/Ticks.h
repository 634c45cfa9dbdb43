// Converts times to the ticks in saved settings and back: steps of 100 ns since the year 1.
#pragma once
#include "core/time/RealTimer.h"

namespace game {

template <class Clock>  // a DateTime or a LocalTime
constexpr std::int64_t ToTicks(std::chrono::time_point<Clock, TimeSpan> time) {
    return (time.time_since_epoch().count() - RealTimer::kFirstMS) * 10'000;
}
constexpr DateTime FromTicks(std::int64_t ticks) {
    return FromUnixMS(ticks / 10'000 + RealTimer::kFirstMS);
}

}  // namespace game
