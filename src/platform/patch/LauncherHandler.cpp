#include "platform/patch/LauncherHandler.h"

#include "core/QDebug.h"
#include "platform/patch/Launcher.h"

namespace game::QPatch {

static void LogSizes(const Status& status) {
    if (status.totalSize == 0) {
        QDebug::LogForce("{0}", status.totalStatus);
    } else if (status.taskType == TASKTYPE::INSTALL) {
        QDebug::LogForce("pack Install Size : {0} / {1}", status.packInstallProcessedSize, status.packInstallSize);
        QDebug::LogForce("Total Processed Pack Count : {0} / {1}", status.totalProcessedPackCount,
                         status.totalPackCount);
    } else if (status.taskType == TASKTYPE::DOWNLOAD) {
        QDebug::LogForce("pack Download Size : {0} / {1}", status.packDownloadProcessedSize, status.packDownloadSize);
    }
}

void LauncherHandler::update() {
    const PatchProgress& progress = Launcher::Instance().progress;
    if (m_seenChanges == progress.changes) return;
    m_seenChanges = progress.changes;
    const Status& status = progress.status;
    const std::string now =
        status.totalSize == 0 ? status.totalStatus : std::to_string(static_cast<int>(status.totalProcessedPercent));
    if (std::exchange(m_logged, now) != now) {  // don't log every frame
        progress.SendStatusToNoti();
        LogSizes(status);
    }
    OnProcessAtMainThread(status);
}

}  // namespace game::QPatch
