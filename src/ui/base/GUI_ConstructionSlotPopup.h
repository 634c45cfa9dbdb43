// Where the player hires another builder. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ConstructionSlotPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
        Ref<GUIDisplay> parent;  // to which he comes back
    };
};

}  // namespace game
