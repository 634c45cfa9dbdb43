// Tells new players who move the camera how to bring the main screen's bars back.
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

    static void OpenTuchMessage();  // does nothing for more advanced players
    static void CloseTuchMessage();
    static void HideMessage();  // until ShowMessage is called; the message's time runs on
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
