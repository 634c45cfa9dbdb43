/*
 * Shows a hero's model in a test window and checks how long its view lives, what its camera sees,
 * how it answers a finger and how its animations follow each other. The fixture opens the window,
 * and Load asks GUI_ModelViewManager for the view at an index, so loading the same index again
 * gives back the same view with new settings. Touches and animations take effect as frames pass,
 * which is why steps stand between the touches and before the checks.
 */
#include "engine/Touch.h"
#include "ui/GuiFixture.h"
#include "ui/models/GUI_ModelViewManager.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

struct GUI_ModelTestWindow final : WindowDisplay {};
const Named<GUI_ModelTestWindow> s_window;

struct ModelViews : GuiFixture {
    GUI_ModelTestWindow& window = *Open<GUI_ModelTestWindow>();
    const ModelAsset hero{"GUI_ModelView_Hero", "unit_hq_hero", "hero_001"};
    GUI_ModelView& Load(const GUI_ModelView::PARAM& param = {}, int index = 0) {
        return *GUI_ModelViewManager::Load(window, hero, param, {index});
    }
};

TEST_F(ModelViews, EndWithTheirWindow) {
    GUI_ModelView& first = Load();
    const SceneObject* const model = &first.Model();
    EXPECT_EQ(&Load({.modelPosition = {1, 2, 3}}), &first);
    EXPECT_EQ(&first.Model(), model);  // the same model in a new place
    EXPECT_EQ(model->localPosition, Vec3(1, 2, 3));
    EXPECT_NE(&Load({}, 1), &first);
    GUI_ModelViewManager::ShowAll(false);
    EXPECT_FALSE(first.object().active());
    GUI_ModelViewManager::ShowAll(true);
    EXPECT_TRUE(first.object().active());
    window.Close();
    step();
    EXPECT_FALSE(GUI_ModelViewManager::CheckLoadedModelView());
}

TEST_F(ModelViews, KeepTheirWidthOnANarrowScreen) {
    struct Row {
        Vec2 screen;
        float degrees;
    };
    // The angle is vertical. At 16:9 and wider it stays 30 degrees; at 4:3 it grows to keep the
    // width: 2 * atan(tan(15) * (16/9) / (4/3)) is 39.3.
    for (const Row& row : {Row{{1600, 900}, 30}, {{2100, 900}, 30}, {{1200, 900}, 39.3f}}) {
        setScreenSize(row.screen);
        EXPECT_NEAR(Load().ModelCamera().fieldOfView, row.degrees, 0.1) << row.screen.x;
    }
}

TEST_F(ModelViews, TurnUnderAFingerThatBeganOnThem) {
    GUI_ModelView& view = Load({.touchEnable = true, .touchAreaSize = {1e4f, 1e4f, 1}});
    view.SetControlMode(GUI_ModelView::ALL);
    int taps = 0;
    view.onClick = [&taps] { ++taps; };
    const auto drag = [](Vec2 by) {
        touchDown(0, {600, 300});
        step();
        touchMoved(0, Vec2(600, 300) + by);
        step();
        touchUp(0);
        step(), step();
    };
    const float height = view.ModelCamera().object().localPosition.y;
    drag({100, 5});
    // Only the longer direction of a drag counts: 100 across turns the model by 30 degrees, to
    // 330, and the 5 along y leave the camera's height alone.
    EXPECT_NEAR(toEuler(view.Model().localRotation).y, 330, 0.1);
    EXPECT_EQ(view.ModelCamera().object().localPosition.y, height);
    drag({5, 100});
    EXPECT_EQ(view.ModelCamera().object().localPosition.y, height - 100);
    EXPECT_EQ(taps, 0);
    drag({0, 0});
    EXPECT_EQ(taps, 1);

    touchDown(0, {600, 300});
    step();
    view.SetVisible(false);
    touchUp(0);
    step();
    view.SetVisible(true);
    step(), step();
    EXPECT_EQ(taps, 1) << "the finger left while nothing was to be seen";
}

TEST_F(ModelViews, StayFlatAfterThePortrait) {
    GUI_ModelView& view = Load();
    new SceneObject("Bip001", &view.Model());
    view.ModelCamera().orthographic = true;
    view.SetPortraitMode();
    view.SetPortraitMode();
    EXPECT_TRUE(view.ModelCamera().orthographic);
}

TEST_F(ModelViews, PlayOneStateAfterTheOther) {
    GUI_ModelView& view = Load();
    auto& clips = view.Model().getOrAdd<UnitAnimator>().Engine().clips;
    clips = {{"ui_spawn_0", {2}}, {"ui_idle_0", {9}}, {"ui_idle_1", {9}}, {"ui_injury_0", {9}}};
    using enum GUI_ModelView::AnimationType;
    view.PlayAnimationSequence();
    // Each check lies in the middle of a two-second slot, clear of the moments when one state
    // gives way to the next.
    for (const auto expected : {Spawn, Idle, Idle, Repeat}) {  // at 1, 3, 5 and 7 seconds
        pass(1);
        EXPECT_EQ(view.GetCurrentAnimationType(), expected);
        pass(1);
    }
    view.PlayAnimationSequence();
    view.PlayAnimation(Injury);  // cancels what was to follow
    // Five seconds outlast the spawn clip of 2, so a sequence still running would have reached
    // Idle.
    pass(5);
    EXPECT_EQ(view.GetCurrentAnimationType(), Injury);
}

}  // namespace
}  // namespace game
