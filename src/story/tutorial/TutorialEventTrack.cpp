/*
 * Leads the player through a tutorial by running the step clips below the track one after another.
 * Playing the track switches off the cutscene's camera, opens the tutorial's window and starts one
 * routine, which sorts the steps by start, pauses the cutscene at each and awaits that step's own
 * routine. Steps share the track's holds: some last for one step, others until the track stops,
 * when they are released together.
 */
#include "story/tutorial/TutorialEventTrack.h"

#include "core/GameFlow.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/battles/GUI_BattleTopMenu.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleSkillManager.h"

namespace game {

AllUIHidden::AllUIHidden() {
    GUIScene::Instance()->Workspace()->EnableAllUICamera(false);
}
AllUIHidden::~AllUIHidden() {
    if (GUIScene* const scene = GUIScene::Instance()) scene->Workspace()->EnableAllUICamera(true);
}

TutorialEventTrack& Tutorial_EventClip::track() const {
    return *object().getAbove<TutorialEventTrack>();
}
GUI_TutorialCutscene& Tutorial_EventClip::window() {
    GUIScene& scene = *GUIScene::Instance();
    auto* const window = scene.GetDisplay<GUI_TutorialCutscene>();
    return window && window->IsOpened() ? *window : *scene.OpenDisplay<GUI_TutorialCutscene>();
}
void Tutorial_EventClip::CloseWindow() {
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_TutorialCutscene>();
}

bool Tutorial_EventClip::IsBattleOver() {
    const EnumCombatState state = BattleManager::CombatState();
    return !GameFlow::IsAt(StageType::StageBattle) || state == EnumCombatState::GameOver ||
           state == EnumCombatState::Done;
}

// Polls in two stages. For ten seconds of real time the window stays open and the step's hold
// lasts. If the condition still fails then, both are given up and the wait goes on without a
// limit, so the step itself doesn't end before its condition is met.
Routine Tutorial_EventClip::WaitFor(std::function<bool()> isThere) const {
    constexpr double kPatience = 10;  // seconds
    const double end = frame().realTime + kPatience;
    co_await until([&] { return isThere() || frame().realTime > end; });
    if (isThere()) co_return;
    CloseWindow();
    track().ofStep.reset();
    co_await until(isThere);
}

void TutorialEventTrack::onPlay() {
    Camera* const camera = object().getAbove<Cutscene>()->camera();
    if (camera) camera->setEnabled(false);  // the player sees the game itself
    Tutorial_EventClip::window();
    m_steps = run(RunSteps());
}
// The routine is stopped first, so that the running step lets go of its local holds and can't add
// to the lists that are emptied below.
void TutorialEventTrack::onStopped() {
    m_steps.stop();
    m_mainMenu.reset();
    ofStep.reset();
    m_kept.clear();
    ofCamera.clear();
    Tutorial_EventClip::CloseWindow();
}

static void TellBars(int event) {
    if (event == 1) BattleBar::FadeInAll();
    if (event == 2) BattleBar::FadeOutAll();
    if (event == 3) GUI_BattleTopMenu::ShowStart();
}
Routine TutorialEventTrack::RunSteps() {
    Cutscene& cutscene = *object().getAbove<Cutscene>();
    co_await nextFrame();  // lets whoever started the cutscene finish that first
    std::vector<Tutorial_EventClip*> steps = object().getAll<Tutorial_EventClip>();
    // Steps with the same start keep the order in which they were found.
    std::ranges::stable_sort(steps, {}, [](const auto* step) { return step->start.value; });
    for (std::size_t i = 0; i < steps.size(); ++i) {
        // Set before the step runs, so that the step can ask what follows it. It is null during
        // the last step.
        m_next = i + 1 < steps.size() ? steps[i + 1] : nullptr;
        cutscene.setTime(steps[i]->start);
        cutscene.pause();
        // The previous step's hold ends here, even if this step takes the same one again. If step
        // 1 has TimeStop and step 2 hasn't, the battle moves on as step 2 begins.
        ofStep.reset();
        if (GameFlow::IsAt(StageType::StageBattle)) {
            if (steps[i]->TimeStop) ofStep.emplace({Hold::Battle});
            TellBars(steps[i]->eUIEvent);
            if (steps[i]->ClearBattleSkill()) BattleSkillManager::ClearSkillController();
        }
        try {
            Tutorial_EventClip::window();
            co_await steps[i]->Run();
        } catch (const std::exception& failure) {  // a failed step mustn't hold up the player
            logFailure("a step of a tutorial, " + steps[i]->describe(), &failure);
        }
    }
    cutscene.stop();
}

static const Named<TutorialEventTrack> s_named;

}  // namespace game
