/*
 * Runs cutscenes and restores the game's view and windows afterwards. A new cutscene takes over
 * through Replace(), which first ends the previous one, and PlayCutScene() starts it.
 * ExitCutScene() and EndProcess() then tear down what was loaded or hidden and call the caller's
 * onExit. Beginning and ending can each wait behind a fade, as the routines m_begin and m_end. A
 * tutorial has a slot of its own beside all this. Stored callbacks are taken out of the instance
 * before they are called, because they may start the next cutscene.
 */
#include "story/cutscenes/CutSceneManager.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/Param.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "engine/Assets.h"
#include "engine/Cutscene.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/guides/GUI_StoryCutScene.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldRoot.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

static constexpr std::string_view kHiddenWindows = "TriggerCutScene";

static SceneObject* MakeObject(GamePath::eAssetType type, std::string_view file) {
    return ResourcesEx::Create(GamePath::GetPathOrAssetBundleName(type, file), file, Defines::PoolGroup::IGNORE);
}
Cutscene* CutSceneManager::Make(std::string_view file) {
    SceneObject* const made = MakeObject(GamePath::eAssetType::CUTSCENE, file);
    Cutscene* const cutscene = made ? made->get<Cutscene>() : nullptr;
    // An object without a Cutscene component can't be played and nobody else would hold it, so it
    // is destroyed here.
    if (made && !cutscene) destroyNow(*made);
    return cutscene;
}

// First ends the cutscene that plays or still waits for its fade.
void CutSceneManager::Replace(Cutscene* cutscene, std::string_view file, CutsceneCalls calls) {
    // Drops a start that still waits and tells its caller through onExit. BeginBehindFade()
    // empties both members before it gets here, so a start doesn't give itself up.
    m_begin.stop();
    std::exchange(m_onGivenUp, {})();
    m_end.stop();
    // Finishes an ending that waits for its fade, and a cutscene whose object is already gone, so
    // that their onExit still runs.
    if (m_isEnding || (m_isOn && !m_current)) EndProcess();
    // m_hidesWindows is set by PlayCutScene(), whose cutscenes need the full exit. Others are only
    // stopped.
    if (m_current) m_hidesWindows ? ExitCutScene(false) : StopCutScene();
    m_current = cutscene;
    m_isOn = cutscene;
    m_name = file;
    // Stored last, since the steps above still call the previous cutscene's callbacks.
    m_calls = std::move(calls);
}

Cutscene* CutSceneManager::Request_Play_CutScene(std::string_view file, CutsceneCalls calls) {
    Cutscene* const cutscene = Make(file);
    if (!cutscene) return nullptr;
    CutSceneManager& manager = Instance();
    manager.Replace(cutscene, file, calls);
    calls.onBegin();
    cutscene->play({manager, [&manager, own = Ref(cutscene)] {
                        destroyNow(own->object());
                        // Cleared before onExit, so that a cutscene started there keeps its own
                        // flag.
                        manager.m_isOn = false;
                        std::exchange(manager.m_calls, {}).onExit();
                    }});
    return cutscene;
}
// The tutorial isn't stored in m_current, so Replace(), TearDown() and Clear() leave it alone.
Cutscene* CutSceneManager::PlayTutorial(std::string_view file, Callable<void()> onExit) {
    Cutscene* const cutscene = Make(file);
    if (!cutscene) return nullptr;
    cutscene->object().keepOnLoad = true;
    CutSceneManager& manager = Instance();
    manager.m_tutorial = cutscene;
    manager.m_tutorialName = file;
    cutscene->play({manager, [own = Ref(cutscene), onExit] {
                        destroyNow(own->object());
                        onExit();
                    }});
    return cutscene;
}

Cutscene* CutSceneManager::Play_CutScene(std::string_view file, Callable<void()> onExit, bool fadeEnd) {
    Cutscene* const cutscene = Make(file);
    if (!cutscene) return nullptr;
    Instance().Replace(cutscene, file, {.onExit = std::move(onExit)});
    // Has to follow Replace(), which may tear down the previous cutscene and clear this flag.
    Instance().m_isMovie = true;
    PlayCutScene(cutscene, fadeEnd);
    return cutscene;
}

void CutSceneManager::Request_Play_Addtive_CutScene(std::string_view file, CutsceneCalls calls, Cover cover) {
    CutSceneManager& manager = Instance();
    if (cover == Cover::None) return manager.Begin(std::string(file), calls, cover);
    // The onExit of a start that already waits is swapped out here but called last, when the new
    // routine is in place. A request made by that callback then finds complete state and can
    // replace this start in turn.
    const Callable<void()> onGivenUp = std::exchange(manager.m_onGivenUp, calls.onExit);
    manager.m_begin.stop();
    manager.m_begin = manager.run(manager.BeginBehindFade(std::string(file), std::move(calls), cover));
    onGivenUp();
}
// The arguments are taken by value because the routine outlives the call that made it. The screen
// stays covered until m_begin is empty and, unless cover is UntilItPlays, no cutscene but a
// tutorial is left.
Routine CutSceneManager::BeginBehindFade(std::string file, CutsceneCalls calls, Cover cover) {
    // The screen is also uncovered when the cutscene couldn't be played.
    co_await SceneChangeManager::Covered(
        [this, cover] { return !m_begin && (cover == Cover::UntilItPlays || !IsRunningAboveTutorial()); });
    // Must be emptied before Begin(): the fade waits for it, and Replace() would otherwise stop
    // this very routine and report it as given up.
    m_begin = {};
    m_onGivenUp = {};
    Begin(file, calls, cover);
}

