#include <gtest/gtest.h>

#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(MissionGroups, AreFoundByTheirMissions) {
    const auto& groups = LoadSample<COMMON_MISSION_GROUP_INFO>(R"(
        [TABLE]
        KIND  Missions
        2     (Mission.10)(Mission.11)
        1     (Mission.11)(Mission.12:1)(Item.13)
    )");
    EXPECT_EQ(groups.GetMissionGroupKIND(11), 2);
    EXPECT_EQ(groups.GetMissionGroupKIND(12), 0);  // an id with a value means something else
    EXPECT_EQ(groups.GetMissionGroupKIND(13), 0);
}

}  // namespace
}  // namespace game
