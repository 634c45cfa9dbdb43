/*
 * Checks when lock regions open and which cells and rectangles they block, and how the edge region
 * grows with time. The fixture serializes a server message, parses it back and puts it straight
 * into the manager, which the tests then query. End and begin times are offsets from a clock
 * reading taken when the fixture is built. The Field singleton is destroyed before and after a
 * test, so no region leaks into the next one.
 */
#include <gtest/gtest.h>

#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "net/answer/INFO_FIELD.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_FIELD.h"

namespace game {
namespace {

struct LockRegions : testing::Test {
    // The comma operator destroys the old Field before the manager is fetched, so the reference
    // belongs to the Field of this test and dies with it in the destructor.
    LockRegionManager& regions = (Field::DestroyInstance(), Field::LockRegionManager());
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());

    LockRegions() { LocalData::ServerID = 3; }
    ~LockRegions() override {
        Field::DestroyInstance();
        LocalData::ServerID = 0;
    }
    void Send(const ObjID& id, const std::string& properties, int server = 3) {
        const auto bytes = ToBytes(answer::INFO_FIELD_LOCK_REGION{
            .GameObjID = id, .ServerID = server, .MapLength = 100, .Properties = properties});
        regions.Upsert(*Nested<proto::INFO_FIELD_LOCK_REGION>(bytes));
    }
    void Lock(int kind, std::int64_t seconds, int server = 3) {
        Send(ObjID(EnumCategory::LockRegion, kind),
             R"({"Left":10,"Bottom":20,"Right":30,"Top":40,"EndTime":)" + std::to_string(now + seconds) + "}", server);
    }
};

TEST_F(LockRegions, OpenWhenTheirTimeHasCome) {
    struct Case {
        std::int64_t seconds;
        EnumLockRegionStatus status;
    };
    using enum EnumLockRegionStatus;
    // Region 1 is sent again with less time left, and the status steps on from Active_Remain_1 to
    // DeActived. The cell {30, 40} is the Right and Top corner, so the bounds themselves count as
    // inside while the region is active.
    for (const Case& c : {Case{3700, Active_Remain_1},
                          {3500, Active_Remain_2},
                          {1700, Active_Remain_3},
                          {500, Active_Remain_4},
                          {50, Active_Remain_5},
                          {-1, DeActived}}) {
        Lock(1, c.seconds);
        const auto region = regions.GetDataByKIND<LockRegionObj>(1);
        EXPECT_EQ(region->CalcLockRegionStatus(), c.status) << c.seconds;
        EXPECT_EQ(regions.IsInside(FieldCell{30, 40}), c.status != DeActived);
    }
    Lock(2, 500);
    Lock(3, 400);
    Lock(4, 300, 9);  // on another server
    // Region 1 has expired and region 4 belongs to server 9 while LocalData::ServerID is 3, so
    // region 3 with 400 seconds wins over region 2 with 500.
    EXPECT_EQ(regions.GetMinmumRemainTime_UnLockRegionData()->MyObjID.KIND(), 3u);
    // Properties that cannot be parsed must not cost region 3 its known end time, or region 2
    // would be the answer.
    Send(ObjID(EnumCategory::LockRegion, 3), "no JSON");
    EXPECT_EQ(regions.GetMinmumRemainTime_UnLockRegionData()->MyObjID.KIND(), 3u);
}

TEST_F(LockRegions, KeepWhatWouldStandInThem) {
    Lock(1, 500);
    struct Case {
        const char* name;
        CellRect rect;
        bool overlaps, isInside, overlapsBorder;
    };
    // A rectangle is its lowest cell, width and height. From x = 8 a width of 2 covers 8 and 9 and
    // misses Left = 10, while from x = 9 it covers 10 as well.
    const Case cases[] = {
        {"in the middle", {{15, 25}, 3, 3}, true, true, false},
        {"across its side", {{28, 25}, 6, 3}, true, false, true},
        {"left of it", {{7, 25}, 2, 2}, false, false, false},
        {"right beside it", {{8, 25}, 2, 2}, false, false, false},
        {"with its last cell", {{9, 25}, 2, 2}, true, false, true},
        {"far above", {{15, 41}, 3, 3}, false, false, false},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(regions.IsOverLap(c.rect), c.overlaps) << c.name;
        EXPECT_EQ(regions.IsInside(c.rect), c.isInside) << c.name;
        EXPECT_EQ(regions.IsOverLapBorder(c.rect), c.overlapsBorder) << c.name;
    }
}

TEST_F(LockRegions, TheEdgeGrowsStepByStep) {
    // With steps of one minute, 70 seconds after the start one step is done: 2 + 3 = 5 now, 8
    // next, and 120 - 70 = 50 seconds until then. Before the start the size is MinValue.
    const auto begin = [&](std::int64_t seconds) {
        Send(ObjID(EnumCategory::EdgeLimitRegion, 1),
             R"({"MinValue":2,"MaxValue":9,"Step":3,"Duration":1,"BeginTime":)" + std::to_string(now + seconds) + "}");
        return regions.GetEdgeLimitRegion();
    };
    EXPECT_EQ(begin(500)->CurrSize(), 2);
    EXPECT_EQ(begin(-70)->CurrSize(), 5);
    EXPECT_EQ(begin(-70)->NextSize(), 8);
    EXPECT_NEAR(begin(-70)->CalcRemainTime() / 1s, 50, 1);
    // At size 5 on a map of length 100 the edge takes 0 to 4 and 95 to 99 on both axes, so 5 and
    // 94 are the first free cells.
    for (const FieldCell corner : {FieldCell{0, 0}, {99, 0}, {99, 99}, {0, 99}, {4, 50}, {50, 95}}) {
        EXPECT_TRUE(regions.IsInside(corner)) << corner.x << "," << corner.y;
    }
    EXPECT_FALSE(regions.IsInside(FieldCell{5, 50}) || regions.IsInside(FieldCell{50, 94}));
    EXPECT_TRUE(begin(-7000)->IsMaximum());
}

}  // namespace
}  // namespace game
