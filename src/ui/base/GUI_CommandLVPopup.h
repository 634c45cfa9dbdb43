// The headquarters has reached a new level. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommandLVPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t buildingLV = 0;
    };
};

}  // namespace game
