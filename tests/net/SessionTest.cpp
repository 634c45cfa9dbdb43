/*
 * Plays a client against the fixture's small server over a local connection, with faults injected
 * by name on the server's side. Receivers and a connection listener write what happens into one
 * string, while other tests look at the requests that reach the server. The listener sends a login
 * and a ping as soon as the connection opens, so both are under way at the start of each test that
 * connects. A fault has to be added before the request that it should hit.
 */
#include "SessionFixture.h"
#include "core/Enums.h"
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "events/ClientEvents.h"
#include "net/IPACKET_ERROR.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_LOG.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_SERVER.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_BASE.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_USER.h"
#include "requests/Session.h"

namespace game {
namespace {

struct Session : SessionFixture {
    std::string heard;  // what came, in its order

    Session() {
        session.BindReceiver(this, &Session::GS_LOGIN_ACK, eReceiverPriority::Normal);
        session.BindReceiver(this, &Session::GS_USER_PING_ACK, eReceiverPriority::Normal);
        session.BindReceiver(this, &Session::GS_BASE_INFOEX_ACK, eReceiverPriority::Normal);
        GameEventHandler::Instance().Dispatcher().AttachListener({this, &Session::OnConnection}, eEventPriority::Normal,
                                                                 {NET_CONNECTION_STATE::ID});
    }
    // The fixture's destructor unbinds the receivers from the session, but this listener belongs
    // to the event dispatcher and has to be detached here.
    ~Session() override { GameEventHandler::Instance().Dispatcher().DetachListener({this, &Session::OnConnection}); }

    // An error replaces the name of the answer, so a refused login is heard as "error1005 " and
    // not as "login ". The closing space separates the entries, and the waiting conditions rely on
    // it.
    void Hear(std::string_view what, const IPACKET_ERROR* error) {
        heard += error ? "error" + std::to_string(error->code) + " " : std::string(what) + " ";
    }
    void GS_LOGIN_ACK(const proto::GS_LOGIN_ACK*, const IPACKET_ERROR* error) { Hear("login", error); }
    void GS_USER_PING_ACK(const proto::GS_USER_PING_ACK*, const IPACKET_ERROR* error) { Hear("ping", error); }
    void GS_BASE_INFOEX_ACK(const proto::GS_BASE_INFOEX_ACK* message, const IPACKET_ERROR* error) {
        // The group number counts only if the data nested in the message can be opened. The
        // message is tested first, because it is null when an error came.
        const bool sound = message && Nested<proto::INFO_BASE>(message->Data());
        Hear(sound ? std::to_string(message->Group()) : "damaged", error);
    }
    // The ping goes out behind the login, so its answer marks the point at which the login's fate
    // is settled.
    void OnConnection(std::string_view, const EventParam& param) {
        if (param.As<NET_CONNECTION_STATE>()->webSocketState == WebSocketStates::Open) {
            heard += "open ";
            SendHandle::SendGS_LOGIN_REQ();
            SendHandle::SendGS_USER_PING_REQ();
        } else {
            heard += "lost ";
        }
    }
    // Searches everything heard so far, so an older entry satisfies it at once. Tests that wait
    // for the same text again must clear the string first.
    bool Hears(std::string_view what) {
        return Until([&] { return heard.find(what) != heard.npos; });
    }
};

TEST_F(Session, LogsInAndOutlivesWhateverTheServerDoes) {
    struct Case {
        const char* fault;
        const char* heard;
    };
    // A login answer that is broken or cut short is dropped in silence and the connection lives
    // on, so just the ping is heard. The texts hold only if each fault is used up within its own
    // case, since all cases share one server and one session.
    const Case cases[] = {
        {"", "open login ping "},
        {"refuse=2", "open login ping "},  // the third try succeeds
        {"close-before:GS_LOGIN_REQ", "open lost "},
        {"close-after:GS_LOGIN_REQ", "open login lost "},
        {"silent:GS_LOGIN_REQ", "open ping "},
        {"delay:GS_LOGIN_REQ:50", "open login ping "},
        {"error:GS_LOGIN_REQ:1005", "open error1005 ping "},
        {"broken:GS_LOGIN_REQ", "open ping "},
        {"short:GS_LOGIN_REQ:3", "open ping "},
        {"short:GS_LOGIN_REQ:4", "open ping "},
        {"system:GS_LOGIN_REQ:5018", "open login ping "},
        {"refresh:GS_LOGIN_REQ", "open login ping "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.fault);
        heard.clear();
        LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = 7});  // a refused key is dropped
        if (*c.fault) ASSERT_TRUE(server.Faults().Add(c.fault));
        session.ConnectServer("127.0.0.1", server.Port());
        // In each case one of these two entries is the last: a connection that was closed no
        // longer answers the ping.
        EXPECT_TRUE(Until([&] { return heard.ends_with("ping ") || heard.ends_with("lost "); }));
        EXPECT_EQ(heard, c.heard);
    }
}

