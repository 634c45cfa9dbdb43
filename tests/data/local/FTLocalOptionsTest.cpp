/*
 * Checks that per-task alarm options outlive a restart, expire a day after they are first set, and
 * survive changes made during a load. Time is set by hand in whole minutes, so expiry can be hit
 * exactly. Loading is a routine run on a host component and moved on by engine passes, which lets
 * a test act between its start and its end.
 */
#include "core/time/RealTimer.h"
#include "data/LocalStore.h"
#include "data/local/FTLocalOptions.h"
#include "engine/SceneObject.h"
#include "engine/Test.h"

namespace game {
namespace {

struct FTLocalOptionsTest : LocalStore {
    struct Host : engine::Component {};
    engine::Component& host = (new engine::SceneObject("host"))->add<Host>();

    FTLocalOptionsTest() { RealTimer::Instance().Set(FromUnixMS(60'000 * 100)); }
    ~FTLocalOptionsTest() override {
        // The options in memory are loaded again from the emptied store, so the next test starts
        // with none. This needs the host, so the engine is reset last.
        LocalData::Reset();
        Load();
        engine::reset();
    }
    void Load() {
        host.run(FTLocalOptions::Load());
        engine::pass(1);
    }
    static void Mute(std::uint64_t task, int mute = 1) {
        FTLocalOptions::Set(task, [mute](FTLocalOptions::Property& option) { option.AlarmMute = mute; });
    }
};

TEST_F(FTLocalOptionsTest, LiveForADay) {
    Mute(6);
    Mute(11);
    Mute(7);
    Mute(7, 0);
    // Set at minute 100, an option ends at 100 + 1440 = 1540. Tasks 6 and 11 share one string.
    // Task 7 goes to another, which is empty again once its mute is back at 0.
    EXPECT_EQ(LocalData::FTLocalOptions02,
              R"({"ID":6,"EndTm":1540,"AlarmMute":1}@{"ID":11,"EndTm":1540,"AlarmMute":1}@)");
    EXPECT_EQ(LocalData::FTLocalOptions03, "");

    RealTimer::Instance().Set(FromUnixMS(60'000 * 1000));
    Mute(6, 2);  // keeps its expiry time
    Restart();
    RealTimer::Instance().Set(FromUnixMS(60'000 * 1540));
    Load();
    ASSERT_TRUE(FTLocalOptions::Get(6));
    EXPECT_EQ(FTLocalOptions::Get(6)->AlarmMute, 2);
    // The end minute itself still counts: the option loads at 1540 and is gone at 1541.
    RealTimer::Instance().Set(FromUnixMS(60'000 * 1541));
    Load();
    EXPECT_FALSE(FTLocalOptions::Get(6));
}

TEST_F(FTLocalOptionsTest, LoseNothingWhenChangedWhileTheyLoad) {
    for (const std::uint64_t task : {5, 10, 15, 20}) Mute(task);
    // An entry that can't be parsed stands in front, so the load has to skip it and still deliver
    // those behind it.
    LocalData::FTLocalOptions01 = "no option@" + LocalData::FTLocalOptions01.Value();
    host.run(FTLocalOptions::Load());
    engine::step();
    FTLocalOptions::Remove(15);
    Mute(25);
    engine::pass(1);
    // The second load reads back what was stored, which shows that the removal of 15 and the
    // addition of 25 reached the store too.
    Load();
    for (const std::uint64_t task : {5, 10, 20, 25}) EXPECT_TRUE(FTLocalOptions::Get(task)) << task;
    EXPECT_FALSE(FTLocalOptions::Get(15));
}

}  // namespace
}  // namespace game
