// Tells new players, while they move the camera, how the main screen's bars come back.
#pragma once
#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_TouchGuidMessage final : public WindowDisplay {
public:
    struct PARAM {
        double PlayTime = 0;  // seconds
        std::string Title;    // a text key
    };
    Bound<Label> m_lbl_Title{"lbl_Title"};
    Bound<Animator> m_animation{"animation"};

    static void OpenTuchMessage();  // nothing for players who have come further
    static void CloseTuchMessage();
    static void HideMessage();  // until ShowMessage; its time runs on
    static void ShowMessage();
    void CloseUI();

protected:
    void OnRefreshed(const Param& param, bool opening) override;

private:
    Routine CheckPlayTime(double idleSeconds);
    Routine PlayClosing();

    double m_closeSeconds = 0;
    RoutineHandle m_playTime, m_closing;
};

}  // namespace game
