// Opens asset bundles and caches loaded assets, from the bundles and from the program's own resources. The game uses
// ResourcesEx, which knows where to look; only start-up code and stages call Storage directly.
//
// All bundles are opened at start-up and stay open. An asset that isn't used for a while leaves the cache, but the
// engine keeps it as long as its bundle is open.
#pragma once
#include "core/TMonoSingleton.h"
#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "data/assets/AssetBundleBuildInfo.h"
#include "data/assets/AssetOperation.h"
#include "engine/Device.h"

namespace game {

enum class MissingAsset { Log, Expected };  // whether a missing asset is logged as an error

class Storage final : public TMonoSingleton<Storage> {
public:
    // Joins "territory" and "territory_farm" to "territory/territory_farm". Everything here names assets by such keys.
    static std::string MakeKey(std::string_view path, std::string_view name);
    // The platform's folder of bundles.
    static std::string_view GetPlatformName(engine::Platform platform = engine::device().platform);

    // Start-up, in this order: load the manifest, which lists what each bundle needs, the build info, and the bundles.
    bool Initialize(std::string_view assetBundleLocalPath, std::string_view mainManifestAssetBundleName = "");
    engine::Routine InitializeAsync(std::string assetBundleLocalPath, std::string mainManifestAssetBundleName = "");
    engine::Routine InitBuildInfo(std::string assetBundleLocalPath,
                                  std::string mainBuildInfoName = std::string(ABInfo::BUILD_INFO));
    // No request when the bundle is already open or being opened.
    std::optional<engine::AssetRequest> PreloadAssetBundle(std::string_view assetBundleName);
    void PreloadAssetBundleList();  // all bundles that the build info lists
    engine::Routine PreloadAssetBundleListAsync();
    const AssetBundleBuildInfo& BuildInfo() const { return m_buildInfo; }
    int GetPreloadCount() const { return static_cast<int>(m_preloads.size()); }  // bundles that aren't open yet

    struct Also {
        bool manifest = false;
        bool loading = false;  // also stops running loads, which end with an error
    };
    void Reset() { Reset({}); }  // forgets loaded assets; bundles stay open
    void Reset(Also also);
    void OptimizeMemory(double accessInterval = 30);  // forgets assets unused for so many seconds

    // Null when there is no such asset.
    engine::Object* LoadFromAssetBundle(std::string_view path, std::string_view name,
                                        MissingAsset missing = MissingAsset::Log);
    engine::Object* LoadFromResources(std::string_view path, std::string_view name,
                                      MissingAsset missing = MissingAsset::Log);
    Ptr<AssetOperation> LoadAssetAsync(std::string_view path, std::string_view name,
                                       AssetOperation::Callback fnCompleted = {});
    // The loaded manifest replaces the one that was read at start-up.
    Ptr<AssetOperation> LoadAssetBundleManifest(std::string_view assetBundleName, std::string_view assetName);
    Ptr<AssetOperation> LoadFromResourcesAsync(std::string_view fullPathName,
                                               AssetOperation::Callback fnCompleted = {});
    Ptr<LevelOperation> LoadLevelAsync(std::string_view assetBundleName, std::string_view levelName,
                                       engine::SceneMode mode);

    Ptr<AssetData> GetAssetData(std::string_view path, std::string_view name) const;  // null unless it is in the cache
    void UnloadAsset(std::string_view path, std::string_view name) { m_assets.kept.erase(MakeKey(path, name)); }
    void UnloadResources(std::string_view fullPathName) { m_resources.kept.erase(fullPathName); }
    void UnloadResourcesAll() { m_resources.kept.clear(); }

    // How many asynchronous loads have started and succeeded since the last reset, and how many are running.
    int TotalCount = 0, CountCompleted = 0;
    void ResetLoadingCount() { TotalCount = CountCompleted = 0; }
    float progress() const { return static_cast<float>(CountCompleted) / static_cast<float>(TotalCount); }
    bool isDone() const { return TotalCount == CountCompleted; }
    int CountCurrentLoading() const;

    // For code that closes bundles: each load adds a reference to the bundle and to those that it needs.
    engine::AssetBundle* LoadAssetBundle(std::string_view assetBundleName);
    AssetBundleData* GetAssetBundleData(std::string_view assetBundleName);
    void UnLoadAssetBundle(std::string_view assetBundleName, bool unloadAllLoadedObjects = false);
    void UnLoadAssetBundleDependencies(std::string_view assetBundleName, bool unloadAllLoadedObjects = false);

    void update() override;

private:
    struct Cache {
        AssetType type;
        HashMap<std::string, Ptr<AssetData>> kept = {};
        HashSet<std::string> loading = {};

        Ptr<AssetData> Find(std::string_view key) const;  // also null when the asset is gone or was never found
        Ptr<AssetData> Keep(const std::string& key, engine::Object* asset);
    };

    std::string BundlePath(std::string_view assetBundleName) const;
    std::string SetBundleFolder(std::string_view localPath, std::string_view manifestBundle);
    bool TakeManifest(const std::string& assetBundleName);
    engine::Routine LoadAssetBundleBuildInfo(std::string filePath);
    void AddBundle(std::string_view assetBundleName, engine::AssetBundle* bundle, std::string error = "");
    bool LoadAssetBundleDependencies(std::string_view assetBundleName);
    engine::AssetBundle* LoadAssetBundleInternal(std::string_view assetBundleName);

    engine::Routine OpenBundle(std::string assetBundleName);
    engine::Routine Fetch(Cache& cache, AssetOperation& operation, std::string key,
                          std::function<engine::AssetRequest()> load);
    engine::Routine FetchAsset(AssetOperation& operation, std::string key);
    engine::Routine FetchManifest(Ptr<AssetOperation> operation);
    engine::Routine FetchResource(AssetOperation& operation, std::string key);
    engine::Routine FetchLevel(Ptr<LevelOperation> operation);
    engine::Routine Finish(Ptr<AssetOperation> operation, engine::Routine fetch);

    std::string m_assetBundleLocalPath;
    engine::Ref<engine::BundleManifest> m_manifest;
    AssetBundleBuildInfo m_buildInfo;
    HashMap<std::string, AssetBundleData> m_bundles;
    HashSet<std::string> m_loadingBundles;
    HashMap<std::string, engine::AssetRequest> m_preloads;
    Cache m_assets{AssetType::AssetBundle}, m_resources{AssetType::Resources};
};

}  // namespace game
