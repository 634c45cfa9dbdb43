/*
 * Checks when a change of the device's reachability ends the session: it takes a player who is in
 * the game, a connection whose pings have gone unanswered for a while, and some network left to go
 * to. The rows of the table run one after another, each with a freshly reset engine and a new
 * connection.
 */
#include "app/connect/NetworkManager.h"
#include "net/SessionFixture.h"
#include "net/connection/NetPingChecker.h"

namespace game {
namespace {

using engine::Reachability;

TEST_F(SessionFixture, LeavesAPoorConnectionWhenThePhoneChangesItsNetwork) {
    struct Case {
        const char* name;
        bool poor, playing;
        Reachability to;
        bool leaves;
    };
    const Case cases[] = {
        {"a good connection stays", false, true, Reachability::Carrier, false},
        {"a poor one is left", true, true, Reachability::Carrier, true},
        {"but not outside of the game", true, false, Reachability::Carrier, false},
        {"nor when there is no network at all", true, true, Reachability::None, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        engine::reset();
        Connect();
        ASSERT_TRUE(server.Faults().Add("silent:GS_USER_PING_REQ=99"));
        RuntimeData::NetDataStateInfo.GameStarted = true;
        (new engine::SceneObject("network"))->add<NetworkManager>();
        // Twenty-two silent seconds make the connection poor, one does not.
        for (int seconds = c.poor ? 22 : 1; seconds > 0; --seconds) {
            engine::step(1);
            RealtimeTimerManager::Instance().Update();
        }
        if (c.playing) EnterGame();
        engine::device().reachability = c.to;
        engine::step();
        EXPECT_EQ(session.IsOpen(), !c.leaves);
    }
}

}  // namespace
}  // namespace game
