// How long a message takes from the server's socket to its receiver, against a client that only reads with the socket
// library. The last benchmark measures the session's own part of that way.
#include <benchmark/benchmark.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <thread>

#include "net/NetGame.h"
#include "net/answer/GS_TRANS.h"
#include "net/proto/GS_TRANS.h"

namespace {
using namespace game;
using boost::asio::ip::tcp;
using Stream = boost::beast::websocket::stream<tcp::socket>;

constexpr int kFrames = 100'000;

// Builds a frame as the session expects it: eight bytes of head, then the message. The number of
// the packet fills the lower 32 bits of the head, and the upper ones stay zero.
std::vector<std::uint8_t> Frame() {
    const std::uint64_t head = static_cast<std::uint32_t>(ePACKET_ID::GS_TRANS_SERVER_VERIFY_ACK);
    std::vector<std::uint8_t> frame(sizeof head);
    std::memcpy(frame.data(), &head, sizeof head);
    const auto message = ToBytes(answer::GS_TRANS_SERVER_VERIFY_ACK{.Desc = "island", .TargerServID = 7});
    frame.insert(frame.end(), message.begin(), message.end());
    return frame;
}

// Serves one client on a thread of its own, then ends. The destructor joins that thread, so it
// waits until a client has connected and gone again; without one it would wait forever.
class Server {
public:
    ~Server() { m_thread.join(); }
    int Port() const { return m_acceptor.local_endpoint().port(); }

private:
    void Serve() {
        Stream stream(m_io);
        m_acceptor.accept(stream.next_layer());
        stream.accept();
        stream.binary(true);
        const auto frame = Frame();
        boost::system::error_code failure;
        // Stops early if the client goes away, since a failed write sets the error instead of
        // throwing.
        for (int i = 0; i < kFrames && !failure; ++i) stream.write(boost::asio::buffer(frame), failure);
        boost::beast::flat_buffer goodbye;
        // Waits for the client to close. Returning at once would destroy the stream while frames
        // may still be on their way.
        stream.read(goodbye, failure);
    }

    boost::asio::io_context m_io;
    // Port 0 lets the system choose a free one, which Port() reports. The acceptor listens from
    // here on, so a client may connect before the thread reaches accept.
    tcp::acceptor m_acceptor{m_io, {boost::asio::ip::address_v4::loopback(), 0}};
    // Must stay the last member: the thread starts at once and uses the two above.
    std::thread m_thread{[this] { Serve(); }};
};

struct Receiver {
    int count = 0;
    void GS_TRANS_SERVER_VERIFY_ACK(const proto::GS_TRANS_SERVER_VERIFY_ACK* message, const IPACKET_ERROR*) {
        // Reads a field instead of just counting calls, so a wrongly decoded message would not
        // count, and SocketToReceiver would not finish.
        count += message->TargerServID() == 7;
    }
};

void SocketToReceiver(benchmark::State& state) {
    NetGame& session = NetGame::Instance();
    Receiver receiver;
    session.BindReceiver(&receiver, &Receiver::GS_TRANS_SERVER_VERIFY_ACK, eReceiverPriority::Normal);
    for (auto _ : state) {
        Server server;
        session.ConnectServer("127.0.0.1", server.Port());
        for (receiver.count = 0; receiver.count < kFrames;) {
            session.Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the game calls Update sixty times a second
        }
        // Has to come before the server's scope ends, because its destructor waits for this client
        // to leave.
        session.Reset(true);
    }
    session.UnbindReceiver(&receiver);
    state.SetItemsProcessed(state.iterations() * kFrames);
}
// Much of the way lies in other threads and in sleeping, which this thread's processor time would
// not show.
BENCHMARK(SocketToReceiver)->UseRealTime();

void SocketLibraryAlone(benchmark::State& state) {
    for (auto _ : state) {
        Server server;
        boost::asio::io_context io;
        Stream stream(io);
        stream.next_layer().connect(
            {boost::asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(server.Port())});
        stream.handshake("127.0.0.1", "/");
        boost::beast::flat_buffer buffer;
        for (int i = 0; i < kFrames; ++i) {
            stream.read(buffer);
            benchmark::DoNotOptimize(buffer.data().data());
            // A read appends to the buffer, so without this it would grow by a frame each time.
            buffer.clear();
        }
        // Closes the socket without a websocket goodbye. The server's last read then ends with an
        // error, which is enough for its thread to finish.
        stream.next_layer().close();
    }
    state.SetItemsProcessed(state.iterations() * kFrames);
}
BENCHMARK(SocketLibraryAlone)->UseRealTime();

void QueuedFrameToReceiver(benchmark::State& state) {
    constexpr int kQueued = 1000;
    NetGame& session = NetGame::Instance();
    Receiver receiver;
    session.BindReceiver(&receiver, &Receiver::GS_TRANS_SERVER_VERIFY_ACK, eReceiverPriority::Normal);
    const auto frame = Frame();
    for (auto _ : state) {
        // Puts the frames in by hand, with no socket or server, and the next call delivers them to
        // the receiver in one go. Queuing is part of the measured time.
        for (int i = 0; i < kQueued; ++i) session.Receive(frame);
        session.ProcessReceivePacket();
    }
    // The session is a singleton and outlives this function, so it must not keep the address of
    // the local receiver.
    session.UnbindReceiver(&receiver);
    state.SetItemsProcessed(state.iterations() * kQueued);
}
BENCHMARK(QueuedFrameToReceiver);

}  // namespace
