/*
 * Checks the events that the server runs, in the main container and in those for the player's own
 * schedules and for special events. In the main one a schedule is known by its KIND, while
 * DataBaseID numbers its run and Serial picks its buffs: the same run told again keeps the rewards
 * taken, a new run starts them anew, and run 0 ends the event. Tests build such a schedule with
 * Run, hand it over with Tell and then ask for rewards, buffs, targets or exchanges. Tables and
 * schedules meet in KIND 10 and reward kind 30, so both sides have to be changed together.
 */
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/events/MissionEventManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/PassRewardContainer.h"
#include "model/events/PointRewardContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/loading/ContentSteps.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/GS_SPECIAL.h"
#include "net/answer/INFO_BASE.h"
#include "net/proto/INFO_BASE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using enum EnumEventCategory;
constexpr auto kPoints = EnumResourcePoint::MissionDailyPoint;

struct Schedules : testing::Test {
    static answer::INFO_MISSION_SCHEDULE Run(int run, int serial = 1, EnumEventCategory group = DailyMission) {
        return {.GroupID = static_cast<std::int64_t>(group),
                .KIND = 10,
                .Serial = serial,
                .DataBaseID = run,
                .EndTime = 9'000'000'000,
                .ResourceKIND = static_cast<std::int64_t>(kPoints),
                .RewardKIND = 30};
    }
    // Schedules that aren't in the answer stay as they are; the test of their order relies on it.
    static void Tell(std::vector<answer::INFO_MISSION_SCHEDULE> schedules) {
        Receive(answer::GS_MISSION_EVENT_FINAL_REWARD_ACK{.MissionSchedule = std::move(schedules)});
    }
    MissionScheduleContainer& schedules = User::MissionScheduleContainer();
    PointRewardContainer& rewards = User::PointRewardContainer();
};

TEST_F(Schedules, BeginABattlePassAnewWithEachRun) {
    const std::uint64_t pass = ObjID::MakeContentID(EnumPassCategory::Battle, 10);
    Tell({Run(1, 1, Event_PassEvent)});
    // The pass is filed under an ID made of category and KIND, which is the same for both runs.
    // Without a reset the second run would begin with reward 1 already taken.
    Receive(answer::GS_PASS_REWARD_ACK{
        .PassReward = answer::INFO_PASS_REWARD{.ContentID = static_cast<std::int64_t>(pass), .Rewards = {1}}});
    Tell({Run(2, 1, Event_PassEvent)});
    EXPECT_FALSE(User::PassRewardContainer().Contains(ObjID(pass)));
}

TEST_F(Schedules, BeginTheirRewardsAnewWithEachRun) {
    Tell({Run(1)});
    Receive(answer::GS_POINT_REWARD_ACK{.KIND = static_cast<std::int32_t>(kPoints), .SerialID = 3});
    EXPECT_FALSE(rewards.CanReceiveReward(kPoints, 3));
    // Run 1 is told a second time. That must not give the reward back, or the player could ask for
    // it twice.
    Tell({Run(1)});
    EXPECT_FALSE(rewards.CanReceiveReward(kPoints, 3));
    Tell({Run(2)});
    EXPECT_TRUE(rewards.CanReceiveReward(kPoints, 3));

    // When the player enters the game, the schedules or their rewards may come first.
    const auto bytes = ToBytes(answer::INFO_BASE{
        .PointRewards = {{.KIND = static_cast<std::int32_t>(kPoints), .SerialIDs = {3}}}, .MissionSchedule = {Run(3)}});
    const auto& data = *static_cast<const proto::INFO_BASE*>(Root(bytes));
    // The schedule is loaded on both sides of the rewards. The first load begins run 3 and clears
    // what earlier runs left; the second finds run 3 known and must leave the loaded reward 3
    // alone. A reset at each load would fail here.
    for (const auto content :
         {EnumUserContents::MissionSchedule, EnumUserContents::PointReward, EnumUserContents::MissionSchedule}) {
        FindContentStep(content)->Load(data);
    }
    EXPECT_FALSE(rewards.CanReceiveReward(kPoints, 3));
}

TEST_F(Schedules, StandInTheOrderInWhichTheyCame) {
    const auto tell = [](int kind, int run) {
        auto schedule = Run(run);
        schedule.KIND = kind;
        Tell({schedule});
    };
    // Run 0 takes event 1 away before 3 comes, so 3 has to stand behind 2 and not in the place
    // that got free.
    tell(1, 1), tell(2, 1), tell(1, 0), tell(3, 1);
    const std::vector events{ObjID(EnumCategory::Mission, 2), ObjID(EnumCategory::Mission, 3)};
    EXPECT_EQ(schedules.Get_ServerScheduleGroupEvent(DailyMission), events) << "also where one has gone";
}

