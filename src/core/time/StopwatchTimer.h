// Measures time, and fires once after each lap mark.
#pragma once
#include "core/time/TimerBase.h"

namespace game {

class StopwatchTimer final : public TimerBase {
public:
    static Ptr<StopwatchTimer> CreateTimer(std::string_view name = {}, TimeSpan firstInvokedDelay = {}) {
        const auto timer = Updater::Instance().Create<StopwatchTimer>(name);
        if (timer) timer->firstInvokedDelay = firstInvokedDelay;
        return timer;
    }

    void CheckLap() {
        if (!Started() || std::exchange(m_checklap, true)) return;
        m_invokedTime = m_updatedTime;
    }
    TimeSpan LapTime() const { return ElapsedInvokedTime(); }  // since the last mark, or the start

private:
    void OnStart() override { m_checklap = false; }
    bool IsInvoked() override { return m_deltaTime > TimeSpan() && std::exchange(m_checklap, false); }

    bool m_checklap = false;
};

}  // namespace game
