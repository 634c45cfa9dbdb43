#include "model/base/BuildingContainer.h"

#include "pending/NotBuilt.h"

namespace game {

int BuildingContainer::GetBuildingHighestLevel(eBuildingKind) {
    NotBuilt("BuildingContainer::GetBuildingHighestLevel");
    return 0;
}

}  // namespace game
