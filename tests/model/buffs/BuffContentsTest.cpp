/*
 * Checks how granted buffs change times, prices and the command points of heroes. The fixture
 * loads one table of buffs; each test grants some of its rows by number, to the player or to his
 * guild, and compares what the calculating functions return. The expected numbers pin down
 * rounding, the order of factors and which buffs are left out, so they have to be worked out again
 * when a row changes.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildPlayer.h"
#include "model/heroes/HeroContainer.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using namespace BuffContents;

struct PlayerBuffs : testing::Test {
    PlayerBuffs() {
        // MUL and DIS count in ten-thousandths: MUL:1000 adds a tenth, DIS:8000 leaves 80 percent.
        // Rows 4 and 5 are so large that one counted by mistake can't go unnoticed.
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type         Recipient  BuffTarget   TargetRequirement     Properties
            1     Passive      Own        (Building)   -                     (TimeUpgrade.101:MUL:1000)
            2     Passive      Own        (Building)   (Building.7:3:5)      (TimeUpgrade.101:MUL:-2000)
            3     Passive      Own        (Unit.4)     -                     (ConsumeResourceProduct.1006:DIS:8000)
            4     Passive      Enemy      (Building)   -                     (TimeUpgrade.101:MUL:9000)
            5     SkillTroop   Own        (Building)   -                     (TimeUpgrade.101:MUL:9000)
            6     GuildPassive Own        (Building)   -                     (TimeUpgrade.101:DIS:8005)
            7     Passive      Own        (Building)   -                     (TimeUpgrade.101:DIS:9555)
            8     Passive      Own        (Building)   -                     (TimeUpgrade.101:DIS:9235)
            9     Passive      Own        (Troop)      -                     (CP.2034:ADD:10)
            10    GuildPassive Own        (Troop)      -                     (CP.2034:ADD:1000)
        )");
    }
    static void Grant(int source, std::initializer_list<int> kinds,
                      eBuffContributor contributor = eBuffContributor::Building) {
        std::vector<ObjID> buffs;
        for (const int kind : kinds) buffs.emplace_back(EnumCategory::Buff, kind);
        // The list replaces what the same contributor and source granted before, so an empty one
        // takes the buffs back.
        User::CUserBuffManager().Grant({contributor, ObjID(EnumCategory::Building, source)}, buffs);
    }
    static void GrantToGuild(int kind) {
        JoinGuild(50, {Member(7, Rank::R1)});
        const ObjID buff(EnumCategory::Buff, kind);
        MyGuild::Grant(ObjID(EnumCategory::GuildBuilding, 1), {&buff, 1});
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
    // Level 4 lies within 3 to 5, so row 2 joins in: 1000 - 2000 = -1000. A negative sum divides:
    // 3600 / 1.1 = 3272.7, rounded up, where a factor of 0.9 would give 3240.
    EXPECT_EQ(time(TargetCondition(EnumCategory::Building, 7, 4)), 3273);
    EXPECT_EQ(time(TargetCondition(EnumCategory::Building, 7, 6)), 3961);
    // Row 2 is still granted by source 2, but without a matching building it changes nothing.
    Grant(1, {});
    EXPECT_EQ(time(), 3600);
}

TEST_F(PlayerBuffs, MultiplyTheirFactorsOneAfterTheOther) {
    GrantToGuild(6);
    Grant(1, {7, 8});
    constexpr auto kUpgrade = EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building);
    // Each step drops the fraction: 8005 * 0.9555 gives 7648, then 7648 * 0.9235 gives 7062.
    EXPECT_EQ(Building.GetBuffValue(kUpgrade).DIS, 7062) << "7063 if the player's are multiplied first";
}

TEST_F(PlayerBuffs, LowerThePriceOfOneTierOnly) {
    Grant(1, {3});
    constexpr auto kTraining = EffectID(EnumBuffCategory::ConsumeResourceProduct, EnumCategory::Soldier);
    const ObjID prices[] = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, 101),
                            ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, 50),
                            ObjID(EnumCategory::Item, 3, 1)};
    // Two units cost 202 food, and 80 percent of that is 161.6, which becomes 162. The item among
    // the prices gives no result, hence two results for three prices.
    for (const auto [tier, food] : {std::pair{4, 162}, {5, 202}}) {
        const auto results = Unit(tier).GetConsumptions(kTraining, prices, 2);
        ASSERT_EQ(results.size(), 2u);
        EXPECT_EQ(results[0].Result(), food);
        EXPECT_EQ(results[1].Result(), 100) << "gold is never cheaper";
    }
}

TEST_F(PlayerBuffs, OfHisGuildAndPostDontCountInTheArena) {
    LoadSample<COMMON_HERO_INFO>(
        "[DEFAULT]\nKIND UnitType\n1 Soldier\n[TABLE]\nKIND LV Properties\n1 1 (CP.2034:BASE:100)\n");
    GrantToGuild(10);
    // The three grants share a source but not a contributor, so they add up: 100 + 3 * 10 + 1000 =
    // 1130. In the arena the lab's 10 alone is left.
    for (const auto from : {eBuffContributor::Lab, eBuffContributor::Role, eBuffContributor::Guild})
        Grant(1, {9}, from);
    HeroObj hero(ObjID(EnumCategory::Hero, 1, 1));
    hero.Level = 1;
    EXPECT_EQ(hero.GetMaxCommandPoint(), 1130);
    EXPECT_EQ(GetBuffedCP_GlobalPVP(hero), 110);
}

}  // namespace
}  // namespace game
