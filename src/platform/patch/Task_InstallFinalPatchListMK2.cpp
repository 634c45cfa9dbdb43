/*
 * Unpacks the downloaded archive into the patched folder, deletes it and loads the unpacked list
 * into the shared FinalPatchList. A failed or empty archive raises a task error, while a list that
 * can't be loaded is merely logged. The handler is told of the end in all these cases.
 */
#include "platform/patch/Task_InstallFinalPatchListMK2.h"

#include <filesystem>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "platform/patch/FinalPatchList.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Logger.h"
#include "platform/patch/Unpacker.h"

namespace game::QPatch {

// 256 MiB. No listed size is at hand for this archive, so a fixed limit caps what it may unpack
// to.
constexpr std::int64_t kMaxSize = 256 << 20;

Launcher_TaskUnique Task_InstallFinalPatchListMK2::Unique() const {
    return Launcher_TaskUnique::INSTALL_FINAL_PATCH_LIST;
}

engine::Routine Task_InstallFinalPatchListMK2::Run() {
    const std::string archive = m_owner.FinalPatchListPath(), pack = std::filesystem::path(archive).filename();
    m_owner.progress.SetTaskSize(0, TASKTYPE::INSTALL);
    Logger::WriteLog("Install FinalPatchList Start : " + archive);
    m_owner.Handler().OnStartInstallPack(pack, 1);
    Unpacker unpacker(archive, m_owner.local.root, kMaxSize);
    co_await engine::until([&] { return unpacker.IsDone(); });
    const Result<> installed = unpacker.Outcome();
    std::error_code failure;
    std::filesystem::remove(archive, failure);
    if (installed && !unpacker.Files().empty()) {
        // The last file in the archive's order is taken as the list; the test for empty above
        // keeps back() valid.
        const auto read = FinalPatchList::Instance().Load(unpacker.Files().back());
        if (!read) QDebug::LogError("@@ QPATCH @@ {0}", read.Why());
        Logger::WriteLog("Install FinalPatchList End : " + archive);
    } else {
        OccurTaskError(ERRORLEVEL::ERR_INSTALLFAILED, "[1/1] InstallFinalPatchList... Failed!(" + pack + ")");
    }
    m_owner.Handler().OnEndInstallPack(pack, 1);
}

}  // namespace game::QPatch
