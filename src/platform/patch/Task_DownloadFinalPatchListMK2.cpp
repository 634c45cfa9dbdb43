/*
 * Runs the inherited download for a single file, index 0 of 1, with the launcher's URL and path
 * and with size 0 for unknown.
 */
#include "platform/patch/Task_DownloadFinalPatchListMK2.h"

#include "core/Enums.h"
#include "platform/patch/Launcher.h"

namespace game::QPatch {

Task_DownloadFinalPatchListMK2::Task_DownloadFinalPatchListMK2(Launcher& owner, std::string md5)
    : Task_DownloadFileMK2(owner, owner.FinalPatchListUrl(), owner.FinalPatchListPath(), std::move(md5), 0, 1, 0) {}
Launcher_TaskUnique Task_DownloadFinalPatchListMK2::Unique() const {
    return Launcher_TaskUnique::DOWNLOAD_FINAL_PATCH_LIST;
}

}  // namespace game::QPatch
