/*
 * Downloads the server's client version, strips its dots and lets the handler decide whether the
 * run goes on.
 */
#include "platform/patch/Task_CheckFinalClientVersionMK2.h"

#include "core/Enums.h"
#include "data/settings/NDataReader.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandler.h"

namespace game::QPatch {

Launcher_TaskUnique Task_CheckFinalClientVersionMK2::Unique() const {
    return Launcher_TaskUnique::CHECK_FINAL_CLIENT_VERSION;
}

engine::Routine Task_CheckFinalClientVersionMK2::Run() {
    std::string text;
    co_await DownloadText(m_owner.settings.root_url + "/apk/final.client.version.txt", "final.client.version.txt",
                          text);
    if (IsFailed()) co_return;
    // A download can succeed and still bring nothing, which counts as a missing file.
    if (text.empty()) co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE, "final.client.version.txt Not Exist !!!");
    NDataReader reader;
    if (!reader.LoadFrom(text))
        co_return OccurTaskError(ERRORLEVEL::ERR_URLFILE, "final.client.version.txt Parse Error!!!" + text);
    try {
        std::string version = reader["Header"]["bundleversion"].str;
        std::erase(version, '.');  // 1.0.5 is 105
        // A refusal by the handler sets IsDone and no error, so the task has not failed. An
        // exception thrown by the handler is caught below, just like one for a missing key, and
        // becomes ERR_URLFILE.
        IsDone = !m_owner.Handler().OnCheckFinalClientVersion({NDataStr{version}});
    } catch (const std::exception& failure) {
        OccurTaskError(ERRORLEVEL::ERR_URLFILE, failure.what());
    }
}

}  // namespace game::QPatch
