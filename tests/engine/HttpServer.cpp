#include "HttpServer.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
#include <list>
#include <mutex>
#include <thread>

#include "engine/Frame.h"

using boost::asio::ip::tcp;
namespace http = boost::beast::http;

struct HttpServer::Listener {
    struct Client {
        tcp::socket socket;
        std::thread thread = {};
    };

    std::function<Answer(const Request&)> answer;
    boost::asio::io_context io = {};
    tcp::acceptor acceptor{io, {boost::asio::ip::address_v4::loopback(), 0}};
    std::list<Client> clients = {};
    std::thread thread = {};

    void Accept() {
        boost::system::error_code failure;
        while (true) {
            tcp::socket socket(io);
            acceptor.accept(socket, failure);
            if (failure || !acceptor.is_open()) return;
            Client& client = clients.emplace_back(std::move(socket));
            client.thread = std::thread([this, &client] { Serve(client.socket); });
        }
    }

    void Serve(tcp::socket& socket) const {
        boost::system::error_code failure;
        boost::beast::flat_buffer buffer;
        http::request<http::string_body> asked;
        http::read(socket, buffer, asked, failure);
        if (failure) return;
        Request request{asked.method_string(), asked.target(), asked.body()};
        for (const auto& field : asked) {
            std::string name = field.name_string();
            for (char& c : name) c = static_cast<char>(std::tolower(c));
            request.headers[name] = field.value();
        }
        const Answer given = answer(request);
        http::response<http::string_body> response(static_cast<http::status>(given.status), 11, given.body);
        for (const auto& [name, value] : given.headers) response.set(name, value);
        response.set("Connection", "close");
        response.prepare_payload();
        if (request.method == "HEAD") response.body().clear();
        if (given.cutAfter < given.body.size()) response.body().resize(given.cutAfter);
        std::ostringstream text;
        text << response.base() << response.body();
        boost::asio::write(socket, boost::asio::buffer(text.str()), failure);
        socket.shutdown(tcp::socket::shutdown_both, failure);
    }
};

HttpServer::HttpServer(std::function<Answer(const Request&)> answer) : m_listener(new Listener{std::move(answer)}) {
    m_listener->thread = std::thread([this] { m_listener->Accept(); });
}

HttpServer::~HttpServer() {
    boost::system::error_code failure;
    ::shutdown(m_listener->acceptor.native_handle(), SHUT_RDWR);
    m_listener->thread.join();
    for (auto& client : m_listener->clients) {
        client.socket.shutdown(tcp::socket::shutdown_both, failure);
        client.thread.join();
    }
}

std::string HttpServer::url(const std::string& target) const {
    return "http://127.0.0.1:" + std::to_string(m_listener->acceptor.local_endpoint().port()) + target;
}

bool waitUntil(const std::function<bool()>& ready) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!ready()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::step();
    }
    return true;
}
