/*
 * Drives the stage window and the popups for point rewards and daily rewards over small sample
 * tables, and checks what they show and which requests they send. The fixture writes what is known
 * straight into User::ForgottenLabContainer(), the state that the displays and the tests share.
 * From there a test clicks, takes out the request with Asked or counts it, and replies with Answer
 * or Refuse. Where a reply is to change the displayed state, Know has to run before Answer,
 * because the acknowledgements used here carry only a reward kind.
 */
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "model/base/ForgottenLabContainer.h"
#include "net/answer/GS_FORGOTTENLAB.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_FORGOTTENLAB.h"
#include "net/proto/INFO_BUILDING.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"

namespace game {
namespace {

// Two levels of two stages each. The first stage is cleared, and its reward waits.
struct ForgottenLab : GameFixture {
    using Window = GUI_ForgottenlaboratoryWindow;
    // In seconds, and read once for each fixture, so that the reset and receive times of a test
    // are all offsets from the same instant.
    const std::int64_t now = ToUnixMS(RealTimer::UtcNow()) / 1000;

    ForgottenLab() {
        // The second level starts at kind 101, in step with a band of 100 kinds. The tests rely on
        // the limits below: a daily score of 99 still belongs to the first tier, 201 is beyond the
        // last one, and 95 points reach the point reward at 50 but not the one at 500.
        LoadSample<COMMON_FORGOTTENLABORATORY_INFO>(R"(
            [CONST]
            ENTRY_START_STAGE                1
            KIND_BAND_BY_LEVEL               100
            SCORE_GRADE_3_MULTIPLIER         3
            STAGE_SCORE_MAX                  300
            DEFAULT_VIEW_DAILY_REWARD_KIND   1
            DAILY_REWARD_NEXT_SCORE_TOOLTIP_REMAIN_RATIO  0.1
            DAILY_REWARD_NEXT_SCORE_TOOLTIP_TIME          3
            [TABLE]
            KIND  LevelOfDifficulty  FloorNum  Requirements          Rewards      SheetPosition  showReward
            1     1                  1                               (Rewards.1)  1              1
            2     1                  2         (ForgottenLab.1:1)    (Rewards.1)  2              1
            101   2                  1                               (Rewards.1)  1              0
            102   2                  2         (ForgottenLab.101:1)  (Rewards.1)  2              0
            [DAILYREWARDTABLE]
            KIND  MinScore  MaxScore  Rewards
            1     0         99        (Rewards.1)
            2     100       200       (Rewards.1)
            [POINTREWARDTABLE]
            KIND  MinScore  Rewards
            1     50        (Rewards.1)
            2     500       (Rewards.1)
        )");
        LoadSample<COMMON_REWARDS_INFO>("[TABLE]\nKIND First Repeat\n1 (Resource.4:7) (Resource.4:8)");
        // The present lies inside the day, 99 seconds from either end, and no receive time is
        // given, so the daily reward can still be had.
        Know({.LastDailyResetTime = now - 99,
              .NextDailyResetTime = now + 99,
              .DailyRewardScore = 5,
              .Records = {{.KIND = 1, .ClearGrade = 2, .RewardState = 2, .ClearScore = 95}}});
    }
    // The tables are reached through Instance() and outlast the fixture, so the sample rows are
    // freed here before another test can meet them.
    ~ForgottenLab() override {
        COMMON_FORGOTTENLABORATORY_INFO::Instance().Free();
        COMMON_REWARDS_INFO::Instance().Free();
    }
    // The description is turned into bytes and read back as the proto type, as if it had come over
    // the net. The record must stay alive until both calls are done, since info refers to its
    // bytes. Fields left out of the argument keep their defaults, so a later call has to repeat
    // whatever should remain known.
    static void Know(const answer::INFO_BUILDING_DESC_FORGOTTENLAB& told) {
        const auto record = ToBytes(told);
        const auto& info = *static_cast<const proto::INFO_BUILDING_DESC_FORGOTTENLAB*>(game::Root(record));
        User::ForgottenLabContainer().SetBuildingInfo(info);
        User::ForgottenLabContainer().Refresh(info.Records());
    }
    // Steps first, so that the rows show the latest state. If several buttons of a row are active,
    // the reward wins over the retry and the retry over the fight. Each word ends in a space, the
    // last one too.
    static std::string Buttons(const Window& window) {  // the button that each stage shows
        step();
        std::string buttons;
        for (int i = 0; i < window.m_Sheet_StageList->ItemCount(); ++i) {
            const auto* const row = window.m_Sheet_StageList->GetSheetBlockHandler<Window::StageBlock>(i);
            buttons += row->m_btn_Reward->active()     ? "reward "
                       : row->m_btn_Retry->active()    ? "again "
                       : row->m_btn_Challege->active() ? "fight "
                                                       : "locked ";
        }
        return buttons;
    }
};

TEST_F(ForgottenLab, LeadsFromStageToStage) {
    const auto& window = *Open<Window>();
    EXPECT_EQ(Buttons(window), "reward fight ");
    EXPECT_EQ(window.m_Sheet_StageList->GetSelectedItemIndex(), 1) << "the next one";
    // On the second level stage 101 requires nothing and can be fought, while 102 waits for 101.
    window.levels.Tab(1)->click();
    step();
    EXPECT_EQ(Buttons(window), "fight locked ");
    Open<Window>({.KIND = 1});
    EXPECT_EQ(Buttons(window), "reward fight ");

    auto* const row = window.m_Sheet_StageList->GetSheetBlockHandler<Window::StageBlock>(0);
    // The second click must send nothing: Asked takes out the one request, and nothing may be left
    // after it.
    row->m_btn_Reward->click();
    row->m_btn_Reward->click();
    EXPECT_EQ(Asked<proto::GS_FORGOTTENLAB_FIRST_REWARD_REQ>()->KIND(), 1);
    EXPECT_TRUE(HasAskedNothing());
    // The row changes before any reply has come, so a refusal has to bring the reward button back.
    EXPECT_EQ(Buttons(window), "again fight ");
    Refuse(ePACKET_ID::GS_FORGOTTENLAB_FIRST_REWARD_ACK, 1);
    step();
    EXPECT_EQ(Buttons(window), "reward fight ") << "it was refused";

    window.m_Sheet_StageList->GetSheetBlockHandler<Window::StageBlock>(1)->m_btn_Challege->click();
    EXPECT_TRUE(LedTo("GUI_SquadDepartureWindow"));
    EXPECT_FALSE(window.IsOpened());
}

TEST_F(ForgottenLab, PaysOnceADayAndAsksForTheNextOne) {
    const auto& window = *Open<Window>();
    EXPECT_TRUE(window.m_btn_DailyReward->isEnabled());
    window.m_btn_DailyReward->click();
    EXPECT_TRUE(Asked<proto::GS_FORGOTTENLAB_DAILY_REWARD_REQ>());
    // The reward was received within a day that ends in 9 seconds. Passing 11 seconds later on
    // crosses that end, which makes the reward available again.
    Know({.LastDailyResetTime = now - 99,
          .NextDailyResetTime = now + 9,
          .DailyRewardScore = 5,
          .DailyReceiveTime = now,
          .Records = {{.KIND = 1, .ClearGrade = 2, .ClearScore = 95}}});
    Answer(answer::GS_FORGOTTENLAB_DAILY_REWARD_ACK{.DailyRewardKind = 1});
    step();
    EXPECT_TRUE(window.m_btn_DailyReward_Disable->active());
    EXPECT_EQ(window.m_lbl_DailyToolTip->text, "COMMON_FORGOTTEN_LAB_NEXT_POINT") << "95 of 100 points";
    EXPECT_FALSE(User::ForgottenLabContainer().CanReceiveDailyReward());
    pass(11);
    EXPECT_TRUE(User::ForgottenLabContainer().CanReceiveDailyReward()) << "a new day";
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_FORGOTTENLAB_BUILDING_INFO_REQ), 1);
    Know({});
    // An empty record holds no reset time to wait for. The count must be one after three seconds,
    // so the window may not ask over and over.
    Open<Window>({.KIND = 1});
    pass(3);
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_FORGOTTENLAB_BUILDING_INFO_REQ), 1) << "nothing is known of a day yet";
}

