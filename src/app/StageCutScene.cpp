/*
 * Switches to an empty scene, then makes the cutscene named in customData, loads its scene and
 * plays it. OnEnter gives up early if the cutscene can't be made, loaded or started; OnExit closes
 * the displays and clears the sound effects. Music is stopped at both ends, so what the stage
 * before was playing doesn't run on into the cutscene.
 */
#include "app/StageCutScene.h"

#include "core/BlockScreen.h"
#include "core/events/Raise.h"
#include "engine/Assets.h"
#include "engine/Cutscene.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static void StopMusic() {
    Raise(GameEvent::ID::BGM_STOP);
}

Routine StageCutScene::OnEnter(Param customData) {
    FirebaseAnalyticsManager::LogEvent("StageCutScene_OnEnter_Start");
    GUIScene* const scene = GUIScene::Instance();
    if (activeScene() != CutSceneManager::EMPTY_CUTSCENE) {
        if (scene) scene->WorldGUIManager()->CleanUpAllHUDs();
        co_await loadSceneAsync(CutSceneManager::EMPTY_CUTSCENE).wait();
    }
    StopMusic();
    Cutscene* const cutscene = CutSceneManager::Make(customData.Get<std::string>());
    if (!cutscene || !CutSceneManager::LoadSceneOf(*cutscene)) {
        // Made, but its scene didn't load: the object is destroyed here because it won't be
        // played. ExitCutScene follows in both cases, also when Make returned null.
        if (cutscene) destroy(cutscene->object());
        CutSceneManager::ExitCutScene(false);
        co_return;
    }
    // Leaves the loading screen and the history alone; StageManager lifts the cover a frame after
    // OnEnter returns, unless another change has begun.
    if (!CutSceneManager::PlayCutScene(cutscene, false)) co_return;
    Util::ClearLoadingScreen();
    // Once the home base has loaded again, it opens the last window of the history.
    HistoryManager::Instance().SetReserve([] { HistoryManager::Instance().UndoUIHistory(); });
    if (scene) scene->CloseDefaultMainScreenWindows();
    FirebaseAnalyticsManager::LogEvent("StageCutScene_OnEnter_End");
}

void StageCutScene::OnExit() {
    FirebaseAnalyticsManager::LogEvent("StageCutScene_OnExit_Start");
    if (GUIScene* const scene = GUIScene::Instance()) scene->WorldGUIManager()->CloseAllDisplays();
    if (CutSceneManager::IsRunningAboveTutorial()) CutSceneManager::Clear();
    SoundManager::Clear_AllSFX();
    StopMusic();
    FirebaseAnalyticsManager::LogEvent("StageCutScene_OnExit_End");
}

}  // namespace game
