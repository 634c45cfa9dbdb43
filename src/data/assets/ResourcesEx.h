// Where scene objects and other assets come from, and where they go back to:
//     auto* const farm = ResourcesEx::Create("territory", "territory_farm", Defines::PoolGroup::TERRITORY);
//     const auto* const icons = ResourcesEx::Load<engine::Atlas>(GamePath::Atlas, "icons");
//     ResourcesEx::Destroy(farm);
// An asset is named by its group (GamePath::GetPathOrAssetBundleName tells it) and its own name. It comes from an asset
// bundle or from the program's own resources, as the start has decided; a window needs neither.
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
inline float LifeTimeOfPool = 600;  // seconds that what isn't used is kept

// The start, see Storage.h.
bool Initialize(std::string_view assetBundleLocalPath, std::string_view mainManifestAssetBundleName = "");
engine::Routine InitializeAsync(std::string assetBundleLocalPath, std::string mainManifestAssetBundleName = "");
engine::Routine InitBuildInfo(std::string assetBundleLocalPath, std::string mainBuildInfoName = "buildInfo");

// Null, and a line in the log, when there is no such asset.
engine::Object* Load(std::string_view assetBundleOrPath, std::string_view name);
engine::Object* Load(std::string_view name);
template <class T>
T* Load(std::string_view assetBundleOrPath, std::string_view name) {  // null also when it is no T
    return dynamic_cast<T*>(Load(assetBundleOrPath, name));
}
template <class T>
T* Load(std::string_view name) {
    return dynamic_cast<T*>(Load(name));
}
bool IsExisting(std::string_view assetBundleOrPath, std::string_view name);
void Unload(std::string_view assetBundleOrPath, std::string_view name);  // the next use reads it anew
engine::Atlas* GetAtlas(std::string_view name);
engine::Asset* GetFont(std::string_view name);

// See AssetOperation.h. The callback is also called when the load failed.
using LoadCallback = engine::Callable<void(AssetOperation&)>;
Ptr<AssetOperation> LoadAsync(std::string_view assetBundleOrPath, std::string_view name, LoadCallback fnCompleted = {});
Ptr<AssetOperation> LoadAsync(std::string_view name, LoadCallback fnCompleted = {});

// A scene object from the pool of its template, which is made on first use; null when there is no template.
// The group "IGNORE" means a new one without a pool.
engine::SceneObject* Create(std::string_view assetBundleOrPath, std::string_view name,
                            std::string_view group = "DEFAULT");
engine::SceneObject* Create(std::string_view assetBundleOrPath, std::string_view name, engine::Vec3 position,
                            const engine::Quat& rotation, std::string_view group = "DEFAULT");
engine::SceneObject* Create(std::string_view assetBundleOrPath, std::string_view name, engine::SceneObject& parent,
                            std::string_view group = "DEFAULT");  // it stays where it is in the world
engine::SceneObject* CreateFromResources(std::string_view path, std::string_view name,
                                         std::string_view group = "DEFAULT");  // whatever the start has decided
engine::Routine CreateAsync(std::string assetBundleOrPath, std::string name, std::string group = "DEFAULT",
                            engine::Callable<void(engine::SceneObject*)> fnCompleted = {});

void Destroy(engine::SceneObject* object);           // or back into its pool
void DestroyImmediate(engine::SceneObject* object);  // without waiting for the end of the frame
void Destroy(engine::Component* component);          // its object stays

// Pools, see core/scene/GameObjectPool.h. Without a creator of its own one clones the template.
bool RegistPool(PoolSetting setting);  // false when it exists or there is no template
engine::Routine RegistPoolAsync(PoolSetting setting);
bool IsInPool(std::string_view group, std::string_view assetBundleOrPath, std::string_view name);
void RemovePool(std::string_view group, std::string_view assetBundleOrPath, std::string_view name);
void RemovePool(const engine::SceneObject& object);  // that which the object is of

void Reset();  // forgets all pools and assets
void ShrinkPool();
void OptimizePool(int maxLeftCount = 0);
void OptimizeStorage(double accessInterval = 30);
void Optimize(int maxLeftCountPerPool = 0);  // all that nobody has used for the lifetime of pools

enum class MemoryCheck { BeforeLoading, AfterCleaningUp };
void RefreshLifeTimeOfPool(MemoryCheck when);  // for ever, where the phone has memory to spare

}  // namespace ResourcesEx
}  // namespace game
