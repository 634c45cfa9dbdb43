/*
 * Runs WebSocket connections on one background thread and hands their results to the thread that
 * polls. WebSocket's methods post work to that thread, where a Connection resolves, connects,
 * shakes hands, and then reads and writes through callbacks that start the next step. Events come
 * back through a vector guarded by the connection's mutex; poll() takes them and moves m_state on.
 * So the state becomes Open or Closed only in poll(), and sending is refused until the caller has
 * polled the Open event. Pending callbacks hold a shared_ptr to their Connection, which lets a
 * closing one outlive its WebSocket.
 */
#include "engine/WebSocket.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/Log.h"

namespace engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using Failure = beast::error_code;

static constexpr std::chrono::seconds kConnectTime{30};
static constexpr std::chrono::seconds kCloseTime{5};

// Runs all sockets on one thread. At exit, the thread lives as long as a socket still refers to it.
class SocketThread {
public:
    static std::shared_ptr<SocketThread> Get() {
        static const auto thread = std::make_shared<SocketThread>();
        return thread;
    }
    // stop() makes run() return without finishing pending operations. The join must come before io
    // is destroyed, because the thread still uses it.
    ~SocketThread() {
        io.stop();
        m_thread.join();
    }
    asio::io_context io{1};

private:
    // Without this guard, run() would return as soon as no socket had work pending. The order of
    // the members matters too: m_thread comes last, so io and m_work exist before the thread
    // starts.
    asio::executor_work_guard<asio::io_context::executor_type> m_work = asio::make_work_guard(io);
    std::thread m_thread{[this] {
        while (!io.stopped()) guarded("the sockets' thread", [this] { io.run(); });
    }};
};

struct ServerAddress {
    std::string host, port = "80", path = "/";
};

// Takes the address apart from its end: first the path, then the port. After the scheme,
// "host:9000/chat" gives the path "/chat", the port "9000" and the host "host". Another scheme, an
// empty host or a colon without a port gives nullopt.
static std::optional<ServerAddress> ReadAddress(std::string_view url) {
    constexpr std::string_view scheme = "ws://";
    if (!url.starts_with(scheme)) return {};
    url.remove_prefix(scheme.size());
    ServerAddress address;
    if (const auto slash = url.find('/'); slash != url.npos) {
        address.path = url.substr(slash);
        url = url.substr(0, slash);
    }
    // A colon with a closing bracket after it belongs to an IPv6 host such as "[::1]", so the port
    // stays 80.
    if (const auto colon = url.rfind(':'); colon != url.npos && url.find(']', colon) == url.npos) {
        address.port = url.substr(colon + 1);
        url = url.substr(0, colon);
    }
    if (url.starts_with('[') && url.ends_with(']')) url = url.substr(1, url.size() - 2);
    address.host = url;
    return address.host.empty() || address.port.empty() ? std::nullopt : std::optional(address);
}

// One connection to the server, from `open` until it is closed. Only the sockets' thread may use it, except for the
// members that `mutex` guards.
struct WebSocket::Connection : std::enable_shared_from_this<Connection> {
    struct Message {
        std::vector<std::uint8_t> data;
        bool binary;
    };

    Connection(asio::io_context& io, Limits limits)
        : io(io), limits(limits), resolver(io), stream(io), closeTimer(io) {}

    asio::io_context& io;
    const Limits limits;
    asio::ip::tcp::resolver resolver;
    websocket::stream<beast::tcp_stream> stream;
    asio::steady_timer closeTimer;
    beast::flat_buffer incoming;
    // The front message is the one being written; it stays here until its write completes.
    std::deque<Message> outgoing;
    // Set by Close. From then on Fail reports a normal close with this reason instead of an error.
    std::optional<websocket::close_reason> closing;
    bool opened = false, writing = false, ended = false;

    std::mutex mutex;
    std::vector<SocketEvent> events;
    std::size_t received = 0;  // bytes in `events`
    // Bytes that Send has accepted and whose write hasn't completed.
    std::size_t unsent = 0;
    // True while no read is pending because too much is unpolled. poll() clears it and starts Read
    // again.
    bool readingRests = false;
    bool abandoned = false;

    void Tell(SocketEvent event) {
        const std::lock_guard lock(mutex);
        if (!abandoned) events.push_back(std::move(event));
    }

