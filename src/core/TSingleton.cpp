#include "core/TSingleton.h"

#include <vector>

namespace game {

static std::mutex s_mutex;
// Never freed, since some may still be in use at exit.
static auto& s_destroyed = *new std::vector<std::unique_ptr<SingletonBase>>;

void KeepDestroyedSingleton(std::unique_ptr<SingletonBase> singleton) {
    const std::lock_guard lock(s_mutex);
    s_destroyed.push_back(std::move(singleton));
}

void FreeDestroyedSingletons() {
    std::vector<std::unique_ptr<SingletonBase>> destroyed;
    {
        const std::lock_guard lock(s_mutex);
        destroyed.swap(s_destroyed);
    }
}

}  // namespace game
