// Heals wounded heroes. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_HealPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID hero;
    };
};

}  // namespace game