void CutSceneManager::Begin(const std::string& file, const CutsceneCalls& calls, Cover cover) {
    Cutscene* const cutscene = Make(file);
    // Done even if the cutscene couldn't be made, so the previous one ends and the exit below
    // reaches this caller's onExit.
    Replace(cutscene, file, calls);
    if (!cutscene) return ExitCutScene(false);
    if (cover == Cover::UntilItPlays) {
        m_camera.emplace({Hold::Camera});
        Open<GUI_StoryCutScene>();
    }
    calls.onBegin();
    HideView();
    if (!LoadSceneOf(*cutscene)) return ExitCutScene(false);
    PlayCutScene(cutscene, true);
}
void CutSceneManager::HideView() {
    // The flag pairs hiding with showing: a second call hides nothing more, and TearDown() shows
    // again only what was hidden here.
    if (std::exchange(m_hidesView, true)) return;
    GameCameraController::HideController(true);
    FieldRoot::ShowGround(false);
}

bool CutSceneManager::LoadSceneOf(Cutscene& cutscene) {
    if (cutscene.scene->empty()) {
        cutscene.object().setPosition({0, -4000, 0});
        return true;
    }
    // Comparing the root objects before and after loading tells which ones belong to the scene.
    // This needs loadScene to have added them by the time it returns. They are recorded before the
    // check for the tag, so TearDown() also removes them when that fails.
    const std::vector<SceneObject*> before = rootObjects();
    loadScene(cutscene.scene.value, SceneMode::Beside);
    for (SceneObject* const root : rootObjects()) {
        if (std::ranges::find(before, root) == before.end()) Instance().m_scene.emplace_back(root);
    }
    const auto places = findTagged("CutScene");
    if (places.empty()) {
        QDebug::LogError("cutSceneRoot is null");
        return false;
    }
    cutscene.object().setParent(places.front());
    Instance().m_isMovie = true;
    return true;
}

bool CutSceneManager::PlayCutScene(Cutscene* cutscene, bool fadeEnd) {
    CutSceneManager& manager = Instance();
    manager.m_current = cutscene;
    manager.m_isOn = cutscene;
    if (!cutscene) {
        // Even without a cutscene the full exit runs, so the stored onExit is called.
        ExitCutScene(false);
        return false;
    }
    cutscene->play({manager, [fadeEnd] { ExitCutScene(fadeEnd); }});
    GUI_ModelViewManager::ShowAll(false);
    GUIScene* const scene = GUIScene::Instance();
    // The flag is set only if there is a GUIScene to hide windows in, and the group is hidden once
    // until TearDown() shows it.
    if (scene && !std::exchange(manager.m_hidesWindows, true)) scene->HideUIGroup(kHiddenWindows);
    Raise(CUTSCENE_STATE_CHANGE{true});
    return true;
}

void CutSceneManager::Request_Play_LargeScale_CutScene(std::string_view file, bool showLoading, bool gotoPrevStage,
                                                       Callable<void()> onExit) {
    if (showLoading) SceneChangeManager::PlayScreenChange(SceneChangeManager::ChangeMode::Loding);
    GameFlow::GoTo(StageType::StageCutScene, std::string(file));
    // No cutscene exists yet, so this only ends the old one and stores the name and callbacks.
    // PlayCutScene() can set the cutscene later without replacing them. Going back comes after the
    // caller's onExit.
    Instance().Replace(nullptr, file, {.onExit = [onExit, gotoPrevStage] {
                           onExit();
                           if (gotoPrevStage) GameFlow::GoBack();
                       }});
}

void CutSceneManager::StopCutScene() {
    CutSceneManager& manager = Instance();
    // Fetched before onStop runs, so that a cutscene started by onStop isn't stopped in place of
    // this one. onStop may also destroy this one, hence the isAlive() below.
    Cutscene* const cutscene = CurCutScene();
    if (manager.m_current && manager.m_current->isPlaying()) std::exchange(manager.m_calls.onStop, {})();
    if (cutscene && isAlive(*cutscene)) cutscene->stop();
}

