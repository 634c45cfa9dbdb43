// Keeps all pools of scene objects, by group and template. Destroys objects that are unused for their pool's lifetime.
#pragma once
#include "core/Ptr.h"
#include "core/TMonoSingleton.h"
#include "core/containers/HashMap.h"
#include "core/scene/GameObjectPool.h"

namespace game {

class GameObjectContainer : public TMonoSingleton<GameObjectContainer> {
public:
    // An empty group always means "DEFAULT". "IGNORE" tells ResourcesEx to use no pool.
    bool IgnoreOptimize = false;  // nothing is destroyed for being unused, as in a battle

    bool Regist(PoolSetting setting);  // false if the pool exists, or can't create its first objects
    engine::SceneObject* Pop(std::string_view group, std::string_view assetBundleOrPath, std::string_view assetName);
    bool Push(engine::SceneObject* object);  // back to its pool

    Ptr<GameObjectPool> GetGameObjectPool(std::string_view group, std::string_view key) const;  // or null
    Ptr<GameObjectPool> GetGameObjectPool(std::string_view group, std::string_view assetBundleOrPath,
                                          std::string_view assetName) const {
        return GetGameObjectPool(group, GameObjectPool::MakeKey(group, assetBundleOrPath, assetName));
    }
    bool ContainsKey(std::string_view group, std::string_view key) const {
        return GetGameObjectPool(group, key) != nullptr;
    }
    bool Contains(std::string_view group, std::string_view assetBundleOrPath, std::string_view assetName) const {
        return GetGameObjectPool(group, assetBundleOrPath, assetName) != nullptr;
    }
    bool Contains(const engine::SceneObject& object) const;  // whether its pool exists

    // Removing a pool destroys its idle objects. An object in use is destroyed when it is returned and finds no pool.
    bool Remove(std::string_view group, std::string_view key);
    bool Remove(std::string_view group, std::string_view assetBundleOrPath, std::string_view assetName) {
        return Remove(group, GameObjectPool::MakeKey(group, assetBundleOrPath, assetName));
    }
    void Unload(std::string_view group);
    void Reset();

    void Shrink();
    void OptimizeMemory(int maxLeftCount);

    void awake() override;

private:
    std::vector<Ptr<GameObjectPool>> Pools() const;
    engine::Routine ProcUpdate();

    HashMap<std::string, HashMap<std::string, Ptr<GameObjectPool>>> m_containers;
    bool m_modified = false;  // whether a pool was used since ProcUpdate last looked
};

}  // namespace game
