#include "core/time/GameTimer.h"
#include "net/answer/GS_USER.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

struct PingAnswers : GameFixture {
    PingAnswers() {
        EXPECT_TRUE(server.Faults().Add("silent:GS_USER_PING_REQ=99"));
        GameTimer::Instance().Set(100'000);
    }
    void AskAndWait(double seconds) {
        SendHandle::SendGS_USER_PING_REQ();
        engine::step(seconds);
    }
    // What the client's clock shows, in seconds, after an answer that the server wrote at this time of its own clock.
    double ClockAfter(double written) {
        Answer(answer::GS_USER_PING_ACK{.GameTimeMSEC = static_cast<std::int64_t>(written * 1000)});
        return static_cast<double>(GameTimer::NowExactly().count()) / 1000;
    }
};

TEST_F(PingAnswers, SetNoClockBackBecauseTheyWereHeldUp) {
    AskAndWait(8);
    AskAndWait(7);
    EXPECT_NEAR(ClockAfter(100.1), 115, 0.1);
    EXPECT_NEAR(ClockAfter(108.1), 115, 0.1);
    AskAndWait(3600);  // the phone has slept
    EXPECT_NEAR(ClockAfter(115.1), 3715, 0.1);
}

TEST_F(PingAnswers, SetTheClockLikeTheServers) {
    AskAndWait(0.2);
    EXPECT_NEAR(ClockAfter(130), 130, 0.1) << "the client was late";
    AskAndWait(0.2);
    EXPECT_NEAR(ClockAfter(90), 90.2, 0.1) << "the server's clock was set back";
    AskAndWait(9);  // the answer is lost
    AskAndWait(0.2);
    EXPECT_NEAR(ClockAfter(99.3), 99.4, 0.1);
    session.Close(TNetFB::EnumClose::WithReconnect);
    session.Update();
    Connect();
    AskAndWait(0.2);
    EXPECT_LT(ClockAfter(95), 95.3) << "it was set back again, and the lost answer no longer counts";
}

}  // namespace
}  // namespace game
