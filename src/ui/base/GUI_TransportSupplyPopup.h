// What the supply plane has brought, and how there would be more of it. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_TransportSupplyPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID buildingOID;  // of the air strip
    };
};

}  // namespace game
