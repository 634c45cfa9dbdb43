/*
 * Brings the player into the home base and takes it down again. OnEnter waits for the user's data
 * and the start's RscTerritory work, then loads scene and root, places the camera, fills the base
 * with objects and opens the main windows. Loading, preloading and progress keep their state in
 * statics, so what the start has already done counts for OnEnter too. s_success ends the entry
 * early when there is no root. OnExit takes down objects, windows, camera and root, and
 * OnResetAfterExit decides whether loaded assets stay in memory.
 */
#include "app/StageTerritory.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/BlockScreen.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "core/jobs/SingleJobManager.h"
#include "core/system/MemoryHelper.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "core/time/Ticks.h"
#include "data/assets/AssetOperation.h"
#include "data/assets/PreloadHelper.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_ADJUSTMENT_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Assets.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/events/AlarmManager.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/TutorialContainer.h"
#include "model/troops/SquadContainer.h"
#include "net/RuntimeData.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/RouletteEvents.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/cutscenes/TerritoryIntro.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIScreenInfo.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/title/GUI_TitleScreen.h"
#include "world/battle/BattleDataManager.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"
#include "world/graphics/DayTime.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/HarborCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

static constexpr std::string_view kScene = "scene_territory";

static PreloadHelper& Preload() {
    // Built at the first call and then shared by DoPreLoad and OnResetAfterExit, so both work on
    // the same IsPreloaded flag.
    static PreloadHelper preload([](std::vector<PreloadData>& list) {
        for (const char* asset : {"territory_farm", "territory_iron", "territory_bank", "fx_territory_airsupply_00"}) {
            list.push_back({GamePath::eAssetType::TERRITORY, asset, 1});
        }
    });
    return preload;
}

static void Report(eLoadingCategory category, float percent, std::string log) {
    Raise(UI_TITLE_LOADING_PROGRESS{category, percent, std::move(log)});
}
void StageTerritory::UpdateProgress(std::string_view log) {  // one of six steps; on later visits the bar stays full
    s_initProgress = std::min(s_initProgress + 1.0f / 6, 1.0f);
    Report(eLoadingCategory::InitGame, s_initProgress, std::string(log));
}

// Leaves room for the bar that some phones show at the edge of the screen.
static void SetScreenMargins() {
    const auto& phones = CLIENT_ADJUSTMENT_INFO::Instance();
    GUIScreenInfo::GuessIOSStaticHomeBar = phones.HasHomeBar();
    GUIScreenInfo::HomeBarMargin = phones.GetMarginSize();
    if (GUIScreenInfo::HomeBarMargin > 0) GUIWorkspace::NeedRefreshRegion();
}

// Also false while there is no GUIScene.
static bool IsTitleOpen() {
    return GUIScene::Instance() && GUIScene::Instance()->IsDisplayOpened<GUI_TitleScreen>();
}

// Runs the loading steps strictly one after the other, with waits of single frames between them,
// so the stage can be entered while the login and the works of the start are still under way.
Routine StageTerritory::OnEnter(Param) {
    using enum StartCoWorker::eWork_Type;
    FirebaseAnalyticsManager::LogEvent("StageTerritory_OnEnter_Start");
    if (COMMON_CONST_INFO::CONST_SCENE_GC_COLLECT > 0) ResourcesEx::Optimize();
    while (!RuntimeData::NetDataStateInfo.GotUserContentsInfo) co_await nextFrame();
    // Keeps the phone awake while the base loads. Process_AfterLoadingResources allows sleep
    // again.
    if (GUIScene* const scene = GUIScene::Instance()) scene->SetActivateDeviceSleep(false);
    Raise(GameEvent::ID::STAGE_ENTER_TERRITORY);
    PaymentManager::RestoreItems();
    UpdateProgress("Territory Preinit");
    while (StartCoWorker::IsWorking(RscTerritory)) co_await nextFrame();
    co_await Process_Cover();
    co_await Process_LoadScene();
    // Without a root there is no base to show, so neither camera nor objects are set up.
    if (!s_success) co_return;
    while (SceneChangeManager::IsRunningSceneChanege(StageType::StageTerritory)) co_await nextFrame();
    co_await Process_SetCamera();
    UpdateProgress("Set Cam");
    SetScreenMargins();

    while (StartCoWorker::IsWorking(EventTerritory)) co_await nextFrame();
    // Not awaited: the preload runs beside the steps below, so the progress report that follows
    // doesn't mean that the assets are there.
    run(DoPreLoad());
    UpdateProgress("Preload");
    SniperViewManager::Activate(true);
    UpdateProgress("Sniper");
    CutSceneManager::Initialize();
    MissionGuideManager::PlayStageChaingAction();
    co_await Process_AfterLoadingResources();

    if (IsFrameOver()) co_await nextFrame();
    PostStartGame();
    if (IsFrameOver()) co_await nextFrame();
    // Just the table value 1 prepares the battle data here. With another value the entry goes on
    // without this step.
    if (COMMON_BATTLE_VALUE::BATTLE_DATA_LOAD_ASYNC_PROCESS == 1) BattleDataManager::Instance().InitializeBattleData();
    FirebaseAnalyticsManager::LogEvent("StageTerritory_OnEnter_End");
}

