// The pages of the event popup that sell something: the pass of a challenge, and the roulette.
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_MISSION_SPECIAL_EVENT.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_PASS_BATTLE_INFO.h"
#include "model/Holdings.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_ROULETTE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_PASS.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/RouletteEvents.h"
#include "platform/shop/ShopRules.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/shop/GUI_PassUnlockPopup.h"
#include "ui/shop/GUI_PointPurchasePopup.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

// The resource that fills the pass: the schedule names it, and the tests hand it out to reach
// tiers.
constexpr auto kPoints = EnumResourcePoint::PassPoint;

// Tiers at 10, 20 and 30 points, and one more at 40 for players who have taken all the others.
struct PassPage : GameFixture {
    PassPage() {
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        // Kind 7 ties the tables and the schedule together: it is the event's row, the pass's row
        // and the key of its tiers. PurchaseKIND 55 leads to the package that unlocks the premium
        // rewards.
        LoadSample<CLIENT_MISSION_SPECIAL_EVENT>(R"(
            [MISSIONPASS_EVENT]
            KIND  UI_Type  Page_TitleText  Popup_ItemList
            7     101      MARCH           (Item.11:1))");
        LoadSample<COMMON_PASS_BATTLE_INFO>(R"(
            [SCHEDULE]
            KIND  PurchaseKIND  ResourceKIND
            7     55            108
            [TIER]
            KIND  PassTier  NeedPoint  Reward      PremiumRewards          BigReward  isAfter
            7     1         10         (Item.1:1)  (Item.11:1)             2          0
            7     2         20         (Item.2:1)  (Item.12:1)(Item.13:1)  3          0
            7     3         30         (Item.3:1)  (Item.14:1)             3          0
            7     4         40         (Item.4:1)  (Item.15:1)             4          1)");
        // The package is on sale but not bought, so the premium side starts locked.
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = 55}});
        // The end lies centuries ahead, so the event runs whenever the tests do.
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_PassEvent),
                                 .KIND = 7,
                                 .DataBaseID = 9,
                                 .EndTime = 9'000'000'000,
                                 .ResourceKIND = static_cast<std::uint16_t>(kPoints)}}});
        // 20 points reach tiers 1 and 2 but not 3, and the tests below count on that. The popup
        // opens last, when the tables, the package and the schedule are in place.
        game::Give(kPoints, 20);
        popup = Open<GUI_EventPopup>();
    }
    ~PassPage() override { PaymentManager::Reset(); }
    // Tells the page which tiers are taken, as full lists and not just the new ones. It comes as a
    // notice and not as the answer to a request, so a request that is under way stays open.
    static void Take(std::vector<std::int32_t> tiers, std::vector<std::int32_t> premium = {}) {
        Receive(answer::GS_PASS_REWARD_ACK{
            .PassReward = answer::INFO_PASS_REWARD{
                .ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(EnumPassCategory::Battle, 7)),
                .Rewards = std::move(tiers),
                .PremiumRewards = std::move(premium)}});
        step();
    }
    const EventPassPage& Page() const { return *popup->ChallengePass; }
    PassTierRow& Row(int index) const {
        return *Ref(Page().m_SheetRewardItem->GetSheetBlockHandler<PassTierRow>(index));
    }
    Ref<GUI_EventPopup> popup;
};

