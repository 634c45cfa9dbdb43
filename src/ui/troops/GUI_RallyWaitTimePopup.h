// Asks how long a rally waits for others, and whether it then leaves by itself. Begins with the player's last choice.
//     Open<GUI_RallyWaitTimePopup>({[this](EnumRallyWaitTimeType wait, bool startsItself) { … }});
#pragma once
#include <functional>

#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_RallyWaitTimePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::function<void(EnumRallyWaitTimeType wait, bool startsItself)> chosen;  // called only by the OK button
    };
    static constexpr int kTimes = 4;
    struct Time {
        Bound<UIButtonEx> button{""};
        Bound<Label> label{"label"};
        Bound<SceneObject> select{"select"};
    };
    BoundGroups<Time> m_listButtons{"m_listButtons", kTimes};
    Bound<Toggle> toggleRallyAutoStart{"toggleRallyAutoStart"};
    Bound<UIButtonEx> btnHelp{"btnHelp"}, btnOK{"btnOK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowTimes();
    void OnClickTime(int time);
    void OnClickHelp();
    void OnClickOK();

    PARAM m_param;
    int m_selected = 0;
};

}  // namespace game
