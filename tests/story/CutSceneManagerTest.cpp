/*
 * Checks how cutscenes are played, replaced, stopped and taken away, and what clips within them
 * do. Small cutscene classes are registered under their names, so that CutSceneManager can find
 * them by a string. Requests get callbacks that write to s_told, and Take hands out what was
 * written since the last look, so that the order of begin, stop and end can be compared. The last
 * three tests build their scenes by hand and leave the manager out.
 */
#include "core/SceneChangeManager.h"
#include "core/jobs/SingleJobManager.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "net/RuntimeData.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/cutscenes/GUI_CutSceneFade.h"
#include "story/cutscenes/IntroJob.h"
#include "ui/GuiFixture.h"
#include "world/UnitAnimator.h"

namespace game {
namespace {

std::string s_told;

struct cutscene_test : Cutscene {  // found by its name, without a template in the assets
    cutscene_test() { length = 1; }
};
const Named<cutscene_test> s_scene;
struct cutscene_intro : Cutscene {
    cutscene_intro() { length = 1; }
};
const Named<cutscene_intro> s_intro;
struct cutscene_nowhere : Cutscene {
    cutscene_nowhere() { scene = std::string("no such scene"); }
};
const Named<cutscene_nowhere> s_nowhere;

struct StoryScenes : GuiFixture {
    StoryScenes() { s_told.clear(); }
    // Writes the name, then b, e or s for begin, exit and stop, then a space: "ab " means that a
    // has begun. Only the pointer to the name is kept, so it must outlive the callbacks, as a
    // literal does.
    static CutsceneCalls Calls(const char* name) {
        const auto tell = [name](char what) { return [=] { s_told += std::string(name) + what + ' '; }; };
        return {.onBegin = tell('b'), .onExit = tell('e'), .onStop = tell('s')};
    }
    static std::string Take() { return std::exchange(s_told, {}); }
};

TEST_F(StoryScenes, CallTheirOwnerHoweverTheyEnd) {
    // A refused request calls nobody: no x turns up in the next Take.
    EXPECT_FALSE(CutSceneManager::Request_Play_CutScene("cutscene_missing", Calls("x")));
    EXPECT_TRUE(CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("a")));
    EXPECT_TRUE(CutSceneManager::IsRunningWithName("cutscene_test"));
    EXPECT_EQ(Take(), "ab ");
    step(2);
    EXPECT_FALSE(CutSceneManager::IsRunning());
    EXPECT_EQ(Take(), "ae ");
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("b"));
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("c"));  // replaces the first
    // The old one is stopped and ended before the new one begins. A stop is told as both s and e,
    // while running out, as above, gives e alone.
    EXPECT_EQ(Take(), "bb bs be cb ");
    CutSceneManager::StopCutScene();
    EXPECT_EQ(Take(), "cs ce ");
}

TEST_F(StoryScenes, TakeTheViewAndGiveItBack) {
    using enum CutSceneManager::Cover;
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("a"), None);
    EXPECT_TRUE(scene->HiddenUIGroup());
    CutSceneManager::ExitCutScene(false);
    EXPECT_EQ(Take(), "ab ae ");
    EXPECT_FALSE(scene->HiddenUIGroup());

    for (const char* file : {"cutscene_missing", "cutscene_nowhere"}) {  // a missing scene ends the cutscene, too
        CutSceneManager::Request_Play_Addtive_CutScene(file, Calls("b"), None);
        EXPECT_TRUE(Take().ends_with("be "));
        EXPECT_FALSE(CutSceneManager::IsRunning());
        EXPECT_FALSE(scene->HiddenUIGroup());
    }

    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("c"));  // covered by a fade
    pass(10);
    EXPECT_EQ(Take(), "cb ce ");
    EXPECT_FALSE(Held::Is(Hold::Camera));
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("d"), None);
    Take();
    // Clear drops the cutscene without telling its owner, but the UI has to come back all the
    // same.
    CutSceneManager::Clear();
    EXPECT_EQ(Take(), "");
    EXPECT_FALSE(scene->HiddenUIGroup());
}

