// The clocks outside the game: the calendar, and one that only ever runs forward.
// They pass with the frames, so that a test decides what time it is; the running client lets the device decide.
#pragma once
#include <cstdint>

namespace engine {

std::int64_t wallClock();  // milliseconds since 1970, UTC
double steadyClock();      // seconds, those asleep included

void setWallClock(std::int64_t milliseconds);  // as when the player changes it
void useDeviceClocks(bool use = true);
void passClocks(double seconds);  // each frame does

// Measures work that is cut into slices of real time. In tests it stands still during a frame.
class Stopwatch {
public:
    double seconds() const { return steadyClock() - m_start; }
    void restart() { m_start = steadyClock(); }

private:
    double m_start = steadyClock();
};

}  // namespace engine
