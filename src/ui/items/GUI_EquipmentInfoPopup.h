// Tells all about one or several pieces of equipment. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EquipmentInfoPopup : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ObjID> ItemIDs;
        std::int64_t Level = 0;
        std::int64_t AwakenLv = 0;
    };
};

}  // namespace game
