#include "platform/patch/PackListTask.h"

#include <filesystem>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "data/shown/QdtText.h"
#include "platform/patch/DownloderAsyncMK2.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Task_DownloadPackMK2.h"
#include "platform/patch/Task_InstallPack.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

engine::Routine PackListTask::FetchSteps(float from, float to, std::function<std::string(float)> url) {
    PatchProgress& progress = m_owner.progress;
    for (float at = from; at != to;) {
        DownloderAsyncMK2 downloder(m_owner.systemInfo);
        co_await downloder.DownloadString(url(at));
        if (downloder.ErrorLevel == ERRORLEVEL::ERR_TIMEOUT) {
            co_await Reconnect(downloder, *Format("{0}", at));
            if (IsFailed()) co_return OccurTaskError(ERRORLEVEL::ERR_TIMEOUT, m_texts.timeout);
            continue;
        }
        Result<PackInfo> step = downloder.ErrorLevel == ERRORLEVEL::SUCCESS ? ParsePackInfo(std::move(downloder.Text))
                                                                            : Error(downloder.ErrorString);
        // Otherwise a wrong list would be requested again and again.
        if (step && (step->until <= at || step->until > to))
            step = Error("the step from ", at, " to ", step->until, " never reaches ", to);
        if (!step) {
            QDebug::LogError("@@ QPATCH @@ {0}", step.Why());
            co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE,
                                     std::string(QdtText::GetText(m_texts.unreadable).value_or(m_texts.unreadable)));
        }
        at = step->until;
        progress.status.taskReconnectCount = 0;  // each text may be slow, however many there are
        progress.AddUnzipSize(step->UnzipSize());
        progress.AddZipSize(step->ZipSize());
        progress.status.totalTaskCount += 2 * static_cast<int>(step->packs.size());
        progress.PrintTotalProgress(TASKTYPE::CHECKFILE);
        if (!step->patchListMD5.empty()) m_patchListMD5 = step->patchListMD5;
        if (!step->packs.empty()) m_steps.push_back(std::move(*step));
    }
}

engine::Routine PackListTask::QueuePacks(PACKTYPE type) {
    if (m_steps.empty()) co_return OccurTaskError(m_texts.level, "Division info not exist");
    std::vector<std::string> files;
    for (const PackInfo& step : m_steps) {
        for (const Pack& pack : step.packs) files.push_back(m_owner.GetPackFileName(pack.name));
    }
    std::vector<std::string> digests;
    co_await Util::ReadDigests(files, digests);

    PatchProgress& progress = m_owner.progress;
    progress.status.totalPackCount += static_cast<int>(m_steps.size());
    std::size_t file = 0;
    for (const PackInfo& step : m_steps) {
        const int count = static_cast<int>(step.packs.size());
        progress.status.packDownloadSize = step.ZipSize();
        progress.status.packInstallSize = step.UnzipSize();
        for (int i = 0; i < count; ++i, ++file) {
            const Pack& pack = step.packs[i];
            if (!digests[file].empty() && digests[file] == pack.md5) {
                progress.AddExistZipSize(pack.zipSize);
                progress.PrintTotalProgress(TASKTYPE::DOWNLOAD);
                continue;
            }
            if (!digests[file].empty()) {
                QDebug::LogError("@@ QPATCH @@ {0} is broken. Delete and redownload!", pack.name);
                std::filesystem::remove(files[file]);
            }
            m_owner.AddTask(std::make_unique<Task_DownloadPackMK2>(m_owner, pack, count, i, step.ZipSize(), type));
            m_isNeededPatch = true;
        }
        for (int i = 0; i < count; ++i) {
            const Pack& pack = step.packs[i];
            const int division = count - i;
            if (type == PACKTYPE::RESOURCE && m_owner.local.IsAlreadyInstalledDivision(pack.name, division)) {
                progress.AddAlreadyInstalledSize(pack.unzipSize);
                progress.PrintTotalProgress(TASKTYPE::INSTALL);
                continue;
            }
            m_owner.AddTask(
                std::make_unique<Task_InstallPack>(m_owner, pack, division, count, i, step.UnzipSize(), type));
            m_isNeededPatch = true;
        }
    }
}

engine::Routine PackListTask::AskPlayer() {
    const Status& status = m_owner.progress.status;
    m_owner.progress.timeCalculator.CheckStart(status.totalDownloadSize, status.totalInstallSize);
    LauncherHandler& handler = m_owner.Handler();
    while (handler.taskResult == Consent::Awaited) {
        handler.OnCheckStart();
        co_await engine::nextFrame();
    }
    if (handler.taskResult == Consent::Refused) OccurTaskError(ERRORLEVEL::ERR_ETCERROR, "");
}

}  // namespace game::QPatch
