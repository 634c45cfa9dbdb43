// Queues the files that the verifier found missing or broken, one by one.
#pragma once
#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_NoPackMK2 final : public Task {
public:
    using Task::Task;
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;
};

}  // namespace game::QPatch
