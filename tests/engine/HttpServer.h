// A small web server on this machine, for tests of code that sends web requests.
//     HttpServer server([](const HttpServer::Request& request) { return HttpServer::Answer{200, "hello"}; });
//     WebRequest request(server.url("/greeting"));
#pragma once
#include "peer/web/WebServer.h"

struct HttpServer : peer::WebServer {
    explicit HttpServer(std::function<Answer(const Request&)> answer)
        : WebServer({{"", [answer](const Request& request, peer::Faults&) { return answer(request); }}}) {}
    std::string url(const std::string& target) const { return Url(target); }
};

// Lets frames pass until `ready` returns true, for results that come from other threads. Returns false after a minute.
// While another thread works, as a server does on its answer, the game's time hardly passes, so that a slow machine
// causes no timeouts. While all others wait, each frame takes `frameSeconds`.
bool waitUntil(const std::function<bool()>& ready, double frameSeconds = 1.0 / 60);
