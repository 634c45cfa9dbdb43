#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/GameTimer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_TIMEDTASK.h"

namespace game {
namespace {

const ObjID kCastle(EnumCategory::Building, eBuildingKind::HEAD_QUARTER, 1);

struct TimedTasks : testing::Test {
    using Message = answer::GS_TIMEDTASK_FINISH_ACK;
    using Records = std::vector<answer::INFO_TIMEDTASK>;

    TimedTasks() {
        GameTimer::Instance().Set(10'000);
        const auto listen = [this](std::string_view, const EventParam& param) {
            const auto* const event = param.As<DATA_BASE_INFO_USER_TIMEDTASK>();
            heard += std::to_string(event->timedTaskID) + (event->taskRemoved ? "-" : "+") +
                     (event->taskExpired ? "e" : "") + (event->taskCanceled ? "c" : "") +
                     (event->taskFinishedByAccel ? "a" : "") + " ";
        };
        GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                                 {DATA_BASE_INFO_USER_TIMEDTASK::ID});
    }
    template <class Step>
    static void With(Records records, const Step& step) {
        const auto bytes = ToBytes(Message{.TimedTask = std::move(records)});
        step(static_cast<const proto::GS_TIMEDTASK_FINISH_ACK*>(Root(bytes))->TimedTask());
    }
    void Receive(Records records) {
        With(std::move(records), [&](const auto& list) { tasks->Upsert(list); });
    }

    Ptr<UserTimedTaskManager> tasks = UserTimedTaskManager::New();
    std::string heard;
};

TEST_F(TimedTasks, EndWhenTheirTimeIsUpHoweverLateTheyCame) {
    Receive({{.TaskUID = 7, .GameObjID = kCastle, .EndTime = 9'000},
             {.TaskUID = 8, .GameObjID = kCastle, .EndTime = 9'600}});
    EXPECT_EQ(tasks->Of(kCastle).size(), 2u);
    tasks->EndTimedOut();
    EXPECT_EQ(std::exchange(heard, ""), "8+ 7-e ");
    EXPECT_EQ(tasks->Of(kCastle).size(), 1u) << "the server is done with it half a second later";
    GameTimer::Instance().Set(10'101);
    tasks->EndTimedOut();
    EXPECT_EQ(heard, "8-e ");
    EXPECT_FALSE(tasks->Contains(kCastle) || tasks->Contains(EnumCategory::Building));
}

}  // namespace
}  // namespace game
