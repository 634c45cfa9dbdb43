/*
 * Opens asset bundles and loads assets from them or from the program's resources, with one cache
 * for each source. Loading from a bundle relies on the manifest, which lists the dependencies, and
 * on the build info, which maps an asset's key to its bundle, so both have to be loaded first.
 * Synchronous loads finish in place, while asynchronous ones return an operation that a routine
 * fills in later. Routines that want the same bundle or asset wait for each other through sets of
 * names in progress. Synchronous loads ignore these sets, so a routine must look at the cache
 * again after waiting.
 */
#include "data/assets/Storage.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/system/File.h"
#include "engine/WebRequest.h"

namespace game {
using namespace engine;

static constexpr std::size_t kHeaderSize = 32;  // bytes in a bundle's file before the bundle itself

// Gives "coin" for "ui/icons/coin". A key without a slash is returned whole, because npos + 1
// wraps round to 0.
static std::string_view LastStep(std::string_view key) {
    return key.substr(key.rfind('/') + 1);
}

template <class... Args>
static std::string Text(std::string_view format, const Args&... args) {
    return *Format(format, args...);
}

// An asset that needs no file needs no bundle either.
static Object* TemplateWithoutFile(const std::string& key) {
    return needsNoFile(key) ? loadResource(key) : nullptr;
}

// Builds the one spelling under which an asset is cached and looked up. "ui" and "icons\coin" give
// "ui/icons/coin", and an empty path adds no slash. A name that starts with '/' is complete
// already and drops the path.
std::string Storage::MakeKey(std::string_view path, std::string_view name) {
    std::string key(name.starts_with('/') ? "" : path);
    if (!key.empty() && key.back() != '/' && key.back() != '\\') key += '/';
    key += name;
    std::ranges::replace(key, '\\', '/');
    return key;
}

std::string_view Storage::GetPlatformName(Platform platform) {
    static constexpr struct {
        int platform;
        std::string_view folder;
    } kFolders[] = {{1, "OSX"}, {2, "Windows"}, {8, "iOS"}, {11, "Android"}, {17, "WebGL"}};
    for (const auto& known : kFolders) {
        if (known.platform == static_cast<int>(platform)) return known.folder;
    }
    // With an empty name, SetBundleFolder adds no platform folder: "bundles" becomes just
    // "bundles/".
    return {};
}

// Start-up

std::string Storage::BundlePath(std::string_view assetBundleName) const {
    return MakeKey(m_assetBundleLocalPath, assetBundleName);
}
// Has to run before BundlePath is used, which builds on the folder set here. On Android, "bundles"
// becomes "bundles/Android", and the bundle "pack" is then looked for at "bundles/Android/pack".
std::string Storage::SetBundleFolder(std::string_view localPath, std::string_view manifestBundle) {
    m_assetBundleLocalPath = MakeKey(localPath, GetPlatformName());
    return std::string(manifestBundle.empty() ? ABInfo::MANIFEST_LOAD_ASSET_NAME : manifestBundle);
}

bool Storage::Initialize(std::string_view assetBundleLocalPath, std::string_view mainManifestAssetBundleName) {
    const std::string name = SetBundleFolder(assetBundleLocalPath, mainManifestAssetBundleName);
    // A failed open is entered too, with a null bundle, so TakeManifest finds an entry for the
    // name in either case.
    if (!m_bundles.contains(name)) AddBundle(name, AssetBundle::open(BundlePath(name), kHeaderSize));
    return TakeManifest(name);
}
Routine Storage::InitializeAsync(std::string assetBundleLocalPath, std::string mainManifestAssetBundleName) {
    const std::string name = SetBundleFolder(assetBundleLocalPath, mainManifestAssetBundleName);
    m_loadingBundles.erase(name);  // left behind if the last start was cut off here
    // OpenBundle waits for as long as the name is marked as loading, so a mark left behind would
    // hold it up for ever. When it ends, there is an entry for the name even if the file didn't
    // open.
    co_await OpenBundle(name);
    TakeManifest(name);
}
bool Storage::TakeManifest(const std::string& assetBundleName) {
    AssetBundle* const bundle = m_bundles.at(assetBundleName).assetBundle;
    if (!bundle) {
        m_bundles.erase(assetBundleName);  // so that the next attempt looks for it again
        QDebug::LogError("Can't load a assetbundle. {0}", BundlePath(assetBundleName));
        return false;
    }
    // If this fails, the manifest of an earlier start is gone as well, and synchronous loads from
    // bundles stop until there is a new one.
    m_manifest = dynamic_cast<BundleManifest*>(bundle->load(ABInfo::MANIFEST_LOAD_ASSET_NAME));
    if (!m_manifest) {
        QDebug::LogError("Asset is null. {0}.{1}", assetBundleName, ABInfo::MANIFEST_LOAD_ASSET_NAME);
    }
    return m_manifest;
}

Routine Storage::InitBuildInfo(std::string assetBundleLocalPath, std::string mainBuildInfoName) {
    // Builds the whole path from its arguments, such as "bundles/Android/buildInfo", so it doesn't
    // depend on Initialize having set the folder.
    return LoadAssetBundleBuildInfo(MakeKey(MakeKey(assetBundleLocalPath, GetPlatformName()), mainBuildInfoName));
}
Routine Storage::LoadAssetBundleBuildInfo(std::string filePath) {
    Result<std::string> text = Error("no build info");
    // Without "://" the path is a plain file and is read at once; otherwise it is a URL and has to
    // be requested.
    if (filePath.find("://") == filePath.npos) {
        text = ReadFile(filePath);
    } else {
        WebRequest request(filePath);
        co_await request.send();
        text = request.ok() ? Result(request.text()) : Error(request.error());
    }
    // Carries a failed read on as a failed parse, so that one check covers both. In either case
    // the previous build info stays in place.
    auto info = text ? FromJson<AssetBundleBuildInfo>(*text) : Failure{text.Why()};
    if (!info) co_return QDebug::LogError(info.Why());
    m_buildInfo = std::move(*info);
    co_await nextFrame();
}

// Returns a request only if this call started the opening. An empty result means that there is no
// manifest or that the bundle is open, failed or being opened already. The bundle itself can be
// used only after update has moved it to m_bundles.
std::optional<AssetRequest> Storage::PreloadAssetBundle(std::string_view assetBundleName) {
    if (!m_manifest) {
        QDebug::LogError("MainAssetBundleManifest is null");
        return {};
    }
    const bool known = m_preloads.contains(assetBundleName) || m_bundles.contains(assetBundleName) ||
                       m_loadingBundles.contains(assetBundleName);
    if (known) return {};
    return m_preloads.emplace(assetBundleName, openBundleAsync(BundlePath(assetBundleName), kHeaderSize)).first->second;
}
void Storage::PreloadAssetBundleList() {
    for (const auto* bundles : {&m_buildInfo.m_Resources, &m_buildInfo.m_Scenes}) {
        for (const auto& [name, file] : *bundles) PreloadAssetBundle(name);
    }
}
Routine Storage::PreloadAssetBundleListAsync() {
    for (const char* name : {"scene", "pack"}) {
        // Opens one bundle after the other, where PreloadAssetBundleList starts all of its own at
        // once. A bundle that is known already is passed over without a wait, even if it is still
        // being opened.
        if (const auto opening = PreloadAssetBundle(name)) co_await opening->wait();
    }
}
void Storage::update() {
    erase_if(m_preloads, [this](const auto& preload) {
        const auto& [name, opening] = preload;
        // A failed preload is entered with a null bundle, so synchronous loads log an error for it
        // instead of trying the file again. If the bundle was opened in another way meanwhile,
        // AddBundle keeps that one.
        if (opening.done()) AddBundle(name, dynamic_cast<AssetBundle*>(opening.result()));
        return opening.done();
    });
}

// Bundles

// When a bundle was opened twice, the first one stays and the second is closed.
void Storage::AddBundle(std::string_view assetBundleName, AssetBundle* bundle, std::string error) {
    // emplace leaves an existing entry untouched, so its error text and its count of uses stay as
    // well.
    const bool added = m_bundles.emplace(assetBundleName, AssetBundleData{bundle, std::move(error)}).second;
    if (!added && bundle) bundle->close(true);
}
AssetBundleData* Storage::GetAssetBundleData(std::string_view assetBundleName) {
    const auto known = m_bundles.find(assetBundleName);
    return known == m_bundles.end() ? nullptr : &known->second;
}

// Dependencies come first, because assets in the bundle can refer to objects in them. One that
// can't be opened is logged but doesn't stop the load; only a missing manifest does.
AssetBundle* Storage::LoadAssetBundle(std::string_view assetBundleName) {
    return LoadAssetBundleDependencies(assetBundleName) ? LoadAssetBundleInternal(assetBundleName) : nullptr;
}
bool Storage::LoadAssetBundleDependencies(std::string_view assetBundleName) {
    if (!m_manifest) {
        QDebug::LogError("Must load MainAssetBundleManifest first.");
        return false;
    }
    for (const std::string& needed : m_manifest->allDependencies(assetBundleName)) LoadAssetBundleInternal(needed);
    return true;
}
AssetBundle* Storage::LoadAssetBundleInternal(std::string_view assetBundleName) {
    if (AssetBundleData* known = GetAssetBundleData(assetBundleName)) {
        // Counts one use for each request, which UnLoadAssetBundle takes back.
        ++known->refCount;
        if (!known->assetBundle) {
            QDebug::LogError("assetBundleData.assetBundle == null. assetBundleName: {0}", assetBundleName);
        }
        return known->assetBundle;
    }
    const std::string path = BundlePath(assetBundleName);
    AssetBundle* const bundle = AssetBundle::open(path, kHeaderSize);
    // A failed open leaves no entry here, so the next call tries the file again.
    bundle ? AddBundle(assetBundleName, bundle) : QDebug::LogError("Can't load {0}", path);
    return bundle;
}

void Storage::UnLoadAssetBundle(std::string_view assetBundleName, bool unloadAllLoadedObjects) {
    AssetBundleData* const known = GetAssetBundleData(assetBundleName);
    // With a count of 3, two calls leave 2 and 1 and return, and the third reaches 0 and closes
    // the bundle. An entry without a bundle is removed at once whatever its count, which lets a
    // later load try again.
    if (!known || (known->assetBundle && --known->refCount > 0)) return;
    if (known->assetBundle) known->assetBundle->close(unloadAllLoadedObjects);
    m_bundles.erase(assetBundleName);
}
void Storage::UnLoadAssetBundleDependencies(std::string_view assetBundleName, bool unloadAllLoadedObjects) {
    if (!m_manifest) return QDebug::LogError("Must load MainAssetBundleManifest first.");
    // The bundle must still have its entry, so call this before UnLoadAssetBundle removes it;
    // afterwards the dependencies would keep their counts.
    if (!m_bundles.contains(assetBundleName)) return;
    for (const std::string& needed : m_manifest->allDependencies(assetBundleName)) {
        UnLoadAssetBundle(needed, unloadAllLoadedObjects);
    }
}

// Loaded assets

Ptr<AssetData> Storage::Cache::Find(std::string_view key) const {
    const auto known = kept.find(key);
    // An entry that only records a missing asset gives null too, so Fetch tries to load it again.
    // LoadFromAssetBundle reads kept directly because it has to tell such an entry from none.
    return known != kept.end() && known->second->asset ? known->second : nullptr;
}
// Replaces an older entry, such as one that records a missing asset. Code that still holds the old
// AssetData keeps it.
Ptr<AssetData> Storage::Cache::Keep(const std::string& key, Object* asset) {
    return kept.insert_or_assign(key, std::make_shared<AssetData>(type, key, asset)).first->second;
}

// Looks only among assets from bundles and loads nothing. The entry found can be one whose asset
// is null.
Ptr<AssetData> Storage::GetAssetData(std::string_view path, std::string_view name) const {
    const auto known = m_assets.kept.find(MakeKey(path, name));
    return known == m_assets.kept.end() ? nullptr : known->second;
}

void Storage::OptimizeMemory(double accessInterval) {
    for (Cache* cache : {&m_resources, &m_assets}) {
        // Records of missing assets age in the same way, and once dropped they are looked for
        // again. With an interval of 30, an entry unused for exactly 30 seconds goes. Open bundles
        // aren't affected.
        erase_if(cache->kept, [&](const auto& entry) { return entry.second->TimeSinceAccess() >= accessInterval; });
    }
}

void Storage::Reset(Also also) {
    if (also.loading) {
        // The routines have to stop before the marks are cleared. A stopped routine can't remove
        // its own mark any more, and with the mark left in place each later load of that name
        // would wait for ever.
        stopRoutines();
        m_loadingBundles.clear();
        m_assets.loading.clear();
        m_resources.loading.clear();
    }
    if (also.manifest) m_manifest = nullptr;
    // Only the assets are forgotten: m_bundles isn't touched, so later loads find their bundles
    // still open.
    m_assets.kept.clear();
    m_resources.kept.clear();
    ResetLoadingCount();
}

int Storage::CountCurrentLoading() const {
    // Counts names, not requests: three requests for one asset add 1. Preloaded bundles aren't
    // included.
    return static_cast<int>(m_loadingBundles.size() + m_assets.loading.size() + m_resources.loading.size());
}

// Synchronous loads

Object* Storage::LoadFromAssetBundle(std::string_view path, std::string_view name, MissingAsset missing) {
    if (name.empty()) return nullptr;
    const std::string key = MakeKey(path, name);
    // Assets that their bundle doesn't have are kept as well, so that each is looked for and logged only once.
    if (const auto known = m_assets.kept.find(key); known != m_assets.kept.end()) return known->second->GetAsset();

    const auto fail = [&](std::string_view why, std::string_view what) -> Object* {
        if (missing == MissingAsset::Log) QDebug::LogError(why, what);
        return nullptr;
    };
    const std::string_view bundleName = m_buildInfo.GetAssetBundleName(key);
    if (bundleName.empty()) {
        // Neither outcome of this branch is kept in m_assets, so it runs again, and can log again,
        // on each request.
        Object* const made = TemplateWithoutFile(key);
        return made ? made : fail("Can't load a assetKey: {0}", key);
    }
    // Counts a use of the bundle and of its dependencies. Assets found in the cache have returned
    // above and add none.
    AssetBundle* const bundle = LoadAssetBundle(bundleName);
    if (!bundle) return fail("Can't load a assetBundleName: {0}", bundleName);
    // The build info knows the asset by its full key, the bundle only by the last step:
    // "ui/icons/coin" is loaded as "coin".
    Object* const asset = bundle->load(LastStep(key));
    m_assets.Keep(key, asset);
    return asset ? asset : fail("Can't load a asset: {0}", key);
}

// Unlike LoadFromAssetBundle, this doesn't remember what is missing: each call looks again, and
// logs again if asked to.
Object* Storage::LoadFromResources(std::string_view path, std::string_view name, MissingAsset missing) {
    if (name.empty()) return nullptr;
    const std::string key = MakeKey(path, name);
    if (const auto known = m_resources.Find(key)) return known->GetAsset();
    Object* const asset = loadResource(key);
    if (asset) {
        m_resources.Keep(key, asset);
    } else if (missing == MissingAsset::Log) {
        QDebug::LogError("Can't load resource. {0}", key);
    }
    return asset;
}

// Asynchronous loads

// Ends an operation whose load was stopped, so that code that waits for it goes on.
struct EndOfLoad {
    Ptr<Operation> operation;
    ~EndOfLoad() {
        // Runs however the routine ends, also when it is destroyed in the middle of a wait. An
        // operation that is done keeps its own outcome.
        if (!operation->IsDone()) operation->error = "The load was stopped.";
    }
};

Ptr<AssetOperation> Storage::LoadAssetAsync(std::string_view path, std::string_view name,
                                            AssetOperation::Callback fnCompleted) {
    const std::string key = MakeKey(path, name);
    const Ptr<AssetOperation> operation = std::make_shared<AssetOperation>(
        AssetType::AssetBundle, m_buildInfo.GetAssetBundleName(key), name, std::move(fnCompleted));
    ++TotalCount;
    // FetchAsset has only a reference to the operation. The pointer held by Finish keeps the
    // operation alive until the fetch is over, even if the caller drops it.
    run(Finish(operation, FetchAsset(*operation, key)));
    return operation;
}

Ptr<AssetOperation> Storage::LoadAssetBundleManifest(std::string_view assetBundleName, std::string_view assetName) {
    const Ptr<AssetOperation> operation =
        std::make_shared<AssetOperation>(AssetType::AssetBundle, assetBundleName, assetName);
    // Runs without Finish, so this load has no callback and appears in neither TotalCount nor
    // CountCompleted.
    run(FetchManifest(operation));
    return operation;
}

Ptr<AssetOperation> Storage::LoadFromResourcesAsync(std::string_view fullPathName,
                                                    AssetOperation::Callback fnCompleted) {
    if (fullPathName.empty()) return nullptr;
    const std::string key = MakeKey("", fullPathName);
    // Splits "ui/icons/coin" into the folder "ui/icons/" and the name "coin". Without a slash the
    // folder is empty.
    const std::string_view name = LastStep(key), folder = std::string_view(key).substr(0, key.size() - name.size());
    const Ptr<AssetOperation> operation =
        std::make_shared<AssetOperation>(AssetType::Resources, folder, name, std::move(fnCompleted));
    ++TotalCount;
    run(Finish(operation, FetchResource(*operation, key)));
    return operation;
}

Ptr<LevelOperation> Storage::LoadLevelAsync(std::string_view assetBundleName, std::string_view levelName,
                                            SceneMode mode) {
    if (assetBundleName.empty() || levelName.empty()) return nullptr;
    const Ptr<LevelOperation> operation = std::make_shared<LevelOperation>(assetBundleName, levelName, mode);
    ++TotalCount;
    run(FetchLevel(operation));
    return operation;
}

Routine Storage::Finish(Ptr<AssetOperation> operation, Routine fetch) {
    // Must exist before the first wait, so that a stop during it still ends the operation. The
    // callback isn't called in that case.
    const EndOfLoad end{operation};
    co_await fetch;
    // Failed loads are left out, so CountCompleted can stay below TotalCount after everything has
    // ended.
    if (operation->assetData) ++CountCompleted;
    operation->fnCompleted(*operation);
}

Routine Storage::OpenBundle(std::string assetBundleName) {
    while (m_loadingBundles.contains(assetBundleName)) co_await nextFrame();
    // An entry that records a failure counts as known as well, so the file isn't tried again while
    // the entry exists.
    if (AssetBundleData* known = GetAssetBundleData(assetBundleName)) {
        ++known->refCount;
        co_return;
    }
    m_loadingBundles.insert(assetBundleName);
    const AssetRequest opening = openBundleAsync(BundlePath(assetBundleName), kHeaderSize);
    co_await opening.wait();
    // Nothing waits between here and AddBundle, so a routine that sees the mark gone also finds
    // the entry.
    m_loadingBundles.erase(assetBundleName);
    auto* const bundle = dynamic_cast<AssetBundle*>(opening.result());
    AddBundle(assetBundleName, bundle, bundle ? "" : "Can't load asset bundle : " + assetBundleName);
}

// Each asset is loaded only once: later requests wait for the first.
Routine Storage::Fetch(Cache& cache, AssetOperation& operation, std::string key, std::function<AssetRequest()> load) {
    while (cache.loading.contains(key)) co_await nextFrame();
    // If another request for this key was waited for, its asset is here now. If that one failed,
    // nothing was kept, and this request loads for itself.
    operation.assetData = cache.Find(key);
    if (operation.assetData) co_return;
    operation.request = load();
    cache.loading.insert(key);
    co_await operation.request->wait();
    cache.loading.erase(key);
    operation.assetData = cache.Find(key);  // a synchronous load may have fetched it meanwhile
    Object* const asset = operation.request->result();
    // An asset that was kept meanwhile wins, so that all users share one AssetData.
    if (!operation.assetData && asset) operation.assetData = cache.Keep(key, asset);
}

Routine Storage::FetchAsset(AssetOperation& operation, std::string key) {
    const std::string& bundleName = operation.assetBundleOrPathName;
    if (bundleName.empty()) {
        if (Object* made = TemplateWithoutFile(key)) {
            // Belongs to this operation alone and enters no cache.
            operation.assetData = std::make_shared<AssetData>(AssetType::Resources, key, made);
        } else {
            operation.error = Text("Can't find a asset bundle. assetBundleName: {0}, assetName: {1}", bundleName,
                                   operation.assetName);
        }
        co_return;
    }
    // Opens the dependencies in place, so this step can hold up the frame; only the bundle itself
    // is opened in the background. The result isn't checked: without a manifest an error is logged
    // and the load goes on.
    LoadAssetBundleDependencies(bundleName);
    co_await OpenBundle(bundleName);
    // A copy, since the entry can be removed from m_bundles during the wait below.
    const AssetBundleData bundle = m_bundles.at(bundleName);
    if (!bundle.error.empty()) {
        operation.error = bundle.error;
        co_return;
    }
    if (!bundle.assetBundle) {
        operation.error = "AssetBundleName: " + bundleName + ", assetKey: " + key + " is null.";
    } else {
        // The lambda can refer to local variables because this routine's frame stays alive until
        // Fetch has ended.
        co_await Fetch(m_assets, operation, key, [&] { return loadAsync(*bundle.assetBundle, LastStep(key)); });
        if (!operation.assetData) operation.error = Text("Can't load asset. {0}.{1}", bundleName, operation.assetName);
    }
    // Failures that returned earlier, for want of a bundle name or because the bundle has an
    // error, are reported only through the operation.
    if (!operation.error.empty()) QDebug::LogError(operation.error);
}

// Always loads the manifest anew, since the manifests of different bundles have the same name.
Routine Storage::FetchManifest(Ptr<AssetOperation> operation) {
    const EndOfLoad end{operation};
    const std::string &bundleName = operation->assetBundleOrPathName, &name = operation->assetName;
    co_await OpenBundle(bundleName);
    const AssetBundleData bundle = m_bundles.at(bundleName);
    if (bundle.assetBundle) {
        operation->request = loadAsync(*bundle.assetBundle, name);
        co_await operation->request->wait();
        if (auto* const manifest = dynamic_cast<BundleManifest*>(operation->request->result())) {
            // Replaced only on success, so after a failed load the previous manifest stays in use.
            m_manifest = manifest;
            operation->assetData = m_assets.Keep(name, manifest);
            co_return;
        }
    }
    operation->error = bundle.error.empty() ? Text("Asset is null. {0}.{1}", bundleName, name) : bundle.error;
}

Routine Storage::FetchResource(AssetOperation& operation, std::string key) {
    // Needs neither manifest nor build info. A failed load isn't kept, so the next request asks
    // for the resource again.
    co_await Fetch(m_resources, operation, key, [key] { return loadResourceAsync(key); });
    if (operation.assetData) co_return;
    operation.error = Text("Can't find '{0}' resource at {1}.", operation.assetName, operation.assetBundleOrPathName);
    QDebug::LogError(operation.error);
}

Routine Storage::FetchLevel(Ptr<LevelOperation> operation) {
    const EndOfLoad end{operation};
    LoadAssetBundleDependencies(operation->assetBundleName);
    co_await OpenBundle(operation->assetBundleName);
    // A reference is enough here, as the entry isn't used after the wait for the scene.
    const AssetBundleData& bundle = m_bundles.at(operation->assetBundleName);
    if (!bundle.error.empty()) {
        operation->error = bundle.error;
    } else if (!bundle.assetBundle) {
        // The scene is looked for only once its bundle is open. Errors of a level are left in the
        // operation and not logged here.
        operation->error = "assetBundle is empty.";
    } else if (!hasScene(operation->levelName)) {
        operation->error = Text("Can't find a asset bundle. assetBundleName: {0}, levelName: {1}",
                                operation->assetBundleName, operation->levelName);
    } else {
        operation->request = loadSceneAsync(operation->levelName, operation->sceneMode);
        co_await operation->request->wait();
        // Set before the routine ends, so that EndOfLoad doesn't take the finished load for a
        // stopped one.
        operation->isDone = true;
        ++CountCompleted;
    }
}

}  // namespace game
