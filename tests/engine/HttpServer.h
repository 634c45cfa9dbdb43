// A small web server on this machine, for tests of what asks one.
//     HttpServer server([](const HttpServer::Request& request) { return HttpServer::Answer{200, "hello"}; });
//     WebRequest request(server.url("/greeting"));
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

class HttpServer {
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
    };
    // Called on threads of the server.
    explicit HttpServer(std::function<Answer(const Request&)> answer);
    ~HttpServer();
    std::string url(const std::string& target) const;

private:
    struct Listener;
    std::unique_ptr<Listener> m_listener;
};

// Lets frames pass until it is so, for what other threads do. False after ten seconds.
bool waitUntil(const std::function<bool()>& ready);
