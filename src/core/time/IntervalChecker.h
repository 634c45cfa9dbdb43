// Says yes at most once per interval: for work that needn't be done each time, or that is cut into slices.
#pragma once
#include "core/time/Time.h"
#include "engine/Clock.h"
#include "engine/Frame.h"

namespace game {

class IntervalChecker {
public:
    enum class From { Now, StartUp };

    explicit IntervalChecker(TimeSpan interval, From first = From::Now) { Reset(interval, first); }
    void Reset(TimeSpan interval, From first = From::Now) {
        m_interval = std::chrono::duration<double>(interval).count();
        m_lastTime = engine::steadyClock() - (first == From::StartUp ? engine::frame().realTime : 0);
    }
    bool IsTimed() {
        const double now = engine::steadyClock();
        if (now - m_lastTime <= m_interval) return false;
        m_lastTime = now;
        return true;
    }

private:
    double m_lastTime = 0;  // seconds
    double m_interval = 0;
};

}  // namespace game
