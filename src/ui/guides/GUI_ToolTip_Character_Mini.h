// The small guide on the main screen. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ToolTip_Character_Mini : public WindowDisplay {
public:
    struct PARAM {
        int Category = -1;
        std::vector<ObjID> NecessaryConditions;
        Vec3 Scale{1, 1, 1};
        bool UseRate = true;  // it isn't shown every time
    };
};

}  // namespace game
