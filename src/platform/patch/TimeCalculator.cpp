/*
 * Scales the time since CheckStart by the share of bytes done. CheckStart has to come first, since
 * it sets the totals and restarts the clock that the estimates share.
 */
#include "platform/patch/TimeCalculator.h"

#include "core/text/Number.h"

namespace game::QPatch {

void TimeCalculator::CheckStart(std::int64_t totalDownloadSize, std::int64_t totalInstallSize) {
    m_totalDownloadSize = totalDownloadSize;
    m_totalInstallSize = totalInstallSize;
    m_timer.restart();
}

int TimeCalculator::GetPatchLeftTime(std::int64_t nowDownloadSize, std::int64_t nowInstallSize) const {
    return CalLeftTime(m_totalDownloadSize + m_totalInstallSize, nowDownloadSize + nowInstallSize);
}
int TimeCalculator::GetDownloadLeftTime(std::int64_t nowDownloadSize) const {
    return CalLeftTime(m_totalDownloadSize, nowDownloadSize);
}

int TimeCalculator::CalLeftTime(std::int64_t totalSize, std::int64_t nowSize) const {
    const auto passed = static_cast<double>(static_cast<std::int64_t>(m_timer.seconds()));
    // With nothing done, a divisor of 1 avoids a division by zero. Otherwise 200 of 1000 bytes
    // after 10 seconds give 10 * 1000 / 200 - 10 = 40 seconds.
    const double done = nowSize == 0 ? 1 : static_cast<double>(nowSize);
    return ToInteger<int>(passed * static_cast<double>(totalSize) / done - passed);
}

}  // namespace game::QPatch
