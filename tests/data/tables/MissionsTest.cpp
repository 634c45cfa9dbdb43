/*
 * Checks what the mission table takes from other tables and works out itself: missions merged in
 * from special events, the achievement before a given one, and the rewards to take back. Merging
 * and achievement links are tested after PostLoad. The other tables are shared instances, so each
 * must be loaded or destroyed beforehand.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_SPECIAL_EVENT_MISSION_INFO.h"
#include "engine/Log.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Missions, HaveThoseOfSpecialEventsAmongThem) {
    LoadSample<COMMON_SPECIAL_EVENT_MISSION_INFO>(R"(
        [TABLE]
        KIND        MissionType  NameTextKey  SpritePortraitKey  Rewards        RewardRequirements
        2           901          TAKEN        face               -              -
        4294967295  902          CAMP         face               (Resource.1:5) (Mission.1)
    )");
    auto& missions = LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  NameTextKey
        2     1            MAIN
        1     902          OTHER
    )");
    // Drops messages from loading, so that the single entry expected below comes from PostLoad.
    engine::takeLog();
    missions.PostLoad();
    const auto log = engine::takeLog();
    ASSERT_EQ(log.size(), 1u);  // about the key that exists already
    EXPECT_NE(log[0].find("Duplicated Key 2"), log[0].npos) << log[0];

    // Two rows of its own and one from the events; for KIND 2 the existing row wins.
    EXPECT_EQ(missions.GetTABLE().size(), 3u);
    EXPECT_EQ(missions.GetTABLE(2)->NameTextKey, "MAIN");
    // This KIND is 2^32 - 1, too large for a signed 32-bit integer.
    const auto* const camp = missions.GetTABLE(4294967295);
    ASSERT_TRUE(camp);
    EXPECT_EQ(camp->NameTextKey, "CAMP");
    EXPECT_EQ(camp->Rewards.size(), 1u);
    // Rewards are carried over into the merged row, but RewardRequirements are not.
    EXPECT_TRUE(camp->RewardRequirements.empty());
    const auto ofType = missions.GetTableByMissionType(static_cast<EnumMissionType>(902));
    ASSERT_EQ(ofType.size(), 2u);
    EXPECT_EQ(&ofType[1], camp);
}

TEST(Missions, KnowWhichAchievementTheyContinue) {
    // Event rows left by another test would otherwise be merged in by PostLoad.
    COMMON_SPECIAL_EVENT_MISSION_INFO::DestroyInstance();
    auto& missions = LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  MissionType  NextMissions
        9     1            (Mission.12)
        10    3            (Mission.11)(Mission.12)(Mission.99)
        11    3            (Mission.12)
        12    3            -
    )");
    missions.PostLoad();
    EXPECT_EQ(missions.GetPrevAchievementKind(10), 0);
    EXPECT_EQ(missions.GetPrevAchievementKind(11), 10);
    EXPECT_EQ(missions.GetPrevAchievementKind(12), 10);  // the first achievement that names it; 9 is no achievement
    EXPECT_EQ(missions.GetPrevAchievementKind(99), 0);
}

TEST(Missions, TakeBackRewardsOfTheChaptersReached) {
    LoadSample<COMMON_MISSION_GROUP_INFO>(R"(
        [TABLE]
        KIND  Missions
        1     (Mission.1)
        2     (Mission.2)(Mission.5)
        3     (Mission.3)
    )");
    const auto& missions = LoadSample<COMMON_MISSION_INFO>(R"(
        [TABLE]
        KIND  SelectRewardsDelete
        8     (Item.80)
        1     (Item.10)(Item.11)
        5     -
        3     (Item.30)
        2     (Item.10)
    )");
    const auto kinds = [&](std::int64_t mission) {
        std::vector<std::uint64_t> found;
        for (const ObjID& reward : missions.GetRewardsDeleteList(mission)) found.push_back(reward.KIND());
        return found;
    };
    EXPECT_EQ(kinds(8), (std::vector<std::uint64_t>{80}));          // it belongs to no chapter
    // Rows are walked in table order: 8 gives 80, 1 gives 10 and 11, 5 gives nothing, and 3 ends
    // the walk. Mission 2 is not reached, though it shares chapter 2 with 5.
    EXPECT_EQ(kinds(5), (std::vector<std::uint64_t>{80, 10, 11}));  // the list ends at the first later chapter
    // No chapter is later than 3, so every row adds its rewards, and Item.10 stays in twice.
    EXPECT_EQ(kinds(3), (std::vector<std::uint64_t>{80, 10, 11, 30, 10}));
}

}  // namespace
}  // namespace game
