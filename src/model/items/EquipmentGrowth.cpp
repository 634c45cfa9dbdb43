/*
 * Works out what level and exp a piece would reach, from the inventory and the equipment table,
 * without changing either. CanGrow and CanBeUsedUp are separate checks; GrowthOf applies neither
 * of them to its arguments.
 */
#include "model/items/EquipmentGrowth.h"

#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"

namespace game {

static const EquipmentRow* RowOf(const EquipmentItemObj& piece) {
    return COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(piece.Kind(), piece.Level);
}

bool CanGrow(const ObjID& piece) {
    const auto held = User::EquipInventoryContainer().GetData(piece);
    return held && RowOf(*held) && !COMMON_ITEM_EQUIP_INFO::Instance().IsMaxLevel(held->Kind(), held->Level);
}
bool CanBeUsedUp(const ObjID& piece) {
    const auto held = User::EquipInventoryContainer().GetData(piece);
    return held && !held->Locked && RowOf(*held) && !User::EquipmentSlotContainer().Contains(piece);
}

EquipmentGrowth GrowthOf(const ObjID& piece, std::span<const ObjID> materials) {
    const auto& inventory = User::EquipInventoryContainer();
    const auto held = inventory.GetData(piece);
    if (!held) return {};
    EquipmentGrowth growth{held->Level, held->Exp};
    // An ID that isn't held or has no row adds nothing, while an ID listed twice counts twice.
    for (const ObjID& id : materials) {
        const auto material = inventory.GetData(id);
        const EquipmentRow* const row = material ? RowOf(*material) : nullptr;
        if (row) growth.exp += row->EXP;
    }
    const auto& table = COMMON_ITEM_EQUIP_INFO::Instance();
    // With an EXPMAX of 100 at level 1 and 150 at level 2, 280 exp at level 1 become 180 at level
    // 2 and 30 at level 3. At the last level the loop stops before subtracting, so the surplus
    // stays in exp.
    while (const EquipmentRow* const row = table.GetTABLE(held->Kind(), growth.level)) {
        growth.isFull = table.IsMaxLevel(held->Kind(), growth.level);
        if (growth.isFull || growth.exp < row->EXPMAX) break;
        growth.exp -= row->EXPMAX;
        ++growth.level;
    }
    return growth;
}

}  // namespace game
