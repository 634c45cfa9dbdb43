// The commander has reached a new level. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CommanderLevelup : public WindowDisplay {
public:
    struct PARAM {
        std::int64_t newLevel = 0, prevLevel = 0;
    };
};

}  // namespace game
