#include "platform/patch/LauncherHandler.h"

#include "platform/patch/Launcher.h"

namespace game::QPatch {

void LauncherHandler::update() {
    const PatchProgress& progress = Launcher::Instance().progress;
    if (m_seenChanges == progress.changes) return;
    m_seenChanges = progress.changes;
    const int percent = static_cast<int>(progress.status.totalProcessedPercent);
    if (std::exchange(m_loggedPercent, percent) != percent) progress.SendStatusToNoti();
    OnProcessAtMainThread(progress.status);
}

}  // namespace game::QPatch
