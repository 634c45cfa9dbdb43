#include <gtest/gtest.h>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using namespace BuffContents;

struct PlayerBuffs : testing::Test {
    PlayerBuffs() {
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type         Recipient  BuffTarget   TargetRequirement     Properties
            1     Passive      Own        (Building)   -                     (TimeUpgrade.101:MUL:1000)
            2     Passive      Own        (Building)   (Building.7:3:5)      (TimeUpgrade.101:MUL:-2000)
            3     Passive      Own        (Unit.4)     -                     (ConsumeResourceProduct.1006:DIS:8000)
            4     Passive      Enemy      (Building)   -                     (TimeUpgrade.101:MUL:9000)
            5     SkillTroop   Own        (Building)   -                     (TimeUpgrade.101:MUL:9000)
        )");
    }
    static void Grant(int source, std::initializer_list<int> kinds) {
        std::vector<ObjID> buffs;
        for (const int kind : kinds) buffs.emplace_back(EnumCategory::Buff, kind);
        User::CUserBuffManager().Grant({eBuffContributor::Building, ObjID(EnumCategory::Building, source)}, buffs);
    }
};

TEST_F(PlayerBuffs, ChangeTimesOfWhatTheyAreFor) {
    constexpr auto kUpgrade = EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building);
    const auto time = [&](const ObjID& condition = {}) { return Building.GetBuffedTime(kUpgrade, 3600, condition); };
    EXPECT_EQ(time(), 3600);
    Grant(1, {1, 4, 5});
    EXPECT_EQ(time(), 3961) << "3600 * 1.1 is a little more than 3960";
    Grant(2, {2});
    EXPECT_EQ(time(), 3961) << "that one asks for a building of its own";
    EXPECT_EQ(User::CUserBuffManager().GetBuffs({TargetID(EnumCategory::Building, 0)}).size(), 2u)
        << "and yet the server hears of it";
    EXPECT_EQ(time(TargetCondition(EnumCategory::Building, 7, 4)), 3273);
    EXPECT_EQ(time(TargetCondition(EnumCategory::Building, 7, 6)), 3961);
    Grant(1, {});
    EXPECT_EQ(time(), 3600);
}

TEST_F(PlayerBuffs, LowerThePriceOfOneTierOnly) {
    Grant(1, {3});
    constexpr auto kTraining = EffectID(EnumBuffCategory::ConsumeResourceProduct, EnumCategory::Soldier);
    const ObjID prices[] = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 101),
                            ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, 50),
                            ObjID(EnumCategory::Item, 3, 1)};
    for (const auto [tier, food] : {std::pair{4, 162}, {5, 202}}) {
        const auto results = Unit(tier).GetConsumptions(kTraining, prices, 2);
        ASSERT_EQ(results.size(), 2u);
        EXPECT_EQ(results[0].Result(), food);
        EXPECT_EQ(results[1].Result(), 100) << "gold is never cheaper";
    }
}

}  // namespace
}  // namespace game
