// Asks the player to rate the game. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_WriteinfoPopup : public PopupDisplay {
public:
    struct PARAM {
        int step = 0;  // which of his first successes it follows
    };
};

}  // namespace game
