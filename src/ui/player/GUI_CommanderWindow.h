// The player's commander: what he wears, what he has learned. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CommanderWindow : public WindowDisplay {
public:
    struct PARAM {
        bool showEquipment = false;  // at first
        ObjID upgrade = {};          // a piece of it, to be raised
    };
};

}  // namespace game
