/*
 * Keeps the fields a player has built, one to a plot, with the time of the last harvest. Build
 * adds a field, All shows them, and Reap gathers what has grown since and restarts the time for
 * each.
 */
#include "Fields.h"

#include <algorithm>

#include "SampleRows.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;
using enum eBuildingKind;

std::optional<answer::INFO_BUILDING> Fields::Build(const proto::GS_BUILDING_CONSTRUCT_REQ& asked, std::int64_t now) {
    const ObjID building(asked.BuildingID());
    const auto kind = static_cast<eBuildingKind>(building.KIND());
    const int plot = static_cast<int>(building.DatabaseID());
    const bool isKnown = kind == FARM || kind == IRONWORKS || kind == BANK;
    // Plots 51 to 62 are for fields, and a plot that is taken can't be built on again.
    if (!isKnown || plot < 51 || plot > 62 || m_fields.contains(plot)) return {};
    // Growth counts from the construction, as if the field had just been reaped.
    m_fields[plot] = {kind, now};
    for (const auto& field : All()) {
        if (field.BuildingID == building) return field;
    }
    return {};
}
std::vector<answer::INFO_BUILDING> Fields::All() const {
    std::vector<answer::INFO_BUILDING> all;
    for (const auto& [plot, field] : m_fields) {
        all.push_back(
            {.BuildingID = ObjID(EnumCategory::Building, field.kind, plot),
             .LV = 1,
             .SubLV = 1,
             .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
             .Description = ToBytes(answer::INFO_BUILDING_DESC_HARVEST{.HarvestTime = field.reaped / 1'000})});
    }
    return all;
}
// As COMMON_BUILDING_INFO says, without buffs.
Harvest Fields::Reap(const Builder& builder, std::int64_t now) {
    Harvest harvest;
    for (auto& [plot, field] : m_fields) {
        std::int64_t& gain = field.kind == FARM ? harvest.food : field.kind == BANK ? harvest.dollars : harvest.iron;
        const int level = builder.Level(ObjID(EnumCategory::Building, field.kind, plot), now);
        // The time restarts even when the gain is cut off at 1,000 seconds: 1,500 seconds at level
        // 2 bring 2,000.
        const std::int64_t seconds = (now - std::exchange(field.reaped, now)) / 1'000;
        gain += std::clamp<std::int64_t>(seconds, 0, 1'000) * level;
    }
    return harvest;
}

}  // namespace peer
