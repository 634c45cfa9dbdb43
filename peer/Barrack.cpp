/*
 * Trains units and drills the idle ones, with prices, times and rewards read from tables. A unit's
 * category picks its factory in kFactories, and the factory names the table with the unit's row.
 * Train files the order in m_work under that category; TakeReady hands out and erases the orders
 * whose time is up. CanTrain has to be asked first, since Train checks nothing itself.
 */
#include "Barrack.h"

#include <algorithm>
#include <string>

#include "SampleRows.h"
#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

static const Factory* FactoryFor(const ObjID& unit) {
    const auto* const found = std::ranges::find(kFactories, unit.Category(), &Factory::units);
    return found == std::end(kFactories) ? nullptr : found;
}
static std::optional<SampleRow> RowOf(const ObjID& unit) {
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
    // Each requirement must be met by the level. A unit without a row cannot be trained, one
    // without requirements can.
    return row && std::ranges::all_of(row->Things("Requirements"),
                                      [&](const ObjID& needed) { return level >= needed.Value1(); });
}
Price Barrack::PriceFor(const ObjID& unit, std::int64_t count) {
    const auto row = RowOf(unit);
    // An unknown unit costs 0, so a price alone does not show that it can be trained.
    const auto each = [&](std::string_view supplies) { return row ? count * row->Value("Consumptions", supplies) : 0; };
    return {.food = each("Resource.1"), .iron = each("Resource.3")};
}
std::int64_t Barrack::SecondsFor(const ObjID& unit, std::int64_t count) {
    const auto row = RowOf(unit);
    // FactoryFor cannot return null here, because RowOf finds a row only through a factory.
    return row ? count * row->Value("Properties", "TimeProduct." + std::string(FactoryFor(unit)->name) + ":BASE") : 0;
}

answer::GS_BUILDING_PRODUCT_ACK Barrack::Train(const proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now) {
    const ObjID unit(asked.ProductID());
    auto& work = m_work[unit.Category()];
    // One order for each category: a new one takes the place of the entry. The table gives
    // seconds, game time is in milliseconds.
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
    std::erase_if(m_work, [&](const auto& each) {
        const auto& [units, work] = each;
        // An order is ready in the very millisecond in which it ends.
        if (now < work.EndTime) return false;
        ready.emplace_back(units, static_cast<int>(work.KIND), static_cast<int>(work.Count));
        return true;
    });
    return ready;
}
answer::INFO_TIMEDTASK* Barrack::Find(std::int64_t task) {
    for (auto& [units, work] : m_work) {
        // The pointer leads into m_work and is good until TakeReady erases the order.
        if (work.TaskUID == task) return &work;
    }
    return nullptr;
}
std::vector<answer::INFO_TIMEDTASK> Barrack::Work() const {
    std::vector<answer::INFO_TIMEDTASK> all;
    for (const auto& [units, work] : m_work) all.push_back(work);
    return all;
}

static std::optional<SampleRow> DrillAt(int level) {
    return SampleRowOf("COMMON_BUILDING_BARRACK_INFO", "[TABLE]", {{"LV", level}});
}
bool Barrack::IsIdle(int level, std::int64_t now) const {
    const auto row = DrillAt(level);
    return row && now >= m_drillTime + row->Number("IntervalTime") * 1'000;
}
std::vector<ObjID> Barrack::Drill(int level, std::int64_t now) {
    // IsIdle is false without a row for this level, so DrillAt below surely finds one.
    if (!IsIdle(level, now)) return {};
    m_drillTime = now;
    return DrillAt(level)->Things("Rewards");
}

answer::INFO_ASSET Barrack::Food() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_food};
}

}  // namespace peer