    // The timer, the read and a failure may all arrive here; the first one wins and later calls
    // change nothing, so there is at most one final event. Cancelling and closing make the pending
    // callbacks complete, which releases their references to this object.
    void End(SocketEvent event) {
        if (std::exchange(ended, true)) return;
        closeTimer.cancel();
        resolver.cancel();
        Failure ignored;
        beast::get_lowest_layer(stream).socket().close(ignored);
        Tell(std::move(event));
    }
    // Needs `closing` to be set, since the reason and code come from there.
    void EndClosed() { End({SocketEvent::Kind::Closed, {}, closing->reason.c_str(), closing->code}); }
    void Fail(const Failure& failure) {
        closing ? EndClosed() : End({SocketEvent::Kind::Error, {}, failure.message()});
    }

    void Connect(const ServerAddress& address) {
        beast::get_lowest_layer(stream).expires_after(kConnectTime);
        resolver.async_resolve(address.host, address.port,
                               [self = shared_from_this(), address](const Failure& failure, const auto& endpoints) {
                                   if (failure) return self->Fail(failure);
                                   beast::get_lowest_layer(self->stream)
                                       .async_connect(endpoints, [self, address](const Failure& failure, const auto&) {
                                           failure ? self->Fail(failure) : self->ShakeHands(address);
                                       });
                               });
    }

    void ShakeHands(const ServerAddress& address) {
        Failure ignored;
        beast::get_lowest_layer(stream).expires_never();  // the stream has time limits of its own
        beast::get_lowest_layer(stream).socket().set_option(asio::ip::tcp::no_delay(true), ignored);
        // Only the handshake gets a time limit here. There is no idle limit and no keep-alive
        // ping, so a server that stays silent isn't a failure.
        stream.set_option(websocket::stream_base::timeout{kConnectTime, websocket::stream_base::none(), false});
        stream.read_message_max(limits.message);
        // An IPv6 host lost its brackets in ReadAddress and needs them back here, or its colons
        // would run into the port's.
        const std::string host = address.host.find(':') == address.host.npos ? address.host : '[' + address.host + ']';
        stream.async_handshake(host + ':' + address.port, address.path,
                               [self = shared_from_this()](const Failure& failure) {
                                   if (failure) return self->Fail(failure);
                                   // The connection may have been ended after the handshake
                                   // completed but before this callback ran. Without the check, an
                                   // Open event would follow the final one.
                                   if (self->ended) return;
                                   self->opened = true;
                                   // Queued before the first read starts, so Open comes before
                                   // every message.
                                   self->Tell({SocketEvent::Kind::Open});
                                   self->Read();
                                   self->Write();
                               });
    }

    // The stream allows one pending read at a time. The next one starts from TakeMessage, or from
    // poll() after a pause.
    void Read() {
        stream.async_read(incoming, [self = shared_from_this()](const Failure& failure, std::size_t) {
            if (!failure) return self->TakeMessage();
            if (failure != websocket::error::closed) return self->Fail(failure);
            const websocket::close_reason& reason = self->stream.reason();
            self->End({SocketEvent::Kind::Closed, {}, reason.reason.c_str(), reason.code});
        });
    }

    void TakeMessage() {
        if (ended) return;
        const auto* const data = static_cast<const std::uint8_t*>(incoming.data().data());
        SocketEvent event{stream.got_binary() ? SocketEvent::Kind::Binary : SocketEvent::Kind::Text,
                          {data, data + incoming.size()}};
        // async_read appends to the buffer, so anything left in it would become the start of the
        // next message.
        incoming.clear();
        {
            const std::lock_guard lock(mutex);
            if (!abandoned) {
                received += event.data.size();
                events.push_back(std::move(event));
            }
            // Checked after the message was added, so the events can exceed the limit by one
            // message: with the default limits, up to 64 MB + 16 MB.
            readingRests = received > limits.received;
            if (readingRests) return;
        }
        Read();
    }

    // Sends one message at a time, since the stream allows a single pending write. New messages,
    // finished writes and Close all come here. The close frame goes out only once the queue is
    // empty, which keeps it behind everything sent before.
    void Write() {
        if (!opened || ended || writing) return;
        if (outgoing.empty()) {
            if (closing) SayGoodbye();
            return;
        }
        writing = true;
        stream.binary(outgoing.front().binary);
        // asio::buffer only points to the data. That holds because push_back on a deque doesn't
        // move its elements, and the front is removed only in the callback.
        stream.async_write(asio::buffer(outgoing.front().data),
                           [self = shared_from_this()](const Failure& failure, std::size_t) {
                               if (failure) return;  // the read fails too, and reports the reason
                               self->writing = false;
                               {
                                   const std::lock_guard lock(self->mutex);
                                   self->unsent -= self->outgoing.front().data.size();
                               }
                               self->outgoing.pop_front();
                               self->Write();
                           });
    }

