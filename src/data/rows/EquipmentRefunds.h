// What the player gets back for a piece of equipment that he sells: each content once, with its whole amount.
#pragma once
#include <vector>

#include "core/ObjID.h"

namespace game {

std::vector<ObjID> EquipmentRefunds(std::int64_t kind, std::int64_t level, int awakenLevel);

}  // namespace game
