/*
 * Feeds hand-built frames into the session and checks who hears each message and in which order.
 * Three receivers of the login answer and two post receivers append to one shared string, so a
 * single comparison covers both the calls and their sequence. Receive only queues a frame; nothing
 * is heard until Heard lets the session update once.
 */
#include "SessionFixture.h"
#include "engine/Clock.h"
#include "net/IPACKET_ERROR.h"
#include "net/answer/GS_LOGIN.h"
#include "net/answer/GS_USER.h"
#include "net/answer/ID_ERROR.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_USER.h"

namespace game {
namespace {

struct Dispatch : SessionFixture {
    struct Receiver {
        std::string& heard;
        const char* name;
        bool fails = false;

        // A null message means that the answer came as an error, whose text is then heard behind
        // an exclamation mark: server 4 gives "first4 ", the error text "key" gives "first!key ".
        // The entry is written before the throw, so a failing receiver still shows that it was
        // reached.
        void GS_LOGIN_ACK(const proto::GS_LOGIN_ACK* message, const IPACKET_ERROR* error) {
            heard += name + (message ? std::to_string(message->HomeServerID()) : "!" + error->desc) + " ";
            if (fails) throw std::runtime_error("no such island");
        }
    };
    std::string heard;
    Receiver first{heard, "first"}, normal{heard, "normal"}, last{heard, "last"};
    NetGame::OnReceivePacketDelegate manager = Post("manager"), window = Post("window");

    Dispatch() {
        // Bound in a different order than their priorities, so the expected sequence can only come
        // from the priorities.
        session.BindReceiver(&last, &Receiver::GS_LOGIN_ACK, eReceiverPriority::Last);
        session.BindReceiver(&first, &Receiver::GS_LOGIN_ACK, eReceiverPriority::First);
        session.BindReceiver(&normal, &Receiver::GS_LOGIN_ACK, eReceiverPriority::Normal);
        session.BindReceiver(&normal, &Receiver::GS_LOGIN_ACK, eReceiverPriority::Normal);  // bound twice, called once
        session.AddPostPacketReceiver(window, NetGame::ePacketReceiverPriority::UILevel);
        session.AddPostPacketReceiver(manager, NetGame::ePacketReceiverPriority::ManagerLevel);
        session.AddPostPacketReceiver(manager, NetGame::ePacketReceiverPriority::UILevel);  // keeps its first priority
    }
    ~Dispatch() override {
        // The session is a singleton that outlives the test, while these receivers and delegates
        // point into this object. The fixture's own destructor unbinds only the fixture itself.
        for (const Receiver* receiver : {&first, &normal, &last}) session.UnbindReceiver(receiver);
        session.RemovePostPacketReceiver(manager);
        session.RemovePostPacketReceiver(window);
    }
    // The delegate ignores the message and the error, so an answer and a refusal of protocol 101
    // both sound like "manager101 ".
    NetGame::OnReceivePacketDelegate Post(std::string name) {
        return [this, name](ePACKET_ID protocol, const void*, const IPACKET_ERROR*) {
            heard += name + std::to_string(static_cast<std::uint32_t>(protocol)) + " ";
        };
    }

