// Downloads a pack into the folder of its kind.
#pragma once
#include "platform/patch/PackInfo.h"
#include "platform/patch/Task_DownloadFileMK2.h"

namespace game::QPatch {

class Task_DownloadPackMK2 final : public Task_DownloadFileMK2 {
public:
    // The pack is one of `count` packs of a step. `packSize` is the size of them all.
    Task_DownloadPackMK2(Launcher& owner, const Pack& pack, int count, int index, std::int64_t packSize, PACKTYPE type);
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;

private:
    const std::int64_t m_packSize;
};

}  // namespace game::QPatch
