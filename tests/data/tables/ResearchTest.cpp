/*
 * Checks the lookups of lab and guild research on small sample tables. A loaded sample is
 * reachable from elsewhere too: QdtManager finds lab rows by category, KIND and LV, and guild
 * research follows its Skills into the buff table. A test therefore loads the tables that a lookup
 * leans on before it asks.
 */
#include <gtest/gtest.h>

#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Research, HasLevelsOfABattlePower) {
    const auto& lab = LoadSample<COMMON_LAB_INFO>(R"(
        [TABLE]
        KIND  LV  Category  RequirementsOR        BattlePower
        7     1   2         -                     10
        7     2   2         (Lab.8:1)(Lab.9:1)    25
        7     5   2         -                     40
        8     1   5         -                     10
    )");
    const auto* const content = QdtManager::GetQDT<IQDTIdentity>(EnumCategory::Lab, 7, 2);
    // The row comes back as a bare identity. Its level and its battle power belong to separate
    // interfaces, and a cast to one that the row lacks would give null.
    const auto* const level = dynamic_cast<const IQDTTechTreeObject*>(content);
    ASSERT_TRUE(level);
    EXPECT_EQ(level->GetLevel(), 2);
    EXPECT_EQ(level->GetRequirementsOR().size(), 2u);
    EXPECT_EQ(dynamic_cast<const IQDTBattlePowerObject*>(content)->GetBattlePower(), 25);

    // The highest LV counts, not the number of rows: levels 1, 2 and 5 give 5. The training count
    // below does count rows, so the same three give 3.
    EXPECT_EQ(lab.GetMaxLevel(7), 5);
    EXPECT_EQ(lab.GetMaxLevel(9), 0);
    EXPECT_EQ(lab.GetMaxTraningCountInLabCategory(eLabCategory::Battle), 3);
    EXPECT_EQ(lab.GetMaxTraningCountInLabCategory(eLabCategory::Hero), 0);
}

TEST(Research, FindsThePageOfACategory) {
    const auto& lab = LoadSample<COMMON_LAB_INFO>(R"(
        [ACTIVETABLE]
        KIND  Acceleration
        1     Learn_Battle
        2     Learn_UnitAdvantage
        3     Learn_Battleadvanced
        4     Learn_Battle
    )");
    const auto page = [&](eLabCategory category) {
        const auto* const row = lab.GetActiveTableByLabCategory(category);
        return row ? row->KIND : 0;
    };
    // Rows 1 and 4 both name Battle, and the first one wins. Battleadvanced must be compared in
    // full, or it would end at row 1 as well.
    EXPECT_EQ(page(eLabCategory::Battle), 1);
    EXPECT_EQ(page(eLabCategory::Battleadvanced), 3);
    EXPECT_EQ(page(eLabCategory::UnitAdvantage), 2);
    EXPECT_EQ(page(eLabCategory::GuildGrow), 0);
}

TEST(Research, OfAGuildTellsWhatAllowsMoreOfABuilding) {
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Properties
        1     (CapacityStructure.702:ADD:1)
        2     (CapacityStructure.701:ADD:1)(CapacityStructure.714:ADD:1)(CapacityStructure.705:ADD:1)
        3     (MaxLife.705:ADD:1)
    )");
    const auto& guild = LoadSample<COMMON_GUILD_RESEARCH_INFO>(R"(
        [TABLE]
        KIND  LV  Type  Skills
        30    1   20    (Buff.2)
        10    3   20    (Buff.99)(Buff.3)(Buff.2)(Buff.1)
        10    2   20    -
        10    1   20    (Buff.2)
        20    1   21    (Buff.2)
        40    1   20    (Buff.1)
        [DEFAULT]
        KIND  Category
        10    20
        20    21
        30    20
    )");
    using Levels = std::vector<std::pair<std::int64_t, std::int64_t>>;
    const auto found = [&](EnumGuildBuildingKind building) {
        Levels levels;
        for (const auto* const row : guild.GetCapacityResearchInfo(building)) levels.emplace_back(row->KIND, row->LV);
        return levels;
    };
    // Rows come sorted by KIND and then LV, whatever their order in the table. Level 3 of kind 10
    // also holds Buff.1, which is all that row 40 has, yet it isn't listed for ControlTower:
    // Buff.2 comes earlier and settles the building, while the absent Buff.99 and the MaxLife of
    // Buff.3 are passed over.
    EXPECT_EQ(found(EnumGuildBuildingKind::ResourceFood), (Levels{{10, 1}, {10, 3}, {30, 1}}));
    EXPECT_EQ(found(EnumGuildBuildingKind::ControlTower), (Levels{{40, 1}}));
    EXPECT_EQ(found(EnumGuildBuildingKind::Invalid), Levels());

    // The category comes from DEFAULT: kinds 10 and 30 add three rows and one. Kind 40 has Type 20
    // too, but no default row, so it adds nothing.
    EXPECT_EQ(guild.GetMaxTraningCountInLabCategory(eLabCategory::GuildGrow), 4);
    EXPECT_EQ(guild.GetMaxTraningCountInLabCategory(eLabCategory::GuildFacility), 0);
}

}  // namespace
}  // namespace game
