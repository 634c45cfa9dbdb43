// Unpacks the list of all patched files, and reads it.
#pragma once
#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_InstallFinalPatchListMK2 final : public Task {
public:
    using Task::Task;
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;
};

}  // namespace game::QPatch
