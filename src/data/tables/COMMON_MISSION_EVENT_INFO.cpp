/*
 * Fills in the hot times that this table lacks, as events of the category Event_Hot_Time and runs
 * that carry their buffs.
 */
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"

#include "data/tables/COMMON_EVENT_HOT_TIME.h"

namespace game {

bool COMMON_MISSION_EVENT_INFO::PostLoad() {
    constexpr auto kHotTime = static_cast<std::int64_t>(EnumEventCategory::Event_Hot_Time);
    std::vector<tagTABLE> events;
    std::vector<tagMEMBERS> runs;
    for (const auto& hotTime : COMMON_EVENT_HOT_TIME::Instance().GetTABLE()) {
        // Rows that this table already has stay.
        if (!GetTABLE(kHotTime, hotTime.KIND)) events.push_back({.GroupID = kHotTime, .KIND = hotTime.KIND});
        // Checked apart from the event: one that is already here without this run still gets it.
        if (GetMEMBERS(hotTime.KIND, DEFAULT_SEQUENCE)) continue;
        runs.push_back({.KIND = hotTime.KIND, .Sequence = DEFAULT_SEQUENCE, .lstBuffs = hotTime.lstBuffs});
    }
    AddRows(0, events);
    AddRows(1, runs);
    return true;
}

}  // namespace game
