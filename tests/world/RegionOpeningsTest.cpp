/*
 * Checks what the field shows of regions that are closed until a given time: the wall they open
 * at, the countdown plate, the narrowed view and the show of an opening. The planning test calls a
 * static function with plain cells. The others hand the region manager a serialized message like
 * the server's, let time pass for the controllers to take it up, and then look at the scene
 * objects.
 */
#include "core/jobs/Held.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "engine/Animator.h"
#include "model/field/LockRegionManager.h"
#include "ui/hud/GUI_HUD_Field_BubbleText.h"
#include "world/FieldViewsFixture.h"
#include "world/field/LimitRegionController.h"
#include "world/field/LockRegionController.h"

namespace game {
namespace {

struct RegionOpenings : FieldViews {
    static void Close(const ObjID& region, const CellRect& area, int seconds) {
        // The end counts from now, so 3600 keeps a region closed for the whole test and -1 makes
        // one whose time is already over.
        const std::int64_t end = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()) + seconds;
        const auto& [first, width, height] = area;
        // The corners are inclusive, hence the minus one: {{100, 90}, 41, 41} is written as Left
        // 100, Bottom 90, Right 140, Top 130.
        const auto bytes = ToBytes(answer::INFO_FIELD_LOCK_REGION{
            .GameObjID = region,
            .ServerID = LocalData::ServerID,
            .MapLength = FieldCell::kMapSize,
            .Properties = *Format(R"({{"Left":{0},"Bottom":{1},"Right":{2},"Top":{3},"EndTime":{4}}})", first.x,
                                  first.y, first.x + width - 1, first.y + height - 1, end)});
        Field::LockRegionManager().Upsert(*Nested<proto::INFO_FIELD_LOCK_REGION>(bytes));
    }
};

TEST_F(RegionOpenings, ShowTheNearestWall) {
    using Opening = LockRegionController::Opening;
    const CellRect area{{100, 200}, 101, 101};  // its last cell is (200, 300)
    // The wall is the area's cell nearest to the base. From (20, 250), x rises to 100 and y stays,
    // as 250 lies within 200 to 300; from (500, 500) both fall to the last cell.
    const struct {
        const char* name;
        FieldCell base, wall;
        // Two entries start at the same place. Near a corner that place is the corner itself: the
        // wall is at (100, 216), yet the smoke begins 16 cells below it at (100, 200).
        std::vector<FieldCell> smoke;  // where the smoke begins
    } cases[] = {
        {"from the left", {20, 250}, {100, 250}, {{100, 250}, {100, 250}}},
        {"near a corner", {20, 216}, {100, 216}, {{100, 200}, {100, 200}}},
        {"beyond a corner", {500, 500}, {200, 300}, {{200, 300}, {200, 300}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const Opening plan = LockRegionController::PlanOpening(area, c.base);
        EXPECT_EQ(plan.wall, c.wall);
        std::vector<FieldCell> smoke;
        for (const auto& [place, direction] : plan.smoke) smoke.push_back(place);
        EXPECT_EQ(smoke, c.smoke);
    }
}

// A plate over the region counts down as long as the player looks there.
TEST_F(RegionOpenings, AreAwaitedWhereThePlayerLooks) {
    using Bubble = GUI_HUD_Field_BubbleText;
    Close(ObjID(EnumCategory::LockRegion, 3), {{100, 90}, 41, 41}, 3600);
    pass(1.1);
    const Bubble* const bubble = plates.FindOpenedDisplay<Bubble>();
    ASSERT_TRUE(bubble);
    EXPECT_EQ(bubble->m_lblTitle->text, "COMMON_UI_TERRITORY_EXPAND_01");
    // Cell x and y are world x and z, so this looks far past the region's last cell, (140, 130).
    GameCameraController::SetPosition({300, 0, 300});
    pass(1.1);
    EXPECT_FALSE(plates.FindOpenedDisplay<Bubble>());
}

TEST_F(RegionOpenings, AreNarrowedByTheEdgeOfTheMap) {
    using Bubble = GUI_HUD_Field_BubbleText;
    const auto bytes = ToBytes(answer::INFO_FIELD_LOCK_REGION{
        .GameObjID = ObjID(EnumCategory::EdgeLimitRegion, 1),
        .ServerID = LocalData::ServerID,
        .MapLength = FieldCell::kMapSize,
        .Properties = *Format(R"({{"MinValue":98,"MaxValue":108,"Step":10,"Duration":1,"BeginTime":{0}}})",
                              Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()) - 58)});
    Field::LockRegionManager().Upsert(*Nested<proto::INFO_FIELD_LOCK_REGION>(bytes));
    const auto& edge = *root->object().find("edge")->get<LimitRegionController>();
    const CamComponent& view = GameCameraController::Find<CamComponent_Seamless>();
    pass(1.1);
    // Without a limit the bounds begin at -10, as the end of this test shows, so the view may
    // reach 10 past the edge. With the edge at MinValue that gives 98 - 10 = 88.
    EXPECT_EQ(view.BoundMin, Vec3(88, 0, 88));
    EXPECT_EQ(view.BoundMax, Vec3(936, 0, 936));
    EXPECT_TRUE(edge.WarrningLine->active());
    EXPECT_TRUE(plates.FindOpenedDisplay<Bubble>());
    // Clearing the manager has to undo all three effects, while the edge object itself stays and
    // is still read below.
    Field::LockRegionManager().Clear();
    pass(1.1);
    EXPECT_EQ(view.BoundMin, Vec3(-10, 0, -10));
    EXPECT_FALSE(edge.WarrningLine->active());
    EXPECT_FALSE(plates.FindOpenedDisplay<Bubble>());
}

TEST_F(RegionOpenings, KeepTheirFogWhereTheirWallsAreTooSmall) {
    Close(ObjID(EnumCategory::LockRegion, 3), {{100, 90}, 41, 41}, 3600);
    pass(1.1);
    const SceneObject& region = *root->object().find("regions")->children().front();
    for (const float zoom : {SeamlessManager::ZoomMax, SeamlessManager::ZoomNear}) {
        SeamlessManager::RefreshLOD(zoom);
        EXPECT_TRUE(region.active());
        EXPECT_EQ(region.find("wallRoot")->active(), zoom == SeamlessManager::ZoomNear);
    }
    // The same ID with an end in the past updates the region instead of adding one. The reference
    // taken above stays in use, so the region has to be hidden here and not destroyed.
    Close(ObjID(EnumCategory::LockRegion, 3), {{100, 90}, 41, 41}, -1);
    pass(1.1);
    EXPECT_FALSE(region.active());
}

TEST_F(RegionOpenings, LetGoWhenAnOpeningBreaksOff) {
    Close(ObjID(EnumCategory::LockRegion, 3), {{10, 20}, 21, 21}, -1);
    // The opening is broken off in each of its steps, and after the last.
    for (const double seconds : {0.5, 3.0, 9.0, 11.0, 13.0}) {
        SCOPED_TRACE(seconds);
        // The job has an object of its own outside the regions. Switching those off must therefore
        // end the opening and also release the job that waits for it.
        auto& job = (new SceneObject("job"))->add<Animator>();
        const RoutineHandle showing = job.run(LockRegionController::ShowOpening(ObjID(EnumCategory::LockRegion, 3)));
        SceneObject& regions = *root->object().find("regions");
        pass(0.1);
        EXPECT_TRUE(regions.children().front()->active());  // the region's walls show once more
        pass(seconds - 0.1);
        EXPECT_EQ(Held::Is(Hold::Touches), seconds < 12);
        EXPECT_EQ(regions.children().front()->active(), seconds < 12);
        regions.setActive(false);
        step(), step();
        EXPECT_FALSE(Held::Is(Hold::Touches));
        EXPECT_FALSE(showing);  // it has ended, so whoever waits for it goes on
        regions.setActive(true);
    }
}

}  // namespace
}  // namespace game
