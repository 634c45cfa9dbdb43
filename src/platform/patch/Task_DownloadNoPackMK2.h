// Downloads a single file of the patched data.
#pragma once
#include "platform/patch/Task_DownloadFileMK2.h"

namespace game::QPatch {

class Task_DownloadNoPackMK2 final : public Task_DownloadFileMK2 {
public:
    using Task_DownloadFileMK2::Task_DownloadFileMK2;
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;
};

}  // namespace game::QPatch
