/*
 * Feeds answers about buildings, timed tasks and prisoners to the handlers and checks what becomes
 * of the player's data. Most tests pass an answer to Receive and then look into the containers of
 * User, at the requests that were sent, or at the events that were raised. One calls a handler
 * directly with an error, as a refused request would. Task supplies the timed tasks, all for the
 * same farm.
 */
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/SessionFixture.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_PLUNDER.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_LOGIN.h"
#include "requests/Session.h"

namespace game {
namespace {

const ObjID kFarm = BuildingContainer::IDOf(eBuildingKind::FARM, 31);

struct BaseAnswers : SessionFixture {
    // The task number is fixed at 5, so a later answer speaks of the same task as an earlier one,
    // and tests can look it up by that number.
    static answer::INFO_TIMEDTASK Task(EnumAcceleration kind, std::int64_t end) {
        return {.TaskUID = 5, .GameObjID = kFarm, .EndTime = end, .Acceleration = static_cast<std::int16_t>(kind)};
    }
};

TEST_F(BaseAnswers, MarkWhatWasDoneAtOnce) {
    for (const bool rightNow : {false, true}) {
        Receive(answer::GS_BUILDING_UPGRADE_ACK{
            .BuildingID = kFarm, .RightNow = rightNow, .TimedTask = {Task(EnumAcceleration::Upgrade, 90'000)}});
        EXPECT_EQ(User::UserTimedTaskManager().GetData(5)->FinishedByAccel(), rightNow);
    }
}

TEST_F(BaseAnswers, HarvestWhatIsTornDown) {
    Connect();
    SendHandle::SendGS_LOGIN_REQ();
    ASSERT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    // A building with another ID comes first. The harvest found below must still be for the farm.
    Receive(answer::GS_BUILDING_DESTROY_ACK{.BuildingID = ObjID(EnumCategory::Building, 300, 99)});
    Receive(answer::GS_BUILDING_DESTROY_ACK{.BuildingID = kFarm,
                                            .TimedTask = {Task(EnumAcceleration::Destroy, INT64_MAX / 2)}});
    const auto* const harvest = Asked<proto::GS_BUILDING_HARVEST_REQ>();
    ASSERT_TRUE(harvest);
    EXPECT_EQ(ObjID(harvest->BuildingID()), kFarm);

    // The building stays when its demolition is cancelled.
    answer::INFO_TIMEDTASK over = Task(EnumAcceleration::Destroy, INT64_MAX / 2);
    // With this flag the entry tells that the task is gone instead of updating it, so no task
    // remains, while the building does.
    over.RemoveFlag = true;
    Receive(answer::GS_BUILDING_DESTROY_CANCEL_ACK{.Building = {{.BuildingID = kFarm}}, .TimedTask = {over}});
    EXPECT_EQ(User::UserTimedTaskManager().Count(), 0);
    EXPECT_TRUE(User::BuildingContainer().Contains(kFarm));
}

TEST_F(BaseAnswers, TellWhichGoodsWereHandedOver) {
    std::vector<std::uint64_t> heard;
    const auto listen = [&](std::string_view, const EventParam& param) {
        heard.push_back(param.As<DATA_BASE_INFO_BUILDING_ASSIGN>()->productKind);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_BUILDING_ASSIGN::ID});
    const auto handOver = [&](std::vector<answer::INFO_ITEM> items) {
        Receive(answer::GS_BUILDING_ASSIGN_ACK{.BuildingID = kFarm, .Items = std::move(items)});
        // Returns what was heard and leaves the list empty, so each call shows just the events of
        // its own answer.
        return std::exchange(heard, {});
    };
    const std::vector<std::uint64_t> item = {7}, none;
    // The player wasn't given this item earlier in the test, so it must be recognized without an
    // older count to compare with.
    EXPECT_EQ(handOver({{.ItemID = ObjID(EnumCategory::Item, 7), .Count = 2}}), item) << "also the first of its kind";
    EXPECT_EQ(handOver({}), none) << "not that of the last time";
}

TEST_F(BaseAnswers, ForgetAPrisonerWhomTheServerNoLongerHas) {
    // The two agree in category and content and differ only in the last number, so the content
    // alone can't tell which one to forget.
    const ObjID one(EnumCategory::Hero, 5, 1), other(EnumCategory::Hero, 5, 2);
    Receive(answer::GS_PLUNDER_LABOR_ACK{.AtkPlunders = {{.PlunderID = one}, {.PlunderID = other}}});
    // The refusal names the prisoner in JSON within its description. The DatabaseID of 1 matches
    // the first, so the second has to stay.
    const IPACKET_ERROR error{.code = static_cast<std::int32_t>(proto::Error::E_PLUNDER_NOT_FOUND),
                              .desc = R"({"ContentID": )" + std::to_string(one.ContentID()) + R"(, "DatabaseID": 1})"};
    // A refusal has no message, hence the null pointer; the handler has the error alone to go by.
    OnRecvHandle::Find(ePACKET_ID::GS_PLUNDER_PAROLE_ACK)(nullptr, &error);
    EXPECT_FALSE(User::PlunderContainer().Contains(one));
    EXPECT_TRUE(User::PlunderContainer().Contains(other));
}

}  // namespace
}  // namespace game
