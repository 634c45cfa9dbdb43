// Where a factory makes units. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_UnitProductWindow : public WindowDisplay {
public:
    struct PARAM {
        eBuildingKind buildingKind{};
        std::int64_t selectItemKind = 0;     // the unit that is shown at first
        bool openAccelerationPopup = false;  // for what is being made
    };
};

}  // namespace game
