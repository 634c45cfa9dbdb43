// The guild's festival: missions that members take from a board, and what its ranks bring.
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_MISSION_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "events/ClientEvents.h"
#include "model/guild/GuildPlayer.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MISSION.h"
#include "platform/shop/PaymentManager.h"
#include "terminal/Screen.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_ForgottenLaboratoryPopups.h"
#include "ui/events/GUI_SelectRewardPopup.h"
#include "ui/guild/GUI_GuildFestivalWindow.h"
#include "ui/guild/GuildRanking.h"
#include "ui/shop/GUI_AssetCashPopup.h"
#include "ui/shop/GUI_RechargeGemPopup.h"

namespace game {
namespace {
using Window = GUI_GuildFestivalWindow;
using enum EnumFestivalMissionState;
using enum EnumResourcePoint;

// Seconds, like the times in the festival's messages, and a midnight: 20,000 whole days are
// 1,728,000,000. RealTimer takes milliseconds, hence the factor of 1000 where it is set.
constexpr std::int64_t kHour = 3600, kNow = 20'000 * 24 * kHour;

// Sets the clock to a known moment, so that begin and end times can be told relative to it. A test
// joins the guild, tells the festival's state, sets the player's counters with Give and then works
// the window, catching its requests with Asked.
struct Festival : GameFixture {
    Festival() {
        // The points of a rank are those it needs on top of the ranks before it. Rank 1 has a
        // price of 40 gems for its whole reward, the others have none. ChargingValue lists two
        // prices although three tries may be bought.
        LoadSample<COMMON_GUILD_FESTIVAL_INFO>(R"(
            [CONST]
            GUILD_FESTIVAL_MISSION_REMOVE_RANK  4
            GUILD_FESTIVAL_TRYCOUNT_CHARGE_MAX  3
            GUILD_FESTIVAL_REQUIREMENT_POINT    50
            [RANK]
            Rank  Point  Rewards           RewardConsumption
            1     100    (SelectReward.8)  (Gem.0:40)
            2     200    (SelectReward.8)  -
            3     400    (Item.5:1)        -
            [FESTIVALINFO]
            Kind  StartDay             ChargingValue
            1     2020/1/1~2020/1/2    (Gem.0:10)(Gem.0:20)
            [USER_REWARD]
            KIND  Point  Rewards
            1     10     (Item.5:1)
            2     900    (Item.5:2))");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nMAX_COUNT_NUDGE 99");
        // The indices 4 and 6 differ from the rows 0 and 1, so a request that carried the row
        // instead would be noticed.
        LoadSample<COMMON_SELECTREWARD_INFO>("[TABLE]\nKIND Index Properties\n8 4 (Item.5:1)\n8 6 (Item.6:1)");
        LoadSample<COMMON_MISSION_INFO>("[TABLE]\nKIND NameTextKey Rewards\n31 HUNT (Resource.607:20)");
        server.Faults().Add("silent:GS_USER_PING_REQ=99");  // a ping's answer would set the clock to today
        RealTimer::Instance().Set(kNow * 1000);
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(2, 0.1);
        RealTimer::Instance().Set(kNow * 1000);
    }
    // The timer is a shared instance, so the time set here would otherwise outlast the test.
    ~Festival() override { RealTimer::Instance().Set(0); }

