/*
 * Builds a pack's URL from its name and kind for the inherited download, and lets the first pack
 * of a step start the step's byte counters. The packs therefore have to run in order, number 1
 * first.
 */
#include "platform/patch/Task_DownloadPackMK2.h"

#include "core/Enums.h"
#include "core/text/Format.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

// The name is tested before the type, so a prepack of type LANG still goes to "prepack".
static std::string PackUrl(const Launcher& owner, const std::string& pack, PACKTYPE type) {
    const std::string_view folder = Util::IsPrepack(pack)    ? "prepack"
                                    : type == PACKTYPE::LANG ? "langpack"
                                                             : Launcher::ResourcePack();
    return *Format("{0}/{1}/{2}/{3}", owner.packURLRoot, folder, Util::GetPackEndVersion(pack), pack);
}

Task_DownloadPackMK2::Task_DownloadPackMK2(Launcher& owner, const Pack& pack, int count, int index,
                                           std::int64_t packSize, PACKTYPE type)
    : Task_DownloadFileMK2(owner, PackUrl(owner, pack.name, type), owner.GetPackFileName(pack.name), pack.md5,
                           pack.zipSize, count, index),
      m_packSize(packSize) {}
Launcher_TaskUnique Task_DownloadPackMK2::Unique() const {
    return Launcher_TaskUnique::DOWNLOAD_PACK;
}

engine::Routine Task_DownloadPackMK2::Run() {
    // Later packs must leave both counters alone, or the progress of the packs before them would
    // be lost.
    if (m_downloadOrder == 1) {
        m_owner.progress.status.packDownloadSize = m_packSize;
        m_owner.progress.status.packDownloadProcessedSize = 0;
    }
    return Task_DownloadFileMK2::Run();
}

}  // namespace game::QPatch