TEST_F(StoryScenes, TheIntroIsMeasuredForTheServer) {
    RuntimeData::PlayTerritoryIntro = false;
    RuntimeData::IntroPlayingDuration = 0;
    SingleJobManager::Instance().Execute<IntroJob>();
    pass(5, 0.1);
    EXPECT_FALSE(SingleJobManager::Instance().HasJob<IntroJob>());
    // Both values are static, so reading them also sets them back for later tests.
    EXPECT_TRUE(std::exchange(RuntimeData::PlayTerritoryIntro, false));
    EXPECT_NEAR(std::exchange(RuntimeData::IntroPlayingDuration, 0.f), 1, 0.3);
}

TEST_F(StoryScenes, GoWithTheirStageAndLeaveNothingHeld) {
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("a"));
    // Takes the stage away without asking the manager, which has to notice and tell the end.
    destroyNow(CutSceneManager::CurCutScene()->object());
    step();
    EXPECT_EQ(Take(), "ab ae ");
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("x"));
    // No step follows this time, so x's end has to be told by the time y is asked for, before y
    // begins.
    destroyNow(CutSceneManager::CurCutScene()->object());
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("y"));
    CutSceneManager::StopCutScene();
    EXPECT_EQ(Take(), "xb xe yb ys ye ");
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("b"));
    // The cutscene doesn't start at once, as a fade comes first; this waits up to 4 seconds for
    // it.
    for (int i = 0; i < 200 && !CutSceneManager::IsRunning(); ++i) step(0.02);
    EXPECT_TRUE(Held::Is(Hold::Camera));
    destroyNow(CutSceneManager::CurCutScene()->object());
    step();
    EXPECT_EQ(Take(), "bb be ");
    EXPECT_FALSE(Held::Is(Hold::Camera) || scene->HiddenUIGroup());

    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("c"));
    SceneChangeManager::PlayScreenFadeInOut({});  // replaces the cutscene's own fade
    pass(10);
    EXPECT_EQ(Take(), "cb ce ");
}

TEST_F(StoryScenes, OfTwoAskedForTogetherTheLaterOnePlays) {
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("a"));
    pass(0.1);
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("b"));
    // a was still waiting behind its fade, so it ends without having begun; so does b when c
    // comes.
    EXPECT_EQ(Take(), "ae ");
    pass(0.1);
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("c"));
    EXPECT_EQ(Take(), "be cb ");
    pass(10);
    EXPECT_EQ(Take(), "ce ");
    EXPECT_FALSE(SceneChangeManager::IsFadeScreenOpen());

    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("d"), CutSceneManager::Cover::None);
    pass(0.5);
    // d has played half of its second, and has to end before e begins.
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("e"));
    pass(10);
    EXPECT_EQ(Take(), "db de eb ee ");
    EXPECT_FALSE(SceneChangeManager::IsFadeScreenOpen() || scene->HiddenUIGroup());
}

TEST_F(StoryScenes, OneThatIsOverCantBeStopped) {
    CutSceneManager::Request_Play_Addtive_CutScene("cutscene_test", Calls("a"), CutSceneManager::Cover::None);
    step(1.1);  // the cutscene begins to fade out
    CutSceneManager::StopCutScene();
    pass(10);
    // The cutscene's length was already over, so the stop adds no s.
    EXPECT_EQ(Take(), "ab ae ");
}

