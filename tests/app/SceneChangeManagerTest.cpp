/*
 * Runs screen changes and fades step by step and checks in which order their callbacks run, when
 * the cover opens and when it goes away. `ScreenChanges` writes the callbacks into one string and
 * holds a cover closed through `mayUncover`, so a test can stop a change halfway and look. The
 * tests on `GameFixture` use real stages instead: they lead to a place, bar the way or cut the
 * connection, and demand that no cover or input block is left behind. Much hangs on how long a
 * test passes time before it looks, so the numbers given to `pass` belong to what is expected
 * after them.
 */
#include "app/StageField.h"
#include "app/StageManager.h"
#include "core/FieldMove.h"
#include "core/InputBlock.h"
#include "core/SceneChangeManager.h"
#include "engine/Application.h"
#include "events/ClientEvents.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

using ChangeMode = SceneChangeManager::ChangeMode;

// `happened` and `mayUncover` are shared by all the parameters that `Told` makes, so the string
// shows the order across several changes, and one flag holds them all.
struct ScreenChanges : GuiFixture {
    std::string happened;
    bool mayUncover = true;

    // The callbacks keep their own copy of `name`, since they run long after this call.
    // `m_ConfirmCB` reads `mayUncover` when it is asked, so a test can release a change that is
    // already running. One full run of "logo" writes "logo covered logo end ".
    SceneChangeManager::PARAM Told(const std::string& name) {
        return {.m_EenCB = [this, name] { happened += name + " end "; },
                .m_MiddleCB = [this, name] { happened += name + " covered "; },
                .m_ConfirmCB = [this] { return mayUncover; }};
    }
};

TEST_F(ScreenChanges, CoverCallAndUncover) {
    SceneChangeManager::PlayScreenChange(ChangeMode::Logo, Told("logo"));
    // A second change of the same mode while the first runs is ignored: "dropped" turns up nowhere
    // in `happened`.
    SceneChangeManager::PlayScreenChange(ChangeMode::Logo, Told("dropped"));
    step();
    EXPECT_TRUE(SceneChangeManager::IsChangeScreenOpen(ChangeMode::Logo));
    EXPECT_EQ(happened, "");
    mayUncover = false;
    pass(20);
    EXPECT_EQ(happened, "logo covered ");  // stays covered for as long as it takes
    mayUncover = true;
    pass(2);
    EXPECT_EQ(happened, "logo covered logo end ");
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenDisplayOpen());
    EXPECT_TRUE(takeLog().empty());
}

// Unlike a screen change, a new fade wins over a running one. The old one loses its end: "old end"
// is missing from the expected string, and so is "new end", because that callback is exchanged for
// one that starts the third fade.
TEST_F(ScreenChanges, LetANewFadeTakeThePlaceOfTheOld) {
    mayUncover = false;
    SceneChangeManager::PlayScreenFadeInOut(Told("old"));
    // With `mayUncover` false the old fade is covered but can't finish, so it is surely still
    // running when the second one begins.
    pass(2);
    mayUncover = true;
    auto second = Told("new");
    second.m_EenCB = [this] { SceneChangeManager::PlayScreenFadeInOut(Told("third")); };  // replaces the second fade
    SceneChangeManager::PlayScreenFadeInOut(second);
    pass(6);
    EXPECT_EQ(happened, "old covered new covered third covered third end ");
    EXPECT_FALSE(SceneChangeManager::IsFadeScreenOpen());
}

// What waits for its own fade may go on as soon as another one covers the screen, and not once the player can see it.
TEST_F(ScreenChanges, GoOnBehindWhicheverFadeCoversTheScreen) {
    // The captured `this` lives in the lambda object and not in the coroutine, so `work` has to
    // stay a named local until the routine has finished.
    const auto work = [this]() -> Routine {
        co_await SceneChangeManager::Covered();
        happened += "hidden ";
    };
    (new SceneObject("worker"))->add<Component>().run(work());
    // Lets the worker reach its wait before a fade exists. The expected order then shows that the
    // fade's own middle runs before those who wait are woken.
    step();
    mayUncover = false;
    SceneChangeManager::PlayScreenFadeInOut(Told("other"));
    pass(3);
    EXPECT_EQ(happened, "other covered hidden ");
    mayUncover = true;
    pass(3);
}

// The exception from the middle must not leave `pass`, and the loading screen has to close
// although the callback failed.
TEST_F(GameFixture, NoLoadingScreenStaysWhenTheWayLeadsNowhere) {
    setAssetsFolder(oldAssets);
    SceneChangeManager::PlayScreenChange(ChangeMode::Loding, {.m_MiddleCB = [] { throw std::runtime_error("test"); }});
    pass(1);
    EXPECT_TRUE(SceneChangeManager::IsChangeScreenOpen(ChangeMode::Loding));
    pass(5);
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenOpen(ChangeMode::Loding));
}

