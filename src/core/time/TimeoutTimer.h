// A timer that fires once and stops.
#pragma once
#include "core/time/TimerBase.h"

namespace game {

class TimeoutTimer final : public TimerBase {
public:
    static Ptr<TimeoutTimer> CreateTimer(TimeSpan duration) { return CreateTimer({}, duration); }
    static Ptr<TimeoutTimer> CreateTimer(std::string_view name, TimeSpan duration, TimeSpan delay = {}) {
        // For a name in use this is the existing timer, perhaps already running, and its limit and
        // delay are replaced below. Null means that the name belongs to a timer of another class.
        const auto timer = Updater::Instance().Create<TimeoutTimer>(name);
        if (!timer) return nullptr;
        timer->m_limitTime = std::max(duration, kShortest);
        timer->firstInvokedDelay = delay;
        return timer;
    }

    TimeSpan LimitTime() const { return m_limitTime; }
    void SetLimitTime(TimeSpan limit) {
        if (limit > TimeSpan()) m_limitTime = limit;
    }
    TimeSpan RemainTime() const { return Started() ? std::max(m_limitTime - ElapsedTime(), TimeSpan()) : TimeSpan(); }

private:
    bool IsInvoked() override {
        if (!Started() || m_deltaTime <= TimeSpan() || ElapsedTime() < m_limitTime) return false;
        // Ends the loop in Advance, which asks again until it gets false. The callback runs after
        // this, so it sees an elapsed time of zero and may start the timer anew.
        Stop();
        return true;
    }

    TimeSpan m_limitTime = 1000ms;
};

}  // namespace game
