// Drives the timers that run on real time.
#pragma once
#include <vector>

#include "core/TSingleton.h"
#include "core/time/RealtimeTimer.h"

namespace game {

class RealtimeTimerManager : public TSingleton<RealtimeTimerManager> {
public:
    void Push(const Ptr<RealtimeTimer>& timer);
    void Remove(const Ptr<RealtimeTimer>& timer) { std::erase(m_timers, timer); }
    void Reset() { m_timers.clear(); }  // at a reboot
    void Update();                      // once a frame

private:
    friend TSingleton;
    RealtimeTimerManager() = default;

    std::vector<Ptr<RealtimeTimer>> m_timers;
};

}  // namespace game
