// Covers the screen at the end of a film, and uncovers it again.
//     Open<GUI_VideoFade>({.middleCB = [] { … }});
#pragma once
#include <functional>

#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_VideoFade final : public WindowDisplay {
public:
    struct PARAM {
        std::function<void()> middleCB = {};   // called once, when the screen is covered or this display closes
        std::function<bool()> confirmCB = {};  // whether it may be uncovered
        double LoopDurationMax = 0;            // seconds to wait for confirmCB
        std::function<void()> endCB = {};
    };
    Bound<Animator> m_animator{"_Animator"};

    static bool IsCheckOpenVideoFade();

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    Routine Cover();
    Routine Uncover();

    PARAM m_param;
    RoutineHandle m_covering, m_uncovering;
};

}  // namespace game
