// One live event with its missions and rewards. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EventPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID eventID;
    };
};

}  // namespace game
