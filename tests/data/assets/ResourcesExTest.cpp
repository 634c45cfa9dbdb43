/*
 * Creates scene objects through ResourcesEx and checks where they come from and where they go.
 * Objects are taken from pools, which are known by group, path and name and are filled from asset
 * bundles or from built-in resources. Creation can also be spread over frames, and a preload
 * helper can make the pools in advance. Free memory decides how long pools live. Log() empties the
 * log as it reads it, and step and pass let frames go by.
 */
#include <limits>

#include "app/StageTerritory.h"
#include "core/scene/GameObjectContainer.h"
#include "data/assets/PreloadHelper.h"
#include "engine/Device.h"
#include "engine/Widgets.h"
#include "platform/BundleFixture.h"

namespace game {
namespace {
using engine::Ref, engine::SceneObject, engine::step;

struct ResourcesExTest : BundleFixture {
    const std::string oldAssets = engine::assetsFolder();
    ResourcesExTest() {
        engine::setAssetsFolder(folder);
        // The built-in twin of the farm in the bundles, needed when UseAssetBundle is off.
        EXPECT_TRUE(WriteFile(folder + "/resources/territory/farm.json", "{}"));
        Start();
    }
    ~ResourcesExTest() override { engine::setAssetsFolder(oldAssets); }
};

TEST_F(ResourcesExTest, TakesObjectsFromPoolsInBothModes) {
    for (const bool bundles : {true, false}) {
        SCOPED_TRACE(bundles ? "bundles" : "built-in resources");
        ResourcesEx::UseAssetBundle = bundles;
        SceneObject& parent = *new SceneObject("parent");
        parent.localPosition = {1, 2, 3};
        SceneObject* const first = ResourcesEx::Create("territory", "farm", parent);
        SceneObject* const second = ResourcesEx::Create("territory", "farm", {4, 5, 6}, {1, 0, 0, 0});
        ASSERT_TRUE(first && second);
        EXPECT_EQ(first->name, "farm");
        // The object keeps its place in the world, the origin, when it is put under a parent at
        // (1, 2, 3), so its local position is the opposite.
        EXPECT_EQ(first->localPosition, engine::Vec3(-1, -2, -3));
        EXPECT_EQ(second->position(), engine::Vec3(4, 5, 6));
        EXPECT_EQ(Log(), std::vector<std::string>());
        ResourcesEx::Destroy(first);
        ResourcesEx::DestroyImmediate(second);
        step();
        // The same object comes back: destroying it had merely returned it to its pool.
        EXPECT_EQ(ResourcesEx::Create("territory", "farm"), second);

        // The group IGNORE has no pool, so Destroy really ends the object and the Ref turns null
        // after the next frame.
        const Ref<SceneObject> alone = ResourcesEx::Create("territory", "farm", "IGNORE");
        ASSERT_TRUE(alone);
        ResourcesEx::Destroy(alone);
        step();
        EXPECT_FALSE(alone);
        // Any object of a pool names the pool to remove. DEFAULT is the group when none is given.
        ResourcesEx::RemovePool(*second);
        EXPECT_FALSE(ResourcesEx::IsInPool("DEFAULT", "territory", "farm"));
        // The next round must build its pools anew, from the other source.
        ResourcesEx::Reset();
    }
}

TEST_F(ResourcesExTest, SaysWhichTemplateIsMissing) {
    // Asking is silent; creating logs the failure and leaves no empty pool behind.
    EXPECT_FALSE(ResourcesEx::IsExisting("territory", "mine"));
    EXPECT_EQ(Log(), std::vector<std::string>());
    EXPECT_FALSE(ResourcesEx::Create("territory", "mine"));
    EXPECT_EQ(Log().back(), "[Pool] Can't Regist Pool. group:DEFAULT, territory.mine");
    EXPECT_FALSE(ResourcesEx::IsInPool("DEFAULT", "territory", "mine"));
}

TEST_F(ResourcesExTest, CreatesOverSeveralFrames) {
    std::vector<SceneObject*> made;
    for (const char* name : {"farm", "mine"}) {
        Storage::Instance().run(
            ResourcesEx::CreateAsync("territory", name, "FIELD", [&](SceneObject* object) { made.push_back(object); }));
    }
    step(), step();
    ASSERT_EQ(made.size(), 2u);
    // The two may end in either order; sorting puts the null of the missing "mine" first. Its
    // callback is called as well, so nobody waits in vain.
    std::ranges::sort(made);
    EXPECT_FALSE(made[0]);
    EXPECT_TRUE(made[1]->active());
}

TEST_F(ResourcesExTest, MakesPoolsBeforeAStageNeedsThem) {
    int listed = 0;
    PreloadHelper helper([&](std::vector<PreloadData>& list) {
        ++listed;
        list.push_back({GamePath::eAssetType::TERRITORY, "territory_farm", 3, 1});
        list.push_back({GamePath::eAssetType::TERRITORY, "fx_of_no_group", 1});  // skipped without a log line
    });
    const auto load = [&] {
        Storage::Instance().run(helper.Load());
        engine::pass(0.1);
    };
    load();
    EXPECT_TRUE(helper.IsPreloaded);
    EXPECT_EQ(Log(), std::vector<std::string>());
    const auto pool = GameObjectContainer::Instance().GetGameObjectPool("FIELD", "territory", "territory_farm");
    ASSERT_TRUE(pool);
    EXPECT_EQ(pool->Capacity(), 3);
    // The capacity of 3 does not limit how many objects may be taken.
    EXPECT_EQ(pool->GetUsableCount(), std::numeric_limits<int>::max());

    ResourcesEx::Reset();
    load();
    // IsPreloaded is still true, so Load did nothing, although Reset had removed the pools.
    EXPECT_FALSE(ResourcesEx::IsInPool("FIELD", "territory", "territory_farm"));
    helper.IsPreloaded = false;
    load();
    EXPECT_TRUE(ResourcesEx::IsInPool("FIELD", "territory", "territory_farm"));
    // The list was asked for once and used again for the later load.
    EXPECT_EQ(listed, 1);

    // The base stays loaded after the player has left it, if the phone has enough memory.
    const int memory = std::exchange(engine::device().freeMemoryMB, 4000);
    auto& base = (new SceneObject("base"))->add<StageTerritory>();
    base.OnResetAfterExit();
    EXPECT_TRUE(ResourcesEx::IsInPool("FIELD", "territory", "territory_farm"));
    // With next to no free memory, the same call now drops the pools.
    engine::device().freeMemoryMB = 1;
    base.OnResetAfterExit();
    EXPECT_FALSE(ResourcesEx::IsInPool("FIELD", "territory", "territory_farm"));
    // The device is shared by the whole program, so the next test needs the old value.
    engine::device().freeMemoryMB = memory;
}

TEST_F(ResourcesExTest, KeepsForEverWhatThePhoneHasRoomFor) {
    constexpr float kForEver = std::numeric_limits<float>::max();
    struct Case {
        ResourcesEx::MemoryCheck when;
        int freeMB;
        float lifeTime;
    };
    // The limits are exclusive: more than 250 MB before loading, more than 150 MB after cleaning
    // up. Exactly at the limit, pools get the limited life of 600.
    const Case cases[] = {
        {ResourcesEx::MemoryCheck::BeforeLoading, 250, 600},
        {ResourcesEx::MemoryCheck::BeforeLoading, 251, kForEver},
        {ResourcesEx::MemoryCheck::AfterCleaningUp, 151, kForEver},
        {ResourcesEx::MemoryCheck::AfterCleaningUp, 150, 600},
    };
    for (const Case& c : cases) {
        engine::device().freeMemoryMB = c.freeMB;
        ResourcesEx::RefreshLifeTimeOfPool(c.when);
        EXPECT_EQ(ResourcesEx::LifeTimeOfPool, c.lifeTime) << c.freeMB;
    }
}

TEST_F(ResourcesExTest, GivesFontsAndAtlases) {
    EXPECT_TRUE(ResourcesEx::GetFont("font_standard"));
    // An unknown name gives null; no other font takes its place.
    EXPECT_FALSE(ResourcesEx::GetFont("font_other"));
    engine::Atlas* const icons = ResourcesEx::GetAtlas("icons");
    ASSERT_TRUE(icons);
    EXPECT_EQ(icons->sprites["food"], (engine::Rect{32, 0, 32, 16}));
}

}  // namespace
}  // namespace game
