#include <gtest/gtest.h>

#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/messages/Nested.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/INFO_COMBAT.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_UNIT.h"
#include "tools/TableWriter.h"
#include "world/battle/BattleDataManager.h"
#include "world/battle/DistrictBattle.h"

namespace game {
namespace {

TEST(DistrictBattles, DivideSquadsIntoUnits) {
    using enum EnumCategory;
    const struct {
        EnumCategory category;
        std::int64_t count;
        std::vector<std::int64_t> units;
    } cases[] = {
        {Soldier, 1, {1}},
        {Soldier, 5, {2, 3}},
        {Soldier, 10, {3, 3, 4}},
        {Soldier, 50, {12, 12, 12, 14}},
        {Soldier, 100, {20, 20, 20, 20, 20}},
        {Soldier, 999'999, {83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83336}},
        {Vehicle, 7, {7}},
        {Vehicle, 12, {6, 6}},
        {Aircraft, 150, {50, 50, 50}},
        {Hero, 3, {1}},
        {Vehicle, 0, {}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(DistrictBattle::SplitUnitCount(c.category, c.count), c.units)
            << static_cast<int>(c.category) << " x " << c.count;
    }
}

TEST(DistrictBattles, TellTheLibraryWhoFightsWhere) {
    LoadSample<COMMON_DISTRICT_INFO>("[DISTRICTBATTLE]\nKIND BattleMapKind\n3 8\n4 9");
    LoadSample<COMMON_BATTLE_MAP_INFO>("[TABLE]\nKIND MapVersion\n8 6");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND MaxLife\n1 500");
    User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 77);
    const ObjID soldiers = ObjID(EnumCategory::Soldier, 1).ModValue2(5).ModUnitGradeLevel(2).ModUnitLevel(9);
    const DistrictBattle::Squads squads{{ObjID(EnumCategory::Hero, 5, 1, 1)}, {soldiers}};
    EXPECT_TRUE(DistrictBattle::CreateData(4, squads).empty());  // its map is missing

    BattleDataManager::DestroyInstance();
    const Nested<proto::BT_BATTLE_ENTER_DATA> enter(DistrictBattle::CreateData(3, squads));
    ASSERT_TRUE(enter);
    EXPECT_TRUE(BattleDataManager::Instance().IsInitialized()) << "no server sends tables for it";
    BattleDataManager::DestroyInstance();
    const Nested<proto::BT_BATTLE_INIT_DATA> init(enter->InitData());
    ASSERT_TRUE(init);
    const proto::INFO_COMBAT_BATTLE_DATA& battle = *init->InitData();
    const ObjID combat(battle.CombatID()), story(battle.StoryID());
    EXPECT_EQ(combat.ContentID(), ObjID::MakeContentID(EnumCategory::Combat, EnumBattle::BATTLE_DISTRICT, 0, 8));
    EXPECT_EQ(combat.DatabaseID(), story.DatabaseID() + 1);  // numbered as they are made
    EXPECT_EQ(battle.BattleMapFileVersion(), 6);

    const auto& attacker = battle.Attacker()[0];
    EXPECT_EQ(ObjID(attacker.UserID()), User::UserBaseData().MyObjID);
    EXPECT_EQ(attacker.CombatAIState()[1], 1);  // the player fires
    ASSERT_EQ(attacker.SquardData().size(), 2u);
    EXPECT_EQ(ObjID(attacker.SquardData()[1].SquardID()).KIND(), 2u);
    const auto& units = attacker.SquardData()[1].EngagedUnits();
    ASSERT_EQ(units.size(), 2u);
    EXPECT_EQ(units[1].Level(), 9);
    EXPECT_EQ(units[1].GradeLevel(), 2);
    EXPECT_EQ(units[1].StatusData()->UnitCount(), 3);
    EXPECT_EQ(units[1].StatusData()->TotalHealth(), 1500);

    const auto& defender = battle.Defender()[0];
    EXPECT_EQ(ObjID(defender.UserID()), story);
    EXPECT_TRUE(defender.SquardData().empty());
    EXPECT_EQ(defender.CombatAIState()[1], 0);
}

}  // namespace
}  // namespace game
