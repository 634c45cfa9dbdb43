/*
 * Checks two kinds of object pools. Pool is set up with functions that make and destroy its
 * objects, and tells listeners of pushes and pops; ObjectPoolManager finds the pool by type and
 * notifies the objects themselves. Pool gives back the object pushed last, ObjectPoolManager the
 * one released first.
 */
#include <gtest/gtest.h>

#include "core/containers/ObjectPool.h"
#include "core/containers/Pool.h"

namespace {
using namespace game;

TEST(Pool, KeepsPlainObjects) {
    int destroyed = 0;
    std::string heard;
    Pool<int> pool;
    pool.OnPush.add([&](int& object) { heard += "+" + std::to_string(object); });
    pool.OnPop.add([&](int& object) { heard += "-" + std::to_string(object); });
    const auto create = [&] {
        return pool.Create(
            0, 1, 2, [made = 0]() mutable { return std::make_shared<int>(++made); }, [&](int&) { ++destroyed; });
    };
    EXPECT_TRUE(create());
    const Ptr<int> one = pool.Pop(), two = pool.Pop();
    // Both objects are out and the limit is reached, so nothing more is made.
    EXPECT_FALSE(pool.Pop());
    EXPECT_TRUE(pool.Push(one));
    EXPECT_FALSE(pool.Push(one));
    EXPECT_TRUE(pool.Push(two));
    EXPECT_EQ(pool.Pop(), two);
    // An object made on demand is pushed before it is popped, hence +2-2; the refused second push
    // of one is not heard.
    EXPECT_EQ(heard, "+1-1+2-2+1+2-2");
    EXPECT_TRUE(create());
    // Only one lay in the pool; two was out and is left alone.
    EXPECT_EQ(destroyed, 1);
    EXPECT_TRUE(pool.Pop()) << "those made before no longer count";
}

TEST(Pool, ForgetsItsObjectsWithoutADestroyer) {
    Pool<int> pool;
    pool.Push(std::make_shared<int>(1));
    // No Create came before, so there is no destroyer to call and the object is just dropped.
    pool.Reset();
    EXPECT_EQ(pool.Capacity(), 0);
}

TEST(Pool, IsFoundByName) {
    PoolContainer<int> pools;
    const auto create = [] { return std::make_shared<int>(5); };
    EXPECT_TRUE(pools.Regist("fives", 1, 1, 0, create));
    EXPECT_FALSE(pools.Regist("fives", 1, 1, 0, create));
    EXPECT_FALSE(pools.Regist("none", 1, 1, 0, [] { return nullptr; }));
    // A pool whose creator gives null is not kept under its name.
    EXPECT_FALSE(pools.ContainsKey("none"));
    EXPECT_EQ(*pools.Pop("fives"), 5);
    EXPECT_FALSE(pools.Pop("sixes"));
}

struct Spark : IPoolable {
    static constexpr PoolAttribute Pooled{2, 1};
    std::string heard;
    void OnAcquire() override { heard += '+'; }
    void OnRelease() override { heard += '-'; }
};

TEST(ObjectPool, HandsOutWhatHasLainLongest) {
    // The pools are static and shared between tests, so leftovers are cleared first.
    ObjectPoolManager::Clear();
    ObjectPoolManager::Release<Spark>(std::make_shared<Spark>());  // has no effect, as there is no pool yet
    const auto first = ObjectPoolManager::Acquire<Spark>(), second = ObjectPoolManager::Acquire<Spark>();
    ObjectPoolManager::Release(second);
    ObjectPoolManager::Release(first);
    EXPECT_EQ(ObjectPoolManager::Acquire<Spark>(), second);
    EXPECT_EQ(second->heard, "+-+");
    const std::string state = ObjectPoolManager::ToString();
    EXPECT_TRUE(state.find("Available: 1, ") != state.npos && state.find("InitPoolSizeValue(2, 1)") != state.npos);
}

}  // namespace
