// Makes the models of units on the field map. Troops, heroes and monsters share the numbering of CLIENT_UNIT_PREFAB:
//     SceneObject& tank = MakeFieldUnit(FieldUnitID(EnumCategory::Vehicle, tier, WhoseUnit::Player), slot);
#pragma once
#include <cstdint>

#include "core/EnumsFwd.h"

namespace engine {
class SceneObject;
}

namespace game {

enum class WhoseUnit { Player, Other };

std::int64_t FieldUnitID(EnumCategory category, std::int64_t kind, WhoseUnit whose);
engine::SceneObject& MakeFieldUnit(std::int64_t unitID, engine::SceneObject& parent);
engine::SceneObject& MakeTroopSkin(std::int64_t customizingKind, engine::SceneObject& parent);

}  // namespace game
