// Counts seconds up to a limit, for reports that are due after a while.
//     CorvaneTrackerTimer timer(60);
//     timer.Update(frame().delta);  // in each frame
//     if (timer.IsTimeout()) timer.Reset();
#pragma once
#include <algorithm>

namespace game {

class CorvaneTrackerTimer {
public:
    explicit CorvaneTrackerTimer(float limitTime) : m_limitTime(limitTime) {}
    void Update(float deltaTime) { m_elapsedTime = std::min(m_elapsedTime + deltaTime, m_limitTime); }
    float ElapsedTime() const { return m_elapsedTime; }
    bool IsTimeout() const { return m_elapsedTime >= m_limitTime; }
    void Reset() { m_elapsedTime = 0; }

private:
    float m_elapsedTime = 0, m_limitTime;
};

}  // namespace game
