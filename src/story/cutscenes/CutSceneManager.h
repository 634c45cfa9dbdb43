// Plays cutscenes, one at a time: a new one ends the one before. Only a tutorial's cutscene goes on beneath others.
//     CutSceneManager::Request_Play_CutScene("cutscene_harbor", {.onExit = [] { … }});
// A cutscene that is stopped calls onStop and then onExit. One that plays to its end, or is destroyed with its stage,
// calls only onExit. Cutscenes that need the whole view are played with a Cover, which hides the world and the windows
// meanwhile.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/TMonoSingleton.h"
#include "core/jobs/Held.h"
#include "engine/Callable.h"
#include "events/GameEvent.h"

namespace engine {
class Cutscene;
}

namespace game {

struct CutsceneCalls {
    engine::Callable<void()> onBegin = {};  // the cutscene is loaded and about to play
    engine::Callable<void()> onExit = {};
    engine::Callable<void()> onStop = {};
};

class CutSceneManager final : public TMonoSingleton<CutSceneManager> {
public:
    static constexpr std::string_view EMPTY_CUTSCENE = "scene_cutscene";  // the scene that large cutscenes play in

    // Plays the cutscene on top of what the player sees. Null: there is no such cutscene, and nothing is called.
    static engine::Cutscene* Request_Play_CutScene(std::string_view file, CutsceneCalls calls = {});
    static engine::Cutscene* PlayTutorial(std::string_view file, engine::Callable<void()> onExit);
    // Plays the cutscene in place of everything else. If there is no such cutscene, only onExit is called.
    enum class Cover { UntilItPlays, UntilItIsOver, None };
    static void Request_Play_Addtive_CutScene(std::string_view file, CutsceneCalls calls = {},
                                              Cover cover = Cover::UntilItPlays);
    static engine::Cutscene* Play_CutScene(std::string_view file, engine::Callable<void()> onExit, bool fadeEnd);
    // Plays the cutscene in a stage of its own.
    static void Request_Play_LargeScale_CutScene(std::string_view file, bool showLoading, bool gotoPrevStage,
                                                 engine::Callable<void()> onExit = {});

    static void StopCutScene();
    static void ExitCutScene(bool fadeEnd);
    static void Clear();  // ends all but a tutorial's cutscene, without calling onStop or onExit
    static bool IsRunning();
    static bool IsRunningAboveTutorial();
    static bool IsRunningWithName(std::string_view file);  // also as the tutorial's own
    static engine::Cutscene* CurCutScene();
    static bool PLAY_MOVIE_CUTSCENE();  // the cutscene fills the whole view

    // For StageCutScene, in which large cutscenes play.
    static engine::Cutscene* Make(std::string_view file);
    // Also moves the cutscene into its scene. False: the scene has no place for it.
    static bool LoadSceneOf(engine::Cutscene& cutscene);
    static bool PlayCutScene(engine::Cutscene* cutscene, bool fadeEnd);

    static void Initialize();  // creates the frame around cutscenes
    static void ActiveDirectGUILetterBox(bool active);

    static inline engine::Ref<engine::SceneObject> CAMERA_OBJECT;  // the current cutscene's own camera, if it has one
    static inline bool bWillCutscene = false;  // a draw was requested whose cutscene is still to come

    void update() override;
    void onDisable() override;

private:
    void Replace(engine::Cutscene* cutscene, std::string_view file, CutsceneCalls calls);
    void HideView();
    void Begin(const std::string& file, const CutsceneCalls& calls, Cover cover);
    engine::Routine BeginBehindFade(std::string file, CutsceneCalls calls, Cover cover);
    void EndProcess();
    void TearDown();
    engine::Routine EndBehindFade();

    engine::Ref<engine::Cutscene> m_current, m_tutorial;
    std::string m_name, m_tutorialName;
    CutsceneCalls m_calls;
    engine::RoutineHandle m_begin, m_end;  // begin or end a cutscene behind a fade
    engine::Callable<void()> m_onGivenUp;  // onExit of the cutscene that waits for its fade
    std::optional<Held> m_camera;
    std::vector<engine::Ref<engine::SceneObject>> m_scene;  // roots of the scene loaded for the cutscene
    engine::Ref<engine::SceneObject> m_directorGUI;
    bool m_isOn = false;  // a cutscene has begun and not ended yet
    bool m_isMovie = false, m_hidesView = false, m_hidesWindows = false, m_isEnding = false;
};

}  // namespace game
