// Searches monsters and resources on the field map. So far only what its openers hand to it.
#pragma once
#include "core/Enums.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SearchPopup : public PopupDisplay {
public:
    struct PARAM {
        EnumMissionCategory mission{};  // for which he searches: its monsters are shown at first
    };
};

}  // namespace game