// Covers the screen with a fade before the scene changes, unless something covers it already.
Routine StageTerritory::Process_Cover() {
    const StageType from = StageManager::PrevStage();
    // Coming from another stage, such as the field, the routine returns at once and adds no fade.
    if (from != StageType::StageBattle && from != StageType::StageEnterGame) co_return;
    if (SceneChangeManager::IsRunningSceneChanege(StageType::StageTerritory) ||
        SceneChangeManager::IsChangeScreenOpen(SceneChangeManager::ChangeMode::Loding) || IsTitleOpen()) {
        co_return;
    }
    co_await SceneChangeManager::Covered(&StageManager::IsUpdateState);
}

// The engine doesn't say how much of a scene has loaded, so the bar follows the time that it usually takes.
static float GuessProgress(double begin) {
    // Grows evenly to 0.5 within 1.2 seconds and then stays there: 0.6 seconds after begin it
    // gives 0.25. The scene fills the first half of the bar with this value. The root adds 0.5 to
    // it, so the same moment shows 0.75.
    return static_cast<float>(std::min((frame().realTime - begin) / 1.2 * 0.5, 0.5));
}

// Skips what is already there: an active scene isn't loaded again, and an existing root isn't
// cloned again. If the start has done this work, the call from OnEnter only passes two frames and
// switches the root on. During the method s_success first stands for the scene and at the end for
// the root.
Routine StageTerritory::Process_LoadScene() {
    FirebaseAnalyticsManager::LogEvent("StageTerritory_Process_LoadScene_Start");
    s_success = activeScene() == kScene;
    if (!s_success) {
        // The root and the HUDs of an earlier visit are removed before the scene is loaded.
        if (s_territoryRoot) destroy(*s_territoryRoot);
        if (WorldGUIManager* const plates = GUIScene::WorldGUIManager()) plates->CleanUpAllHUDs();
        // If the scene isn't available, s_success stays false and the loading of the root below is
        // skipped too.
        if (hasScene(kScene)) {
            const AssetRequest loading = loadSceneAsync(kScene);
            for (const double begin = frame().realTime; !loading.done(); co_await nextFrame()) {
                GUI_TitleScreen::SetProgress(eLoadingCategory::LoadScene, GuessProgress(begin),
                                             *Format("Loading Scene...({0}%)", std::lround(loading.progress() * 100)));
            }
            s_success = true;
        } else {
            QDebug::LogError("Can't load scene: {0}", kScene);
        }
    }
    // Also reached when the scene was active from the beginning, so the bar moves on to its half
    // without a load.
    Report(eLoadingCategory::LoadScene, 0.5f, "Loading Scene Done");
    co_await nextFrame();
    if (s_success && !s_territoryRoot) {
        // The asynchronous load spreads the work over frames and drives the bar. Load then fetches
        // the same asset as a SceneObject.
        const Ptr<AssetOperation> loading = ResourcesEx::LoadAsync("@TerritoryRoot");
        for (const double begin = frame().realTime; !loading->IsDone(); co_await nextFrame()) {
            Report(eLoadingCategory::LoadScene, 0.5f + GuessProgress(begin),
                   *Format("Loading Root...({0}%)", std::lround(loading->progress() * 100)));
        }
        const auto* const root = ResourcesEx::Load<SceneObject>("@TerritoryRoot");
        // The stage uses a copy, so OnExit can destroy it and leave the loaded asset alone. If the
        // asset is missing, the root stays unset and the check below turns that into a failure.
        if (root) s_territoryRoot = root->clone();
    }
    Report(eLoadingCategory::LoadScene, 1, "Loading Root Done");
    co_await nextFrame();
    // From here on the flag speaks for the root, and OnEnter reads it right after this routine.
    s_success = s_territoryRoot != nullptr;
    if (s_success) s_territoryRoot->setActive(true);
    FirebaseAnalyticsManager::LogEvent("StageTerritory_Process_LoadScene_End");
}

