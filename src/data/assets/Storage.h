// Opens asset bundles and keeps what was loaded, from them and from the program's own resources. The game asks
// ResourcesEx, which knows where to look; only the start and the stages come here.
//
// At the start all bundles are opened, and they stay open. What was loaded is forgotten when nobody has read it for a
// while; the engine keeps it as long as its bundle.
#pragma once
#include "core/TMonoSingleton.h"
#include "core/containers/HashMap.h"
#include "core/containers/HashSet.h"
#include "data/assets/AssetBundleBuildInfo.h"
#include "data/assets/AssetOperation.h"
#include "engine/Device.h"

namespace game {

enum class MissingAsset { Log, Expected };  // whether a missing one is worth a line in the log

class Storage final : public TMonoSingleton<Storage> {
public:
    // "territory", "territory_farm" is "territory/territory_farm"; the name of an asset everywhere here.
    static std::string MakeKey(std::string_view path, std::string_view name);
    static std::string_view GetPlatformName(engine::Platform platform = engine::device().platform);  // of its folder

    // The start: first the manifest, which tells what each bundle needs, then the build info, then the bundles.
    bool Initialize(std::string_view assetBundleLocalPath, std::string_view mainManifestAssetBundleName = "");
    engine::Routine InitializeAsync(std::string assetBundleLocalPath, std::string mainManifestAssetBundleName = "");
    engine::Routine InitBuildInfo(std::string assetBundleLocalPath,
                                  std::string mainBuildInfoName = std::string(ABInfo::BUILD_INFO));
    std::optional<engine::AssetRequest> PreloadAssetBundle(std::string_view assetBundleName);  // none: no need to
    void PreloadAssetBundleList();  // all that the build info lists
    engine::Routine PreloadAssetBundleListAsync();
    const AssetBundleBuildInfo& BuildInfo() const { return m_buildInfo; }
    int GetPreloadCount() const { return static_cast<int>(m_preloads.size()); }  // those not open yet

    struct Also {
        bool manifest = false;
        bool loading = false;  // what is on its way ends with an error
    };
    void Reset() { Reset({}); }  // forgets what was loaded; bundles stay open
    void Reset(Also also);
    void OptimizeMemory(double accessInterval = 30);  // forgets what nobody has read for so many seconds

    // Null when there is no such asset.
    engine::Object* LoadFromAssetBundle(std::string_view path, std::string_view name,
                                        MissingAsset missing = MissingAsset::Log);
    engine::Object* LoadFromResources(std::string_view path, std::string_view name,
                                      MissingAsset missing = MissingAsset::Log);
    Ptr<AssetOperation> LoadAssetAsync(std::string_view path, std::string_view name,
                                       AssetOperation::Callback fnCompleted = {});
    // What comes takes the place of the manifest that the start has read.
    Ptr<AssetOperation> LoadAssetBundleManifest(std::string_view assetBundleName, std::string_view assetName);
    Ptr<AssetOperation> LoadFromResourcesAsync(std::string_view fullPathName,
                                               AssetOperation::Callback fnCompleted = {});
    Ptr<LevelOperation> LoadLevelAsync(std::string_view assetBundleName, std::string_view levelName,
                                       engine::SceneMode mode);

    Ptr<AssetData> GetAssetData(std::string_view path, std::string_view name) const;  // null unless it is kept
    void UnloadAsset(std::string_view path, std::string_view name) { m_assets.kept.erase(MakeKey(path, name)); }
    void UnloadResources(std::string_view fullPathName) { m_resources.kept.erase(fullPathName); }
    void UnloadResourcesAll() { m_resources.kept.clear(); }

    // How many asynchronous loads were begun and came to a good end since the last reset, and how many run.
    int TotalCount = 0, CountCompleted = 0;
    void ResetLoadingCount() { TotalCount = CountCompleted = 0; }
    float progress() const { return static_cast<float>(CountCompleted) / static_cast<float>(TotalCount); }
    bool isDone() const { return TotalCount == CountCompleted; }
    int CountCurrentLoading() const;

    // Bundles, for who wants to close one: each load counts as a user, also of the bundles that its own needs.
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

        Ptr<AssetData> Find(std::string_view key) const;  // null also when its asset is gone or never came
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