TEST_F(ScreenChanges, UncoverAtAReboot) {
    mayUncover = false;
    SceneChangeManager::PlayScreenChange(ChangeMode::Logo, Told("change"));
    SceneChangeManager::PlayScreenFadeInOut(Told("fade"));
    step();
    // Reset comes before the screen is covered, so neither the middle nor the end may run later,
    // and it doesn't ask `m_ConfirmCB`, which still says no.
    SceneChangeManager::Reset();
    pass(5);
    EXPECT_EQ(happened, "");
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenDisplayOpen());
    SceneChangeManager::PlayScreenChange(ChangeMode::Loding);
    pass(5);
}

// `m_MiddleCB` leads to the place. The screen change mustn't enter the stage a second time, without the place.
TEST_F(GameFixture, AChangeOfTheScreenKeepsWhatItsMiddleTellsTheStage) {
    int entered = 0;
    const StageField::EnterInfomation place{.cell = {30, 40}, .onVoidPostEnter = [&] { ++entered; }};
    const auto enter = [place] { StageManager::ChangeStage(StageType::StageField, place); };
    for (const ChangeMode mode : {ChangeMode::Loding, ChangeMode::Logo}) {
        SceneChangeManager::PlayScreenChange(mode, {.m_MiddleCB = enter, .m_eTargetStage = StageType::StageField});
        pass(8);
        // Leaves the field again, so that the second mode has to enter it anew. One entry for each
        // of the two modes makes 2.
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(4);
    }
    EXPECT_EQ(entered, 2);
}

// Covers that wait for a place end wherever the player has come to, and then another change can begin.
TEST_F(GameFixture, NoCoverStaysWhenTheWayLeadsElsewhere) {
    // Four rounds: two reasons not to arrive, each with both ways to set out. `seen` can only grow
    // in the rounds through `GotoFieldMap`, which takes a callback.
    for (const bool isBarred : {true, false}) {
        for (const bool isButton : {true, false}) {
            SCOPED_TRACE(isBarred ? "he may not go there any more" : "a battle begins while the field map loads");
            StageManager::ChangeStage<InGame>();
            pass(1);
            int seen = 0;
            if (isButton) {
                SceneChangeManager::PlaySceneChange(ChangeMode::Logo, StageType::StageField);
            } else {
                Util::GotoFieldMap([&] { ++seen; });
            }
            if (isBarred) {
                // Another home server than the current one bars the way. This is shared state, so
                // the end of the round sets it back.
                RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
            } else {
                ASSERT_TRUE(waitUntil([] { return StageManager::NextStage() == StageType::StageField; }, 0.02));
                StageManager::ChangeStage<InGame>();
            }
            // Without a change under way here, the checks below would pass without having tested a
            // cover.
            ASSERT_TRUE(SceneChangeManager::IsChanging());
            pass(8);
            EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageField));
            EXPECT_FALSE(SceneChangeManager::IsChangeScreenDisplayOpen() || SceneChangeManager::IsChanging());
            EXPECT_EQ(seen, 0) << "what he wanted to do there";
            RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        }
    }
}

TEST_F(GameFixture, ALoadingScreenLetsThePlayerTravelOn) {
    RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
    for (const StageType stage : {StageType::StageTerritory, StageType::StageField, StageType::StageTerritory}) {
        StageManager::ChangeStage(stage);
        // Once the stage is entered and updates, the cover must be gone already; no further time
        // is passed before the check.
        const auto hasEntered = [=] { return StageManager::IsCurrentStage(stage) && StageManager::IsUpdateState(); };
        ASSERT_TRUE(waitUntil(hasEntered, 0.02));
        EXPECT_FALSE(SceneChangeManager::IsChanging() || SceneChangeManager::IsChangeScreenOpen(ChangeMode::Loding));
    }
}

// The server's answer is lost with the connection.
TEST_F(GameFixture, NoCoverWaitsForABattleThatTheServerForgets) {
    SceneChangeManager::CoverUntilBattle(EnumBattle::BATTLE_EXPLORE);
    engine::step(0.02);
    session.Close(TNetFB::EnumClose::Silently);
    engine::step(0.02);
    Connect();  // before the screen is covered
    pass(5, 0.05);
    EXPECT_FALSE(SceneChangeManager::IsFadeScreenOpen());
    EXPECT_FALSE(Util::IsBlockedInput());
}

TEST_F(ScreenChanges, RememberWhatTheLoadingScreenShows) {
    SceneChangeManager::PlayScreenFadeInOut({.m_LoadingTextureKIND = 7});
    // An empty parameter leaves the remembered picture as it is instead of clearing it.
    SceneChangeManager::PlayScreenFadeInOut({});
    EXPECT_EQ(SceneChangeManager::FadeParam().m_LoadingTextureKIND, 7);
}

}  // namespace
}  // namespace game
