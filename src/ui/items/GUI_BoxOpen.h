// A box of the player's opens, and shows what was in it. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BoxOpen : public PopupDisplay {
public:
    struct PARAM {
        ObjID package;
        std::vector<ObjID> rewards, luckyRewards;
    };
};

}  // namespace game
