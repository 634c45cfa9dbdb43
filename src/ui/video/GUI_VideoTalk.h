// Shows the texts of a film, at the times that CLIENT_VIDEO_TEXT lists.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_VideoTalk final : public WindowDisplay {
public:
    struct PARAM {
        std::string m_Name;  // of the film
    };
    Bound<SceneObject> m_go_LabelRoot{"m_go_LabelRoot"};
    Bound<Label> m_lbl_Text{"m_go_LabelRoot/m_lbl_Text"};

protected:
    void OnBuilt() override { TakeParam(m_param); }
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    PARAM m_param;
    std::size_t m_next = 0;
    double m_hidesAt = 0;  // in the film's time; 0: no text is shown
};

}  // namespace game
