/*
 * Answers a product limit of 0 for every category, after a call to NotBuilt.
 */
#include "model/base/BuildingContainer.h"

#include "pending/NotBuilt.h"

namespace game {

std::int64_t BuildingContainer::GetBuildingUnitProductLimit(EnumCategory) {
    NotBuilt("BuildingContainer::GetBuildingUnitProductLimit");
    return 0;
}

}  // namespace game
