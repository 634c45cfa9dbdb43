// How a player does in the arena. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderArenaPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t userID = 0;
    };
};

}  // namespace game
