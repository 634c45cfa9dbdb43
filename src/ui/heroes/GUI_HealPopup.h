// Heals wounded heroes. So far only what its openers hand to it.
#pragma once
#include <functional>

#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_HealPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID hero = {};                         // shown at first
        std::function<void()> pushWayBack = {};  // to the window below it, when the player leaves both for another
    };
};

}  // namespace game
