#include "model/EquipInventoryContainer.h"

#include "pending/NotBuilt.h"

namespace game {

const EquipmentItemObj* EquipInventoryContainer::GetItem(const ObjID&) {
    NotBuilt("EquipInventoryContainer::GetItem");
    return nullptr;
}

}  // namespace game
