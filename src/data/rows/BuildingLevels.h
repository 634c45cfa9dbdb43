// What each level of a building costs and gives, lowest level first.
#pragma once
#include <vector>

#include "data/tables/COMMON_BUILDING_INFO.h"

namespace game::ObjIDAnalyzer {

std::vector<const COMMON_BUILDING_INFO::tagTABLE*> ExportQDTBuildingsPerLevel(eBuildingKind kind);

}  // namespace game::ObjIDAnalyzer
