/*
 * Takes the game back to an empty state without restarting the program. StageCleanup::OnEnter
 * loads an empty scene, runs the steps of kSteps one after another through engine::guarded, and
 * then starts StartCoWorker's parallel works. The order of the table matters:
 * FreeDestroyedSingletons stands last, behind the steps that call DestroyInstance, so a new step
 * that destroys a singleton belongs above it. While this stage is current,
 * StageManager::ChangeStage lets through just StageStart and StageCleanup.
 */
#include "app/StageCleanup.h"

#include "app/GameMain.h"
#include "app/StartCoWorker.h"
#include "app/connect/NetGameConnector.h"
#include "core/SceneChangeManager.h"
#include "core/jobs/SingleJobManager.h"
#include "core/scene/AnimatorCallback.h"
#include "core/time/RealtimeTimerManager.h"
#include "data/local/LocalData.h"
#include "engine/Assets.h"
#include "engine/Log.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TriggerEventManager.h"
#include "model/Global.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/chat/ChatManager.h"
#include "model/chat/PinnedChatroom.h"
#include "model/events/PresentConditionManager.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/missions/MissionGuideManager.h"
#include "model/player/RankHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/device/DisplayDeviceManager.h"
#include "platform/login/AccountManager.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/TargetServerController.h"
#include "platform/patch/Launcher.h"
#include "platform/shop/PaymentManager.h"
#include "platform/web/HttpImageDownloadManager.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/followups/FollowUps.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/HistoryManager.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/battle/BattleDataManager.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {

// One of the steps in kSteps. It first lifts what may still hold back input (touch blockers, the
// dummy drag camera, the hold on input to the world) and then destroys the displays themselves. A
// scene without a workspace skips the first part but still loses its displays.
static void ResetWindows() {
    GUIScene* const scene = GUIScene::Instance();
    if (!scene) return;  // the start itself failed
    if (GUIWorkspace* const workspace = scene->Workspace()) {
        workspace->ClearAllTouchBlockers();
        workspace->TurnOnDummyDragCamera(false);
        workspace->HoldInputToWorld(false);
    }
    scene->ResetMessageControlSystem();
    scene->DestroyAllDisplays(false);
    scene->FlushGarbageDisplays();
}

// What a reboot clears, in this order.
static void (*const kSteps[])() = {
    &GameMain::CleanUpServerData,
    &BattleDataManager::DestroyInstance,
    &TutorialManager::Reset,
    &CutSceneManager::Clear,
    &MissionGuideManager::ClearMissionGuide,
    &FollowUps::DestroyInstance,
    [] { Global::DestroyInstance(); },
    &TriggerEventManager::DestroyInstance,
    [] { AccountManager::Instance().StopLoginBlockTimer(); },
    [] { CorvaneLoginManager::Instance().ForgetCalls(); },
    [] { SingleJobManager::Instance().Clear(); },
    &PaymentManager::Reset,
    [] { QPatch::Launcher::Instance().Stop(); },
    &MachineGunViewManager::ResetMachineGunMode,
    &GuildAllianceManager::Clear,
    [] { MissionGuideManager::FollowButtons(false); },
    [] { HistoryManager::Instance().ClearUIStack(); },
    &AnimatorCallback::StopAll,
    [] {
        // Destroys the object that carries the loader, not just the component. A reboot without a
        // loader passes this step by.
        if (NetGameDataLoader::ValidInstance()) destroy(NetGameDataLoader::Instance().object());
    },
    [] { NetGame::Instance().Reset(false); },
    [] { NetGameConnector::Reset(true); },
    &LocalData::Initialize,
    &RuntimeData::ResetLoginVariables,
    &SubSequentJobManager::Reset,
    [] {
        if (HttpImageDownloadManager::ValidInstance()) HttpImageDownloadManager::Instance().ClearAll();
    },
    [] { ChatManager::Instance().Reset(); },
    &PinnedChatroom::Forget,
    &SceneChangeManager::Reset,
    &ResetWindows,
    &GUI_ModelViewManager::Reset,
    &TargetServerController::Reset,
    &RuntimeData::ResetRefreshConfigServerInfo,
    [] { RealtimeTimerManager::Instance().Reset(); },
    &RankHelper::OnLogout,
    [] { GlobalPvpBattleManager::DestroyInstance(); },
    [] { ServerInvasionManager::DestroyInstance(); },
    [] { PresentConditionManager::DestroyInstance(); },
    [] { RuntimeData::RequestedServerInvade = false; },
    &FreeDestroyedSingletons,
};

Routine StageCleanup::OnEnter(Param) {
    DisplayDeviceManager::Instance().SetFrameQuality(eFrameQuality::Maximum);
    // One frame passes before the empty scene is loaded and another after it, so the steps begin
    // in a later frame than the load.
    co_await nextFrame();
    loadScene("scene_empty");
    co_await nextFrame();
    // If one step fails, the others still run, and the player gets back to the title.
    for (const auto step : kSteps) engine::guarded("a reboot", step);
    // Comes after the loop, since a step that ran later could wipe what the works have set up.
    // OnEnter doesn't wait for them here, so it can end while they are still running.
    StartCoWorker::Instance().RunParallelWorks();
}

}  // namespace game
