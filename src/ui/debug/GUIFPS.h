// Shows the frame rate and the sizes of the screen in a label that the layout names. FPSCounter::SetEnable(true) makes
// one for the developers' menu.
#pragma once
#include "engine/Widgets.h"

namespace game {

class GUIFPS final : public Component {
public:
    Link<Label> m_FPSText{"m_FPSText"};
    Setting<bool> m_showFPS{"m_showFPS"};

    const std::string& GetFPSString() const { return m_text; }
    static double GetFPS() { return s_fps; }  // of the component that measured last
    static int GetLastFPS() { return static_cast<int>(s_fps); }
    void ResetFPS();

    void start() override { ResetFPS(); }
    void update() override;
    void lateUpdate() override;

private:
    static inline double s_fps = 0;
    bool m_onFPS = false;
    int m_frames = 0;
    double m_seconds = 0;  // in real time: a paused game is drawn, too
    std::string m_text;
};

class FPSCounter {
public:
    static void SetEnable(bool enable);
    static inline Ref<GUIFPS> counter;
};

}  // namespace game
