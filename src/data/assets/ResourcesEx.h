// Creates scene objects, loads other assets, and takes them back:
//     auto* const farm = ResourcesEx::Create("territory", "territory_farm", Defines::PoolGroup::TERRITORY);
//     const auto* const icons = ResourcesEx::Load<engine::Atlas>(GamePath::Atlas, "icons");
//     ResourcesEx::Destroy(farm);
// An asset is named by its group, see GamePath::GetPathOrAssetBundleName, and its own name. It comes from an asset
// bundle or from the program's own resources, depending on UseAssetBundle. A window needs neither.
#pragma once
#include <string>
#include <string_view>

#include "core/Ptr.h"
#include "engine/Callable.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/Routine.h"

namespace engine {
class Asset;
class Atlas;
class Component;
class SceneObject;
}  // namespace engine

namespace game {

class AssetOperation;
struct PoolSetting;

namespace ResourcesEx {

inline bool UseAssetBundle = false;
inline bool Initialized = false;    // the bundles are open
inline float LifeTimeOfPool = 600;  // seconds for which unused pools and assets are kept

// Start-up, see Storage.h.
bool Initialize(std::string_view assetBundleLocalPath, std::string_view mainManifestAssetBundleName = "");
engine::Routine InitializeAsync(std::string assetBundleLocalPath, std::string mainManifestAssetBundleName = "");
engine::Routine InitBuildInfo(std::string assetBundleLocalPath, std::string mainBuildInfoName = "buildInfo");

// Returns null, and logs an error, when there is no such asset.
engine::Object* Load(std::string_view assetBundleOrPath, std::string_view name);
engine::Object* Load(std::string_view name);
template <class T>
T* Load(std::string_view assetBundleOrPath, std::string_view name) {  // also null when the asset isn't a T
    return dynamic_cast<T*>(Load(assetBundleOrPath, name));
}
template <class T>
T* Load(std::string_view name) {
    return dynamic_cast<T*>(Load(name));
}
bool IsExisting(std::string_view assetBundleOrPath, std::string_view name);
void Unload(std::string_view assetBundleOrPath, std::string_view name);  // the next use loads it again
engine::Atlas* GetAtlas(std::string_view name);
engine::Asset* GetFont(std::string_view name);

// See AssetOperation.h. The callback is also called when the load failed.
using LoadCallback = engine::Callable<void(AssetOperation&)>;
Ptr<AssetOperation> LoadAsync(std::string_view assetBundleOrPath, std::string_view name, LoadCallback fnCompleted = {});
Ptr<AssetOperation> LoadAsync(std::string_view name, LoadCallback fnCompleted = {});

// Takes a scene object from the pool of its template, which is created on first use. Null when there is no template.
// With the group "IGNORE" the object is a new one without a pool.
engine::SceneObject* Create(std::string_view assetBundleOrPath, std::string_view name,
                            std::string_view group = "DEFAULT");
engine::SceneObject* Create(std::string_view assetBundleOrPath, std::string_view name, engine::Vec3 position,
                            const engine::Quat& rotation, std::string_view group = "DEFAULT");
engine::SceneObject* Create(std::string_view assetBundleOrPath, std::string_view name, engine::SceneObject& parent,
                            std::string_view group = "DEFAULT");  // keeps its place in the world
engine::SceneObject* CreateFromResources(std::string_view path, std::string_view name,
                                         std::string_view group = "DEFAULT");  // even when UseAssetBundle is set
engine::Routine CreateAsync(std::string assetBundleOrPath, std::string name, std::string group = "DEFAULT",
                            engine::Callable<void(engine::SceneObject*)> fnCompleted = {});

void Destroy(engine::SceneObject* object);           // or returns it to its pool
void DestroyImmediate(engine::SceneObject* object);  // without waiting for the end of the frame
void Destroy(engine::Component* component);          // its object stays

// Pools, see core/scene/GameObjectPool.h. A pool without a `creator` clones its template.
bool RegistPool(PoolSetting setting);  // false when the pool exists or there is no template
engine::Routine RegistPoolAsync(PoolSetting setting);
bool IsInPool(std::string_view group, std::string_view assetBundleOrPath, std::string_view name);
void RemovePool(std::string_view group, std::string_view assetBundleOrPath, std::string_view name);
void RemovePool(const engine::SceneObject& object);  // the pool that the object belongs to

void Reset();  // forgets all pools and assets
void ShrinkPool();
void OptimizePool(int maxLeftCount = 0);
void OptimizeStorage(double accessInterval = 30);
void Optimize(int maxLeftCountPerPool = 0);  // drops what was unused for LifeTimeOfPool

enum class MemoryCheck { BeforeLoading, AfterCleaningUp };
void RefreshLifeTimeOfPool(MemoryCheck when);  // unlimited if the phone has memory to spare

}  // namespace ResourcesEx
}  // namespace game
