#include "HttpServer.h"

#include <chrono>
#include <thread>

#include "engine/Frame.h"

bool waitUntil(const std::function<bool()>& ready, double frameSeconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);  // the machine may be busy
    while (!ready()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::step(frameSeconds);
    }
    return true;
}
