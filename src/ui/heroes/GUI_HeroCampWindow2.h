// The player's heroes. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_HeroCampWindow2 : public WindowDisplay {
public:
    struct PARAM {
        bool cameraFocusAtBuildingOnClose = true;  // else the view stays
        ObjID hero = {};                           // shown at first, with his squad
    };
    bool LOCK_UI_REFRESH = false;    // it shows something that nothing may disturb
    bool GRADEUP_DIRECT_ON = false;  // a hero rises in grade
};

}  // namespace game
