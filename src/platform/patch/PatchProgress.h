// Counts what a patch run has to do and has done. Its tasks report sizes, the handler shows the status.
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
    bool notiOnlyDownloadSize = false;  // what SendStatusToNoti speaks of

    // What there is to do.
    void AddZipSize(std::int64_t size);
    void AddUnzipSize(std::int64_t size);
    void AddExistZipSize(std::int64_t size);          // an archive that is here already
    void AddAlreadyInstalledSize(std::int64_t size);  // one that is even installed

    // One file after the other.
    void SetTaskSize(std::int64_t size, TASKTYPE type);
    void AddProgressSize(std::int64_t addSize, TASKTYPE type);
    void EndTaskProgress(TASKTYPE type);  // counts what is left of it as done

    void PrintTaskProgress(std::string_view fileName, TASKTYPE type);
    void PrintTotalProgress(TASKTYPE type);
    void SendStatusToNoti() const;  // a line in the log

private:
    void CountFinished(std::int64_t size, std::int64_t& total, std::int64_t& pack);
    void UpdatePercent();
};

}  // namespace game::QPatch
