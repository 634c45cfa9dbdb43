// The server's clock. When the server replays what a player did earlier, the clock shows the time at which he did it.
#pragma once
#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>

namespace peer {

constexpr std::int64_t kHourSeconds = 60 * 60, kDaySeconds = 24 * kHourSeconds, kWeekSeconds = 7 * kDaySeconds;
constexpr std::int64_t kHourMS = 1'000 * kHourSeconds, kDayMS = 1'000 * kDaySeconds;

std::int64_t NowMS();                         // since 1970
std::int64_t Today();                         // in days since 1970
bool IsPast();                                // the server is replaying what a player did earlier
void SetNow(std::optional<std::int64_t> ms);  // in this thread, for tests that can't wait; none: the real time

// For a client whose time isn't that of this machine: all threads go by the client's clock. The server then tells its
// players what has happened to them whenever SayThatTimePassed is called, and never by itself.
void GoBy(std::int64_t (*clock)());  // in milliseconds since 1970
bool GoesByOther();
void SayThatTimePassed();
void SetListener(std::function<void()> listener);  // what SayThatTimePassed calls; empty: nothing

// The game server locks this while it sends something. A test locks it during a frame of the client, so that answers
// arrive only between two frames, however quick the server is.
std::mutex& SendingMutex();

// While it lives, this thread's clock stands at `ms`.
class Then {
public:
    explicit Then(std::int64_t ms);
    ~Then();
    Then(const Then&) = delete;
    Then& operator=(const Then&) = delete;

private:
    std::optional<std::int64_t> m_before;
};

// Stops this thread's clock while a request is answered, however long that takes. A replay of the request then finds
// the same things ready.
class Moment {
public:
    Moment();
    ~Moment();
    Moment(const Moment&) = delete;
    Moment& operator=(const Moment&) = delete;

private:
    std::optional<std::int64_t> m_before;
};

}  // namespace peer
