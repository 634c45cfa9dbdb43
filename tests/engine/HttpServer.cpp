/*
 * Steps the game on the calling thread, with real time passing between frames, until a condition
 * holds or time runs out.
 */
#include "HttpServer.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "Threads.h"
#include "engine/Frame.h"
#include "peer/Clock.h"

bool waitUntil(const std::function<bool()>& ready, double frameSeconds) {
    constexpr double kMoment = 0.0001;
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!ready()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const double seconds = othersWork() ? std::min(frameSeconds, kMoment) : frameSeconds;
        // Held during the frame, so that whoever sends under this mutex can't do so in the middle
        // of it.
        const std::lock_guard nothingArrives(peer::SendingMutex());
        engine::step(seconds);
    }
    return true;
}
