/*
 * Serves simulated clocks, which passClocks moves on, or the device's own, as s_device decides at
 * each call; setWallClock and passClocks change the simulated values alone.
 */
#include "engine/Clock.h"

#include <time.h>

#include <atomic>
#include <chrono>
#include <cmath>

namespace engine {

// Atomic, because worker threads ask for the time too.
static constexpr double kFirstSecond = 1'700'000'000;
static std::atomic<double> s_wall = kFirstSecond, s_steady = 0;
static std::atomic<bool> s_device = false;

std::int64_t wallClock() {
    if (!s_device) return std::llround(s_wall * 1000);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

double steadyClock() {
    if (!s_device) return s_steady;
    timespec now{};
    // CLOCK_BOOTTIME goes on counting while the device is suspended, which CLOCK_MONOTONIC doesn't
    // on Linux.
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

void setWallClock(std::int64_t milliseconds) {
    s_wall = static_cast<double>(milliseconds) / 1000;
}
void useDeviceClocks(bool use) {
    s_device = use;
}
void passClocks(double seconds) {
    s_wall = s_wall + seconds;
    s_steady = s_steady + seconds;
}

}  // namespace engine
