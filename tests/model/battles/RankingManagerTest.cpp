/*
 * Checks how ranking lists, season points and the player's own ranks are taken in and combined.
 * Ranking data lives in Global, which the fixture destroys before and after each test so that
 * nothing carries over. A summary has to arrive before the detailed list of its kind, because the
 * list alone doesn't make the kind known.
 */
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/Global.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "model/battles/UserRankContainer.h"
#include "net/answer/GS_RANK.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct Seasons : testing::Test {
    Seasons() { Global::DestroyInstance(); }
    ~Seasons() override { Global::DestroyInstance(); }
};

TEST_F(Seasons, AreKnownOnceTheirSummaryHasCome) {
    // The first two are kept: one has a name, the other just an image. The third has a target kind
    // of 0 and the fourth a target ID of 0, so both are dropped.
    const std::vector<answer::INFO_RANKING_DETAIL> rankers = {
        {.TargetObjID = 5, .TargetKind = 1, .Rank = 1, .TargetName = "Ann", .Properties = R"({"CompleteTime":9})"},
        {.TargetObjID = 6, .TargetKind = 2, .ImageID = 3, .Rank = 2},
        {.TargetObjID = 7, .TargetKind = 0, .TargetName = "nobody"},
        {.TargetObjID = 0, .TargetKind = 1, .TargetName = "nobody"}};
    const RankingManager& rankings = Global::RankingManager();
    // The list comes before its summary and leaves no trace, so it's sent again after the summary
    // below.
    Receive(answer::GS_RANK_LIST_ACK{.RankKIND = 1104, .RankInfos = rankers});
    EXPECT_TRUE(rankings.GetRankingKinds().empty());
    Receive(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {{.RankKIND = 1104, .MyRank = 8}, {.RankKIND = 0}}});
    Receive(answer::GS_RANK_LIST_ACK{.RankKIND = 1104, .RankInfos = rankers});
    EXPECT_EQ(rankings.GetMyRankingInfo(1104), 8);
    EXPECT_EQ(rankings.GetRanking(1104).rankerList.size(), 2u);
    EXPECT_EQ(rankings.GetRankerByRank(1104, 2)->GuildImageID, 3u) << "its only mark";
    ASSERT_EQ(rankings.GetRankers(1104).size(), 1u) << "who has a name";
    // The time is read from CompleteTime in the JSON text of Properties.
    EXPECT_EQ(rankings.GetRankers(1104)[0].ForgottenLabFirstClearTime, 9);
}

TEST_F(Seasons, JoinTheSeasonWithThoseOfNow) {
    // The row ties ranking 52 to the season points, so that its rankers can join the season's
    // users.
    LoadSample<COMMON_RANKING_INFO>(R"(
        [TABLE]
        KIND  ServerType  TargetKind  PointType
        52    1           1           52)");
    // Season 2 is the current one, so user 1 with 999 points in season 1 is left out.
    Receive(answer::GS_RANK_SEASON_POINT_LIST_ACK{
        .CurSeason = 2,
        .SeasonPointInfos = {{.Season = 1, .UserInfo = {{.UserID = 1, .Point = 999}}},
                             {.Season = 2, .UserInfo = {{.UserID = 9, .Point = 10}, {.UserID = 3, .Point = 10}}}}});
    Receive(answer::GS_RANK_SIMPLE_ACK{
        .RankInfos = {{.RankKIND = 52,
                       .RankInfos = {{.TargetObjID = 9, .TargetKind = 1, .Point = 500, .TargetName = "known"},
                                     {.TargetObjID = 4, .TargetKind = 1, .Point = 20, .TargetName = "new"}}}}});
    std::vector<std::int64_t> users;
    for (const auto& user : Global::RankingManager().GetSeasonUserInfo()) users.push_back(user.userID);
    // User 4 is added from the ranking with 20 points. User 9 keeps the 10 of the season, as 500
    // would put it first, and ties with user 3, where the lower ID goes first.
    EXPECT_EQ(users, (std::vector<std::int64_t>{4, 3, 9}));
    // The player isn't among these users, and 200 is the rank given then.
    EXPECT_EQ(Global::RankingManager().GetMySeasonRanking(), 200);
}

TEST_F(Seasons, OfAGroupOfServersStandBesideThoseOfOne) {
    // The two kinds differ by 10'000 and must keep separate ranks; a kind without a rank answers
    // 1000, not 0.
    Receive(
        answer::GS_RANK_RANKUSER_NFY{.RankUserInfos = {{.RankKIND = 1104, .UserObjID = User::UserID(), .Rank = 3},
                                                       {.RankKIND = 11104, .UserObjID = User::UserID(), .Rank = 70}}});
    EXPECT_EQ(User::UserRankContainer().MyRank(1104), 3);
    EXPECT_EQ(User::UserRankContainer().MyRank(11104), 70);
    EXPECT_EQ(User::UserRankContainer().MyRank(1), 1000);
}

}  // namespace
}  // namespace game
