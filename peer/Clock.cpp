/*
 * Picks the time from four sources in a fixed order: a Then of this thread, what SetNow or a
 * Moment set in this thread, the clock given to GoBy, and the system clock. Each Then and Moment
 * puts back what it replaced, so they can be nested.
 */
#include "peer/Clock.h"

#include <atomic>
#include <chrono>
#include <utility>

namespace peer {

static thread_local std::optional<std::int64_t> s_then, s_now;
static std::atomic<std::int64_t (*)()> s_clock = nullptr;
static std::mutex s_mutex;
static std::function<void()> s_listener;

std::int64_t NowMS() {
    using namespace std::chrono;
    if (s_then || s_now) return s_then ? *s_then : *s_now;
    if (const auto clock = s_clock.load()) return clock();
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}
std::int64_t Today() {
    return NowMS() / 1'000 / kDaySeconds;
}
bool IsPast() {
    return s_then.has_value();
}
void SetNow(std::optional<std::int64_t> ms) {
    s_now = ms;
}
void GoBy(std::int64_t (*clock)()) {
    s_clock = clock;
}
bool GoesByOther() {
    return s_clock != nullptr;
}
void SetListener(std::function<void()> listener) {
    const std::lock_guard lock(s_mutex);
    s_listener = std::move(listener);
}
void SayThatTimePassed() {
    // The listener runs under this lock, so it mustn't call SetListener or SayThatTimePassed
    // itself.
    const std::lock_guard lock(s_mutex);
    if (s_listener) s_listener();
}
std::mutex& SendingMutex() {
    static std::mutex mutex;
    return mutex;
}

Then::Then(std::int64_t ms) : m_before(std::exchange(s_then, ms)) {}
Then::~Then() {
    s_then = m_before;
}

Moment::Moment() : m_before(s_now) {
    // Within a Then this is the replayed time.
    s_now = NowMS();
}
Moment::~Moment() {
    s_now = m_before;
}

}  // namespace peer