TEST_F(PassPage, GivesATierOnceAndNoMoreWhenItIsTaken) {
    for (int taps = 0; taps < 2; ++taps) Row(0).normal->button->click();
    EXPECT_EQ(Asked<proto::GS_PASS_REWARD_REQ>()->PassTier(), 1);
    EXPECT_TRUE(HasAskedNothing());
    // A refusal has to free the tier again, or the player could never ask for it a second time.
    Refuse(ePACKET_ID::GS_PASS_REWARD_ACK, 1);
    Row(0).normal->button->click();
    EXPECT_EQ(Asked<proto::GS_PASS_REWARD_REQ>()->PassTier(), 1) << "it was refused, so it still waits";
    Take({1});
    Row(0).normal->button->click();
    Row(0).special->button->click();  // the player hasn't bought the pass
    Row(2).normal->button->click();   // nor reached this tier
    // Tier 2 could be had, but the request for tier 1 is still open, since Take() doesn't answer
    // it. One open request holds back the others.
    Page().m_btnReceiveAll->click();
    EXPECT_TRUE(HasAskedNothing()) << "one of them is on its way";
    // This closes the open request. Tier 2 is reached and not taken, so there is something left to
    // receive and the button works.
    Refuse(ePACKET_ID::GS_PASS_REWARD_ACK, 1);
    Page().m_btnReceiveAll->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BATTLE_PASS_REWARD_ALL_REQ>()->EventID()).KIND(), 7u);
}
TEST_F(PassPage, ShowsWhatItBringsOnceItIsBought) {
    EXPECT_EQ(Page().m_lblTitle->text, "MARCH");
    EXPECT_TRUE(Page().m_goSpecialLock->active());
    Page().m_btnSpecialPurchase->click();
    step();
    // Closing the unlock popup buys nothing, so the purchase itself is put in by hand below.
    Opened<GUI_PassUnlockPopup>()->Close();
    // The flag has to be set before the event, because the event is what makes the page look at
    // the package again.
    PaymentManager::PackageShop().GetbyKind(55)->bBuyItem = true;
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::UI_PAYMENT_COMPLETE);
    step();
    EXPECT_FALSE(Page().m_goSpecialLock->active());
    EXPECT_EQ(Row(0).special->mark.animator->state().name, "fx_ui_passevent_start") << "it waits from now on";
    // Row 1 is tier 2, which 20 points have reached, so once the pass is bought its premium reward
    // can be asked for.
    Row(1).special->button->click();
    EXPECT_TRUE(Asked<proto::GS_PASS_REWARD_REQ>()->IsPremium());
}
TEST_F(PassPage, EndsItsEffectsWithThePopup) {
    const auto hasMark = [&] { return Row(0).normal->mark.animator->active(); };
    EXPECT_TRUE(hasMark());
    Take({1});
    // The tier is taken, yet its mark is still there because the effect of taking it is running. A
    // popup opened later has nothing to play and must show no mark.
    EXPECT_TRUE(hasMark()) << "it plays";
    popup->Close();
    step();
    // Page() and Row() go through `popup`, so it has to be replaced before hasMark() is asked
    // again.
    popup = Open<GUI_EventPopup>();
    step();
    EXPECT_FALSE(hasMark());
}
TEST_F(PassPage, GoesOnAfterItsLastTier) {
    const auto shown = [&] { return Page().m_SheetRewardItem->ItemCount(); };
    // The fourth tier has isAfter 1 and stays hidden for now. The bar therefore runs to the 30
    // points of the third, and 20 of them make two thirds.
    EXPECT_EQ(shown(), 3);
    EXPECT_EQ(Page().m_lblBigRewardPoint->text, "30");
    EXPECT_FLOAT_EQ(Page().m_pgRewardPoint->value, 2 / 3.f);
    game::Give(kPoints, 30);
    // With the first three taken, the tier behind them appears and the sheet grows from 3 to 4.
    Take({1, 2, 3});
    EXPECT_EQ(shown(), 4);
    // 30 points are short of the 40 that the new last tier needs, so more can still be bought. At
    // 40 the same button just shows a message.
    Page().m_btnPointPlus->click();
    step();
    Opened<GUI_PointPurchasePopup>()->Close();
    game::Give(kPoints, 40);
    step();
    Page().m_btnPointPlus->click();
    EXPECT_EQ(Toast(), "E_PASS_POINTCOMPLETE");
}

