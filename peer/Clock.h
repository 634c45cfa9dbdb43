// The time at which things happen to a player. What he lives through again happens at its own time.
#pragma once
#include <cstdint>
#include <functional>
#include <optional>

namespace peer {

constexpr std::int64_t kHourSeconds = 60 * 60, kDaySeconds = 24 * kHourSeconds, kWeekSeconds = 7 * kDaySeconds;
constexpr std::int64_t kHourMS = 1'000 * kHourSeconds, kDayMS = 1'000 * kDaySeconds;

std::int64_t NowMS();                         // since 1970
std::int64_t Today();                         // in days since 1970
bool IsPast();                                // the server lives through again what a player did
void SetNow(std::optional<std::int64_t> ms);  // in this thread, for who can't wait for hours

// For a client whose time isn't that of this machine: all threads go by his clock. A server tells its players what has
// happened to them whenever time is said to have passed, and never by itself.
void GoBy(std::int64_t (*clock)());  // in milliseconds since 1970
bool GoesByOther();
void SayThatTimePassed();
void SetListener(std::function<void()> listener);  // who hears that; nobody any more once it is called without one

// It is then, as long as this lives.
class Then {
public:
    explicit Then(std::int64_t ms);
    ~Then();
    Then(const Then&) = delete;
    Then& operator=(const Then&) = delete;

private:
    std::optional<std::int64_t> m_before;
};

// In which a request is answered, however long that takes: who lives through it again finds just as much ready then.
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
