#include "Barrack.h"

#include <algorithm>
#include <utility>

#include "SampleRows.h"
#include "core/Enums.h"
#include "net/proto/INFO_OBJID.h"

namespace peer {

using namespace game;

static std::int64_t Each(int kind, std::string_view column, std::string_view value) {
    const auto row = SampleRowOf("COMMON_UNIT_SOLDIER_INFO", "[TABLE]", {{"KIND", kind}});
    return row ? row->Value(column, value) : 0;
}
bool Barrack::CanTrain(int kind, int level) {
    const auto row = SampleRowOf("COMMON_UNIT_SOLDIER_INFO", "[TABLE]", {{"KIND", kind}});
    return row && std::ranges::all_of(row->Things("Requirements"),
                                      [&](const ObjID& needed) { return level >= needed.Value1(); });
}
std::int64_t Barrack::FoodFor(int kind, std::int64_t count) {
    return Each(kind, "Consumptions", "Resource.1") * count;
}
std::int64_t Barrack::SecondsFor(int kind, std::int64_t count) {
    return Each(kind, "Properties", "TimeProduct.Soldier:BASE") * count;
}

answer::GS_BUILDING_PRODUCT_ACK Barrack::Train(const proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now) {
    const int count = asked.ProductCount(), kind = static_cast<int>(ObjID(asked.ProductID()).KIND());
    const std::int64_t price = FoodFor(kind, count);
    answer::GS_BUILDING_PRODUCT_ACK answer{.BuildingID = asked.BuildingID()};
    if (m_work.Count == 0 && count > 0 && price > 0 && m_food >= price) {
        m_food -= price;
        m_work = {.TaskUID = ++m_tasks,
                  .GameObjID = answer.BuildingID,
                  .BeginTime = now,
                  .EndTime = now + SecondsFor(kind, count) * 1'000,
                  .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Product),
                  .KIND = kind,
                  .Count = count};
        answer.TimedTask = {m_work};
    }
    answer.Asset = {Food()};
    return answer;
}
int Barrack::TakeReady(std::int64_t now) {
    return now < m_work.EndTime ? 0 : static_cast<int>(std::exchange(m_work.Count, 0));
}
answer::INFO_TIMEDTASK* Barrack::Find(std::int64_t task) {
    return m_work.Count > 0 && m_work.TaskUID == task ? &m_work : nullptr;
}
std::vector<answer::INFO_TIMEDTASK> Barrack::Work() const {
    if (m_work.Count == 0) return {};
    return {m_work};
}

static std::optional<SampleRow> DrillAt(int level) {
    return SampleRowOf("COMMON_BUILDING_BARRACK_INFO", "[TABLE]", {{"LV", level}});
}
bool Barrack::IsIdle(int level, std::int64_t now) const {
    const auto row = DrillAt(level);
    return row && now >= m_drillTime + row->Number("IntervalTime") * 1'000;
}
std::vector<ObjID> Barrack::Drill(int level, std::int64_t now) {
    if (!IsIdle(level, now)) return {};
    m_drillTime = now;
    return DrillAt(level)->Things("Rewards");
}

answer::INFO_ASSET Barrack::Food() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = m_food};
}

}  // namespace peer
