/*
 * Checks the life of pooled objects: made by a creator, handed out by Pop, taken back through
 * ResourcesEx::Destroy and removed when the pool is no longer used. The tests go through the one
 * GameObjectContainer, so TearDown has to reset the engine to keep them apart. The fixture
 * registers each pool under the same path and name, and only the group and the limits differ. Some
 * tests let a step pass before they look, since part of the work is not finished within the call.
 */
#include <gtest/gtest.h>

#include "core/scene/AutoDestroy.h"
#include "core/scene/GameObjectContainer.h"
#include "data/assets/ResourcesEx.h"
#include "engine/Animator.h"
#include "engine/Test.h"

namespace {
using namespace game;
using engine::SceneObject, engine::step;

struct Pools : testing::Test {
    int made = 0;

    void TearDown() override { engine::reset(); }
    Ptr<GameObjectPool> Registered(PoolSetting setting) {
        setting.AssetBundleOrPath = "fx";
        setting.AssetName = "smoke";
        // Counts what is made, unless the test brings a creator of its own.
        if (!setting.creator) setting.creator = [this] { return ++made, new SceneObject("smoke"); };
        // Copied first, because the setting is moved into Regist before the group is needed for
        // the lookup.
        const std::string group = setting.Group;
        EXPECT_TRUE(GameObjectContainer::Instance().Regist(std::move(setting)));
        return GameObjectContainer::Instance().GetGameObjectPool(group, "fx", "smoke");
    }
    static SceneObject* Pop(std::string_view group = "") {
        return GameObjectContainer::Instance().Pop(group, "fx", "smoke");
    }
};

TEST_F(Pools, HandOutIdleObjectsBeforeTheyMakeMore) {
    // Two objects lie ready. The third Pop finds none and makes three more at once, so 5 exist.
    const auto pool = Registered({.InitialCount = 2, .IncrementCount = 3});
    // An empty group and "DEFAULT" are the same.
    EXPECT_TRUE(GameObjectContainer::Instance().Contains("DEFAULT", "fx", "smoke"));
    SceneObject* const first = Pop();
    EXPECT_TRUE(first->active());
    EXPECT_FALSE(first->parent());
    Pop(), Pop();
    EXPECT_EQ(made, 5);
    ResourcesEx::Destroy(first);
    EXPECT_FALSE(first->active());
    EXPECT_FALSE(GameObjectContainer::Instance().Push(first)) << "it lies there already";
    // Giving it back twice must not put it into the pool twice, or two users would get the same
    // object.
    ResourcesEx::Destroy(first);
    step();
    EXPECT_EQ(Pop(), first);
    EXPECT_EQ(pool->CountCreated(), 5);
}

TEST_F(Pools, CountOnlyWhatLives) {
    const auto pool = Registered({.InitialCount = 0, .CountLimited = 2});
    SceneObject* const one = Pop();
    SceneObject* const other = Pop();
    EXPECT_FALSE(Pop());
    EXPECT_EQ(pool->GetUsableCount(), 0);
    ResourcesEx::Destroy(one);
    engine::destroyNow(*one);  // destroyed by mistake while it lies in the pool
    engine::destroyNow(*other);
    step();
    // One object died in the pool and the other while in use. Both places must be free again, or
    // the limit of 2 would block the pool for good.
    EXPECT_EQ(pool->GetUsableCount(), 2);
    EXPECT_TRUE(Pop());
}

TEST_F(Pools, DestroyWhatTheyCantTakeBack) {
    Registered({.CountLimited = 1});
    // The Ref turns false once its object is destroyed, so it can still be asked after that.
    const engine::Ref<SceneObject> old = Pop();
    GameObjectContainer::Instance().Reset();
    Registered({.CountLimited = 1});  // already full with an object of its own
    // Its own pool is gone and the new one under the same name has no room, so the object is
    // destroyed instead of kept.
    ResourcesEx::Destroy(old);
    const engine::Ref<SceneObject> poolless = new SceneObject("poolless");
    ResourcesEx::Destroy(poolless);
    step();
    EXPECT_FALSE(old);
    EXPECT_FALSE(poolless);
}

TEST_F(Pools, EndWhenNobodyUsesThem) {
    Registered({.InitialCount = 3, .LifeTime = 10});
    const auto exists = [] { return GameObjectContainer::Instance().Contains("", "fx", "smoke"); };
    engine::pass(9, 0.1);
    // The use starts the lifetime again: 18 seconds have passed in the end, but only 9 since this
    // Pop.
    Pop();
    engine::pass(9, 0.1);
    EXPECT_TRUE(exists());
    GameObjectContainer::Instance().IgnoreOptimize = true;
    engine::pass(9, 0.1);
    EXPECT_TRUE(exists());
    GameObjectContainer::Instance().IgnoreOptimize = false;
    // The time went on counting while IgnoreOptimize held the pool, so one more second is enough
    // to end it.
    engine::pass(1, 0.1);
    EXPECT_FALSE(exists());
}

TEST_F(Pools, KeepTheAnimatorsOfEffectsRunning) {
    // The animator sits on "body" with "light" below it. Giving the effect back must leave the
    // object with the animator active and switch off what hangs below it.
    Registered({.Group = "UIEFFECT", .creator = [] {
                    auto* effect = new SceneObject("effect");
                    (new SceneObject("body", effect))->add<engine::Animator>();
                    new SceneObject("light", effect->child("body"));
                    return effect;
                }});
    SceneObject* const effect = Pop("UIEFFECT");
    SceneObject* const light = effect->find("light");
    EXPECT_TRUE(light->active());
    ResourcesEx::Destroy(effect);
    EXPECT_TRUE(light->parent()->get<engine::Animator>()->active());
    EXPECT_FALSE(light->active());
}

TEST_F(Pools, TakeBackWhatDestroysItself) {
    Registered({});
    SceneObject* const smoke = Pop();
    smoke->add<AutoDestroy>().BeginTimer(2);
    engine::pass(1.9);
    EXPECT_TRUE(smoke->active());
    engine::pass(0.2);
    EXPECT_FALSE(smoke->active());
    EXPECT_EQ(Pop(), smoke);
    // The timer belongs to the earlier use. If it were still running, it would take the object
    // away from its new user.
    engine::pass(5);
    EXPECT_TRUE(smoke->active());
}

}  // namespace
