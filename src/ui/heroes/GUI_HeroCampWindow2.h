// The player's heroes. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_HeroCampWindow2 : public WindowDisplay {
public:
    struct PARAM {
        bool cameraFocusAtBuildingOnClose = true;  // else the view stays
    };
};

}  // namespace game
