// Accepts the clients of a server on this machine. Each client is served in a thread of its own, until it is done or
// the server ends. A fault that is posted to /fault makes the server err (Faults.h).
//     Entrance entrance(port, faults, [](Entrance::Client& client, const Entrance::Request& asked) { … });
#pragma once
#include <atomic>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <list>
#include <mutex>
#include <thread>

#include "peer/Faults.h"

namespace peer {

class Entrance {
public:
    struct Client {
        boost::asio::io_context io;
        boost::asio::ip::tcp::socket socket{io};

    private:
        friend Entrance;
        std::thread m_thread;
        std::atomic<bool> m_hasLeft = false;
    };
    using Request = boost::beast::http::request<boost::beast::http::string_body>;
    using Serve = std::function<void(Client& client, const Request& asked)>;

    Entrance(std::uint16_t port, Faults& faults, Serve serve);  // port 0: a free one
    ~Entrance();
    Entrance(const Entrance&) = delete;
    Entrance& operator=(const Entrance&) = delete;

    std::uint16_t Port() const { return m_acceptor.local_endpoint().port(); }
    bool Wait(int milliseconds);  // true: the server ends

private:
    void Accept();
    void Receive(Client& client);
    Client* Prepare();
    void ForgetLast();
    void ForgetWhoLeft();

    Faults& m_faults;
    const Serve m_serve;
    std::mutex m_mutex;
    std::condition_variable m_ends;
    bool m_isEnding = false;
    boost::asio::io_context m_io;
    boost::asio::ip::tcp::acceptor m_acceptor;
    std::list<Client> m_clients;
    std::thread m_thread;
};

}  // namespace peer
