// The units that live in a building. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_BuildinginfoWindow22 : public WindowDisplay {
public:
    struct PARAM {
        eBuildingKind buildingKind{};
        std::int64_t targetUnitKind = 0;
        bool isOpened = false;  // with the popup of that unit
    };
};

}  // namespace game
