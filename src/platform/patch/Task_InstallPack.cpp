/*
 * Unpacks one pack while frames pass, feeds the growing size into the shared progress, and records
 * the result. Run tells the handler of start and end, also when Install has raised an error in
 * between. Install calls Record only if the unpacked size equals the listed one. Record works in
 * stages that each depend on the one before, and a failed save comes back to Install as a failed
 * installation. The packs of a step have to run in order, because the first one resets the step's
 * counters.
 */
#include "platform/patch/Task_InstallPack.h"

#include <filesystem>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "engine/Device.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Logger.h"
#include "platform/patch/Unpacker.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

// The index counts from 0 but m_packOrder from 1, so index 0 of 3 appears in messages as [1/3].
Task_InstallPack::Task_InstallPack(Launcher& owner, const Pack& pack, int division, int count, int index,
                                   std::int64_t unzipSize, PACKTYPE type)
    : Task(owner),
      m_pack(pack),
      m_zipFile(owner.GetPackFileName(pack.name)),
      m_division(division),
      m_packCount(count),
      m_packOrder(index + 1),
      m_unzipSize(unzipSize),
      m_type(type) {}
Launcher_TaskUnique Task_InstallPack::Unique() const {
    return Launcher_TaskUnique::INSTALL_PACK;
}

engine::Routine Task_InstallPack::Run() {
    Status& status = m_owner.progress.status;
    m_owner.progress.SetTaskSize(m_pack.unzipSize, TASKTYPE::INSTALL);
    if (m_packOrder == 1) {
        status.packInstallSize = m_unzipSize;
        status.packInstallProcessedSize = 0;
    }
    Logger::WriteLog("Install Start : " + m_zipFile);
    m_owner.Handler().OnStartInstallPack(m_pack.name, m_packOrder);
    co_await Install();
    m_owner.Handler().OnEndInstallPack(m_pack.name, m_packOrder);
}

engine::Routine Task_InstallPack::Install() {
    PatchProgress& progress = m_owner.progress;
    Unpacker unpacker(m_zipFile, m_owner.local.root, m_pack.unzipSize);
    do {
        // The inner loop lets frames pass until 0.2 seconds are over or the work is done, which
        // limits progress reports to about five a second.
        const engine::Stopwatch watch;
        do {
            co_await engine::nextFrame();
        } while (!unpacker.IsDone() && watch.seconds() <= 0.2);
        // The unpacker gives a running total, but an increment is passed on: 500 bytes unpacked
        // less 300 already counted makes 200.
        progress.AddProgressSize(unpacker.UnpackedSize() - progress.status.taskProcessedSize, TASKTYPE::INSTALL);
        progress.PrintTaskProgress(m_pack.name, TASKTYPE::INSTALL);
    } while (!unpacker.IsDone());
    Result<> installed = unpacker.Outcome();
    const std::int64_t size = unpacker.UnpackedSize();
    // The unpacker adds a block to its size before it compares with the limit, so an archive that
    // is too large ends here, with both sizes in the message, and not in the general branch for
    // failures.
    if (size > m_pack.unzipSize) {
        co_return OccurTaskError(
            ERRORLEVEL::ERR_ETCERROR,
            *Format("TaskSize error. [TaskSize : {0} / TaskProcessedSize : {1}]", m_pack.unzipSize, size));
    }
    // The archive was read without an error but held less than listed, so nothing is recorded.
    if (installed && size < m_pack.unzipSize)
        co_return OccurTaskError(ERRORLEVEL::ERR_STOPED_THREAD, "isInstallEnd = true, [Task: Task_InstallPack]");
    if (installed) installed = Record();
    if (!installed) {
        Logger::WriteLog(installed.Why(), ERRORLEVEL::ERR_INSTALLFAILED);
        // Bytes are turned into MiB to match the free space: a pack of 1073741824 bytes needs
        // 1024. The size of the whole pack is compared, even if some of it is already written.
        const bool isFull = engine::freeDiskMB() < static_cast<double>(m_pack.unzipSize) / (1 << 20);
        if (isFull) co_return OccurTaskError(ERRORLEVEL::ERR_IOEXCEPTION, "Disk Full");  // the player can make room
        co_return OccurTaskError(ERRORLEVEL::ERR_INSTALLFAILED, *Format("[{0}/{1}] Install Pack... Failed!({2})",
                                                                        m_packOrder, m_packCount, m_pack.name));
    }
    Logger::WriteLog("Install End : " + m_zipFile + " -> " + m_owner.local.root);
    progress.EndTaskProgress(TASKTYPE::INSTALL);
}

// The version is saved last: if the program is killed before that, the next run repeats the step with all of this.
Result<> Task_InstallPack::Record() {
    LocalState& local = m_owner.local;
    const bool isPrepack = Util::IsPrepack(m_pack.name), isLast = m_division == 1;
    if (!isPrepack && m_type == PACKTYPE::RESOURCE) {
        if (const auto written = local.WriteDivision(m_pack.name, m_division); !written) return written;
    }
    // Of divisions 3, 2 and 1, the first two stop here, and only 1 completes the step.
    if (!isLast) return {};
    if (!isPrepack) {
        if (const auto saved = local.SavePatchedDate(); !saved) return saved;
    }
    const float version = Util::GetPackEndVersion(m_pack.name);
    // The name decides before the type here too. A language version is saved under the code in the
    // name, a resource version under its level.
    const Result<> saved = isPrepack ? local.SavePrepatchedVersion(version)
                           : m_type == PACKTYPE::LANG
                               ? local.SaveLangVersion(version, Util::GetPackLangCode(m_pack.name))
                               : local.SavePatchedVersion(version, Util::GetPackLevel(m_pack.name));
    if (!saved) return saved;
    // This must follow the saving: if that fails, the zip files are still there for another try.
    RemovePack();
    const bool isWanted =
        !m_owner.settings.isCallPrepackEndFuncOnlyFirstPatch || m_owner.progress.status.fullPackCount > 0;
    // Several prepack steps may pass through here, but only one that ends at the final version
    // calls the handler.
    if (isPrepack && isWanted && version == m_owner.PrepatchFinalVersion) m_owner.Handler().OnEndPrepack();
    return {};
}

// Deletes all parts of this pack.
void Task_InstallPack::RemovePack() const {
    const std::string title = Util::GetPackTitle(m_pack.name);
    std::error_code failure;
    // Titles leave out the part, so "2.4_2.5,1.zip" and "2.4_2.5,2.zip" both give "2.4_2.5" and go
    // together. A file that can't be deleted is passed over without an error.
    for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path(m_zipFile).parent_path())) {
        if (file.path().extension() == ".zip" && Util::GetPackTitle(file.path().filename().string()) == title)
            std::filesystem::remove(file, failure);
    }
}

}  // namespace game::QPatch
