// Blinkers: objects, brightness or colours that change between on and off by themselves.
#pragma once
#include "engine/Widgets.h"

namespace game {

class ToggleSignalBase : public Component {
public:
    static inline Ref<ToggleSignalBase> current;  // the signal whose callbacks are running
    Event<void()> onTurnOn, onTurnOff, onFinished;
    Setting<bool> m_ignoreTimeScale{"m_ignoreTimeScale", true};
    Setting<float> m_onDelay{"m_onDelay", 1}, m_offDelay{"m_offDelay", 1};  // how many seconds each state lasts
    Setting<bool> m_startAtOn{"m_startAtOn", true};
    Setting<int> m_changeCount{"m_changeCount", 0};  // ends after so many changes; 0: never

    void SetApplyAsTurnOn(bool on);
    void Reload();             // starts again in the next frame
    void ForceResetAsStart();  // the same, but shows the first state at once

    void onEnable() override { Reload(); }
    void start() override { Step(); }
    void update() override { Step(); }

protected:
    virtual void OnTurn(bool /*on*/) {}
    virtual void OnFinished() {}

private:
    void Step();
    bool m_curOn = true, m_started = false;
    int m_count = 0;
    double m_impactTime = 0;
};

class ToggleSignalActive final : public ToggleSignalBase {
public:
    Links<SceneObject> m_onObjects{"m_onObjects"}, m_offObjects{"m_offObjects"};  // shown while on; shown while off

protected:
    void OnTurn(bool on) override;
};

// Off-objects take m_offFactor while the signal is on, and m_onFactor while it is off.
class ToggleSignalAlpha final : public ToggleSignalBase {
public:
    Setting<float> m_onFactor{"m_onFactor", 1}, m_offFactor{"m_offFactor", 0};
    Links<UIRect> m_onObjects{"m_onObjects"}, m_offObjects{"m_offObjects"};

protected:
    void OnTurn(bool on) override;
};
class ToggleSignalColor final : public ToggleSignalBase {
public:
    Setting<Color> m_onFactor{"m_onFactor"}, m_offFactor{"m_offFactor", {0.5f, 0.5f, 0.5f, 1}};
    Links<Widget> m_onObjects{"m_onObjects"}, m_offObjects{"m_offObjects"};

protected:
    void OnTurn(bool on) override;
};

}  // namespace game
