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
    // The unit that the window of each factory begins with when it opens next; 0: as he left it.
    static inline std::int64_t reserveSelectKINDSoldier = 0;
    static inline std::int64_t reserveSelectKINDVehicle = 0;
    static inline std::int64_t reserveSelectKINDAircraft = 0;
};

}  // namespace game
