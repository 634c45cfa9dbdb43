// A small web server on this machine, for tests of what asks one.
//     HttpServer server([](const HttpServer::Request& request) { return HttpServer::Answer{200, "hello"}; });
//     WebRequest request(server.url("/greeting"));
#pragma once
#include "peer/web/WebServer.h"

struct HttpServer : peer::WebServer {
    explicit HttpServer(std::function<Answer(const Request&)> answer)
        : WebServer({{"", [answer](const Request& request, peer::Faults&) { return answer(request); }}}) {}
    std::string url(const std::string& target) const { return Url(target); }
};

// Lets frames pass until it is so, for what other threads do. False after a minute.
// While one of them works, as a server does on its answer, the game's time hardly passes: a slow machine doesn't make
// the game give up. Where all of them wait, frames are as long as asked for.
bool waitUntil(const std::function<bool()>& ready, double frameSeconds = 1.0 / 60);