TEST_F(Schedules, GrantTheBuffsOfTheirRun) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:ADD:5)
        2     Passive  Own        (Building)  (TimeUpgrade.101:ADD:7)
    )");
    // The same KIND has two sequences of buffs, and the serial picks one: 1 gives Buff.1 (5), 2
    // gives Buff.2 (7).
    LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
        [TABLE]
        GroupID  KIND
        2        10
        3        10
        [MEMBERS]
        KIND  Sequence  lstBuffs
        10    1         (Buff.1)
        10    2         (Buff.2)
    )");
    const auto added = [] {
        return BuffContents::Building
            .GetBuffValue(BuffContents::EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building))
            .ADD;
    };
    Tell({Run(1)});
    // Told twice, the run grants its buff once: 5, not 10.
    Tell({Run(1)});
    EXPECT_EQ(added(), 5);
    const auto discount = [] {
        return MissionEventManager::CalcPriceDiscountEventValue(
            BuffContents::TargetID(EnumCategory::Building, 0),
            BuffContents::EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Building));
    };
    EXPECT_EQ(discount(), "") << "windows tell only of some events";
    Tell({Run(1, 1, EventNormal)});
    EXPECT_NE(discount(), "");
    // With the same KIND this takes the place of the run before, so the old buffs go. The rows for
    // KIND 10 are for other groups than the pass's, and no new ones come.
    Tell({Run(1, 1, Event_PassEvent)});
    EXPECT_EQ(added(), 0) << "the buffs are another event's";
    Tell({Run(1, 2)});
    EXPECT_EQ(added(), 7);
    Tell({Run(0, 2)});
    EXPECT_EQ(added(), 0);
    EXPECT_TRUE(schedules.Get_ServerScheduleGroupEvent(DailyMission).empty());
}

TEST_F(Schedules, RewardPointsStepByStep) {
    LoadSample<COMMON_POINT_REWARD_INFO>(R"(
        [REWARD]
        KIND  Step  Point  Requirements       ShowEndCommandLevel
        30    1     10     -                  0
        30    2     20     -                  0
        30    3     5      (Commander.10:20)  0
        30    4     5      (Commander.10:20)  2
    )");
    Tell({Run(1)});
    Give(kPoints, 10);
    User::UserBaseData().UserLevel = 9;
    const auto state = [&](int step) { return rewards.GetRewardState(30, step, kPoints); };
    using enum AchievementRewardState;
    EXPECT_EQ(state(1), Completed);
    EXPECT_EQ(state(2), Processing);
    // Level 9 is too low for steps 3 and 4, which differ in their last column alone. With 0 there
    // a step has no state at all, with 2 it has the state None.
    EXPECT_EQ(state(3), std::nullopt);
    EXPECT_EQ(state(4), None);
    EXPECT_EQ(schedules.GetAllCompleteEventMissionCount(DailyMission), 1);
    // Ten points reach steps 1, 3 and 4 but not step 2. Both ends of the range belong to it:
    // levels 10 and 20 give 3, while 21 leaves step 1.
    for (const auto& [level, count] : {std::pair{10, 3}, {20, 3}, {21, 1}}) {
        User::UserBaseData().UserLevel = level;
        EXPECT_EQ(schedules.GetAllCompleteEventMissionCount(DailyMission), count) << level;
    }
    Receive(answer::GS_POINT_REWARD_ALL_ACK{.KIND = static_cast<std::int32_t>(kPoints), .SerialIDs = {1, 3, 4}});
    EXPECT_EQ(state(1), Finished);
    EXPECT_EQ(schedules.Get_AvailableRewardCount(*schedules.GetServerScheduleObj(DailyMission)), 0);
}

TEST_F(Schedules, BringWhatOnlyTheirKindHas) {
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND\n5");
    LoadSample<COMMON_MONSTER_INFO>("[TABLE]\nKIND Type Level\n1 3 10\n2 3 11\n3 2 10");
    auto bonus = Run(1, 1, Event_BonusRewards);
    // Step 2 brings 7 of item 5; a step that isn't listed gives an empty ID.
    bonus.Properties = R"({"SupplyPlace":3,"Item":[{"Step":2,"KIND":5,"Count":7}]})";
    auto drop = Run(1, 1, Event_Item_Drop);
    drop.KIND = 11;
    // LvMax includes its own level: monster 1 (level 10) counts, monster 2 (level 11) doesn't.
    // This target group takes monsters of type 3, and those only when they are attacked in a
    // rally.
    drop.Properties = R"({"TargetGroup":6,"LvMax":10})";
    Tell({bonus, drop});
    constexpr auto kDaily = EnumBonusRewardsSupplyPlace::MissionDaliy;
    EXPECT_EQ(schedules.Get_BonusRewardObjID(kDaily, 2), ObjID(EnumCategory::Item, 5, 7));
    EXPECT_TRUE(schedules.Get_BonusRewardObjID(kDaily, 1).IsEmpty());

    const ObjID event(EnumCategory::Mission, 11);
    const auto counts = [&](int monster, bool rally) {
        return MissionEventManager::VerifyEventTarget(event, EnumCategory::Monster, monster, rally);
    };
    EXPECT_TRUE(counts(1, true));
    EXPECT_FALSE(counts(1, false)) << "only together";
    EXPECT_FALSE(counts(2, true)) << "too strong";
    EXPECT_FALSE(counts(3, true)) << "of another type";
    // "{half" isn't valid JSON. A text that can't be read is treated like an empty one and doesn't
    // wipe the target told before.
    for (const char* const untold : {"", "{half"}) {
        drop.Properties = untold;
        Tell({drop});
        EXPECT_TRUE(counts(1, true)) << "what isn't told again stays";
    }
}

