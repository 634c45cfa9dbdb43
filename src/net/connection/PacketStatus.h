// Measures how long requests wait for their answers, and reports the slow ones.
#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "net/ePACKET_ID.h"

namespace game {

class PacketStatus {
public:
    static constexpr int SendMaxCount = 3;  // further reports are at least IntervalSendLog seconds apart
    static constexpr double IntervalSendLog = 30;
    using TimeOverDelegate = std::function<void(std::int64_t delayMS, ePACKET_ID request)>;

    PacketStatus(std::int64_t maxDelayMS, TimeOverDelegate onTimeOver)
        : m_maxDelayMS(maxDelayMS), m_onTimeOver(std::move(onTimeOver)) {}

    void Begin(ePACKET_ID request);
    void End(ePACKET_ID answer);  // ends the wait of the oldest request with this answer
    void Clear() { m_waiting.clear(); }

private:
    struct PacketStatusInfo {
        ePACKET_ID request;
        std::vector<ePACKET_ID> answers;
        double beginTime;
    };

    std::int64_t m_maxDelayMS;
    TimeOverDelegate m_onTimeOver;
    std::vector<PacketStatusInfo> m_waiting;
    double m_lastReportTime = 0;
    int m_reports = 0;
};

}  // namespace game
