/*
 * Determines the version that one kind of packs has to reach and stores it in the launcher for the
 * list checks. The build settings can override the server's number. A local version above the
 * final one is an error for language packs and prepacks, whereas data packs go back to the default
 * version.
 */
#include "platform/patch/Task_CheckFinalVersionMK2.h"

#include "core/Enums.h"
#include "core/QDebug.h"
#include "data/settings/NBuildSettings.h"
#include "data/settings/NDataReader.h"
#include "platform/patch/Launcher.h"

namespace game::QPatch {

Launcher_TaskUnique Task_CheckFinalVersionMK2::Unique() const {
    return Launcher_TaskUnique::CHECK_FINAL_RESOURCE_VERSION;
}

engine::Routine Task_CheckFinalVersionMK2::Run() {
    // Any type other than PREPATCH and LANG is treated as the data packs.
    const std::string_view pack = m_checktype == PACKTYPE::PREPATCH ? "prepack"
                                  : m_checktype == PACKTYPE::LANG   ? "langpack"
                                                                    : Launcher::ResourcePack();
    std::string text;
    co_await DownloadText(m_owner.InfoUrl(pack, "final.version.txt"), "final.version.txt", text);
    if (IsFailed()) co_return;
    if (text.empty()) co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE, "final.version.txt Not Exist !!!");
    NDataReader reader;
    if (!reader.LoadFrom(text))
        co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE, "final.version.txt Parse Error!!!" + text);
    float version = static_cast<float>(NBuildSettings::Instance().maxPatchVersion);
    try {
        // A limit of 0 or more in the build settings wins: 120 stays 120, while -1 takes
        // PatchVersion from the header. The text must download and parse in either case.
        if (version < 0) version = reader["Header"]["PatchVersion"];
    } catch (const std::exception& failure) {
        co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE, failure.what());
    }

    if (m_checktype == PACKTYPE::LANG) {
        m_owner.LangFinalVersion = version;
        // Compares the default version, not the installed one; Task_CheckLangPackListMK2 deals
        // with an installed version that is too high.
        CheckVersion(m_owner.langInfo.defaultVersion, version);
    } else if (m_checktype == PACKTYPE::PREPATCH) {
        m_owner.PrepatchFinalVersion = version;
        CheckVersion(m_owner.local.prepatchVersion, version);
    } else {
        m_owner.ResourceFinalVersion = version;
        float& localVersion = m_owner.local.resourceVersion;
        if (localVersion <= version) co_return;
        QDebug::LogError(
            "로컬에 설치된 패치버전이 (targetserver)MaxPatchVersion보다 높습니다. LocalResourceVersion: {0}, "
            "MaxPatchVersion: {1}",
            localVersion, version);
        // localVersion is a reference, so this changes the launcher's own state, and it comes
        // after the message that prints the old value. Installed 120 with a final version of 110
        // and a default of 1 becomes 1.
        localVersion = m_owner.systemInfo.defaultVersion;  // everything is fetched again
    }
}

void Task_CheckFinalVersionMK2::CheckVersion(float localVersion, float finalVersion) {
    // Equal versions pass, since then there is just nothing to fetch.
    if (localVersion <= finalVersion) return;
    QDebug::LogError("localVersion[{0}] > finalVersion[{1}]", localVersion, finalVersion);
    OccurTaskError(ERRORLEVEL::ERR_LOCALFILEINFO, *Format("{0} Local Version Error!!", m_checktype));
}

}  // namespace game::QPatch
