// The works that need no server: they set up what lasts as long as the program, the windows, and the title screen.
#include "app/StartCoWorker.h"
#include "app/connect/NetGameConnector.h"
#include "app/connect/NetworkManager.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/system/ZQLogger.h"
#include "data/assets/ResourcesEx.h"
#include "data/assets/Storage.h"
#include "data/loading/QdtManager.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/Language.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Application.h"
#include "engine/Assets.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "net/NetGame.h"
#include "platform/device/DisplayDeviceManager.h"
#include "platform/device/ZQPlugin.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "story/followups/FollowUps.h"
#include "ui/debug/DebugTools.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUITools.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/title/GUI_TitleScreen.h"
#include "world/battle/BattleAPI.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"

namespace game {

// Waits for no other work, and SystemWaitInitGUI holds the rest back until this one is done. It
// can run a second time if a reboot cuts it off, so the scene, the asset bundles and the display
// are each checked before they are set up again.
Routine StartCoWorker::Static1stInitialize() {
    const Work me = Work::Static1stInitialize;
    SoundManager::CreateInstance();  // before the title asks for its music
    CorvaneLoginManager::Instance().Init();
    CorvaneTrackerManager::Init();
    CorvaneTrackerManager::TrackerEventFunnelInstallGame();
    CorvaneTrackerManager::TrackerEventFunnelInitializeStart();
    // The notes name what the work is waiting for. Standing includes them, so each change also
    // tells Watch that the start moves.
    Note(me, "the player, whom the phone asks");
    co_await CorvaneLoginManager::CheckFileAccess();
    // Loading is skipped if the scene is already the active one.
    if (activeScene() != "scene_start") loadScene("scene_start");
    Note(me, "the asset bundles");
    co_await static_init_assetbundle();
    Note(me, "the texts of the start");
    co_await static_init_language();
    Note(me, "");
    co_await static_init_display();
    ZQPlugin::SetLogEnable(false);
    co_await nextFrame();
    ZQLogger::Initialize(NBuildSettings::Instance().GetApplier<BS_Corvane>().logProjectKey);
    FirebaseAnalyticsManager::CheckDependencies();
    Note(me, "the country");
    co_await CorvaneLoginManager::CheckMCC();
    Note(me, "");
    GraphicSetting::SetGraphicLevelAuto();
    // Lets SystemWaitInitGUI go on, and through it the works that build on the windows.
    RemoveCoWork(me);
}

Routine StartCoWorker::static_init_assetbundle() {
    // Set at the end of this routine, so a run that was cut off halfway starts again from the
    // beginning.
    if (ResourcesEx::Initialized) co_return;
    ResourcesEx::UseAssetBundle = true;
    co_await ResourcesEx::InitializeAsync(assetsFolder());
    co_await ResourcesEx::InitBuildInfo(assetsFolder());
    Storage::Instance().PreloadAssetBundleList();
    while (Storage::Instance().GetPreloadCount() > 0) co_await nextFrame();
    ResourcesEx::Initialized = true;
    ResourcesEx::RefreshLifeTimeOfPool(ResourcesEx::MemoryCheck::BeforeLoading);
}

Routine StartCoWorker::static_init_language() {
    COMMON_LANGUAGE_INFO::Instance().LoadFixed();
    co_await nextFrame();
    // The language has to be loaded before its code is handed to the login in the last step.
    Language::Instance().LoadLanguage();
    co_await QdtManager::Instance().LoadFixedFilesAsync(false);
    CorvaneLoginManager::SetGameLanguage(Language::Instance().GetLanguageCode());
}

// Applies the resolution that the player has chosen, or one that suits the phone. True: it has to be saved.
static bool LoadAndApplyResolutionSettings() {
    using enum eResolutionQuality;
    DisplayDeviceManager& display = DisplayDeviceManager::Instance();
    const auto& sizes = display.ResolutionList();
    // A size of Zero means that no resolution has been saved yet.
    const auto [size, saved] = display.LoadSettings();
    eResolutionQuality quality = size == ScreenSize::Zero ? Unknown : display.GetResolutionQuality(size);
    // Falls back in two steps. If the saved size no longer fits a quality, the saved quality is
    // used, provided that this phone's list has it. If that fails as well, the next line takes
    // Medium if the list has it, and otherwise High.
    if (!IsQualityType(quality) && size != ScreenSize::Zero && sizes.contains(saved)) quality = saved;
    if (!IsQualityType(quality)) quality = sizes.contains(Medium) ? Medium : High;
    // Not saved here, because the change may still be going on. static_init_display saves after it
    // has ended.
    display.SetScreenResolution(quality, EnumSaveResolution::No);
    // Asks for saving only if there was no size before. If a saved size was replaced by a
    // fallback, the result is false and the old settings stay.
    return size == ScreenSize::Zero;
}
Routine StartCoWorker::static_init_display() {
    namespace Factory = Defines::FactorySetting;
    DisplayDeviceManager& display = DisplayDeviceManager::Instance();
    display.SetupFactoryData(Factory::RESOLUTION.width, Factory::RESOLUTION.height, EnumAspectFit::GrowOnly);
    co_await nextFrame();
    // A repeated start sets the factory data again but leaves a display that is already running as
    // it is.
    if (display.Initialized()) co_return;
    display.Initialize(Factory::LIMIT_SHORTAXIS_MAX, Factory::LIMIT_SHORTAXIS_MIN, Factory::LIMIT_LOWEST_DPI,
                       Factory::AUTO_ROTATION, Factory::RESOLUTION_VERSION);
    display.DefineFrameQuality(eFrameQuality::FastDefined, Factory::LIMIT_FRAMERATE_HIGH, 0);
    display.DefineFrameQuality(eFrameQuality::NormalDefined, Factory::LIMIT_FRAMERATE_MEDIUM, 0);
    display.DefineFrameQuality(eFrameQuality::SlowDefined, Factory::LIMIT_FRAMERATE_LOW, 0);
    // Takes the reference safely across frames only because the display manager outlives this
    // routine's wait; the note tells which part of the work is held up.
    co_await WaitUntil(Work::Static1stInitialize, "the screen", [&display] { return display.Initialized(); });
    display.SetFrameQuality(LocalData::FrameQuality);
    display.SetFrameQuality(eFrameQuality::Maximum, true);  // while the game loads
    const bool needToSave = LoadAndApplyResolutionSettings();
    while (display.ChangingScreenResolution()) co_await nextFrame();
    if (needToSave) display.SaveSettings();
}

// Sets up battle and network objects once the window system stands. RscPreload waits for this
// work, so the loading of the tables starts only after these objects exist.
Routine StartCoWorker::StaticManagerInitialize() {
    co_await After(Work::StaticManagerInitialize);
    BattleAPI::Init();
    co_await nextFrame();
    NetGame::Instance().Regist();
    NetGameConnector::CreateInstance();
    NetworkManager::CreateInstance();
    ReportInitial("Init Net");
    co_await nextFrame();
    // Taken off the list before the last report, as nothing after this line matters to the works
    // that wait.
    RemoveCoWork(Work::StaticManagerInitialize);
    ReportInitial("Done Manager");
}

// Most of the start depends on this work, directly or through others: it makes the window system
// and the title on which progress and messages appear.
Routine StartCoWorker::SystemWaitInitGUI() {
    const Work me = Work::SystemWaitInitGUI;
    co_await After(me);
    if (!GUIScene::Instance()) {  // after a reboot it is still there
        // The tables come much later, with RscLoadQDT, so the first windows need a font that can
        // be loaded without them.
        Language::Instance().TryLoadLanguageFontWithoutQDT();
        co_await nextFrame();
        GUITools::CreateObjectFromPrefab<GUIScene>("@GUIROOT", "ui/_system/_uiscene");
        if (!GUIScene::Instance()) {
            QDebug::LogError("<Color=red> Cannot Find _uiscene!!! </Color>");
            Note(me, "the window system, which can't be made");
            // The work returns without leaving the list, so those that need the windows don't run
            // without them.
            co_return;
        }
        co_await nextFrame();
    }
    DebugTools::OpenAtStart();
    Raise(GameEvent::ID::BGM_PLAY, USE_BGM_EVENT{BGMSound(Defines::BGM_Login, 0, 0, 0.5f, true)});
    Open<GUI_TitleScreen>();
    // The works that follow stay back until the title is prepared, so they start behind a finished
    // picture.
    co_await WaitUntil(me, "the title's film", &GUI_TitleScreen::IsPrepared);
    GUIScene::Instance()->InitMessageControlSystem();
    // Done before the shaders are set up, so no other work waits for them. If that last step
    // fails, it is only logged.
    RemoveCoWork(me);
    ReportInitial("Done GUI");
    co_await GraphicSetting::InitShaderAsync();
}

Routine StartCoWorker::SystemIntializeOthers() {
    co_await After(Work::SystemIntializeOthers);
    // Exists at this point: if SystemWaitInitGUI can't make it, that work stays on the list and
    // After doesn't return.
    GUIScene* const scene = GUIScene::Instance();
    // The phone must not fall asleep during the start. StageTerritory allows it again once the
    // base is ready.
    scene->SetActivateDeviceSleep(false);
    scene->ShowMainMenuGroup();
    User::CreateInstance();
    ReportInitial("User Instance");
    co_await nextFrame();
    FollowUps::CreateInstance();
    GameCameraController::ShowController();
    // Without this, ShowNews could return to the place that was saved before a reboot.
    GameCameraController::ClearCamPos();
    // Input to the world is given free in case it was still held back. There may be no workspace
    // yet, hence the check.
    if (scene->Workspace()) scene->Workspace()->HoldInputToWorld(false);
    RemoveCoWork(Work::SystemIntializeOthers);
    ReportInitial("Init System");
}

// It leaves the list one step after StaticManagerInitialize, and RscLoadQDT waits for it besides
// the patch.
Routine StartCoWorker::RscPreload() {  // a milestone for other works: there is nothing to load
    co_await After(Work::RscPreload);
    RemoveCoWork(Work::RscPreload);
}

}  // namespace game
