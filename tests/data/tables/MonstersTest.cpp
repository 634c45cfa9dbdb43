/*
 * Checks that the monsters of one type can be walked by rising level, and that types and asset
 * names can be queried.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_MONSTER_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Monsters, AreFoughtByTheirLevels) {
    const auto& monsters = LoadSample<COMMON_MONSTER_INFO>(R"(
        [TABLE]
        KIND  Level  Type  AssetName
        5     5      2     wolf
        1     1      2     wolf
        3     3      2     bear
        9     2      3     bear
        4     3      2     -
    )");
    std::vector<std::int64_t> kinds;
    for (const auto* monster = monsters.GetFirstLevelMonsterData(EnumMonsterType::Elite); monster;
         monster = monsters.GetNextLevelMonsterData(monster->KIND)) {
        kinds.push_back(monster->KIND);
    }
    // Monsters 3 and 4 share level 3, and neither is skipped; 9 has another type. After 5 the
    // lookup returns null, which ends the loop.
    EXPECT_EQ(kinds, (std::vector<std::int64_t>{1, 3, 4, 5}));
    EXPECT_FALSE(monsters.GetFirstLevelMonsterData(EnumMonsterType::Normal));
    EXPECT_FALSE(monsters.GetNextLevelMonsterData(7));

    EXPECT_TRUE(monsters.IsEmpire(9));
    EXPECT_FALSE(monsters.IsEmpire(1));
    EXPECT_EQ(monsters.GetMonsterType(7), EnumMonsterType::Invalid);

    std::vector<std::string_view> names;
    monsters.ForeachAssetNames([&](std::string_view name) { names.push_back(name); });
    // Each name is passed once, in sorted order; monster 4 has no asset and adds the empty one.
    EXPECT_EQ(names, (std::vector<std::string_view>{"", "bear", "wolf"}));
}

}  // namespace
}  // namespace game