TEST_F(ForgottenLab, RewardsPointsOnce) {
    const auto& window = *Open<Window>();
    EXPECT_EQ(window.m_lbl_PointRewardCount->text, "1");
    window.m_btn_PointReward->click();
    step();
    const auto popup = Opened<GUI_ForgottenLaboratoryAllRewardPopup>();
    // Finds the button anew at every call, so the checks after a step look at the row as it is
    // then.
    const auto button = [&](int row) {
        return popup->sheetRewards->GetSheetBlockHandler<GUI_ForgottenLaboratoryAllRewardPopup::Block>(row)->btnReward;
    };
    button(0)->click();
    button(0)->click();
    EXPECT_EQ(Asked<proto::GS_FORGOTTENLAB_POINT_REWARD_REQ>()->RewardKIND(), 1);
    EXPECT_TRUE(HasAskedNothing());
    // The received kind is listed before the answer arrives. That list turns the button off and
    // brings the count of waiting rewards from 1 to 0.
    Know({.Records = {{.KIND = 1, .ClearGrade = 2, .ClearScore = 95}}, .ReceivePointRewards = {1}});
    Answer(answer::GS_FORGOTTENLAB_POINT_REWARD_ACK{.RewardKind = 1});
    step();
    EXPECT_FALSE(button(0)->isEnabled());
    EXPECT_EQ(window.m_lbl_PointRewardCount->text, "0");
    // The second reward needs 500 points and only 95 are there, so its button leads back to a
    // stage instead of asking for anything.
    button(1)->click();
    EXPECT_FALSE(popup->IsOpened());
    EXPECT_EQ(window.m_Sheet_StageList->GetSelectedItemIndex(), 0) << "where more points are to be had";
}

TEST_F(ForgottenLab, TellsWhatADayBrings) {
    using Popup = GUI_ForgottenLaboratoryDailyPopup;
    // Both ends of a tier belong to it: 99 is the last score of the first, and 100 the first score
    // of the second. With 201, above the highest MaxScore of 200, no row is marked and the search
    // gives -1.
    for (const auto& [score, tier] : {std::pair(99, 0), {100, 1}, {201, -1}}) {
        const auto& popup = *Open<Popup>({.score = score});
        EXPECT_EQ(popup.sheetRewards->FindItemIndexByData<Popup::ItemData>([](auto& row) { return row.isOwn; }), tier);
    }
}

}  // namespace
}  // namespace game
