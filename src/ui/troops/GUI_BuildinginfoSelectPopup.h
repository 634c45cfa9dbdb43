// Shows a kind of unit that the player has, with its number and buttons to dismiss units or turn them into better ones.
//     Open<GUI_BuildinginfoSelectPopup>({.unit = ObjID(EnumCategory::Soldier, kind)});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"
#include "ui/troops/UnitsAtHome.h"

namespace game {

class GUI_BuildinginfoSelectPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID unit;
    };
    BoundGroup<UnitPanel> panel{""};
    Bound<Label> lblPossesionValue{"lblPossesionValue"}, lblKickButton{"btnKick/lblKickButton"};
    Bound<UIButtonEx> btnKick{"btnKick"}, btnAdvancement{"btnAdvancement"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void OnClickKick();
    void OnClickAdvance();

    PARAM m_param;
};

}  // namespace game