TEST_F(Session, GivesUpAfterThreeTriesUntilItIsToldToConnectAgain) {
    ASSERT_TRUE(server.Faults().Add("refuse=3"));
    session.ConnectServer("127.0.0.1", server.Port());
    // The three refusals use up the three tries. From then on Connect refuses by itself, while
    // ConnectServer begins a new count. Nothing was heard, because a try that never opened isn't
    // reported as a loss.
    EXPECT_TRUE(Until([&] { return session.IsExceededAttempt() && session.State() == engine::SocketState::Closed; }));
    EXPECT_FALSE(session.Connect());
    EXPECT_EQ(heard, "");
    LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = 7});  // the old key was dropped, too
    session.ConnectServer("127.0.0.1", server.Port());
    EXPECT_TRUE(Hears("open login ping "));
}

TEST_F(Session, AWrongKeyOpensNothing) {
    LocalData::AuthEncryptKey = std::string_view("guessed");
    session.ConnectServer("127.0.0.1", server.Port());
    EXPECT_TRUE(Hears("lost "));
    // The connection opens before the key is checked, so the refusal arrives as an answer to the
    // login. The ping sent along with it gets none.
    EXPECT_EQ(heard, "open error1005 lost ");
}

TEST_F(Session, TellsOfDamagedPlayerData) {
    struct Case {
        const char* fault;
        const char* heard;
    };
    // The answer comes as five messages, one for each group. A fault in the packing spoils the
    // first one only, and the others must still arrive; a missing or doubled group is passed on as
    // it came.
    const Case cases[] = {
        {"refresh", "1 2 3 4 5 "},       {"gzip-broken", "damaged 2 3 4 5 "}, {"gzip-bomb", "damaged 2 3 4 5 "},
        {"group-missing:3", "1 2 4 5 "}, {"group-twice:4", "1 2 3 4 4 5 "},   {"content:60", "1 2 3 4 5 "},
    };
    session.ConnectServer("127.0.0.1", server.Port());
    ASSERT_TRUE(Hears("ping"));
    for (const Case& c : cases) {
        SCOPED_TRACE(c.fault);
        heard.clear();
        ASSERT_TRUE(server.Faults().Add(c.fault));
        SendHandle::SendGS_BASE_INFOEX_REQ(eLoaderGroup_ENUM::__FINISHED, {});
        // Group 5 comes last in each case, so once it is heard nothing else is outstanding.
        EXPECT_TRUE(Hears("5 "));
        EXPECT_EQ(heard, c.heard);
    }
}

