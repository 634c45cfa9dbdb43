#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/Holdings.h"
#include "model/player/CUserBattlePower.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(BattlePower, AddsUpWhatTheServerSays) {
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
    const ObjID squad(EnumCategory::Squad, 0, 1), soldiers(EnumCategory::Soldier, 1, 10);
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .Squads = {{.GameObjID = squad,
                    .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 1), .LV = 1, .SquadID = 1}},
                    .Units = {{.ContentID = static_cast<std::int64_t>(soldiers.ContentID()), .Count = 10}}}}});
    const std::vector squads = {squad}, units = {soldiers};
    EXPECT_EQ(CUserBattlePower::CalcSquadsBattlePower(squads), 507);
    EXPECT_EQ(CUserBattlePower::CalcSquadsBattlePower(squads, true), 500);
    EXPECT_EQ(CUserBattlePower::CalcSquadsDepartureBattlePower(squads), 1507);
    EXPECT_EQ(CUserBattlePower::CalcSquadsBattlePowerVirtual(squads, units), 1507);
    EXPECT_EQ(CUserBattlePower::CalcSquads_InnerBattlePower(squads), 530);
    EXPECT_EQ(CUserBattlePower::CalcSquads_InnerBattlePowerVirtual(squads, units), 530);
}

}  // namespace
}  // namespace game