// Product 1 is one spin, and product 2 five spins, of a wheel with eight prizes.
struct RoulettePage : GameFixture {
    // The group under which both products are sold; clearing it ends the roulette.
    static constexpr int kGroup = 210;
    RoulettePage() {
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
        // The last number is the amount: (Item.2:9:5) is the prize that Prize(2, 5) hits. A
        // prize's place on the wheel is its position in this list, counted from zero.
        LoadSample<COMMON_PACKAGE_INFO>(R"(
            [TABLE]
            KIND  Properties
            9     (Item.1:9:1)(Item.2:9:5)(Item.3:9:1)(Item.4:9:1)(Item.5:9:1)(Item.6:9:1)(Item.7:9:1)(Item.8:9:1))");
        // Both products draw from package 9, so they share one wheel.
        Sell(1, 1, "(Package.9:1)");
        Sell(2, 5, "(Package.9:5)");
        popup = Open<GUI_EventPopup>();
    }
    ~RoulettePage() override { PaymentManager::Reset(); }
    // Puts a product on sale for the next hour. A limit of 0 means none, and `bought` counts the
    // purchases made so far. Selling a kind again changes its terms, which the test of the limits
    // relies on. The bonus is due at 5 points.
    static void Sell(int kind, int points, const char* rewards, int limit = 0, int bought = 0) {
        ServerShopPackageInfoEx row{.CASHPACK_KIND = kind};
        row.GROUP_CODE = GroupCode::ROULETTE_SHOP;
        row.SUB_GROUP_CODES = {{kGroup, 0}};
        row.PACKAGE_EVENT_POINT = points;
        row.strRewardItems = rewards;
        ExEventPackageInfo event;
        event.PackageKind = kind;
        event.EventType = EventPackageType::ROULETTE_PURCHASE_EVENT;
        event.EndTime = RealTimer::UtcNow() + 1h;
        event.TotalLimitCount = limit;
        event.DuringEventPurchaseCnt = bought;
        event.PurchaseEventInfo = {{.PurchaseEvent = {.GoalValue = 5, .Items = "(Item.1:1)"}}};
        PaymentManager::PackageShop().Add({.row = row, .event = &event});
    }
    // The server's answer to a spin, with one prize for each turn of the wheel.
    void Win(const std::vector<ObjID>& prizes) {
        answer::GS_ROULETTE_PURCHASE_ACK won;
        for (const ObjID& prize : prizes) won.Rewards.push_back(prize);
        Answer(won);
        step();
    }
    static ObjID Prize(int kind, int count = 1) { return ObjID(EnumCategory::Item, kind, count); }
    const EventRoulettePage& Page() const { return *popup->RouletteBoard; }
    // How often a place has been hit as far as the wheel has shown it, which may be less than what
    // was won.
    int Hits(int place) const {
        return static_cast<int>(Page().wheel->GetItemData<EventRoulettePage::Prize>(place)->hits);
    }
    Ref<GUI_EventPopup> popup;
};

