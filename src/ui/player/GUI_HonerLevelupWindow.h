// A new VIP level, and what it brings. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_HonerLevelupWindow : public WindowDisplay {
public:
    struct PARAM {
        int prevLV = 0, curLV = 0;
    };
};

}  // namespace game
