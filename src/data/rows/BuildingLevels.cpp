#include "data/rows/BuildingLevels.h"

#include <map>

#include "core/QDebug.h"

namespace game {

std::vector<const COMMON_BUILDING_INFO::tagTABLE*> ObjIDAnalyzer::ExportQDTBuildingsPerLevel(eBuildingKind kind) {
    // The steps between two levels have rows too; the row of the level itself has SubLevel 0.
    std::map<std::int64_t, const COMMON_BUILDING_INFO::tagTABLE*> levels;
    for (const auto& row : COMMON_BUILDING_INFO::Instance().GetCollectTABLE(static_cast<std::int64_t>(kind))) {
        const auto level = levels.emplace(row.Level, nullptr).first;
        if (row.SubLevel == 0) level->second = &row;
    }
    std::vector<const COMMON_BUILDING_INFO::tagTABLE*> rows;
    for (const auto& [level, row] : levels) {
        if (row) {
            rows.push_back(row);
        } else {
            QDebug::LogError("tagTABLE Not Found. KIND : {0}, Level : {1}", kind, level);
        }
    }
    return rows;
}

}  // namespace game
