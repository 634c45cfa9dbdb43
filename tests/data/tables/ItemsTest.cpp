/*
 * Checks lookups in the item, equipment, crafting, awakening and unit buff tables. Each test hands
 * LoadSample a few rows as text and compares the answers with what can be read off those rows.
 * Some tables draw on others, so order matters: the equipment fixture has its client and set
 * tables loaded before it calls PostLoad, and the crafting test builds on that fixture, since
 * recipes are grouped by the sets of the equipment they make. Many rows are out of order, so the
 * expected lists also pin down the order of results.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_UNIT_BUFF_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Keeps the order of the rows, so comparing the result with a vector checks order as well as
// content.
std::vector<std::int64_t> Kinds(const auto& rows) {
    std::vector<std::int64_t> kinds;
    for (const auto* const row : rows) kinds.push_back(row->KIND);
    return kinds;
}

TEST(Items, AreFoundByWhatTheyGive) {
    const auto& items = LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type         Properties                              Consumptions
        30    SHIELD       (Buff.5)                                (Resource.5:70)(Resource.5:80)
        10    SHIELD       -                                       -
        21    RESOURCE     (Resource.1:5)(Resource.6:100)          -
        20    RESOURCE     (Resource.6:1)                          -
        22    NORMAL       (Resource.6:1)                          -
        23    RESOURCE     (Resource.1:6)                          -
        43    CUSTOMIZING  (Customizing.0:30)(Customizing.7:30)    -
        42    CUSTOMIZING  (Item.9)(Customizing.7:0)(Customizing.8:0)  -
        41    CUSTOMIZING  (Customizing.7:0)                       -
        [GUILDMARKET]
        Product      Consumptions
        (Item.10)    (Resource.1:3)
        (Item.20:5)  (Resource.1:4)
    )");
    // Sorted by KIND, although 30 stands before 10 in the table.
    EXPECT_EQ(Kinds(items.GetItemShields()), (std::vector<std::int64_t>{10, 30}));
    // Type and property must both fit: 22 gives Resource.6 but is NORMAL, and 23 is a RESOURCE
    // item that gives only Resource.1. In 21 the second property is the one that matches.
    EXPECT_EQ(Kinds(items.REPO_VIPPOINT()), (std::vector<std::int64_t>{20, 21}));
    EXPECT_TRUE(items.GetItemPieces().empty());
    EXPECT_EQ(Kinds(items.GetItemCustomizings(7)), (std::vector<std::int64_t>{43, 42, 41}));
    // Customizing.8 occurs only in 42, behind Customizing.7, and the item is listed under 7 alone.
    EXPECT_TRUE(items.GetItemCustomizings(8).empty());
    // The flag chooses between a value of 0 (true) and one such as 30 (false). Both 42 and 41 have
    // 0, and the one listed first is returned.
    EXPECT_EQ(items.GetItemCustomizing(7, true), items.GetTABLE(42));
    EXPECT_EQ(items.GetItemCustomizing(7, false), items.GetTABLE(43));
    EXPECT_FALSE(items.GetItemCustomizing(8, true));

    // Item 30 names Resource.5 twice, with 70 and 80; the first counts, and the two are not added
    // up. A resource it doesn't name costs 0.
    EXPECT_EQ(items.GetTABLE(30)->GetConsumptionValue(ObjID::MakeContentID(EnumCategory::Resource, 5)), 70);
    EXPECT_EQ(items.GetTABLE(30)->GetConsumptionValue(ObjID::MakeContentID(EnumCategory::Resource, 6)), 0);
    EXPECT_EQ(items.GetTABLE(30)->GetBuffProperties().size(), 1u);
    EXPECT_TRUE(items.GetGUILDMARKET(ObjID::MakeContentID(EnumCategory::Item, 10)));
    // The product is Item.20:5, and its count keeps it from being found under the plain content
    // id.
    EXPECT_FALSE(items.GetGUILDMARKET(ObjID::MakeContentID(EnumCategory::Item, 20)));
}

// The member initializer loads the equipment rows before the constructor body loads the client and
// set tables, so PostLoad runs when all three are filled.
struct Equipment : testing::Test {
    Equipment() {
        LoadSample<CLIENT_ITEM_EQUIP_INFO>(R"(
            [TABLE]
            KIND  HEROKIND  IsSpecialEquip
            11    0         0
            12    0         1
            13    0         2
            14    5         0
        )");
        // Set 3 alone gets a row; the crafting test relies on set 4 having none.
        LoadSample<COMMON_ITEM_EQUIP_SET_INFO>("[DEFAULT]\nKIND Tier\n3 1");
        equipment.PostLoad();
    }
    COMMON_ITEM_EQUIP_INFO& equipment = LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Pos  SetGroup  Tier  ITEM_SORTING_GROUP  ITEM_SORTING_GROUP2
        13    1   2     1    3         1     0                   0
        11    2   2     1    4         1     0                   0
        11    1   2     1    3         1     3                   17
        12    1   2     2    3         1     0                   0
        14    1   2     3    5         1     0                   0
        20    5   0     9    8         1     0                   0
        20    7   0     9    8         1     0                   0
    )");
};

TEST_F(Equipment, OfTheCommanderIsListedBySet) {
    // Only IsSpecialEquip 1 makes a piece special: 11 has 0 and 13 has 2, and both are in the
    // ordinary list.
    EXPECT_EQ(Kinds(equipment.GetCommanderEquipListBySetGroup(3, 1, false)), (std::vector<std::int64_t>{11, 13}));
    // Level 1 stands for the piece, although the row of level 2 comes earlier in the table.
    EXPECT_EQ(equipment.GetCommanderEquipListBySetGroup(3, 1, false)[0]->LV, 1);
    EXPECT_EQ(Kinds(equipment.GetCommanderEquipListBySetGroup(3, 1, true)), (std::vector<std::int64_t>{12}));
    EXPECT_TRUE(equipment.GetCommanderEquipListBySetGroup(4, 1, false).empty()) << "only a piece's first level counts";
    EXPECT_TRUE(equipment.GetCommanderEquipListBySetGroup(5, 1, false).empty());  // the commander has no look for it
    // Wider than the lists above: set 4 is in it though it occurs only at level 2, and so is set
    // 5. Set 8 stays out, as its rows have Type 0.
    EXPECT_EQ(equipment.GetRepoCommanderSetGroup(), (std::set<std::int64_t>{3, 4, 5}));
    EXPECT_EQ(equipment.GetSetGroupByPos(1), 3);
    // Only Type 0 rows use position 9, so there is no commander set to name and the answer is 0.
    EXPECT_EQ(equipment.GetSetGroupByPos(9), 0);
    EXPECT_EQ(equipment.GetRepoHeroPos(), (std::set<std::int64_t>{9}));
}

TEST_F(Equipment, KnowsItsLevels) {
    // The limits come from the rows present: 20 has just levels 5 and 7.
    EXPECT_EQ(equipment.TryGetMinLevel(20), 5);
    EXPECT_EQ(equipment.TryGetMaxLevel(20), 7);
    EXPECT_FALSE(equipment.TryGetMaxLevel(21));
    EXPECT_TRUE(equipment.IsMaxLevel(20, 7));
    EXPECT_FALSE(equipment.IsMaxLevel(20, 5));
    const auto* const row = QdtManager::GetQDT<IQDTIdentity>(EnumCategory::Equipment, 11, 1);
    ASSERT_TRUE(row);
    // The shared interface answers tier 0 although the Tier column of this row holds 1, so the two
    // are not interchangeable.
    EXPECT_EQ(row->GetTier(), 0);
    // The expected key is 3 * 100000 + 17, from the two sorting groups of the level 1 row.
    EXPECT_EQ(equipment.GetTABLE(11, 1)->GetSortKey(), 300017u);
}

TEST_F(Equipment, IsMadeBySetAndFactory) {
    auto& recipes = LoadSample<COMMON_ITEM_CRAFT_INFO>(R"(
        [TABLE]
        KIND  Requirements                    Product
        11    (Building.103:5)(Building.1:2)  (Item.1:1)(Equipment.11:1)
        13    (Building.1:2)(Building.2:9)    (Equipment.13:1)
        12    (Building.103:5)                (Equipment.12:1)
        1     -                               (Item.1:1)
        2     -                               (Equipment.11:9)
        3     (Building.103:6)                (Equipment.11:2)
    )");
    recipes.PostLoad();
    recipes.PostLoad();  // a second time changes nothing
    using Sets = std::set<COMMON_ITEM_CRAFT_INFO::EquipmentSetInfo>;
    // Grouped by the level of Building.103. Recipe 13 doesn't need that building and counts under
    // level 1; its Building.1:2 puts nothing under level 2.
    EXPECT_EQ(recipes.GetBuildingLevelSetGroup(1), (Sets{{3, 1}}));
    EXPECT_EQ(recipes.GetBuildingLevelSetGroup(5), (Sets{{3, 1}}));
    // Recipe 3 makes Equipment.11:2, and the level 2 row of 11 belongs to set 4, so the product's
    // level decides the set.
    EXPECT_EQ(recipes.GetBuildingLevelSetGroup(6), (Sets{{4, 1}}));
    EXPECT_TRUE(recipes.GetBuildingLevelSetGroup(2).empty());

    // Merged from recipes 11 and 13, the ordinary pieces of set 3. Both need Building.1:2, which
    // appears once.
    const auto requirements = recipes.GetSetGroupRequirements(3, 1, false);
    EXPECT_EQ(std::vector(requirements.begin(), requirements.end()),
              (std::vector{ObjID(EnumCategory::Building, 103, 5), ObjID(EnumCategory::Building, 1, 2),
                           ObjID(EnumCategory::Building, 2, 9)}));
    EXPECT_EQ(recipes.GetSetGroupRequirements(3, 1, true).size(), 1u);
    EXPECT_TRUE(recipes.GetSetGroupRequirements(3, 2, true).empty());
    // Set 4 is missing, as it has no name.
    EXPECT_EQ(recipes.GetdicSetGroupExistData(),
              (std::set<COMMON_ITEM_CRAFT_INFO::CraftableSet>{{{3, 1}, false}, {{3, 1}, true}}));
    EXPECT_EQ(QdtManager::GetQDT<IQDTIdentity>(EnumCategory::Craft, 11)->GetLevel(), 1);
}

TEST(Equipments, CostAnItemForEachAwakening) {
    const auto& table = LoadSample<COMMON_ITEM_EQUIP_AWAKEN_INFO>(R"(
        [TABLE]
        KIND  AwakenLV  Consume01Category  Consume01KIND  Consume01Count
        1     0         Item               1001           3
    )");
    // The cost is put together from the three Consume01 columns, and awakening level 0 is a valid
    // key.
    EXPECT_EQ(table.GetTABLE(1, 0)->CanUse(), ObjID(EnumCategory::Item, 1001, 3));
}

TEST(UnitBuffs, AreFoundByUnitAndFigure) {
    auto& table = LoadSample<COMMON_UNIT_BUFF_INFO>(R"(
        [TABLE]
        Key  EnhanceLv  Target       StatKind
        10   3          (Soldier.1)  MaxLife
        20   5          (Soldier.1)  MaxLife
        10   1          (Soldier.1)  MaxLife
        30   1          (Soldier.1)  Defense
    )");
    table.PostLoad();
    const std::uint64_t soldier = ObjID::MakeContentID(EnumCategory::Soldier, 1);
    // Key and highest level can come from different rows: the key is 10, while level 5 stands in
    // the row with key 20.
    EXPECT_EQ(table.GetKey(soldier, EnumBuffCategory::MaxLife), 10);
    EXPECT_EQ(table.GetMaxLevel(soldier, EnumBuffCategory::MaxLife), 5);
    EXPECT_EQ(table.GetKey(soldier, EnumBuffCategory::Defense), 30);
    // A figure or unit without rows gives 0.
    EXPECT_EQ(table.GetKey(soldier, EnumBuffCategory::LOS), 0);
    EXPECT_EQ(table.GetMaxLevel(soldier + 1, EnumBuffCategory::MaxLife), 0);
}

}  // namespace
}  // namespace game
