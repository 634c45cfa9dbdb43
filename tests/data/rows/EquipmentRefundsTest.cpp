/*
 * Checks that EquipmentRefunds joins what two tables give back for one piece of gear, by its level
 * and by its awakening, into a single list that names no content twice.
 */
#include <gtest/gtest.h>

#include "data/rows/EquipmentRefunds.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(EquipmentRefunds, NameEachContentOnceWithItsWholeAmount) {
    LoadSample<COMMON_ITEM_EQUIP_INFO>(R"(
        [TABLE]
        KIND LV Sell
        7    2  (Resource.1:300)(Item.9:1)(Item.8:0))");
    LoadSample<COMMON_ITEM_EQUIP_AWAKEN_INFO>(R"(
        [CONST]
        [TABLE]
        KIND AwakenLV RefundItem
        7    3        (Item.5:4)(Resource.1:200))");
    const ObjID gear(EnumCategory::Item, 9, 1), food(EnumCategory::Resource, 1, 300);
    // Awakening level 0 adds nothing here, and Item.8 is left out because its amount is 0.
    EXPECT_EQ(EquipmentRefunds(7, 2, 0), (std::vector{food, gear}));
    // Resource.1 stands in both tables, so 300 + 200 become one entry of 500 in its first place,
    // and Item.5 is added at the end.
    EXPECT_EQ(EquipmentRefunds(7, 2, 3), (std::vector{food.ModValue1(500), gear, ObjID(EnumCategory::Item, 5, 4)}));
    EXPECT_TRUE(EquipmentRefunds(8, 1, 0).empty());
}

}  // namespace
}  // namespace game
