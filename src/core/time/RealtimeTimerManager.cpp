/*
 * Keeps each timer once and updates them all from a copy of the list.
 */
#include "core/time/RealtimeTimerManager.h"

#include <algorithm>

#include "core/QDebug.h"

namespace game {

void RealtimeTimerManager::Push(const Ptr<RealtimeTimer>& timer) {
    if (!timer) return;
    if (std::find(m_timers.begin(), m_timers.end(), timer) == m_timers.end()) return m_timers.push_back(timer);
    QDebug::LogError("Already timer exist");
}

void RealtimeTimerManager::Update() {
    for (const auto& timer : std::vector(m_timers)) timer->Update();  // listeners may push and remove timers
    // A timer released during the pass is still in the copy, but its Update then does nothing.
    std::erase_if(m_timers, [](const auto& timer) { return timer->Released(); });
}

}  // namespace game
