#include "app/StageCleanup.h"

#include "app/GameMain.h"
#include "app/StartCoWorker.h"
#include "core/AnimatorCallback.h"
#include "core/RealtimeTimerManager.h"
#include "data/LocalData.h"
#include "engine/Assets.h"
#include "engine/Log.h"
#include "model/Global.h"
#include "model/NetGameDataLoader.h"
#include "net/NetGame.h"
#include "net/NetGameConnector.h"
#include "net/RuntimeData.h"
#include "pending/NotBuilt.h"
#include "platform/DisplayDeviceManager.h"
#include "platform/login/TargetServerController.h"
#include "ui/GUIScene.h"
#include "ui/GUIWorkspace.h"
#include "ui/HistoryManager.h"

namespace game {

static void ResetWindows() {
    GUIScene* const scene = GUIScene::Instance();
    if (!scene) return;  // the start itself failed
    if (GUIWorkspace* const workspace = scene->Workspace()) {
        workspace->ClearAllTouchBlockers();
        workspace->TurnOnDummyDragCamera(false);
        workspace->HoldInputToWorld(false);
    }
    scene->ResetMessageControlSystem();
    scene->InitMessageControlSystem();
    scene->DestroyAllDisplays(false);
    scene->FlushGarbageDisplays();
}

// All that has to go, in this order.
static void (*const kSteps[])() = {
    &GameMain::CleanUpServerData,
    [] { NotBuilt("BattleDataManager::Reset"); },
    [] { NotBuilt("TutorialManager::Reset"); },
    [] { NotBuilt("MissionGuideManager::ClearMissionGuide"); },
    [] { NotBuilt("GlobalGameEventMultiplexer::DestroyInstance"); },
    [] { Global::DestroyInstance(); },
    [] { NotBuilt("DistrictViewManager::ResetDistrictData"); },
    [] { NotBuilt("TriggerEventManager::DestroyInstance"); },
    [] { NotBuilt("PaymentManager::ClearPackageList"); },
    [] { NotBuilt("MachineGunViewManager::ResetMachineGunMode"); },
    [] { NotBuilt("TerritoryUnitResources::DestroyInstance"); },
    [] { NotBuilt("GuildAllianceManager::Clear"); },
    [] { NotBuilt("MissionGuideManager::InvokeClickButton"); },
    [] { HistoryManager::Instance().ClearUIStack(); },
    &AnimatorCallback::StopAll,
    [] {
        if (NetGameDataLoader::ValidInstance()) destroy(NetGameDataLoader::Instance().object());
    },
    [] { NetGame::Instance().Reset(false); },
    [] { NetGameConnector::Reset(true); },
    &LocalData::Initialize,
    &RuntimeData::ResetLoginVariables,
    [] { NotBuilt("SubSequentJobManager::Reset"); },
    [] { NotBuilt("CustomPortraitManager::DestoryAll"); },
    [] { NotBuilt("ChatManager::Reset"); },
    &ResetWindows,
    [] { NotBuilt("GUI_ModelViewManager::Reset"); },
    &TargetServerController::Reset,
    &RuntimeData::ResetRefreshConfigServerInfo,
    [] { RealtimeTimerManager::Instance().Reset(); },
    [] { NotBuilt("RankHelper::OnLogout"); },
    [] { NotBuilt("GlobalPvpBattleManager::Initialize"); },
    [] { RuntimeData::RequestedServerInvade = false; },
    &FreeDestroyedSingletons,
};

Routine StageCleanup::OnEnter(Param) {
    DisplayDeviceManager::Instance().SetFrameQuality(eFrameQuality::Maximum);
    co_await nextFrame();
    loadScene("scene_empty");
    co_await nextFrame();
    // Whatever one step meets, the player gets back to the title.
    for (const auto step : kSteps) engine::guarded("a reboot", step);
    StartCoWorker::Instance().RunParallelWorks();
}

}  // namespace game
