/*
 * Checks what a departure costs and how long a march takes, with small sample tables whose numbers
 * make the results easy to work out. CostOf takes departures of several types and gives a cost,
 * which Price turns into short text; CalcMoveInterval works from the positions held in the field.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/troops/Departures.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using Kind = EnumFieldTaskKind;

struct Departures : testing::Test {
    const ObjID base{EnumCategory::IsleUser, 0, 7}, other{EnumCategory::IsleUser, 0, 8};

    Departures() {
        // Field and User are shared by the tests, so they are dropped here and again in the
        // destructor. User has to go before its GuildID is set, or the guild would be lost with
        // it.
        Field::DestroyInstance();
        User::DestroyInstance();
        User::Instance().GuildID = ObjID(EnumCategory::Guild, 0, 50);
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            PVP_BASE_USE_POINT            3
            PVP_PENALTY_LOW_LEVEL_1       5
            PVP_PENALTY_USE_POINT_1       6
            PVP_PENALTY_LOW_LEVEL_2       10
            PVP_PENALTY_USE_POINT_2       9
            PVP_PENALTY_MAX_TARGET_LEVEL  20
            FIELD_RALLY_POINT_DISCOUNT_NOTICE_HQ_LV  30
            FIELD_PVP_SPEED               50
            FIELD_BASE_SPEED              40
            FIELD_OBSERVE_SPEED           80
            FIELD_RESOURCE_SPEED          0
            FIELD_SIEGEWAR_SPEED          20
            FIELD_SIEGEWAR_CAPITAL_SPEED  10)");
        LoadSample<COMMON_ROLE_INFO>("[CONST]\nSERVER_CAPITAL_KIND  1");
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Type  Consumptions      ConsumptionsJoin
            1     1     (Resource.11:10)  (Resource.11:4)
            3     3     (Resource.11:20)  (Resource.11:8)
            4     4     (Resource.11:10)  (Resource.11:5))");
        LoadSample<COMMON_FORGOTTENLABORATORY_INFO>("[TABLE]\nKIND  Consumptions\n1     (Resource.11:7)(Resource.1:5)");
    }
    ~Departures() override {
        Field::DestroyInstance();
        User::DestroyInstance();
    }
};

// What a departure costs, with "*" if it is free, and how the button shows the price.
std::string Price(const DepartureCost& cost) {
    if (cost.Shown().IsEmpty()) return "";
    // Indexed by the value of ShownAs, so the order must be that of its enum.
    constexpr const char* kLooks[] = {"", " less", " more"};
    return std::to_string(cost.Shown().Value1()) + (cost.isFree ? "*" : "") + kLooks[static_cast<int>(cost.ShownAs())];
}

TEST_F(Departures, HaveTheirPrices) {
    using enum EnumFieldTaskRally;
    const auto player = [&](int castle, int level, std::int64_t guild = 0) {
        Build(eBuildingKind::HEAD_QUARTER, castle);
        return Price(
            CostOf(FieldDeparture{.targetID = other, .kind = Kind::Move, .targetLevel = level, .targetGuild = guild}));
    };
    // The price rises with how far the target lies under the castle: 10 levels (25 and 15) cost 9,
    // 5 levels (19 and 14) cost 6, 4 levels the plain 3. A target of level 20, the
    // PVP_PENALTY_MAX_TARGET_LEVEL, costs 3 although it is 5 lower.
    EXPECT_EQ(player(25, 20), "3");
    EXPECT_EQ(player(25, 15), "9 more");
    EXPECT_EQ(player(19, 14), "6 more");
    EXPECT_EQ(player(18, 14), "3");
    EXPECT_EQ(player(25, 15, 50), "");  // a player of his own guild

    const auto monster = [](int kind, EnumFieldTaskRally rally, Kind march = Kind::Move) {
        return CostOf(FieldDeparture{.targetID = ObjID(EnumCategory::Monster, kind), .kind = march, .rally = rally});
    };
    EXPECT_EQ(Price(monster(1, Single)), "10");
    // A rally takes ConsumptionsJoin, here 4 in place of 10.
    EXPECT_EQ(Price(monster(1, RallyLeader)), "4 less");
    EXPECT_FALSE(monster(1, RallyLeader).discountText.empty());
    // For type 4 even a single march takes ConsumptionsJoin, 5, and isn't marked as reduced.
    EXPECT_EQ(Price(monster(4, Single)), "5");  // a guild's raid has one price
    // Kind 9 is not in the table, so there is no price to show.
    EXPECT_EQ(Price(monster(9, Single)), "");
    EXPECT_EQ(Price(monster(1, Single, Kind::Scout)), "");
    EXPECT_EQ(Price(CostOf(RallyDeparture{.kind = Kind::Move, .targetID = ObjID(EnumCategory::Monster, 3)})), "8 less");
    // The lab consumes two resources, of which one is shown.
    EXPECT_EQ(Price(CostOf(ForgottenLabDeparture{1})), "7");
    EXPECT_EQ(Price(CostOf(DistrictDeparture{1})), "");
}

TEST_F(Departures, TakeTheirTime) {
    for (const auto& [id, x] : {std::pair(base, 0), {other, 10}}) {
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{.GameObjID = id, .Pos_X = x});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
    const auto seconds = [&](Kind kind, const ObjID& final) {
        // Milliseconds become whole seconds, and no result becomes -1.
        return CalcMoveInterval(kind, {}, base, other, final).value_or(-1000) / 1000;
    };
    const ObjID bear(EnumCategory::Monster, 1), empire(EnumCategory::Monster, 3);
    // Over the distance of 10 a march takes 1000 / speed seconds: 20 at speed 50, 25 at 40. The
    // monster of type 3 is marched on at the speed for players, and the 12.5 seconds of a scout
    // are cut to 12.
    EXPECT_EQ(seconds(Kind::Move, other), 20);
    EXPECT_EQ(seconds(Kind::Move, bear), 25);
    EXPECT_EQ(seconds(Kind::Move, empire), 20);
    EXPECT_EQ(seconds(Kind::Scout, other), 12);
    EXPECT_EQ(seconds(Kind::City, ObjID(EnumCategory::City, 2)), 50);
    EXPECT_EQ(seconds(Kind::City, ObjID(EnumCategory::City, 1)), 100);  // the capital
    // FIELD_RESOURCE_SPEED is 0, so the base speed of 40 is used in its place.
    EXPECT_EQ(seconds(Kind::Move, ObjID(EnumCategory::IsleResource, 1)), 25) << "without a speed";
    EXPECT_EQ(seconds(Kind::None, other), -1);
    EXPECT_FALSE(CalcMoveInterval(Kind::Move, {}, base, bear, bear)) << "nobody knows where it is";
}

}  // namespace
}  // namespace game
