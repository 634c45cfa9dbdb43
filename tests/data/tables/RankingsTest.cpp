/*
 * Checks that a ranking is found by who is ranked and by what is counted, with one lookup for the
 * rows of ServerType 1 and another for those of ServerType 6.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_RANKING_INFO.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

TEST(Rankings, AreFoundByWhoIsRankedByWhat) {
    const auto& rankings = LoadSample<COMMON_RANKING_INFO>(R"(
        [TABLE]
        KIND  ServerType  TargetKind  PointType
        501   1           1           10
        500   6           1           10
        502   1           2           62
    )");
    using enum EnumRankingPointType;
    EXPECT_EQ(rankings.GetRankingKind(EnumRankingTargetKind::User, BattlePoint), 501);
    EXPECT_EQ(rankings.GetChronicleGroupRankingKind(EnumRankingTargetKind::User, BattlePoint), 500);
    // Point type 10 has rows for users alone, so a guild gets 0 and not the nearest match.
    EXPECT_EQ(rankings.GetRankingKind(EnumRankingTargetKind::Guild, BattlePoint), 0);
    EXPECT_EQ(rankings.GetRankingKind(EnumRankingTargetKind::Guild, NanoModeKillCount), 502);
    EXPECT_EQ(rankings.GetChronicleGroupRankingKind(EnumRankingTargetKind::Guild, NanoModeKillCount), 0);
}

}  // namespace
}  // namespace game
