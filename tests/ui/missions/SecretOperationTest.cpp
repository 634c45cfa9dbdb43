// Secret operations: heroes are sent, called back, and bring something home.
#include "data/tables/COMMON_BUILDING_OPERATIONCENTER_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_MISSION_INFO.h"
#include "model/Holdings.h"
#include "model/base/BuildingContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_UNIT.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_UNIT.h"
#include "net/proto/GS_UNIT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/items/RewardTile.h"
#include "ui/missions/GUI_SecretOperationDetailInfoWindow.h"
#include "ui/missions/GUI_SecretOperationListInfoWindow.h"
#include "ui/missions/GUI_SecretOperationRewardPopup.h"

namespace game {
namespace {

// The constructor supplies three heroes, two operations and the table of an operation center of
// level 1, but no building record. Offer has to deliver that before a window is opened.
struct SecretOperations : GameFixture {
    using List = GUI_SecretOperationListInfoWindow;
    using Choice = GUI_SecretOperationDetailInfoWindow;
    const ObjID mission{EnumCategory::UnitMission, 5, 1};

    static ObjID Hero(int number) { return ObjID(EnumCategory::Hero, number, number); }

    SecretOperations() {
        LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND Name UnitType\n1 Ann Soldier\n2 Bob Vehicle\n3 Cid Soldier");
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Heroes = {{.HeroID = Hero(1), .LV = 1}, {.HeroID = Hero(2), .LV = 9}, {.HeroID = Hero(3), .LV = 5}}});
        // Harbour, kind 5, takes two heroes, and level 5 is just enough for it: Cid with 5 and Bob
        // with 9 may go, Ann with 1 may not. Cid is also the hero named under AddLimitations, so
        // he decides about the extra reward.
        LoadSample<COMMON_UNIT_MISSION_INFO>(R"(
            [TABLE]
            KIND  BuildLV  PlayTime  Requirements  Limitations  AddLimitations  Rewards                       AddRewards      NameTextKey  SimpleTextKey
            5     1        90        (Hero.0:5)    (1.0:0:2)    (Hero.3)        (Resource.1:50)(Resource.2:9) (Resource.3:1)  Harbour      H
            6     3        90        (Hero.0:1)    (1.0:0:1)    -               (Resource.1:50)               -               Airfield     A)");
        LoadSample<COMMON_BUILDING_OPERATIONCENTER_INFO>(R"(
            [TABLE]
            LV  UpdateTime  FreeMaxCount  UpdateConsumptions  UpdateAccumulate
            1   3600        1             (Resource.5:10)     (Resource.5:ADD:5))");
    }
    // Puts the building into the container as if it had been renewed renewedMSAgo milliseconds
    // before now. Both kinds are on offer in each call, and begun adds those already under way. A
    // later call has the same building id and updates the record, which is how a test plays a
    // second delivery.
    void Offer(std::int64_t renewedMSAgo, int renewals, const std::vector<answer::INFO_UNIT_MISSION>& begun = {}) {
        const answer::INFO_BUILDING_DESC_OPERATIONCENTER center{
            .RefreshTime = GameTimer::Now().count() - renewedMSAgo,
            .RefreshCount = renewals,
            .OperationList = {ObjID(EnumCategory::UnitMission, 5), ObjID(EnumCategory::UnitMission, 6)},
            .UnitMissions = begun};
        const auto record =
            ToBytes(answer::INFO_BUILDING{.BuildingID = BuildingContainer::IDOf(eBuildingKind::OPERATIONCENTER),
                                          .LV = 1,
                                          .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
                                          .Description = ToBytes(center)});
        User::BuildingContainer().Upsert(*static_cast<const proto::INFO_BUILDING*>(Root(record)));
    }
    // Counts from the game clock, so a test can let the operation end with pass(). Begun(1500)
    // began 88.5 seconds ago and ends in 1.5 seconds: the start lies 90 seconds before the end,
    // equal to the PlayTime of kind 5.
    answer::INFO_UNIT_MISSION Begun(std::int64_t msLeft) const {
        const std::int64_t end = GameTimer::Now().count() + msLeft;
        return {.MissionObjID = mission,
                .KIND = 5,
                .BeginTime = end - 90'000,
                .EndTime = end,
                .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing),
                .Units = {Hero(2), Hero(3)}};
    }
    static std::string Names(const Choice& window) {  // of the heroes who go
        std::string names;
        for (const auto* const place : window.hero_deckList->GetAllItemDatas<Choice::DeckPlace>()) {
            // An empty place holds 0 and becomes a dash; heroes 1 to 3 pick A, B or C from the
            // string. A fourth hero in the fixture would need a longer string.
            names += place->hero == 0 ? '-' : "?ABC"[place->hero];
        }
        return names;
    }
};

