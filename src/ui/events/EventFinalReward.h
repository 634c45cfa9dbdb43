// The box above an event's missions, with a reward for completing all of them.
#pragma once
#include "engine/Animator.h"
#include "model/events/LiveEvent.h"
#include "ui/controls/Controls.h"

namespace game {

class EventFinalReward final : public Component, WindowPart {
public:
    enum class Tap { Explains, Takes };  // what a tap does once the reward waits; until then a tap explains it

    Bound<Label> m_lblFinalReward{"m_lblFinalReward"}, m_lblFinalRewardCount{"m_lblFinalRewardCount"};
    Bound<ProgressBar> m_prgFinalReward{"m_prgFinalReward"};
    Bound<Button> m_btnFinalReward{"m_btnFinalReward"}, m_btnFinalRewardObtain{"m_btnFinalRewardObtain"};
    Bound<Label> m_lblFinalRewardBtn{"m_btnFinalRewardObtain/m_lblFinalRewardBtn"};
    Bound<Sprite> m_sprFinalReward{"m_btnFinalReward/m_sprFinalReward"};
    Bound<Sprite> m_sprFinalRewardBack{"m_btnFinalReward/m_sprFinalRewardBack"};
    Bound<Animator> m_aniFinalReward{"m_aniFinalReward"};
    Bound<SceneObject> m_goComplete{"m_goComplete"};

    void Bind(GUIDisplay& window, Tap tap);
    void Show(const LiveEvent& event, bool isChosen);  // hidden if the event has no final reward

private:
    bool Waits() const;
    void Take();
    Routine Open();

    Ref<GUIDisplay> m_window;
    Tap m_tap{};
    LiveEvent m_event;
    std::int64_t m_done = 0;
    RoutineHandle m_opening;
};

}  // namespace game