TEST_F(StoryScenes, OthersPlayAboveThatOfATutorial) {
    // Only onExit is passed, so t tells its end and nothing else.
    CutSceneManager::PlayTutorial("cutscene_test", Calls("t").onExit);
    EXPECT_TRUE(CutSceneManager::IsRunning());
    EXPECT_FALSE(CutSceneManager::IsRunningAboveTutorial());
    CutSceneManager::Request_Play_CutScene("cutscene_test", Calls("a"));
    EXPECT_TRUE(CutSceneManager::IsRunningAboveTutorial());
    // Stops the upper cutscene only; it takes a second stop to end the tutorial's.
    CutSceneManager::StopCutScene();
    EXPECT_EQ(Take(), "ab as ae ");
    CutSceneManager::StopCutScene();
    EXPECT_EQ(Take(), "te ");
}

TEST_F(StoryScenes, ABakedModelMovesWithTheirTime) {
    auto& model = (new SceneObject("model"))->add<BaseAnimation>();
    model.clips = {{"wave", {.length = 2, .loop = true}}};
    model.play("wave");
    auto& cutscene = (new SceneObject("cutscene"))->add<Cutscene>();
    cutscene.length = 9;
    auto& track = (new SceneObject("track", &cutscene.object()))->add<Track>();
    track.actor = Ref<SceneObject>(model.object());
    auto& clip =
        static_cast<Clip&>((new SceneObject("clip", &track.object()))->add(*findClass("BaseAnimationControlAsset")));
    clip.length = 8;
    cutscene.play();
    step(5);
    // 5 seconds in a loop of 2 are two and a half rounds, hence 0.5. At 8.5 seconds the clip is
    // over but the cutscene isn't, and the model has its normal speed.
    EXPECT_FLOAT_EQ(model.state().normalizedTime, 0.5f);
    step(3.5);
    EXPECT_EQ(model.speed, 1);
}

TEST_F(StoryScenes, OneWithinAnotherPlaysToItsOwnEnd) {
    auto& outer = (new SceneObject("outer"))->add<Cutscene>();
    outer.length = 9;
    auto& inner = *new SceneObject("inner", &outer.object());
    // Off, so that the pattern itself doesn't play; the clip plays a copy.
    inner.setActive(false);
    inner.add<Cutscene>().length = 5;
    auto& object = *new SceneObject("clip", &outer.object());
    // Stays off until its field is set, so that the clip doesn't become active without its prefab.
    object.setActive(false);
    ClassInfo& clipClass = *findClass("Tutorial_AttachCutSceneClip");
    Component& clip = object.add(clipClass);
    for (const BoundField& field : clipClass.fields.fields) {
        if (std::string_view(field.path) != "_AttachPrefab") continue;
        field.read(static_cast<char*>(dynamic_cast<void*>(&clip)) + field.offset, "inner", outer.object());
    }
    object.setActive(true);
    // The pattern lies under outer and isn't counted; a copy stands at the root. It is there after
    // 4 seconds and gone after 6, past its own 5 but before outer's 9.
    const auto copies = [] { return std::ranges::count(rootObjects(), "inner", &SceneObject::name); };
    outer.play();
    step(4);
    EXPECT_EQ(copies(), 1);
    step(2);
    EXPECT_EQ(copies(), 0);
}

TEST_F(StoryScenes, AFadeCoversThePictureAsItsClipSays) {
    auto& cutscene = (new SceneObject("cutscene"))->add<Cutscene>();
    cutscene.length = 9;
    auto& clip = static_cast<Clip&>((new SceneObject("clip", &cutscene.object()))->add(*findClass("UIFadeClip")));
    clip.length = 4;
    clip.blendIn = 2;
    cutscene.play();
    step(0.5);
    auto* const fade = scene->GetDisplay<GUI_CutSceneFade>();
    ASSERT_TRUE(fade && fade->IsOpened());
    // Half a second of the 2 seconds of blending in gives a quarter; at 2.5 seconds the picture is
    // fully covered.
    EXPECT_EQ(fade->m_Sprite_Fade->alpha, 0.25f);
    step(2);
    EXPECT_EQ(fade->m_Sprite_Fade->alpha, 1);
    cutscene.stop();
    EXPECT_FALSE(fade->IsOpened());
}

}  // namespace
}  // namespace game
