/*
 * Drives the ping checker with simulated time and records its callbacks and network events in one
 * string. Time moves only in Pass, which also runs the timers, so each expectation covers an exact
 * stretch of seconds.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/RealtimeTimerManager.h"
#include "engine/Device.h"
#include "engine/Test.h"
#include "events/ClientEvents.h"
#include "net/RuntimeData.h"
#include "net/connection/NetPingChecker.h"

namespace game {
namespace {

struct PingChecker : testing::Test {
    NetPingChecker checker;
    bool connected = true;
    std::string heard;

    PingChecker() {
        RuntimeData::NetDataStateInfo.GameStarted = true;
        GameEventHandler::Instance().Dispatcher().AttachListener({this, &PingChecker::OnEvent}, eEventPriority::Normal,
                                                                 {REFRESH_NETWORK_STATE::ID, NET_CONNECTION_STATE::ID});
        // The callbacks tell whether there is a connection, send a ping and report that the server
        // is silent for too long. Starting already announces the normal state.
        checker.StartAlivePacket(
            {[this] { return connected; }, [this] { heard += "ping "; }, [this] { heard += "overtime "; }});
    }
    ~PingChecker() override {
        GameEventHandler::Instance().Dispatcher().DetachListener({this, &PingChecker::OnEvent});
        RuntimeData::NetDataStateInfo.Reset();
    }
    void OnEvent(std::string_view, const EventParam& param) {
        constexpr const char* kNames[] = {"normal ", "worse ", "worst "};
        const auto* const state = param.As<REFRESH_NETWORK_STATE>();
        // Only two events are attached, so whatever is not a refresh must be the loss of the
        // connection.
        heard += state ? kNames[static_cast<int>(state->PingState)] : "lost ";
    }
    std::string Pass(double seconds) {
        heard.clear();
        // Half a second is exact in binary, so 7.5 seconds make exactly 15 steps without drift.
        for (; seconds > 0; seconds -= 0.5) {
            engine::step(0.5);
            RealtimeTimerManager::Instance().Update();
        }
        return heard;
    }
};

TEST_F(PingChecker, AsksGradesTheSilenceAndGivesUp) {
    EXPECT_EQ(heard, "normal ");
    // Checks come every 4 seconds and a ping with every second one. A change of grade is announced
    // once, so the check at 4 seconds stays silent.
    EXPECT_EQ(Pass(7.5), "");
    EXPECT_EQ(Pass(0.5), "ping ");
    Pass(0.5);
    checker.SetRecvPingTime();
    EXPECT_NEAR(checker.PingTime(), 500, 1e-3);
    EXPECT_EQ(Pass(7.5), "ping ");
    // The answer came at 8.5 seconds; the checks at 20 and 24 therefore see 11.5 and 15.5 seconds
    // of silence.
    EXPECT_EQ(Pass(8), "worse ping worst ") << "silent for 11.5 and 15.5 seconds";
    EXPECT_EQ(Pass(8), "ping ") << "the first check that finds it silent for too long";
    EXPECT_EQ(Pass(8), "overtime ");
    // Even an answer this late restores the grade at the next check.
    checker.SetRecvPingTime();
    EXPECT_EQ(Pass(4), "normal ");
    checker.StopAlivePacket();
    EXPECT_EQ(Pass(60), "");
}

TEST_F(PingChecker, TellsOfALostNetworkOnlyInTheGame) {
    engine::device().reachability = engine::Reachability::None;
    EXPECT_EQ(Pass(4), "lost ");
    engine::device().reachability = engine::Reachability::Carrier;
    EXPECT_EQ(Pass(4), "ping ");
    RuntimeData::NetDataStateInfo.GameStarted = false;
    connected = false;
    // Longer than the silence that led to the overtime above, yet without game and connection
    // nothing is reported.
    EXPECT_EQ(Pass(40), "");
}

}  // namespace
}  // namespace game
