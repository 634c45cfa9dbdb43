/*
 * Follows timed tasks through UserTimedTaskManager: how they arrive, run out, are cancelled or
 * sped up, and what they do to buildings and research when they end. Records are packed into
 * messages and go in either through Receive or, with WithRecords, straight to a method of the
 * manager. Events sent on the way are written into heard as short codes. The manager and the
 * containers belong to the shared User, so state carries over from step to step.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "tools/TableWriter.h"
#include "ui/messages/ToastMessage.h"

namespace game {
namespace {

using enum EnumAcceleration;

const ObjID kCastle(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, eBuildingKind::HEAD_QUARTER);
const ObjID kLab(EnumCategory::Building, eBuildingKind::LAB, eBuildingKind::LAB);

struct TimedTasks : testing::Test {
    using Records = std::vector<answer::INFO_TIMEDTASK>;

    TimedTasks() {
        GameTimer::Instance().Set(10'000);
        // Writes an event as the task's number, + or - for added or removed, then e, c or a for
        // expired, cancelled or finished by acceleration: 7-e means that task 7 was removed
        // because its time ran out.
        const auto listen = [this](std::string_view, const EventParam& param) {
            const auto* const event = param.As<DATA_BASE_INFO_USER_TIMEDTASK>();
            heard += std::to_string(event->timedTaskID) + (event->taskRemoved ? "-" : "+") +
                     (event->taskExpired ? "e" : "") + (event->taskCanceled ? "c" : "") +
                     (event->taskFinishedByAccel ? "a" : "") + " ";
        };
        GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                                 {DATA_BASE_INFO_USER_TIMEDTASK::ID});
    }
    static void Receive(Records records) {
        game::Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.TimedTask = std::move(records)});
    }
    template <class Step>
    static void WithRecords(Records records, const Step& step) {
        // The records are read out of these bytes, so step runs here, while they exist.
        const auto bytes = ToBytes(answer::GS_TIMEDTASK_FINISH_ACK{.TimedTask = std::move(records)});
        step(static_cast<const proto::GS_TIMEDTASK_FINISH_ACK*>(Root(bytes))->TimedTask());
    }
    // At the fixture's clock of 10,000 such a task has 10,000 milliseconds to go.
    static answer::INFO_TIMEDTASK Task(std::int64_t id, const ObjID& target, EnumAcceleration kind) {
        return {.TaskUID = id,
                .GameObjID = target,
                .BeginTime = 9'000,
                .EndTime = 20'000,
                .Acceleration = static_cast<std::int16_t>(kind)};
    }

    UserTimedTaskManager& tasks = User::UserTimedTaskManager();
    std::string heard;
};

TEST_F(TimedTasks, EndWhenTheirTimeIsUpHoweverLateTheyCame) {
    Receive({{.TaskUID = 7, .GameObjID = kCastle, .EndTime = 9'000},
             {.TaskUID = 8, .GameObjID = kCastle, .EndTime = 9'600}});
    EXPECT_EQ(tasks.Of(kCastle).size(), 2u);
    tasks.EndTimedOut();
    // Task 7 ended 1,000 ms ago and comes in silently, to be heard of only when it goes. Task 8
    // ended 400 ms ago, within the half second of grace, and still counts as running.
    EXPECT_EQ(std::exchange(heard, ""), "8+ 7-e ");
    EXPECT_EQ(tasks.Of(kCastle).size(), 1u) << "the server is done with it half a second later";
    // 9,600 + 500 = 10,100, so this is one millisecond past the grace.
    GameTimer::Instance().Set(10'101);
    tasks.EndTimedOut();
    EXPECT_EQ(std::exchange(heard, ""), "8-e ");
    EXPECT_FALSE(tasks.Contains(kCastle) || tasks.Contains(EnumCategory::Building));

    Receive(
        {{.TaskUID = 1, .GameObjID = kCastle, .EndTime = 9'000}, {.TaskUID = 2, .GameObjID = kLab, .EndTime = 9'000}});
    heard.clear();
    tasks.EndTimedOut();
    // The order in which two overdue tasks end is left open, so each is looked for by itself.
    EXPECT_NE(heard.find("1-e "), heard.npos) << heard;
    EXPECT_NE(heard.find("2-e "), heard.npos) << heard;
}

// How a task ends decides what becomes of its building.
TEST_F(TimedTasks, BringAboutWhatTheyWereFor) {
    enum End { TimesOut, Cancelled, GoneAtReload };
    struct Case {
        const char* name;
        EnumAcceleration kind;
        End end;
        int level;  // of the castle afterwards; 0: it is gone
        int research;
        bool toast;
    };
    // The castle stands at level 4 and the task aims at 5. Only running out brings the effect and
    // a toast; a cancelled task, or one missing from a reload, leaves things as they were.
    const Case cases[] = {
        {"an upgrade", Upgrade, TimesOut, 5, 0, true},
        {"an upgrade cancelled elsewhere", Upgrade, GoneAtReload, 4, 0, false},
        {"an upgrade that he has cancelled", Upgrade, Cancelled, 4, 0, false},
        {"a research", Learn_Battle, TimesOut, 4, 5, true},
        {"a demolition", Destroy, TimesOut, 0, 0, true},
        {"a demolition that he thought better of", Destroy, Cancelled, 4, 0, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ToastMessage::RemoveAll();
        User::LabContainer().Clear();
        // The case before may have raised or demolished the castle.
        Build(eBuildingKind::HEAD_QUARTER, 4);
        auto task = Task(7, c.kind == Learn_Battle ? kLab : kCastle, c.kind);
        task.KIND = 33, task.LV = 5, task.SubLV = 1;
        Receive({task});
        if (c.end == TimesOut) {
            // Past the end at 20,000 and the half second of grace. The clock then goes back, or
            // the next case's task would arrive already overdue.
            GameTimer::Instance().Set(21'000);
            tasks.EndTimedOut();
            GameTimer::Instance().Set(10'000);
        } else if (c.end == Cancelled) {
            task.RemoveFlag = true;
            WithRecords({task}, [&](const auto& records) { tasks.Cancel(records); });
        } else {
            WithRecords({}, [&](const auto& records) { tasks.Reload(records); });
        }
        EXPECT_EQ(tasks.Count(), 0);
        const auto castle = User::BuildingContainer().GetData(kCastle);
        EXPECT_EQ(castle ? castle->BuildingLevel : 0, c.level);
        if (c.level == 5) EXPECT_EQ(castle->BuildingSubLevel, 1);
        EXPECT_EQ(User::LabContainer().GetLevel(33), c.research);
        EXPECT_EQ(ToastMessage::Count() > 0, c.toast);
    }
}

TEST_F(TimedTasks, ReadWhatTheyWorkOn) {
    const ObjID hospital(EnumCategory::Building, eBuildingKind::HOSPITAL, 1);
    auto repair = Task(1, hospital, Repair);
    // The text itself contains a bracket followed by a quote, so the raw string needs the longer
    // delimiter. The count x can't be read and becomes 0, which leaves a total of 0 + 30.
    repair.Properties = R"-({"Units":"(1006000000000000007;x);(1007000000000000002;30)"})-";
    auto upgrade = Task(2, kCastle, Upgrade);
    upgrade.LV = 3, upgrade.Properties = R"({"HelperID":[5,6]})";
    auto training = Task(3, kCastle, Product_Soldier);
    training.KIND = 4, training.Count = 50, training.LV = 9;
    Receive({repair, upgrade, training});

    using Units = std::vector<std::pair<std::uint64_t, std::int32_t>>;
    EXPECT_EQ(tasks.GetData(1)->WorkingObjects, (Units{{1006000000000000007, 0}, {1007000000000000002, 30}}));
    EXPECT_EQ(tasks.GetData(1)->TotalCount(), 30);
    EXPECT_EQ(tasks.GetData(2)->WorkingLevel, 3);
    EXPECT_EQ(tasks.GetData(2)->HelperIDs, (std::vector<std::int64_t>{5, 6}));
    EXPECT_EQ(tasks.GetData(3)->WorkingCount, 50);
    // LV was sent as 9, but a training doesn't take it over, unlike the upgrade above.
    EXPECT_EQ(tasks.GetData(3)->WorkingLevel, 0);
    EXPECT_EQ(tasks.First(kCastle, &UserTimedTaskObj::AccelerationOfProduct)->MyObjID, 3);
}

TEST_F(TimedTasks, TellHowLongTheyTake) {
    Receive({Task(1, kLab, Learn_Battle)});
    // 20,000 - 10,000 plus the 500 of grace. Learn_Battle counts as Learn, and -1 means that no
    // such task runs there.
    EXPECT_EQ(tasks.GetRemainedTime(kLab, Learn), 10'500);
    EXPECT_EQ(tasks.GetRemainedTime(kLab, Product), -1);
    EXPECT_EQ(tasks.GetRemainedTime(kCastle, Learn), -1);
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        10    Passive  Own        (Building)  (TimeBonus.203:ADD:60)
    )");
    const ObjID bonus(EnumCategory::Buff, 10);
    User::CUserBuffManager().Grant({eBuffContributor::VIP}, {&bonus, 1});
    // The buff adds 60 seconds: 10,500 + 60,000.
    EXPECT_EQ(tasks.GetRemainedTime(1, true), 70'500);
}

TEST_F(TimedTasks, AreSpedUp) {
    Build(eBuildingKind::BARRACK, 1);
    const ObjID barrack(EnumCategory::Building, eBuildingKind::BARRACK, eBuildingKind::BARRACK);
    Receive({Task(1, barrack, Product_Soldier)});
    // Counted from the message's TimeStamp of 12,000, a full second left changes nothing, while
    // 999 ms left sets AllowAutoAssign.
    for (const auto [end, handsOver] : {std::pair{13'000, false}, {12'999, true}}) {
        auto task = Task(1, barrack, Product_Soldier);
        task.EndTime = end;
        game::Receive(
            answer::GS_TIMEDTASK_ACCELERATION_ACK{.TimeStamp = 12'000, .TimedTask = {task, Task(2, barrack, Repair)}});
        EXPECT_EQ(User::BuildingContainer().GetData(barrack)->AllowAutoAssign, handsOver);
    }
    EXPECT_FALSE(tasks.Contains(2)) << "one that ended meanwhile doesn't come back";
}

}  // namespace
}  // namespace game
