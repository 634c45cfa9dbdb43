/*
 * Keeps the sums behind a patch run's progress display and turns them into percentages, remaining
 * times and status lines. The amount of work is added up first. Each file then goes through
 * SetTaskSize, AddProgressSize and EndTaskProgress, which all write to the one public status. The
 * Print functions make text from that status and raise the change counter, while SendStatusToNoti
 * just reads it.
 */
#include "platform/patch/PatchProgress.h"

#include <algorithm>
#include <cmath>

#include "core/text/Format.h"
#include "engine/Log.h"

namespace game::QPatch {

static double Percent(std::int64_t part, std::int64_t whole) {
    // A whole below 1 gives 0 percent, so a size that is still unknown causes no division by zero.
    return whole < 1 ? 0 : static_cast<double>(part) / static_cast<double>(whole) * 100;
}

void PatchProgress::UpdatePercent() {
    // Rounds at the second decimal: 1 of 3 bytes is 33.333 percent, which becomes 3333 and then
    // 33.33.
    status.totalProcessedPercent = std::nearbyint(Percent(status.totalProcessedSize, status.totalSize) * 100) / 100;
}

void PatchProgress::AddZipSize(std::int64_t size) {
    status.totalDownloadSize += size;
    status.totalSize += size;
}
void PatchProgress::AddUnzipSize(std::int64_t size) {
    status.totalInstallSize += size;
    status.totalSize += size;
}

// Moves work that needs no doing from "to do" to "done". With 300 bytes to download, 100 of them
// already there, the download total falls to 200 while totalSize stays and totalProcessedSize
// gains 100. The size must have been added to both the total and the pack before, or they end up
// too small.
void PatchProgress::CountFinished(std::int64_t size, std::int64_t& total, std::int64_t& pack) {
    status.totalProcessedSize += size;
    total -= size;
    pack -= size;
    ++status.totalTaskProcessedCount;
    UpdatePercent();
}
void PatchProgress::AddExistZipSize(std::int64_t size) {
    CountFinished(size, status.totalDownloadSize, status.packDownloadSize);
}
void PatchProgress::AddAlreadyInstalledSize(std::int64_t size) {
    CountFinished(size, status.totalInstallSize, status.packInstallSize);
}

void PatchProgress::SetTaskSize(std::int64_t size, TASKTYPE type) {
    status.taskSize = size;
    // The totals stay as they are; just the file's own counter starts again, because
    // EndTaskProgress works out the rest of the file from it.
    status.taskProcessedSize = 0;
    status.taskType = type;
}

// A negative amount leaves the file's and the run's progress alone but still lowers the download
// or install sums, so those can be corrected.
void PatchProgress::AddProgressSize(std::int64_t addSize, TASKTYPE type) {
    status.taskProcessedSize += std::max<std::int64_t>(addSize, 0);  // visible progress never goes back
    status.totalProcessedSize += std::max<std::int64_t>(addSize, 0);
    if (type == TASKTYPE::INSTALL) {
        status.totalInstallProcessedSize += addSize;
        status.packInstallProcessedSize += addSize;
    } else if (type == TASKTYPE::DOWNLOAD) {
        status.totalDownloadProcessedSize += addSize;
        status.packDownloadProcessedSize += addSize;
    }
    // Both estimates need the sums updated above, so they come after them.
    status.patchLeftTime =
        timeCalculator.GetPatchLeftTime(status.totalDownloadProcessedSize, status.totalInstallProcessedSize);
    status.downloadLeftTime = timeCalculator.GetDownloadLeftTime(status.totalDownloadProcessedSize);
    UpdatePercent();
}

void PatchProgress::EndTaskProgress(TASKTYPE type) {
    // Books what was never reported: for a file of 1000 bytes with 900 counted, the last 100 are
    // added here.
    AddProgressSize(status.taskSize - status.taskProcessedSize, type);
    // The pack counts as finished when its installed bytes match its size exactly, so this test
    // has to follow the booking above.
    if (type == TASKTYPE::INSTALL && status.packInstallProcessedSize == status.packInstallSize)
        ++status.totalProcessedPackCount;
    status.taskReconnectCount = 0;
    ++status.totalTaskProcessedCount;
    PrintTotalProgress(type);
}

void PatchProgress::PrintTotalProgress(TASKTYPE type) {
    // Rises for every type, even one that leaves the old text standing.
    ++changes;
    if (type == TASKTYPE::DOWNLOAD || type == TASKTYPE::INSTALL) {
        status.totalStatus = *Format("Patch {0}% Complete...", status.totalProcessedPercent);
    } else if (type == TASKTYPE::RETRY) {
        status.totalStatus = *Format("Disconnected to Server. Retry... [ {0} / {1} ]", status.taskReconnectCount,
                                     status.taskReconnectCountMax);
    } else if (type == TASKTYPE::REDOWNLOAD) {
        status.totalStatus = "Redownload Start...";
    }
}

void PatchProgress::PrintTaskProgress(std::string_view fileName, TASKTYPE type) {
    PrintTotalProgress(type);
    const double percent = Percent(status.taskProcessedSize, status.taskSize);
    if (type == TASKTYPE::DOWNLOAD) {
        status.taskStatus = *Format("{0} File Downloading...({1:N1}%) ", fileName, percent);
    } else if (type == TASKTYPE::INSTALL) {
        status.taskStatus = *Format("{0} File Install...({1:N1}%) ", fileName, percent);
    } else if (type == TASKTYPE::RETRY) {
        // Reuses the line with the retry numbers that PrintTotalProgress has just written, so that
        // call must come first.
        status.taskStatus = status.totalStatus;
    } else if (type == TASKTYPE::REDOWNLOAD) {
        status.taskStatus = *Format("{0} File Redownload Start...({1:N1}%)", fileName, percent);
    }
}

void PatchProgress::SendStatusToNoti() const {
    // With notiOnlyDownloadSize the percentage covers the download alone, and an installation
    // shows its current pack's share beside it.
    const double percent = notiOnlyDownloadSize ? Percent(status.totalDownloadProcessedSize, status.totalDownloadSize)
                                                : status.totalProcessedPercent;
    if (status.taskType == TASKTYPE::NONE || status.taskType == TASKTYPE::CHECKFILE) {
        engine::log("Check File...");
    } else if (status.taskType == TASKTYPE::INSTALL && notiOnlyDownloadSize) {
        engine::log(*Format("Patch {0:F2}% complete... (Install {1:F0}%)", percent,
                            Percent(status.packInstallProcessedSize, status.packInstallSize)));
    } else {
        engine::log(*Format("Patch {0:F2}% complete...", percent));
    }
}

}  // namespace game::QPatch
