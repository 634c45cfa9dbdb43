// How the player's base and marches look to others. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CustomizingWindow : public WindowDisplay {
public:
    struct PARAM {
        EnumCustomizingType CustomizingType{};  // the tab
        std::int64_t KIND = 0;                  // that is selected there
    };
};

}  // namespace game
