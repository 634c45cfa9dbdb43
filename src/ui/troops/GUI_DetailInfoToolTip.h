// Tells which units a unit's attacks are good against, how far they reach, and how the unit is armoured.
//     Open<GUI_DetailInfoToolTip>({.unit = ObjID(EnumCategory::Aircraft, kind)});
#pragma once
#include "engine/Widgets.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_DetailInfoToolTip final : public WindowDisplay {
public:
    struct PARAM {
        ObjID unit;
    };
    struct Weapon {
        Bound<Label> lbl_title{"lbl_title"}, lbl_contents{"lbl_contents"};
    };
    struct Layout {
        BoundGroups<Weapon> weapons{"weapon", 2};
        Bound<Label> lbl_type{"lbl_type"};
    };
    BoundGroup<Layout> obj_type1{"obj_type1"}, obj_type2{"obj_type2"};  // for aircraft, and for all others

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

}  // namespace game
