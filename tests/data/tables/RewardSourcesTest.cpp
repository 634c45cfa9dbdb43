/*
 * Checks how PostLoad works out where an item can be got. The table's own rows tell which kinds of
 * source to name for an item, and the monster, laboratory, mission and craft tables supply the
 * actual contents, with packages and reward sets followed down to the items inside. Those tables
 * have to be loaded before PostLoad runs.
 */
#include <gtest/gtest.h>

#include "data/tables/CLIENT_REWARD_GET_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_ITEM_CRAFT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(RewardSources, AreWhoeverGivesItMoreThanOnce) {
    Table* const sources[] = {
        &LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Rewards
            3     (Item.7:50)
            2     (Rewards.1)(Rewards.99)
            1     (Rewards.2)
        )"),
        &LoadSample<COMMON_REWARDS_INFO>(R"(
            [TABLE]
            KIND  First     Repeat       Plunder
            1     (Item.8)  (Package.1)  (Item.7)
            2     (Item.7)  -            -
        )"),
        &LoadSample<COMMON_PACKAGE_INFO>("[TABLE]\nKIND Properties\n1 (Package.2:1:1)\n2 (Item.7:1:1)(Item.9:1:1)"),
        &LoadSample<COMMON_FORGOTTENLABORATORY_INFO>("[TABLE]\nKIND Rewards\n4 (Item.9)"),
        &LoadSample<COMMON_UNIT_MISSION_INFO>("[TABLE]\nKIND Rewards\n5 (Package.1)"),
        &LoadSample<COMMON_ITEM_CRAFT_INFO>("[TABLE]\nKIND Type Product\n1 CraftEquip (Item.9)\n6 CraftItem (Item.9)"),
    };
    auto& table = LoadSample<CLIENT_REWARD_GET_INFO>(R"(
        [TABLE]
        KIND  Rewards
        109   (Item.9)
        1     (Item.7)(Item.8)
        2     (Item.9)
        3     (Item.9)(Item.7)
        4     (Item.8)(Item.8:2)
        5     (Item.9)
        7     (Item.8)
        110   (Item.8)
    )");
    EXPECT_TRUE(table.PostLoad());
    // The second run has to replace what the first one collected, or each source would be listed
    // twice below.
    EXPECT_TRUE(table.PostLoad()) << "again";

    using enum EnumRewardGetKind;
    using Source = CLIENT_REWARD_GET_INFO::tagGETDATA;
    const auto id = [](EnumCategory category, int KIND) { return ObjID::MakeContentID(category, KIND); };
    // Monster 2 gives item 7 through Rewards.1. Monster 1 isn't expected, because Rewards.2 has
    // the item only under First. Mission 5 reaches it through package 1 and then package 2. For
    // item 9, craft 6 counts but craft 1, a CraftEquip, doesn't. Sources that stand for no single
    // content carry the id 0.
    const std::pair<int, std::vector<Source>> cases[] = {
        {7,
         {{Monster, id(EnumCategory::Monster, 3)},
          {Monster, id(EnumCategory::Monster, 2)},
          {UnitMission, id(EnumCategory::UnitMission, 5)}}},
        {8, {{Depot, 0}}},
        {9,
         {{Shop_End, 0},
          {ForgottenLab, id(EnumCategory::ForgottenLab, 4)},
          {UnitMission, id(EnumCategory::UnitMission, 5)},
          {ItemMix, id(EnumCategory::Craft, 6)}}},
        {10, {}},
    };
    for (const auto& [item, expected] : cases) {
        const auto found = table.GetRewardGetDataList(id(EnumCategory::Item, item));
        EXPECT_EQ(std::vector(found.begin(), found.end()), expected) << "item " << item;
    }
    table.Free();
    for (Table* const source : sources) source->Free();
}

}  // namespace
}  // namespace game
