// A web server on this machine. Its pages are functions, found by the beginning of the requested address:
//     const auto greet = [](const WebServer::Request&, Faults&) { return WebServer::Answer{200, "hello"}; };
//     WebServer server({{"/greeting", greet}});
//     engine::WebRequest request(server.Url("/greeting"));
// A fault that is posted to /fault makes the server err; see Faults.h.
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
        std::size_t cutAfter = ~std::size_t(0);  // bytes of the body after which the connection breaks
        bool stalls = false;                     // instead, nothing more comes
        bool drips = false;                      // instead, the rest comes byte by byte
    };
    using Page = std::function<Answer(const Request&, peer::Faults&)>;  // called on threads of the server
    using Pages = std::map<std::string, Page>;                          // the longest address that fits is chosen

    static const std::vector<peer::Faults::Kind> kFaults;  // which all pages have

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
