// Finds out which data packs this device still needs, and queues them.
#pragma once
#include "platform/patch/PackListTask.h"

namespace game::QPatch {

class Task_CheckPackListMK2 final : public PackListTask {
public:
    explicit Task_CheckPackListMK2(Launcher& owner);
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;

private:
    void RemoveInstalledPacks() const;
    void QueuePatchList();
    engine::Routine FetchAllSteps();
};

}  // namespace game::QPatch
