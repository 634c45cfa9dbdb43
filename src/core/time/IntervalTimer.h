// A timer that fires at regular intervals.
#pragma once
#include "core/time/TimerBase.h"

namespace game {

// Fires when the time since m_invokedTime reaches the interval. CreateTimer raises an interval
// that is too short to kShortest, while SetInterval ignores one that is zero or negative.
class IntervalTimer final : public TimerBase {
public:
    static Ptr<IntervalTimer> CreateTimer(TimeSpan interval) { return CreateTimer({}, interval); }
    static Ptr<IntervalTimer> CreateTimer(std::string_view name, TimeSpan interval, TimeSpan firstInvokedDelay = {}) {
        const auto timer = Updater::Instance().Create<IntervalTimer>(name);
        if (!timer) return nullptr;
        timer->m_interval = std::max(interval, kShortest);
        timer->firstInvokedDelay = firstInvokedDelay;
        return timer;
    }

    TimeSpan Interval() const { return m_interval; }
    void SetInterval(TimeSpan interval) {
        if (interval > TimeSpan()) m_interval = interval;
    }
    bool callAsCounting = false;  // after a late update, fires once for each missed interval

private:
    bool IsInvoked() override {
        if (m_deltaTime <= TimeSpan() || ElapsedInvokedTime() < m_interval) return false;
        // Counting moves the mark by a single interval, so the remaining lateness still counts;
        // otherwise the mark jumps to this update and missed intervals are dropped. The minimum of
        // one tick makes the mark advance even if Reduced gives zero.
        m_invokedTime = callAsCounting ? m_invokedTime + std::max(Reduced(m_interval), TimeSpan(1)) : m_updatedTime;
        return true;
    }

    TimeSpan m_interval = 1000ms;
};

}  // namespace game
