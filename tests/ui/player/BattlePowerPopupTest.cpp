// What the player's battle power consists of, and the rewards for it.
#include "data/tables/COMMON_MISSION_EVENT_INFO.h"
#include "data/tables/COMMON_POINT_REWARD_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "net/answer/GS_POINT.h"
#include "net/answer/GS_RANK.h"
#include "net/proto/GS_POINT.h"
#include "net/proto/GS_RANK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/player/GUI_BattlePowerPopup.h"

namespace game {
namespace {

using Popup = GUI_BattlePowerPopup;

// Reward group 9 runs through KIND 30, with one step at 50 points, and then KIND 31, with steps at
// 100 and 200. The player starts with 75 points, so the first step is reached and the second is
// not.
struct BattlePowerPopup : GameFixture {  // two groups of rewards
    BattlePowerPopup() {
        LoadSample<COMMON_MISSION_EVENT_INFO>(R"(
            [REWARD]
            RewardGroupID  Sequence  RewardKIND
            9              1         30
            9              2         31
            [CONST]
            DEFAULT_BATTLE_POWER_GROUPID  9)");
        LoadSample<COMMON_POINT_REWARD_INFO>(R"(
            [REWARD]
            KIND  Step  Point  Rewards
            30    1     50     (Resource.2:5)
            31    2     100    (Resource.2:5)
            31    3     200    (Resource.2:5))");
        LoadSample<COMMON_RANKING_INFO>(R"(
            [TABLE]
            KIND  ServerType  TargetKind  PointType
            1     1           1           15
            2     1           1           11)");
        Give(EnumResourcePoint::BattlePowerMax, 75);
    }
    // Taps a reward twice before any answer, checks that a single request went out, and answers
    // with that request's own KIND, group and serial. An ASSERT that fails here leaves just this
    // helper; the calling test goes on.
    void Take(Popup& popup, int row) {
        auto* const block = popup.rewards.sheet->GetSheetBlockHandler<PointStepRow>(row);
        ASSERT_TRUE(block);
        for (int taps = 0; taps < 2; ++taps) tap(*(*block->itemSlot)->btnItemSlot);  // the second before the answer
        const auto* const request = Asked<proto::GS_POINT_REWARD_REQ>();
        ASSERT_TRUE(request);
        const answer::GS_POINT_REWARD_ACK taken{
            .KIND = request->KIND(), .RewardGroup = request->RewardGroup(), .SerialID = request->SerialID()};
        EXPECT_TRUE(HasAskedNothing());
        Answer(taken);
        step();
    }
};

TEST_F(BattlePowerPopup, RewardsGroupAfterGroup) {
    Popup& popup = *Open<Popup>();
    // Reads the sheet's data and not its blocks, so the result doesn't depend on which rows are in
    // view.
    const auto shown = [&] {
        std::string all;
        for (const auto* const step : popup.rewards.sheet->GetAllItemDatas<PointStep>()) {
            all += std::to_string(step->points) + " ";
        }
        return all;
    };
    EXPECT_EQ(shown(), "50 ");
    Take(popup, 0);
    EXPECT_EQ(shown(), "50 ") << "his reward still flies";
    pass(0.7);
    EXPECT_EQ(shown(), "100 200 ");
    // The two steps share the bar equally. With 75 points the player is (75 - 50) / (100 - 50) =
    // 0.5 through the first half, which makes 0.25.
    EXPECT_FLOAT_EQ(popup.rewards.bar->value, 0.25f) << "half of the way from 50 to 100";
    Give(EnumResourcePoint::BattlePowerMax, 200);
    Open<Popup>();
    // A taken row keeps its place until the group changes, so the second reward is still found at
    // row 1. No group follows KIND 31, hence the empty state below.
    Take(popup, 0);
    Take(popup, 1);
    pass(0.7);
    EXPECT_TRUE(popup.go_NoReward->active());
    EXPECT_FALSE(popup.rewards.sheet->active());
}

TEST_F(BattlePowerPopup, ShowsHisPlaceInEachPart) {
    Popup& popup = *Open<Popup>();
    step();
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_RANK_SIMPLE_REQ), 1);
    EXPECT_FALSE(popup.sheet_BattlePower->active());
    Answer(answer::GS_RANK_SIMPLE_ACK{
        .RankInfos = {{.RankKIND = 1, .MyRank = 7, .MyOldRank = 10, .MyRankingPoint = 3'000},
                      {.RankKIND = 2, .MyRank = 200, .MyOldRank = 200, .MyRankingPoint = 400}}});
    step();
    // The total is added up from the points of both kinds: 3,000 + 400.
    EXPECT_EQ(popup.lbl_AllBattlePower->text, "3,400");
    struct Case {
        const char *place, *power;
        bool hasRisen;
    };
    // Place 7 after 10 is a rise, because the smaller number is the better place; 200 after 200 is
    // none. Place 200 also gets the text for being over the limit instead of its own place.
    const Case cases[] = {{"COMMON_RANKING_MY_RANKING", "3,000", true}, {"COMMON_RANKING_OVER", "400", false}};
    for (int i = 0; i < 2; ++i) {
        const auto* const row = popup.sheet_BattlePower->GetSheetBlockHandler<Popup::Block>(i);
        EXPECT_EQ(row->lbl_Rank->text, cases[i].place);
        EXPECT_EQ(row->lbl_Value->text, cases[i].power);
        EXPECT_EQ(row->spr_Arrow->active(), cases[i].hasRisen);
    }
    Open<Popup>();
    step();
    // CountAsked forgets what it has counted, so this sees just the second opening. The request is
    // put off, not dropped: it goes out once the second is over, without another opening.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_RANK_SIMPLE_REQ), 0) << "within a second";
    pass(1.1);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_RANK_SIMPLE_REQ), 1);
}

}  // namespace
}  // namespace game
