/*
 * One thread accepts connections and gives each client a thread, which reads a single HTTP request
 * and either adds the posted faults or leaves the client to m_serve. Clients live in a list
 * because their threads hold references to them, which must stay valid while others come and go.
 * The mutex guards changes to the list, the closing of sockets and the sign that the server ends.
 */
#include "peer/Entrance.h"

#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
#include <iostream>

namespace peer {

using boost::asio::ip::tcp;
namespace http = boost::beast::http;
using Failure = boost::system::error_code;

Entrance::Entrance(std::uint16_t port, Faults& faults, Serve serve)
    : m_faults(faults),
      m_serve(std::move(serve)),
      m_acceptor(m_io, {boost::asio::ip::address_v4::loopback(), port}),
      m_thread([this] { Accept(); }) {}
// The order matters: Wait must already return true when the shutdown makes accept fail, or Accept
// would try again. Once its thread is joined, no client is added or removed, so the list can be
// walked without the lock.
Entrance::~Entrance() {
    {
        const std::lock_guard lock(m_mutex);
        m_isEnding = true;
    }
    m_ends.notify_all();
    ::shutdown(m_acceptor.native_handle(), SHUT_RDWR);
    m_thread.join();
    for (Client& client : m_clients) {
        {
            const std::lock_guard lock(m_mutex);
            // The client's thread closes its socket under the same lock, so the handle can't be
            // closed between the check and the shutdown.
            if (client.socket.is_open()) ::shutdown(client.socket.native_handle(), SHUT_RDWR);
        }
        // Joined without the lock, which that thread needs to close its socket.
        client.m_thread.join();
    }
}
bool Entrance::Wait(int milliseconds) {
    std::unique_lock lock(m_mutex);
    return m_ends.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return m_isEnding; });
}

void Entrance::Accept() {
    while (true) {
        ForgetWhoLeft();
        Client* const next = Prepare();
        Failure failure;
        if (next) m_acceptor.accept(next->socket, failure);
        if (!next || failure) {  // the server ends, or has too many open files for a moment
            if (next) ForgetLast();
            if (Wait(100)) return;
            continue;
        }
        if (m_faults.Take("refuse")) {
            ForgetLast();
            continue;
        }
        next->m_thread = std::thread([this, &client = *next] {
            try {
                Receive(client);
            } catch (const std::exception& failed) {  // the other clients stay connected
                std::cerr << std::string("A connection has failed: ") + failed.what() + "\n";
            }
            Failure ignored;
            client.socket.shutdown(tcp::socket::shutdown_both, ignored);
            const std::lock_guard lock(m_mutex);
            client.socket.close(ignored);
            client.m_hasLeft = true;
        });
    }
}
void Entrance::Receive(Client& client) {
    Failure failure;
    boost::beast::flat_buffer buffer;
    Request asked;
    http::read(client.socket, buffer, asked, failure);
    if (failure) return;
    if (asked.method() != http::verb::post || asked.target() != "/fault") return m_serve(client, asked);
    http::response<http::string_body> answer(http::status::ok, 11);
    if (const auto added = m_faults.AddEach(asked.body()); !added) {
        answer.result(http::status::bad_request);
        answer.body() = added.Why() + "\n";
    }
    answer.prepare_payload();
    http::write(client.socket, answer, failure);
}
Entrance::Client* Entrance::Prepare() {  // null: too many open files
    try {
        const std::lock_guard lock(m_mutex);
        return &m_clients.emplace_back();
    } catch (const boost::system::system_error&) {
        return nullptr;
    }
}
void Entrance::ForgetLast() {
    // The last client has no thread yet, so it can go without a join.
    const std::lock_guard lock(m_mutex);
    m_clients.pop_back();
}
void Entrance::ForgetWhoLeft() {  // each client keeps some files open
    const std::lock_guard lock(m_mutex);
    std::erase_if(m_clients, [](Client& client) {
        const bool hasLeft = client.m_hasLeft;
        // Setting m_hasLeft is the thread's last step under the lock, so it no longer waits for
        // the lock held here and the join is short.
        if (hasLeft) client.m_thread.join();
        return hasLeft;
    });
}

}  // namespace peer
