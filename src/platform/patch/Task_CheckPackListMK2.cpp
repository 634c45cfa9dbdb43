#include "platform/patch/Task_CheckPackListMK2.h"

#include <algorithm>
#include <filesystem>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Logger.h"
#include "platform/patch/Task_DownloadFinalPatchListMK2.h"
#include "platform/patch/Task_InstallFinalPatchListMK2.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

Task_CheckPackListMK2::Task_CheckPackListMK2(Launcher& owner)
    : PackListTask(owner, {ERRORLEVEL::ERR_PACKLIST, "UI_FILE_PARSING_ERROR", "Check Pack List Timeout!!"}) {}
Launcher_TaskUnique Task_CheckPackListMK2::Unique() const {
    return Launcher_TaskUnique::CHECK_PACK_LIST;
}

static float InstalledVersion(const LocalState& local, const std::string& pack) {
    if (Util::IsPrepack(pack)) return local.prepatchVersion;
    if (const int code = Util::GetPackLangCode(pack); code != -1) return local.ReadLocalLangVersion(code);
    const int level = Util::GetPackLevel(pack);
    return level == -1 ? local.resourceVersion : local.ReadLocalPatchedVersion(level);
}

// Removes installed packs that an earlier run was killed before deleting, and partial downloads of them
// ("1_2.zip.part").
void Task_CheckPackListMK2::RemoveInstalledPacks() const {
    std::error_code failure;
    for (const char* const folder : {"pack", "prepack"}) {
        for (const auto& file : std::filesystem::directory_iterator(m_owner.local.root + folder, failure)) {
            const std::string name = file.path().filename();
            const bool isPack = name.find(".zip") != name.npos;
            if (isPack && Util::GetPackEndVersion(name) <= InstalledVersion(m_owner.local, name))
                std::filesystem::remove(file, failure);
        }
    }
}

void Task_CheckPackListMK2::QueuePatchList() {
    if (!m_owner.systemInfo.downloadPatchlist) return;
    m_owner.AddTask(std::make_unique<Task_DownloadFinalPatchListMK2>(m_owner, m_patchListMD5));
    m_owner.AddTask(std::make_unique<Task_InstallFinalPatchListMK2>(m_owner));
    ++m_owner.progress.status.totalPackCount;
}

engine::Routine Task_CheckPackListMK2::Run() {
    RemoveInstalledPacks();
    const bool checksPatchList = m_owner.settings.checksAll;  // the steps contain the list's digest
    if (!checksPatchList) QueuePatchList();
    if (m_owner.local.resourceVersion == m_owner.ResourceFinalVersion) {
        Logger::WriteLog("resource is Already Final Version...!", ERRORLEVEL::SUCCESS);
        co_return;
    }
    co_await FetchAllSteps();
    if (IsFailed()) co_return;
    if (checksPatchList) QueuePatchList();

    LauncherHandler& handler = m_owner.Handler();
    handler.SetEdgeURL(m_owner.packURLRoot);
    for (const PackInfo& step : m_steps) {
        if (step.after == m_owner.systemInfo.defaultVersion)
            m_owner.progress.status.fullPackCount = static_cast<int>(step.packs.size());
        m_owner.isNeedPrepatch |= std::ranges::any_of(
            step.packs, [](const Pack& pack) { return ToLower(pack.name).find("pre") != std::string::npos; });
    }
    if (!m_owner.settings.isCallPrepackEndFuncOnlyFirstPatch && !m_owner.isNeedPrepatch) handler.OnEndPrepack();
    co_await QueuePacks(PACKTYPE::RESOURCE);
    if (IsFailed() || !m_isNeededPatch) co_return;
    // The check of the language packs comes next, and asks the player about both at once.
    if (!m_owner.systemInfo.useLangpack) co_await AskPlayer();
}

engine::Routine Task_CheckPackListMK2::FetchAllSteps() {
    const LocalState& local = m_owner.local;
    if (m_owner.systemInfo.usePrepack) {
        co_await FetchSteps(local.prepatchVersion, m_owner.PrepatchFinalVersion,
                            [this](float version) { return m_owner.InfoUrl("prepack", *Format("{0}.txt", version)); });
        if (IsFailed()) co_return;
    }
    // A device that takes all levels, and has the same version of each, gets packs for all levels at once. Any other
    // device gets the packs of its own level, then those of the levels below.
    const auto url = [this](int level) {
        return [this, level](float version) {
            return m_owner.InfoUrl(Launcher::ResourcePack(),
                                   *Format(level == -1 ? "{0}.txt" : "{0}[{1}].txt", version, level));
        };
    };
    const float final = m_owner.ResourceFinalVersion;
    const auto installed = [&](int level) {
        const float version = local.ReadLocalPatchedVersion(level), first = m_owner.systemInfo.defaultVersion;
        return version < first || version > final ? first : version;  // otherwise the server has no step from it
    };
    const float lowest = installed(0), own = installed(local.patchLevel);
    if (lowest == own && local.patchLevel == m_owner.systemInfo.maxPatchLevel) {
        co_await FetchSteps(local.resourceVersion, final, url(-1));
        co_return;
    }
    const auto ownSteps = static_cast<std::ptrdiff_t>(m_steps.size());
    co_await FetchSteps(own, final, url(local.patchLevel));
    const auto lowerSteps = static_cast<std::ptrdiff_t>(m_steps.size());
    for (int level = local.patchLevel - 1; level >= 0 && lowest != final && !IsFailed(); --level)
        co_await FetchSteps(lowest, final, url(level));
    // The device's own level is installed last, because the next run takes its version for that of all levels.
    std::rotate(m_steps.begin() + ownSteps, m_steps.begin() + lowerSteps, m_steps.end());
}

}  // namespace game::QPatch
