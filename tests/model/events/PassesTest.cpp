/*
 * Feeds pass and season answers to the user's containers through Receive and checks what those
 * containers then report. Game tables are loaded as text first, since the answers carry bare
 * numbers that get their meaning from table rows. The pass test also listens to the dispatcher,
 * because the newly taken rewards are told by an event. The season tests share a fixture that
 * sends a whole season in one notification.
 */
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_PASS_BATTLE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/ScheduleObj.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SEASON.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumSeasonPassMissionType;
using State = AchievementRewardState;

// Tier 1 is taken, tier 2 is reached with its 20 points but untaken, and tier 3 still lacks 10
// points. That gives one tier for each of the three states checked below.
TEST(Passes, TellWhichTiersWereJustTaken) {
    LoadSample<COMMON_PASS_BATTLE_INFO>(R"(
        [SCHEDULE]
        KIND  PurchaseKIND  ResourceKIND
        7     55            200
        [TIER]
        KIND  PassTier  NeedPoint  Reward      PremiumRewards        isAfter
        7     1         10         (Item.1:1)  (Item.11:1)           0
        7     2         20         (Item.2:1)  (Item.12:1)(Item.13:1)  0
        7     3         30         (Item.3:1)  (Item.14:1)           1
    )");
    // The 7 has to match KIND in both tables and the number in the schedule's ID below, or the
    // pass finds no tiers.
    const std::uint64_t pass = ObjID::MakeContentID(EnumPassCategory::Battle, 7);
    const auto take = [&](std::vector<std::int32_t> tiers, std::vector<std::int32_t> premium) {
        Receive(answer::GS_PASS_REWARD_ACK{
            .PassReward = answer::INFO_PASS_REWARD{
                .ContentID = static_cast<std::int64_t>(pass), .Rewards = tiers, .PremiumRewards = premium}});
    };
    std::vector<ObjID> heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        // Each event overwrites the list, so the check below sees the rewards of the last answer
        // alone.
        heard = param.As<DATA_BASE_INFO_PASS_EVENT>()->listReward;
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_PASS_EVENT::ID});
    auto& passes = User::PassRewardContainer();
    Give(EnumResourcePoint::MissionDailyPoint, 20);
    take({1}, {1});
    const ServerScheduleObj schedule(ObjID(EnumCategory::Mission, 7));
    EXPECT_EQ(passes.Get_RewardState(pass, 1), State::Finished);
    EXPECT_EQ(passes.Get_RewardState(pass, 2), State::Completed);
    EXPECT_EQ(passes.Get_RewardState(pass, 3), State::Processing);
    EXPECT_EQ(passes.Get_AvailableRewardCount(EnumPassCategory::Battle, &schedule), 0) << "the shop hasn't got it";
    // 55 is the PurchaseKIND of pass 7. Until the shop holds a package of that number, the pass
    // counts no rewards as available, though tier 2 is already reached.
    ServerShopPackageInfoEx package;
    package.CASHPACK_KIND = 55;
    PaymentManager::PackageShop().Add({.row = package});
    EXPECT_EQ(passes.Get_AvailableRewardCount(EnumPassCategory::Battle, &schedule), 1) << "he hasn't bought the pass";
    // The answer names every tier taken so far, not just the new one. The event has to give the
    // difference: tier 1 was known, so what remains is Item 2 from the free row and Items 12 and
    // 13 from the premium row of tier 2.
    take({1, 2}, {1, 2});
    EXPECT_EQ(heard, (std::vector{ObjID(EnumCategory::Item, 2, 1), ObjID(EnumCategory::Item, 12, 1),
                                  ObjID(EnumCategory::Item, 13, 1)}));
    // Tier 3, the one row with isAfter 1, is still untaken. The last argument decides whether that
    // keeps the pass from being complete.
    EXPECT_TRUE(passes.Get_PassEventCompleted(EnumPassCategory::Battle, &schedule, false));
    EXPECT_FALSE(passes.Get_PassEventCompleted(EnumPassCategory::Battle, &schedule, true));
    // The final tier does include the isAfter row: 30 points, not 20.
    EXPECT_EQ(passes.GetFinalTierPoint(EnumPassCategory::Battle, 7), 30);
}

