// A player's barrack, and his factories: tables such as COMMON_UNIT_SOLDIER_INFO say what each unit costs, and how
// many seconds it takes. When all of an order are ready they join those in reserve. By and by soldiers who stand
// there loaf about, from its third level on, until he drills them, for which he finds what
// COMMON_BUILDING_BARRACK_INFO says. It also repairs machines that defeats have damaged.
//     if (!barrack.IsBusy(unit) && Pay(Barrack::PriceFor(unit, count))) answer = barrack.Train(request, now);
//     for (const ObjID& units : barrack.TakeReady(now)) field.Join(static_cast<int>(units.Value1()), units);
#pragma once
#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"
#include "peer/base/Builder.h"

namespace peer {

struct Factory {
    game::EnumCategory units;
    game::eBuildingKind kind;
    std::string_view table, name, points;  // of the units: as tables call them, and what leads them
};
inline constexpr Factory kFactories[] = {
    {game::EnumCategory::Soldier, game::eBuildingKind::BARRACK, "COMMON_UNIT_SOLDIER_INFO", "Soldier", "2034"},
    {game::EnumCategory::Vehicle, game::eBuildingKind::VEHICLE_FACTORY, "COMMON_UNIT_VEHICLE_INFO", "Vehicle", "2035"},
    {game::EnumCategory::Aircraft, game::eBuildingKind::AIRCRAFT_FACTORY, "COMMON_UNIT_AIRCRAFT_INFO", "Aircraft",
     "2035"},
};

class Barrack {
public:
    static game::eBuildingKind FactoryOf(const game::ObjID& unit);  // INVALID: nobody trains that
    static bool CanTrain(const game::ObjID& unit, int level);       // of its factory
    static Price PriceFor(const game::ObjID& unit, std::int64_t count);
    static std::int64_t SecondsFor(const game::ObjID& unit, std::int64_t count);

    // Times are game time in milliseconds.
    bool IsBusy(const game::ObjID& unit) const { return m_work.contains(unit.Category()); }
    game::answer::GS_BUILDING_PRODUCT_ACK Train(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now);
    std::vector<game::ObjID> TakeReady(std::int64_t now);  // since the last time, how many in Value1
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);
    std::vector<game::answer::INFO_TIMEDTASK> Work() const;

    // What a defeat has damaged is repaired for nothing, in the time of its table, and ready together.
    static bool IsRepaired(const game::ObjID& unit) { return unit.Category() != game::EnumCategory::Soldier; }
    game::answer::INFO_TIMEDTASK Repair(const std::vector<game::ObjID>& machines, std::int64_t now);
    std::vector<game::ObjID> TakeRepaired(std::int64_t now);

    void Begin(std::int64_t now) { m_drillTime = now; }
    bool IsIdle(int level, std::int64_t now) const;               // a drill is due
    std::vector<game::ObjID> Drill(int level, std::int64_t now);  // its reward; empty when none is due

    game::answer::INFO_ASSET Food() const;
    void AddFood(std::int64_t amount) { m_food += amount; }

private:
    std::int64_t m_food = 12'000;
    std::map<game::EnumCategory, game::answer::INFO_TIMEDTASK> m_work;
    game::answer::INFO_TIMEDTASK m_repair;
    std::vector<game::ObjID> m_damaged;  // what it is about; empty: there is none
    int m_tasks = kMillion;
    std::int64_t m_drillTime = 0;  // the last one
};

}  // namespace peer
