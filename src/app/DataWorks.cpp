// The works that bring in the data: the patch, the tables, the home base, and the film for new players.
#include <algorithm>
#include <memory>

#include "app/StageManager.h"
#include "app/StageTerritory.h"
#include "app/StartCoWorker.h"
#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/jobs/Coming.h"
#include "core/system/ZQLogger.h"
#include "data/loading/Loader.h"
#include "data/loading/QdtManager.h"
#include "data/local/LocalData.h"
#include "data/settings/GamePath.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/EmojiProvider.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "engine/Device.h"
#include "events/ClientEvents.h"
#include "net/RuntimeData.h"
#include "platform/device/DisplayDeviceManager.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandlerCustom.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "requests/FunnelLog.h"
#include "ui/messages/PatchResultRebootMsgPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/title/GUI_TitleScreen.h"
#include "ui/video/GUI_VideoClose.h"
#include "ui/video/VideoManager.h"
#include "world/battle/BattleDataManager.h"

namespace game {

using enum eLoadingCategory;

// Handles the end of a patch run. True: the start goes on. Otherwise the player is told, and may start again.
static bool EndsPatch(ERRORLEVEL level, const std::string& message, Launcher_TaskUnique task) {
    using enum ERRORLEVEL;
    const bool newestUnknown = task == Launcher_TaskUnique::CHECK_FINAL_RESOURCE_VERSION;
    if (level == SUCCESS) CorvaneTrackerManager::TrackerEventFunnelDownloadEnd();
    if (level == SUCCESS || level == RUNNING || (level == UNKNOWN && newestUnknown)) return true;
    if (level == ERR_NEEDRETRY) {  // the player has been asked already
        QDebug::LogError("[ERROR_StagePatch] Error Level: {0}  msg: {1}  task: {2}", level, message, task);
        return false;
    }
    constexpr ERRORLEVEL kOfTheDevice[] = {ERR_IOEXCEPTION, ERR_DISK_SPACE, ERR_NOTFOUND_LOCALPATH, ERR_ACCESS_DENIED};
    const bool ofTheDevice = std::ranges::find(kOfTheDevice, level) != std::end(kOfTheDevice);
    Util::PatchResultRebootMsgPopup(level, task, ofTheDevice ? message : "UI_LOGIN_SYSTEM_PATCH_INFO");
    return false;
}

Routine StartCoWorker::RscPatch() {
    const Work me = Work::RscPatch;
    GUI_TitleScreen::SetProgress(PATCH, 0, "Patch Begin");
    co_await After(me);
    m_patched = false;
    const auto server = S3URL::CurrentServer;
    if (!server) ZQLogger::Error("S3URL.CurrentServer is Null");
    const bool usePatch = !server || server->onpatchdownload.empty() || server->onpatchdownload == "1";
    NBuildSettings& build = NBuildSettings::Instance();
    build.usePatch = usePatch;
    build.maxPatchVersion = S3URL::GetMaxPatchVersion();
    if (usePatch) build.useBinaryQDT = S3URL::IsUseBinaryQDT();
    if (!usePatch) build.useBruteLoad = false;
    Loader::BinaryLoad = build.useBinaryQDT;

    bool isDone = true;
    if (usePatch) co_await Patch(isDone);
    if (!isDone) {
        Note(me, "the player, who starts again");
        co_return;
    }
    RemoveCoWork(me);
    GUI_TitleScreen::SetProgress(PATCH, 1, "Patch Done");
}

Routine StartCoWorker::Patch(bool& isDone) {
    const Work me = Work::RscPatch;
    const auto server = S3URL::CurrentServer;
    if (!server) {
        Util::PatchResultRebootMsgPopup(ERRORLEVEL::ERR_URLFILE, Launcher_TaskUnique::DOWNLOAD_FILE,
                                        "UI_TARGET_SERVER_FAILED");
        isDone = false;
        co_return;
    }
    const Coming<> finished;
    auto& handler = QPatch::LauncherHandler::CreateInstance<QPatch::LauncherHandlerCustom>();
    handler.CALLBACK_OnUpdateDownloading = [](const QPatch::Status& status) {
        GUI_TitleScreen::SetProgress(PATCH, static_cast<float>(status.totalProcessedPercent) / 100, "Patching...");
    };
    handler.CALLBACK_OnDownloadFinished = [finished](auto level, const std::string& message, auto task) {
        if (EndsPatch(level, message, task)) finished();
    };
    handler.CALLBACK_PatchRetry = &StageManager::RebootSystem;
    QPatch::Launcher& launcher = QPatch::Launcher::Instance();
    const std::string folder = GamePath::GetLocalRoot(GamePath::PathType::PATCHED);
    const bool isIPhone = device().platform == Platform::IPhone;
    const std::string& address = isIPhone ? server->patchrootIOS : server->GetPatchRoot();
    if (address.empty()) QDebug::LogError("_PatchPath Is Null");
    Note(me, "the patch");
    launcher.PatchOnceMK2(folder, address, handler);
    co_await WaitUntil(me, "the patch", [finished] { return finished.HasCome(); });
    m_patched = launcher.progress.status.totalSize != 0;  // counts what an earlier run has downloaded, too
}

Routine StartCoWorker::RscLoadQDT() {
    const Work me = Work::RscLoadQDT;
    co_await After(me);
    QdtManager& tables = QdtManager::Instance();
    const auto isLoaded = [&tables] { return tables.Status() == QdtManager::LoadStatus::Done; };
    if (m_patched || !isLoaded()) {
        Note(me, "the tables");
        co_await tables.LoadFixedFilesAsync(true);
        co_await tables.LoadAllPatchedAsync([](int total, int done, std::string_view label) {
            GUI_TitleScreen::SetProgress(QDT, total < 1 ? 1 : static_cast<float>(done) / static_cast<float>(total),
                                         label);
        });
    }
    if (!isLoaded()) {
        Note(me, "the player, who starts again");
        co_return;
    }
    RemoveCoWork(me);
}

Routine StartCoWorker::RscPostLoadQDT() {
    co_await After(Work::RscPostLoadQDT);
    EmojiProvider::Instance().Init();
    // Loads the battles' tables now. Otherwise, or after a failure, the first battle does it.
    if (COMMON_BATTLE_VALUE::BATTLE_DATA_LOAD_PRE_PROCESS == 1) {
        engine::guarded("the battles' tables", [] { BattleDataManager::Instance().InitializeBattleData(); });
    }
    GUI_TitleScreen::SetProgress(QDT, 1, "Done load table");
    RemoveCoWork(Work::RscPostLoadQDT);
}

Routine StartCoWorker::RscTerritory() {
    AddCoWork(Work::EventTerritory);
    co_await After(Work::RscTerritory);
    Note(Work::RscTerritory, "the scene of the home base");
    co_await StageTerritory::Process_LoadScene();
    RemoveCoWork(Work::RscTerritory);
    co_await StageTerritory::DoPreLoad();
    co_await GUIScene::LoadDefaultMainScreenWindows();
    RemoveCoWork(Work::EventTerritory);
}

void StartCoWorker::SendFunnelLog(std::int64_t logID, bool isSkip) {
    const ScreenSize screen = DisplayDeviceManager::ScreenResolution();
    const auto quality = DisplayDeviceManager::Instance().GetResolutionQuality(screen);
    Util::SendFunnelLog(
        logID,
        {isSkip, static_cast<int>(LocalData::Graphic_Quality.Value()), static_cast<int>(quality),
         static_cast<int>(eFrameQuality(LocalData::FrameQuality)), screen.width, screen.height,
         static_cast<std::int64_t>(LocalData::DeviceTotalScore), static_cast<std::int64_t>(LocalData::DeviceGFXScore)},
        {device().model, device().gpu});
}

// Shows the film to a player whose character was made during this start.
Routine StartCoWorker::IntroPlay() {
    const Work me = Work::IntroPlay;
    co_await After(me);
    if (RuntimeData::PlayTerritoryIntro) {
        if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_TitleScreen>();
        const Coming<> completed;
        const auto finish = [completed](bool isSkip) {
            if (completed.HasCome()) return;
            completed();
            GUIScene::Instance()->CloseDisplay<GUI_VideoClose>();
            SendFunnelLog(200000, isSkip);
        };
        VideoPlaySetting film = VideoPlaySetting::OfStory("cutscene_recruit_Intro");
        film.onEndReached = [finish] {
            VideoManager::Instance().Stop(false);
            finish(false);
        };
        film.onAction = [] { Open<GUI_VideoClose>(); };
        film.onExitAction = finish;
        if (VideoManager::Instance().Play(std::move(film))) {
            co_await WaitUntil(me, "the end of the film", [completed] { return completed.HasCome(); });
        }
        co_await nextFrame();  // TerritoryCutSceneJob goes on with the story
    }
    RemoveCoWork(me);
}

}  // namespace game
