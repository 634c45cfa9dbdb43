/*
 * Stages of the laboratory are looked up by level and by kind, and the reward of a day by its
 * score. The samples are out of order or overlap on purpose, to show which row wins. Lookups that
 * find nothing answer with -1 or null.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(ForgottenLaboratory, HasStagesOnLevels) {
    const auto& laboratory = LoadSample<COMMON_FORGOTTENLABORATORY_INFO>(R"(
        [TABLE]
        KIND  LevelOfDifficulty  HeroRestrictionKIND
        5     1                  2
        3     1                  9
        7     2                  0
        4     2                  0
        [RESTRICTIONTABLE]
        KIND
        2
    )");
    std::vector<std::int64_t> stages;
    for (const auto& stage : laboratory.GetKindOfLevel(1)) stages.push_back(stage.KIND);
    EXPECT_EQ(stages, (std::vector<std::int64_t>{5, 3}));
    EXPECT_EQ(laboratory.GetFirstKindOnLevel(1), 5);
    EXPECT_EQ(laboratory.GetFirstKindOnLevel(3), -1);
    EXPECT_EQ(laboratory.GetLevelByKIND(7), 2);
    EXPECT_EQ(laboratory.GetLevelByKIND(6), -1);
    // The next stage goes by KIND, not by place: row 7 stands directly behind 3, yet 4 is next.
    // For the same reason 7 has no next stage although 4 stands behind it.
    EXPECT_EQ(laboratory.GetNextTable(3), laboratory.GetTABLE(4)) << "on the next level";
    EXPECT_FALSE(laboratory.GetNextTable(7));

    // True means that the row named by HeroRestrictionKIND exists: stage 5 names 2, which is
    // there. Stage 3 names 9 and stage 7 names 0, and neither is.
    EXPECT_TRUE(laboratory.IsEmptyRestriction(5));
    EXPECT_FALSE(laboratory.IsEmptyRestriction(3)) << "a restriction that isn't there";
    EXPECT_FALSE(laboratory.IsEmptyRestriction(7));
}

TEST(ForgottenLaboratory, RewardsTheDay) {
    const auto& laboratory = LoadSample<COMMON_FORGOTTENLABORATORY_INFO>(R"(
        [CONST]
        DEFAULT_VIEW_DAILY_REWARD_KIND  2
        [DAILYREWARDTABLE]
        KIND  MinScore  MaxScore
        1     0         99
        2     100       199
        3     150       250
    )");
    struct Case {
        int score;
        std::int64_t reward;
    };
    // Both ends of a range belong to it. Scores from 150 to 199 fit rows 2 and 3, and the first
    // row wins, so 199 still gives 2 and 200 gives 3.
    for (const Case& c : {Case{-1, 0}, {0, 1}, {99, 1}, {100, 2}, {199, 2}, {200, 3}, {251, 0}}) {
        SCOPED_TRACE(c.score);
        const auto* const reward = laboratory.GetDailyRewardScoreTable(c.score);
        EXPECT_EQ(reward ? reward->KIND : 0, c.reward);
    }
    EXPECT_EQ(laboratory.GetDefaultDailyRewardTable()->KIND, 2);
}

}  // namespace
}  // namespace game