TEST_F(SecretOperations, TakeAsManyHeroesAsTheyNeed) {
    Offer(0, 0);
    const auto& list = *Open<List>();
    step();
    // Row 0 is shown without a tap. It is Airfield although Offer names kind 5 first, so Harbour
    // has to be tapped in row 1.
    EXPECT_EQ(list.m_secretMissionInfo->lbl_mainTitle->text, "Lv.3 Airfield");
    EXPECT_TRUE(tap(*list.m_sheetOperations->FindBlockGameObjectAt(1)));
    EXPECT_EQ(list.m_secretMissionInfo->lbl_mainTitle->text, "Lv.1 Harbour");
    EXPECT_EQ(list.m_secretMissionInfo->lbl_missionTime->text, "01:30");
    EXPECT_TRUE(tap(*list.m_secretMissionInfo->button_ready));
    step();
    const Ref<Choice> choice = Opened<Choice>();
    EXPECT_FALSE(Opened<List>());
    const auto click = [&](int row) {
        EXPECT_TRUE(tap(*choice->hero_sheetList->FindBlockGameObjectAt(row)));
        step();
    };
    EXPECT_EQ(Names(*choice), "--");
    const auto& bonus = choice->bonusItemSlot[1]->Layout();
    EXPECT_TRUE(bonus.goDimmed->active());
    // Ann is refused with a toast and takes no place, which is why Cid lands in the first one
    // afterwards.
    click(2);  // Ann
    EXPECT_EQ(Toast(), "BASE_UI_OPERATION_CENTER_DETAIL_DESC_16");
    click(0);  // Cid is recommended, so he comes before Bob
    EXPECT_EQ(Names(*choice), "C-");
    EXPECT_FALSE(bonus.goDimmed->active());
    choice->btn_mission->click();
    EXPECT_TRUE(HasAskedNothing()) << "one is missing";
    click(1);
    // Taking Cid out leaves a gap in front: Bob stays in the second place.
    EXPECT_TRUE(tap(*choice->hero_deckList->FindBlockGameObjectAt(0)));
    EXPECT_EQ(Names(*choice), "-B");
    EXPECT_TRUE(tap(*choice->btn_auto));
    EXPECT_EQ(Names(*choice), "CB");
    // The second click must not send again. Asked takes the first request away, so a count of 0
    // afterwards proves there was just one.
    for (int taps = 0; taps < 2; ++taps) choice->btn_mission->click();
    const auto* const asked = Asked<proto::GS_UNIT_MISSION_REQ>();
    EXPECT_EQ(asked->KIND(), 5);
    ASSERT_EQ(asked->Units().size(), 2U);
    EXPECT_EQ(ObjID(asked->Units()[0]), Hero(3));
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_UNIT_MISSION_REQ), 0);
    EXPECT_FALSE(choice->IsOpened());
}

TEST_F(SecretOperations, KeepTheirRewardIfTheyEndBeforeTheAnswer) {
    Offer(0, 0, {Begun(1500)});
    const auto& list = *Open<List>();
    step();
    EXPECT_TRUE(tap(*list.m_sheetOperations->FindBlockGameObjectAt(1)));
    EXPECT_TRUE(tap(*list.m_secretMissionInfo->button_cancel));
    // The box was opened with 1.5 seconds left, and two seconds pass before the player confirms.
    // By then the operation has ended, so a cancel request would cost him the reward.
    pass(2);
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_UNIT_MISSION_CANCEL_REQ), 0);
}

