/*
 * Runs timed work on units and the barrack's drills. A unit's category picks its factory, the
 * factory names the table, and the table's row yields requirements, price and seconds. Orders are
 * kept one per category in m_work until TakeReady removes them, while all repairs share the single
 * task m_repair, which counts as running as long as m_damaged holds machines. Both kinds of task
 * draw their ids from m_tasks, so Find can tell them apart by id alone.
 */
#include "peer/troops/Barrack.h"

#include <algorithm>
#include <string>

#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const Factory* FactoryFor(const ObjID& unit) {
    const auto* const found = std::ranges::find(kFactories, unit.Category(), &Factory::units);
    return found == std::end(kFactories) ? nullptr : found;
}
// Null both when no factory makes the unit and when the factory's table has no row for its kind;
// callers turn that into a refusal or a zero.
static const SampleRow* RowOf(const ObjID& unit) {
    const Factory* const factory = FactoryFor(unit);
    if (!factory) return {};
    return SampleRowOf(factory->table, "[TABLE]", {{"KIND", static_cast<std::int64_t>(unit.KIND())}});
}
eBuildingKind Barrack::FactoryOf(const ObjID& unit) {
    const Factory* const factory = FactoryFor(unit);
    return factory ? factory->kind : eBuildingKind::INVALID;
}
bool Barrack::CanTrain(const ObjID& unit, int level) {
    const auto row = RowOf(unit);
    // An empty list of requirements passes, so such a unit can be trained at any level.
    return row && std::ranges::all_of(row->Things("Requirements"),
                                      [&](const ObjID& needed) { return level >= needed.Value1(); });
}
Price Barrack::PriceFor(const ObjID& unit, std::int64_t count) {
    const auto row = RowOf(unit);
    // Without a row the price is 0, not an error, so check CanTrain before charging anybody.
    const auto each = [&](std::string_view supplies) { return row ? count * row->Value("Consumptions", supplies) : 0; };
    return {.food = each("Resource.1"), .iron = each("Resource.3")};
}
static std::int64_t SecondsTo(std::string_view work, const ObjID& unit, std::int64_t count) {
    const auto row = RowOf(unit);
    // For soldiers in training this gives "TimeProduct.Soldier:BASE". FactoryFor can't return null
    // once there is a row, since rows are found through the factory.
    const std::string property = std::string(work) + "." + std::string(row ? FactoryFor(unit)->name : "") + ":BASE";
    return row ? count * row->Value("Properties", property) : 0;
}
std::int64_t Barrack::SecondsFor(const ObjID& unit, std::int64_t count) {
    return SecondsTo("TimeProduct", unit, count);
}

// Replaces whatever order the category has, so IsBusy must be checked first. Twenty units of 15
// seconds each end 20 * 15 * 1'000 = 300'000 ms after now.
answer::GS_BUILDING_PRODUCT_ACK Barrack::Train(const proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now) {
    const ObjID unit(asked.ProductID());
    auto& work = m_work[unit.Category()];
    work = {.TaskUID = ++m_tasks,
            .GameObjID = asked.BuildingID(),
            .BeginTime = now,
            .EndTime = now + SecondsFor(unit, asked.ProductCount()) * 1'000,
            .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Product),
            .KIND = static_cast<int>(unit.KIND()),
            .Count = asked.ProductCount()};
    return {.BuildingID = asked.BuildingID(), .TimedTask = {work}};
}
std::vector<ObjID> Barrack::TakeReady(std::int64_t now) {
    std::vector<ObjID> ready;
    // Collects and erases in one pass, so each order is handed out once; the caller has to keep
    // what it gets.
    std::erase_if(m_work, [&](const auto& each) {
        const auto& [units, work] = each;
        if (now < work.EndTime) return false;
        ready.emplace_back(units, static_cast<int>(work.KIND), static_cast<int>(work.Count));
        return true;
    });
    return ready;
}
answer::INFO_TIMEDTASK Barrack::Repair(const std::vector<ObjID>& machines, std::int64_t now) {
    // Only the first machines start a task. Later ones join it, and it keeps its TaskUID and
    // BeginTime while EndTime moves on.
    if (m_damaged.empty()) {
        constexpr auto kShop = eBuildingKind::MAINTENANCE;
        m_repair = {.TaskUID = ++m_tasks,
                    .GameObjID = ObjID(EnumCategory::Building, kShop, kShop),
                    .BeginTime = now,
                    .EndTime = now,
                    .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair)};
    }
    for (const ObjID& units : machines) {
        m_damaged.push_back(units);
        // Repair times add up: machines of 10 and 20 seconds, brought at 0, end at 30'000. The max
        // matters when the old end has passed but nobody has called TakeRepaired yet; the new time
        // then counts from now.
        m_repair.EndTime = std::max<std::int64_t>(m_repair.EndTime, now) +
                           SecondsTo("TimeRepair", units, static_cast<std::int64_t>(units.Value1())) * 1'000;
    }
    std::string told;
    for (const ObjID& units : m_damaged)
        told += "(" + std::to_string(units.ContentID()) + ";" + std::to_string(units.Value1()) + ")";
    m_repair.Properties = R"({"Units":")" + told + R"("})";
    return m_repair;
}
std::vector<ObjID> Barrack::TakeRepaired(std::int64_t now) {
    // Emptying m_damaged is also what ends the task: Find and Work ignore m_repair from then on,
    // though its fields keep their old values.
    return now < m_repair.EndTime ? std::vector<ObjID>() : std::exchange(m_damaged, {});
}
answer::INFO_TIMEDTASK* Barrack::Find(std::int64_t task) {
    if (!m_damaged.empty() && m_repair.TaskUID == task) return &m_repair;
    for (auto& [units, work] : m_work) {
        if (work.TaskUID == task) return &work;
    }
    return nullptr;
}
std::vector<answer::INFO_TIMEDTASK> Barrack::Work() const {
    std::vector<answer::INFO_TIMEDTASK> all;
    for (const auto& [units, work] : m_work) all.push_back(work);
    if (!m_damaged.empty()) all.push_back(m_repair);
    return all;
}

static const SampleRow* DrillAt(int level) {
    return SampleRowOf("COMMON_BUILDING_BARRACK_INFO", "[TABLE]", {{"LV", level}});
}
bool Barrack::IsIdle(int level, std::int64_t now) const {
    const auto row = DrillAt(level);
    return row && now >= m_drillTime + row->Number("IntervalTime") * 1'000;
}
std::vector<ObjID> Barrack::Drill(int level, std::int64_t now) {
    if (!IsIdle(level, now)) return {};
    m_drillTime = now;
    // IsIdle is false where the level has no row, so DrillAt can't return null here.
    return DrillAt(level)->Things("Rewards");
}

answer::INFO_ASSET Barrack::Food() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_food};
}

}  // namespace peer
