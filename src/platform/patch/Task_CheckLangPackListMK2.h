// Finds out which packs of the player's language this device still needs, and queues them.
#pragma once
#include "platform/patch/PackListTask.h"

namespace game::QPatch {

class Task_CheckLangPackListMK2 final : public PackListTask {
public:
    explicit Task_CheckLangPackListMK2(Launcher& owner);
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;
};

}  // namespace game::QPatch
