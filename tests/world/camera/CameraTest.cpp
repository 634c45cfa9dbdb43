/*
 * Drives the camera as a player and the game do, through touches, moves, close-ups and settings,
 * and checks where it ends up. The fixture turns on a view and waits until it has come in; the
 * tests then work through the static GameCameraController and read the result as a ground
 * position, a zoom or a point on the screen. Movement takes frames, so they let time run with step
 * or pass before they look at a result that isn't immediate.
 */
#include "core/InputBlock.h"
#include "core/jobs/Held.h"
#include "engine/Layers.h"
#include "engine/Touch.h"
#include "ui/GuiFixture.h"
#include "world/camera/CamComponent.h"
#include "world/camera/CameraObjectController.h"
#include "world/camera/GameCameraController.h"
#include "world/graphics/GraphicSetting.h"

namespace game {
namespace {

struct Building : Component {
    static void describe(Class<Building>& c) { c.message<&Building::OnClick>("OnClick"); }
    int clicks = 0;
    void OnClick() { ++clicks; }
};
struct HomeView final : CamComponent {};
struct OtherView final : CamComponent {};

struct CameraTest : GuiFixture {
    using Cameras = GameCameraController;
    // Runs before the constructor's body, so SetPosition there already has a view to move.
    HomeView& view = Cameras::TurnOnCamera<HomeView>();
    CameraTest() {
        Cameras::SetPosition({100, 0, 100});
        pass(3);  // until the camera has come in
    }
    static Vec2 Seen(Vec3 place) {
        const Vec3 at = Cameras::GetCamera(CameraLayerType::C1)->worldToScreen(place);
        // A depth above 0 means that the place is in front of the camera; behind it, x and y would
        // be no place to tap.
        EXPECT_GT(at.z, 0);
        return {at.x, at.y};
    }
    // Down and up get a frame each, so that neither is missed.
    static void Tap(Vec2 point) {
        touchDown(1, point);
        step();
        touchUp(1);
        step();
    }
};

TEST_F(CameraTest, ATapReachesWhatStandsThere) {
    auto& farm = *new SceneObject("farm");
    farm.layer = layerNumber("BattleMapObject");
    farm.setPosition({110, 0, 105});
    farm.add<BoxCollider>().size = {4, 4, 4};
    const auto& building = farm.add<Building>();
    Tap(Seen(farm.position()));
    EXPECT_EQ(building.clicks, 1);
    Tap(Seen({130, 0, 100}));
    EXPECT_EQ(building.clicks, 1);
    const Held held{Hold::Camera};  // the view can't be moved, but taps still work
    Tap(Seen(farm.position()));
    EXPECT_EQ(building.clicks, 2);
}

TEST_F(CameraTest, FollowsAFingerUntilItIsHeld) {
    const Vec3 ground = Cameras::CamGroundPosition();
    const Vec2 from = screenSize() * 0.5f;
    const auto drag = [&] {
        touchDown(1, from);
        step();
        touchMoved(1, from + Vec2(100, 0));
        step();
        pass(2);
    };
    drag();
    // The ground stays under the finger: 100 pixels to the right move it by 100 on the screen,
    // give or take 2.
    EXPECT_NEAR(Seen(ground).x, from.x + 100, 2);
    touchUp(1);
    pass(3);
    // Read after three seconds without a touch, since the comparison below is exact and any
    // leftover motion would spoil it.
    const Vec3 now = Cameras::CamGroundPosition();
    const Held held{Hold::Camera};
    drag();
    EXPECT_EQ(Cameras::CamGroundPosition(), now);
}

TEST_F(CameraTest, FollowsAMarchUntilItIsMovedElsewhere) {
    // The plus signs turn the lambdas into function pointers of one type, which the list needs.
    for (void (*const move)() : {+[] {
                                     Cameras::SetPosition({50, 0, 50});
                                 },
                                 +[] {
                                     Cameras::SetTargetPos({50, 0, 50});
                                 }}) {
        Cameras::TroopObjID = ObjID(EnumCategory::FieldTask, 0, 1);
        move();
        EXPECT_TRUE(Cameras::TroopObjID.IsEmpty());
    }
}

// However a locked move ends, it lets the player touch again.
TEST_F(CameraTest, ALockedMoveLetsGo) {
    // onEnd is expected once for a move that ran its course, even if the map's edge cut it short,
    // and not for one that was interrupted.
    const struct {
        const char* name;
        Vec3 target;
        void (*interrupt)();
        int calls;
    } cases[] = {
        {"arrives", {200, 30, 300}, [] {}, 1},
        {"ends at the edge of the map", {-50, 0, 300}, [] {}, 1},
        {"another view", {200, 0, 300}, [] { Cameras::TurnOnCamera<OtherView>(); }, 0},
        {"no view", {200, 0, 300}, [] { Cameras::TurnOffCurCamera(); }, 0},
        {"given up", {200, 0, 300}, [] { Cameras::ClearTargeting(); }, 0},
        {"placed elsewhere",
         {200, 0, 300},
         [] {
             Cameras::SetPosition({50, 0, 50}, HeightCorrection::NONE, true);
         },
         0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The case before may have left another view or none.
        Cameras::TurnOnCamera<HomeView>();
        Cameras::SetPosition({100, 0, 100});
        int calls = 0;
        Cameras::SetTargetPos(c.target, {.lock = true, .onEnd = [&] { ++calls; }});
        // Long enough for the lock to be seen, too short for the move to arrive.
        pass(0.1);
        EXPECT_TRUE(Util::IsBlockedInput());
        c.interrupt();
        pass(5);
        EXPECT_FALSE(Util::IsBlockedInput());
        EXPECT_EQ(calls, c.calls);
    }
    EXPECT_EQ(takeLog(), std::vector<std::string>());
}

// A window may go on from one building's close-up to the next, and leave only the last one.
TEST_F(CameraTest, GivesItsOwnZoomBackAfterCloseUps) {
    view.Tuning.zoomMin = 20;
    CameraObjectController* mark = nullptr;
    for (const float height : {30.0f, 50.0f}) {
        // The second mark zooms in while the first is still in, so the limit to give back is the
        // 20 from before both, not the one that the first close-up had set.
        mark = &(new SceneObject("mark"))->add<CameraObjectController>();
        mark->object().setPosition({100, height, 100});
        mark->ZoomIn();
        pass(3);
        EXPECT_NE(view.Tuning.zoomMin, 20);
    }
    mark->ZoomOut();
    EXPECT_EQ(view.Tuning.zoomMin, 20);
}

TEST_F(CameraTest, StaysInTheSquareThatItIsGiven) {
    Cameras::SetBoundingArea({100, 7, 100});
    Cameras::EnableBoundingArea(true);
    // The square reaches 5 to each side of its middle on x and z, and the 7 doesn't become the
    // height of a place. One that is 0.5 outside still counts as valid, though it is pulled in to
    // 105; one that is 5 outside doesn't.
    const struct {
        const char* name;
        Vec3 place, inside;
        bool isValid;
    } cases[] = {{"within", {101, 0, 99}, {101, 0, 99}, true},
                 {"a little beside it", {105.5f, 0, 100}, {105, 0, 100}, true},
                 {"beside it", {100, 0, 90}, {100, 0, 95}, false},
                 {"beyond a corner", {120, 0, 120}, {105, 0, 105}, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_NEAR(length(Cameras::Inside(c.place) - c.inside), 0, 0.001f);
        EXPECT_EQ(Cameras::IsValidPos(c.place), c.isValid);
    }
    Cameras::EnableBoundingArea(false);
    EXPECT_EQ(Cameras::Inside({300, 0, 300}), Vec3(300, 0, 300));
}

TEST_F(CameraTest, APinchZoomsAndSpringsBack) {
    view.Tuning = {.zoomMin = 20, .zoomMax = 100, .zoomMinAdditive = 5};
    std::vector<float> told;
    Cameras::onChangeZoom.add([&](float zoom) { told.push_back(zoom); });
    touchDown(1, {600, 300});
    touchDown(2, {620, 300});
    step();
    for (int i = 1; i <= 10; ++i) {
        touchMoved(2, {620 + 60.0f * static_cast<float>(i), 300});
        step();
    }
    // While the fingers are down, the zoom may go below zoomMin by zoomMinAdditive, 20 - 5 = 15;
    // letting go brings it back to 20.
    EXPECT_FLOAT_EQ(Cameras::Zoom().target, 15);
    touchUp(2);
    touchUp(1);
    pass(3);
    EXPECT_FLOAT_EQ(Cameras::Zoom().target, 20);
    EXPECT_NEAR(view.CurrentZoom(), 20, 0.1);
    ASSERT_FALSE(told.empty());
    EXPECT_FLOAT_EQ(told.back(), 20);
    // The callback refers to told, which ends with the test, while onChangeZoom is static and
    // stays.
    Cameras::onChangeZoom.clear();
}

TEST_F(CameraTest, ShowsNothingWhileAnyoneHidesItAndLessAtLowQuality) {
    const Camera& camera = *Cameras::GetCamera(CameraLayerType::C1);
    // Hides are counted: after two of them, one show isn't enough.
    Cameras::HideController(true);
    Cameras::HideController(true);
    Cameras::HideController(false);
    EXPECT_FALSE(camera.enabled());
    Cameras::HideController(false);
    EXPECT_TRUE(camera.enabled());
    const struct {
        EnumGraphicQuality quality;
        bool near, far;
    } cases[] = {{EnumGraphicQuality::LOW, false, false},
                 {EnumGraphicQuality::MID, true, false},
                 {EnumGraphicQuality::HIGH, true, true}};
    for (const auto& c : cases) {
        GraphicSetting::SetGraphicLevel(c.quality);
        EXPECT_EQ(hasLayer(camera.cullingMask, layerNumber("C1_LOD1")), c.near);
        EXPECT_EQ(hasLayer(camera.cullingMask, layerNumber("C1_LOD2")), c.far);
    }
}

TEST_F(CameraTest, RemembersWhereThePlayerLooked) {
    view.BasePos = {0, 0, 0};
    EXPECT_EQ(Cameras::LoadCamPos(), view.StartPos());
    Cameras::SetPosition({300, 0, 400});
    Cameras::SaveCamPos();
    EXPECT_EQ(Cameras::LoadCamPos(), Vec3(300, 0, 400));
    view.BoundMax = {200, 0, 200};  // a place outside the bounds is neither used nor kept
    EXPECT_EQ(Cameras::LoadCamPos(), view.StartPos());
    Cameras::ClearCamPos();
    // The saved place would be within the bounds again, so getting the start position shows that
    // it was cleared.
    view.BoundMax = {1024, 0, 1024};
    EXPECT_EQ(Cameras::LoadCamPos(), view.StartPos());
}

}  // namespace
}  // namespace game
