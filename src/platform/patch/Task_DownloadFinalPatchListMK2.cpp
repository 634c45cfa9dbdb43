#include "platform/patch/Task_DownloadFinalPatchListMK2.h"

#include "core/Enums.h"
#include "platform/patch/Launcher.h"

namespace game::QPatch {

// The server tells neither its size nor its digest.
Task_DownloadFinalPatchListMK2::Task_DownloadFinalPatchListMK2(Launcher& owner)
    : Task_DownloadFileMK2(owner, owner.FinalPatchListUrl(), owner.FinalPatchListPath(), "", 0, 1, 0) {}
Launcher_TaskUnique Task_DownloadFinalPatchListMK2::Unique() const {
    return Launcher_TaskUnique::DOWNLOAD_FINAL_PATCH_LIST;
}

}  // namespace game::QPatch
