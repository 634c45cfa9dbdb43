/*
 * Checks how effects are made from table rows and how a routine waits for one to finish. A row
 * names an asset, here one of the two small components below, and gives its place, scale and
 * rotation. PlayUIEffect creates the effect under a parent and removes it when it is over or when
 * the object that runs the routine goes away.
 */
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "engine/Named.h"
#include "engine/Particles.h"
#include "tools/TableWriter.h"
#include "ui/GuiFixture.h"
#include "ui/controls/UIEffect.h"

namespace game {
namespace {

struct TestGlow : Component {};
const Named<TestGlow> s_glow;

struct TestSparks : Component {
    // The particles' duration of 2 seconds is what decides when the effect is over.
    void awake() override { object().getOrAdd<ParticleSystem>().duration = 2; }
};
const Named<TestSparks> s_sparks;

using UIEffects = GuiFixture;

TEST_F(UIEffects, StandAsTheTableSays) {
    LoadSample<CLIENT_EFFECT_UI_INFO>(R"(
        [TABLE]
        EffectKey  AssetName  Position  Scale    Rotation
        FX_GLOW    TestGlow   (1,2,3)   (2,2,2)  (0,90,0)
    )");
    SceneObject& root = *new SceneObject("root");
    root.localPosition = {50, 0, 0};
    // The values of the row are local: with the parent at x = 50 the effect still has the local
    // position (1, 2, 3). Without a parent it gets the same values.
    for (SceneObject* const parent : {&root, static_cast<SceneObject*>(nullptr)}) {
        const SceneObject* const effect = Util::CreateUIEffect("FX_GLOW", parent);
        ASSERT_TRUE(effect);
        EXPECT_EQ(effect->parent() == &root, parent != nullptr);
        EXPECT_EQ(effect->localPosition, Vec3(1, 2, 3));
        EXPECT_EQ(effect->localScale, Vec3(2));
        EXPECT_NEAR(toEuler(effect->localRotation).y, 90, 0.01);
    }
    // Keys are matched with their case, and an unknown or empty key gives null.
    EXPECT_FALSE(Util::CreateUIEffect("fx_glow", &root));
    EXPECT_FALSE(Util::CreateUIEffect("", &root));
}

TEST_F(UIEffects, PlayOnceAndAreWaitedFor) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_SPARKS TestSparks");
    auto& player = (new SceneObject("player"))->add<TestGlow>();
    SceneObject& root = *new SceneObject("root");
    // Effects have to run on real time, or the wait below would not end while the time scale is 0.
    setTimeScale(0);  // the game stands still
    bool isOver = false;
    player.run([&]() -> Routine {
        co_await PlayUIEffect(&root, "FX_SPARKS");
        isOver = true;
    });
    // Just before and just after the 2 seconds of the particles: 1.9, then 2.1.
    pass(1.9);
    EXPECT_EQ(root.children().size(), 1u);
    EXPECT_FALSE(isOver);
    pass(0.2);
    EXPECT_TRUE(isOver);
    EXPECT_TRUE(root.children().empty());

    const RoutineHandle playing = player.run(PlayUIEffect(&root, "FX_SPARKS"));
    EXPECT_TRUE(playing);
    player.setEnabled(false);
    player.object().setActive(false);  // the object that plays the effect is gone
    step();
    EXPECT_TRUE(root.children().empty());
    // An unknown key leaves nothing to wait for, so the routine is over at once and its handle is
    // false.
    EXPECT_FALSE(player.run(PlayUIEffect(&root, "FX_UNKNOWN")));
}

}  // namespace
}  // namespace game
