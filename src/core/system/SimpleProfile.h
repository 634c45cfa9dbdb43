// Named stopwatches, for steps that begin in one place and end in another. They log nothing; the caller gets the time.
//     SimpleProfile::Begin("ChangeStage");
//     ...
//     const auto took = SimpleProfile::End("ChangeStage");
#pragma once
#include <chrono>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

namespace game {

class SimpleProfile {  // may be used from any thread
public:
    using Time = std::chrono::steady_clock::duration;

    static void Begin(std::string_view stopwatchName) {  // restarts a running one
        const std::lock_guard lock(s_mutex);
        s_begun.insert_or_assign(std::string(stopwatchName), std::chrono::steady_clock::now());
    }
    static Time Elapsed(std::string_view stopwatchName) {  // zero when it doesn't run
        const std::lock_guard lock(s_mutex);
        const auto begun = s_begun.find(stopwatchName);
        return begun == s_begun.end() ? Time() : std::chrono::steady_clock::now() - begun->second;
    }
    static Time End(std::string_view stopwatchName) {
        const Time elapsed = Elapsed(stopwatchName);
        const std::lock_guard lock(s_mutex);
        if (const auto begun = s_begun.find(stopwatchName); begun != s_begun.end()) s_begun.erase(begun);
        return elapsed;
    }

private:
    static inline std::mutex s_mutex;
    static inline std::map<std::string, std::chrono::steady_clock::time_point, std::less<>> s_begun;
};

}  // namespace game
