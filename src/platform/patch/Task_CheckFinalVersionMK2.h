// Asks the server for the final version of one kind of packs. Later tasks fetch what is missing up to that version.
#pragma once
#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_CheckFinalVersionMK2 final : public Task {
public:
    Task_CheckFinalVersionMK2(Launcher& owner, PACKTYPE type) : Task(owner), m_checktype(type) {}
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;

private:
    void CheckVersion(float localVersion, float finalVersion);

    const PACKTYPE m_checktype;
};

}  // namespace game::QPatch
