/*
 * Small tables written as text show how commander and chronicle lookups answer. Each test loads
 * its own sample with LoadSample and questions the table that comes back. The rows are chosen so
 * that a lookup that trusts their order, or a wrong column, gives itself away.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Commander, HasAHighestLevel) {
    // The highest level, 50, stands between the others, so neither the first nor the last row
    // gives the answer.
    const auto& table = LoadSample<COMMON_COMMANDER_INFO>("[TABLE]\nLV BattlePower\n1 10\n50 500\n7 70");
    EXPECT_EQ(table.MaxLevel(), 50);
    const IQDTBattlePowerObject* const level = table.GetTABLE(7);
    EXPECT_EQ(level->GetBattlePower(), 70);
    EXPECT_EQ(LoadSample<COMMON_COMMANDER_INFO>("[TABLE]\nLV").MaxLevel(), 0);
}

TEST(Commander, HasARankWithGrades) {
    const auto& table = LoadSample<COMMON_COMMANDER_INSIGNIA_INFO>(R"(
        [TABLE]
        KIND  RANK  Grade
        1     1     1
        2     2     1
        3     2     2
        4     2     3
        5     3     1
    )");
    using RankGrade = COMMON_COMMANDER_INSIGNIA_INFO::RankGrade;
    // The pair holds the row's grade and the highest grade of its rank: kind 2 is grade 1 in rank
    // 2, whose grades go up to 3.
    EXPECT_EQ(table.GetRankGrade(2), (RankGrade{1, 3}));
    EXPECT_EQ(table.GetRankGrade(4), (RankGrade{3, 3}));
    EXPECT_EQ(table.GetRankGrade(5), (RankGrade{1, 1}));
    EXPECT_EQ(table.GetRankGrade(9), RankGrade());
    // The number is padded to three digits, and a longer one is kept whole.
    EXPECT_EQ(table.GetRANKNameKey(7), "COMMANDER_INSIGNIA_007");
    EXPECT_EQ(table.GetRANKNameKey(1234), "COMMANDER_INSIGNIA_1234");
}

TEST(Chronicle, TellsWhatAStepOpens) {
    const auto& table = LoadSample<COMMON_CHRONICLE_INFO>(R"(
        [TABLENEW]
        KIND  Slot02_Type  Slot02_Index  Slot02_Title
        100   3            4             TITLE
        [CHRONICLECONTENTS]
        Category  KIND  ChronicleStartKIND  ChronicleEndKIND
        4         10    100                 0
        4         12    100                 0
        4         15    101                 100
        11        1     100                 101
    )");
    const auto slots = table.GetTABLENEW(100)->ListSlots();
    EXPECT_EQ(slots[0].Type, 0u);
    EXPECT_EQ(slots[1].Index, 4u);
    EXPECT_EQ(slots[1].Title, "TITLE");
    // Kinds 10 and 12 both start at step 100, and the later row wins.
    EXPECT_EQ(table.GetContentStartData(4, 100)->KIND, 12);
    EXPECT_FALSE(table.GetContentStartData(4, 102));
    // Category 11 is looked up by ChronicleEndKIND instead of the start, so its row answers to 101
    // and not to 100.
    EXPECT_FALSE(table.GetContentStartData(11, 100));
    EXPECT_EQ(table.GetContentStartData(11, 101)->KIND, 1);
}

}  // namespace
}  // namespace game
