// What can be done with pieces of the commander's equipment. So far only what their openers hand to them.
#pragma once
#include "ui/system/PopupDisplay.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_EquipFilterPopup : public PopupDisplay {  // which pieces are taken when many are
public:
    struct PARAM {
        Callable<void(bool isReset)> onClosed;  // all are taken again
    };
};
class GUI_EquipmentEffectPopup : public PopupDisplay {  // what a set is worth
public:
    struct PARAM {
        std::int64_t set = 0;
    };
};
class GUI_EquipmentLaboratoryWindow : public WindowDisplay {  // where new ones are made
public:
    struct PARAM {
        std::int64_t set = 0, place = 0;  // what he lacks
    };
};

}  // namespace game
