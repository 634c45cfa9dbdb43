/*
 * Checks how single instances come to life, end and are replaced: plain ones, components of the
 * scene, and objects that are loaded later. Small classes derive from the three bases and record
 * in static members, which outlast the instances, what happens to them. The plain singletons can
 * outlive a test, so the one about destruction first frees old instances and resets its counters;
 * the scene ones are cleared by an engine reset.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/TMonoSingleton.h"
#include "core/TScriptableObjectSingleton.h"
#include "core/TSingleton.h"
#include "engine/Application.h"
#include "engine/Test.h"

namespace {
using namespace game;

struct Table : TSingleton<Table> {
    static inline int freed = 0;
    static inline std::string log;
    std::vector<int> rows{1, 2, 3};

private:
    // Lets the base make and delete the object although its constructor and destructor are
    // private.
    friend TSingleton;
    Table() = default;
    ~Table() override { ++freed; }
    void OnCreateSingleton() override { log += "created "; }
    void OnDestroySingleton() override {
        // Instance must still give this object while its hook runs. The throw that follows lets
        // the test show that destruction is completed even when the hook fails.
        log += &Instance() == this ? "destroyed " : "destroyed too early ";
        throw std::runtime_error("farewell");
    }
};

TEST(Singleton, KeepsDestroyedOnesUntilTheyAreFreed) {
    FreeDestroyedSingletons();
    Table::log.clear();
    Table::freed = 0;
    Table::DestroyInstance();
    EXPECT_EQ(Table::log, "");
    const std::vector<int>& rows = Table::Instance().rows;
    EXPECT_EQ(&Table::Instance().rows, &rows);
    EXPECT_THROW(Table::DestroyInstance(), std::runtime_error);
    EXPECT_FALSE(Table::ValidInstance());
    // The destroyed object still holds its memory, so the new one can't get the same address, and
    // the old rows may be read until FreeDestroyedSingletons is called below.
    EXPECT_NE(&Table::Instance().rows, &rows);
    EXPECT_EQ(rows.size(), 3u);
    EXPECT_EQ(Table::log, "created destroyed created ");
    EXPECT_EQ(Table::freed, 0);
    FreeDestroyedSingletons();
    EXPECT_EQ(Table::freed, 1);
    EXPECT_THROW(Table::DestroyInstance(), std::runtime_error);
}

struct Shared : TSingleton<Shared> {
    static inline std::atomic<int> made = 0;

private:
    friend TSingleton;
    Shared() {
        // Keeps construction going long enough for other threads to arrive while the instance is
        // half made.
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
            // The outer error wraps the logic_error raised by the nested Instance call. The second
            // attempt fails in the same way without constructing again, so tries stays 1.
            EXPECT_THROW(std::rethrow_if_nested(failure), std::logic_error);
        }
    }
    EXPECT_EQ(Broken::tries, 1);
    EXPECT_FALSE(Broken::ValidInstance());
}

struct Manager : TMonoSingleton<Manager> {
    static inline int setUps, tearDowns;
    // PreAwake is true for the component that becomes the instance, so adding its result counts
    // set-ups and leaves out a surplus component.
    void awake() override { setUps += PreAwake(); }
    void onDestroy() override {
        if (!PreOnDestroy()) return;
        ++tearDowns;
        PostOnDestroy();
    }
};

struct MonoSingletons : testing::Test {
    void SetUp() override { Manager::setUps = Manager::tearDowns = 0; }
    void TearDown() override { engine::reset(); }
};

TEST_F(MonoSingletons, AdoptOneOfTheSceneAndSwitchOffOthers) {
    auto& first = (new engine::SceneObject("first"))->add<Manager>();
    auto& second = (new engine::SceneObject("second"))->add<Manager>();
    EXPECT_EQ(&Manager::Instance(), &first);
    EXPECT_EQ(first.object().path(), "@MonoSingletons/first");
    EXPECT_FALSE(second.enabled());
    EXPECT_EQ(Manager::setUps, 1);
    engine::destroyNow(first.object());
    EXPECT_FALSE(Manager::IsAwaked());
    // With the first gone, the switched-off second is adopted and enabled, and that counts as
    // another set-up.
    EXPECT_EQ(&Manager::Instance(), &second);
    EXPECT_TRUE(second.enabled());
    EXPECT_EQ(Manager::setUps, 2);
}

struct Stagehand : TMonoSingleton<Stagehand>, FromSceneOnly {};

TEST_F(MonoSingletons, MayWaitForTheirScene) {
    Stagehand::CreateInstance();
    EXPECT_FALSE(Stagehand::ValidInstance());
    auto& hand = (new engine::SceneObject("hand"))->add<Stagehand>();
    EXPECT_EQ(&Stagehand::Instance(), &hand);
}

TEST_F(MonoSingletons, AreMadeAnewUntilTheGameQuits) {
    const engine::SceneObject& holder = Manager::Instance().object();
    EXPECT_TRUE(holder.path().starts_with("@MonoSingletons/")) << holder.path();
    engine::destroyNow(Manager::Instance().object());
    EXPECT_FALSE(Manager::ValidInstance());
    Manager::CreateInstance();
    EXPECT_EQ(Manager::setUps, 2);
    // PreOnDestroy refused, since the game isn't quitting; the same destruction after
    // quitApplication counts as a tear-down.
    EXPECT_EQ(Manager::tearDowns, 0);

    engine::quitApplication();
    EXPECT_TRUE(Manager::IsReservedQuit());
    engine::destroyNow(Manager::Instance().object());
    EXPECT_EQ(Manager::tearDowns, 1);
    EXPECT_THROW(Manager::Instance(), std::logic_error);
}

struct Palette : TScriptableObjectSingleton<Palette> {
    // Keeps the callback so that the test decides when loading ends and with what.
    static inline Loaded loaded;
    std::string name = "blank";
    void LoadSingletonInstanceAsync(Loaded done) override { loaded = std::move(done); }
    void OnCreateSingleton() override { name += " and ready"; }
};

TEST(LoadedSingleton, IsBlankUntilItHasCome) {
    EXPECT_EQ(Palette::Instance()->name, "blank");
    Palette::loaded(nullptr);  // loading found none
    EXPECT_EQ(Palette::Instance()->name, "blank");
    Palette::CreateInstance();
    EXPECT_TRUE(Palette::IsLoading());
    const auto summer = std::make_shared<Palette>();
    summer->name = "summer";
    Palette::loaded(summer);
    // The hook ran on the loaded object; the blank one served before it never got the suffix.
    EXPECT_EQ(Palette::Instance()->name, "summer and ready");
    EXPECT_TRUE(Palette::Instance()->ByLoadingInstance());
    Palette::DestroyInstance();
    EXPECT_FALSE(Palette::ValidInstance());
}

}  // namespace
