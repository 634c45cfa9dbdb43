/*
 * Compares the installed version of the player's language with the final one and, if they differ,
 * fetches the steps between them, queues their packs and asks the player. It needs
 * LangFinalVersion, so the final version check has to run before it.
 */
#include "platform/patch/Task_CheckLangPackListMK2.h"

#include "core/Enums.h"
#include "core/text/Format.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/Logger.h"

namespace game::QPatch {

Task_CheckLangPackListMK2::Task_CheckLangPackListMK2(Launcher& owner)
    : PackListTask(owner,
                   {ERRORLEVEL::ERR_LANGPACKLIST, "ERROR_SYSTEM_DOWNLOAD_FAIL", "Check LangPack List Timeout!!"}) {}
Launcher_TaskUnique Task_CheckLangPackListMK2::Unique() const {
    return Launcher_TaskUnique::CHECK_LANG_PACK_LIST;
}

engine::Routine Task_CheckLangPackListMK2::Run() {
    const int langCode = m_owner.local.langCode;
    float installed = m_owner.local.ReadLocalLangVersion(langCode);
    if (installed > m_owner.LangFinalVersion) installed = m_owner.langInfo.defaultVersion;  // fetch everything again
    if (installed == m_owner.LangFinalVersion) {
        Logger::WriteLog("All LangPack is Already Final Version...!", ERRORLEVEL::SUCCESS);
        const Status& status = m_owner.progress.status;  // the check of the data packs has left it to this task to ask
        // More tasks counted than processed means that work is already waiting, so the question is
        // due even without new language packs.
        if (status.totalTaskCount > status.totalTaskProcessedCount) co_await AskPlayer();
        co_return;
    }
    co_await FetchSteps(installed, m_owner.LangFinalVersion, [this, langCode](float version) {
        // Version 12 in language 3 is the text "12(3).txt".
        return m_owner.InfoUrl("langpack", *Format("{0}({1}).txt", version, langCode));
    });
    // Without this check, packs would be queued from an incomplete list of steps.
    if (IsFailed()) co_return;
    co_await QueuePacks(PACKTYPE::LANG);
    if (!IsFailed()) co_await AskPlayer();
}

}  // namespace game::QPatch
