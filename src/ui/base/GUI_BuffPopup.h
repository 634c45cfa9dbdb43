// The items that make the player's life easier for some time, by group. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BuffPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t SelectGroup = 0;
    };
};

}  // namespace game
