// Which season the home base is dressed for: the first of the table that holds today.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game {

class TerritorySeasonManager {
public:
    static EnumTerritorySeasonType GetTerritorySeasonType(bool DontCheckRequirements = false);
    static EnumTerritorySeasonType GetTerritorySeasonByType(std::uint32_t eventKind);  // Base if it isn't of the season
    static inline EnumTerritorySeasonType Forced{};                                    // by developers
};

}  // namespace game
