#include "pending/NotBuilt.h"

#include <mutex>
#include <set>
#include <string>

#include "engine/Log.h"

namespace game {

void NotBuilt(std::string_view what) {
    static std::mutex mutex;
    static std::set<std::string, std::less<>> named;
    const std::lock_guard lock(mutex);
    if (named.emplace(what).second) engine::log("not built yet: " + std::string(what));
}

}  // namespace game
