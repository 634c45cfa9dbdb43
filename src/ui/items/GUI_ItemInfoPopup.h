// Tells what an item is and how many the player has got. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ItemInfoPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID objID;  // with the amount
    };
};

}  // namespace game
