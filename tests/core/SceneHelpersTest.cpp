/*
 * Builds small object trees and checks the helpers that search them, switch parts of them on and
 * off, copy prefabs, draw shapes for a time and bring angles into range. The scene tests share a
 * fixture that resets the engine afterwards, because they reuse names such as root. Where an
 * effect may take until the next frame, or depends on a duration, the test advances the engine
 * before it looks.
 */
#include <gtest/gtest.h>

#include "core/content/Defines.h"
#include "core/math/Radians.h"
#include "core/scene/DrawUtility.h"
#include "core/scene/PrefabSpawner.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/scene/TsDisableControl.h"
#include "engine/Animator.h"
#include "engine/Audio.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"
#include "engine/Test.h"

namespace {
using namespace game;
using engine::SceneObject;

struct SceneHelpers : testing::Test {
    void TearDown() override { engine::reset(); }
};

TEST_F(SceneHelpers, SearchWhatLiesBelowAChildBeforeTheNextChild) {
    SceneObject& root = *new SceneObject("root");
    SceneObject& deep = root.findOrMake("a/b/x");
    SceneObject& near = root.findOrMake("x");
    near.add<engine::Animator>();
    // The tree is root/a/b/x and root/x. Depth comes first, so the x under a/b wins over the
    // direct child, while Util::Find below follows a path and takes the direct child.
    EXPECT_EQ(FindChildRecursive(&root, "x"), &deep);
    EXPECT_EQ(FindChildRecursive(&root, "root"), &root);
    EXPECT_EQ(FindChildRecursive(nullptr, "x"), nullptr);
    EXPECT_EQ(Util::Find(&root, "x"), &near);
    EXPECT_EQ(Util::Find(&root, "a/b/x"), &deep);
    EXPECT_EQ(Util::Find(&root, "b"), nullptr);
    EXPECT_EQ(Util::Find(&root, ""), nullptr);
    // The leading // leads from near up to root, then a and b are taken downwards. The second //
    // is no step up, as root has no child b. Root has nothing above it, so ////x finds null.
    EXPECT_EQ(Util::Find(&near, "//a//b"), deep.parent());
    EXPECT_EQ(Util::Find(&root, "////x"), nullptr);
    EXPECT_EQ(FindContainNameChildRecursive(&root, "x"), (std::vector{&deep, &near}));
    // The name is resolved first, to the deep x, which has no animator; the search doesn't go on
    // to near.
    EXPECT_EQ(GetComponentRecursive<engine::Animator>(&root, "x"), nullptr);
    EXPECT_EQ(&GetComponentRecursive<engine::Animator>(root)->object(), &near);
}

TEST_F(SceneHelpers, SwitchWhatLiesBelow) {
    SceneObject& root = Util::FindOrCreate("root");
    EXPECT_EQ(&Util::FindOrCreate("root"), &root);
    SceneObject& body = root.findOrMake("body");
    SceneObject& smoke = root.findOrMake("body/fx_smoke");
    auto& shown = body.add<engine::Renderer>();
    auto& effect = smoke.add<engine::Renderer>();
    Util::SetShowHideRenderer(&root, false);
    EXPECT_FALSE(shown.enabled());
    EXPECT_TRUE(effect.enabled());

    root.layer = smoke.layer = 5;
    ReplaceLayerRecursively(root, 5, 9);
    EXPECT_EQ(std::vector({root.layer, body.layer, smoke.layer}), std::vector({9, 0, 9}));

    Util::SetAllChildActive(&root, false, Util::ActiveOf::Children);
    EXPECT_TRUE(root.active());
    EXPECT_FALSE(body.active());
    // With Children just the direct children are switched: smoke keeps its own flag and is hidden
    // through its parent, so switching body back on shows it again.
    EXPECT_TRUE(smoke.activeSelf());
    Util::SetFindChildActive(&root, "body", true);
    EXPECT_TRUE(smoke.active());
}

TEST_F(SceneHelpers, SwitchEffectsAndSoundsBelow) {
    SceneObject& root = *new SceneObject("root");
    SceneObject &smoke = root.findOrMake("smoke"), &lamp = root.findOrMake("lamp"), &ear = root.findOrMake("ear");
    smoke.add<engine::ParticleSystem>();
    lamp.add<engine::Light>();
    ear.add<engine::AudioListener>();
    for (const bool show : {false, true}) {
        Util::SetShowHideRenderer(&root, show, Util::EffectsToo::Yes);
        EXPECT_EQ(std::vector({smoke.active(), lamp.active(), ear.active()}), std::vector({show, show, true}));
    }
    auto& animator = smoke.add<engine::Animator>();
    animator.clips = {{"puff", {}}};
    Util::PlayAnimationInChildren(&root, "Burn");
    EXPECT_EQ(animator.state().name, "");
    Util::PlayAnimationInChildren(&root, "Puff");
    EXPECT_EQ(animator.state().name, "puff");
    Util::RemoveAudioListener(&root);
    EXPECT_FALSE(ear.get<engine::AudioListener>());
}

TEST_F(SceneHelpers, ADisableControlCallsBackOnceAndIsGone) {
    SceneObject& object = *new SceneObject("sound");
    int calls = 0;
    object.add<TsDisableControl>().SetCallBack([&] { ++calls; });
    for (const bool active : {false, true, false}) {
        object.setActive(active);
        engine::step();
    }
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(object.components().empty());
}

TEST_F(SceneHelpers, SpawnersHoldOneCopyWhileEnabled) {
    auto& spawner = (new SceneObject("spawner"))->add<PrefabSpawner>();
    spawner.prefab = new SceneObject("tree", &engine::templates());
    for (int i = 0; i < 2; ++i) {
        spawner.setEnabled(false);
        spawner.setEnabled(true);
        engine::step();
    }
    EXPECT_EQ(spawner.object().children().size(), 1u);
    spawner.object().setActive(false);
    engine::step();
    EXPECT_TRUE(spawner.object().children().empty());
}

TEST_F(SceneHelpers, DrawShapesUntilTheirTimeIsUp) {
    auto& draw = DrawUtility::Instance();
    const engine::Vec3 start, end(0, 0, 4);
    EXPECT_EQ(draw.DrawLine(1, start, end, {}, {}), 1);
    EXPECT_EQ(draw.DrawLine(0, start, end, {}, {}), 2);
    draw.DrawLine(7, start, end, {}, {}, 2);
    engine::pass(1);
    draw.DrawArc(7, start, 2, 0, engine::kPi / 2, true, {}, {}, 2);  // its time starts anew
    engine::pass(1.5);
    // The 2 s of the line ended half a second ago; the arc drawn under the same id has used 1.5 s
    // of its own 2 s.
    ASSERT_TRUE(draw.Find(7));
    EXPECT_EQ(draw.Find(7)->object().layer, Defines::LAYER_C1);
    EXPECT_EQ(draw.Find(7)->points.size(), 30u);
    // A quarter turn is cut into 30 steps of 3 degrees, and the last point lies at 87, one step
    // before the end angle.
    EXPECT_NEAR(draw.Find(7)->points.back().x, 2 * std::sin(29 * engine::kPi / 60), 1e-5);
    engine::pass(1);
    EXPECT_FALSE(draw.Find(7));
    draw.Clear();
    EXPECT_FALSE(draw.Find(1));
}

TEST(Radians, MoveTheEndOfAnArcBehindItsStart) {
    struct Case {
        bool cw;
        float start, end, result;
    };
    // With cw the end is raised by whole turns until it isn't below the start; without it, lowered
    // until it isn't above. From start 1, the end 8 needs two turns, since 8 - 2π = 1.717 is still
    // above 1.
    const Case cases[] = {{true, 1, -1, 5.2831855f},  {true, 0, 120, 120},       {true, 1, 0, 6.2831855f},
                          {false, 0, 1, -5.2831855f}, {false, 1, 8, -4.566371f}, {false, 2, 2, 2}};
    for (const Case& c : cases) EXPECT_FLOAT_EQ(Util::NormalizeEndRadian(c.cw, c.start, c.end), c.result);
}

TEST(Radians, LieWithinHalfATurn) {
    const std::pair<float, float> cases[] = {{4, -2.2831855f},
                                             {-4, 2.2831855f},
                                             {engine::kPi, engine::kPi},
                                             {-engine::kPi, -engine::kPi},
                                             {40 * engine::kPi + 1, 1}};
    for (const auto& [angle, result] : cases) EXPECT_NEAR(Util::NormalizeRadian(angle), result, 1e-5);
    // Floats near 1e30 lie far more than a turn apart, so just the range can be checked; taking
    // off one turn at a time would never change the value.
    EXPECT_LE(std::abs(Util::NormalizeRadian(1e30f)), engine::kPi);
}

}  // namespace
