/*
 * Runs a patch from start to finish as a routine on the handler. PatchStartMK2 stops the previous
 * run, resets the state and starts Run, which loads the settings, queues the tasks and works
 * through them one at a time. Tasks share the public fields of Launcher and can queue more work by
 * AddTask. The result is kept in m_errorLevel and m_errorString, where a non-empty text means
 * failure, and reaches the handler by OnFinish, either directly or through PatchFinish.
 */
#include "platform/patch/Launcher.h"

#include <algorithm>
#include <filesystem>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/system/File.h"
#include "data/settings/NBuildSettings.h"
#include "data/settings/NDataReader.h"
#include "engine/Log.h"
#include "platform/patch/DownloderAsyncMK2.h"
#include "platform/patch/FileVerifier.h"
#include "platform/patch/FinalPatchList.h"
#include "platform/patch/LauncherHandler.h"
#include "platform/patch/Logger.h"
#include "platform/patch/Task_CheckFinalClientVersionMK2.h"
#include "platform/patch/Task_CheckFinalVersionMK2.h"
#include "platform/patch/Task_CheckLangPackListMK2.h"
#include "platform/patch/Task_CheckPackListMK2.h"
#include "platform/patch/Task_NoPackMK2.h"
#include "platform/patch/Util.h"

namespace game::QPatch {

Launcher::Launcher() : m_errorLevel(ERRORLEVEL::UNKNOWN) {}
// Defined here, where Task is a complete type, as the queue of unique_ptr needs for destruction.
Launcher::~Launcher() = default;
LauncherHandler& Launcher::Handler() const {
    return *m_handler;
}

std::string_view Launcher::ResourcePack() {
    return NBuildSettings::Instance().useBinaryQDT ? "pack_b" : "pack";
}
// Joins the parts with slashes and leaves out empty ones: for "pack" and "systeminfo.txt" it gives
// root_url + "/pack/info/systeminfo.txt", and with apkVersion "1.2" root_url +
// "/pack/info/1.2/systeminfo.txt". A root_url that ends with a slash would give a double one.
std::string Launcher::InfoUrl(std::string_view pack, std::string_view file) const {
    std::string url = settings.root_url;
    for (const std::string_view part :
         {pack, std::string_view(settings.isMaster ? "infoqa" : "info"), std::string_view(settings.apkVersion), file}) {
        if (!part.empty()) url.append("/").append(part);
    }
    return url;
}
std::string Launcher::GetPackFileName(std::string_view packName) const {
    return local.root + (Util::IsPrepack(packName) ? "prepack/" : "pack/") + std::string(packName);
}

// Unlike all other texts, the patch list has the version in the name of its folder.
static std::string PatchListBelow(const std::string& root, const Launcher::Settings& settings) {
    const std::string version = settings.apkVersion.empty() ? "" : "_" + settings.apkVersion;
    return root + (settings.isMaster ? "pack/infoqa" : "pack/info") + version + "/final.patchlist.zip";
}
std::string Launcher::FinalPatchListPath() const {
    return PatchListBelow(local.root, settings);
}
std::string Launcher::FinalPatchListUrl() const {
    return PatchListBelow(settings.root_url + "/", settings);
}

void Launcher::AddTask(std::unique_ptr<Task> task) {
    m_tasks.push_back(std::move(task));
}

// Records the error without telling the handler or ending the routine; callers return on their
// own. The text must not be empty, because an empty m_errorString counts as success.
void Launcher::InvokeError(ERRORLEVEL level, std::string_view text) {
    m_errorLevel = level;
    m_errorString = text;
    Logger::WriteLog(text, level);
}

void Launcher::PatchOnce(std::string root_local, std::string root_url, LauncherHandler& handler) {
    PatchStartMK2({.root_local = std::move(root_local), .root_url = std::move(root_url), .checksAll = true}, handler);
}
void Launcher::PatchOnceMK2(std::string root_local, std::string root_url, LauncherHandler& handler) {
    PatchStartMK2({.root_local = std::move(root_local), .root_url = std::move(root_url)}, handler);
}

// Ends the routine first, since it works on the queue that is cleared next. m_handler is still
// null before the first run.
void Launcher::Stop() {
    m_run.stop();
    m_tasks.clear();
    if (m_handler) m_handler->stopRoutines();
}

void Launcher::PatchStartMK2(Settings newSettings, LauncherHandler& handler) {
    Stop();
    settings = std::move(newSettings);
    m_handler = &handler;
    handler.OnStart();
    progress = {.changes = progress.changes, .notiOnlyDownloadSize = settings.notiOnlyDownloadSize};
    isNeedPrepatch = false;
    // Undoes a server choice that a handler made in the previous run.
    packURLRoot = settings.root_url;
    m_errorLevel = ERRORLEVEL::UNKNOWN;
    m_errorString.clear();
    m_run = handler.run(Run());
}

engine::Routine Launcher::Run() {
    try {
        co_await Prepare();
    } catch (const std::exception& failure) {
        InvokeError(ERRORLEVEL::ERR_ETCERROR, failure.what());
    }
    // co_await isn't allowed in a catch block, so the handler is told here, after the error has
    // been recorded.
    if (!m_errorString.empty()) co_return co_await PatchFinish();
    InitializeTaskMK2();
    co_await PatchUpdateMK2();
}

engine::Routine Launcher::Prepare() {
    if (settings.root_local.empty())
        co_return InvokeError(ERRORLEVEL::ERR_NOTFOUND_LOCALPATH, "NotFound Root local path");
    local.root = settings.root_local;
    // "C:\game" becomes "C:/game/", because relative paths are appended to the root without a
    // slash between.
    std::ranges::replace(local.root, '\\', '/');
    if (!local.root.ends_with('/')) local.root += '/';
    Logger::Open(local.root);
    if (!std::filesystem::is_directory(local.root))
        co_return InvokeError(ERRORLEVEL::ERR_INPUTERROR, "Ready Patch Error!... Local Directory is Missing!");

    if (settings.checksAll) {
        DownloderAsyncMK2 downloder{SystemInfo()};
        co_await downloder.DownloadString(InfoUrl(ResourcePack(), "final.version.txt"));
        if (downloder.ErrorLevel != ERRORLEVEL::SUCCESS)
            co_return InvokeError(ERRORLEVEL::ERR_INPUTERROR, "Ready Patch Error!... Resource URL is Missing!");
    }
    // Comes before systeminfo.txt because both write to systemInfo: the built-in list sets
    // defaultVersion, and the server's text is then read on top of it.
    if (NBuildSettings::Instance().useBruteLoad && !FinalPatchList::LoadBuiltInQDT(systemInfo))
        co_return InvokeError(ERRORLEVEL::ERR_LOAD_BUILT_IN_RES, "StartInfo File Load Error!");
    co_await LoadInfo(ResourcePack(), "systeminfo.txt", systemInfo, "SystemInfo : SystemInfo 로드 실패!!");
    // LoadInfo returns nothing, so its failure shows in m_errorString. Its level, such as
    // ERR_NEEDRETRY, is replaced here; the log has kept it.
    if (!m_errorString.empty()) co_return InvokeError(ERRORLEVEL::ERR_LOADSYSTEMINFO, "StartInfo File Load Error!");
    // A failed check alone doesn't end the run: it is logged, and just the three storage faults
    // below stop it.
    if (const auto checked = local.CheckLocalInfoFile(systemInfo); !checked) {
        Logger::WriteLog(checked.Why(), ERRORLEVEL::ERR_CHECKLOCALINFO);
        switch (WhyNotWritable(local.root)) {
            case StorageFault::NoAccess:
                co_return InvokeError(ERRORLEVEL::ERR_CHECKLOCALINFO, "Storage access denied");
            case StorageFault::NoFolder:
                co_return InvokeError(ERRORLEVEL::ERR_NOTFOUND_LOCALPATH, "Directory Not Found");
            case StorageFault::NoSpace:
                co_return InvokeError(ERRORLEVEL::ERR_IOEXCEPTION, "Disk Full");
        }
    }
    if (systemInfo.useLangpack) {
        co_await LoadInfo("langpack", "langinfo.txt", langInfo, "LangInfo : LangInfo 로드 실패!!");
        if (!m_errorString.empty()) co_return InvokeError(ERRORLEVEL::ERR_LOADSYSTEMINFO, "LangInfo File Load Error!");
        if (!local.CheckLocalLangInfoFile(langInfo))
            co_return InvokeError(ERRORLEVEL::ERR_CHECKLOCALINFO, "Local Lang Info File Check Error!");
    }
    // Cleared first, because PatchFinish looks at it and would otherwise verify by the settings of
    // an earlier run after the server has turned this off.
    fileVerifierInfo = {};
    if (systemInfo.useFileVerifier) {
        co_await LoadInfo(ResourcePack(), "fileverifier.txt", fileVerifierInfo, "fileverifier.txt 파일 로드 실패!!");
        if (!m_errorString.empty())
            co_return InvokeError(ERRORLEVEL::ERR_FILEVERIFY, "FileVerifier Info File Check Error!");
    }
}

// Info needs a Load that takes the reader. The views have to outlive the download, as the literals
// passed here do. A text that can't be parsed is thrown, so that it shares the catch with
// exceptions from Load.
template <class Info>
engine::Routine Launcher::LoadInfo(std::string_view pack, std::string_view file, Info& info, std::string_view failure) {
    DownloderAsyncMK2 downloder{SystemInfo{.retryTerm = 60}};  // the server's own limits aren't known yet
    co_await downloder.DownloadString(InfoUrl(pack, file));
    if (downloder.ErrorLevel != ERRORLEVEL::SUCCESS) co_return InvokeError(downloder.ErrorLevel, downloder.ErrorString);
    try {
        NDataReader reader;
        if (const auto read = reader.LoadFrom(downloder.Text); !read) throw std::runtime_error(read.Why());
        info.Load(reader);
    } catch (const std::exception& exception) {
        Logger::WriteLog(failure);
        InvokeError(ERRORLEVEL::ERR_LOADSYSTEMINFO, exception.what());
    }
}

// The order matters, as a task that fails or sets IsDone drops those behind it. FileVerifier
// leaves kBrokenFileList behind when it works file by file; the task for it is queued ahead of the
// version checks.
void Launcher::InitializeTaskMK2() {
    if (systemInfo.usecheckclientversion) AddTask(std::make_unique<Task_CheckFinalClientVersionMK2>(*this));
    if (IsExistFile(local.root + kBrokenFileList)) AddTask(std::make_unique<Task_NoPackMK2>(*this));
    if (systemInfo.usePrepack) AddTask(std::make_unique<Task_CheckFinalVersionMK2>(*this, PACKTYPE::PREPATCH));
    AddTask(std::make_unique<Task_CheckFinalVersionMK2>(*this, PACKTYPE::RESOURCE));
    AddTask(std::make_unique<Task_CheckPackListMK2>(*this));
    if (systemInfo.useLangpack) {
        AddTask(std::make_unique<Task_CheckFinalVersionMK2>(*this, PACKTYPE::LANG));
        AddTask(std::make_unique<Task_CheckLangPackListMK2>(*this));
    }
}

static engine::Routine RunTask(Task& task) {
    try {
        co_await task.Run();
    } catch (const std::exception& failure) {
        task.OccurTaskError(ERRORLEVEL::ERR_ETCERROR, *Format("QPatch Exception! - {0}", failure));
    }
}

engine::Routine Launcher::PatchUpdateMK2() {
    bool isDone = false;
    while (!m_tasks.empty() && !isDone) {
        // The queue gives the task up before it runs, so it stays alive in this frame while
        // AddTask changes the queue.
        const std::unique_ptr<Task> task = std::move(m_tasks.front());
        m_tasks.pop_front();
        co_await engine::nextFrame();
        co_await RunTask(*task);
        // Each task overwrites the result of the one before. No failure gets lost by this, because
        // a failed task ends the loop.
        m_errorLevel = task->PatchErrorLevel;
        m_errorString = task->ErrorString;
        isDone = task->IsDone || task->IsFailed();
    }
    m_tasks.clear();
    co_await engine::nextFrame();  // lets the handler show the last progress
    if (settings.checksAll) co_return co_await PatchFinish();
    m_handler->OnFinish(m_errorLevel, m_errorString, Launcher_TaskUnique::NONE);
}

engine::Routine Launcher::PatchFinish() {
    // An earlier error is reported as it is, without verifying. Otherwise the verifier's result
    // becomes that of the run, so one broken file makes a run fail although its tasks succeeded.
    if (m_errorString.empty() && fileVerifierInfo.useFileVerifier) {
        FileVerifier verifier(*this);
        co_await verifier.Run();
        m_errorLevel = verifier.PatchErrorLevel;
        m_errorString = verifier.ErrorString;
    }
    if (!m_errorString.empty()) QDebug::LogError("@@ QPATCH @@ Patch Failed...! {0}", m_errorString);
    m_handler->OnFinish(m_errorLevel, m_errorString, Launcher_TaskUnique::NONE);
}

}  // namespace game::QPatch
