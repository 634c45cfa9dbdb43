/*
 * Stands for an inventory that keeps no items.
 */
#include "model/items/InventoryContainer.h"

#include "pending/NotBuilt.h"

namespace game {

// Stays 0 for an item even after Upsert was called with it.
std::int64_t InventoryContainer::GetItemCount(std::uint64_t) {
    NotBuilt("InventoryContainer::GetItemCount");
    return 0;
}
void InventoryContainer::Upsert(const proto::List<proto::INFO_ITEM>&) {
    NotBuilt("InventoryContainer::Upsert");
}
// Reports the same name as the overload without an id, so the two look alike.
void InventoryContainer::Upsert(const ObjID&, const proto::List<proto::INFO_ITEM>&) {
    NotBuilt("InventoryContainer::Upsert");
}

}  // namespace game
