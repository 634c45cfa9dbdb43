/*
 * Compares the frame's real time with m_beginTime on each Update and tells the listeners whether
 * the interval is over.
 */
#include "core/time/RealtimeTimer.h"

#include "core/time/RealtimeTimerManager.h"
#include "engine/Frame.h"

namespace game {

Ptr<RealtimeTimer> RealtimeTimer::Create(TimeSpan interval, Mode mode) {
    const auto timer = std::make_shared<RealtimeTimer>(interval, mode);
    RealtimeTimerManager::Instance().Push(timer);
    return timer;
}

void RealtimeTimer::Start() {
    m_beginTime = engine::frame().realTime;
    m_active = !m_released;
}
void RealtimeTimer::Release() {
    m_released = true;
    m_active = false;
}

void RealtimeTimer::Update() {
    // IsTimed runs before the listeners, so a Once timer is already inactive when they are called
    // and they can start it again.
    if (m_active) OnUpdate(*this, IsTimed());
}
bool RealtimeTimer::IsTimed() {
    const double now = engine::frame().realTime;
    if (std::chrono::duration<double>(now - m_beginTime) < m_interval) return false;
    // Counts from this frame, not from when the interval ended, so lateness isn't made up.
    m_beginTime = now;
    m_active = m_mode == Mode::Repeat;
    return true;
}

}  // namespace game
