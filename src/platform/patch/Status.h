// The progress of a patch run. Sizes are in bytes.
#pragma once
#include <cstdint>
#include <string>

namespace game::QPatch {

enum class TASKTYPE { NONE, CHECKFILE, DOWNLOAD, INSTALL, RETRY, REDOWNLOAD };

struct Status {
    std::string totalStatus;  // a line about the run
    std::int64_t totalDownloadSize = 0, totalDownloadProcessedSize = 0;
    std::int64_t totalInstallSize = 0, totalInstallProcessedSize = 0;
    std::int64_t totalSize = 0, totalProcessedSize = 0;  // download and installation together
    double totalProcessedPercent = 0;                    // rounded to two decimals

    std::string taskStatus;  // a line about the current file
    std::int64_t taskSize = 0, taskProcessedSize = 0;
    TASKTYPE taskType = TASKTYPE::NONE;
    int taskReconnectCount = 0, taskReconnectCountMax = 0;

    int totalTaskCount = 0, totalTaskProcessedCount = 0;
    int totalPackCount = 0, totalProcessedPackCount = 0;
    int fullPackCount = 0;  // above 0 when the run installs everything anew
    std::int64_t packDownloadSize = 0, packDownloadProcessedSize = 0;
    std::int64_t packInstallSize = 0, packInstallProcessedSize = 0;
    int patchLeftTime = 0, downloadLeftTime = 0;  // seconds, estimated
};

}  // namespace game::QPatch
