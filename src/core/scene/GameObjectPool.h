// Keeps scene objects of one template for reuse. ResourcesEx::Destroy returns an object in use to its pool.
#pragma once
#include <chrono>
#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Frame.h"
#include "engine/SceneObject.h"

namespace game {

class PoolEntity;

struct PoolSetting {
    std::string Group;              // empty is "DEFAULT"
    std::string AssetBundleOrPath;  // where the template comes from
    std::string AssetName;
    int InitialCount = 1;
    int IncrementCount = 1;  // how many to create when none is idle; at least 1
    int CountLimited = 0;    // how many may exist; 0: no limit
    float LifeTime = 600;    // seconds that an object, or the whole pool, may lie unused
    bool Shrink = true;
    std::function<engine::SceneObject*()> creator = {};
    std::function<void(engine::SceneObject&)> destroyer = [](engine::SceneObject& object) { engine::destroy(object); };
};

class GameObjectPool {
public:
    static std::string MakeKey(std::string_view group, std::string_view assetBundleOrPath, std::string_view assetName);

    GameObjectPool(PoolSetting setting, engine::SceneObject& parent);
    ~GameObjectPool();
    GameObjectPool(const GameObjectPool&) = delete;

    const PoolSetting Setting;
    const std::string Key;

    engine::SceneObject* Pop();     // active, in the scene's root; null when no more may exist
    bool Push(PoolEntity& entity);  // an object made here, or by a former pool of the same template
    bool CanPush();
    bool IncCapacity(int increment);

    int Capacity();            // how many are idle
    int CountCreated() const;  // idle or in use
    int GetUsableCount();      // how many Pop can still give

    double TimeSinceAccess() const { return engine::frame().time - m_lastAccessTime; }
    bool IsOver() const { return TimeSinceAccess() > Setting.LifeTime; }
    bool IsOverEntityLifeTime() const { return engine::frame().time - m_lastSweepTime > Setting.LifeTime; }

    static constexpr std::chrono::milliseconds kSlice{22};  // real time after which work waits for the next frame

    // These destroy idle objects, beginning with those that have been idle longest.
    void Remove(int count);
    void Reset();                       // all; objects in use are no longer counted
    void DoShrink();                    // down to InitialCount
    void DoOptimize(int maxLeftCount);  // only if the pool was unused for its lifetime
    void DoOptimizeByLifeTime();        // those that were idle for the lifetime
    // DoOptimize, spread over several frames and ended by `fnShouldBreak`. The caller keeps the pool alive meanwhile.
    engine::Routine DoOptimizeAsync(int maxLeftCount, std::function<bool()> fnShouldBreak);

private:
    int CountToOptimize(int maxLeftCount);
    void SetTransformActive(engine::SceneObject& object, bool active) const;

    engine::Ref<engine::SceneObject> m_parent;
    bool m_animatorNotDisabled;
    std::shared_ptr<void> m_membership;
    std::vector<engine::Ref<PoolEntity>> m_idle;  // the latest is taken first
    double m_lastAccessTime, m_lastSweepTime;
};

}  // namespace game
