/*
 * Begin notes when a request started and which answers can end it; End takes the oldest match, and
 * calls the delegate if the wait was too long and reports aren't being held back.
 */
#include "net/connection/PacketStatus.h"

#include <algorithm>

#include "engine/Frame.h"
#include "net/messages/Protocol.h"

namespace game {

void PacketStatus::Begin(ePACKET_ID request) {
    m_waiting.push_back({request, AnswersOf(request), engine::frame().realTime});
}

void PacketStatus::End(ePACKET_ID answer) {
    const auto found = std::ranges::find_if(
        m_waiting, [&](const PacketStatusInfo& info) { return std::ranges::count(info.answers, answer) > 0; });
    if (found == m_waiting.end()) return;
    const ePACKET_ID request = found->request;
    const double now = engine::frame().realTime;
    const std::int64_t delayMS = static_cast<std::int64_t>(now - found->beginTime) * 1000;  // whole seconds only
    m_waiting.erase(found);

    // With a limit of 10,000, a wait of 10.9 seconds counts as 10,000 and isn't reported; one of
    // 11 seconds is.
    if (delayMS <= m_maxDelayMS) return;
    if (m_reports >= SendMaxCount && now - m_lastReportTime < IntervalSendLog) return;
    m_lastReportTime = now;
    ++m_reports;
    m_onTimeOver(delayMS, request);
}

}  // namespace game