    // The other member has more points, which puts user 8 first in the ranking. rewardRank is the
    // last rank whose reward the player has taken.
    void Join(Rank rank, int rewardRank = 0) {
        auto me = Member(7, rank);
        me.FestivalPoint = 60;
        me.FestivalRewardRank = rewardRank;
        auto other = Member(8, Rank::R1);
        other.FestivalPoint = 90;
        JoinGuild(50, {me, other});
    }
    // A slot and its mission have states of their own: a mission that is completed can sit in a
    // slot that is still FMProcessing. User 0 stands for a slot that nobody holds.
    static answer::INFO_GUILD_FESTIVAL_MISSION Slot(int number, EnumFestivalMissionState state, int user = 0,
                                                    EnumMissionState mission = EnumMissionState::MissionProcessing) {
        answer::INFO_GUILD_FESTIVAL_MISSION slot{.UserID = user, .SlotNumber = number, .MissionKind = 31};
        slot.State = static_cast<std::int16_t>(state);
        slot.UserMission = answer::INFO_MISSION{.MissionObjID = ObjID(EnumCategory::Mission, 31, 9),
                                                .State = static_cast<std::int8_t>(mission)};
        return slot;
    }
    // The guild is in rank 3 with 80 points towards it. By default the festival began an hour ago
    // and is running.
    static void Tell(std::vector<answer::INFO_GUILD_FESTIVAL_MISSION> slots, std::int64_t begin = kNow - kHour) {
        Receive(answer::GS_GUILD_FESTIVAL_NFY{.Base = answer::INFO_GUILD_FESTIVAL_BASE{.Rank = 3,
                                                                                       .Point = 80,
                                                                                       .BeginTime = begin,
                                                                                       .ActiveEndTime = kNow + kHour,
                                                                                       .EndTime = kNow + 2 * kHour},
                                              .FestivalMission = std::move(slots)});
    }
    static Window& OpenBoard() { return *Open<Window>({Window::Selector::FestivalMission}); }
    // The row is found by its slot number, as the order in the sheet needn't be that of the
    // message.
    void Select(Window& window, int slot) {
        step();
        const int index = window.sheetMissions->FindItemIndexByData<Window::MissionData>(
            [&](const Window::MissionData& row) { return row.Number() == slot; });
        EXPECT_TRUE(tap(*window.sheetMissions->FindBlockGameObjectAt(index)));
        step();
    }
};

TEST_F(Festival, HasAllRewardsAgainInTheNextOne) {
    Join(Rank::R1);
    Tell({});
    Receive(answer::GS_GUILD_FESTIVAL_USER_POINT_REWARD_ACK{
        .PointReward = answer::INFO_GUILD_FESTIVAL_USER_POINT_REWARD{.RewardKIND = 1}});
    const auto& taken = User::GuildFestivalPointRewardContainer();
    Tell({});
    EXPECT_EQ(taken.Count(), 1);
    // The same begin time repeats the running festival and keeps what was taken; a begin after the
    // old end makes it the next one.
    Tell({}, kNow + 3 * kHour);
    EXPECT_EQ(taken.Count(), 0);
}

TEST_F(Festival, RefusesWhatCannotBeDone) {
    struct Case {
        const char* name;
        // A pointer to the member, since each case opens the window anew and presses the button
        // there. Slot 0 in a case leaves everything unselected.
        Bound<UIButtonEx> Window::*button;
        Rank rank;
        int slot, tries, charges;
        std::int64_t begin;
        const char* toast;
    };
    const std::int64_t past = kNow - kHour, future = kNow + kHour / 2;
    // Where a case breaks two rules, its toast shows which is checked first: the busy slot is
    // refused for its state although R1 is also below the rank 4 that removing needs. Three
    // charges are the maximum of the table.
    const Case cases[] = {
        {"not begun", &Window::btn_Start, Rank::R4, 1, 1, 0, future, "COMMON_MESSAGE_FESTIVAL_FAIL_DELAY_TIME"},
        {"nothing selected", &Window::btn_Start, Rank::R4, 0, 1, 0, past, "E_GUILD_FESTIVAL_MISSION_NOT_PROCESSING"},
        {"taken", &Window::btn_Start, Rank::R4, 2, 1, 0, past, "E_GUILD_FESTIVAL_ALREADY_PROCESSING"},
        {"no tries", &Window::btn_Start, Rank::R4, 1, 0, 0, past, "E_GUILD_FESTIVAL_TRYCOUNT"},
        {"holds none", &Window::btn_GiveUp, Rank::R4, 1, 1, 0, past, "E_GUILD_FESTIVAL_MISSION_NOT_PROCESSING"},
        {"nothing to remove", &Window::btn_Remove, Rank::R4, 0, 1, 0, past, "E_GUILD_FESTIVAL_MISSION_NOT_PROCESSING"},
        {"busy", &Window::btn_Remove, Rank::R1, 2, 1, 0, past, "E_GUILD_FESTIVAL_MISSION_NOT_READY"},
        {"rank", &Window::btn_Remove, Rank::R3, 1, 1, 0, past, "E_GUILD_FESTIVAL_NOT_ENOUGH_RANK"},
        {"bought all", &Window::btn_Charge, Rank::R4, 1, 0, 3, past, "COMMON_MESSAGE_FESTIVAL_FAIL_CHARGE"},
        {"no more today", &Window::btn_Charge, Rank::R4, 1, 0, 0, future, "COMMON_MESSAGE_FESTIVAL_FAIL_DELAY_TIME"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Join(c.rank);
        Tell({Slot(2, FMProcessing, 8), Slot(1, FMReady)}, c.begin);
        Give(GuildFestivalTryCount, c.tries);
        Give(GuildFestivalChargeCount, c.charges);
        Window& window = OpenBoard();
        if (c.slot > 0) Select(window, c.slot);
        (window.*c.button)->click();
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(Box(), "");
        ToastMessage::RemoveAll();
        window.Close();
        pass(3);
    }
}

TEST_F(Festival, AMissionIsTakenChangedGivenUpAndRewarded) {
    Join(Rank::R4);
    Tell({Slot(1, FMReady), Slot(2, FMReady), Slot(3, FMReady)});
    Give(GuildFestivalTryCount, 2);
    Window& window = OpenBoard();
    // Returns what the request says about giving up the mission already held. The first start has
    // none to give up, the later ones do.
    const auto start = [&](int slot, const char* question) {
        Select(window, slot);
        window.btn_Start->click();
        EXPECT_EQ(Box(), question);
        Press("UI_COMMON_CONFIRM_YES");
        const auto* const asked = Asked<proto::GS_GUILD_FESTIVAL_MISSION_SELECT_REQ>();
        EXPECT_EQ(asked->SlotNumber(), slot);
        return asked->IsAcceptAbandon();
    };
    EXPECT_FALSE(start(1, "COMMON_UI_FESTIVAL_ACCEPTMISSION"));
    Answer(answer::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK{.Mission = {Slot(1, FMProcessing, 7)}});
    EXPECT_TRUE(start(2, "COMMON_UI_FESTIVAL_CHANGEMISSION"));
    const auto done = EnumMissionState::MissionCompleted;
    // A change frees one slot and takes another, so the answer carries both. The new mission is
    // already completed, which brings up the reward button.
    Answer(answer::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK{.Mission = {Slot(1, FMReady), Slot(2, FMProcessing, 7, done)}});
    step();
    ASSERT_TRUE(window.btn_Reward->active());
    window.btn_Reward->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_MISSION_REWARD_REQ>()->Mission()[0]), ObjID(EnumCategory::Mission, 31, 9));
    EXPECT_TRUE(LedTo("GUI_ResourceDirector"));
    // The reward was asked for but not answered, so the mission held still counts as completed and
    // the question is a different one. The refusal then leaves slot 2 with the player.
    EXPECT_TRUE(start(3, "COMMON_UI_FESTIVAL_CHANGEMISSION_CLEAR"));
    Refuse(ePACKET_ID::GS_GUILD_FESTIVAL_MISSION_SELECT_ACK, 1);