    // Closes the connection after the waiting messages are sent, or after kCloseTime if the server doesn't respond.
    void Close(websocket::close_reason reason) {
        // A second close is ignored, so the first reason stands.
        if (ended || closing) return;
        closing = std::move(reason);
        closeTimer.expires_after(kCloseTime);
        closeTimer.async_wait([self = shared_from_this()](const Failure& cancelled) {
            if (!cancelled) self->EndClosed();
        });
        // Before the handshake is done there is no one to say goodbye to, so the connection just
        // ends. If a write is running, Write returns at once and that write's callback calls it
        // again.
        opened ? Write() : EndClosed();
    }
    void SayGoodbye() {
        stream.async_close(*closing, [self = shared_from_this()](const Failure&) { self->EndClosed(); });
    }
};

static int s_lastID;

WebSocket::WebSocket(std::string url, Limits limits)
    : m_id(++s_lastID), m_url(std::move(url)), m_limits(limits), m_thread(SocketThread::Get()) {}

WebSocket::~WebSocket() {
    if (!m_connection) return;
    {
        // Set before close(), so that the final event is dropped. The posted Close keeps the
        // connection alive until it has ended.
        const std::lock_guard lock(m_connection->mutex);
        m_connection->abandoned = true;
    }
    close();
}

void WebSocket::open() {
    if (m_connection && m_state != SocketState::Closed) return;
    m_connection = std::make_shared<Connection>(m_thread->io, m_limits);
    m_state = SocketState::Connecting;
    const auto address = ReadAddress(m_url);
    // The error goes through poll() like any other, which then sets the state to Closed; until
    // then it is Connecting.
    if (!address) return m_connection->Tell({SocketEvent::Kind::Error, {}, "not the address of a socket: " + m_url});
    asio::post(m_thread->io, [connection = m_connection, address] { connection->Connect(*address); });
}

bool WebSocket::send(std::span<const std::uint8_t> message) {
    return Send(message, true);
}
bool WebSocket::sendText(std::string_view message) {
    return Send({reinterpret_cast<const std::uint8_t*>(message.data()), message.size()}, false);
}

bool WebSocket::Send(std::span<const std::uint8_t> message, bool binary) {
    if (m_state != SocketState::Open) return false;
    {
        const std::lock_guard lock(m_connection->mutex);
        // The bytes are reserved before the post, so messages still on their way to the other
        // thread count too. With 10 MB unsent and a limit of 16 MB, 6 MB more are accepted and 7
        // MB are refused.
        if (m_connection->unsent + message.size() > m_limits.unsent) return false;
        m_connection->unsent += message.size();
    }
    // The message is copied, because the caller's span may be gone before the thread gets to it.
    asio::post(m_thread->io, [connection = m_connection,
                              sent = Connection::Message{{message.begin(), message.end()}, binary}]() mutable {
        connection->outgoing.push_back(std::move(sent));
        connection->Write();
    });
    return true;
}

void WebSocket::close(std::uint16_t code, std::string reason) {
    if (!m_connection || m_state == SocketState::Closed) return;
    m_state = SocketState::Closing;
    // reason_string has a fixed capacity, so a longer reason is cut to fit.
    reason.resize(std::min(reason.size(), websocket::reason_string::static_capacity));
    const websocket::close_reason why(static_cast<websocket::close_code>(code), reason);
    asio::post(m_thread->io, [connection = m_connection, why] { connection->Close(why); });
}

std::vector<SocketEvent> WebSocket::poll() {
    std::vector<SocketEvent> events;
    if (!m_connection) return events;
    {
        const std::lock_guard lock(m_connection->mutex);
        events.swap(m_connection->events);
        m_connection->received = 0;
        // The exchange lets one pause start one Read, even if poll() is called again before that
        // Read runs.
        if (std::exchange(m_connection->readingRests, false)) {
            asio::post(m_thread->io, [connection = m_connection] { connection->Read(); });
        }
    }
    for (const SocketEvent& event : events) {
        const bool ends = event.kind == SocketEvent::Kind::Closed || event.kind == SocketEvent::Kind::Error;
        if (ends) m_state = SocketState::Closed;
        // After an early close() the state is already Closing, and an Open event that was still
        // waiting mustn't set it back.
        if (event.kind == SocketEvent::Kind::Open && m_state == SocketState::Connecting) m_state = SocketState::Open;
    }
    return events;
}

}  // namespace engine
