// The player's equipment.
#pragma once
#include "core/ObjID.h"

namespace game {

struct EquipmentItemObj {
    std::int64_t Kind = 0, Level = 0;
    int Tier = 0, AwakenLv = 0, Exp = 0;
    bool IsCommanderEquip = false;
    bool Locked = false;  // by the player, against a rash sale
};

class EquipInventoryContainer {
public:
    static const EquipmentItemObj* GetItem(const ObjID& id);  // null when he has none such
    static int GetEquipmentCount(std::uint64_t contentID);    // of all levels
};

}  // namespace game
