// Asks the server for the newest client, and the handler whether this one may go on. If not, the run ends quietly.
#pragma once
#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_CheckFinalClientVersionMK2 final : public Task {
public:
    using Task::Task;
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;
};

}  // namespace game::QPatch