    // Builds a frame as the id header followed by the serialized message. The filler bytes left in
    // the header would spoil the protocol number if the reader took more than its four bytes.
    template <class Message>
    void Receive(const Message& message) {
        std::vector<std::uint8_t> frame(TNetFB::PACKET_ID_SIZE, 0xEE);  // the id takes only the first half
        const auto protocol = static_cast<std::uint32_t>(Message::kProtocol);
        std::memcpy(frame.data(), &protocol, sizeof protocol);
        const auto bytes = ToBytes(message);
        frame.insert(frame.end(), bytes.begin(), bytes.end());
        session.Receive(std::move(frame));
    }
    // Clears first, so the result holds just what this one update has delivered.
    std::string Heard() {
        heard.clear();
        session.Update();
        return heard;
    }
};

TEST_F(Dispatch, ReachesReceiversInTheirOrder) {
    Receive(answer::GS_LOGIN_ACK{.HomeServerID = 4});
    EXPECT_EQ(Heard(), "first4 normal4 last4 manager101 window101 ");
    // The error names the protocol it refuses. It reaches that protocol's receivers without a
    // message, and the post receivers hear 101 instead of the error's own number.
    Receive(answer::ID_ERROR_ACK{.ProtocolID = 101, .ErrorNo = 1005, .Desc = "key"});
    EXPECT_EQ(Heard(), "first!key normal!key last!key manager101 window101 ");
    // Without a ProtocolID there is no message whose receivers could be told.
    Receive(answer::ID_ERROR_ACK{.ErrorNo = 1005});
    Receive(answer::ID_ERROR_ACK{.ProtocolID = 100, .ErrorNo = 1005});  // a request's number: nobody hears it
    Receive(answer::GS_USER_BOOKMARK_LIST_ACK{});                       // no handler: nobody hears it
    EXPECT_EQ(Heard(), "");
}

// The throw keeps the login from its last receiver and from both post receivers, yet the ping
// queued behind it is still delivered in the same update.
TEST_F(Dispatch, AFailingReceiverEndsOnlyItsOwnMessage) {
    normal.fails = true;
    // Empties the log, so that what is read below was written by this dispatch.
    engine::takeLog();
    Receive(answer::GS_LOGIN_ACK{.HomeServerID = 4});
    Receive(answer::GS_USER_PING_ACK{});
    EXPECT_EQ(Heard(), "first4 normal4 manager2001 window2001 ");
    std::string log;
    for (const std::string& line : engine::takeLog()) log += line;
    EXPECT_NE(log.find("[NET][GS_LOGIN_ACK] process error !!</color> (caster: PacketCasterFlatBuffer)\nno such island"),
              log.npos);
}

TEST_F(Dispatch, StepsAfterAMessageRunOnceEvenWhenOneFails) {
    session.AddOneTimePostProcess(ePACKET_ID::GS_USER_PING_ACK, [](ePACKET_ID) { throw std::runtime_error("no"); });
    session.AddOneTimePostProcess(ePACKET_ID::GS_USER_PING_ACK, [this](ePACKET_ID) { heard += "step "; });
    // A refusal reaches the post receivers but leaves the steps waiting. The first real answer
    // then runs both, the second one despite the throw of the first, and the next answer finds
    // none left.
    Receive(answer::ID_ERROR_ACK{.ProtocolID = 2001, .ErrorNo = 1});
    Receive(answer::GS_USER_PING_ACK{});
    Receive(answer::GS_USER_PING_ACK{});
    EXPECT_EQ(Heard(), "manager2001 window2001 manager2001 window2001 step manager2001 window2001 ");
}

TEST_F(Dispatch, OneSlowMessageLeavesTheRestToTheNextFrame) {
    // The step moves the clocks on while the login is being dispatched. That uses up what one
    // update may spend, so the ping stays queued for the next.
    session.AddOneTimePostProcess(ePACKET_ID::GS_LOGIN_ACK, [](ePACKET_ID) { engine::passClocks(46); });
    Receive(answer::GS_LOGIN_ACK{});
    Receive(answer::GS_USER_PING_ACK{});
    EXPECT_EQ(Heard(), "first0 normal0 last0 manager101 window101 ");
    EXPECT_EQ(Heard(), "manager2001 window2001 ");
}

TEST_F(Dispatch, AMessageFromElsewhereGoesTheSameWay) {
    const auto message = ToBytes(answer::GS_LOGIN_ACK{.HomeServerID = 4});
    last.fails = true;
    // Runs at once, without the queue or an update. The throwing receiver makes it return false,
    // and the dispatching flag must be down again even then.
    EXPECT_FALSE(session.DispatchGamePacketDirectly(ePACKET_ID::GS_LOGIN_ACK, message, 0));
    EXPECT_FALSE(session.DirectDispatching());
    EXPECT_EQ(heard, "first4 normal4 last4 ");
    // A position beyond the end of the bytes is refused before anyone is called.
    EXPECT_FALSE(session.DispatchGamePacketDirectly(ePACKET_ID::GS_LOGIN_ACK, message, message.size() + 1));
}

}  // namespace
}  // namespace game
