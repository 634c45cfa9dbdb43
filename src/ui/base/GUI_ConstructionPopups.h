// What the player is told when he can't begin another building now. So far only what their openers hand to them.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_ConstructionStatusPopup : public PopupDisplay {  // all his builders are at work
public:
    struct PARAM {};
};
class GUI_ConstructionOverTimePopup : public PopupDisplay {  // the hired one leaves before it would be finished
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;  // gold keeps him: GUI_BuildingUpgradeWindow::SendUpgradeBuilding
    };
};
class GUI_ConstructionSlotPopup : public PopupDisplay {  // he could hire one
public:
    struct PARAM {
        std::int32_t buildingPosition = 0;
        Ref<GUIDisplay> parent;  // to which he comes back
    };
};

}  // namespace game
