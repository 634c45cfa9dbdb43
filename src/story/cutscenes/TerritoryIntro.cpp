#include "story/cutscenes/TerritoryIntro.h"

#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "core/jobs/Held.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "engine/Animator.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "events/jobs/HeroJobs.h"
#include "model/User.h"
#include "model/missions/TutorialContainer.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "requests/FunnelLog.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/guides/GUI_Talk.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/video/GUI_AnimationClose.h"
#include "world/camera/GameCameraController.h"
#include "world/sound/SoundManager.h"

namespace game {
using namespace engine;

static constexpr std::string_view kIntro = "fx_territory_intro";

// Takes away the game's camera and windows while the intro plays, and brings them back however it ends: played,
// skipped, or cut off with its stage.
struct IntroView {
    IntroView(bool& isPlaying, SceneObject& intro) : isPlaying(isPlaying), intro(intro) {
        isPlaying = true;
        GameCameraController::HideController(true);
        if (GUIScene* const scene = GUIScene::Instance()) scene->HideUIGroup(kIntro);
        if (const auto* const own = GetComponentRecursive<Camera>(intro)) {
            SoundManager::Add_AudioListener(&own->object());
        }
    }
    IntroView(const IntroView&) = delete;
    ~IntroView() {
        isPlaying = false;
        GameCameraController::HideController(false);
        GameCameraController::SetPosition(place, HeightCorrection::CALCULATE, true);
        SoundManager::DefaultAudioListener();
        if (GUIScene* const scene = GUIScene::Instance()) {
            scene->ShowUIGroup(kIntro);
            scene->CloseDisplay<GUI_AnimationClose>();
            scene->CloseDisplay<GUI_Talk>();  // the intro's animation may have opened it
        }
        if (intro) ResourcesEx::Destroy(intro);
    }
    bool& isPlaying;
    Ref<SceneObject> intro;
    const Vec3 place = GameCameraController::CamGroundPosition();
    Held camera{Hold::Camera};
};

Routine TerritoryCutSceneJob::PlayIntro() {
    const Ref<SceneObject> intro =
        ResourcesEx::Create(GamePath::GetPathOrAssetBundleName(GamePath::eAssetType::EFFECT, kIntro), kIntro);
    const Ref<Animator> animator = intro ? GetComponentRecursive<Animator>(*intro) : nullptr;
    if (!animator) {
        ResourcesEx::Destroy(intro);
        co_return;
    }
    const IntroView view(s_isPlaying, *intro);
    s_isSkipped = false;
    intro->setActive(true);
    Open<GUI_AnimationClose>();
    Util::HideLoadingScreen();
    Raise(GameEvent::ID::BGM_PLAY, USE_BGM_EVENT{BGMSound(Defines::BGM_Intro, 0.3f, 0.3f, 0.5f, true)});
    animator->play(kIntro);
    co_await until([&] { return s_isSkipped || !animator || animator->state().normalizedTime >= 1; });
    Util::SendFunnelLog(std::int64_t{300010});
}

// The tutorials belong to the home base. In a battle, one would begin above the fight, and a login may lead back to a
// battle. A new hero introduces himself before the next tutorial.
static bool CanBegin() {
    using Hero = SubSequentJob_RecuitHero;
    const bool isLeaving = SceneChangeManager::IsFadeScreenOpen() ||
                           NetGame::Instance().Requests().Waits(ePACKET_ID::GS_EXPLORE_BATTLE_CONTINUE_REQ);
    return GameFlow::IsAt(StageType::StageTerritory) && GameFlow::HasEntered() && !isLeaving &&
           !SubSequentJobManager::IsCurrentJob<Hero>() && !SubSequentJobManager::Waiting<Hero>();
}
Routine TerritoryCutSceneJob::OnExecute(Ptr<JobParams>) {
    co_await until(&CanBegin);
    const bool isNew = RuntimeData::PlayTerritoryIntro && !User::TutorialContainer().IsCompleteFirstTutorial();
    if (isNew) co_await PlayIntro();
    RuntimeData::PlayTerritoryIntro = false;  // not before: a new login stops this job and begins it again
    TutorialManager::Init();
    if (!isNew) co_return;
    const Held mainMenu{Hold::MainMenu};  // keeps the menu from flashing up before the tutorial
    constexpr double kPatience = 5;
    const double end = frame().realTime + kPatience;
    co_await until([end] { return TutorialManager::IsPlaying() || frame().realTime > end; });
}

}  // namespace game
