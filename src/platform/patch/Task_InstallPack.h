// Unpacks a downloaded pack into the patched folder. After the last pack of a step, the new version is saved and the
// packs are deleted. If the program ends before that, the next run goes on with the part that is missing; packs of a
// language and prepacks begin anew.
#pragma once
#include "platform/patch/PackInfo.h"
#include "platform/patch/Task.h"

namespace game::QPatch {

class Task_InstallPack final : public Task {
public:
    // The pack is one of `count` packs of a step. `unzipSize` is the size of all files in them. The divisions of a step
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
