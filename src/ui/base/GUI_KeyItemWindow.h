// Where a building makes items. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_KeyItemWindow : public WindowDisplay {
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
    };
};

}  // namespace game
