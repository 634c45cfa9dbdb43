#include "peer/web/WebServer.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/http.hpp>
#include <chrono>
#include <sstream>
#include <thread>

#include "core/text/Text.h"
#include "peer/Entrance.h"

namespace peer {

using boost::asio::ip::tcp;
namespace http = boost::beast::http;

const std::vector<Faults::Kind> WebServer::kFaults = {
    {"refuse", "connections"},
    {"status", "the answer, with the status VALUE instead"},
    {"delay", "the answer, by VALUE milliseconds"},
    {"stall", "the answer after VALUE bytes, for ever"},
    {"drip", "the answer after VALUE bytes, byte after byte from there on"},
    {"pad", "the answer behind VALUE MB of blanks"},
    {"cut", "the answer after VALUE bytes, and the connection"},
    {"corrupt", "a byte of the answer"},
};

struct WebServer::Listener {
    Listener(Pages pages, std::uint16_t port, std::vector<Faults::Kind> kinds)
        : pages(std::move(pages)),
          faults(std::move(kinds), [](std::string_view) { return true; }),
          entrance(port, faults, [this](Entrance::Client& client, const auto& asked) { Serve(client.socket, asked); }) {
    }

    void Serve(tcp::socket& socket, const Entrance::Request& asked) {
        boost::system::error_code failure;
        Request request{asked.method_string(), asked.target(), asked.body()};
        for (const auto& field : asked) request.headers[game::ToLower(field.name_string())] = field.value();
        const Answer answer = WithFaults(request, FindAnswer(request));

        http::response<http::string_body> response(static_cast<http::status>(answer.status), 11, answer.body);
        for (const auto& [name, value] : answer.headers) response.set(name, value);
        response.set("Connection", "close");
        response.prepare_payload();
        if (request.method == "HEAD") response.body().clear();
        if (answer.cutAfter < answer.body.size()) response.body().resize(answer.cutAfter);
        std::ostringstream text;
        text << response.base();
        boost::asio::write(socket, boost::asio::buffer(text.str()), failure);
        boost::asio::write(socket, boost::asio::buffer(response.body()), failure);
        for (std::size_t i = answer.cutAfter; answer.drips && i < answer.body.size() && !failure; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            boost::asio::write(socket, boost::asio::buffer(&answer.body[i], 1), failure);
        }
        char ignored = 0;
        if (answer.stalls) socket.read_some(boost::asio::buffer(&ignored, 1), failure);  // until the client gives up
    }

    Answer FindAnswer(const Request& request) {
        for (auto page = pages.rbegin(); page != pages.rend(); ++page) {  // from the back, the longest match is first
            if (!request.target.starts_with(page->first)) continue;
            try {
                return page->second(request, faults);
            } catch (const std::exception& failure) {  // one failure mustn't end the server
                return {500, std::string(failure.what()) + "\n"};
            }
        }
        return {404};
    }

    Answer WithFaults(const Request& request, Answer answer) {
        if (const auto milliseconds = faults.Take("delay", request.target))
            std::this_thread::sleep_for(std::chrono::milliseconds(*milliseconds));
        if (const auto status = faults.Take("status", request.target)) answer = {*status};
        if (const auto size = faults.Take("stall", request.target)) {
            answer.cutAfter = *size;
            answer.stalls = true;
        }
        if (const auto size = faults.Take("drip", request.target)) {
            answer.cutAfter = *size;
            answer.drips = true;
        }
        if (const auto size = faults.Take("pad", request.target)) answer.body.insert(0, *size << 20, ' ');
        if (const auto size = faults.Take("cut", request.target)) answer.cutAfter = *size;
        if (!answer.body.empty() && faults.Take("corrupt", request.target)) answer.body[answer.body.size() / 2] ^= 1;
        return answer;
    }

    const Pages pages;
    peer::Faults faults;
    Entrance entrance;  // the last member: until it is destroyed, clients use all others
};

static std::vector<Faults::Kind> With(std::vector<Faults::Kind> more) {
    more.insert(more.begin(), WebServer::kFaults.begin(), WebServer::kFaults.end());
    return more;
}

WebServer::WebServer(Pages pages, std::uint16_t port, std::vector<Faults::Kind> moreFaults)
    : m_listener(new Listener(std::move(pages), port, With(std::move(moreFaults)))) {}
WebServer::~WebServer() = default;

std::uint16_t WebServer::Port() const {
    return m_listener->entrance.Port();
}
std::string WebServer::Url(const std::string& target) const {
    return "http://127.0.0.1:" + std::to_string(Port()) + target;
}
Faults& WebServer::Faults() {
    return m_listener->faults;
}

}  // namespace peer
