// What the player gets for selling a piece of equipment, with a single entry for each content.
#pragma once
#include <vector>

#include "core/ObjID.h"

namespace game {

std::vector<ObjID> EquipmentRefunds(std::int64_t kind, std::int64_t level, int awakenLevel);

}  // namespace game