    step();  // the last question closes in the next frame
    window.btn_GiveUp->click();
    EXPECT_EQ(Box(), "COMMON_UI_FESTIVAL_GIVEUP");
    Press("UI_COMMON_CONFIRM_YES");
    // Giving up goes by the mission held, in slot 2, and not by the selection, which is slot 3.
    EXPECT_EQ(Asked<proto::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ>()->SlotNumber(), 2);
    Answer(answer::GS_GUILD_FESTIVAL_MISSION_ABANDON_ACK{.Mission = Slot(2, FMOnCooldown)});
    step();
    EXPECT_FALSE(window.btn_Reward->active());
    window.btn_Remove->click();  // slot 3 is still selected
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(Asked<proto::GS_GUILD_FESTIVAL_MISSION_REMOVE_REQ>()->SlotNumber(), 3);
}

TEST_F(Festival, KeepsThePointsOfAMissionThatWasDoneBeforeTheAnswer) {
    Join(Rank::R4);
    Tell({Slot(1, FMProcessing, 7)});
    OpenBoard().btn_GiveUp->click();
    EXPECT_EQ(Box(), "COMMON_UI_FESTIVAL_GIVEUP");
    // The mission is completed while the question is still open. The yes has to look at the state
    // again and send nothing, or the earned points would be given up.
    Tell({Slot(1, FMProcessing, 7, EnumMissionState::MissionCompleted)});
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_GUILD_FESTIVAL_MISSION_ABANDON_REQ), 0);
}

TEST_F(Festival, TriesCostMoreEachTimeUntilTheLastPrice) {
    Join(Rank::R1);
    Tell({});
    PaymentManager::UpdateGemCount(100);
    // The number of tries bought picks the price: 0 gives 10, 1 gives 20, and 2, past the end of
    // the list, stays at 20.
    for (const auto& [bought, price] : {std::pair(0, 10), {1, 20}, {2, 20}}) {
        Give(GuildFestivalChargeCount, bought);
        OpenBoard().btn_Charge->click();
        step();
        const auto popup = Opened<GUI_AssetCashPopup>();
        ASSERT_TRUE(popup);
        EXPECT_EQ(popup->m_lblCost->text, std::to_string(price));
        popup->m_btnResult->click();
        EXPECT_TRUE(Asked<proto::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_REQ>());
        Answer(answer::GS_GUILD_FESTIVAL_TRYCOUNT_CHARGE_ACK{});
        step();
    }
}

