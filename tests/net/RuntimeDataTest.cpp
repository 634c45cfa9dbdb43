/*
 * Checks the login state that is kept in static members: the kind of server, two time limits and
 * the daily login count. The tests set the table and the clocks themselves, so the results depend
 * on no real time.
 */
#include <gtest/gtest.h>

#include "core/time/RealTimer.h"
#include "data/tables/COMMON_SERVER_INFO.h"
#include "engine/Clock.h"
#include "engine/Test.h"
#include "net/RuntimeData.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(RuntimeData, KnowsWhatKindOfServerThePlayerIsOn) {
    LoadSample<COMMON_SERVER_INFO>("[TABLE]\nServerID ServerType\n1 Normal\n2 WorldWar\n3 Normal\n");
    struct Case {
        const char* name;
        int home, current;
        bool away, invasion;
    };
    // Away only compares the two servers, while invasion also looks up the current one's type. A
    // war server is therefore away but no invasion, and server 9, which has no row, counts as an
    // ordinary foreign one.
    const Case cases[] = {
        {"at home", 1, 1, false, false},
        {"on another player's server", 1, 3, true, true},
        {"at war", 1, 2, true, false},
        {"on a server without a row", 1, 9, true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        RuntimeData::HomeServerID = c.home;
        RuntimeData::SetCurrServerID(c.current);
        EXPECT_EQ(RuntimeData::IsInAwayServer(), c.away);
        EXPECT_EQ(RuntimeData::IsInInvasionServer(), c.invasion);
    }
    // The last case left the player on server 9 with home 1, which is away until this reset.
    RuntimeData::ResetLoginVariables();
    EXPECT_FALSE(RuntimeData::IsInAwayServer());
}

TEST(RuntimeData, LocksAndTheServerRecordAge) {
    RuntimeData::LockInventoryPacket();
    RuntimeData::RefreshConfigServerInfoTime();
    engine::setWallClock(0);  // setting the phone's clock changes nothing
    // The lock holds at 4.9 seconds and is gone at 5.1.
    engine::step(4.9);
    EXPECT_TRUE(RuntimeData::IsInventoryLocked());
    engine::step(0.2);
    EXPECT_FALSE(RuntimeData::IsInventoryLocked());
    RuntimeData::LockInventoryPacket();
    RuntimeData::ReleaseInventoryPacket();
    EXPECT_FALSE(RuntimeData::IsInventoryLocked());

    // The record is 5.1 seconds old here and 65.1 after the next step.
    EXPECT_FALSE(RuntimeData::ShouldRefreshConfigServerInfo());
    engine::step(60);
    EXPECT_TRUE(RuntimeData::ShouldRefreshConfigServerInfo());
}

TEST(RuntimeData, LoginsAreCountedAnewEachDay) {
    constexpr std::int64_t kDay = 86'400'000;
    // One second before a day begins, so the count survives; exactly at the multiple of kDay it
    // starts again from zero.
    RealTimer::Instance().Set(20'000 * kDay - 1000);
    RuntimeData::ClearReloginCount();
    RuntimeData::ReloginCount = 3;
    RuntimeData::RenewReloginCount();
    EXPECT_EQ(RuntimeData::ReloginCount, 3);
    RealTimer::Instance().Set(20'000 * kDay);
    RuntimeData::RenewReloginCount();
    EXPECT_EQ(RuntimeData::ReloginCount, 0);
}

}  // namespace
}  // namespace game
