// Tells which season the home base is decorated for: the first one in the table that includes today.
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace game {

class TerritorySeasonManager {
public:
    static EnumTerritorySeasonType GetTerritorySeasonType(bool DontCheckRequirements = false);
    // The current season if the event belongs to it, else Base.
    static EnumTerritorySeasonType GetTerritorySeasonByType(std::uint32_t eventKind);
    static inline EnumTerritorySeasonType Forced{};  // a season that developers have set
};

}  // namespace game
