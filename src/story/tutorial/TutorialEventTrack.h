// The track of a tutorial's cutscene on which the player is led, step by step. A step is a clip, and over when its
// routine ends. Meanwhile the playhead stands at its start; what it jumps over on other tracks plays.
//     struct Tutorial_WaitTimeClip final : Tutorial_EventClip {
//         Setting<float> waitTime{"waitTime", 0.1f};
//         Routine Run() override { co_await seconds(waitTime); }
//     };
//     static const Named<Tutorial_WaitTimeClip> s_waitTime;
// What a step holds or hides it keeps in locals, so that it lets go wherever the tutorial is cut off. What has to
// outlast it belongs to the track: Keep.
#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "core/jobs/Held.h"
#include "engine/Cutscene.h"

namespace game {
using namespace engine;

class GUI_TutorialCutscene;
class TutorialEventTrack;

struct AllUIHidden {  // by its cameras
    AllUIHidden();
    AllUIHidden(const AllUIHidden&) = delete;
    ~AllUIHidden();
};

class Tutorial_EventClip : public Clip {
public:
    Tutorial_EventClip() { length = 0.1f; }
    Setting<bool> TimeStop{"TimeStop"};  // in a battle, that stands still meanwhile
    Setting<int> eUIEvent{"eUIEvent"};   // in a battle, what its bars do first: 1 come, 2 go, 3 the battle begins
    virtual bool ClearBattleSkill() const { return true; }  // a skill that is being aimed is dropped first
    virtual Routine Run() = 0;
    static GUI_TutorialCutscene& window();  // opened, if it is not; it takes the touches
    static void CloseWindow();              // for this step: the next one begins with it again

protected:
    TutorialEventTrack& track() const;
};

class TutorialEventTrack final : public Track {
public:
    void onPlay() override;
    void onStopped() override;

    const Tutorial_EventClip* NextStep() const { return m_next; }
    void HideMainUI() { m_mainMenu.emplace({Hold::MainMenu}); }  // until it is shown, or the tutorial ends
    void ShowMainUI() { m_mainMenu.reset(); }
    void Keep(std::shared_ptr<void> held) { m_kept.push_back(std::move(held)); }  // until the tutorial ends
    std::vector<std::shared_ptr<void>> ofCamera;  // what its last move keeps until the next, or the tutorial's end

private:
    Routine RunSteps();

    RoutineHandle m_steps;
    Ref<Tutorial_EventClip> m_next;
    std::optional<Held> m_mainMenu;
    std::vector<std::shared_ptr<void>> m_kept;
};

}  // namespace game
