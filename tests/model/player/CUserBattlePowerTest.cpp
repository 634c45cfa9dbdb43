/*
 * Checks the battle power worked out from resource points, from squads and from single units. Each
 * test loads small tables and sends the holdings first, because the static functions of
 * CUserBattlePower read both from global state. The figures are chosen so that every part of a sum
 * can be recognised in the result.
 */
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/player/CUserBattlePower.h"
#include "model/troops/UnitContainer.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(BattlePower, AddsUpWhatTheServerSays) {
    // Points 300 to 307 get 10 to 80. Only the first six count, 10 + 20 + 30 + 40 + 50 + 60 = 210,
    // so the last two would show at once if they were added.
    for (int i = 0; i < 8; ++i) Give(static_cast<EnumResourcePoint>(300 + i), 10 * (i + 1));
    EXPECT_EQ(CUserBattlePower::GetBattlePower(), 210) << "300 to 305";
    EXPECT_EQ(CUserBattlePower::GetBattlePower(EnumResourcePoint::BattlePowerMax), 0);
}

TEST(BattlePower, OfASquadIsThatOfItsHeroAndUnits) {
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND BattlePower\n1 50\n");
    LoadSample<COMMON_HERO_INFO>(R"(
        [TABLE]
        KIND  LV  BattlePower  Properties
        1     1   7            (BaseDamage.0:ADD:300)(Defense.0:ADD:600)(MaxLife.0:ADD:900)
    )");
    LoadSample<COMMON_CONST_INFO>("[CONST]\nTROOP_BATTLEPOWER_UNIT_VALUE 3\n");
    // The last number of the soldiers' ObjID is their amount, which the Virtual functions get from
    // here and not from the squad.
    const ObjID squad(EnumCategory::Squad, 0, 1), soldiers(EnumCategory::Soldier, 1, 10);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = squad,
                    .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 1), .LV = 1, .SquadID = 1}},
                    .Units = {{.ContentID = static_cast<std::int64_t>(soldiers.ContentID()), .Count = 10}}}}});
    const std::vector squads = {squad}, units = {soldiers};
    // Ten soldiers at 50 make 500, and the hero adds 7.
    EXPECT_EQ(CUserBattlePower::CalcSquadsBattlePower(squads), 507);
    // The flag leaves the hero out.
    EXPECT_EQ(CUserBattlePower::CalcSquadsBattlePower(squads, true), 500);
    // On departure only the units are multiplied by TROOP_BATTLEPOWER_UNIT_VALUE: 500 * 3 + 7.
    EXPECT_EQ(CUserBattlePower::CalcSquadsDepartureBattlePower(squads), 1507);
    EXPECT_EQ(CUserBattlePower::CalcSquadsBattlePowerVirtual(squads, units), 1507);
    // Here the hero's own 7 isn't added. The extra 30 is 6 percent of 500, which agrees with the
    // mean of his 300, 600 and 900 read as ten-thousandths.
    EXPECT_EQ(CUserBattlePower::CalcSquads_InnerBattlePower(squads), 530);
    EXPECT_EQ(CUserBattlePower::CalcSquads_InnerBattlePowerVirtual(squads, units), 530);
}

TEST(BattlePower, OfUnitsInAFightCountsWhatTheyCanDo) {
    // The mean of 10 and 31 is 20.5; it is cut to 20 before the coefficient is applied.
    LoadSample<COMMON_BATTLE_ATTACK_INFO>("[TABLE]\nKIND BaseDamage\n1 10\n2 31\n");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>(
        "[TABLE]\nKIND Tier MaxLife Defense Attacks\n1 1 300 40 (BattleAttack.1)(BattleAttack.2)\n2 2 100 0 -\n");
    LoadSample<COMMON_CONST_INFO>(
        "[CONST]\nBATTLE_POWER_COEFFICIENT_BASEDAMAGE 20000\nBATTLE_POWER_COEFFICIENT_DEFENSE 10000\n"
        "BATTLE_POWER_COEFFICIENT_MAXLIFE 1000\nBATTLE_POWER_SOLDIER_RATIO 5000\n");
    const ObjID soldiers(EnumCategory::Soldier, 1, 10);
    // Units in a squad and those outside it are counted together, 10 + 5 of KIND 1.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = ObjID(EnumCategory::Squad, 0, 1),
                    .Units = {{.ContentID = static_cast<std::int64_t>(soldiers.ContentID()), .Count = 10}}}},
        .Units = {{.ContentID = static_cast<std::int64_t>(soldiers.ContentID()), .Count = 5},
                  {.ContentID = static_cast<std::int64_t>(ObjID(EnumCategory::Soldier, 2).ContentID()), .Count = 3}}});
    // 20 * 2 + 40 + 300 / 10 for each of fifteen, 100 / 10 for each of three; half of it for soldiers.
    EXPECT_EQ(CUserBattlePower::GetUnitBattlePower(), 825 + 15);
    // The higher tier wins even when outnumbered: three of tier 2 against fifteen of tier 1.
    EXPECT_EQ(User::UnitContainer().GetHighestTierUnitInfo(), std::pair(EnumCategory::Soldier, std::int64_t{3}));
}

}  // namespace
}  // namespace game
