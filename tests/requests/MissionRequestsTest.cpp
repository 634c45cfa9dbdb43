/*
 * Checks that mission requests leave out what they don't need: empty places among the units, and
 * the last number of an event's id. The fixture logs in and takes that request away before the
 * test.
 */
#include "core/Enums.h"
#include "net/SessionFixture.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_MISSION.h"
#include "net/proto/GS_UNIT.h"
#include "requests/Missions.h"
#include "requests/Session.h"

namespace game {
namespace {

struct MissionRequests : SessionFixture {
    MissionRequests() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    }
};

TEST_F(MissionRequests, NameOnlyWhatTheServerNeeds) {
    const ObjID first(EnumCategory::Hero, 1, 11), last(EnumCategory::Hero, 3, 13);
    // The hero in the middle has no database id and so counts as a free place; the last one moves
    // up to index 1.
    SendHandle::SendGS_UNIT_MISSION_REQ(5, {first, ObjID(EnumCategory::Hero, 2), last});
    const auto* const units = Asked<proto::GS_UNIT_MISSION_REQ>();
    ASSERT_TRUE(units && units->Units().size() == 2) << "a free place is left out";
    EXPECT_EQ(ObjID(units->Units()[1]), last);

    SendHandle::SendGS_MISSION_EVENT_FINAL_REWARD_REQ(EnumEventCategory::EventUserLife, ObjID(7, 8, 9));
    const auto* const reward = Asked<proto::GS_MISSION_EVENT_FINAL_REWARD_REQ>();
    ASSERT_TRUE(reward);
    // The id's third number, 9, is dropped.
    EXPECT_EQ(ObjID(reward->ObjID()), ObjID(7, 8));
    EXPECT_EQ(reward->EventCategory(), 8);
}

}  // namespace
}  // namespace game
