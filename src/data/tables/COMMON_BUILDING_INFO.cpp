/*
 * Folds a building row's separate cost and time columns into its lists, and answers questions
 * about radars and locks. In PostExecute the column's value wins over one already in the list.
 * PostLoad logs radar levels that have no row at sublevel 0, because GetSearchableRadarLevel looks
 * only at such rows and would pass over those levels.
 */
#include "data/tables/COMMON_BUILDING_INFO.h"

#include <algorithm>
#include <vector>

#include "core/QDebug.h"
#include "data/loading/TableArena.h"

namespace game {

// Files that were made from a loaded table have the costs and the time in both places. Only a difference is logged.
bool BuildingRow::PostExecute(TableArena& arena) {
    const ObjID costs[] = {
        ObjID(EnumCategory::Resource, EnumResourcePoint::Food, Food),
        ObjID(EnumCategory::Resource, EnumResourcePoint::Oil, Oil),
        ObjID(EnumCategory::Resource, EnumResourcePoint::Iron, Iron),
        ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, Dollar),
    };
    std::vector<ObjID> all(Consumptions.begin(), Consumptions.end());
    for (const ObjID& cost : costs) {
        if (cost.Value1() < 1) continue;
        // The match is by content and not by amount: a Food column of 500 replaces a listed Food
        // of 400, with an error logged, and moves to the end of the list.
        if (const auto old = std::ranges::find(all, cost.ContentID(), &ObjID::ContentID); old != all.end()) {
            if (*old != cost) {
                QDebug::LogError("Common_Building_info.qdt Duple duplication Consumptions ! KIND : {0}, LEVEL {1}",
                                 KIND, Level);
            }
            all.erase(old);
        }
        all.push_back(cost);
    }
    // The vector ends with this function, so the row gets a list in the arena.
    Consumptions = arena.Copy(List<ObjID>(all));

    // Without a time in the column, a time already in Properties stays untouched.
    if (TimeUpgrade == 0) return true;
    const ObjID time(EnumBuffCategory::TimeUpgrade, EnumCategory::Building, EnumBuffOperator::BASE, TimeUpgrade);
    const BuffProperties old(Properties.GetValues(time.ContentID()));
    if (!old.empty() && *old.begin() != time) {
        QDebug::LogError("Common_Building_info.qdt Duple duplication Properties ! KIND : {0}, LEVEL {1}, CID {2}", KIND,
                         Level, time.ContentID());
    }
    // Every old value with this content goes before the column's is added, or the time would be
    // there twice.
    for (const ObjID& property : old) Properties.DelValue(property);
    Properties.AddValue(time);
    return true;
}

bool COMMON_BUILDING_INFO::PostLoad() {
    constexpr auto kRadar = static_cast<std::int64_t>(eBuildingKind::RADARBASE);
    std::int64_t missing = -1;
    for (const tagTABLE& radar : GetContainerTABLE(kRadar)) {
        // Remembering the last missing level logs it once for neighbouring rows: level 5 with only
        // sublevels 1 and 2 gives one error.
        if (radar.Level == missing || GetTABLE(kRadar, radar.Level, 0)) continue;
        missing = radar.Level;
        QDebug::LogError("Radar Table Not Found. Level : {0}", missing);
    }
    return true;
}

std::int64_t COMMON_BUILDING_INFO::GetSearchableRadarLevel(std::int64_t objectLevel) const {
    const tagTABLE* best = nullptr;
    for (const tagTABLE& radar : GetContainerTABLE(static_cast<std::int64_t>(eBuildingKind::RADARBASE))) {
        // The weakest radar that suffices wins: with targets up to 10, 20 and 30, an object of
        // level 15 gets the one for 20.
        if (radar.SubLevel != 0 || radar.Max_target_level < objectLevel) continue;
        if (!best || radar.Max_target_level < best->Max_target_level) best = &radar;
    }
    return best ? best->Level : -1;
}

eBuildingKind COMMON_BUILDING_INFO::GetBuildingKindByLockedRequirement(std::int64_t stageKind) const {
    const ObjID stage(EnumCategory::ExploreBattle, stageKind);
    for (const tagDEFAULT& building : GetDEFAULT()) {
        for (const ObjID& requirement : building.LockedRequirements) {
            if (requirement.ContentID() == stage.ContentID()) return static_cast<eBuildingKind>(building.KIND);
        }
    }
    return eBuildingKind::INVALID;
}

}  // namespace game
