/*
 * Keeps two sets of names under one mutex: s_named only grows and limits the log to one line per
 * name, while s_called is emptied by each TakeNotBuilt.
 */
#include "pending/NotBuilt.h"

#include <mutex>
#include <set>
#include <string>
#include <utility>

#include "engine/Log.h"

namespace game {

static std::mutex s_mutex;
static std::set<std::string, std::less<>> s_named, s_called;

void NotBuilt(std::string_view what) {
    const std::lock_guard lock(s_mutex);
    s_called.emplace(what);
    if (s_named.emplace(what).second) engine::log("not built yet: " + std::string(what));
}
std::string AllNotBuilt() {
    const std::lock_guard lock(s_mutex);
    std::string all;
    for (const std::string& name : s_named) all.append(all.empty() ? "" : ", ").append(name);
    return all;
}
std::vector<std::string> TakeNotBuilt() {
    const std::lock_guard lock(s_mutex);
    // Emptied under the lock, so a name called later lands in the next take.
    const auto called = std::exchange(s_called, {});
    return {called.begin(), called.end()};
}

}  // namespace game
