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
    if (installed > m_owner.LangFinalVersion) installed = m_owner.langInfo.defaultVersion;  // everything comes anew
    if (installed == m_owner.LangFinalVersion) {
        StartEstimate();  // for the data packs
        Logger::WriteLog("All LangPack is Already Final Version...!", ERRORLEVEL::SUCCESS);
        co_return;
    }
    co_await FetchSteps(installed, m_owner.LangFinalVersion, [this, langCode](float version) {
        return m_owner.InfoUrl("langpack", *Format("{0}({1}).txt", version, langCode));
    });
    if (IsFailed()) co_return;
    co_await QueuePacks(PACKTYPE::LANG);
    if (!IsFailed()) co_await AskPlayer();
}

}  // namespace game::QPatch
