#include <gtest/gtest.h>

#include <thread>

#include "core/TMonoSingleton.h"
#include "core/TSingleton.h"
#include "engine/Application.h"
#include "engine/Test.h"

namespace {
using namespace game;

struct Table : TSingleton<Table> {
    static inline int made = 0, freed = 0;
    static inline std::string log;
    std::vector<int> rows{1, 2, 3};

private:
    friend TSingleton;
    Table() { ++made; }
    ~Table() override { ++freed; }
    void OnCreateSingleton() override { log += "created "; }
    void OnDestroySingleton() override {
        log += &Instance() == this ? "destroyed " : "destroyed too early ";
        throw std::runtime_error("farewell");
    }
};

TEST(Singleton, KeepsDestroyedOnesUntilTheyAreFreed) {
    Table::DestroyInstance();
    EXPECT_EQ(Table::log, "");
    const std::vector<int>& rows = Table::Instance().rows;
    EXPECT_THROW(Table::DestroyInstance(), std::runtime_error);
    EXPECT_FALSE(Table::ValidInstance());
    EXPECT_NE(&Table::Instance().rows, &rows);
    EXPECT_EQ(rows.size(), 3u);
    EXPECT_EQ(Table::log, "created destroyed created ");
    EXPECT_EQ(Table::freed, 0);
    FreeDestroyedSingletons();
    EXPECT_EQ(Table::freed, 1);
}

struct Shared : TSingleton<Shared> {
    static inline std::atomic<int> made = 0;

private:
    friend TSingleton;
    Shared() {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        ++made;
    }
};

TEST(Singleton, IsMadeOnceForAllThreads) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i) threads.emplace_back([] { Shared::Instance(); });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(Shared::made, 1);
}

struct Broken : TSingleton<Broken> {
    static inline int tries = 0;

private:
    friend TSingleton;
    Broken() {
        ++tries;
        Instance();
    }
};

TEST(Singleton, FailsForGoodWhenItNeedsItself) {
    for (int i = 0; i < 2; ++i) {
        try {
            Broken::Instance();
            ADD_FAILURE();
        } catch (const std::runtime_error& failure) {
            EXPECT_TRUE(std::string_view(failure.what()).ends_with("Broken] catched some internal exceptions."));
            EXPECT_THROW(std::rethrow_if_nested(failure), std::logic_error);
        }
    }
    EXPECT_EQ(Broken::tries, 1);
    EXPECT_FALSE(Broken::ValidInstance());
}

template <int Which>  // each test has a class of its own, since a class remembers that the game quits
struct Manager : TMonoSingleton<Manager<Which>> {
    static inline int setUps = 0, tearDowns = 0;
    void awake() override { setUps += this->PreAwake(); }
    void onDestroy() override {
        if (!this->PreOnDestroy()) return;
        ++tearDowns;
        this->PostOnDestroy();
    }
};

struct MonoSingletons : testing::Test {
    void SetUp() override { engine::reset(); }
    void TearDown() override { engine::reset(); }
};

TEST_F(MonoSingletons, AdoptOneOfTheSceneAndSwitchOffOthers) {
    using Scene = Manager<0>;
    auto& first = (new engine::SceneObject("first"))->add<Scene>();
    auto& second = (new engine::SceneObject("second"))->add<Scene>();
    EXPECT_EQ(&Scene::Instance(), &first);
    EXPECT_EQ(first.object().path(), "@MonoSingletons/first");
    EXPECT_FALSE(second.enabled());
    EXPECT_EQ(Scene::setUps, 1);
}

TEST_F(MonoSingletons, AreMadeAnewUntilTheGameQuits) {
    using Made = Manager<1>;
    const engine::SceneObject& holder = Made::Instance().object();
    EXPECT_TRUE(holder.path().starts_with("@MonoSingletons/")) << holder.path();
    engine::destroyNow(Made::Instance().object());
    EXPECT_FALSE(Made::ValidInstance());
    Made::CreateInstance();
    EXPECT_EQ(Made::setUps, 2);
    EXPECT_EQ(Made::tearDowns, 0);

    engine::quitApplication();
    engine::application().quitting = false;  // for the tests to come
    EXPECT_TRUE(Made::IsReservedQuit());
    engine::destroyNow(Made::Instance().object());
    EXPECT_EQ(Made::tearDowns, 1);
    EXPECT_THROW(Made::Instance(), std::logic_error);
}

}  // namespace
