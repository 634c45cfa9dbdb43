// Tests events and adverts, played with the whole client.
#include <chrono>
#include <thread>

#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "requests/Battles.h"
#include "requests/Events.h"
#include "requests/Shop.h"

namespace game {
namespace {

// Checks that rewards and passes pay the right amount and don't pay again after ComeBack, and that
// the client tells the truth when an answer is missing. Amounts are read before an action and
// compared with the same reading afterwards, so the tests don't depend on what the player starts
// with. Where an answer has to fail, the fault is added through game.Faults() before the touch
// that sends the request.
struct SmallWorldOfEvents : SmallWorld {};

TEST_F(SmallWorldOfEvents, PaysTwiceForTheFirstMonsterAndAnAdvert) {
    const std::int64_t food = AmountOf(EnumResourcePoint::Food), barrels = CountOf(201);
    SendSquadsToAMonster();
    ASSERT_TRUE(Shows("march    ComebackHome")) << seen;
    ComeBack();  // before he has read about his victory
    ASSERT_TRUE(Touch("btn_AdReward") && Touch("Watch")) << seen;
    // The victory and the advert bring 500 food each: from 2,000 he must get to exactly 3,000. The
    // barrels are then read without another wait, so they must have come no later than the food.
    EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Food) == food + 2 * 500; })) << seen;
    EXPECT_EQ(CountOf(201), barrels + 2);
}

TEST_F(SmallWorldOfEvents, TellsWhoHasWonEarlierSeasonsOfTheGreatWar) {
    for (const char* const touch : {"Events", "Special events", "The great war", "The season", "Past seasons"})
        ASSERT_TRUE(Touch(touch)) << seen;
    EXPECT_TRUE(Shows("Season 2 (")) << seen;
    // Olga is listed twice because she must stand below both headings, the later season first.
    ExpectInOrder({"Season 2 (", "Olga", "Season 1 (", "Olga"});
}

TEST_F(SmallWorldOfEvents, PaysMoreOnlyForWhatFollowsTheSeasonsPass) {
    const auto points = [] { return AmountOf(EnumResourcePoint{13'001}); };
    // Coming back creates a new container.
    const auto season = []() -> auto& {
        // The lambda names auto& as its return type because a plain one would return a copy, and
        // waiting on a copy would never show a change.
        return User::SeasonPassHistoryContainer();
    };
    const std::int64_t before = points(), end = season().SeasonEndTime();
    SendHandle::SendGS_SEASON_PASS_MISSION_REWARD_REQ(1, EnumSeasonPassMissionType::Daily, 1,
                                                      {ObjID(EnumCategory::Mission, 936'001, 936'001)});
    ASSERT_TRUE(Until([&] { return points() == before + 60; })) << points();
    // 1,100 ms is longer than one such second, so the reward and the purchase can't share one: a
    // reward at 10.9 is followed by a purchase at 12.0 or later.
    std::this_thread::sleep_for(std::chrono::milliseconds(1'100));  // the pass counts time in whole seconds
    SendHandle::SendPurchaseReq({.productID = "season.pass.plus", .isCoin = true, .count = 1});
    ASSERT_TRUE(Until([&] { return season().BuffState(); })) << seen;
    ComeBack();
    EXPECT_TRUE(season().BuffState());
    // The 60 points were earned before the purchase. Neither buying the pass nor coming back may
    // add to them.
    EXPECT_EQ(points(), before + 60) << "he had it without the pass";
    EXPECT_EQ(season().SeasonEndTime(), end);
}

TEST_F(SmallWorldOfEvents, BringsWhatANewcomerHasReachedInHisPass) {
    constexpr int kBarrel = 201;
    const auto crates = [] {
        return User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Package, 1));
    };
    const std::int64_t barrelsBefore = CountOf(kBarrel), cratesBefore = crates();
    ASSERT_TRUE(Touch("First days") && Touch("Take the reward") && Touch("Close")) << seen;
    ASSERT_TRUE(Touch("Newcomer's pass") && Touch("What everybody gets: Barrel of oil 2")) << seen;
    EXPECT_TRUE(Until([&] { return CountOf(kBarrel) == barrelsBefore + 2; })) << seen;
    SendHandle::SendPurchaseReq({.productID = "newcomer.pass", .isCoin = true, .count = 1});
    // Sent straight after the purchase without a wait, so it relies on the two being handled in
    // the order in which they were sent.
    SendHandle::SendGS_PASS_REWARD_ALL_REQ(
        User::MissionUserScheduleContainer().Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass));
    EXPECT_TRUE(Until([&] { return crates() == cratesBefore + 1; })) << seen;
    ComeBack();
    ASSERT_TRUE(Touch("Newcomer's pass") && Touch("Take all rewards")) << seen;
    EXPECT_TRUE(Shows("There is no reward to take yet.")) << seen;
    EXPECT_EQ(CountOf(kBarrel), barrelsBefore + 2) << "he has had them";
}

TEST_F(SmallWorldOfEvents, GivesNoReasonWhileASlowServerIsAsked) {
    game.Faults().Add("silent:GS_PASS_REWARD_REQ");
    for (const char* const touch : {"The ship in the harbour", "The long march", "What everybody gets"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    SendHandle::SendGS_RANK_SEASON_POINT_LIST_REQ(true);  // its answer must not count as the answer to the touch
    EXPECT_TRUE(Shows("The server hasn't answered yet.")) << seen;
    // Without this, the message from the first touch could pass for the one expected after the
    // second.
    seen.clear();
    ASSERT_TRUE(Touch("What everybody gets")) << "again";
    EXPECT_TRUE(Shows("The server hasn't answered yet.")) << seen;
    // A reason for refusing the reward would be made up here, as no answer to the request has
    // come.
    EXPECT_EQ(seen.find("You get it once you reach"), seen.npos) << seen;
}

TEST_F(SmallWorldOfEvents, TellsThatATouchWasLostWithTheConnection) {
    game.Faults().Add("close-unheard:GS_PASS_REWARD_REQ");
    for (const char* const touch : {"The ship in the harbour", "The long march", "What everybody gets"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("The connection was lost for a moment")) << seen;
    EXPECT_EQ(seen.find("You get it once you reach"), seen.npos) << seen;
}

}  // namespace
}  // namespace game
