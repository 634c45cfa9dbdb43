// The colour that tells the level of a piece of equipment.
#pragma once
#include "engine/Math.h"

namespace game::Util {

enum class EquipmentColorOf { Text, Effect };
engine::Color GetEquipmentTierColor(int level, EquipmentColorOf use = EquipmentColorOf::Text);  // white: no such level

}  // namespace game::Util
