/*
 * Loads small samples into the tables and reads them back through the interfaces that the game
 * uses. QdtManager picks the table by category, or for cities and towers by kind, and returns the
 * row as the wanted interface, or null. LoadSample fills tables that are reached through
 * Instance(), so their rows are shared within the program. Failed lookups are told apart by their
 * log lines, and takeLog empties the log each time it is read.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/CLIENT_LAB_UI_TECHTREE_BATTLE_INFO.h"
#include "data/tables/COMMON_MISSILE_PRODUCT_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "data/tables/COMMON_SIEGE_WORLDWAR_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Soldier 1 points to public row 7. Soldier 2 points to row 8, which does not exist, so what it
// would take from there must fall back to defaults. The vehicle has nothing but a tier.
struct BattleUnits : testing::Test {
    BattleUnits() {
        LoadSample<COMMON_UNIT_PUBLIC_INFO>(R"(
            [TABLE]
            KIND  Name      Scale    UnitType
            7     RIFLEMAN  (2,2,2)  Unit_Sniper
        )");
        LoadSample<COMMON_UNIT_SOLDIER_INFO>(R"(
            [TABLE]
            KIND  Tier  PublicInfoKIND  Attacks               IsDestoryable  MaxLife  BattlePower
            1     3     7               (BattleAttack.1001)   -1             500      12
            2     4     8               -                     2              600      13
        )");
        LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND Tier\n1 5");
    }
};

TEST_F(BattleUnits, AnswerFromTheirRowOrThePublicOne) {
    const auto* const rifleman = QdtManager::GetQDTUnit<IQDTBattleUnit>(ObjID(EnumCategory::Soldier, 1));
    ASSERT_TRUE(rifleman);
    EXPECT_EQ(rifleman->GetCategory(), EnumCategory::Soldier);
    EXPECT_EQ(rifleman->GetLevel(), 1);
    // Name, scale and unit type come from public row 7; the life below is the soldier's own.
    EXPECT_EQ(rifleman->GetName(), "RIFLEMAN");
    EXPECT_EQ(rifleman->GetScale(), engine::Vec3(2));
    EXPECT_EQ(rifleman->GetUnitType(), EnumUnitType::Unit_Sniper);
    EXPECT_EQ(rifleman->GetMaxLife(), 500);
    EXPECT_EQ(rifleman->GetWeapons(0).size(), 1u);
    // An index without weapons gives an empty list, not an error.
    EXPECT_TRUE(rifleman->GetWeapons(1).empty());
    // The column holds -1, which counts as true.
    EXPECT_TRUE(rifleman->GetIsDestroyable());
    EXPECT_FALSE(rifleman->IsAttackableUnit());

    // Public row 8 is missing: the name is empty, the scale is 1 so that the unit keeps its size,
    // and there is no pathing layer.
    const auto* const nameless = COMMON_UNIT_SOLDIER_INFO::Instance().GetTABLE(2);
    EXPECT_EQ(nameless->GetName(), "");
    EXPECT_EQ(nameless->GetScale(), engine::Vec3(1));
    EXPECT_EQ(nameless->GetUnitType(), EnumUnitType::Unit_None);
    EXPECT_EQ(nameless->GetPathingLayer(), -1);
    EXPECT_TRUE(nameless->IsAttackableUnit());
    EXPECT_TRUE(COMMON_UNIT_VEHICLE_INFO::Instance().GetTABLE(1)->IsAttackableUnit());

    const IBuildingInfoData& barracks = COMMON_UNIT_SOLDIER_INFO::Instance();
    EXPECT_EQ(barracks.GetBuildingInfoData(1)->tier, 3);
    EXPECT_FALSE(barracks.GetBuildingInfoData(3));
    // A missing row answers tier 0, so callers need no null check here.
    EXPECT_EQ(barracks.GetTier(3), 0);
}

TEST_F(BattleUnits, AreFoundByTheirCategory) {
    // Drops the lines of earlier tests, so that the checks below see just their own.
    engine::takeLog();
    EXPECT_EQ(QdtManager::GetQDT<IQDTIdentity>(EnumCategory::Vehicle, 1)->GetTier(), 5);
    EXPECT_EQ(QdtManager::GetQDT<IQDTProductObject>(EnumCategory::Soldier, 1)->GetTier(), 3);
    // NoneCategory is a quiet null, while a real category without the row is logged.
    EXPECT_FALSE(QdtManager::GetQDT<IQDTIdentity>(EnumCategory::NoneCategory, 1));
    EXPECT_TRUE(engine::takeLog().empty());
    EXPECT_FALSE(QdtManager::GetQDT<IQDTIdentity>(EnumCategory::Item, 5));
    EXPECT_TRUE(engine::takeLog().at(0).ends_with("Can't find a Catetory: Item, Kind: 5"));

    int calls = 0;
    // True ends the walk: two soldiers are loaded, but the second is not visited, and ForEachUnit
    // passes the true on.
    const auto first = [&](const IQDTBattleUnit&) { return ++calls == 1; };
    EXPECT_TRUE(QdtManager::ForEachUnit(EnumCategory::Soldier, first));
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(QdtManager::ForEachUnit(EnumCategory::NoneCategory, first));
}

TEST(Products, AnswerFromTheirRow) {
    LoadSample<COMMON_MISSILE_PRODUCT_INFO>(R"(
        [TABLE]
        KIND  Tier   Name  NameDesc  Consumptions
        1     65535  M_1   M_1_DESC  (Resource.1:5)
    )");
    const auto* const missile = QdtManager::GetQDT<IQDTProductObject>(EnumCategory::Missile, 1);
    ASSERT_TRUE(missile);
    // The highest 16-bit number; read as a signed one it would become -1.
    EXPECT_EQ(missile->GetTier(), 65535);
    EXPECT_EQ(missile->GetDesc(), "M_1_DESC");
    EXPECT_EQ(missile->GetConsumptions().size(), 1u);
    // The sample has no such column, which reads as an empty list.
    EXPECT_TRUE(missile->GetBuffProperties().empty());
}

TEST(Cities, StandInTheTableOfTheirKind) {
    // Both city tables get the same rows, so a lookup can succeed in either, and comparing
    // pointers below shows which of them answered: 7 belongs to the first, 1007 to the second.
    const char* const sample = R"(
        [TABLE]
        KIND  Grade  PosX  PosZ
        7     2      100   200
        8     3      1     1
        1007  2      5     5
        [CITYGRADE]
        KIND  TowerPos
        2     (-5,0,0)(5,0,0)(0,0,5)
        [TOWER]
        KIND  LinkCity     Pos
        31    (City.7)     TOP
        32    (City.7)     BOTTOM
        33    (City.7)     TOP
        1031  (City.1007)  LEFT
    )";
    LoadSample<COMMON_SIEGE_INFO>(sample);
    LoadSample<COMMON_SIEGE_WORLDWAR_INFO>(sample);
    EXPECT_EQ(QdtManager::GetQDTSiege<IQDTCity>(EnumCategory::City, 7), COMMON_SIEGE_INFO::Instance().GetTABLE(7));
    EXPECT_EQ(QdtManager::GetQDTCity<IQDTCity>(1007), COMMON_SIEGE_WORLDWAR_INFO::Instance().GetTABLE(1007));
    EXPECT_FALSE(QdtManager::GetQDTCity<IQDTCity>(999));
    // The row is there, but a city is not a tower, so the cast gives null.
    EXPECT_FALSE(QdtManager::GetQDTCity<IQDTTower>(7));
    // Towers 31 and 33 both stand at the TOP of city 7; the later row wins.
    EXPECT_EQ(QdtManager::GetQDTTower<IQDTTower>(std::uint64_t{7}, EnumCityTowerPos::TOP)->GetKIND(), 33);

    const struct {
        int city, tower;
        engine::Vec3 position;
        // A tower stands at its city's position plus the grade's offset for its side. City 7 is at
        // (100, 0, 200) and TOP takes the third offset, (0, 0, 5), which gives (100, 0, 205).
        // BOTTOM lies past the three offsets, so the city's own position is returned, as for an
        // unknown tower. Without a grade or a city the answer is zero. In the last case city and
        // tower are in different tables, which gives zero without a log line.
        std::string logged;  // end of the only log line; empty: nothing is logged
    } towers[] = {
        {7, 31, {100, 0, 205}, ""},
        {7, 32, {100, 0, 200}, "COMMON_SIEGE_INFO.partial find tower pos out of index"},
        {7, 99, {100, 0, 200}, "COMMON_SIEGE_INFO.partial find tower data fail - tower kind : 99"},
        {8, 31, {0, 0, 0}, "COMMON_SIEGE_INFO.partial find grade data fail - grade : 3"},
        {9, 99, {0, 0, 0}, "COMMON_SIEGE_INFO.partial find city data fail - city kind : 9"},
        {1007, 1031, {0, 0, 5}, ""},
        {7, 1031, {0, 0, 0}, ""},
    };
    for (const auto& c : towers) {
        SCOPED_TRACE(testing::Message() << c.city << " " << c.tower);
        engine::takeLog();
        EXPECT_EQ(QdtManager::GetCityTowerPosition(c.city, c.tower), c.position);
        const auto log = engine::takeLog();
        // Stops before log[0] is read from an empty log.
        ASSERT_EQ(log.size(), c.logged.empty() ? 0u : 1u);
        if (!log.empty()) EXPECT_TRUE(log[0].ends_with(c.logged)) << log[0];
    }
}

TEST(TechTree, PutsEachResearchIntoItsCell) {
    CLIENT_LAB_UI_TECHTREE_BATTLE_INFO tree;
    // The sample names two slots; WriteTableText puts them into the full layout that LoadText
    // reads.
    tree.LoadText(WriteTableText(tree.Layout(), R"(
        [TABLE]
        INDEX  Slot01     Slot03
        0      (Lab.9)    -
        1      (Lab.10)   -
        2      (Item.5)   (GuildLab.3)(Parent.1:1)(Lab.11)(Parent.2:1)
    )"),
                  "tree");
    tree.PostLoad();
    tree.PostLoad();  // runs again when the table is loaded again
    // Neither the second PostLoad nor row 0 may add to the count.
    EXPECT_EQ(tree.TotalRowCount(), 2);
    EXPECT_FALSE(tree.GetTABLE(0));
    EXPECT_EQ(tree.GetTREENODE(1, 1)->Kind(), 10u);
    // An item is no research, so the cell holds content 0.
    EXPECT_EQ(tree.GetTREENODE(2, 1)->contentID, 0u);
    const TechTreeNode* const node = tree.GetTREENODE(2, 3);
    ASSERT_TRUE(node);
    // Lab.11 replaces GuildLab.3 in the same cell, while the parents on both sides of it are all
    // kept, in their order.
    EXPECT_EQ(node->contentID, ObjID::MakeContentID(EnumCategory::Lab, 11));
    EXPECT_EQ(node->parents, (std::vector<TechTreeNode::Cell>{{1, 1}, {2, 1}}));
    // Slots run on into the next row: with five to a row, slot 8 of row 1 is slot 3 of row 2.
    EXPECT_EQ(tree.GetTREENODE(1, 8), node);
    EXPECT_FALSE(tree.GetTREENODE(0, 3));
}

}  // namespace
}  // namespace game
