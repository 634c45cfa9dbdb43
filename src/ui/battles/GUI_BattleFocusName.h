// Names whoever the camera shows before a battle.
//     co_await GUI_BattleFocusName::Tell(name);  // until the name has been shown
#pragma once
#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_BattleFocusName final : public WindowDisplay {
public:
    struct PARAM {
        std::string FocusName;
    };
    Bound<Animator> aniFocusName{"aniFocusName"};
    Bound<Label> lblFocusName{"aniFocusName/lblFocusName"};

    static Routine Tell(std::string name);

protected:
    void OnBuilt() override;

private:
    void ShowName() { lblFocusName->text = m_param.FocusName; }

    PARAM m_param;
};

}  // namespace game
