/*
 * Checks how the days of an attendance run are counted and how its popup gives their rewards. The
 * first test asks StateOf alone, with the clock set by hand. The popup tests start a run with the
 * server's notice, open the popup, tap a day, read the request that went out and answer it with
 * the run as it stands afterwards. Days() turns a sheet into one line of text, so that a whole run
 * can be compared at once. Times are taken from RealTimer, which the tests also move, so they hold
 * on whatever day they run.
 */
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "events/jobs/RewardJobs.h"
#include "handlers/Receive.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/proto/GS_COMMANDER.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/events/GUI_EventWeekPopup.h"
#include "ui/events/GUI_RewardsPopup.h"
#include "ui/events/GUI_SelectRewardPopup.h"

namespace game {
namespace {

// Run 3 lets the player choose a reward every second day, run 4 never does.
struct AttendancePopup : GameFixture {
    AttendancePopup() {
        // AttendanceKIND leads from a run to its list of days: run 3 has the three days of list 1
        // and run 4 the two days of list 2. Run() works out the same link as kind - 2, so the
        // numbers have to change together.
        LoadSample<COMMON_ATTENDANCE_INFO>(R"(
            [TABLE]
            KIND  Sequence  AttendanceKIND  PremiumFlag
            3     1         1               1
            4     2         2               0
            [ATTENDANCE]
            KIND  Step  RewardsType  Rewards         PremiumRewards
            1     1     1            (SelectReward.10)  (Item.5:1)(Item.6:1)
            1     2     1            (SelectReward.20)  (Item.5:1)
            1     3     1            (SelectReward.10)  (Item.5:1)
            2     1     1            (SelectReward.10)  ()
            2     2     1            (SelectReward.10)  ())");
        // Reward 10 has a single entry and can be given at once. Reward 20 has two, so the day
        // that offers it, day 2 of run 3, stays a "?" until the player has chosen.
        LoadSample<COMMON_SELECTREWARD_INFO>(R"(
            [TABLE]
            KIND  Index  Properties
            10    1      (Item.1:5)
            20    1      (Item.2:5)
            20    2      (Item.3:5))");
        LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[TABLE]\nKIND  PackageKinds\n300   (55)");
    }
    // The store's state is static; one test declares the store ready, and this takes it back for
    // the tests that follow.
    ~AttendancePopup() override { PaymentManager::Reset(); }
    // Whole seconds since the epoch, the unit in which RewardTime is kept.
    static std::int64_t Now() { return RealTimer::UtcNow().time_since_epoch() / 1s; }
    // A run of which the first `step` days are taken, the last of them at `rewarded`. Day 2 is
    // entered with the second choice and the other days with the first, so day 2 of run 3 brings
    // item 3.
    static answer::INFO_ATTENDANCE Run(int kind, int step, std::int64_t rewarded) {
        std::vector<answer::INFO_ATTENDANCE_PROPERTIES> chosen;
        for (int day = 1; day <= step; ++day) chosen.push_back({.Step = day, .Sequence = day == 2 ? 2 : 1});
        return {.KIND = kind,
                .CurrStep = step,
                .AttendanceKIND = kind - 2,
                .RewardTime = rewarded,
                .Activated = true,
                .AttendRewards = chosen};
    }
    static std::string Days(const UISheet& sheet) {  // "1 taken, ? today, 3": ? for a reward to be chosen
        std::string text;
        for (const auto* const day : sheet.GetAllItemDatas<GUI_EventWeekPopup::Day>()) {
            text += (text.empty() ? "" : ", ") + (day->reward.IsEmpty() ? "?" : std::to_string(day->reward.KIND())) +
                    (day->state == DayState::Taken   ? " taken"
                     : day->state == DayState::Today ? " today"
                                                     : "");
        }
        return text;
    }
    // The reset comes after the notice, so that no job left waiting by it opens a popup beside the
    // one the test opens itself.
    void Begin(int kind, int step, std::int64_t rewarded = 0) {
        Receive(answer::GS_COMMANDER_ATTENDANCE_START_NFY{.Attendance = {Run(kind, step, rewarded)}});
        SubSequentJobManager::Reset();
    }
};

// What counts is the date in UTC and not a span of 24 hours: a reward taken at noon still blocks
// the next one at 23:59:59 and no longer does twelve hours after noon. Days missed in between cost
// nothing, so after three days away day 4 is next. When day 7 was taken yesterday, the run begins
// again with day 1.
TEST(AttendanceDays, EndAtMidnightUTC) {
    // Noon keeps the cases clear of a day's edge: an hour earlier is still today, whatever the
    // time at which the test runs, and 12 hours later is midnight exactly.
    const DateTime noon = std::chrono::floor<std::chrono::days>(RealTimer::UtcNow()) + 12h;
    const struct {
        const char* name;
        int step;
        DateTime rewarded, now;
        const char* days;  // one letter a day: Taken, toDay or Later
    } cases[] = {
        {"a new run", 0, {}, noon, "DLLLLLL"},
        {"three days taken, today's too", 3, noon - 1h, noon, "TTTLLLL"},
        {"just before midnight", 3, noon, noon + 12h - 1s, "TTTLLLL"},
        {"after it", 3, noon, noon + 12h, "TTTDLLL"},
        {"after some days without him", 3, noon - 72h, noon, "TTTDLLL"},
        {"the last one taken today", 7, noon - 1h, noon, "TTTTTTT"},
        {"the day after", 7, noon - 24h, noon, "DLLLLLL"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        RealTimer::Instance().Set(c.now);
        AttendanceObj run(ObjID(EnumCategory::Attendance, 3));
        run.CurrStep = c.step;
        run.RewardTime = c.rewarded.time_since_epoch() / 1s;
        std::string days;
        // The state serves as an index into "TDL", so this relies on the order Taken, Today, Later
        // in DayState.
        for (int day = 1; day <= 7; ++day) days += "TDL"[static_cast<int>(StateOf(run, day))];
        EXPECT_EQ(days, c.days);
    }
}

TEST_F(AttendancePopup, GivesTodaysRewardOnceAndCloses) {
    Begin(3, 0);
    const Ref popup = Open<GUI_EventWeekPopup>({.attendance = {.KIND = 3, .AttendanceTYPE = 1, .Step = 1}});
    EXPECT_EQ(Days(*popup->_AttendanceSheet), "1 today, ?, 1");
    // Sheet 1 holds the second premium reward of each day. Day 1 has items 5 and 6, hence the 6;
    // the other days have no second one, and here "?" means empty and not a choice.
    EXPECT_EQ(Days(*popup->_AdditionAttendanceSheet[1]), "6, ?, ?");
    // Index 1 is day 2, which isn't due, so that tap must send nothing. Of the two taps on day 1
    // the second must send nothing either, as the first is still unanswered.
    for (const int day : {1, 0, 0}) tap(*popup->_AttendanceSheet->FindBlockGameObjectAt(day));
    const auto* const asked = Asked<proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ>();
    // TYPE carries the run's kind, 3, while KIND carries its AttendanceKIND, 1. Steps and reward
    // indexes count from one.
    EXPECT_EQ(std::tuple(asked->TYPE(), asked->KIND(), asked->CurStep(), asked->RewardIndex()), std::tuple(3, 1, 1, 1));
    EXPECT_TRUE(HasAskedNothing());
    Answer(answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK{.Attendance = {Run(3, 1, Now())}});
    step();
    EXPECT_EQ(Days(*popup->_AttendanceSheet), "1 taken, ?, 1");
    // The popup stays for a while so that the reward can be seen taken: it is still there after
    // 2.3 seconds and gone after 2.7.
    engine::pass(2.3);
    EXPECT_TRUE(popup->IsOpened());
    engine::pass(0.4);
    EXPECT_FALSE(popup->IsOpened());
}
TEST_F(AttendancePopup, ShowsTheLastRewardAlthoughTheRunIsOver) {
    Begin(4, 1, Now() - 86400);
    const Ref popup = Open<GUI_EventWeekPopup>({.attendance = {.KIND = 4, .AttendanceTYPE = 2, .Step = 2}});
    tap(*popup->_AttendanceSheet->FindBlockGameObjectAt(1));
    answer::INFO_ATTENDANCE over = Run(4, 2, Now());
    // The answer to the last day also ends the run. The popup has to last as long as in the middle
    // of a run and mustn't vanish with it.
    over.Activated = false;
    Answer(answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK{.Attendance = {over}});
    engine::pass(2.3);
    EXPECT_TRUE(popup->IsOpened());
    engine::pass(0.4);
    EXPECT_FALSE(popup->IsOpened());
}
TEST_F(AttendancePopup, ShowsTheNextDayAtMidnight) {
    Begin(4, 1, Now());
    const Ref popup = Open<GUI_EventWeekPopup>({.attendance = {.KIND = 4, .AttendanceTYPE = 2, .Step = 1}});
    EXPECT_EQ(Days(*popup->_AttendanceSheet), "1 taken, 1");
    // 24 hours cross exactly one midnight at whatever hour the test starts. The popup is open all
    // the while and has to notice by itself, within the 1.1 seconds that follow.
    RealTimer::Instance().Set(RealTimer::UtcNow() + 24h);
    engine::pass(1.1);
    EXPECT_EQ(Days(*popup->_AttendanceSheet), "1 taken, 1 today");
}
TEST_F(AttendancePopup, LetsHimChoose) {
    Begin(3, 1, Now() - 86400);
    const Ref popup = Open<GUI_EventWeekPopup>({.attendance = {.KIND = 3, .AttendanceTYPE = 1, .Step = 2}});
    EXPECT_EQ(Days(*popup->_AttendanceSheet), "1 taken, ? today, 1");
    tap(*popup->_AttendanceSheet->FindBlockGameObjectAt(1));
    step();
    const Ref choice = Opened<GUI_SelectRewardPopup>();
    EXPECT_EQ(choice->m_RewardList->ItemCount(), 2);
    // Block 1 is the second reward, and the request names it as RewardIndex 2, since blocks count
    // from zero and rewards from one.
    choice->m_RewardList->GetSheetBlockHandler<GUI_SelectRewardPopup::RewardItem>(1)->m_btn_Select->click();
    EXPECT_EQ(Asked<proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ>()->RewardIndex(), 2);
    EXPECT_FALSE(choice->IsOpened());
    Answer(answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK{.Attendance = {Run(3, 2, Now())}});
    step();
    EXPECT_EQ(Days(*popup->_AttendanceSheet), "1 taken, 3 taken, 1");
}
TEST_F(AttendancePopup, ComesOnceForEachRun) {
    Begin(3, 0);
    Begin(4, 0);
    PaymentManager::SetReadyStore(true);
    // Both runs go into one job, which shows them in turn: the second popup appears after the
    // first was confirmed. Run 3 has PremiumFlag 1 and shows the additional rewards, run 4 has 0
    // and shows the banner.
    const SubSequentJob_Attendance job{{{3, 1, 1}, {4, 2, 1}}};
    scene->run(job.Run());
    step();
    EXPECT_TRUE(Opened<GUI_EventWeekPopup>()->_Root_Addition->active());
    Opened<GUI_EventWeekPopup>()->btn_Confirm->click();
    engine::pass(1);
    EXPECT_TRUE(Opened<GUI_EventWeekPopup>()->_Root_Banner->active());
}
TEST_F(AttendancePopup, RewardsAppearOneAfterTheOther) {
    int told = 0;
    const Ref popup = Open<GUI_RewardsPopup>(
        {.rewardList = {ObjID(EnumCategory::Item, 1, 1), ObjID(EnumCategory::Hero, 1), ObjID(EnumCategory::Item, 2, 1)},
         ._okCB = [&] { ++told; }});
    engine::pass(1.1);
    EXPECT_EQ(popup->_rewardSheet->ItemCount(), 1);
    engine::pass(0.25);
    EXPECT_EQ(popup->_rewardSheet->ItemCount(), 2);
    // The third reward hasn't appeared yet when the taps begin. Whatever they cut short, the
    // callback may run just once.
    for (int taps = 0; taps < 2; ++taps) popup->_ButtonOK->click();
    EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace game
