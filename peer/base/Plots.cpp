/*
 * Keeps one field per plot and derives from the time whether its building stands and how much it
 * has yielded. Build starts a field, Reap empties all standing ones and TearDown sets an end time.
 * A field past its end stays in the map but counts as gone, so code that goes over m_fields must
 * ask Stands, until Build overwrites it.
 */
#include "peer/base/Plots.h"

#include <algorithm>
#include <utility>

#include "net/proto/INFO_OBJID.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;
using enum eBuildingKind;

std::optional<answer::INFO_BUILDING> Plots::Build(const proto::GS_BUILDING_CONSTRUCT_REQ& asked, std::int64_t now) {
    const ObjID building(asked.BuildingID());
    const auto kind = static_cast<eBuildingKind>(building.KIND());
    const int plot = static_cast<int>(building.DatabaseID());
    const bool isKnown = kind == FARM || kind == IRONWORKS || kind == BANK;
    const auto there = m_fields.find(plot);
    // A plot is free if it was never used or its teardown is over. Plot 51 has a farm from the
    // start, so that one must be torn down first.
    const bool isFree = there == m_fields.end() || !there->second.Stands(now);
    if (!isKnown || plot < 51 || plot > 65 || !isFree) return {};
    // Replaces the whole field, which also clears an old teardown. Yield counts from now.
    m_fields[plot] = {kind, now};
    for (const auto& field : All(now)) {
        if (field.BuildingID == building) return field;
    }
    return {};
}
std::vector<answer::INFO_BUILDING> Plots::All(std::int64_t now) const {
    std::vector<answer::INFO_BUILDING> all;
    for (const auto& [plot, field] : m_fields) {
        if (!field.Stands(now)) continue;
        all.push_back(
            {.BuildingID = ObjID(EnumCategory::Building, field.kind, plot),
             .LV = 1,
             .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
             .Description = ToBytes(answer::INFO_BUILDING_DESC_HARVEST{.HarvestTime = field.reaped / 1'000})});
    }
    return all;
}
std::vector<ObjID> Plots::Standing(std::int64_t now) const {
    std::vector<ObjID> all;
    for (const auto& [plot, field] : m_fields) {
        if (field.Stands(now)) all.emplace_back(EnumCategory::Building, field.kind, plot);
    }
    return all;
}
// The yield is that of COMMON_BUILDING_INFO, without buffs.
Harvest Plots::Reap(const Builder& builder, std::int64_t now) {
    Harvest harvest;
    for (auto& [plot, field] : m_fields) {
        if (!field.Stands(now)) continue;
        std::int64_t& gain = field.kind == FARM ? harvest.food : field.kind == BANK ? harvest.dollars : harvest.iron;
        const int level = builder.Level(ObjID(EnumCategory::Building, field.kind, plot), now);
        const std::int64_t seconds = (now - std::exchange(field.reaped, now)) / 1'000;
        // Each second yields one unit per level, for at most 1,000 seconds. A level 3 farm gives
        // 1,800 food after ten minutes and 3,000 after an hour. The exchange above restarts the
        // count even if the field was full.
        gain += std::clamp<std::int64_t>(seconds, 0, 1'000) * level;
    }
    return harvest;
}

// Both the plot and the kind must match, so an ID for an earlier building on the same plot finds
// nothing.
Plots::Field* Plots::At(const ObjID& building, std::int64_t now) {
    const auto field = m_fields.find(static_cast<int>(building.DatabaseID()));
    const bool isIt = field != m_fields.end() && field->second.kind == static_cast<eBuildingKind>(building.KIND());
    return isIt && field->second.Stands(now) ? &field->second : nullptr;
}
std::optional<answer::INFO_TIMEDTASK> Plots::TearDown(const ObjID& building, std::int64_t now) {
    constexpr std::int64_t kTime = 20'000;
    Field* const field = At(building, now);
    // A second request must not restart the 20 seconds. Until they are over the building stands
    // and can still be harvested.
    if (!field || field->end) return {};
    field->end = answer::INFO_TIMEDTASK{.TaskUID = ++m_works,
                                        .GameObjID = building,
                                        .BeginTime = now,
                                        .EndTime = now + kTime,
                                        .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Destroy)};
    return field->end;
}
std::optional<answer::INFO_TIMEDTASK> Plots::Keep(const ObjID& building, std::int64_t now) {
    Field* const field = At(building, now);
    // Clearing the end lets the building stand for good. The returned copy of the task carries
    // RemoveFlag to tell the client to drop it. After the end time At finds nothing, so it is too
    // late.
    auto stopped = field ? std::exchange(field->end, {}) : std::nullopt;
    if (stopped) stopped->RemoveFlag = true;
    return stopped;
}
answer::INFO_TIMEDTASK* Plots::Find(std::int64_t task) {
    for (auto& [plot, field] : m_fields) {
        // The pointer leads to the stored task, so changing its EndTime moves the moment when the
        // building vanishes. Keep and Build invalidate it.
        if (field.end && field.end->TaskUID == task) return &*field.end;
    }
    return nullptr;
}
std::vector<answer::INFO_TIMEDTASK> Plots::Work(std::int64_t now) const {
    std::vector<answer::INFO_TIMEDTASK> all;
    for (const auto& [plot, field] : m_fields) {
        // Finished teardowns are still stored and have to be left out here.
        if (field.end && field.Stands(now)) all.push_back(*field.end);
    }
    return all;
}

}  // namespace peer
