// Plays the cutscenes. One plays at a time, and a further one ends it; only that of a tutorial goes on below others.
//     CutSceneManager::Request_Play_CutScene("cutscene_harbor", {.onExit = [] { … }});
// A cutscene that is stopped calls onStop and then onExit, one that plays to its end, or goes with its stage, only
// onExit. Whatever takes the whole view uses the forms with a cover: they hide world and windows meanwhile.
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
    engine::Callable<void()> onBegin = {};  // it is there, and about to play
    engine::Callable<void()> onExit = {};
    engine::Callable<void()> onStop = {};
};

class CutSceneManager final : public TMonoSingleton<CutSceneManager> {
public:
    static constexpr std::string_view EMPTY_CUTSCENE = "scene_cutscene";  // where large ones play

    // Above what is there. Null: there is no such cutscene, and nothing is called.
    static engine::Cutscene* Request_Play_CutScene(std::string_view file, CutsceneCalls calls = {});
    static engine::Cutscene* PlayTutorial(std::string_view file, engine::Callable<void()> onExit);
    // In place of all that is there. Without such a cutscene onExit follows at once.
    enum class Cover { UntilItPlays, UntilItIsOver, None };
    static void Request_Play_Addtive_CutScene(std::string_view file, CutsceneCalls calls = {},
                                              Cover cover = Cover::UntilItPlays);
    static engine::Cutscene* Play_CutScene(std::string_view file, engine::Callable<void()> onExit, bool fadeEnd);
    static void Request_Play_LargeScale_CutScene(std::string_view file, bool showLoading, bool gotoPrevStage,
                                                 engine::Callable<void()> onExit = {});  // as a stage of its own

    static void StopCutScene();
    static void ExitCutScene(bool fadeEnd);
    static void Clear();  // without telling anybody
    static bool IsRunning();
    static bool IsRunningAboveTutorial();
    static bool IsRunningWithName(std::string_view file);
    static engine::Cutscene* CurCutScene();
    static bool PLAY_MOVIE_CUTSCENE();  // it has the view to itself

    // For the stage of large ones.
    static engine::Cutscene* Make(std::string_view file);
    static bool LoadSceneOf(engine::Cutscene& cutscene);  // and puts it there; false: it has no place
    static bool PlayCutScene(engine::Cutscene* cutscene, bool fadeEnd);

    static void Initialize();  // the frame around cutscenes
    static void ActiveDirectGUILetterBox(bool active);

    static inline engine::Ref<engine::SceneObject> CAMERA_OBJECT;  // of the one that plays, if it brings its own
    static inline bool bWillCutscene = false;  // a draw has been asked for, and its cutscene is still to come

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
    std::string m_name;
    CutsceneCalls m_calls;
    engine::RoutineHandle m_begin, m_end;  // behind a fade
    engine::Callable<void()> m_onGivenUp;  // of the one that waits for its fade
    std::optional<Held> m_camera;
    std::vector<engine::Ref<engine::SceneObject>> m_scene;  // that it has loaded
    engine::Ref<engine::SceneObject> m_directorGUI;
    bool m_isOn = false;  // one has begun, and not yet ended
    bool m_isMovie = false, m_hidesView = false, m_hidesWindows = false, m_isEnding = false;
};

}  // namespace game
