// What each step of a building needs, costs and gives; and how a kind of building looks and is unlocked.
#pragma once
#include "data/rows/StandardRow.h"
#include "data/tables/base/COMMON_BUILDING_INFO.h"

namespace game {

class TableArena;

struct BuildingRow final : StandardRow<gen::COMMON_BUILDING_INFO_TABLE, EnumCategory::Building>, IQDTBattlePowerObject {
    std::int64_t GetLevel() const override { return Level; }
    std::int64_t GetSubLevel() const { return SubLevel; }
    std::int64_t GetBattlePower() const override { return BattlePower; }

    // Adds the resources and the time, which have their own columns, to Consumptions and Properties.
    bool PostExecute(TableArena& arena);
};

class COMMON_BUILDING_INFO final : public gen::COMMON_BUILDING_INFO<BuildingRow> {
public:
    using gen::COMMON_BUILDING_INFO<BuildingRow>::GetTABLE;

    bool PostLoad() override;
    const tagTABLE* GetTABLE(std::int64_t KIND, std::int64_t Level) const {
        return GetTABLE(KIND, Level, DEFAULT_SUBLEVEL);
    }
    // The level of the radar that finds objects of this level; -1 when none does.
    std::int64_t GetSearchableRadarLevel(std::int64_t objectLevel) const;
    // The building that a stage of the explore battle keeps locked, or INVALID.
    eBuildingKind GetBuildingKindByLockedRequirement(std::int64_t stageKind) const;
};

}  // namespace game
