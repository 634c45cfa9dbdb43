/*
 * Small stages write each step of their life into one shared string, and the tests compare it with
 * the order that StageManager has to keep. What ChangeStage does at once can be read right after
 * the call; the rest appears as Step lets frames pass. Step empties the string first, so its
 * result covers only its own frames. The later tests make stages fail, overtake each other or ask
 * for a stage that can't be had, and check which stage is left.
 */
#include <gtest/gtest.h>

#include "app/Stage.h"
#include "app/StageManager.h"
#include "engine/Device.h"
#include "engine/Test.h"
#include "events/ClientEvents.h"
#include "net/NetGame.h"
#include "platform/login/LoginMarks.h"

namespace game {
namespace {

std::string s_happened;

struct TestStage : Stage {
    bool failsToLeave = false;
    explicit TestStage(Traits traits = {}) : Stage(traits) {}
    void Tell(std::string_view what) const {
        // The last letter of the class name tells the stages apart: StageA entered with 7 writes
        // "Aenter7 ".
        s_happened.append(classInfo().name.substr(classInfo().name.size() - 1)).append(what).append(" ");
    }
    Routine OnEnter(Param data) override {
        Tell("enter" + std::to_string(data.Get<int>()));
        co_await nextFrame();
        Tell("ready");
    }
    void OnUpdate() override { Tell("update"); }
    void OnExit() override {
        Tell("exit");
        if (failsToLeave) throw std::runtime_error("test");
    }
    // Reads the next stage at the very moment of the reset; a plain change from A to B has to find
    // none and writes "Areset".
    void OnResetAfterExit() override { Tell(StageManager::NextStage() == StageType::Invalid ? "reset" : "reboot"); }
};
struct StageA : TestStage {};
struct StageB : TestStage {
    StageB() : TestStage({.IsInGame = true, .IsSupportedReconnection = true}) {}
};

struct StageC : TestStage {  // refuses to be entered
    Routine OnEnter(Param) override {
        Tell("enter");
        // Asks for the next stage while its own entering still runs. With no co_await here, the
        // co_return is what makes this a coroutine.
        StageManager::ChangeStage<StageA>(3);
        co_return;
    }
};

struct StageD : TestStage {
    StageD() : TestStage({.IsInGame = true}) {}
    Routine OnEnter(Param) override {
        // The frame in between makes the exception come out of a resumed routine and not out of
        // the call that started it.
        co_await nextFrame();
        throw std::runtime_error("test");
    }
};

struct Stages : testing::Test {
    Stages() { s_happened.clear(); }
    ~Stages() override { engine::reset(); }
    static std::string Step(int frames = 1) {
        s_happened.clear();
        while (frames-- > 0) engine::step();
        return s_happened;
    }
};

TEST_F(Stages, LeadFromOneToTheNext) {
    StageManager::ChangeStage<StageA>(7);
    EXPECT_EQ(s_happened, "Aenter7 ");
    // Updates begin only after OnEnter has run to its end.
    EXPECT_EQ(Step(5), "Aready Aupdate Aupdate Aupdate ");
    EXPECT_FALSE(StageManager::IsInGame());
    EXPECT_FALSE(StageManager::IsSupportReconnection());

    s_happened.clear();
    StageManager::ChangeStage<StageB>();
    EXPECT_EQ(s_happened, "Aexit ");
    EXPECT_EQ(StageManager::GetStageName(), "StageA");
    // The old stage leaves at once but gets one more update; its reset and the entering of the new
    // one share a frame.
    EXPECT_EQ(Step(), "Aupdate Areset Benter0 ");
    EXPECT_FALSE(StageManager::IsUpdateState());
    EXPECT_TRUE(StageManager::IsInGame());
    EXPECT_EQ(Step(5), "Bready Bupdate Bupdate Bupdate ");
    EXPECT_TRUE(StageManager::IsUpdateState());
    EXPECT_EQ(StageManager::Instance().object().children().size(), 1U);  // the old stage is gone
}

// Whatever costs the player something leaves only once while he is in the game.
TEST_F(Stages, CountAsTheGameAlsoWhileThePlayerIsLoggedInAgain) {
    StageManager::ChangeStage<StageB>();
    Step(5);
    LoginMarks::Set(LoginMark::Background);
    EXPECT_TRUE(StageManager::IsInGame());
}

TEST_F(Stages, ForgetAChangeWhenAnotherTakesItsPlace) {
    StageManager::ChangeStage<StageA>();
    Step(5);
    s_happened.clear();
    StageManager::ChangeStage<StageA>(1);
    // The later request wins together with its own parameter, so B is entered with 2 and the 1 is
    // never seen.
    StageManager::ChangeStage<StageB>(2);
    EXPECT_EQ(s_happened, "Aexit ");  // only once
    EXPECT_EQ(Step(), "Aupdate Areset Benter2 ");
    EXPECT_EQ(StageManager::Instance().object().children().size(), 1U);
}

TEST_F(Stages, MayLeadOnBeforeTheyHaveEntered) {
    StageManager::ChangeStage<StageB>();
    Step(5);
    int entered = 0;
    // C is overtaken while it enters and mustn't be announced. The count is still 0 when A writes
    // "Aready" and 1 two frames later.
    StageManager::Instance().StageChanged.add([&](Stage&) { ++entered; });
    StageManager::ChangeStage<StageC>();
    for (int frames = 0; frames < 9 && s_happened.find("Aready") == std::string::npos; ++frames) {
        EXPECT_FALSE(StageManager::IsUpdateState()) << s_happened;
        engine::step();
    }
    EXPECT_NE(s_happened.find("Center Cexit "), std::string::npos) << s_happened;
    EXPECT_EQ(entered, 0);
    Step(2);
    EXPECT_TRUE(StageManager::IsUpdateState());
    EXPECT_EQ(entered, 1);
}

TEST_F(Stages, DoNotTakeThePlaceOfAReboot) {
    StageManager::ChangeStage<StageA>();
    StageManager::RebootSystem();
    StageManager::ChangeStage(StageType::StageTerritory);
    EXPECT_EQ(StageManager::NextStage(), StageType::StageCleanup);
    while (!StageManager::IsCurrentStage(StageType::StageCleanup)) step();
    // Even with the cleanup already current, a reboot can't be turned into a change to another
    // stage.
    StageManager::ChangeStage(StageType::StageTerritory);
    EXPECT_NE(StageManager::NextStage(), StageType::StageTerritory);
}

TEST_F(Stages, GiveWayEvenWhenTheyFail) {
    StageManager::ChangeStage<StageA>();
    // OnExit runs within ChangeStage, so an exception that got through would end the test at the
    // next line.
    static_cast<StageA*>(StageManager::Current())->failsToLeave = true;
    StageManager::ChangeStage<StageB>();
    Step();
    EXPECT_EQ(StageManager::GetStageName(), "StageB");
}

TEST_F(Stages, LeadHomeWhenTheyCannotBeEntered) {
    StageManager::ChangeStage<StageD>();
    // D throws one frame after it was entered, and the player must then stand in a stage that
    // works.
    Step(3);
    EXPECT_TRUE(StageManager::IsCurrentStage(StageType::StageTerritory));
}

TEST_F(Stages, StayWhenThereIsNoSuchStage) {
    StageManager::ChangeStage<StageA>();
    StageManager::ChangeStage(StageType::StageLogin);
    StageManager::GotoNextStage();
    Step();
    EXPECT_EQ(StageManager::GetStageName(), "StageA");
}

}  // namespace
}  // namespace game
