/*
 * Checks how soldiers are dealt out by strength and points, and how totals are put together from
 * squads, reserve and hospital. The first test works on a bare pool; the other two send the
 * holdings in as a notification and then ask the containers and the rules that build on them. A
 * recruit costs 3 points here and a veteran 10, and a hero has 100. Tanks are present in all three
 * tests, as units of another category that must not slip into the results for soldiers.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadRules.h"
#include "model/troops/UnitContainer.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

constexpr std::uint64_t kVeteran = ObjID::MakeContentID(EnumCategory::Soldier, 3);
constexpr std::uint64_t kRecruit = ObjID::MakeContentID(EnumCategory::Soldier, 1);
constexpr std::uint64_t kTank = ObjID::MakeContentID(EnumCategory::Vehicle, 1);

struct Squads : testing::Test {
    Squads() {
        LoadSample<COMMON_UNIT_SOLDIER_INFO>(R"(
            [TABLE]
            KIND  Tier  Properties
            1     1     (CC.2034:BASE:3)
            3     3     (CC.2034:BASE:10)
        )");
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Properties
            1     1   (CP.2034:BASE:100)
            2     1   (CP.2034:BASE:100)
            [DEFAULT]
            KIND  UnitType
            1     Soldier
            2     Soldier
        )");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nSQUAD_UNIT_SLOT_LIMIT 2\n");
    }
    static answer::INFO_UNIT Units(std::uint64_t unit, int count) {
        return {.ContentID = static_cast<std::int64_t>(unit), .Count = count};
    }
};

TEST_F(Squads, GetTheStrongestUnitsThatFit) {
    struct Case {
        const char* name;
        std::int64_t capacity;
        int limit;
        std::vector<ObjID> assigned;
    };
    // With 100 points, 8 veterans cost 80 and 6 recruits 18; the last 2 points buy nothing. With 9
    // points no veteran fits, and the choice moves on to recruits instead of ending there.
    const Case cases[] = {
        {"the rest goes to weaker ones", 100, 2, {ObjID(kVeteran, 8), ObjID(kRecruit, 6)}},
        {"one kind only", 100, 1, {ObjID(kVeteran, 8)}},
        {"too few points for the strongest", 9, 2, {ObjID(kRecruit, 3)}},
        {"none", 0, 2, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // AssignUnits takes what it assigns out of the pool, so each case needs a fresh one.
        Util::UnitPool pool{{kVeteran, 8}, {kRecruit, 50}, {kTank, 9}};
        EXPECT_EQ(Util::AssignUnits(pool, EnumCategory::Soldier, c.capacity, c.limit), c.assigned);
        // The pool starts with 8 + 50 + 9 = 67 units. In the first case 14 are assigned, and 53
        // must be left.
        std::int64_t left = 67;
        for (const ObjID& unit : c.assigned) left -= unit.Value1();
        EXPECT_EQ(pool[kVeteran] + pool[kRecruit] + pool[kTank], left);
    }
}

TEST_F(Squads, ShareTheUnitsInTheOrderOfTheirHeroes) {
    std::vector<answer::INFO_SQUAD> squads;
    std::vector<ObjID> heroes;
    for (const int i : {1, 2}) {
        heroes.emplace_back(EnumCategory::Hero, i);
        squads.push_back({.GameObjID = ObjID(EnumCategory::Squad, 0, i),
                          .Heroes = {{.HeroID = heroes.back(), .LV = 1, .SquadID = i}},
                          .Units = {Units(kVeteran, i)}});
    }
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = squads, .Units = {Units(kVeteran, 8), Units(kTank, 3)}});
    const auto squad = User::SquadContainer().GetData(squads[1].GameObjID);
    EXPECT_EQ(squad->GetControlPoint(), 20);
    // The 2 is the number of veterans; their tier is 3.
    EXPECT_EQ(squad->GetHighestTierUnitInfo(), std::pair(EnumCategory::Soldier, std::int64_t{2}));
    EXPECT_EQ(User::SquadContainer().GetCount(squads[1].GameObjID, EnumCategory::Hero), 1);
    // This counts the reserve alone, without the 3 veterans in squads.
    EXPECT_EQ(User::UnitContainer().GetCount(EnumCategory::Soldier), 8);
    // Hero 1 comes first and gets his own veteran and the 8 in reserve. A tenth would fit his 100
    // points, but the veterans of hero 2 aren't free yet. When his turn comes, hero 2 gives up his
    // 2 and takes the same number again.
    const auto changes = Util::CollectAutoAssignSquadLists(heroes);
    ASSERT_EQ(changes.size(), 2u);
    EXPECT_EQ(changes[0].regist, std::vector{ObjID(kVeteran, 9)}) << "with the one that he had";
    EXPECT_EQ(changes[1].unregister, std::vector{ObjID(kVeteran, 2)});
    EXPECT_EQ(changes[1].regist, std::vector{ObjID(kVeteran, 2)});
}

TEST_F(Squads, CountWithTheUnitsInReserveAndUnderRepair) {
    const ObjID hospital = BuildingContainer::IDOf(eBuildingKind::HOSPITAL);
    // The hospital's soldiers come from three sources: 10 in Goods, 100 in RepairUnits and 1000 in
    // the timed task that names this building.
    const answer::INFO_BUILDING_DESC_REPAIR units{.Goods = {ObjID(kRecruit, 10)},
                                                  .RepairUnits = {ObjID(kVeteran, 100), ObjID(kTank, 5000)}};
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Buildings = {{.BuildingID = hospital, .LV = 1, .Description = ToBytes(units)}},
        .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 1), .Units = {Units(kVeteran, 1), Units(kTank, 2)}}},
        .Units = {Units(kVeteran, 20'000), Units(kTank, 3)},
        .TimedTask = {{.TaskUID = 1,
                       .GameObjID = hospital,
                       .EndTime = 99'999'999,
                       .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair),
                       .Properties = R"-({"Units":"(1006000000000000001;1000)"})-"}}});
    EXPECT_EQ(Util::GetUnitCountInHospital(EnumCategory::Soldier), 1110);
    // To the 1110 in hospital come 20,000 in reserve and 1 in a squad.
    EXPECT_EQ(Util::GetUnitCountAll(EnumCategory::Soldier), 21'111);
    // These are the 3 in reserve and the 2 in the squad; the 5000 in the hospital's record stay
    // out.
    EXPECT_EQ(Util::GetUnitCountAll(EnumCategory::Vehicle), 5) << "he has no workshop";
}

}  // namespace
}  // namespace game
