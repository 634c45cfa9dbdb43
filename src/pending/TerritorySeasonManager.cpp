/*
 * Records the question and answers with the Base season type, whatever the flag says.
 */
#include "world/territory/TerritorySeasonManager.h"

#include "core/Enums.h"
#include "pending/NotBuilt.h"

namespace game {

EnumTerritorySeasonType TerritorySeasonManager::GetTerritorySeasonType(bool) {
    NotBuilt("TerritorySeasonManager::GetTerritorySeasonType");
    return EnumTerritorySeasonType::Base;
}

}  // namespace game
