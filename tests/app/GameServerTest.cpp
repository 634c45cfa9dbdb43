// The small game server itself, apart from the game that it makes.
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
#include <thread>

#include "GameServer.h"

namespace game {
namespace {

namespace http = boost::beast::http;
using boost::asio::ip::tcp;

struct Caller {
    void Call(const peer::GameServer& server) {
        socket.connect({boost::asio::ip::address_v4::loopback(), server.Port()});
    }
    bool IsAnswered() {  // to the end
        const timeval patience{.tv_sec = 5, .tv_usec = 0};
        EXPECT_EQ(setsockopt(socket.native_handle(), SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience), 0);
        http::write(socket, http::request<http::string_body>(http::verb::get, "/", 11));
        char letter = 0;
        const bool isAnswered = ::recv(socket.native_handle(), &letter, 1, 0) == 1;
        while (::recv(socket.native_handle(), &letter, 1, 0) > 0) {
        }
        return isAnswered;
    }
    boost::asio::io_context io;
    tcp::socket socket{io, tcp::v4()};
};

TEST(GameServer, TakesPlayersAgainAfterItRanOutOfFiles) {
    const peer::GameServer server;
    Caller first, second, third;
    first.Call(server);
    ASSERT_TRUE(first.IsAnswered());
    rlimit before{};
    ASSERT_EQ(getrlimit(RLIMIT_NOFILE, &before), 0);
    const rlimit none{0, before.rlim_max};
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &none), 0);
    second.Call(server);  // for whom it had a file already
    third.Call(server);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));  // it tries to take him
    ASSERT_EQ(setrlimit(RLIMIT_NOFILE, &before), 0);
    EXPECT_TRUE(third.IsAnswered());
}

}  // namespace
}  // namespace game
