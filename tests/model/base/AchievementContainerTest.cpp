/*
 * Checks the state of free and premium achievement rewards, the event that reports what was just
 * taken, and which achievement events are open. The fixture loads small tables and sets both
 * server ids to 0. Rewards are taken by passing an acknowledgement to Receive, after which the
 * tests read the container that User owns.
 */
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_ACHIEVEMENT_INFO.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_ACHIEVEMENT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

constexpr std::uint64_t IDOf(int kind) {
    return ObjID::MakeContentID(EnumCategory::Achievement, kind);
}

struct Achievements : testing::Test {
    Achievements() {
        RuntimeData::HomeServerID = 0;
        RuntimeData::SetCurrServerID(0);
        // Kind 1 asks for nothing, kind 2 for a building that no test here provides, and kind 3
        // has no reward of either sort.
        LoadSample<COMMON_ACHIEVEMENT_INFO>(R"(
            [TABLE]
            KIND  Requirements    Rewards    PremiumRewards
            1     -               (Item.5:1)  (Item.6:2)
            2     (Building.1:9)  (Item.7:3)  -
            3     -               -          -
        )");
        // Events 10 and 11 hold the same missions in opposite order, so only the leading one can
        // tell them apart.
        LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
            [ACHIEVEMENT_EVENT]
            KIND  Missions
            10    (Achievement.1)(Achievement.2)
            11    (Achievement.2)(Achievement.1)
            12    -
        )");
    }
    // The flags say what has been taken so far, not what this call adds.
    static void Take(int kind, bool reward, bool premium) {
        Receive(answer::GS_ACHIEVEMENT_REWARD_ACK{.Achievement = {{.ContentID = static_cast<std::int64_t>(IDOf(kind)),
                                                                   .RewardFlags = reward,
                                                                   .PremiumRewardFlags = premium}}});
    }
    AchievementContainer& achievements = User::AchievementContainer();
};

TEST_F(Achievements, AreTakenOnce) {
    using enum AchievementRewardState;
    // Kind 3 requires nothing but has nothing to give, so it isn't Completed. Kind 9 isn't in the
    // table and counts as Processing.
    for (const auto& [kind, state] : {std::pair{1, Completed}, {2, Processing}, {3, Processing}, {9, Processing}}) {
        EXPECT_EQ(achievements.Get_RewardState(IDOf(kind)), state) << kind;
    }
    EXPECT_EQ(achievements.Get_AvailableRewardCount(ObjID(EnumCategory::Achievement, 10)), 1);
    Take(2, true, false);
    EXPECT_EQ(achievements.Get_RewardState(IDOf(2)), Finished) << "whatever it required";
    // The two rewards are tracked apart: taking the free one leaves the premium state as it was.
    EXPECT_EQ(achievements.Get_PremiumRewardState(IDOf(2)), Processing);
}

TEST_F(Achievements, TellWhatWasJustTaken) {
    std::vector<std::vector<ObjID>> heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        heard.push_back(param.As<DATA_BASE_INFO_ACHIEVEMENT_EVENT>()->listReward);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_ACHIEVEMENT_EVENT::ID});
    const auto item = [](int kind, int count) { return std::vector{ObjID(EnumCategory::Item, kind, count)}; };
    Take(1, true, false);
    EXPECT_EQ(heard.at(0), item(5, 1));
    EXPECT_EQ(heard.size(), 1u);
    heard.clear();
    Take(1, true, true);
    // The free flag was set before, so only the premium items are new. A repeat with both flags
    // still raises the event, with an empty list.
    EXPECT_EQ(heard.at(0), item(6, 2));
    heard.clear();
    Take(1, true, true);
    EXPECT_TRUE(heard.at(0).empty());
}

TEST_F(Achievements, OpenTheirEventWithTheFirst) {
    EXPECT_EQ(achievements.Get_CurrentAchievementEvent(), std::vector{ObjID(EnumCategory::Achievement, 10)});
    Take(2, true, false);
    // Mission 2 is finished now and leads event 11, but the earlier answer is kept until
    // ClearLastEvent drops it.
    EXPECT_EQ(achievements.Get_CurrentAchievementEvent().size(), 1u) << "until the window asks anew";
    achievements.ClearLastEvent();
    EXPECT_EQ(achievements.Get_CurrentAchievementEvent().size(), 2u);
}

}  // namespace
}  // namespace game
