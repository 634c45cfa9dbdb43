/*
 * Checks how the steps of a funnel are reported: by a building that fulfils their condition or by
 * their own number, and once each. The fixture loads four steps before it logs in, and the test
 * reads the resulting requests in the order in which they were sent.
 */
#include "core/Enums.h"
#include "data/tables/CLIENT_ZQ_FUNNEL_INFO.h"
#include "net/SessionFixture.h"
#include "net/proto/GS_LOG.h"
#include "net/proto/GS_LOGIN.h"
#include "requests/FunnelLog.h"
#include "requests/Session.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct FunnelLog : SessionFixture {
    FunnelLog() {
        LoadSample<CLIENT_ZQ_FUNNEL_INFO>(R"(
            [DEFAULT]
            reason_id  funnel_version  ConditionID
            10         1               (Building.300:2)
            20         1               (Building.300:2)
            30         1               (Item.5)
            40         1               -
        )");
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
    }
    ~FunnelLog() override { LoadSample<CLIENT_ZQ_FUNNEL_INFO>(""); }
};

TEST_F(FunnelLog, TellsEachStepOnce) {
    ASSERT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    const ObjID farm(EnumCategory::Building, 300, 2);
    Util::SendFunnelLog(ObjID(EnumCategory::Item, 5));  // items complete no steps
    Util::SendFunnelLog(99);                            // there is no such step
    // The farm fulfils steps 10 and 20, so the first round sends two logs and the others none.
    for (int i = 0; i < 3; ++i) Util::SendFunnelLog(farm, {7, 8, 9});
    Util::SendFunnelLog(40, std::vector<std::int64_t>(12, 6));
    for (const int reason : {10, 20, 40}) {
        // A repeated log would turn up here in place of 40.
        const auto* const log = Asked<proto::GS_LOG_FUNNEL_REQ>();
        ASSERT_TRUE(log) << reason;
        EXPECT_EQ(log->ReasonID(), reason);
        // Three values are filled up to 11, while twelve stay twelve.
        EXPECT_EQ(log->P().size(), reason == 40 ? 12U : 11U);
        EXPECT_EQ(log->P()[2], reason == 40 ? 6 : 9);
    }
}

}  // namespace
}  // namespace game
