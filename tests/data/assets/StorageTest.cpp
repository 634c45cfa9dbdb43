/*
 * Follows an asset through Storage: path and name make a key, the key leads to a bundle, and the
 * bundle is opened together with those it depends on. Loading happens at once or through an
 * operation that ends some frames later with an asset or an error. Storage is a single shared
 * object, so the tests either call Start or go through Initialize and InitBuildInfo themselves.
 * Many checks compare exact log lines, and Log() empties the log as it reads it.
 */
#include "engine/Named.h"
#include "platform/BundleFixture.h"

namespace game {
namespace {
using engine::SceneObject, engine::step;
using Lines = std::vector<std::string>;

struct GUI_BundlelessWindow : engine::Component {};
// Registers the window under its class name, which lets Storage build it although no bundle holds
// it.
const engine::Named<GUI_BundlelessWindow> s_window;

using StorageTest = BundleFixture;

TEST_F(StorageTest, NamesAssetsByTheirGroup) {
    struct Case {
        const char *path, *name, *key;
    };
    // Backslashes become slashes and one slash joins the parts. An empty path adds nothing, and a
    // name that starts with a slash is kept as it is, without the path.
    const Case cases[] = {
        {"territory", "farm", "territory/farm"}, {"ui/", "GUI_X", "ui/GUI_X"}, {"", "@Root", "@Root"},
        {"ui\\box", "a\\b", "ui/box/a/b"},       {"ui", "/font/x", "/font/x"},
    };
    for (const Case& c : cases) EXPECT_EQ(Storage::MakeKey(c.path, c.name), c.key);
}

TEST_F(StorageTest, LoadsAtOnceAndNamesWhatIsMissing) {
    Storage& storage = Storage::Instance();
    // Before Start no key is known, so even the farm is missing.
    EXPECT_FALSE(storage.LoadFromAssetBundle("territory", "farm"));
    EXPECT_EQ(Log().back(), "Can't load a assetKey: territory/farm");
    Start();
    auto* const farm = storage.LoadFromAssetBundle("territory", "farm");
    ASSERT_TRUE(farm);
    // A full key as the name finds the same asset.
    EXPECT_EQ(storage.LoadFromAssetBundle("", "territory/farm"), farm);
    EXPECT_EQ(Log(), Lines());

    EXPECT_FALSE(storage.LoadFromAssetBundle("territory", "lost"));
    EXPECT_FALSE(storage.LoadFromAssetBundle("territory", "lost"));
    EXPECT_FALSE(storage.LoadFromAssetBundle("territory", "mine"));
    EXPECT_FALSE(storage.LoadFromAssetBundle("territory", "mine", MissingAsset::Expected));
    // Four loads give two lines, since a repeated failure is not logged again. The wording tells
    // how far the search came: "lost" has a key but is not in its bundle, while "mine" has no key
    // at all.
    EXPECT_EQ(Log(), (Lines{"Can't load a asset: territory/lost", "Can't load a assetKey: territory/mine"}));
    // Here the key is known, but its bundle cannot be opened.
    EXPECT_FALSE(storage.LoadFromAssetBundle("fx", "smoke"));
    EXPECT_EQ(Log().back(), "Can't load a assetBundleName: cut");
}

TEST_F(StorageTest, MakesWindowsAndEffectsThatNoBundleLists) {
    Start();
    auto* const window = ResourcesEx::Load<SceneObject>("ui", "GUI_BundlelessWindow");
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->get<GUI_BundlelessWindow>());
    // The operation is finished at once, without a frame between, and gives the object made
    // before.
    EXPECT_EQ(ResourcesEx::LoadAsync("ui", "GUI_BundlelessWindow")->GetAsset<SceneObject>(), window);
    EXPECT_TRUE(ResourcesEx::Load<SceneObject>("effect_ui", "fx_ui_glow"));
    EXPECT_EQ(Log(), Lines());
    // No class is registered under this name, so nothing can be built and the key is reported as
    // missing.
    EXPECT_FALSE(ResourcesEx::Load<SceneObject>("ui", "GUI_NotBuiltWindow"));
    EXPECT_EQ(Log(), Lines{"Can't load a assetKey: ui/GUI_NotBuiltWindow"});
}

TEST_F(StorageTest, CountsWhoUsesABundle) {
    Storage& storage = Storage::Instance();
    ASSERT_TRUE(storage.Initialize(folder));
    storage.run(storage.InitBuildInfo(folder));
    ASSERT_TRUE(storage.LoadFromAssetBundle("territory", "farm"));
    ASSERT_TRUE(storage.LoadFromAssetBundle("territory", "bank"));
    // Farm and bank are both in "town", and each load counts once for the bundle and once for
    // "shared", on which it depends.
    EXPECT_EQ(storage.GetAssetBundleData("town")->refCount, 2);
    EXPECT_EQ(storage.GetAssetBundleData("shared")->refCount, 2);
    // Gives back one of the two uses, so the bundle stays open.
    storage.UnLoadAssetBundle("town");
    ASSERT_TRUE(storage.GetAssetBundleData("town"));
    storage.UnLoadAssetBundle("town", true);
    EXPECT_FALSE(storage.GetAssetBundleData("town"));
    EXPECT_FALSE(storage.LoadFromAssetBundle("territory", "farm"));  // unloaded together with its bundle
    storage.Reset();
    EXPECT_TRUE(storage.LoadFromAssetBundle("territory", "farm"));
}

TEST_F(StorageTest, LoadsOverSeveralFramesAndTellsHowItEnded) {
    Start();
    Storage& storage = Storage::Instance();
    std::vector<std::string> ended;
    const auto load = [&](std::string_view path, std::string_view name) {
        // Notes the name on success and the error on failure, in the order in which the operations
        // end.
        return storage.LoadAssetAsync(path, name, [&](AssetOperation& operation) {
            ended.push_back(operation.GetAsset<SceneObject>() ? operation.assetName : operation.error);
        });
    };
    const auto first = load("territory", "farm"), second = load("", "territory/farm");
    EXPECT_FALSE(first->IsDone());
    // Both keys mean the same asset, so the second request joins the loading of the first, but
    // each still gets its own callback.
    EXPECT_EQ(storage.CountCurrentLoading(), 1);
    step(), step();
    EXPECT_FLOAT_EQ(second->progress(), 1);
    EXPECT_EQ(first->assetData, second->assetData);
    EXPECT_EQ(ended, (Lines{"farm", "territory/farm"}));
    EXPECT_TRUE(storage.isDone());

    ended.clear();
    load("territory", "lost"), load("fx", "smoke"), load("fx", "fire");
    step();
    // "lost" was asked for first but ends last: the other two fail before any bundle is searched,
    // and "fire" has no bundle, hence the empty name.
    EXPECT_EQ(ended,
              (Lines{"AssetBundleName: cut, assetKey: fx/smoke is null.",
                     "Can't find a asset bundle. assetBundleName: , assetName: fire", "Can't load asset. town.lost"}));
    // All five requests count, 2 + 3, but the three failed ones are not completed.
    EXPECT_EQ(storage.TotalCount, 5);
    EXPECT_EQ(storage.CountCompleted, 2);

    const auto stopped = load("territory", "bank");
    // Cuts the loading off before a frame has passed.
    storage.Reset({.loading = true});
    EXPECT_TRUE(stopped->IsDone());  // otherwise its callers would wait for ever
    EXPECT_EQ(storage.CountCurrentLoading(), 0);
}

TEST_F(StorageTest, OpensBundlesOnTheWay) {
    Storage& storage = Storage::Instance();
    storage.Initialize(folder);
    storage.run(storage.InitBuildInfo(folder));
    // No bundle has been opened yet; each request has to open its own, and farm and bank need the
    // same one.
    const auto farm = storage.LoadAssetAsync("territory", "farm"), bank = storage.LoadAssetAsync("territory", "bank");
    const auto smoke = storage.LoadAssetAsync("fx", "smoke");
    const auto town = storage.LoadLevelAsync("scene", "scene_town", engine::SceneMode::Replace);
    const auto sea = storage.LoadLevelAsync("scene", "scene_sea", engine::SceneMode::Replace);
    engine::pass(1);
    EXPECT_TRUE(farm->GetAsset<SceneObject>() && bank->GetAsset<SceneObject>());
    EXPECT_EQ(smoke->error, "Can't load asset bundle : cut");
    EXPECT_TRUE(town->isDone);
    // The failed "scene_sea" leaves the town in place, although it was asked for later.
    EXPECT_EQ(engine::activeScene(), "scene_town");
    EXPECT_FALSE(sea->error.empty());
    // An empty scene name gives null, not an operation with an error.
    EXPECT_FALSE(storage.LoadLevelAsync("scene", "", engine::SceneMode::Beside));
}

TEST_F(StorageTest, AnotherManifestTakesThePlaceOfTheFirst) {
    // Lists no dependencies at all, which tells it apart from the first manifest.
    WriteBundle("newer", R"({"assets": {"AssetBundleManifest": {"kind": "Manifest", "dependencies": {}}}})");
    Start();
    Storage& storage = Storage::Instance();
    const auto load = [&](const char* bundle) {
        const auto loading = storage.LoadAssetBundleManifest(bundle, "AssetBundleManifest");
        engine::pass(1);
        return loading;
    };
    // These are loaded from left to right, so "newer" replaces the first manifest, and the failed
    // third one changes nothing.
    const auto old = load("AssetBundleManifest"), newer = load("newer"), none = load("town");
    ASSERT_TRUE(old->assetData && newer->assetData);
    EXPECT_NE(old->GetAsset<engine::Object>(), newer->GetAsset<engine::Object>());
    EXPECT_EQ(none->error, "Asset is null. town.AssetBundleManifest");
    EXPECT_TRUE(storage.isDone());
    ASSERT_TRUE(storage.LoadAssetBundle("scene"));
    EXPECT_EQ(storage.GetAssetBundleData("shared")->refCount, 1);  // in the newer manifest, no bundle depends on it
}

TEST_F(StorageTest, ForgetsWhatNobodyReads) {
    Start();
    Storage& storage = Storage::Instance();
    storage.LoadFromAssetBundle("territory", "farm");
    storage.LoadFromAssetBundle("territory", "bank");
    engine::pass(21, 1);
    storage.LoadFromAssetBundle("territory", "bank");
    engine::pass(10, 1);
    // Farm has gone unread for 21 + 10 = 31 and bank for 10, so a limit of 30 drops the farm
    // alone.
    storage.OptimizeMemory(30);
    EXPECT_FALSE(storage.GetAssetData("territory", "farm"));
    EXPECT_TRUE(storage.GetAssetData("territory", "bank"));
}

TEST_F(StorageTest, StartsWithoutBundlesButSaysSo) {
    std::filesystem::remove(folder + "/Android/AssetBundleManifest");
    // A lone brace is broken JSON, so the build info cannot be read either.
    Write("buildInfo", "{");
    Storage& storage = Storage::Instance();
    // Empties the log, because the lines are counted exactly below.
    Log();
    EXPECT_FALSE(storage.Initialize(folder));
    storage.run(Open());
    engine::pass(1);
    const Lines lines = Log();
    // Initialize fails first, so the missing manifest is named before anything that Open reports.
    EXPECT_EQ(lines.front(), "Can't load a assetbundle. " + folder + "/Android/AssetBundleManifest");
    EXPECT_EQ(lines.size(), 3u);
}

}  // namespace
}  // namespace game
