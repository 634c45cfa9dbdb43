// Estimates how long a patch run still takes from what it has done so far.
#pragma once
#include <cstdint>

#include "engine/Clock.h"

namespace game::QPatch {

class TimeCalculator {
public:
    void CheckStart(std::int64_t totalDownloadSize, std::int64_t totalInstallSize);
    int GetPatchLeftTime(std::int64_t nowDownloadSize, std::int64_t nowInstallSize) const;  // seconds
    int GetDownloadLeftTime(std::int64_t nowDownloadSize) const;

private:
    int CalLeftTime(std::int64_t totalSize, std::int64_t nowSize) const;

    std::int64_t m_totalDownloadSize = 0;
    std::int64_t m_totalInstallSize = 0;
    engine::Stopwatch m_timer;
};

}  // namespace game::QPatch
