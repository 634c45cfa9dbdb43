// What soldiers, vehicles and aircraft are good at: a touch on one of the three tells.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_UnitInfoPopup final : public PopupDisplay {
public:
    Bound<UIButtonEx> btn_Soldier{"btn_Soldier"}, btn_Vehicle{"btn_Vehicle"}, btn_Aircraft{"btn_Aircraft"};
    Bound<Label> lbl_Desc{"lbl_Desc"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickUnits(EnumCategory units);
    Ref<SceneObject> m_effect;  // at who was touched last
};

}  // namespace game