TEST_F(SecretOperations, StayChosenWhenTheConnectionIsRenewed) {
    Offer(0, 0, {Begun(60'000)});
    const auto& list = *Open<List>();
    step();
    EXPECT_TRUE(tap(*list.m_sheetOperations->FindBlockGameObjectAt(1)));
    User::UnitMissionContainer().MarkStale();  // as each login does
    pass(0.2);
    // The same id comes again between MarkStale and RemoveStale, so the begun operation must
    // outlast the gap, and with it the row the player has tapped.
    Offer(0, 0, {Begun(60'000)});
    User::UnitMissionContainer().RemoveStale();
    step();
    EXPECT_EQ(list.m_secretMissionInfo->lbl_mainTitle->text, "Lv.1 Harbour") << "else he would call off another one";
}

TEST_F(SecretOperations, AreCalledOffOrRewarded) {
    Offer(0, 0, {Begun(1500)});
    const auto& list = *Open<List>();
    step();
    EXPECT_TRUE(tap(*list.m_sheetOperations->FindBlockGameObjectAt(1)));
    const auto& details = *list.m_secretMissionInfo;
    EXPECT_EQ(details.sheetList_heros->ItemCount(), 2);
    EXPECT_FALSE(details.button_ready->active());
    EXPECT_TRUE(tap(*details.button_cancel));
    EXPECT_EQ(Box(), "BASE_UI_OPERATION_CENTER_DETAIL_DESC_07");
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(ObjID(Asked<proto::GS_UNIT_MISSION_CANCEL_REQ>()->MissionObjID()), mission);
    pass(2);  // the operation ends before the server answers
    // Harbour was in row 1 while it ran; its end sorts it to the front.
    EXPECT_EQ(list.m_sheetOperations->GetItemData<List::ItemData>(0)->Kind(), 5) << "what is done comes first";
    for (int taps = 0; taps < 2; ++taps) details.button_receive->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_UNIT_MISSION_REWARD_REQ>()->MissionObjID()), mission);
    EXPECT_TRUE(HasAskedNothing());

    const ObjID food(EnumCategory::Resource, 1, 50), iron(EnumCategory::Resource, 3, 1);
    Answer(answer::GS_UNIT_MISSION_REWARD_ACK{.MissionObjID = mission, .Rewards = {food}, .AddRewards = {iron}});
    step();
    EXPECT_TRUE(details.button_ready->active());
    EXPECT_EQ(details.lbl_mainTitle->text, "Lv.3 Airfield") << "the first one may be done, too";
    // The popup is opened by hand with the kind, both lists of rewards and the heroes; btn_retry
    // has to send the same two heroes again.
    const auto& popup = *Open<GUI_SecretOperationRewardPopup>({5, {food}, {iron}, {Hero(2), Hero(3)}});
    const auto tile = [&](int place) { return popup.sheetList_reward->GetItemData<RewardTile>(place); };
    step();
    EXPECT_TRUE(tile(0)->isHidden);
    pass(1.1);  // half a second of animation, and half a second more
    EXPECT_FALSE(tile(0)->isHidden);
    EXPECT_TRUE(tile(1)->isHidden);
    // Only the first tile is there after 1.1 seconds, the second after 1.4, so they appear one by
    // one.
    pass(0.3);
    EXPECT_FALSE(tile(1)->isHidden);
    EXPECT_TRUE(tile(1)->isBonus);
    for (int taps = 0; taps < 2; ++taps) popup.btn_retry->click();
    EXPECT_EQ(Asked<proto::GS_UNIT_MISSION_REQ>()->Units().size(), 2U);
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(SecretOperations, AreRenewedForNothingOrForGold) {
    struct Case {
        const char* name;
        std::int64_t renewedMSAgo;
        int renewals;
        std::int64_t gold;
        const char* cost;
        // Compared with a count of requests, so true stands for exactly one after two clicks and
        // false for none.
        bool isAsked;
    };
    // The free renewal of FreeMaxCount covers the first row. In the second it is used up, but
    // 3'600'000 ms are the 3600 seconds of UpdateTime, so exactly the full wait is enough. The
    // last two rows stand on both sides of the price: 20 gold pays for it, 19 does not.
    const Case cases[] = {
        {"free ones are left", 0, 0, 0, "COMMON_UI_FREE", true},
        {"enough time has passed", 3'600'000, 3, 0, "COMMON_UI_FREE", true},
        {"the second one for gold", 0, 2, 20, "20", true},
        {"too little gold", 0, 2, 19, "20", false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Offer(c.renewedMSAgo, c.renewals);
        // Give sets the amount and doesn't add to it, or the last round would begin with more than
        // 19 gold.
        Give(EnumResourcePoint::Gold, c.gold);
        const Ref<List> list = Open<List>();
        step();
        EXPECT_EQ(list->m_lblRenewalCost->text, c.cost);
        for (int taps = 0; taps < 2; ++taps) list->m_btnRenewal->click();
        EXPECT_EQ(CountAsked(ePACKET_ID::GS_UNIT_MISSION_REFRESH_REQ), c.isAsked);
        EXPECT_EQ(Box(), c.isAsked ? "" : "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
        list->Close();
        Answer(answer::GS_UNIT_MISSION_REFRESH_ACK{});
    }
}

}  // namespace
}  // namespace game