TEST_F(RoulettePage, ShowsWhatWasHitAndThenLetsItFly) {
    EXPECT_EQ(Page().wheel->ItemCount(), 8);
    Page().multiple->button->click();
    // Item 2 comes twice, so place 1 must end with 2 hits, while place 3 holds item 4, which
    // wasn't won. The five points of product 2 fill the bonus to 5/5 as soon as the answer is
    // there.
    Win({Prize(2, 5), Prize(3), Prize(2, 5), Prize(8), Prize(1)});
    EXPECT_TRUE(Page().go_Dimmed->active());
    EXPECT_EQ(Hits(1), 0) << "nothing is told before the shots";
    EXPECT_EQ(Page().lbl_BonusRewardPoint->text, "5/5");
    engine::pass(1.2);
    EXPECT_EQ(Hits(1), 2);
    EXPECT_EQ(Hits(3), 0);
    EXPECT_FALSE(Opened<GUI_RewardItemDirector>());
    // 1.2 and 1.6 seconds make 2.8, by which time the shots are over: the page is usable again and
    // the prizes go on to the director.
    engine::pass(1.6);
    EXPECT_FALSE(Page().go_Dimmed->active());
    EXPECT_TRUE(Opened<GUI_RewardItemDirector>());
}
TEST_F(RoulettePage, LetsEverythingFlyWhenHeLeavesInMidSpin) {
    Win({Prize(1), Prize(3), Prize(4), Prize(8), Prize(5)});
    EXPECT_FALSE(Opened<GUI_RewardItemDirector>());
    // No time has passed since the answer, so the shots are cut off. The prizes are already won
    // and have to be shown all the same.
    popup->Close();
    engine::pass(1);
    int flying = 0;
    for (const auto* const tile : Opened<GUI_RewardItemDirector>()->object().getAll<GUI_ItemSlotWrapper>())
        flying += tile->active();
    EXPECT_EQ(flying, 5);
    popup = Open<GUI_EventPopup>();
    EXPECT_FALSE(Page().go_Dimmed->active());
}
TEST_F(RoulettePage, LeadsToGemsAndBack) {
    PaymentManager::SetReadyStore(true);
    // This stands for the window from which the popup was reached. The way back from the shop has
    // to lead to the popup and not past it to the mailbox.
    HistoryManager::Instance().Push_History<GUI_MailBoxWindow>();  // from where he came
    Page().btn_GotoGemShop->click();
    step();
    EXPECT_TRUE(Opened<GUI_ShopWindow>());
    Escape();
    step();
    EXPECT_TRUE(Opened<GUI_EventPopup>());
    EXPECT_FALSE(Opened<GUI_MailBoxWindow>());
}
TEST_F(RoulettePage, ClosesOnceItIsOverWhateverElseRuns) {
    // A second event runs beside the roulette and gives the menu two entries. The popup has to
    // close when the roulette ends even though the other one goes on.
    LoadSample<CLIENT_MISSION_SPECIAL_EVENT>("[EXCHANGE_EVENT]\nKIND UI_Type\n1 102");
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
        .MissionSchedule = {{.GroupID = static_cast<int>(EnumEventCategory::Event_Item_Exchange),
                             .KIND = 1,
                             .DataBaseID = 9,
                             .EndTime = 9'000'000'000}}});
    step();
    EXPECT_EQ(popup->m_sheetMenu->ItemCount(), 2);
    // The group is emptied before the event is sent, as the page reads the catalogue when it hears
    // of the change.
    PaymentManager::PackageShop().SubGroupClear(kGroup);
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
    step();
    EXPECT_EQ(Toast(), "E_EVENT_END_TIME");
    EXPECT_FALSE(popup->IsOpened());
}
TEST_F(RoulettePage, AllowsSoManySpinsAndNoMore) {
    const struct {
        const char* name;
        int limit, bought;
        bool one, five;
    } cases[] = {{"without a limit", 0, 50, true, true},
                 {"the last five", 10, 5, true, true},
                 {"the last one", 10, 9, true, false},
                 {"none", 10, 10, false, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Just product 1 gets the limit, yet it binds both buttons. With 10 allowed and 9 bought
        // one spin is left: the single one is possible, five are not. Without a limit the 50
        // bought don't matter and no count is shown.
        Sell(1, 1, "(Package.9:1)", c.limit, c.bought);
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
        step();
        EXPECT_EQ(Page().single->button->isEnabled(), c.one);
        EXPECT_EQ(Page().multiple->button->isEnabled(), c.five);
        EXPECT_EQ(Page().lbl_RouletteLimitCount->active(), c.limit > 0);
    }
}
TEST_F(RoulettePage, HasTheNewPrizesOfANewCatalogue) {
    LoadSample<COMMON_PACKAGE_INFO>(R"(
        [TABLE]
        KIND  Properties
        9     (Item.21:9:1)(Resource.21:9:1))");
    // Item 21 shows its volume, 30 and "min", in place of an amount. The second prize is a
    // resource that also has the number 21, so the lookup has to ask for the category first.
    LoadSample<CLIENT_ITEM_INFO>("[TABLE]\nKIND ITEM_VOLUME_VALUE ITEM_VOLUME_STRING\n21 30 min");
    // The wheel was built with eight prizes when the popup opened; this event makes it take the
    // two of the new table.
    GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
    step();
    EXPECT_EQ(Page().wheel->ItemCount(), 2);
    EXPECT_EQ(Page().wheel->GetItemData<EventRoulettePage::Prize>(0)->reward, Prize(21));
    const auto amount = [&](int place) {
        return Page().wheel->GetSheetBlockHandler<EventRoulettePage::Block>(place)->lbl_Amount->text;
    };
    EXPECT_EQ(amount(0), "30min");
    EXPECT_EQ(amount(1), "") << "no item, though it has the same number";
}

}  // namespace
}  // namespace game