TEST_F(Session, HoldsASyncRequestBackUntilItsAnswerCantComeAnyMore) {
    Connect();
    ASSERT_TRUE(Hears("ping"));
    // Returns how many of the logins reached the server. A login that is held back is not sent
    // later either, so in the game two calls in a row give 1.
    const auto asked = [&](int times) {
        for (int i = 0; i < times; ++i) SendHandle::SendGS_LOGIN_REQ();
        SendHandle::SendGS_SERVER_LIST_REQ();  // once this has arrived, so has all that was sent before
        int logins = 0;
        EXPECT_TRUE(Until([&] {
            bool last = false;
            for (const auto& request : server.TakeRequests()) {
                // Counts the whole batch even after the list request was seen, as the batch has
                // already been taken from the server.
                logins += request.protocol == ePACKET_ID::GS_LOGIN_REQ;
                last = last || request.protocol == ePACKET_ID::GS_SERVER_LIST_REQ;
            }
            return last;
        }));
        return logins;
    };
    const OpenRequests& requests = session.Requests();
    // The limit of 9 seconds tells an answer from a block that merely lapses, which the steps
    // below place between 8 and 12 seconds of silence.
    const auto released = [&] {
        const double begin = engine::frame().realTime;
        return Until([&] { return !requests.BlocksTouches(); }) && engine::frame().realTime < begin + 9;
    };
    // Passes time one second per update. A single long step is taken for a sleeping phone and not
    // for silence, as the 3600 seconds below show.
    const auto wait = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            engine::step(1);
            session.Update();
        }
    };
    // Removes the login and the ping of the connection, which would otherwise be counted.
    server.TakeRequests();
    // Three silences cover the two logins on the title screen and the first one in the game. The
    // next login to get through is answered.
    ASSERT_TRUE(server.Faults().Add("silent:GS_LOGIN_REQ=3"));
    EXPECT_EQ(asked(2), 2);  // on the title screen no request waits for another
    EnterGame();
    EXPECT_EQ(asked(2), 1);
    engine::step(3600);  // the phone has slept, and the answer may still come
    session.Update();
    wait(8);
    EXPECT_TRUE(requests.BlocksTouches());
    wait(4);
    EXPECT_FALSE(requests.BlocksTouches()) << "the player may go on";
    // Two limits are at work: touches come back after some 12 seconds, but the same request stays
    // barred until a further 30 have passed.
    EXPECT_EQ(asked(1), 0) << "the server may still carry out the first one";
    wait(30);
    EXPECT_EQ(asked(1), 1);
    EXPECT_TRUE(released()) << "it was answered";
    ASSERT_TRUE(server.Faults().Add("error:GS_LOGIN_REQ:1005"));
    EXPECT_EQ(asked(1), 1);
    EXPECT_TRUE(released()) << "it was refused";
}

TEST_F(Session, SendsOnlyWhatTheAccountMay) {
    Connect();
    // Takes the two requests of the connection away, so that a later match must be a new request.
    ASSERT_TRUE(Asked<proto::GS_LOGIN_REQ>() && Asked<proto::GS_USER_PING_REQ>());
    LocalData::UserID = 0;
    SendHandle::SendGS_SERVER_LIST_REQ();
    SendHandle::SendGS_LOGIN_REQ();
    EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>()) << "the only one that may leave before the player is known";

    LocalData::UserID = 7;
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::Now());
    session.AddActivatedBlock(EnumNetBlockType::RefundBlock, now + 60);
    SendHandle::SendGS_SERVER_LIST_REQ();
    SendHandle::SendGS_USER_PING_REQ();
    EXPECT_TRUE(Asked<proto::GS_USER_PING_REQ>());
    session.ClearActivatedBlock();
    // A block whose end equals the present second is already over. The earlier block is cleared
    // first, as it would last another minute.
    session.AddActivatedBlock(EnumNetBlockType::RefundBlock, now);
    SendHandle::SendGS_SERVER_LIST_REQ();
    EXPECT_TRUE(Asked<proto::GS_SERVER_LIST_REQ>()) << "that block is over";
}

TEST_F(Session, LetsOneRequestOfAKindWaitForASocketThatIsFull) {
    Connect();
    // 17 << 20 is 17,825,792 bytes, meant to be more than the socket takes at once. While that
    // request waits, a second of its kind is refused, but one of another kind is accepted.
    const std::vector<std::uint8_t> tooMuch(17u << 20);
    EXPECT_TRUE(Send(request::GS_USER_OPINION_REQ{.Content = tooMuch}));
    EXPECT_FALSE(Send(request::GS_USER_OPINION_REQ{}));
    EXPECT_TRUE(SendHandle::SendGS_SERVER_LIST_REQ());
}

}  // namespace
}  // namespace game
