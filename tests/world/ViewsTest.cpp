/*
 * Checks the cameras of the different views and the things that are drawn along with them. The
 * fixture taps the screen and projects world places to it, so a test can touch what the current
 * camera sees. Many tests turn on a camera, set a place, and let time pass until it has settled
 * before they measure, because the cameras glide. The later tests leave the touches aside and
 * check the values that reach a renderer: queue, clip area, texture rectangle and position.
 */
#include "app/StageManager.h"
#include "core/InputBlock.h"
#include "core/jobs/Held.h"
#include "engine/Layers.h"
#include "engine/Touch.h"
#include "events/ClientEvents.h"
#include "ui/GuiFixture.h"
#include "ui/controls/RenderQueueForUI.h"
#include "ui/controls/UIDrawcallReceiver.h"
#include "world/camera/CamComponent_Battle.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/CamComponent_WorldMap.h"
#include "world/camera/CameraComponent_Earth.h"
#include "world/camera/CameraComponent_GuildAlliance.h"
#include "world/camera/CameraObjectController.h"
#include "world/camera/CameraSettingHelper.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/SceneEffects.h"
#include "world/graphics/InstancedRenderers.h"

namespace game {
namespace {

using Cameras = GameCameraController;

struct Views : GuiFixture {
    // The step between down and up gives the touch a frame of its own, so that both are seen one
    // after the other.
    static void Tap(Vec2 point) {
        touchDown(1, point);
        step();
        touchUp(1);
        step();
    }
    // The result holds for the camera's present place and zoom. After a move it has to be asked
    // for again, as the double tap test does.
    static Vec2 Seen(Vec3 place) {
        const Vec3 at = Cameras::GetCamera(CameraLayerType::C1)->worldToScreen(place);
        return {at.x, at.y};
    }
};

TEST_F(Views, EachTakesEveryTouchAndLeavesNothingBehind) {
    const struct {
        const char* name;
        void (*turnOn)();
    } views[] = {
        {"territory", [] { Cameras::TurnOnCamera<CamComponent_Territory>(); }},
        {"field", [] { Cameras::TurnOnCamera<CamComponent_Seamless>(); }},
        {"alliances", [] { Cameras::TurnOnCamera<CameraComponent_GuildAlliance>(); }},
        {"flat map", [] { Cameras::TurnOnCamera<CamComponent_WorldMap>(); }},
        {"battle", [] { Cameras::TurnOnCamera<CamComponent_Battle>(); }},
        {"globe", [] { Cameras::TurnOnCamera<CameraComponent_Earth>(); }},
    };
    Cameras::HideController(false);
    step();
    takeLog();
    // The baseline is taken after the log is emptied and a step has passed, so that each view is
    // measured against the same quiet state.
    const Running before = running();
    for (const auto& view : views) {
        SCOPED_TRACE(view.name);
        view.turnOn();
        EXPECT_EQ(scene->Workspace()->WorldUICamera(), Cameras::GetCamera(CameraLayerType::C4));  // the plates' camera
        pass(0.5);
        Tap({300, 300});
        Tap({300, 300});
        touchDown(1, {300, 300});
        // The second finger goes from 100 to 300 pixels away from the first, which is a pinch.
        // When it lifts, the first one moves on alone, so the view also has to change from pinch
        // to drag.
        touchDown(2, {400, 300});
        step();
        touchMoved(2, {600, 300});
        step();
        touchUp(2);
        touchMoved(1, {100, 200});
        step();
        touchUp(1);
        // What the gestures set going gets a second to run out before the camera is turned off.
        pass(1);
        Cameras::TurnOffCurCamera();
        step();
        EXPECT_FALSE(scene->Workspace()->WorldUICamera());
        EXPECT_FALSE(Util::IsBlockedInput());
        // Equal counts show that a view ended its routines and tweens when it was turned off, and
        // didn't leave them to the next one.
        EXPECT_EQ(running().routines, before.routines);
        EXPECT_EQ(running().tweens, before.tweens);
    }
    // The log was emptied before the first view, so a single line from one of them fails the test.
    EXPECT_EQ(takeLog(), std::vector<std::string>());
}

TEST_F(Views, AmongIconsADoubleTapFliesDown) {
    auto& view = Cameras::TurnOnCamera<CamComponent_Seamless>();
    Cameras::SetPosition({500, 0, 500});
    pass(2);
    auto& ground = *new SceneObject("ground");
    ground.layer = layerNumber("Ground");
    ground.add<GroundCollider>();
    auto& city = *new SceneObject("city");
    city.layer = layerNumber("BattleMapObject");
    // The city stands aside of the looked-at place by (5, 10), so a flight to it can be told from
    // no move at all.
    city.setPosition({505, 0, 510});
    city.add<BoxCollider>().size = {4, 1, 4};
    const Vec2 finger = Seen(city.position());
    Tap(finger);
    Tap(finger);
    // Without icons the same double tap leaves the target alone.
    EXPECT_EQ(Cameras::GetTargetPos(), Vec3(500, 0, 500));
    // The pause keeps these taps from being paired with the next ones.
    pass(1);
    view.ShowsIcons = true;
    Cameras::SetTargetZoom(90);
    pass(2);
    // The zoom has changed what the camera sees, so the old finger position would miss the city.
    const Vec2 icon = Seen(city.position());
    Tap(icon);
    Tap(icon);
    EXPECT_EQ(Cameras::GetTargetPos(), Vec3(505, 0, 510));
    EXPECT_FLOAT_EQ(Cameras::Zoom().target, view.Tuning.stageStartToZoom);
}

TEST_F(Views, TheFlatMapIsSeenToItsEdgesAndTapped) {
    auto& view = Cameras::TurnOnCamera<CamComponent_WorldMap>();
    view.BoundMax = {100, 100, 0};
    view.C0->orthographicSize = 10;
    // The size is half the height seen, so half the width is that times the screen's ratio.
    const float aside = 10 * screenSize().x / screenSize().y;
    // The view's middle must keep half a screen from each edge: x = 1 rises to the half width, and
    // y = 99 falls to 100 - 10 = 90. The depth is dropped.
    EXPECT_EQ(Cameras::Inside({1, 99, 5}), Vec3(aside, 90, 0));
    EXPECT_EQ(Cameras::Inside({50, 50, 0}), Vec3(50, 50, 0));
    auto& map = *new SceneObject("mapCollider");
    map.layer = layerNumber("Ground");
    map.add<BoxCollider>().size = {1000, 1, 1000};
    int taps = 0;
    view.onChoose.add([&](Vec3) { ++taps; });
    step();
    Tap(Seen(map.position()));
    EXPECT_EQ(taps, 1);
}

TEST_F(Views, ABuildingsWindowBringsTheViewCloseAndBack) {
    auto& view = Cameras::TurnOnCamera<CamComponent_Territory>();
    Cameras::SetPosition({500, 0, 500});
    pass(3);
    // This is taken after 3 seconds, when the view has come to rest. It is the place that the way
    // out must lead back to.
    const Vec3 place = view.object().position();
    const float zoomMin = view.Tuning.zoomMin;
    const Camera& camera = *Cameras::GetCamera(CameraLayerType::C1);
    // A copy, since the camera behind the reference turns during the close-up.
    const Quat turn = camera.object().rotation();
    auto& mark = *new SceneObject("DM_Cam");
    mark.setPosition({500, 10, 500});
    mark.localRotation = fromEuler({10, 200, 0});
    auto& closeUp = mark.add<CameraObjectController>();
    closeUp.ZoomIn();
    pass(2);
    EXPECT_NEAR(view.CurrentZoom(), 10, 0.1);
    EXPECT_NEAR(toEuler(camera.object().rotation()).y, 200, 0.1);
    view.TargetRotation = turn;  // as the window asks when it closes
    Cameras::SetTargetZoom(60);
    closeUp.ZoomOut();
    pass(2);
    EXPECT_NEAR(length(view.object().position() - place), 0, 0.1);
    // The close-up must leave the limits of the zoom as it found them, whatever it needed on the
    // way.
    EXPECT_FLOAT_EQ(view.Tuning.zoomMin, zoomMin);
    EXPECT_FALSE(view.IsDirected);
    // The way out begins one second after the way in. If the end of the way in were still to take
    // effect, it would end the directed state in the middle of the way out, and this check would
    // catch it.
    closeUp.ZoomIn();
    pass(1);
    closeUp.ZoomOut();
    pass(1);
    EXPECT_TRUE(view.IsDirected) << "the way in would have ended by now, and it is still on its way out";
}

TEST_F(Views, ACloseUpMovesNoLaterPlaceAside) {
    // Gives the camera's place once it has settled, so that equal places asked for at different
    // times can be compared.
    const auto seenFrom = [](Vec3 place) {
        Cameras::SetPosition(place);
        pass(3);
        return Cameras::GetCamera(CameraLayerType::C1)->object().position();
    };
    Cameras::TurnOnCamera<CamComponent_Seamless>();
    const Vec3 field = seenFrom({300, 0, 300});
    Cameras::TurnOnCamera<CamComponent_Territory>();
    const Vec3 home = seenFrom({500, 0, 500}), garden = seenFrom({520, 0, 500});
    seenFrom({500, 0, 500});
    StageManager::ChangeStage(StageType::StageTerritory);  // elsewhere, a close-up only turns and comes nearer
    pass(1);
    Cameras::TurnOnCamera<CamComponent_Territory>();
    // Asserted, because the places below are compared with those from before the change of stage.
    // If that alone had moved the camera, they would prove nothing.
    ASSERT_NEAR(length(seenFrom({500, 0, 500}) - home), 0, 0.1);
    auto& mark = *new SceneObject("DM_Cam");
    mark.setPosition({530, 10, 540});
    auto& closeUp = mark.add<CameraObjectController>();
    const auto* const view = Cameras::CurCamComponet();
    const Quat turn = view->TargetRotation;
    const float zoom = Cameras::Zoom().target;
    // A close-up is entered fully, but the next place is asked for only half a second into the way
    // out. Whatever offset is left by then must not be added to later places.
    const auto leave = [&] {
        closeUp.ZoomIn();
        pass(2);
        Cameras::CurCamComponet()->TargetRotation = turn;
        Cameras::SetTargetZoom(zoom);
        closeUp.ZoomOut();
        pass(0.5);
    };
    leave();
    EXPECT_NEAR(length(seenFrom({520, 0, 500}) - garden), 0, 0.1) << "led on to another building";
    leave();
    // From here on closeUp refers to a destroyed object, so leave() must not be called again.
    destroy(mark);  // the mark goes with the base
    Cameras::TurnOnCamera<CamComponent_Seamless>();
    EXPECT_NEAR(length(seenFrom({300, 0, 300}) - field), 0, 0.1);
}

TEST_F(Views, AreLaidOutByTheirCameras) {
    auto& view = Cameras::TurnOnCamera<CamComponent_Territory>();
    view.object().localPosition = {0, 0, 0};
    // The start distance of 80 worked out below has to lie above this for Apply to accept it.
    view.Tuning.zoomMin = 10;
    SceneObject& camera = view.C1->object();
    auto& helper = camera.add<CameraSettingHelper>();
    camera.localRotation = fromEuler({30, 60, 0});
    camera.localPosition = {5, 40, -7};
    ASSERT_TRUE(helper.Apply());
    EXPECT_EQ(camera.localPosition, Vec3(0));
    // The height of 40 divided by the sine of 30 degrees, 0.5, gives 80.
    EXPECT_NEAR(view.Tuning.stageStartToZoom, 80, 0.01);  // at 30 degrees it is twice as far as high
    // The camera's turn is changed so that Load has to work from what Apply stored and not from
    // what the camera still has.
    camera.localRotation = Quat(1, 0, 0, 0);
    view.Tuning.zoomMax = 100;
    ASSERT_TRUE(helper.Load());
    EXPECT_NEAR(length(camera.localPosition - Vec3(5, 40, -7)), 0, 0.01);
    // The start at 80 is now nearer than the least zoom of 90, so the setup is reported and Apply
    // refuses it.
    view.Tuning.zoomMin = 90;
    EXPECT_EQ(helper.CheckHierarchySetting(), CameraSettingHelper::Setup::StartsTooNear);
    EXPECT_FALSE(helper.Apply());
}

TEST_F(Views, TheGlobeSpinsOnAfterAQuickOrLongSwipe) {
    auto& view = Cameras::TurnOnCamera<CameraComponent_Earth>();
    int swipes = 0;
    view.onSwipe.add([&](float, float) { ++swipes; });
    const struct {
        float pixels;
        double seconds;
        int swipes;
    } cases[] = {{80, 0.1, 1}, {60, 0.01, 1}, {60, 0.1, 0}};
    for (const auto& c : cases) {
        swipes = 0;
        touchDown(1, {300, 300});
        step(0.01);
        // Move and lift fall into the same step, whose length is the time that the swipe took.
        touchMoved(1, {300 + c.pixels, 300});
        touchUp(1);
        step(c.seconds);
        EXPECT_EQ(swipes, c.swipes) << c.pixels << " in " << c.seconds;
    }
}

TEST_F(Views, AnEffectInAWindowIsDrawnAndCutLikeIt) {
    auto& window = (new SceneObject("window"))->add<Panel>();
    window.clipping = Clipping::Soft;
    window.clipRegion = {0, 0, 40, 20};
    auto& picture = (new SceneObject("picture", &window.object()))->add<Sprite>();
    picture.atlasName = "one";
    auto& effect = (new SceneObject("effect", &picture.object()))->add<UIDrawcallPlug>();
    auto& renderer = (new SceneObject("mesh", &effect.object()))->add<Renderer>();
    renderer.materials = {{.name = "fire", .shader = "Hidden/ZQ/Fx/Base(Burn)", .renderQueue = 1, .values = {}}};
    auto& receiver = renderer.object().add<UIDrawcallReceiver>();
    receiver.m_parentPlug = Ref<UIDrawcallPlug>(effect);
    receiver.setEnabled(true);
    for (int i = 0; i < 4; ++i) step();
    // The clipping shader replaces the base one and keeps the variant in brackets, so the effect
    // burns on but is cut at the window's border.
    EXPECT_EQ(renderer.materials[0].shader, "Hidden/ZQ/Fx/UIClip(Burn)");
    EXPECT_GE(renderer.materials[0].renderQueue, 3000);
    EXPECT_TRUE(renderer.materials[0].values.contains("_ClipArea"));
}

TEST_F(Views, ASpritesTwinInTheWorldShowsItsPicture) {
    Atlas atlas;
    atlas.width = atlas.height = 256;
    atlas.sprites["tank"] = {64, 0, 32, 32};
    auto& sprite = (new SceneObject("sprite"))->add<Sprite>();
    sprite.atlas = atlas;
    sprite.spriteName = "tank";
    sprite.depth = 250;
    auto& mesh = (new SceneObject("mesh"))->add<Renderer>();
    auto& twin = mesh.object().add<InstancingUISprite>();
    twin.uISprite = Ref<Sprite>(sprite);
    twin.meshRenderer = Ref<Renderer>(mesh);
    step();
    // The size comes first: 32 / 256 = 0.125, with the height negative because the picture is read
    // from the top down. Then comes the start: 64 / 256 = 0.25 across, and 1 for the top edge.
    EXPECT_EQ(std::get<Vec4>(mesh.properties["_UVRect"]), Vec4(0.125f, -0.125f, 0.25f, 1));
    EXPECT_EQ(mesh.sortingOrder, 50);
    // The twin draws the picture now, so the sprite must not draw it a second time.
    EXPECT_FALSE(sprite.enabled());
}

TEST_F(Views, AFlagIsOneTileOfItsTexture) {
    auto& cloth = (new SceneObject("flag"))->add<Renderer>();
    auto& flag = cloth.object().add<GuildFlagChanger>();
    flag._renderer = Ref<Renderer>(cloth);
    flag.horizontalCount = 4, flag.verticalCount = 2;
    flag.SetFlagIndex(5);  // the second tile of the lower row
    // A tile is 1/4 wide and 1/2 high. Index 5 is column 5 % 4 = 1 and row 5 / 4 = 1, so it starts
    // at 0.25 across. Heights count from the bottom, so the lower row starts at 0.
    EXPECT_EQ(std::get<Vec4>(cloth.properties["_FlagUVRect"]), Vec4(0.25f, 0.5f, 0.25f, 0));
}

TEST_F(Views, AFigureInAWindowIsDrawnWithItsWidget) {
    auto& window = (new SceneObject("window"))->add<Panel>();
    window.clipping = Clipping::Soft;
    // The settings stand on the window, and the figure beneath it has to find them there.
    auto& data = window.object().add<RenderQueueForUITargetData>();
    auto& picture = (new SceneObject("picture", &window.object()))->add<Sprite>();
    picture.atlasName = "one";
    data.target = Ref<SceneObject>(picture.object());
    data.renderQueueOffset = 1;
    data.forceDisableClipping = true;
    auto& figure = (new SceneObject("figure", &window.object()))->add<SkeletonAnimation>();
    figure.materials = {{.name = "hero", .renderQueue = 1}};
    auto& queue = figure.object().add<RenderQueueForUI>();
    for (int i = 0; i < 4; ++i) step();
    EXPECT_EQ(figure.materials[0].renderQueue, picture.renderQueue() + 1);
    // The window clips softly, but the forced setting takes the figure out of it.
    EXPECT_FALSE(figure.materials[0].values.contains("_ClipArea"));
    queue.SetSpineOutline(true);
    EXPECT_EQ(std::get<float>(figure.properties["_OutlineWidth"]), 3);
}

TEST_F(Views, WhatFollowsTheFieldsCameraKeepsItsDistance) {
    Cameras::TurnOnCamera<CamComponent_Seamless>();
    Cameras::SetPosition({500, 0, 500});
    pass(3);
    auto& sky = *new SceneObject("sky");
    sky.setPosition({0, 7, 0});
    auto& constraint = sky.add<PositionConstraint>();
    constraint.yAxis = false;
    constraint.SetUpdateState(true);
    step();
    const Vec3 camera = Cameras::GetCamera()->object().position();
    EXPECT_EQ(sky.position(), Vec3(camera.x, 7, camera.z));
    constraint.keepInitialOffset = true;
    // The offset is taken when the updates are switched on, so the sky has to be put back first;
    // the run before had moved it under the camera. Its x is then 0, and 10 after the view has
    // moved by 10.
    sky.setPosition({0, 7, 0});
    constraint.SetUpdateState(true);
    step();
    Cameras::SetPosition({510, 0, 500});
    step();
    EXPECT_NEAR(sky.position().x, 10, 0.01);
}

}  // namespace
}  // namespace game
