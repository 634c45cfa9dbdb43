#include "data/loading/QdtManager.h"

#include "pending/NotBuilt.h"

namespace game {

// The awaken level that BattleContainer::FindUnitData(unitID) knows; 1 when no such unit is in battle.
std::int64_t QdtManager::GradeOf(const ObjID& unitID) {
    if (unitID.Category() == EnumCategory::Hero) NotBuilt("BattleContainer::FindUnitData");
    return 1;
}

}  // namespace game
