// Unpacks a downloaded pack into the patched folder. After the last one of a step the new version counts, and the packs
// are deleted. Whatever ends the program before, the next run does the step again.
#pragma once
#include "platform/patch/PackInfo.h"
#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_InstallPack final : public Task {
public:
    // The pack is one of `count` that make a step; its files are `unzipSize` large together. The divisions of a step
    // count down to 1.
    Task_InstallPack(Launcher& owner, const Pack& pack, int division, int count, int index, std::int64_t unzipSize,
                     PACKTYPE type);
    Launcher_TaskUnique Unique() const override;
    engine::Routine Run() override;

private:
    engine::Routine Install();
    Result<> Record();
    void RemovePack() const;

    const Pack m_pack;
    const std::string m_zipFile;
    const int m_division, m_packCount, m_packOrder;
    const std::int64_t m_unzipSize;
    const PACKTYPE m_type;
};

}  // namespace game::QPatch
