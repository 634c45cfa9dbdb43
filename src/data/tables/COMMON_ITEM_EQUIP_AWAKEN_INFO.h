// What equipment becomes with each awakening, and what the next one costs.
#pragma once
#include "data/tables/base/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"

namespace game {

struct EquipmentAwakenRow final : gen::COMMON_ITEM_EQUIP_AWAKEN_INFO_TABLE {
    // The price of one attempt.
    ObjID CanUse() const { return ObjID(Consume01Category, Consume01KIND, Consume01Count); }
};

class COMMON_ITEM_EQUIP_AWAKEN_INFO final : public gen::COMMON_ITEM_EQUIP_AWAKEN_INFO<EquipmentAwakenRow> {};

}  // namespace game
