/*
 * Keeps object pools by group and key, hands out their objects and takes them back. Pop builds the
 * key from its arguments, while Push reads it from the PoolEntity on the object. A routine started
 * in awake regularly trims the pools and removes those unused for too long. It shares m_modified
 * with the other methods: they set it when they use or change a pool, and the routine then
 * abandons its pass.
 */
#include "core/scene/GameObjectContainer.h"

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/scene/PoolEntity.h"
#include "core/time/IntervalChecker.h"
#include "data/assets/ResourcesEx.h"

namespace game {

// Lets callers leave the group out: lookups turn an empty name into the default group.
static std::string_view GroupName(std::string_view group) {
    return group.empty() ? Defines::PoolGroup::DEFAULT : group;
}

void GameObjectContainer::awake() {
    if (PreAwake()) run(ProcUpdate());
}

bool GameObjectContainer::Regist(PoolSetting setting) {
    if (setting.AssetBundleOrPath.empty() || setting.AssetName.empty()) return false;
    // The pool is made before the check for duplicates because its key is read from it. A
    // duplicate is dropped without a log entry, and the registered pool stays.
    const auto pool = std::make_shared<GameObjectPool>(std::move(setting), object());
    if (ContainsKey(pool->Setting.Group, pool->Key)) return false;
    const int count = pool->Setting.InitialCount;
    // An InitialCount of 0 is valid and starts an empty pool; a larger one has to be filled
    // successfully before the pool is entered, so a failure leaves the map as it was.
    if (!pool->Setting.creator || (count > 0 && !pool->IncCapacity(count))) {
        QDebug::LogError("Couldn't Create a pool {0}.", pool->Key);
        return false;
    }
    m_containers[pool->Setting.Group][pool->Key] = pool;
    m_modified = true;
    return true;
}

Ptr<GameObjectPool> GameObjectContainer::GetGameObjectPool(std::string_view group, std::string_view key) const {
    const auto pools = m_containers.find(GroupName(group));
    if (pools == m_containers.end()) return nullptr;
    const auto pool = pools->second.find(key);
    return pool == pools->second.end() ? nullptr : pool->second;
}

bool GameObjectContainer::Contains(const engine::SceneObject& object) const {
    const auto* entity = object.get<PoolEntity>();
    return entity && ContainsKey(entity->Group, entity->Key);
}

engine::SceneObject* GameObjectContainer::Pop(std::string_view group, std::string_view assetBundleOrPath,
                                              std::string_view assetName) {
    if (assetBundleOrPath.empty() || assetName.empty()) return nullptr;
    const std::string key = GameObjectPool::MakeKey(group, assetBundleOrPath, assetName);
    if (const auto pool = GetGameObjectPool(group, key)) {
        m_modified = true;
        return pool->Pop();
    }
    if (!m_containers.contains(GroupName(group))) {
        QDebug::LogError("The container doesn't have the group {0}.", GroupName(group));
    } else {
        QDebug::LogError("Can't find a pool (key: {0}). The obj is null", key);
    }
    return nullptr;
}

bool GameObjectContainer::Push(engine::SceneObject* object) {
    auto* const entity = object ? object->get<PoolEntity>() : nullptr;
    const auto pool = entity ? GetGameObjectPool(entity->Group, entity->Key) : nullptr;
    if (pool) {
        m_modified = true;
        return pool->Push(*entity);
    }
    // From here on only the reason for the log is sought. The object itself isn't touched, so it
    // stays with the caller.
    if (!object) {
        QDebug::LogError("Can't push object to pool. The gameObject is null");
    } else if (!entity) {
        QDebug::LogError("Can't push object to pool. The gameObject({0}) doesn't have the PoolEntity", object->name);
    } else if (entity->Key.empty()) {
        QDebug::LogError("The key is empty. The gameObject is {0}", object->name);
    } else if (!m_containers.contains(GroupName(entity->Group))) {
        QDebug::LogError("The container doesn't have the group {0}.", entity->Group);
    } else {
        QDebug::LogError("Can't find a pool (key: {0}, obje: {1}). The obj is null", entity->Key, object->name);
    }
    return false;
}

bool GameObjectContainer::Remove(std::string_view group, std::string_view key) {
    const auto pool = GetGameObjectPool(group, key);
    if (!pool) {
        if (m_containers.contains(GroupName(group))) QDebug::LogError("Can't find the {0}", key);
        return false;
    }
    pool->Reset();
    // Callers such as Unload pass the pool's own Key, which the local pointer keeps alive during
    // the erase. The group stays, even when empty, so a later Pop reports a missing pool and not a
    // missing group.
    m_containers[GroupName(group)].erase(key);
    return m_modified = true;
}

void GameObjectContainer::Unload(std::string_view group) {
    // Runs over a copy of the list, since Remove erases from the map that Pools reads.
    for (const auto& pool : Pools()) {
        if (pool->Setting.Group == GroupName(group)) Remove(group, pool->Key);
    }
}

void GameObjectContainer::Reset() {
    for (const auto& pool : Pools()) Remove(pool->Setting.Group, pool->Key);
}

void GameObjectContainer::Shrink() {
    if (IgnoreOptimize) return;
    m_modified = true;
    for (const auto& pool : Pools()) pool->DoShrink();
}

void GameObjectContainer::OptimizeMemory(int maxLeftCount) {
    if (IgnoreOptimize) return;
    m_modified = true;
    for (const auto& pool : Pools()) pool->DoOptimize(maxLeftCount);
}

std::vector<Ptr<GameObjectPool>> GameObjectContainer::Pools() const {
    std::vector<Ptr<GameObjectPool>> all;
    for (const auto& [group, pools] : m_containers) {
        for (const auto& [key, pool] : pools) all.push_back(pool);
    }
    return all;
}

// Checks the pools regularly for what has been unused too long. Starts over whenever a pool was used meanwhile.
engine::Routine GameObjectContainer::ProcUpdate() {
    for (;;) {
        // Waiting comes first, so that every way back to the top, by `continue`, `break` or the
        // end of the loop, passes through it and can't spin.
        co_await engine::seconds(0.5);
        if (IgnoreOptimize) continue;
        // Cleared just before the list is taken, with no wait between, so that a set flag means
        // the list may be out of date.
        m_modified = false;
        IntervalChecker slice(GameObjectPool::kSlice);
        const auto pools = Pools();
        for (std::size_t i = 0; i < pools.size() && !m_modified; ++i) {
            const auto& pool = pools[i];
            if (pool->IsOver()) {
                ResourcesEx::Unload(pool->Setting.AssetBundleOrPath, pool->Setting.AssetName);
                // Objects may be requested while this waits. The flag stops the work early, and
                // the test after it keeps a pool that is in use again.
                co_await pool->DoOptimizeAsync(0, [this] { return m_modified; });
                if (!m_modified) Remove(pool->Setting.Group, pool->Key);
                // One pass removes at most one pool, so three expired pools take three passes,
                // each at least half a second after the last.
                break;
            }
            if (pool->IsOverEntityLifeTime()) pool->DoOptimizeByLifeTime();
            // Spreads a long pass over several frames. Pools can be used in between, which is why
            // the loop tests m_modified before each step.
            if (slice.IsTimed()) co_await engine::nextFrame();
        }
    }
}

}  // namespace game
