// Tells what soldiers, vehicles or aircraft are good at when the player touches one of the three.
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
    Ref<SceneObject> m_effect;  // on the button that was touched last
};

}  // namespace game
