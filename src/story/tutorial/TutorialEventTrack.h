// A track of a tutorial's cutscene, which leads the player through the tutorial step by step. A step is a clip that
// lasts until its routine ends. Meanwhile the playhead stands at the step's start. Clips of other tracks between two
// steps still play.
//     struct Tutorial_WaitTimeClip final : Tutorial_EventClip {
//         Setting<float> waitTime{"waitTime", 0.1f};
//         Routine Run() override { co_await seconds(waitTime); }
//     };
//     static const Named<Tutorial_WaitTimeClip> s_waitTime;
// A step keeps what it holds or hides in local variables, so that it is released wherever the tutorial is cut off. What
// must outlast the step is given to the track with Keep.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "core/jobs/Held.h"
#include "engine/Cutscene.h"

namespace game {
using namespace engine;

class GUI_TutorialCutscene;
class TutorialEventTrack;

struct AllUIHidden {  // hides all windows by switching off their cameras
    AllUIHidden();
    AllUIHidden(const AllUIHidden&) = delete;
    ~AllUIHidden();
};

class Tutorial_EventClip : public Clip {
public:
    Tutorial_EventClip() { length = 0.1f; }
    Setting<bool> TimeStop{"TimeStop"};  // a battle stands still during the step
    Setting<int> eUIEvent{"eUIEvent"};   // in a battle, first: 1 shows its bars, 2 hides them, 3 shows that it begins
    virtual bool ClearBattleSkill() const { return true; }  // a skill that is being aimed is dropped first
    virtual Routine Run() = 0;
    static GUI_TutorialCutscene& window();  // opens it if necessary; the window takes all touches
    static void CloseWindow();              // during this step; the next step opens it again
    // The battle's result lies below the tutorial's window, so steps in a battle end with the battle.
    static bool IsBattleOver();

protected:
    TutorialEventTrack& track() const;
    // Waits for what the step is about, such as a button. It may stay away, if the server has refused it or the player
    // has had it before. After a while the player then gets the touches back, and can go on by himself.
    Routine WaitFor(std::function<bool()> isThere) const;
};

class TutorialEventTrack final : public Track {
public:
    void onPlay() override;
    void onStopped() override;

    const Tutorial_EventClip* NextStep() const { return m_next; }
    void HideMainUI() { m_mainMenu.emplace({Hold::MainMenu}); }  // until ShowMainUI or the tutorial's end
    void ShowMainUI() { m_mainMenu.reset(); }
    void Keep(std::shared_ptr<void> held) { m_kept.push_back(std::move(held)); }  // until the tutorial ends
    std::optional<Held> ofStep;  // until the step ends, or waits for too long
    // What the last camera move holds until the next one, or the tutorial's end.
    std::vector<std::shared_ptr<void>> ofCamera;

private:
    Routine RunSteps();

    RoutineHandle m_steps;
    Ref<Tutorial_EventClip> m_next;
    std::optional<Held> m_mainMenu;
    std::vector<std::shared_ptr<void>> m_kept;
};

}  // namespace game
