#include "HttpServer.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/Frame.h"

// Whether another thread of this program runs, or would if it had a processor.
static bool OthersWork() {
    const std::string own = std::to_string(::gettid());
    std::error_code ended;
    for (std::filesystem::directory_iterator thread("/proc/self/task", ended), end; !ended && thread != end;
         thread.increment(ended)) {
        if (thread->path().filename() == own) continue;
        std::string facts;  // "12 (a name) S ..."
        std::getline(std::ifstream(thread->path() / "stat"), facts);
        const auto state = facts.rfind(") ");
        if (state != facts.npos && (facts[state + 2] == 'R' || facts[state + 2] == 'D')) return true;
    }
    return false;
}

bool waitUntil(const std::function<bool()>& ready, double frameSeconds) {
    constexpr double kMoment = 0.0001;
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!ready()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::step(OthersWork() ? std::min(frameSeconds, kMoment) : frameSeconds);
    }
    return true;
}