TEST_F(Festival, RanksAreRewardedInTheirOrder) {
    Join(Rank::R1);
    Tell({});
    Window& window = *Open<Window>();
    const auto states = [&] {
        step();
        std::string text;
        for (const Window::RankData* row : window.sheetRanks->GetAllItemDatas<Window::RankData>()) {
            // Taken comes before takeable: x is taken, ! can be taken now, - has to wait.
            text += row->isTaken ? 'x' : row->canTake ? '!' : '-';
        }
        return text;
    };
    const auto take = [&](int index) {
        window.sheetRanks->GetSheetBlockHandler<Window::RankBlock>(index)->btn_Reward->click();
        step();
    };
    // The guild has passed the second rank too, but just the first is offered until its reward is
    // taken.
    EXPECT_EQ(states(), "!--");
    // 100 + 200 for the ranks passed and 80 in the third.
    EXPECT_EQ(window.lbl_TotalPoint->text, "380");
    EXPECT_EQ(window.sheetMembers->GetItemData<GuildRankingRow>(0)->userID, 8u);
    EXPECT_EQ(window.sheetRanks->GetItemData<Window::RankData>(0)->rewards.size(), 2u) << "all that he may choose";
    // The 60 points in the member's data don't count here. The reward is refused until the
    // resource GuildFestivalPoint reaches the required 50.
    take(0);
    EXPECT_EQ(Toast(), "COMMON_MESSAGE_FESTIVAL_FAIL_REWARD");

    Give(GuildFestivalPoint, 60);
    step();
    EXPECT_EQ(window.lbl_PointNew->text, "1");
    take(1);
    EXPECT_FALSE(Opened<GUI_SelectRewardPopup>()) << "one after the other";
    // One gem short of the price leads to the popup for buying gems, exactly 40 to the question.
    PaymentManager::UpdateGemCount(39);
    take(0);
    Opened<GUI_SelectRewardPopup>()->m_btnGem->click();
    step();
    Opened<GUI_RechargeGemPopup>()->Close();
    step();
    PaymentManager::UpdateGemCount(40);
    take(0);
    Opened<GUI_SelectRewardPopup>()->m_btnGem->click();
    EXPECT_EQ(Box(), "COMMON_UI_FESTIVAL_GETREWARD_ALL_DESC");
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(Asked<proto::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_REQ>()->Rank(), 1);
    // The member in the answer carries the new reward rank, which marks rank 1 as taken and opens
    // rank 2.
    auto me = Member(7, Rank::R1);
    me.FestivalRewardRank = 1;
    Answer(answer::GS_GUILD_FESTIVAL_RANK_REWARD_ALL_ACK{
        .Rank = 1, .Reward = {ObjID(EnumCategory::Item, 5, 1)}, .Member = me});
    EXPECT_EQ(states(), "x!-");
    EXPECT_TRUE(LedTo("GUI_RewardItemDirector"));

    take(1);
    const auto popup = Opened<GUI_SelectRewardPopup>();
    // Rank 2 has no RewardConsumption, so the offer to take everything for gems is hidden.
    EXPECT_FALSE(popup->m_goGem->activeSelf());
    popup->m_RewardList->GetSheetBlockHandler<GUI_SelectRewardPopup::RewardItem>(1)->m_btn_Select->click();
    const auto* const asked = Asked<proto::GS_GUILD_FESTIVAL_RANK_REWARD_REQ>();
    EXPECT_EQ(asked->Rank(), 2);
    EXPECT_EQ(asked->SelectIndex(), 6);
}

TEST_F(Festival, IsReadWithoutARankBeyondTheLast) {
    Join(Rank::R1);
    Tell({});
    Open<Window>();
    step();
    // Reads the screen as text. Rank 3 is the last in the table, so its 80 points are set against
    // 400 and no line may speak of a next rank.
    const std::vector<std::string> texts = LookAround().parts.at(0).texts;
    EXPECT_EQ(std::ranges::count(texts, "The last rank, for its reward: 80/400"), 1);
    const auto tellsNext = [](const std::string& text) { return text.find("next rank") != text.npos; };
    EXPECT_TRUE(std::ranges::none_of(texts, tellsNext));
}

TEST_F(Festival, WhoLacksPointsIsLedToTheMissions) {
    Join(Rank::R1);
    Tell({});
    Window& window = *Open<Window>();
    window.btn_PointReward->click();
    step();
    const auto popup = Opened<GUI_ForgottenLaboratoryAllRewardPopup>();
    ASSERT_TRUE(popup);
    // The second reward needs 900 points, more than the player has, so its button leads to the tab
    // of missions instead.
    popup->sheetRewards->GetSheetBlockHandler<GUI_ForgottenLaboratoryAllRewardPopup::Block>(1)->btnReward->click();
    step();
    EXPECT_EQ(window.tabs.Selected(), 1);
}

}  // namespace
}  // namespace game
