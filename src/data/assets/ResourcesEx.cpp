/*
 * Sends requests for assets to Storage and requests for pooled scene objects to
 * GameObjectContainer. Load and LoadAsync read UseAssetBundle on each call to choose between
 * bundles and the program's own resources. A pool makes its objects through a creator, by default
 * one that loads the template and clones it, and Destroy offers an object to its pool before it
 * really destroys it. LifeTimeOfPool is shared by both sides: new pools copy it into their
 * settings, and Optimize uses it as the age at which unused assets are dropped.
 */
#include "data/assets/ResourcesEx.h"

#include <functional>
#include <limits>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/scene/GameObjectContainer.h"
#include "core/scene/PoolEntity.h"
#include "core/system/MemoryHelper.h"
#include "data/assets/Storage.h"
#include "data/settings/GamePath.h"
#include "engine/Widgets.h"

namespace game {
using engine::Routine, engine::SceneObject;

// Start-up

bool ResourcesEx::Initialize(std::string_view assetBundleLocalPath, std::string_view mainManifestAssetBundleName) {
    return Storage::Instance().Initialize(assetBundleLocalPath, mainManifestAssetBundleName);
}
Routine ResourcesEx::InitializeAsync(std::string assetBundleLocalPath, std::string mainManifestAssetBundleName) {
    return Storage::Instance().InitializeAsync(std::move(assetBundleLocalPath), std::move(mainManifestAssetBundleName));
}
Routine ResourcesEx::InitBuildInfo(std::string assetBundleLocalPath, std::string mainBuildInfoName) {
    return Storage::Instance().InitBuildInfo(std::move(assetBundleLocalPath), std::move(mainBuildInfoName));
}

// Assets

static engine::Object* LoadAsset(std::string_view path, std::string_view name, MissingAsset missing) {
    return ResourcesEx::UseAssetBundle ? Storage::Instance().LoadFromAssetBundle(path, name, missing)
                                       : Storage::Instance().LoadFromResources(path, name, missing);
}
engine::Object* ResourcesEx::Load(std::string_view assetBundleOrPath, std::string_view name) {
    return LoadAsset(assetBundleOrPath, name, MissingAsset::Log);
}
engine::Object* ResourcesEx::Load(std::string_view name) {
    return Load("", name);
}
// Answers by really loading the asset, so the first call can open bundles and costs as much as
// Load. Only the error for the missing asset itself is left out.
bool ResourcesEx::IsExisting(std::string_view assetBundleOrPath, std::string_view name) {
    return LoadAsset(assetBundleOrPath, name, MissingAsset::Expected) != nullptr;
}
void ResourcesEx::Unload(std::string_view assetBundleOrPath, std::string_view name) {
    // The resources are addressed by the joined key, the same one under which LoadFromResources
    // keeps them.
    UseAssetBundle ? Storage::Instance().UnloadAsset(assetBundleOrPath, name)
                   : Storage::Instance().UnloadResources(Storage::MakeKey(assetBundleOrPath, name));
}
engine::Atlas* ResourcesEx::GetAtlas(std::string_view name) {
    return Load<engine::Atlas>(GamePath::Atlas, name);
}
engine::Asset* ResourcesEx::GetFont(std::string_view name) {
    auto* const asset = Load<engine::Asset>(GamePath::Font, name);
    // The cast in Load only proves that it is an engine::Asset, which can be of another kind, so
    // the kind is compared as well.
    return asset && asset->kind == "Font" ? asset : nullptr;
}

Ptr<AssetOperation> ResourcesEx::LoadAsync(std::string_view assetBundleOrPath, std::string_view name,
                                           LoadCallback fnCompleted) {
    Storage& storage = Storage::Instance();
    if (UseAssetBundle) return storage.LoadAssetAsync(assetBundleOrPath, name, std::move(fnCompleted));
    // Gives null when path and name are both empty, and the callback isn't called then. The branch
    // for bundles returns an operation even for a key that no bundle has.
    return storage.LoadFromResourcesAsync(Storage::MakeKey(assetBundleOrPath, name), std::move(fnCompleted));
}
Ptr<AssetOperation> ResourcesEx::LoadAsync(std::string_view name, LoadCallback fnCompleted) {
    return LoadAsync("", name, std::move(fnCompleted));
}

// Scene objects

static SceneObject* CloneOf(const SceneObject* prefab, std::string_view name) {
    // Passes a missing template on as null, so that the result of a load can be handed in
    // unchecked.
    if (!prefab) return nullptr;
    SceneObject& made = prefab->clone();
    made.name = name;
    return &made;
}

// Leaves the creator empty, for which RegistPool puts in the one that clones the template. The
// lifetime is copied at this moment: a later RefreshLifeTimeOfPool doesn't change a setting made
// before it.
static PoolSetting SettingOf(std::string_view group, std::string_view path, std::string_view name) {
    return {.Group = std::string(group),
            .AssetBundleOrPath = std::string(path),
            .AssetName = std::string(name),
            .LifeTime = ResourcesEx::LifeTimeOfPool};
}

// Registers the pool on first use, then takes an object from it. The creator counts only for that
// first call; if the pool exists it is ignored. So when Create has already made the pool for a
// group, path and name, CreateFromResources with the same three gets objects from that pool.
static SceneObject* Pop(std::string_view group, std::string_view path, std::string_view name,
                        std::function<SceneObject*()> creator = {}) {
    if (!ResourcesEx::IsInPool(group, path, name)) {
        PoolSetting setting = SettingOf(group, path, name);
        setting.creator = std::move(creator);
        if (!ResourcesEx::RegistPool(std::move(setting))) {
            QDebug::LogError("[Pool] Can't Regist Pool. group:{0}, {1}.{2}", group, path, name);
            return nullptr;
        }
    }
    return GameObjectContainer::Instance().Pop(group, path, name);
}

SceneObject* ResourcesEx::Create(std::string_view assetBundleOrPath, std::string_view name, std::string_view group) {
    if (group != Defines::PoolGroup::IGNORE) return Pop(group, assetBundleOrPath, name);
    const auto* const prefab = Load<SceneObject>(assetBundleOrPath, name);
    if (!prefab) QDebug::LogError("Can't load. group:{0}, {1}.{2}", group, assetBundleOrPath, name);
    return CloneOf(prefab, name);
}
SceneObject* ResourcesEx::Create(std::string_view assetBundleOrPath, std::string_view name, engine::Vec3 position,
                                 const engine::Quat& rotation, std::string_view group) {
    SceneObject* const object = Create(assetBundleOrPath, name, group);
    if (!object) return nullptr;
    object->setPosition(position);
    object->setRotation(rotation);
    return object;
}
SceneObject* ResourcesEx::Create(std::string_view assetBundleOrPath, std::string_view name, SceneObject& parent,
                                 std::string_view group) {
    SceneObject* const object = Create(assetBundleOrPath, name, group);
    if (object) object->setParent(&parent, engine::Keep::World);
    return object;
}
SceneObject* ResourcesEx::CreateFromResources(std::string_view path, std::string_view name, std::string_view group) {
    // The lambda owns copies of both strings because the pool keeps it and can call it long after
    // the views passed in are gone.
    return Pop(group, path, name, [path = std::string(path), name = std::string(name)] {
        return CloneOf(dynamic_cast<SceneObject*>(Storage::Instance().LoadFromResources(path, name)), name);
    });
}

Routine ResourcesEx::CreateAsync(std::string assetBundleOrPath, std::string name, std::string group,
                                 engine::Callable<void(SceneObject*)> fnCompleted) {
    // Only a request that finds no pool waits here. The callback runs after that whether or not
    // the pool could be registered, so it has to be ready for null.
    if (!IsInPool(group, assetBundleOrPath, name)) co_await RegistPoolAsync(SettingOf(group, assetBundleOrPath, name));
    fnCompleted(GameObjectContainer::Instance().Pop(group, assetBundleOrPath, name));
}

// Returns false for an object that its full pool refuses: it must be destroyed, or it would stay in the scene for ever.
static bool TakenByItsPool(SceneObject* object) {
    // Asks for a valid container first, so that an object can still be destroyed normally when
    // there is none.
    const bool pooled = GameObjectContainer::ValidInstance() && GameObjectContainer::Instance().Contains(*object);
    // An object that is marked idle counts as taken even if Push refuses it. A second Destroy of
    // the same object therefore leaves it alone instead of destroying one that the pool still
    // holds.
    return pooled && (GameObjectContainer::Instance().Push(object) || object->get<PoolEntity>()->IsIdle);
}
void ResourcesEx::Destroy(SceneObject* object) {
    if (object && !TakenByItsPool(object)) engine::destroy(*object);
}
void ResourcesEx::DestroyImmediate(SceneObject* object) {
    // An object that its pool takes back is not destroyed at all. Only one without a pool, or
    // refused by a full one, gets as far as the log entry and the immediate destruction.
    if (!object || TakenByItsPool(object)) return;
    QDebug::LogError("PushToPool fail!!! Destroy {0}", object->name);
    engine::destroyNow(*object);
}
void ResourcesEx::Destroy(engine::Component* component) {
    if (component) engine::destroy(*component);
}

// Pools

bool ResourcesEx::RegistPool(PoolSetting setting) {
    if (!setting.creator) {
        // Path and name are copied because the setting itself is moved into the container below.
        // Load reads UseAssetBundle each time the creator runs, not once at registration.
        setting.creator = [path = setting.AssetBundleOrPath, name = setting.AssetName] {
            SceneObject* const made = CloneOf(Load<SceneObject>(path, name), name);
            if (!made) QDebug::LogError("RegistPool Fail! {0} ::: {1}", path, name);
            return made;
        };
    }
    return GameObjectContainer::Instance().Regist(std::move(setting));
}
Routine ResourcesEx::RegistPoolAsync(PoolSetting setting) {
    // The result of the operation isn't used. The wait serves to bring the template into the cache
    // of Storage, where the creator's synchronous Load finds it without reading files.
    const Ptr<AssetOperation> loading = LoadAsync(setting.AssetBundleOrPath, setting.AssetName);
    if (loading) co_await loading->WaitUntilDone();
    // Asked again after the wait, since another routine may have registered the same pool in the
    // meantime.
    if (!IsInPool(setting.Group, setting.AssetBundleOrPath, setting.AssetName)) RegistPool(std::move(setting));
}
bool ResourcesEx::IsInPool(std::string_view group, std::string_view assetBundleOrPath, std::string_view name) {
    return GameObjectContainer::Instance().Contains(group, assetBundleOrPath, name);
}
void ResourcesEx::RemovePool(std::string_view group, std::string_view assetBundleOrPath, std::string_view name) {
    GameObjectContainer::Instance().Remove(group, assetBundleOrPath, name);
}
void ResourcesEx::RemovePool(const SceneObject& object) {
    // The object's PoolEntity names the pool. An object without one belongs to no pool, and
    // nothing happens.
    if (const auto* entity = object.get<PoolEntity>())
        GameObjectContainer::Instance().Remove(entity->Group, entity->Key);
}

// Memory

void ResourcesEx::Reset() {
    GameObjectContainer::Instance().Reset();
    Storage::Instance().Reset();
}
void ResourcesEx::ShrinkPool() {
    GameObjectContainer::Instance().Shrink();
}
void ResourcesEx::OptimizePool(int maxLeftCount) {
    GameObjectContainer::Instance().OptimizeMemory(maxLeftCount);
}
void ResourcesEx::OptimizeStorage(double accessInterval) {
    Storage::Instance().OptimizeMemory(accessInterval);
}
// With LifeTimeOfPool at 600, an asset last used 700 seconds ago is dropped and one used 500
// seconds ago stays. After RefreshLifeTimeOfPool has set the unlimited value, assets are in
// practice never old enough.
void ResourcesEx::Optimize(int maxLeftCountPerPool) {
    OptimizePool(maxLeftCountPerPool);
    OptimizeStorage(LifeTimeOfPool);
}

void ResourcesEx::RefreshLifeTimeOfPool(MemoryCheck when) {
    // Loading needs the larger reserve. With 200 MB available, BeforeLoading asks for 250 and sets
    // 600 seconds, while AfterCleaningUp asks for 150 and lifts the limit.
    const int neededMB = when == MemoryCheck::BeforeLoading ? 250 : 150;
    LifeTimeOfPool = MemoryHelper::IsEnoughMemory(neededMB) ? std::numeric_limits<float>::max() : 600;
}

}  // namespace game