void CutSceneManager::ExitCutScene(bool fadeEnd) {
    CutSceneManager& manager = Instance();
    // Lets Replace() finish this ending if another cutscene starts meanwhile, and keeps update()
    // from ending it a second time.
    manager.m_isEnding = true;
    manager.m_name.clear();
    Raise(CUTSCENE_STATE_CHANGE{false});  // listeners may start the next cutscene at once
    if (!fadeEnd) return manager.EndProcess();
    // If the next cutscene waits for its fade, that fade also ends this one.
    if (!manager.m_begin) manager.m_end = manager.run(manager.EndBehindFade());
}
Routine CutSceneManager::EndBehindFade() {
    co_await SceneChangeManager::Covered([this] { return !m_isEnding; });
    // An ExitCutScene(false) during the fade may have ended it already.
    if (m_isEnding) EndProcess();
}

void CutSceneManager::EndProcess() {
    m_isEnding = m_isOn = false;
    TearDown();
    GraphicSetting::RefreshStageSetting();
    // Comes last, when the old cutscene is gone and the view is back, so onExit can start another
    // one.
    std::exchange(m_calls, {}).onExit();
}
void CutSceneManager::TearDown() {
    if (m_current) {
        // The director is reached through the cutscene, so it has to go first.
        if (SceneObject* const director = m_current->director) destroy(*director);
        destroyNow(m_current->object());
    }
    for (const Ref<SceneObject>& root : std::exchange(m_scene, {})) {
        // A root may already have been destroyed with its stage.
        if (root) destroy(*root);
    }
    if (std::exchange(m_hidesView, false)) {
        GameCameraController::HideController(false);
        FieldRoot::ShowGround(true);
    }
    GUIScene* const scene = GUIScene::Instance();
    if (std::exchange(m_hidesWindows, false) && scene) scene->ShowUIGroup(kHiddenWindows);
    GUI_ModelViewManager::ShowAll(true);
    if (scene) scene->CloseDisplay<GUI_StoryCutScene>();
    m_isMovie = false;
    m_camera.reset();
}
// Drops everything silently: the callbacks are thrown away before the teardown, so neither a
// waiting caller nor the current one gets its onExit.
void CutSceneManager::Clear() {
    if (!ValidInstance()) return;
    CutSceneManager& manager = Instance();
    manager.m_begin.stop();
    manager.m_end.stop();
    manager.m_onGivenUp = {};
    manager.m_isEnding = manager.m_isOn = false;
    manager.m_calls = {};
    manager.m_name.clear();
    manager.TearDown();
}

Cutscene* CutSceneManager::CurCutScene() {
    if (!ValidInstance()) return nullptr;
    // The ordinary cutscene comes before the tutorial, so StopCutScene() reaches a tutorial only
    // when nothing else runs.
    return Instance().m_current ? Instance().m_current.get() : Instance().m_tutorial.get();
}
bool CutSceneManager::IsRunning() {
    return CurCutScene() != nullptr;
}
bool GameFlow::IsInCutscene() {
    return CutSceneManager::IsRunning();
}
void GameFlow::StopCutscene() {
    CutSceneManager::StopCutScene();
}
// A tutorial alone gives false here, while IsRunning() gives true.
bool CutSceneManager::IsRunningAboveTutorial() {
    return ValidInstance() && Instance().m_current;
}
bool CutSceneManager::IsRunningWithName(std::string_view file) {
    if (file.empty() || !ValidInstance()) return false;
    const CutSceneManager& manager = Instance();
    // A name can outlast its cutscene, so it counts only while the cutscene exists.
    return (manager.m_current && manager.m_name == file) || (manager.m_tutorial && manager.m_tutorialName == file);
}
bool CutSceneManager::PLAY_MOVIE_CUTSCENE() {
    return ValidInstance() && Instance().m_isMovie;
}

void CutSceneManager::Initialize() {
    CutSceneManager& manager = Instance();
    // Made only while there is none, so repeated calls are harmless.
    if (!manager.m_directorGUI) manager.m_directorGUI = MakeObject(GamePath::eAssetType::DIRECTORGUI, "@DirectorGUI");
}
void CutSceneManager::ActiveDirectGUILetterBox(bool active) {
    const Ref<SceneObject> frame = Instance().m_directorGUI;
    if (SceneObject* const bars = frame ? frame->find("LetterBox") : nullptr) bars->setActive(active);
}
void CutSceneManager::update() {  // ends a cutscene that was destroyed with its stage
    // An ending that waits for its fade is left to EndBehindFade(). Otherwise the choice is as in
    // Replace(): the full exit with its event, or just EndProcess().
    if (m_isOn && !m_current && !m_isEnding) m_hidesWindows ? ExitCutScene(false) : EndProcess();
}
void CutSceneManager::onDisable() {
    if (m_directorGUI) destroy(*m_directorGUI);
}

struct CutSceneRunner final : Component {  // plays a scene's own cutscene when the scene starts
    Link<Cutscene> _cutScene{"_cutScene"};
    void start() override {
        // Played directly and not through CutSceneManager, so none of its hiding or callbacks
        // apply here.
        if (_cutScene) _cutScene->play();
    }
};
static const Named<CutSceneRunner> s_runner;

}  // namespace game
