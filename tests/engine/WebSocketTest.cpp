/*
 * Checks the client's WebSocket against a small server that runs in a thread of the test.
 * SocketServer takes one connection and hands it to a function, and Listener gathers the events
 * that the client polls. The tests follow a connection from opening to closing, the reasons given
 * for its end, and the limits on what may pile up. Each test declares the server before the
 * socket, so the socket goes first and the server's thread isn't left waiting for it.
 */
#include <gtest/gtest.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <thread>

#include "HttpServer.h"
#include "engine/WebSocket.h"

namespace {
using namespace engine;
using boost::asio::ip::tcp;
using Stream = boost::beast::websocket::stream<tcp::socket>;
using Kind = SocketEvent::Kind;

// Accepts one connection, and lets the test's function use it.
class SocketServer {
public:
    explicit SocketServer(std::function<void(Stream&)> talk)
        : m_thread([this, talk = std::move(talk)] {
              Stream stream(m_io);
              m_acceptor.accept(stream.next_layer());
              boost::system::error_code failure;
              stream.accept(failure);
              // If the handshake fails, the function isn't called and the thread just ends.
              if (!failure) talk(stream);
          }) {}
    // Waits for the function to return, so that function must end once the client is gone.
    ~SocketServer() { m_thread.join(); }
    std::string url() const { return "ws://127.0.0.1:" + std::to_string(m_acceptor.local_endpoint().port()); }

private:
    boost::asio::io_context m_io;
    tcp::acceptor m_acceptor{m_io, {boost::asio::ip::address_v4::loopback(), 0}};
    // Declared last, because the thread starts during construction and uses the two members above
    // at once.
    std::thread m_thread;
};

void Echo(Stream& stream) {
    boost::system::error_code failure;
    for (boost::beast::flat_buffer buffer; !failure; buffer.clear()) {
        stream.read(buffer, failure);
        // The answer is sent as the same kind, text or binary, as the message just read.
        stream.binary(stream.got_binary());
        if (!failure) stream.write(buffer.data(), failure);
    }
}

// Keeps every event in order, so that a test can look at the last one or count them all.
struct Listener {
    WebSocket& socket;
    std::vector<SocketEvent> events = {};
    bool Hears(Kind kind) {
        return waitUntil([&] {
            for (SocketEvent& event : socket.poll()) events.push_back(std::move(event));
            // Only the last event counts. One that is already followed by another in the same poll
            // isn't noticed, so tests wait for the kind that ends a stage.
            return !events.empty() && events.back().kind == kind;
        });
    }
};

TEST(WebSocket, SendsTakesAndCloses) {
    const SocketServer server(Echo);
    WebSocket socket(server.url());
    Listener listener{socket};
    // 0 and 255 show that the bytes pass unchanged: 0 would end a C string, and 255 never occurs
    // in UTF-8.
    const std::vector<std::uint8_t> message{1, 0, 255};
    EXPECT_FALSE(socket.send(message));  // not open yet
    socket.open();
    EXPECT_EQ(socket.state(), SocketState::Connecting);
    ASSERT_TRUE(listener.Hears(Kind::Open));
    EXPECT_TRUE(socket.send(message));
    ASSERT_TRUE(listener.Hears(Kind::Binary));
    EXPECT_EQ(listener.events.back().data, message);
    EXPECT_TRUE(socket.sendText("AB"));
    ASSERT_TRUE(listener.Hears(Kind::Text));
    EXPECT_EQ(listener.events.back().data, (std::vector<std::uint8_t>{'A', 'B'}));

    EXPECT_TRUE(socket.send(message));  // sent before the close, so it still comes back
    socket.close(1000, "done");
    EXPECT_EQ(socket.state(), SocketState::Closing);
    // The echo of the last message may come first. Hears passes over it and goes on until the
    // socket is closed.
    ASSERT_TRUE(listener.Hears(Kind::Closed));
    EXPECT_EQ(listener.events.back().code, 1000);
    EXPECT_EQ(socket.state(), SocketState::Closed);
}

TEST(WebSocket, TellsWhyItEnded) {
    struct Case {
        const char* name;
        std::function<void(Stream&)> server;
        Kind kind;
        std::uint16_t code;
        const char* reason;
    };
    const Case cases[] = {
        {"closed by the server",
         [](Stream& stream) {
             // Codes from 4000 to 4999 are free for applications, and the client must hand on both
             // code and reason.
             stream.close({boost::beast::websocket::close_code(4001), "maintenance"});
         },
         Kind::Closed, 4001, "maintenance"},
        {"cut off", [](Stream& stream) { stream.next_layer().close(); }, Kind::Error, 0, "End of file"},
        {"too large a message",
         [](Stream& stream) {
             boost::system::error_code failure;
             stream.write(boost::asio::buffer(std::string(2000, 'x')), failure);
             boost::beast::flat_buffer buffer;
             // Holds the connection open until the client gives up. Otherwise its end could be
             // reported instead of the limit.
             stream.read(buffer, failure);
         },
         Kind::Error, 0, "The WebSocket message exceeded the locally configured limit"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const SocketServer server(c.server);
        // The server's message of 2000 bytes is twice what is allowed here.
        WebSocket socket(server.url(), {.message = 1000});
        socket.open();
        Listener listener{socket};
        EXPECT_TRUE(listener.Hears(c.kind));
        EXPECT_EQ(listener.events.back().code, c.code);
        EXPECT_EQ(listener.events.back().reason, c.reason);
        EXPECT_EQ(socket.state(), SocketState::Closed);
    }
    // Nobody listens at the first address, the second has the wrong scheme and the third names no
    // host. All must end in an error event.
    for (const char* nowhere : {"ws://127.0.0.2:1", "http://127.0.0.1", "ws://"}) {
        SCOPED_TRACE(nowhere);
        WebSocket socket(nowhere);
        socket.open();
        EXPECT_TRUE(Listener{socket}.Hears(Kind::Error));
    }
}

TEST(WebSocket, ASlowReaderHoldsTheSenderBack) {
    constexpr int kMessages = 2000, kSize = 10'000;
    // Written by the server's thread and read by the test, hence atomic. It is declared before the
    // server, whose thread is joined before this goes.
    std::atomic<int> sent = 0;
    const SocketServer server([&](Stream& stream) {
        stream.binary(true);
        for (std::string message(kSize, 'x'); sent < kMessages; ++sent) stream.write(boost::asio::buffer(message));
        stream.close(boost::beast::websocket::close_code::normal);
    });
    // Room for 20 messages of the 2000. As nothing is polled yet, the client has to stop reading,
    // and in the end the server's write blocks.
    WebSocket socket(server.url(), {.received = 20 * kSize, .unsent = 5});
    socket.open();
    // Ends when the count has stood still for 100 milliseconds. The -1 forces a first round, and 0
    // doesn't count as standing still, as the server may not have begun.
    for (int before = -1; before != sent || sent == 0;) {  // until the server can't send any more
        before = sent;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    EXPECT_LT(sent, kMessages);
    Listener listener{socket};
    EXPECT_TRUE(listener.Hears(Kind::Closed));
    // Once the client polls, the server goes on and nothing is lost: 2000 messages, with one event
    // for the opening and one for the close.
    EXPECT_EQ(listener.events.size(), kMessages + 2u);
}

}  // namespace
