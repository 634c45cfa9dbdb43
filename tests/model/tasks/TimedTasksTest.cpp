/*
 * Sends two tasks for one building, one already over and one still running, and checks that both
 * are held but only the running one is announced as new. The overdue one is first heard of when
 * EndTimedOut removes it.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/GameTimer.h"
#include "model/tasks/TimedTasks.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_TIMEDTASK.h"

namespace game {
namespace {

TEST(TimedTaskSketch, EndWhenTheirTimeIsUpHoweverLateTheyCame) {
    GameEventHandler::Instance().Reset();
    std::string heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        const auto* const event = param.As<TASKS_CHANGED>();
        heard += std::to_string(event->id) + (event->taskRemoved ? "- " : "+ ");
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal, {TASKS_CHANGED::ID});
    GameTimer::Instance().Set(10'000);
    const ObjID castle(EnumCategory::Building, 1, 5);
    const auto tasks = TimedTasks::New();
    const auto bytes =
        ToBytes(answer::GS_TIMEDTASK_FINISH_ACK{.TimedTask = {{.TaskUID = 7, .GameObjID = castle, .EndTime = 9'000},
                                                              {.TaskUID = 8, .GameObjID = castle, .EndTime = 99'000}}});
    tasks->Upsert(static_cast<const proto::GS_TIMEDTASK_FINISH_ACK*>(Root(bytes))->TimedTask());
    EXPECT_EQ(tasks->Count(), 2);
    tasks->EndTimedOut();
    // At 10,000 task 7 is 1,000 past its end, and 8 has 89,000 to go.
    EXPECT_EQ(heard, "8+ 7- ");
    EXPECT_EQ(*tasks->Of(castle).begin(), 8);
    // The listener writes to heard, a local variable, so it must be gone before the test returns.
    GameEventHandler::Instance().Reset();
}

}  // namespace
}  // namespace game
