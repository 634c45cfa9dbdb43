#include "pending/NotBuilt.h"

#include <mutex>
#include <set>
#include <string>

#include "engine/Log.h"

namespace game {

static std::mutex s_mutex;
static std::set<std::string, std::less<>> s_named;

void NotBuilt(std::string_view what) {
    const std::lock_guard lock(s_mutex);
    if (s_named.emplace(what).second) engine::log("not built yet: " + std::string(what));
}
std::string AllNotBuilt() {
    const std::lock_guard lock(s_mutex);
    std::string all;
    for (const std::string& name : s_named) all.append(all.empty() ? "" : ", ").append(name);
    return all;
}

}  // namespace game