// Shows the harbour or the supply plane if they have something for the player, else the place that he saw last.
static void ShowNews() {
    // Null if the harbour's requirements aren't met, which rules out both harbour cases below.
    const auto* const harbor =
        HarborCVTO::Requirements() ? WTerritoryObjContainer::Find<HarborCVTO>(eBuildingKind::HARBOR) : nullptr;
    const auto strip = User::BuildingContainer().AirStrip();
    // The first case that holds wins: a harbour reward comes before the supply plane, and the
    // plane before a roulette event.
    if (harbor && HarborCVTO::HarborEventRemainReward()) {
        GameCameraController::SetPosition(harbor->object().position());
    } else if (strip && strip->GetSupplyRemainTime() < 0) {
        // Chosen only for a remaining time below zero. At exactly 0 the plane doesn't attract the
        // camera yet.
        GameCameraController::SetTargetBuilding(eBuildingKind::SUPPLY_PLANE);
    } else if (harbor && !Util::GetFirstRouletteEventID().IsEmpty()) {
        GameCameraController::SetPosition(harbor->object().position());
    } else {
        // OnExit saves this position. SystemIntializeOthers clears it at each start, so a new
        // start doesn't lead back to a place from before the reboot.
        GameCameraController::SetPosition(GameCameraController::LoadCamPos());
    }
}

Routine StageTerritory::Process_SetCamera() {
    FirebaseAnalyticsManager::LogEvent("StageTerritory_Process_SetCamera_Start");
    const auto& view = GameCameraController::TurnOnCamera<CamComponent_Territory>();
    // Gives the camera a place for the frame that follows. The reserved target or ShowNews then
    // replaces it.
    GameCameraController::SetPosition(view.startPos);
    co_await nextFrame();
    // A target that was reserved before the entry goes before any news.
    if (!GameCameraController::ReservedTarget.id.IsEmpty()) {
        Util::MoveToReserveTarget();
    } else {
        ShowNews();
    }
    if (WorldGUIManager* const plates = GUIScene::WorldGUIManager()) {
        plates->SetHUDScaleFactorIndex(eHUDScaleFactor::TerritoryHUDScale);
    }
    FirebaseAnalyticsManager::LogEvent("StageTerritory_Process_SetCamera_End");
}

// The order decides what the player sees. Objects and main windows are set up while the title is
// still open, and the title closes after that. The loading screen goes last, once GameStarted is
// set.
Routine StageTerritory::Process_AfterLoadingResources() {
    FirebaseAnalyticsManager::LogEvent("StageTerritory_Process_AfterLoadingResources_Start");
    // Leave in OnExit is the counterpart of this call.
    WTerritoryObjContainer::Enter();
    UpdateProgress("Spawn Obj");
    // Has to exist by now: SystemWaitInitGUI creates it during the start, and the steps below rely
    // on it.
    GUIScene* const scene = GUIScene::Instance();
    scene->OpenDefaultMainScreenWindows();
    scene->ForceCheckWorkspaceState();
    scene->WorldGUIManager()->RefreshLookup();
    UpdateProgress("GUIScene Init");
    SoundManager::UpdateListenerPos(true);
    AlarmManager::Instance().Reset();
    scene->CloseDisplay<GUI_TitleScreen>();
    scene->SetActivateDeviceSleep(true);
    HistoryManager::Instance().PlayReserve();
    // OnExit empties this queue too. Doing it again drops the notices that have come in between
    // the two visits.
    User::SquadContainer().ClearSquadNoticeQueueData();
    co_await nextFrame();
    Raise(GameEvent::ID::BGM_STAGE_PLAY, USE_BGM_EVENT{BGMSound("", 0.3f, 0.3f, 0.5f, true)});
    while (!RuntimeData::NetDataStateInfo.GameStarted) co_await nextFrame();
    // Has to be set before the loading screen goes, and applies until the first tutorial is
    // complete.
    if (!User::TutorialContainer().IsCompleteFirstTutorial()) Util::sunRiseStart = true;
    Util::ClearLoadingScreen();
    FirebaseAnalyticsManager::LogEvent("StageTerritory_Process_AfterLoadingResources_End");
}

