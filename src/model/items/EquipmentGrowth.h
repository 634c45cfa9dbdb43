// How far a piece of the commander's equipment grows when other pieces are used up for it.
//     if (CanGrow(helmet)) Show(GrowthOf(helmet, materials).level);
#pragma once
#include <span>

#include "core/ObjID.h"

namespace game {

bool CanGrow(const ObjID& piece);      // the player has it, and it isn't at its last level
bool CanBeUsedUp(const ObjID& piece);  // the player has it, doesn't wear it and hasn't locked it

struct EquipmentGrowth {
    std::int64_t level = 0, exp = 0;  // what the piece reaches
    bool isFull = false;              // at its last level: more material would be wasted
};
EquipmentGrowth GrowthOf(const ObjID& piece, std::span<const ObjID> materials);

}  // namespace game
