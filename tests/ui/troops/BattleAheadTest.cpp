// What the player learns about a battle before the squads leave for it.
#include "data/DataFolder.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "net/answer/INFO_TERRAIN.h"
#include "net/messages/Nested.h"
#include "tools/TableWriter.h"
#include "ui/troops/DepartureMode.h"

namespace game {
namespace {

struct BattleAhead : DataFolder {
    // Map 1 has a prediction point and a file with its teams; map 2 has neither, so it can't be
    // predicted.
    BattleAhead() {
        LoadSample<COMMON_BATTLE_MAP_INFO>(R"(
            [TABLE]
            KIND  PredictionPoint  BattleMapInfoFilename
            1     10000            gorge
            2     0                -)");
    }
};

TEST_F(BattleAhead, IsPredictedByPower) {
    LoadSample<COMMON_CONST_INFO>(R"(
        [CONST]
        PREDICTION_POINT_OVER_1   2000
        PREDICTION_POINT_MATCH    0
        PREDICTION_POINT_UNDER_1  -2500
        PREDICTION_POINT_UNDER_2  -5000)");
    // Each threshold belongs to the better result: 12,000 is 2000 over the point of 10,000 and
    // gives OVER2, while 11,998 gives OVER1. In the same way 7,500 is still MATCH at -2500, and
    // 7,498 falls to UNDER1.
    const std::pair<int, const char*> cases[] = {{12'000, "OVER2"}, {11'998, "OVER1"}, {10'000, "OVER1"},
                                                 {9'998, "MATCH"},  {7'500, "MATCH"},  {7'498, "UNDER1"},
                                                 {5'000, "UNDER1"}, {4'998, "UNDER2"}};
    for (const auto& [power, text] : cases) {
        EXPECT_EQ(Predict(power, 1), std::string("COMMON_BATTLE_PREDICTION_MAIN_") + text) << power;
    }
    // Without power, or on a map whose point is 0, there is no prediction.
    EXPECT_EQ(Predict(0, 1), "");
    EXPECT_EQ(Predict(10'000, 2), "");
}

TEST_F(BattleAhead, ShowsTheStrongestEnemyOfEachCategory) {
    using enum EnumCategory;
    LoadSample<COMMON_UNIT_SOLDIER_INFO>("[TABLE]\nKIND Tier\n1 1\n2 3\n3 3\n9 7");
    LoadSample<COMMON_UNIT_AIRCRAFT_INFO>("[TABLE]\nKIND Tier\n4 2");
    const auto team = [](std::int16_t side, const std::vector<ObjID>& units) {
        answer::INFO_TERRAIN_SQUAD squad;
        for (const ObjID& unit : units) squad.Units.push_back({.UniqueID = unit});
        return answer::INFO_TERRAIN_TEAM{.TeamSide = side, .Squads = {squad}};
    };
    // Side 2 is the enemy, so soldier 9 doesn't count in spite of his tier 7. Of the two soldiers
    // of tier 3 the first listed is taken, and he comes before the aircraft though that is listed
    // first; the tier becomes the third number of the ID.
    const auto map = ToBytes(answer::INFO_TERRAIN_DATA{
        .Team = {team(1, {ObjID(Soldier, 9)}),
                 team(2, {ObjID(Aircraft, 4), ObjID(Soldier, 1), ObjID(Soldier, 2), ObjID(Soldier, 3)})}});
    // The name has to match BattleMapInfoFilename of map 1, or the teams aren't found.
    Write("map/battle/gorge.bytes", {reinterpret_cast<const char*>(map.data()), map.size()});
    EXPECT_EQ(StrongestEnemies(1), (std::vector{ObjID(Soldier, 2, 3), ObjID(Aircraft, 4, 2)}));
}

}  // namespace
}  // namespace game
