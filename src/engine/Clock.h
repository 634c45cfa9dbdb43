// The clocks outside the game: the calendar, and a clock that only ever runs forward.
// Both advance with the frames, so that a test decides what time it is. The running client uses the device's clocks.
#pragma once
#include <cstdint>

namespace engine {

std::int64_t wallClock();  // milliseconds since 1970, UTC
double steadyClock();      // seconds, including those that the phone slept

void setWallClock(std::int64_t milliseconds);  // as if the player had changed the phone's clock
void useDeviceClocks(bool use = true);
void passClocks(double seconds);  // called in each frame

// Measures real time, for work that is split into short slices. In tests it stands still during a frame.
class Stopwatch {
public:
    double seconds() const { return steadyClock() - m_start; }
    void restart() { m_start = steadyClock(); }

private:
    double m_start = steadyClock();
};

}  // namespace engine
