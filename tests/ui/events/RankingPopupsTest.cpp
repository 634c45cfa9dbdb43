/*
 * Checks the popups that list rankings and rewards, for an event, for the guild's defence and for
 * seasons. The fixture loads ranking 77 and plays the server's two answers about it. A test opens
 * a popup, looks at what it asked for, lets the answers arrive and then reads the rows, switching
 * tabs where needed.
 */
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_RANK.h"
#include "net/proto/GS_RANK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/events/GUI_EventRewardPopup.h"
#include "ui/events/GUI_EventRewardSeasonPopup.h"

namespace game {
namespace {

struct RankingPopups : GameFixture {
    RankingPopups() {
        // The player's number is 7, apart from the 8 and 9 of the other rankers.
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        // Reward kind 5 has one row for place 1 and one for places 2 to 10, hence the two rows
        // expected on the reward tab.
        LoadSample<COMMON_RANKING_INFO>(R"(
            [TABLE]
            KIND  TargetKind  PointType
            77    1           118
            [REWARDINFO]
            KIND  SerialID  MinLevel  MaxLevel  Rewards
            5     1         1         1         (Resource.1:50)
            5     2         2         10        (Resource.1:20)
        )");
    }
    static answer::INFO_RANKING_DETAIL Ranked(int rank, std::int64_t user, const char* name) {
        return {.TargetObjID = user, .TargetKind = 1, .Rank = rank, .TargetName = name};
    }
    // The server first sums a ranking up, and only then lists the players in it.
    void TellRankers() {
        Answer(answer::GS_RANK_SIMPLE_ACK{.RankInfos = {{.RankKIND = 77}}});
        // Two entries are called "Me", at places 2 and 3. Only the id tells which is the player,
        // so the popup must show place 2.
        Answer(answer::GS_RANK_LIST_ACK{
            .RankKIND = 77, .RankInfos = {Ranked(1, 8, "Kim"), Ranked(2, User::UserID(), "Me"), Ranked(3, 9, "Me")}});
        step();
    }
    // A row without a block gives an empty name, so a comparison fails instead of following a null
    // pointer.
    static std::string NameAt(const Ref<UISheet>& sheet, int row) {
        const auto* const block = sheet->GetSheetBlockHandler<RankerView::Block>(row);
        return block ? block->ranker->lblName->shownText() : "";
    }
};

TEST_F(RankingPopups, TellOfAnEventsPlacesAndTheirRewards) {
    // Gives the icon key of the first place a sprite name to look for. Both the ranking and the
    // reward sheet must show it in their first row.
    LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nSPR_COMMON_TOP_RANK_ICON_01 Crown");
    const auto& popup = *Open<GUI_EventRewardPopup>({.rankingKind = 77, .rewardKind = 5});
    EXPECT_EQ(Asked<proto::GS_RANK_LIST_REQ>()->RankKIND(), 77);
    EXPECT_FALSE(popup.lbl_MyRanking->active()) << "nobody has told yet";
    TellRankers();
    EXPECT_EQ(NameAt(popup.sheet_Ranking, 0), "Kim");
    EXPECT_EQ(popup.sheet_Ranking->GetSheetBlockHandler<RankerView::Block>(0)->ranker->sprRank->spriteName, "Crown");
    EXPECT_EQ(popup.lbl_MyRanking->text, Util::TextFormat("MISSION_EVENT_MISSION_MY_RANKING", 2)) << "not his namesake";
    popup.tabs.Tab(1)->click();
    step();
    // Stops the test here if the count is wrong, as the next line reads a row.
    ASSERT_EQ(popup.sheet_Reward->ItemCount(), 2);
    EXPECT_EQ(popup.sheet_Reward->GetSheetBlockHandler<RankReward::Block>(0)->spr_Rank->spriteName, "Crown");
    EXPECT_FALSE(popup.sheet_Ranking->active());
}

// Opened without parameters, the popup shows the guild's defence instead of a ranking.
TEST_F(RankingPopups, TellOfTheGuildsDefence) {
    // UIRank turns the order of KIND round: kind 2 has UIRank 1 and comes first, so the first row
    // brings 20 and not 50.
    LoadSample<COMMON_GUILD_INVADER_EVENT_INFO>(R"(
        [RANK]
        KIND  UIRank  Rewards
        1     2       (Resource.1:50)
        2     1       (Resource.1:20)
        [MEMBERREWARD]
        KIND  PointMin  PointMax  Rewards
        1     100       999       (Resource.1:50)
        2     0         99        (Resource.1:20)
    )");
    const auto& popup = *Open<GUI_EventRewardPopup>();
    EXPECT_EQ(popup.sheet_Reward->GetItemData<RankReward>(0)->rewards[0].Value1(), 20) << "the first round";
    popup.tabs.Tab(1)->click();
    step();
    // Without points the player falls into the range 0 to 99, which is expected at the top
    // although the table lists it second.
    EXPECT_TRUE(popup.sheet_Reward->GetItemData<RankReward>(0)->isOwn) << "without points";
}

TEST_F(RankingPopups, TellOfSeasons) {
    const auto& popup = *Open<GUI_EventRewardSeasonPopup>();
    EXPECT_EQ(Asked<proto::GS_RANK_LIST_REQ>()->RankKIND(), 77);
    TellRankers();
    EXPECT_EQ(NameAt(popup.sheet_ranking, 1), "Me");
    // Goes to the earlier seasons twice, with another tab in between, to see that the list is
    // asked for a single time.
    for (int tap = 0; tap < 2; ++tap) {
        popup.tabs.Tab(GUI_EventRewardSeasonPopup::kEarlier)->click();
        popup.tabs.Tab(GUI_EventRewardSeasonPopup::kRewards)->click();
    }
    EXPECT_TRUE(Asked<proto::GS_RANK_SEASON_POINT_LIST_REQ>());
    EXPECT_TRUE(HasAskedNothing()) << "once is enough";
    const auto season = [](int number, std::vector<answer::INFO_RANK_SEASON_POINT_USER> users) {
        return answer::INFO_RANK_SEASON_POINT{.Season = number, .UserInfo = std::move(users)};
    };
    // Season 3 is the current one and doesn't count as earlier, so three seasons give two rows.
    // The newest comes first: row 0 is season 2, whose user 0 is dropped and whose user 8 remains.
    Answer(answer::GS_RANK_SEASON_POINT_LIST_ACK{
        .CurSeason = 3, .SeasonPointInfos = {season(1, {}), season(2, {{.UserID = 0}, {.UserID = 8}}), season(3, {})}});
    step();
    ASSERT_EQ(popup.sheet_earlier->ItemCount(), 2);
    const auto& last = *popup.sheet_earlier->GetItemData<GUI_EventRewardSeasonPopup::Season>(0);
    ASSERT_EQ(last.best.size(), 1u) << "who has left is passed over";
    EXPECT_EQ(last.best[0].id, 8u);
}

}  // namespace
}  // namespace game
