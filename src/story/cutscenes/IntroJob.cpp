/*
 * Plays the opening cutscene and keeps the job waiting until PlayTerritoryIntro is set, which the
 * cutscene's onExit does. Meanwhile a second routine adds each frame's time to
 * IntroPlayingDuration, until OnExit stops it.
 */
#include "story/cutscenes/IntroJob.h"

#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "data/assets/ResourcesEx.h"
#include "data/assets/Storage.h"
#include "data/settings/GamePath.h"
#include "engine/Frame.h"
#include "events/GameEvent.h"
#include "net/RuntimeData.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/system/GUIScene.h"
#include "ui/title/GUI_TitleScreen.h"
#include "world/sound/SoundManager.h"

namespace game {

// Has no end of its own, so it would go on counting after the intro if OnExit didn't stop the
// job's coroutines.
static engine::Routine MeasureDuration() {
    for (;;) {
        RuntimeData::IntroPlayingDuration += static_cast<float>(engine::frame().delta);
        co_await engine::nextFrame();
    }
}

engine::Routine IntroJob::OnExecute(Ptr<JobParams>) {
    CorvaneTrackerManager::TrackerEventFunnelKpi(100'001);
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_TitleScreen>();
    Raise(GameEvent::ID::BGM_STOP);
    StartCoroutine(MeasureDuration());
    const auto end = [] { RuntimeData::WatchedIntro = RuntimeData::PlayTerritoryIntro = true; };
    // Null means that onExit won't be called. Without the call by hand, the wait at the end of
    // this job might never finish.
    if (!CutSceneManager::Play_CutScene(introCutSceneName, end, false)) end();
    co_await engine::nextFrame();
    SceneChangeManager::CloseAll_ScreenChange();
    co_await engine::until([] { return RuntimeData::PlayTerritoryIntro; });
}

void IntroJob::OnExit() {
    StopAllCoroutine();
    CorvaneTrackerManager::TrackerEventFunnelKpi(100'002);
    if (!ResourcesEx::UseAssetBundle) Storage::Instance().UnloadResources(introCutSceneName);
    SoundManager::Reset();
}

}  // namespace game
