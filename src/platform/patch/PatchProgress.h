// Counts what a patch run has to do and has done. The run's tasks report sizes, the handler shows the status.
#pragma once
#include <string_view>

#include "platform/patch/Status.h"
#include "platform/patch/TimeCalculator.h"

namespace game::QPatch {

class PatchProgress {
public:
    Status status;
    TimeCalculator timeCalculator;
    long changes = 0;                   // grows whenever there is something new to show
    bool notiOnlyDownloadSize = false;  // SendStatusToNoti reports the download alone

    // The total amount of work.
    void AddZipSize(std::int64_t size);
    void AddUnzipSize(std::int64_t size);
    void AddExistZipSize(std::int64_t size);          // the archive is already downloaded
    void AddAlreadyInstalledSize(std::int64_t size);  // the archive is already installed

    // Progress of the current file.
    void SetTaskSize(std::int64_t size, TASKTYPE type);
    void AddProgressSize(std::int64_t addSize, TASKTYPE type);
    void EndTaskProgress(TASKTYPE type);  // counts the rest of the file as done

    void PrintTaskProgress(std::string_view fileName, TASKTYPE type);
    void PrintTotalProgress(TASKTYPE type);
    void SendStatusToNoti() const;  // writes a line to the log

private:
    void CountFinished(std::int64_t size, std::int64_t& total, std::int64_t& pack);
    void UpdatePercent();
};

}  // namespace game::QPatch
