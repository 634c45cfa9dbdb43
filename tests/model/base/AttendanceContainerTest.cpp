/*
 * Checks which attendance runs are put before the player, how a finished run starts over, and when
 * a day's reward counts as received. Runs arrive through Receive or are built by hand, and what
 * the container wants shown is read from the job waiting in SubSequentJobManager. The clock
 * matters throughout, because a run rewarded today no longer waits.
 */
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "events/jobs/RewardJobs.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "net/answer/GS_COMMANDER.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/messages/Protocol.h"
#include "net/messages/Request.h"
#include "net/proto/INFO_BUILDING.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Attendances : testing::Test {
    Attendances() {
        // The last two numbers are a range of castle levels. Level 11 lies in both 10 to 20 and 10
        // to 12, so two rows compete for it.
        LoadSample<COMMON_ATTENDANCE_INFO>(R"(
            [TABLE]
            KIND  Sequence  AttendanceKIND  Requirements
            1     1         5               (User.1)(Building.1:1:9)
            1     2         6               (User.1)(Building.1:10:20)
            2     1         7               (User.1)(Building.1:10:12)
        )");
    }
    static AttendanceObj Run(int step) {
        AttendanceObj run(ObjID(EnumCategory::Attendance, 3));
        run.CurrStep = step;
        run.AttendanceTYPE = 5;
        return run;
    }
};

TEST_F(Attendances, BeginAnewAfterTheLastDayAsTheCastleWants) {
    const auto next = [](int step) { return AttendanceContainer::NextStep(Run(step)); };
    // Step 7 was the last, so the run goes back to step 1 and the table picks its type. With no
    // castle the row for levels 1 to 9 is used.
    EXPECT_EQ(next(7), (AttendanceToShow{3, 5, 1})) << "without a castle";
    const auto bytes =
        ToBytes(answer::INFO_BUILDING{.BuildingID = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER), .LV = 11});
    User::BuildingContainer().Upsert(*static_cast<const proto::INFO_BUILDING*>(Root(bytes)));
    EXPECT_EQ(next(7), (AttendanceToShow{3, 7, 1})) << "the last row that fits";
    // An unfinished run keeps its type 5 and moves from 6 to 7, whatever the castle would now
    // select.
    EXPECT_EQ(next(6), (AttendanceToShow{3, 5, 7}));
}

TEST_F(Attendances, ShowWhatWaitsTodayOrAllThatGoesOn) {
    LoadSample<COMMON_ATTENDANCE_INFO>(R"(
        [TABLE]
        KIND  Sequence
        1     1
        1     2
        [ATTENDANCE]
        KIND  Step
        1     7
        2     7
    )");
    const auto run = [](int kind, int type, int step, std::int64_t rewarded) {
        return answer::INFO_ATTENDANCE{
            .KIND = kind, .CurrStep = step, .AttendanceKIND = type, .RewardTime = rewarded, .Activated = true};
    };
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    // Jobs left by earlier calls are dropped first, so the result comes from this call alone. No
    // waiting job gives an empty list.
    const auto shown = [](const auto& open) {
        SubSequentJobManager::Reset();
        open();
        const auto* const job = SubSequentJobManager::Waiting<SubSequentJob_Attendance>();
        return job ? job->runs : std::vector<AttendanceToShow>();
    };
    auto& attendances = User::AttendanceContainer();
    const std::vector waiting{AttendanceToShow{3, 1, 1}};
    EXPECT_EQ(shown([&] { Receive(answer::GS_COMMANDER_ATTENDANCE_START_NFY{{run(3, 1, 0, 0)}}); }), waiting);
    Receive(answer::GS_COMMANDER_ATTENDANCE_START_NFY{{run(4, 2, 1, now)}});
    EXPECT_EQ(shown([&] { attendances.OpenAttendances_Reward(); }), waiting);
    // Run 3 appears with the step it can take next, 0 + 1. Run 4 was rewarded just now, so it
    // appears with the step already reached, 1, and only in this full list.
    EXPECT_EQ(shown([&] { attendances.OpenAttendances(); }),
              (std::vector{AttendanceToShow{3, 1, 1}, AttendanceToShow{4, 2, 1}}));
    EXPECT_TRUE(attendances.HasNewMark());
    // Run 3 was the last one waiting, so its reward turns off the mark and leaves no job to open.
    Receive(answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK{.Attendance = {run(3, 1, 1, now)}});
    EXPECT_FALSE(attendances.HasNewMark());
    EXPECT_TRUE(shown([&] { attendances.OpenAttendances_Reward(); }).empty());
}

TEST_F(Attendances, RewardOncePerDayOfUTC) {
    using namespace std::chrono;
    AttendanceObj run = Run(1);
    // Midnight is 60 seconds after this reward: 30 seconds later is the same day, while 60 seconds
    // later is already the next.
    run.RewardTime = Util::ConvertDateTimeToUTCSeconds(DateTime(sys_days(2026y / April / 5)) + 23h + 59min);
    for (const auto& [later, received] : {std::pair{30s, true}, {60s, false}}) {
        RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(run.RewardTime) + later);
        EXPECT_EQ(run.IsReceivedToday(), received);
    }
}

}  // namespace
}  // namespace game
