/*
 * Runs one building upgrade at a time and keeps the stock of accelerators that shorten it. A
 * request goes first through PriceOf, which refuses what cannot start, then through Upgrade, which
 * records the new level and the timed task. Level, Work and SpeedUp all read the end time of that
 * task, so no separate step completes it.
 */
#include "Builder.h"

#include <algorithm>

#include "SampleRows.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

static std::optional<SampleRow> RowOf(const ObjID& building, int level) {
    for (const SampleRow& row : SampleRows("COMMON_BUILDING_INFO", "[TABLE]")) {
        if (row.Number("KIND") == static_cast<std::int64_t>(building.KIND()) && row.Number("Level") == level)
            return row;
    }
    return {};
}

// The map holds the target level from the start of the work, so one is taken off until EndTime:
// stored 5 reads as 4 while rising. A building not in the map is level 1.
int Builder::Level(const ObjID& building, std::int64_t now) const {
    const auto known = m_levels.find(building);
    const bool isRising = building == m_building && now < m_work.EndTime;
    return (known == m_levels.end() ? 1 : known->second) - isRising;
}

// Empty when the table has no row for the next level or when work on any building is still
// running. Gold rounds up: if kSecondsForGold were 60, 61 seconds would cost 2.
std::optional<Price> Builder::PriceOf(const proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now) const {
    const ObjID building(asked.BuildingID());
    const auto row = RowOf(building, Level(building, now) + 1);
    if (!row || now < m_work.EndTime) return {};
    const std::int64_t gold = (row->Number("TimeUpgrade") + kSecondsForGold - 1) / kSecondsForGold;
    return Price{row->Number("Food"), row->Number("Oil"), row->Number("Iron"), asked.RightNow() ? gold : 0};
}
// Call only after PriceOf gave a price for the same request and time, since the row is used
// without a check.
answer::GS_BUILDING_UPGRADE_ACK Builder::Upgrade(const proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now) {
    answer::GS_BUILDING_UPGRADE_ACK answer{.BuildingID = asked.BuildingID(), .RightNow = asked.RightNow()};
    m_building = answer.BuildingID;
    // The right side is evaluated before the map inserts its zero entry, so a new building goes
    // from 1 to 2.
    const int level = m_levels[m_building] = Level(m_building, now) + 1;
    const std::int64_t time = RowOf(m_building, level)->Number("TimeUpgrade") * 1'000;
    m_work = {.TaskUID = ++m_works,
              .GameObjID = answer.BuildingID,
              .BeginTime = now,
              .EndTime = asked.RightNow() ? now : now + time,
              .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade),
              .LV = level,
              .SubLV = 1};
    answer.TimedTask = {m_work};
    return answer;
}

answer::GS_TIMEDTASK_ACCELERATION_ACK Builder::SpeedUp(const proto::GS_TIMEDTASK_ACCELERATION_REQ& asked,
                                                       std::int64_t now, answer::INFO_TIMEDTASK* other) {
    answer::INFO_TIMEDTASK& work = other ? *other : m_work;
    constexpr std::int64_t kTime = kSecondsSaved * 1'000;
    answer::GS_TIMEDTASK_ACCELERATION_ACK answer{.TimeStamp = now};
    for (const auto& item : asked.AccelItem()) {
        const bool isKnown =
            asked.TaskUID() == work.TaskUID && ObjID(item).ContentID() == Accelerators().ItemID.ContentID();
        // Clamping keeps the stock from going below zero; a later item in the same request sees
        // what earlier ones left.
        const int used = isKnown ? std::clamp(static_cast<int>(ObjID(item).Value1()), 0, m_accelerators) : 0;
        m_accelerators -= used;
        work.EndTime = work.EndTime - used * kTime;
    }
    answer.Item = {Accelerators()};
    if (work.TaskUID != 0) answer.TimedTask = {work};
    return answer;
}
std::vector<answer::INFO_TIMEDTASK> Builder::Work(std::int64_t now) const {
    if (now >= m_work.EndTime) return {};
    return {m_work};
}
bool Builder::TakeAccelerators(int count) {
    // All or nothing: a refused count leaves the stock unchanged.
    if (count < 0 || count > m_accelerators) return false;
    m_accelerators -= count;
    return true;
}
answer::INFO_ITEM Builder::Accelerators() const {
    return {.ItemID = ObjID(EnumCategory::Item, 2, 2), .Count = m_accelerators};
}

}  // namespace peer
