/*
 * Stands for an equipment inventory that holds nothing.
 */
#include "model/items/EquipInventoryContainer.h"

#include "pending/NotBuilt.h"

namespace game {

// Null for every id, so callers must check before they read the item.
const EquipmentItemObj* EquipInventoryContainer::GetItem(const ObjID&) {
    NotBuilt("EquipInventoryContainer::GetItem");
    return nullptr;
}
// The count of 0 agrees with GetItem, which finds nothing either.
int EquipInventoryContainer::GetEquipmentCount(std::uint64_t) {
    NotBuilt("EquipInventoryContainer::GetEquipmentCount");
    return 0;
}

}  // namespace game
