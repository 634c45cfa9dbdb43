/*
 * Checks what the building tables derive from their rows: costs and properties merged from lists
 * and single columns, rows found by level and sublevel, the radar level that reaches an object,
 * and the castle level that opens a squad slot. Several samples have their rows out of order, so a
 * lookup that relied on the order in the table would fail.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Copies the list into a vector, so that a whole list can be compared with the expected IDs in one
// step.
std::vector<ObjID> All(List<ObjID> ids) {
    return {ids.begin(), ids.end()};
}

TEST(Buildings, CostWhatTheirListAndTheirColumnsSay) {
    // Loading itself writes the messages counted at the end, so older ones have to go first.
    engine::takeLog();
    const auto& table = LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  Consumptions               Food  Oil  Dollar  Properties                TimeUpgrade
        1     1      -                          100   0    -5      -                         0
        1     2      -                          0     0    0       (BaseDamage.1006:2:7)     60
        1     3      (Resource.1:7)(Item.5:1)   100   50   0       (TimeUpgrade.101:1:30)    60
    )");
    const ObjID food(EnumCategory::Resource, EnumResourcePoint::Food, 100);
    const ObjID oil(EnumCategory::Resource, EnumResourcePoint::Oil, 50);
    const ObjID time(EnumBuffCategory::TimeUpgrade, EnumCategory::Building, EnumBuffOperator::BASE, 60);

    EXPECT_EQ(All(table.GetTABLE(1, 1)->Consumptions), (std::vector{food}));
    EXPECT_TRUE(table.GetTABLE(1, 1)->Properties.empty());
    EXPECT_TRUE(table.GetTABLE(1, 2)->Consumptions.empty());
    EXPECT_EQ(table.GetTABLE(1, 2)->Properties.size(), 2u);
    // The column wins over the list: food costs 100, not 7. The item keeps its place in front, and
    // the resources from the columns follow. In the same way the time is 60 and not 30. Columns
    // with 0 or less, such as the Dollar of row 1, add nothing.
    EXPECT_EQ(All(table.GetTABLE(1, 3)->Consumptions), (std::vector{ObjID(EnumCategory::Item, 5, 1), food, oil}));
    EXPECT_EQ(All(table.GetTABLE(1, 3)->Properties.GetValues(time.ContentID())), (std::vector{time}));
    EXPECT_EQ(engine::takeLog().size(), 2u);  // for row 3, whose lists contradict its Food and TimeUpgrade
}

TEST(Buildings, AreFoundByStepLevelAndNeed) {
    const auto& table = LoadSample<COMMON_BUILDING_INFO>(R"(
        [CONST]
        DEFAULT_SUBLEVEL  1
        [TABLE]
        KIND  Level  SubLevel  BattlePower
        7     3      0         30
        7     3      1         31
        7     1      1         11
        7     9      1         91
        [DEFAULT]
        KIND  LockedRequirements
        7     (Building.1:40)
        8     (Building.1:5)(ExploreBattle.40:1)
    )");
    // No sublevel is given, so DEFAULT_SUBLEVEL picks the row with 31 rather than the first one
    // with 30.
    EXPECT_EQ(table.GetTABLE(7, 3)->BattlePower, 31);
    EXPECT_EQ(QdtManager::GetQDT<IQDTIdentity>(EnumCategory::Building, 7, 9, 1)->GetLevel(), 9);
    EXPECT_EQ(table.GetMinLevel(7), 1);
    EXPECT_EQ(table.GetMaxLevel(7), 9);
    EXPECT_EQ(table.GetMaxLevel(8), 0);
    // Only an ExploreBattle requirement counts. Building 7 has a 40 too, but there it is the level
    // of another building.
    EXPECT_EQ(table.GetBuildingKindByLockedRequirement(40), eBuildingKind(8));
    EXPECT_EQ(table.GetBuildingKindByLockedRequirement(41), eBuildingKind::INVALID);
}

TEST(Buildings, FindTheRadarThatReachesAnObject) {
    auto& table = LoadSample<COMMON_BUILDING_INFO>(R"(
        [TABLE]
        KIND  Level  SubLevel  Max_target_level
        5     0      1         5
        5     3      0         30
        5     1      0         10
        5     1      1         18
        5     2      1         20
        5     4      0         40
    )");
    engine::takeLog();
    // Only rows with sublevel 0 count for the radar. Levels 0 and 2 have none and are reported,
    // but the other levels must still work.
    table.PostLoad();
    const auto log = engine::takeLog();
    ASSERT_EQ(log.size(), 2u);
    EXPECT_TRUE(log[0].ends_with("Radar Table Not Found. Level : 0"));
    EXPECT_TRUE(log[1].ends_with("Radar Table Not Found. Level : 2"));
    // The lowest level that reaches far enough is taken. For 15 that is level 3 with 30, since the
    // 18 and 20 belong to rows of sublevel 1. Beyond 40 the answer is -1.
    const std::pair<int, int> cases[] = {{0, 1}, {10, 1}, {15, 3}, {30, 3}, {31, 4}, {41, -1}};
    for (const auto& [objectLevel, radarLevel] : cases) {
        EXPECT_EQ(table.GetSearchableRadarLevel(objectLevel), radarLevel) << objectLevel;
    }
}

TEST(Buildings, TellTheCastleLevelThatOpensASquadSlot) {
    const auto& table = LoadSample<COMMON_BUILDING_CASTLE_INFO>(R"(
        [TABLE]
        LV  SquadSlotCount
        10  5
        2   2
        1   2
        5   3
        6   0
    )");
    // Slots count from 0, so slot 2 needs three of them and opens at level 5. Slot 1 opens at
    // level 1, the lowest with two. No level has a sixth slot, so slot 5 gives -1, as does a
    // negative one.
    const std::pair<int, int> cases[] = {{-1, -1}, {0, 1}, {1, 1}, {2, 5}, {3, 10}, {4, 10}, {5, -1}};
    for (const auto& [slot, level] : cases) EXPECT_EQ(table.GetSquadSlotUnlockLV(slot), level) << slot;
}

}  // namespace
}  // namespace game
