/*
 * Records each question about a resource building and answers 0 for both harvest values and false
 * for the destroy task, whatever the building's state.
 */
#include "model/base/BuildingKinds.h"
#include "pending/NotBuilt.h"

namespace game {

std::int64_t ResourceBuildingObj::GetHourlyHarvestValue() const {
    NotBuilt("ResourceBuildingObj::GetHourlyHarvestValue");
    return 0;
}
std::int64_t ResourceBuildingObj::GetMaxHarvestValue() const {
    NotBuilt("ResourceBuildingObj::GetMaxHarvestValue");
    return 0;
}
bool ResourceBuildingObj::IsExistDestroyTimedTask() const {
    NotBuilt("ResourceBuildingObj::IsExistDestroyTimedTask");
    return false;
}

}  // namespace game
