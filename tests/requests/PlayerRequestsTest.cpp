/*
 * Checks that a long list of marks is deleted in several requests, and that an advert's reward can
 * be asked for again from what LocalData keeps. The fixture takes its login request away first,
 * and the tests read the others in the order in which they were sent.
 */
#include "model/User.h"
#include "net/SessionFixture.h"
#include "net/proto/GS_ADVERTISE.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_USER.h"
#include "requests/Events.h"
#include "requests/Player.h"
#include "requests/Session.h"

namespace game {
namespace {

struct PlayerRequests : SessionFixture {
    PlayerRequests() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    }
};

TEST_F(PlayerRequests, ForgetAnyNumberOfMarks) {
    std::vector<ObjID> marks;
    for (int i = 1; i <= 120; ++i) marks.emplace_back(EnumNewMark::Hero, i);
    EXPECT_TRUE(SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(marks));
    for (const std::size_t first : {0, 50, 100}) {
        const auto* const asked = Asked<proto::GS_USER_NEWMARK_DELETE_REQ>();
        ASSERT_TRUE(asked) << first;
        // At most 50 marks go into a request, so 120 become 50, 50 and 20, in their old order.
        EXPECT_EQ(asked->NewMarkID().size(), std::min<std::size_t>(120 - first, 50));
        EXPECT_EQ(ObjID(asked->NewMarkID()[0]), marks[first]);
    }
}

TEST_F(PlayerRequests, KeepAnAdvertsRewardUntilItIsConfirmed) {
    const auto mission = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Mission, 33));
    SendHandle::SendGS_ADVERTISE_MISSION_REWARD_REQ(2, 7, mission, enumAdViewType::BannerType);
    // The first call has left its values in LocalData; this one passes them on and has to lead to
    // the same reward request.
    SendHandle::SendGS_ADVERTISE_REQ(LocalData::AdCommand, static_cast<EnumAdvertiseType>(int{LocalData::AdType}),
                                     LocalData::AdKind, LocalData::AdOwnerContentID, LocalData::AdSubContentID,
                                     enumAdViewType::ADXType);
    // BannerType travels as 1 and ADXType as 0.
    for (const int view : {1, 0}) {
        const auto* const asked = Asked<proto::GS_ADVERTISE_MISSION_REWARD_REQ>();
        ASSERT_TRUE(asked);
        EXPECT_EQ(asked->MissionID(), mission);
        EXPECT_EQ(asked->OwnerContentID(), 7);
        EXPECT_EQ(asked->AdViewType(), view);
    }
}

}  // namespace
}  // namespace game
