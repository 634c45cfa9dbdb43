// Brings the patched folder up to the versions that the patch server publishes.
//     auto& handler = LauncherHandler::CreateInstance<LauncherHandlerCustom>();
//     Launcher::Instance().PatchOnceMK2(GamePath::GetLocalRoot(PATCHED), address, handler);
// The run proceeds in the frames of the handler, which shows the progress and is told how the run ended. Starting a run
// stops the previous one without telling its handler.
//
// A run first loads the server's settings, then works through its tasks. Launcher.cpp lists them in their order; those
// that check versions add tasks for what has to be downloaded and installed.
#pragma once
#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/TSingleton.h"
#include "engine/Object.h"
#include "engine/Routine.h"
#include "platform/patch/LocalState.h"
#include "platform/patch/PatchProgress.h"
#include "platform/patch/PatchServerInfo.h"

namespace game::QPatch {

class LauncherHandler;
class Task;

class Launcher final : public TSingleton<Launcher> {
public:
    struct Settings {
        std::string root_local, root_url;
        bool notiOnlyDownloadSize = false;
        bool isCallPrepackEndFuncOnlyFirstPatch = false;
        bool isMaster = false;  // use the data that testers get before everybody else
        std::string apkVersion = {};
        bool checksAll = false;  // see PatchOnce
    };
    // PatchOnce also looks first whether the server has packs, checks the digest of the list of all files, and verifies
    // the installed files at the end if the server wants that.
    void PatchOnce(std::string root_local, std::string root_url, LauncherHandler& handler);
    void PatchOnceMK2(std::string root_local, std::string root_url, LauncherHandler& handler);
    void PatchStartMK2(Settings settings, LauncherHandler& handler);
    // Tells the handler how the run ended. After a run without errors, it first verifies the installed files if the
    // server wants that.
    engine::Routine PatchFinish();
    void Stop();  // ends a run without telling the handler
    bool IsRunning() const { return bool(m_run); }

    // For the tasks of a run.
    Settings settings;
    SystemInfo systemInfo;
    LangInfo langInfo;
    FileVerifierInfo fileVerifierInfo;
    LocalState local;
    PatchProgress progress;
    float ResourceFinalVersion = 0, LangFinalVersion = 0, PrepatchFinalVersion = 0;
    float DefaultResourceVersion() const { return systemInfo.defaultVersion; }
    std::string packURLRoot;  // where packs come from; the handler may choose a nearer server
    bool isNeedPrepatch = false;

    LauncherHandler& Handler() const;
    void AddTask(std::unique_ptr<Task> task);
    std::string InfoUrl(std::string_view pack, std::string_view file) const;  // address of a text beside the packs
    static std::string_view ResourcePack();                                   // the folder for this build's tables
    std::string GetPackFileName(std::string_view packName) const;             // path on this device
    std::string FinalPatchListPath() const;
    std::string FinalPatchListUrl() const;

private:
    friend class TSingleton<Launcher>;
    Launcher();
    ~Launcher() override;

    engine::Routine Run();
    engine::Routine Prepare();
    template <class Info>
    engine::Routine LoadInfo(std::string_view pack, std::string_view file, Info& info, std::string_view failure);
    void InitializeTaskMK2();
    engine::Routine PatchUpdateMK2();
    void InvokeError(ERRORLEVEL level, std::string_view text);

    engine::Ref<LauncherHandler> m_handler;
    std::deque<std::unique_ptr<Task>> m_tasks;
    engine::RoutineHandle m_run;
    ERRORLEVEL m_errorLevel;
    std::string m_errorString;
};

}  // namespace game::QPatch
