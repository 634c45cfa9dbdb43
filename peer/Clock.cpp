#include "peer/Clock.h"

#include <chrono>
#include <utility>

namespace peer {

static thread_local std::optional<std::int64_t> s_then, s_now;

std::int64_t NowMS() {
    using namespace std::chrono;
    if (s_then || s_now) return s_then ? *s_then : *s_now;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}
std::int64_t Today() {
    return NowMS() / 1'000 / kDay;
}
bool IsPast() {
    return s_then.has_value();
}
void SetNow(std::optional<std::int64_t> ms) {
    s_now = ms;
}

Then::Then(std::int64_t ms) : m_before(std::exchange(s_then, ms)) {}
Then::~Then() {
    s_then = m_before;
}

Moment::Moment() : m_before(s_now) {
    s_now = NowMS();
}
Moment::~Moment() {
    s_now = m_before;
}

}  // namespace peer
