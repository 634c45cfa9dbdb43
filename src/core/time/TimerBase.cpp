/*
 * Drives the timers: the updater holds them by ID and passes the same clock time to each, and
 * Advance turns it into elapsed time, asks IsInvoked how often to fire, and runs the callbacks.
 * Start doesn't read a clock; the first update after it sets the zero point. Times are stored at
 * the clock's speed and scaled only when read.
 */
#include "core/time/TimerBase.h"

#include <cmath>
#include <vector>

namespace game {

void TimerBase::Start() {
    if (m_started) return;
    m_started = true;
    m_paused = m_updated = false;
    m_updatedTime = m_startedTime = m_pausedTime = m_invokedTime = m_deltaTime = {};
    OnStart();
}
void TimerBase::Stop() {
    m_started = m_paused = false;
}
void TimerBase::Pause() {
    if (!m_started || m_paused) return;
    m_paused = true;
    m_pausedTime = m_updatedTime;
}
void TimerBase::Resume() {
    m_paused = false;
}

void TimerBase::ReleaseTimer() {
    RemoveTimer(m_timerID);
}
void TimerBase::RemoveTimer(std::string_view timerID) {
    Updater::Instance().Remove(timerID);
}

// The speed applies to the whole span, so SetSpeed also rescales time that has already passed:
// 1000 ms read as 2000 ms once the speed is 2.
TimeSpan TimerBase::Expanded(TimeSpan clockTime) const {
    return m_started ? TimeSpan(std::llrint(m_speed * static_cast<double>(clockTime.count()))) : TimeSpan();
}
TimeSpan TimerBase::Reduced(TimeSpan own) const {
    return TimeSpan(std::llrint(static_cast<double>(own.count()) / m_speed));
}

void TimerBase::Advance(TimeSpan time) {
    if (!m_started) return;
    m_invokedCount = 0;
    if (time < TimeSpan()) return;
    // All marks begin at this update, so its delta is zero. A pause made before it is measured
    // from here, too.
    if (!std::exchange(m_updated, true)) m_updatedTime = m_startedTime = m_pausedTime = m_invokedTime = time;
    m_deltaTime = time - m_updatedTime;
    m_updatedTime = time;
    // Moving the marks along with the clock freezes the elapsed time. Started at 1000, paused from
    // 1500 to 1800, the timer has its start mark at 1300, so at 2000 it has run for 700.
    if (m_paused) {
        m_startedTime += m_deltaTime;
        m_invokedTime += m_deltaTime;
    }
    // The delay is measured at the timer's own speed and also holds back the callbacks that don't
    // fire.
    if (firstInvokedDelay > TimeSpan() && ElapsedTime() < firstInvokedDelay) return;
    while (IsInvoked()) ++m_invokedCount;
    if (m_invokedCount == 0) return callback(*this, false);
    // A callback may release the timer, which removes all its callbacks.
    for (int i = 0; i < m_invokedCount && callback.size() > 0; ++i) callback(*this, true);
}

Ptr<TimerBase> TimerBase::Updater::Get(std::string_view timerID) const {
    const auto found = m_timers.find(timerID);
    return found == m_timers.end() ? nullptr : found->second;
}

void TimerBase::Updater::Register(const Ptr<TimerBase>& timer, std::string_view name) {
    // Numbers already used as names are skipped: if a timer is called "1", the first nameless one
    // becomes "2".
    timer->m_timerID = name;
    while (timer->m_timerID.empty() || Contains(timer->m_timerID)) timer->m_timerID = std::to_string(++m_accumNo);
    m_timers.emplace(timer->m_timerID, timer);
}

void TimerBase::Updater::Remove(std::string_view timerID) {
    // This reference keeps the timer alive after the erase, even if nobody else holds it.
    const Ptr<TimerBase> timer = Get(timerID);
    if (!timer) return;
    m_timers.erase(timer->m_timerID);
    timer->Stop();
    timer->callback.clear();
    timer->parameter.reset();
    // Must follow the erase, which needs the ID. Releasing the timer again then finds nothing, as
    // Register never stores an empty ID.
    timer->m_timerID.clear();
}

void TimerBase::Updater::Update(TimeSpan time) {
    std::vector<Ptr<TimerBase>> timers;  // a copy, as callbacks may create and release timers
    timers.reserve(m_timers.size());
    for (const auto& [id, timer] : m_timers) timers.push_back(timer);
    for (const Ptr<TimerBase>& timer : timers) timer->Advance(time);
}

}  // namespace game
