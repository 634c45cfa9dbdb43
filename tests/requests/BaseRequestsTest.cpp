/*
 * Checks the ids that building and speed-up requests carry. The fixture connects and takes its own
 * login request away again, so that the requests a test looks up are those it sent itself.
 */
#include "core/Enums.h"
#include "net/SessionFixture.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "requests/Session.h"

namespace game {
namespace {

struct BaseRequests : SessionFixture {
    BaseRequests() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    }
};

TEST_F(BaseRequests, NameABuildingByItsPlaceOrItsKind) {
    SendHandle::SendGS_BUILDING_UNLOCK_REQ(eBuildingKind::MARKET);
    const auto* const unlock = Asked<proto::GS_BUILDING_UNLOCK_REQ>();
    ASSERT_TRUE(unlock);
    // The market's number, 4, ends the content id and serves as the place, too, as the call names
    // no place. The farm below is kind 300 at place 31.
    EXPECT_EQ(ObjID(unlock->BuildingID()), ObjID(101'000'000'000'000'004, 4));
    SendHandle::SendGS_BUILDING_CONSTRUCT_REQ(eBuildingKind::FARM, 31);
    const auto* const construct = Asked<proto::GS_BUILDING_CONSTRUCT_REQ>();
    ASSERT_TRUE(construct);
    EXPECT_EQ(ObjID(construct->BuildingID()), ObjID(101'000'000'000'000'300, 31));
}

TEST_F(BaseRequests, SpeedUpWithItemsAlone) {
    EXPECT_FALSE(SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(7, 0, 3, false));
    EXPECT_FALSE(SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(7, 5, 0, false));
    EXPECT_FALSE(SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(7, {}, false));
    EXPECT_TRUE(SendHandle::SendGS_TIMEDTASK_ACCELERATION_REQ(7, 5, 3, true));
    const auto* const request = Asked<proto::GS_TIMEDTASK_ACCELERATION_REQ>();
    ASSERT_TRUE(request && request->AccelItem().size() == 1);
    // The count, 3, travels inside the item's id, after the kind.
    EXPECT_EQ(ObjID(request->AccelItem()[0]), ObjID(EnumCategory::Item, 5, 3));
}

}  // namespace
}  // namespace game
