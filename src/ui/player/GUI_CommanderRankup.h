// The commander has reached a new rank. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CommanderRankup : public WindowDisplay {
public:
    struct PARAM {
        int prev = 0, curr = 0;
    };
};

}  // namespace game
