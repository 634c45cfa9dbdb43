// How much food, oil, iron and dollars something takes, for a player who lacks some of it.
//     Util::ResourceNeeds({EnumCategory::Building, eBuildingKind::FARM, 3})[EnumResourcePoint::Oil]  // to the 4th
//     level
#pragma once
#include <cstdint>
#include <map>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::Util {

// A building or an outpost with its level, a research or a unit with that which it gets, a resource with its amount, a
// craft with how many. Value2 tells how often, 0 for once. What isn't needed is 0.
std::map<EnumResourcePoint, std::int64_t> ResourceNeeds(const ObjID& requirement);

}  // namespace game::Util
