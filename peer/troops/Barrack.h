// A player's barrack and factories, which train soldiers and build machines. Tables such as COMMON_UNIT_SOLDIER_INFO
// say what a unit costs and how many seconds it takes. The units of an order join the reserve together. From the
// barrack's third level on, soldiers in it begin to loaf about after a while, until the player drills them, which
// brings the rewards in COMMON_BUILDING_BARRACK_INFO. Machines that defeats have damaged are repaired here, too.
//     if (!barrack.IsBusy(unit) && Pay(me, Barrack::PriceFor(unit, count))) answer = barrack.Train(request, now);
//     for (const ObjID& units : barrack.TakeReady(now)) squads.Join(units);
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
    std::string_view table, name, points;  // of the units; `points`: the kind that a hero needs to lead them
};
inline constexpr Factory kFactories[] = {
    {game::EnumCategory::Soldier, game::eBuildingKind::BARRACK, "COMMON_UNIT_SOLDIER_INFO", "Soldier", "2034"},
    {game::EnumCategory::Vehicle, game::eBuildingKind::VEHICLE_FACTORY, "COMMON_UNIT_VEHICLE_INFO", "Vehicle", "2035"},
    {game::EnumCategory::Aircraft, game::eBuildingKind::AIRCRAFT_FACTORY, "COMMON_UNIT_AIRCRAFT_INFO", "Aircraft",
     "2035"},
};

class Barrack {
public:
    static game::eBuildingKind FactoryOf(const game::ObjID& unit);  // INVALID: nobody trains such units
    static bool CanTrain(const game::ObjID& unit, int level);       // level: of its factory
    static Price PriceFor(const game::ObjID& unit, std::int64_t count);
    static std::int64_t SecondsFor(const game::ObjID& unit, std::int64_t count);

    // Times are game time in milliseconds.
    bool IsBusy(const game::ObjID& unit) const { return m_work.contains(unit.Category()); }
    game::answer::GS_BUILDING_PRODUCT_ACK Train(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now);
    std::vector<game::ObjID> TakeReady(std::int64_t now);  // since the last call; Value1 says how many
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);
    std::vector<game::answer::INFO_TIMEDTASK> Work() const;

    // Repairs of machines that a defeat has damaged are free of charge. They take as long as the machines' tables say,
    // and all end together.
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
    std::vector<game::ObjID> m_damaged;  // machines under repair; empty: there are none
    int m_tasks = kMillion;
    std::int64_t m_drillTime = 0;  // when the last drill was
};

}  // namespace peer
