/*
 * Runs the inherited download and, once the last file of the group has succeeded, deletes the list
 * of broken files.
 */
#include "platform/patch/Task_DownloadNoPackMK2.h"

#include <filesystem>

#include "core/Enums.h"
#include "platform/patch/FileVerifier.h"
#include "platform/patch/Launcher.h"

namespace game::QPatch {

Launcher_TaskUnique Task_DownloadNoPackMK2::Unique() const {
    return Launcher_TaskUnique::DOWNLOAD_NO_PACK;
}

engine::Routine Task_DownloadNoPackMK2::Run() {
    co_await Task_DownloadFileMK2::Run();
    // Of three files, numbers 1 and 2 return here, and the list stays on disk.
    if (IsFailed() || m_downloadOrder < m_downloadCount) co_return;
    std::filesystem::remove(m_owner.local.root + kBrokenFileList);  // all broken files have been replaced
}

}  // namespace game::QPatch
