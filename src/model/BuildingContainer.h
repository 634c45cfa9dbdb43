// The player's buildings.
#pragma once
#include "core/EnumsFwd.h"

namespace game {

class BuildingContainer {
public:
    static int GetBuildingHighestLevel(eBuildingKind kind);  // 0 when he has none
};

}  // namespace game
