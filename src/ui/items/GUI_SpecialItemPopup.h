// A card with good wishes that came with an item. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SpecialItemPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t KIND = 0;
    };
};

}  // namespace game
