// Blinkers: objects, brightness or colours that change between on and off by themselves.
#pragma once
#include "engine/Widgets.h"

namespace game {

class ToggleSignalBase : public Component {
public:
    static inline Ref<ToggleSignalBase> current;  // whose callbacks run now
    Event<void()> onTurnOn, onTurnOff, onFinished;
    Setting<bool> m_ignoreTimeScale{"m_ignoreTimeScale", true};
    Setting<float> m_onDelay{"m_onDelay", 1}, m_offDelay{"m_offDelay", 1};  // seconds that each lasts
    Setting<bool> m_startAtOn{"m_startAtOn", true};
    Setting<int> m_changeCount{"m_changeCount", 0};  // it ends after so many; 0: never

    void SetApplyAsTurnOn(bool on);
    void Reload();             // from the start, in the next frame
    void ForceResetAsStart();  // and looks so at once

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
    Links<SceneObject> m_onObjects{"m_onObjects"}, m_offObjects{"m_offObjects"};  // shown while on, while off

protected:
    void OnTurn(bool on) override;
};

// The off-objects have each value while the others have the other.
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
