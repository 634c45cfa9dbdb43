// One HTTP request. It runs on another thread, and its result appears between two frames. Destroying the request
// cancels it.
//     WebRequest request("https://game.example/systeminfo.txt");
//     request.timeout = 30;
//     co_await request.send();
//     if (!request.ok()) co_return log(request.error());
//     Read(request.text());
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Routine.h"

namespace engine {

class WebThread;
struct WebAnswer;

class WebRequest {
public:
    explicit WebRequest(std::string url, std::string method = "GET");
    static WebRequest post(std::string url, std::string body, std::string_view contentType);

    // The request itself. Changes after `send` have no effect.
    std::string url;     // also "file://"
    std::string method;  // "HEAD" brings headers only
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
    double timeout = 0;       // seconds for the whole request; 0: no limit
    int patience = 60;        // seconds without any data, after which it fails
    std::string file;         // saves the answer there, completely or not at all
    std::size_t maxSize = 0;  // 0: 64 MB in memory, 1 GB in a file

    Wait send();
    Wait done() const;
    void wait();    // blocks the thread, for callers that can't let frames pass
    void cancel();  // its error is then "User Aborted"

    bool isDone() const;
    std::uint64_t receivedBytes() const;  // so far
    float progress() const;               // from 0 to 1; 0 while the length is unknown

    // The result, once the request is done.
    bool ok() const;                   // neither the network nor the server failed
    const std::string& error() const;  // the status line if the server failed: "HTTP/1.1 404 Not Found"
    int status() const;                // 0 when no answer came
    const std::string& text() const;
    std::span<const std::uint8_t> bytes() const;
    std::string_view header(std::string_view name) const;  // in any letter case

private:
    friend class WebThread;
    struct Transfer;
    struct Sent {
        std::shared_ptr<WebThread> thread;
        std::shared_ptr<Transfer> transfer;

        Sent() = default;
        Sent(Sent&&) noexcept = default;
        Sent& operator=(Sent&& other) noexcept;
        ~Sent();
    };
    const WebAnswer& Answer() const;
    Sent m_sent;
};

std::string escapeUrl(std::string_view text);  // for use as a part of an address

}  // namespace engine
