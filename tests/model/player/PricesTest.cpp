/*
 * Works through what things cost: whether a price can be paid, how discounts, buffs and repeated
 * use change it, what it is worth in gold and which boxes could cover it. The tests hand out
 * resources, buildings and buffs first, because the functions of Util read the player's holdings
 * and the tables from global state. Prices come in two forms, a ContentValue for a plain amount
 * and an ObjID for a table entry that can also carry a discount. Requirements are checked near the
 * end, as they look alike but follow rules of their own.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_DEPOT_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_BUFF_GROUP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "net/answer/INFO_ITEM.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumResourcePoint;

ContentValue Price(EnumResourcePoint kind, std::int64_t amount) {
    return {EnumCategory::Resource, kind, amount};
}
// The amount and the discount in percent are packed into the ID, as in a table entry.
ObjID Row(EnumResourcePoint kind, std::int64_t amount, int discount = 0) {
    return ObjID(EnumCategory::Resource, kind, amount, discount);
}

TEST(Prices, AskForGoldWhereItCanTakeThePlaceOfALack) {
    Give(Food, 400);
    Give(Gold, 400);
    struct Case {
        const char* name;
        ContentValue price;
        bool paid, paidWithGold;
        std::int64_t lack;
    };
    // For 1000 food against 400 the lack is 600. Missing gold can't be replaced by gold, so that
    // case fails both ways and lists nothing. Battle power passes though he has none, and an empty
    // price is refused instead of being free.
    const Case cases[] = {
        {"enough", Price(Food, 400), true, true, 0},
        {"too little food", Price(Food, 1000), false, true, 600},
        {"too little gold", Price(Gold, 1000), false, false, 0},
        {"battle power is never spent", Price(BattlePowerHero, 1000), true, true, 0},
        {"no content", {}, false, false, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The same call answers differently with a list: a lack that gold can replace then counts
        // as paid and is written there.
        std::vector<ContentValue> lacked;
        EXPECT_EQ(Util::VerifyConsumptionNew(c.price), c.paid);
        EXPECT_EQ(Util::VerifyConsumptionNew(c.price, &lacked), c.paidWithGold);
        EXPECT_EQ(lacked.empty() ? 0 : lacked.front().Value, c.lack);
    }
}

TEST(Prices, ShowADiscountButWantAllOfIt) {
    // 900 lies between the discounted 800 and the full 1000, which shows that the full price
    // decides.
    Give(Food, 900);
    const auto state = Util::GetConsumptionState(Row(Food, 1000, 20), 1, true);
    EXPECT_FALSE(state.IsEnough);
    EXPECT_EQ(state.Discounted, 800);
    // Unless the flag is given, the discount isn't even shown.
    EXPECT_EQ(Util::GetConsumptionState(Row(Food, 1000, 20)).Discounted, 1000);
}

TEST(Prices, AreLoweredByBuffsForAllResourcesOrForOne) {
    // The first row leaves 9000 of 10,000 to pay on resources in general, the second takes 100 off
    // food alone.
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Unit)      (ConsumeResource.302:DIS:9000)
        2     Passive  Own        (Unit)      (ConsumeResource.1:ADD:-100)
    )");
    const std::vector<ObjID> buffs{ObjID(EnumCategory::Buff, 1), ObjID(EnumCategory::Buff, 2)};
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, buffs);
    const BuffQuery query{BuffContents::TargetID(EnumCategory::Unit, 0),
                          BuffContents::EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Resource)};
    // The fixed part comes off first: (1000 - 100) * 0.9 = 810. The other order would give 800.
    EXPECT_EQ(Util::CalcConsumption(query, Row(Food, 1000)), 810);
    EXPECT_EQ(Util::CalcConsumption(query, Row(Oil, 1000)), 900);
    // The discount for all resources doesn't reach gold.
    EXPECT_EQ(Util::CalcConsumption(query, Row(Gold, 1000)), 1000);
    Give(Oil, 1000);
    // The result is what he lacks: twice 900 makes 1800, and he has 1000.
    EXPECT_EQ(Util::VerifyConsumption(query, Row(Oil, 1000), 2), 800);
}

TEST(Prices, AreWorthSoMuchGold) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        TIME_VALUE_PER_GOLD           60
        RESOURCE_VALUE_FOOD_PER_GOLD  12.5
    )");
    EXPECT_EQ(Util::TimeToGold(0), 0);
    // A started minute costs a whole gold.
    EXPECT_EQ(Util::TimeToGold(1), 1);
    EXPECT_EQ(Util::TimeToGold(120), 2);
    const ContentValue assets[] = {Price(Food, 26), Price(Gold, 7), Price(VIPPoint, 7), Price(Oil, 5)};
    // Food gives 26 / 12.5 = 2.08 and gold counts as itself, so 9.08 is rounded up to 10. VIP
    // points add nothing.
    EXPECT_EQ(Util::AssetToGold(assets), 10) << "oil has no rate here";
}

TEST(Prices, RiseWithWhatWasUsedToday) {
    LoadSample<COMMON_ITEM_BUFF_GROUP_INFO>(R"(
        [TABLE]
        TabGroup  ItemList    ConsumptionWeight  ResourcePoint
        10        (Item.301)  500                (Resource.3020)
    )");
    // Stands for three uses today, counted by the resource point that the row names.
    Give(ItemBuffShield, 3);
    ContentValue prices[] = {Price(Gold, 100), Price(Food, 100)};
    Util::ApplyConsumptionsWeight(301, prices);
    // Each use adds 500 ten-thousandths of the base price, 100 * (1 + 3 * 0.05). The product falls
    // just short of 115 in floating point and is cut, not rounded.
    EXPECT_EQ(prices[0].Value, 114) << "114.99999999999999, as the server counts it";
    // Only the gold price rises.
    EXPECT_EQ(prices[1].Value, 100);
}

TEST(Prices, AreHeldUpToWhatDepotsProtect) {
    LoadSample<COMMON_BUILDING_DEPOT_INFO>(R"(
        [CONST]
        RESOURCE_RECOMMEND_PER_PROTECTIONS  3
        [TABLE]
        KIND  Level  Protection
        304   2      (Resource.1:500),(Resource.2:70)
    )");
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (CapacityProtect.302:MUL:1000)
    )");
    const ObjID buff(EnumCategory::Buff, 1);
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, {&buff, 1});
    // Without a depot the limit is 1, not 0.
    EXPECT_EQ(User::GetResourcePointCapacity(Food), 1) << "he has no depot";
    Build(eBuildingKind::DEPOT, 2);
    // The buff adds a tenth to the protection before the factor applies: 550 * 3 for food, 77 * 3
    // for oil.
    EXPECT_EQ(User::GetResourcePointCapacity(Food), 1650);
    EXPECT_EQ(User::GetResourcePointCapacity(Oil), 231);
    // Gold isn't limited by depots at all.
    EXPECT_EQ(User::GetResourcePointCapacity(Gold), INT64_MAX);
}

TEST(Prices, CanBeMetFromBoxes) {
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type      Properties
        1     RESOURCE  (Resource.1:10)
        2     RESOURCE  (Resource.1:100)
        3     RESOURCE  (Resource.1:1000)
        4     RESOURCE  (Resource.1:5000)
        5     RESOURCE  (Resource.2:100)
    )");
    const auto boxes = [](std::uint64_t kind, int count) { return ObjID(EnumCategory::Item, kind, count); };
    std::vector<answer::INFO_ITEM> items;
    // Pairs of KIND and count. The food boxes hold 50, 300, 1000 and 5000 in all; the nine of KIND
    // 5 hold oil and must never be chosen for food.
    for (const auto& [kind, count] : {std::pair{1, 5}, {2, 3}, {3, 1}, {4, 1}, {5, 9}})
        items.push_back({.ItemID = ObjID(EnumCategory::Item, kind, 1), .Count = count});
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = items});
    struct Case {
        const char* name;
        std::int64_t amount;
        std::vector<ObjID> opened;
    };
    // The search settles on the smallest size that suffices together with the smaller ones, then
    // fills up from there downwards. For 345 three boxes of 100 leave 45, which takes five of 10.
    // The small ones reach 350 at most, so 351 opens one box of 1000 instead. In the same way 1350
    // falls short of 1351, and all boxes together hold 6350.
    const Case cases[] = {
        {"the larger ones first", 215, {boxes(2, 3)}},
        {"with the rest from smaller ones", 345, {boxes(2, 3), boxes(1, 5)}},
        {"small ones don't reach", 351, {boxes(3, 1)}},
        {"too much for all but the largest", 1351, {boxes(4, 1)}},
        {"too much for all of them", 6351, {}},
        {"nothing is missing", 0, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::CalculateNeedResourceItems(Food, c.amount), c.opened);
    }
}

TEST(Prices, StandBesideRequirements) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.LV = 1});
    Build(eBuildingKind::HEAD_QUARTER, 5);
    Give(PassPoint, 10);
    // The building whose requirements are checked; the BuildingEx cases below refer to it.
    const ObjID castle(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, eBuildingKind::HEAD_QUARTER);
    struct Case {
        const char* name;
        ObjID requirement;
        bool met;
    };
    // Level 5 meets the steps 500 to 501 but not 300 to 499, which agrees with a hundred steps to
    // a level. Food passes though he has none, since prices are checked elsewhere, while pass
    // points do count: he has 10 and needs 11.
    const Case cases[] = {
        {"none", {}, true},
        {"a building of any level", ObjID(EnumCategory::Building, eBuildingKind::LAB, 0), true},
        {"a building that he hasn't", ObjID(EnumCategory::Building, eBuildingKind::LAB, 1), false},
        {"his castle", ObjID(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, 5), true},
        {"the building itself within its steps", ObjID(EnumCategory::BuildingEx, 0, 500, 501), true},
        {"the building itself beyond them", ObjID(EnumCategory::BuildingEx, 0, 300, 499), false},
        {"food, which is a price", ObjID(EnumCategory::Resource, Food, 1), true},
        {"points of a pass", ObjID(EnumCategory::Resource, PassPoint, 11), false},
        {"a research", ObjID(EnumCategory::Lab, 3, 1), false},
    };
    std::vector<ObjID> all;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::VerifyRequirement(c.requirement, castle), c.met);
        all.push_back(c.requirement);
    }
    int heard = 0;
    EXPECT_FALSE(Util::VerifyRequirements(all, castle, [&](const ObjID&, bool) { ++heard; }));
    // Nine requirements went in and eight are told. The check goes on after the first one that
    // fails, so the listener can show them all.
    EXPECT_EQ(heard, 8);
    EXPECT_TRUE(Util::VerifyRequirementsOR(all, castle));
    // Picks the missing laboratory by its place in the list, so a case added before it would
    // change what is checked.
    EXPECT_FALSE(Util::VerifyRequirementsOR(std::vector{cases[2].requirement}, castle));
    // An empty requirement counts as met here too.
    EXPECT_TRUE(Util::VerifyRequirementsOR(std::vector{ObjID()}, castle));
}

TEST(Prices, LeaveOutWhatABuffMakesFree) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget   Properties
        1     Passive  Own        (Commander)  (ExistFreeCommanderHavoir:ADD:1)
    )");
    const std::vector<ObjID> prices = {Row(CommanderHaviorPoint, 5), Row(Food, 100)};
    // Before the buff is granted the list comes back unchanged.
    EXPECT_EQ(Util::GetExceptConsumptions(prices), prices);
    User::CUserBuffManager().Grant({eBuffContributor::UnitEnhance, ObjID(1)},
                                   std::vector{ObjID(EnumCategory::Buff, 1)});
    // The buff removes the whole entry for the commander's points, and the food stays at its full
    // price.
    EXPECT_EQ(Util::GetExceptConsumptions(prices), std::vector{Row(Food, 100)});
}

}  // namespace
}  // namespace game
