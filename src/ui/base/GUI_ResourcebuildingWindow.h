// Which building of resources is put up on a plot. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ResourcebuildingWindow : public WindowDisplay {
public:
    struct PARAM {
        std::int32_t position = 0;
        eBuildingKind buildingKind{};
        TerritoryObjectType territoryObjectType{};
    };
};

}  // namespace game
