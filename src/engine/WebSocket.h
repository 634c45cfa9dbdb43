// A WebSocket connection to a "ws://" address. It runs on another thread; `poll` returns its events.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {

enum class SocketState : unsigned char { Connecting, Open, Closing, Closed, Unknown };

struct SocketEvent {
    enum class Kind { Open, Binary, Text, Closed, Error };
    Kind kind;
    std::vector<std::uint8_t> data = {};  // of a message
    std::string reason = {};
    std::uint16_t code = 0;  // the close code
};

class WebSocket {
public:
    struct Limits {
        std::size_t message = 16u << 20;   // bytes; a larger incoming message ends the connection
        std::size_t received = 64u << 20;  // bytes that `poll` hasn't taken yet; beyond this, reading pauses
        std::size_t unsent = 16u << 20;
    };

    explicit WebSocket(std::string url) : WebSocket(std::move(url), Limits()) {}
    WebSocket(std::string url, Limits limits);
    ~WebSocket();  // closes without any further event
    WebSocket(const WebSocket&) = delete;

    int id() const { return m_id; }  // unique to this object
    void open();
    bool send(std::span<const std::uint8_t> message);  // false: the socket isn't open, or too much is unsent
    bool sendText(std::string_view message);
    void close(std::uint16_t code = 1000, std::string reason = {});  // after everything that was sent before

    std::vector<SocketEvent> poll();               // all since the last call, in their order
    SocketState state() const { return m_state; }  // as of the last poll

private:
    struct Connection;
    bool Send(std::span<const std::uint8_t> message, bool binary);

    int m_id;
    std::string m_url;
    Limits m_limits;
    SocketState m_state = SocketState::Closed;
    std::shared_ptr<class SocketThread> m_thread;
    std::shared_ptr<Connection> m_connection;
};

}  // namespace engine