// One list of items fills two containers, and the category in each ItemID decides which one.
TEST(Passes, BringEquipmentToo) {
    const ObjID sword(EnumCategory::Equipment, 1, 11), food(EnumCategory::Item, 3, 1);
    Receive(answer::GS_PASS_REWARD_ACK{.Items = {{.ItemID = sword, .Count = 1}, {.ItemID = food, .Count = 4}}});
    EXPECT_TRUE(User::EquipInventoryContainer().Contains(sword));
    EXPECT_EQ(User::InventoryContainer().GetItemCount(food), 4);
}

struct Season : testing::Test {
    // A daily and a weekly entry of the same number get the same HistoryID, so the type has to
    // tell them apart.
    static answer::INFO_SEASON_PASS_HISTORY Entry(EnumSeasonPassMissionType type, int number) {
        return {.HistoryID = 100 + number,
                .Type = static_cast<std::int32_t>(type),
                .HistoryNum = number,
                .Missions = {static_cast<std::uint64_t>(number)}};
    }
    // BeginTime is set to something other than 0 so that a later reset can be seen.
    static void Begin(int season, bool buff, std::vector<answer::INFO_SEASON_PASS_HISTORY> entries) {
        Receive(answer::GS_SEASON_PASS_NFY{
            .SeasonPassInfo = answer::INFO_SEASON_PASS{
                .Season = season, .HistoryData = entries, .SeasonBuffState = buff, .BeginTime = 1'000}});
    }
    SeasonPassHistoryContainer& season = User::SeasonPassHistoryContainer();
};

TEST_F(Season, ShowsTheMissionsOfTodayAndOfAllWeeks) {
    EXPECT_EQ(season.CurrentState(), EnumSeasonPassState::None);
    // The days come out of order on purpose: the current day is the highest daily number, 3, and
    // the daily list holds that day's entry alone, while both weeks stay listed.
    Begin(1, false, {Entry(Daily, 2), Entry(Daily, 3), Entry(Daily, 1), Entry(Weekly, 1), Entry(Weekly, 2)});
    EXPECT_EQ(season.CurrentDays(), 3);
    EXPECT_EQ(season.Get_SeasonPassHistoryList(Daily).size(), 1u);
    EXPECT_EQ(season.Get_SeasonPassHistoryList(Weekly).size(), 2u);
    EXPECT_EQ(season.CurrentState(), EnumSeasonPassState::Progress);
    // A new notification replaces the history. Without a daily entry the day falls back from 3 to
    // 0, and the entry of type None turns the season into a break.
    Begin(1, false, {Entry(Weekly, 1), Entry(EnumSeasonPassMissionType::None, 0)});
    EXPECT_EQ(season.CurrentState(), EnumSeasonPassState::BreakTime);
    EXPECT_EQ(season.CurrentDays(), 0);
}

TEST_F(Season, TakesItsBuffWithIt) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:ADD:5)
    )");
    // Both seasons name the same buff, so the state sent by the server is all that can switch it
    // on or off.
    LoadSample<COMMON_PASS_SEASON_INFO>("[SEASONINFO]\nSEASON lstBuffs\n1 (Buff.1)\n2 (Buff.1)");
    const auto hasBuff = [] {
        return BuffContents::Building.ExistsBuff(
            BuffContents::EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building));
    };
    Begin(1, true, {});
    EXPECT_TRUE(hasBuff());
    // Moving to season 2 without its buff must also take away the one from season 1, and the begin
    // time of 1000 goes with the old season.
    Receive(answer::GS_SEASON_PASS_PURCHASE_NFY{.Season = 2, .BuffState = false});
    EXPECT_FALSE(hasBuff());
    EXPECT_EQ(season.BeginTime(), 0);
    Receive(answer::GS_SEASON_PASS_PURCHASE_NFY{.Season = 2, .BuffState = true});
    EXPECT_TRUE(hasBuff());
}

}  // namespace
}  // namespace game