Routine StageTerritory::DoPreLoad() {
    // Both the start and OnEnter come here, so a finished preload isn't repeated. OnResetAfterExit
    // clears the flag when it resets the resources.
    if (Preload().IsPreloaded) co_return;
    co_await Preload().Load();
    UpdateProgress("Preload Territory");
    co_await nextFrame();
}

void StageTerritory::PostStartGame() {
    SingleJobManager::Instance().Execute<TerritoryCutSceneJob>();
    // Only the way through StageEnterGame counts as the first entry. A return from battle or field
    // leaves at the check below, so the funnel log and the block message don't come up again.
    const bool isFirstEntry = StageManager::PrevStage() == StageType::StageEnterGame;
    GUI_Utility::OpenMiniProductGuideToolTip(!isFirstEntry);
    if (!isFirstEntry) return;
    StartCoWorker::SendFunnelLog(300010);
    ServerInvasionManager::Instance().ShowBlockMsg();
}

void StageTerritory::OnExit() {
    FirebaseAnalyticsManager::LogEvent("StageTerritory_OnExit_Start");
    Raise(GameEvent::ID::STAGE_EXIT_TERRITORY);
    // Saved while the territory camera is still on. ShowNews goes back to this place if nothing
    // else wants attention.
    GameCameraController::SaveCamPos();
    SniperViewManager::Activate(false);
    MachineGunViewManager::ResetMachineGunMode();
    User::SquadContainer().ClearSquadNoticeQueueData();
    // The objects are taken down before the root, which is their parent, is destroyed below.
    WTerritoryObjContainer::Leave();
    // Without an account ID the stored time stays as it was.
    if (!LocalData::AccountID.Value().empty()) {  // plots will show what they have made since this time
        LocalData::PlayResourceValueTime = ToTicks(RealTimer::UtcNow());
    }
    // The stage can also be left without a GUIScene. The steps after this block don't need it.
    if (GUIScene* const scene = GUIScene::Instance()) {
        scene->WorldGUIManager()->CloseAllDisplays();
        scene->CloseDefaultMainScreenWindows();
    }
    SoundManager::Clear_AllSFX();
    GameCameraController::TurnOffCurCamera();
    if (s_territoryRoot) destroy(*s_territoryRoot);
    FirebaseAnalyticsManager::LogEvent("StageTerritory_OnExit_End");
}

// The base stays loaded if the phone has enough memory, so that the player can come back quickly.
void StageTerritory::OnResetAfterExit() {
    FirebaseAnalyticsManager::LogEvent("StageTerritory_OnResetAfterExit_Start");
    const bool toField = StageManager::NextStage() == StageType::StageField;
    // The way to the field is held to MinimumCapacityMB and the way to another stage to
    // HardCapacityMB. Assets are dropped only if the check fails.
    if (!MemoryHelper::IsEnoughMemory(toField ? MemoryHelper::MinimumCapacityMB : MemoryHelper::HardCapacityMB)) {
        // Flag and reset belong together: if the flag stayed true, the next DoPreLoad would return
        // at once although the resources had been reset.
        Preload().IsPreloaded = false;
        ResourcesEx::Reset();
    }
    FirebaseAnalyticsManager::LogEvent("StageTerritory_OnResetAfterExit_End");
}

}  // namespace game
