// How much food, oil, iron and dollars something takes, for a player who lacks some of them.
//     Util::ResourceNeeds({EnumCategory::Building, eBuildingKind::FARM, 3})[EnumResourcePoint::Oil]  // for level 4
#pragma once
#include <cstdint>
#include <map>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"

namespace game::Util {

// Value1 is the current level of a building or an outpost, the level that a research or a unit gets, the amount of a
// resource, or the number of crafts. Value2 is how often, 0 for once. Resources that aren't needed are 0.
std::map<EnumResourcePoint, std::int64_t> ResourceNeeds(const ObjID& requirement);

}  // namespace game::Util
