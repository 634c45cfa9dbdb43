// Downloads the list of all patched files.
#pragma once
#include "platform/patch/Task_DownloadFileMK2.h"

namespace game::QPatch {

class Task_DownloadFinalPatchListMK2 final : public Task_DownloadFileMK2 {
public:
    Task_DownloadFinalPatchListMK2(Launcher& owner, std::string md5);
    Launcher_TaskUnique Unique() const override;
};

}  // namespace game::QPatch