TEST_F(Schedules, OfferExchangesThatThePlayerCanPay) {
    auto market = Run(1, 1, Event_Item_Exchange);
    // One exchange costs 50 food and can be made twice; the point that it names counts how often
    // it was made.
    market.Properties = R"({"Item":[{"ContentID":1,"Count":1,"Limit":2,"EnumResourcePoint":20001,"Consumption":[
        {"ContentID":302000000000000001,"Count":50}]}]})";  // food
    Tell({market});
    const ObjID event(EnumCategory::Mission, 10);
    const auto waiting = [&] { return MissionEventManager::Get_EventRewardCount(event); };
    Give(EnumResourcePoint::Food, 49);
    EXPECT_EQ(waiting(), 0);
    Give(EnumResourcePoint::Food, 50);
    EXPECT_EQ(waiting(), 1);
    // The mark has to be worked out before it can be checked. Pop returns and removes it, while
    // Check leaves it.
    MissionEventManager::CalcCollectEventNewMark();
    EXPECT_TRUE(MissionEventManager::CheckCollectEventNewMark(event));
    EXPECT_TRUE(MissionEventManager::PopCollectEventNewMark(event));
    EXPECT_FALSE(MissionEventManager::CheckCollectEventNewMark(event)) << "he has looked";
    // With 2 of these points the limit of 2 is reached, although the 50 food are still there.
    Give(EnumResourcePoint::ExChanageEvent_0, 2);
    EXPECT_EQ(waiting(), 0) << "no more than twice";
}

TEST_F(Schedules, OfThePlayerEndWhenCompleted) {
    const auto schedule = [](int kind, int begin, EnumScheduleState state) {
        return answer::INFO_SCHEDULE{.ScheduleObjID = ObjID(EnumCategory::Schedule, kind, 1),
                                     .State = static_cast<std::int8_t>(state),
                                     .BeginTime = begin,
                                     .EndTime = 9'000'000'000,
                                     .GroupID = 1000};
    };
    using enum EnumScheduleState;
    // Kind 1000 equals its GroupID and stands for the type itself, so both queries leave it out.
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = {schedule(1000, 1, ScheduleProcessing),
                                                         schedule(7, 2, ScheduleProcessing),
                                                         schedule(6, 3, ScheduleProcessing)}});
    const auto& own = User::MissionUserScheduleContainer();
    const auto type = EnumUserScheduleEvent::NewbieSpecial;
    EXPECT_EQ(own.Get_UserScheduleEvent(type).KIND(), 7u) << "not the one that stands for the type";
    const auto byKind = own.Get_UserScheduleEventList(type, MissionUserScheduleContainer::SortedBy::Kind);
    ASSERT_EQ(byKind.size(), 2u);
    // Sorted by kind, 6 comes before 7, though it began later.
    EXPECT_EQ(byKind[0]->GetKIND(), 6);
    // A completed schedule no longer counts as the current one, which leaves 6.
    Receive(answer::GS_SCHEDULE_UPDATE_NFY{.Schedules = {schedule(7, 2, ScheduleCompleted)}});
    EXPECT_EQ(own.Get_UserScheduleEvent(type).KIND(), 6u);
}

TEST_F(Schedules, OfSpecialEventsTellThatEventsChanged) {
    std::string heard;
    const auto listen = [&](std::string_view id, const EventParam&) { heard += id; };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_MISSION_SCHEDULE::ID});
    Receive(answer::GS_SPECIAL_EVENT_UPDATE_NFY{
        .Schedules = {{.GroupID = 2, .KIND = 5, .DataBaseID = 1, .Missions = {3}, .TabTitleText = "Gems"}}});
    // The IDs are collected one behind the other, so equality also proves that the event came
    // exactly once.
    EXPECT_EQ(heard, "BOTH.DATA_BASE_INFO_MISSION_SCHEDULE");
    const auto& special = User::SpecialEventScheduleContainer();
    const auto event = special.GetSpecialEventObj(EnumSpecialEvent::UseGem);
    ASSERT_TRUE(event);
    EXPECT_EQ(event->clientUIData.TabTitleText, "Gems");
    EXPECT_EQ(event->Missions, std::vector{ObjID(EnumCategory::Mission, 3)});
    Receive(answer::GS_SPECIAL_EVENT_DELETE_NFY{.Schedules = {event->MyObjID}});
    EXPECT_EQ(special.Count(), 0);
}

}  // namespace
}  // namespace game
