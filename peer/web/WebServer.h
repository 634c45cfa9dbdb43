// A web server on this machine, whose pages are functions by the beginning of their address:
//     WebServer server({{"/greeting", [](const WebServer::Request&, Faults&) { return WebServer::Answer{200, "hello"};
//     }}}); engine::WebRequest request(server.Url("/greeting"));
// Whoever posts a fault to /fault makes it err; see Faults.h.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "peer/Faults.h"

namespace peer {

class WebServer {
public:
    struct Request {
        std::string method, target, body;
        std::map<std::string, std::string> headers = {};  // names in lower case
    };
    struct Answer {
        int status = 200;
        std::string body = {};
        std::map<std::string, std::string> headers = {};
        std::size_t cutAfter = ~std::size_t(0);  // bytes of the body, then the connection breaks
        bool stalls = false;                     // or nothing more comes
        bool drips = false;                      // or byte after byte
    };
    using Page = std::function<Answer(const Request&, peer::Faults&)>;  // called on threads of the server
    using Pages = std::map<std::string, Page>;                          // the longest that fits is asked

    static const std::vector<peer::Faults::Kind> kFaults;  // those of all pages

    explicit WebServer(Pages pages, std::uint16_t port = 0, std::vector<peer::Faults::Kind> moreFaults = {});
    ~WebServer();
    std::uint16_t Port() const;
    std::string Url(const std::string& target) const;
    peer::Faults& Faults();

private:
    struct Listener;
    std::unique_ptr<Listener> m_listener;
};

}  // namespace peer
