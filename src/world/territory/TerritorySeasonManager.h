// Which season the home base is dressed for.
#pragma once
#include "core/EnumsFwd.h"

namespace game {

class TerritorySeasonManager {
public:
    static EnumTerritorySeasonType GetTerritorySeasonType(bool DontCheckRequirements = false);
};

}  // namespace game
