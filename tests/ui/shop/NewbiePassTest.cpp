/*
 * Tests the newbie pass popup: the points it shows, the rewards it asks for, the unlocking after
 * the purchase and its end. The fixture ties together a table with four tiers, a running schedule
 * and a shop package, and the popup depends on all of these. Points come through Give, answers
 * through Refuse, and time through engine::pass, so each test moves the pass along step by step
 * and looks at rows, labels and requests.
 */
#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "data/tables/CLIENT_EFFECT_UI_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_PASS_NEWBIE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"
#include "handlers/Receive.h"
#include "net/answer/GS_PASS.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/proto/GS_PASS.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/shop/GUI_NewbiePassPopup.h"
#include "ui/shop/GUI_PointListPopup.h"

namespace game {
namespace {

// Has to equal the ResourceKIND in the fixture's EVENTINFO, or the points given would not count
// for the pass.
constexpr auto kPoints = static_cast<EnumResourcePoint>(50);

struct NewbiePass : GameFixture {
    // The numbers link the parts: schedule 9 is the EventKIND, package 91 the PurchaseKIND. If
    // either differs, the popup has no running event or no package to sell.
    NewbiePass() {
        LoadSample<COMMON_PASS_NEWBIE_INFO>(R"(
            [EVENTINFO]
            EventKIND  PurchaseKIND  ResourceKIND
            9          91            50
            [TABLE]
            KIND  Tier  NeedPoint  Reward      PremiumRewards  BigReward
            9     1     10         (Item.1:1)  (Item.11:1)     3
            9     2     20         (Item.2:1)  (Item.12:1)     3
            9     3     30         (Item.3:1)  (Item.13:1)     4
            9     4     40         (Item.4:1)  (Item.14:1)     4)");
        // The clock counts in milliseconds while EndTime is in seconds, hence the division. The
        // pass then runs for exactly one hour.
        const std::int64_t now = RealTimer::UtcNow().time_since_epoch().count() / 1000;
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Schedules = {{.ScheduleObjID = ObjID(EnumCategory::Schedule, 9, 1),
                           .State = static_cast<std::int8_t>(EnumScheduleState::ScheduleProcessing),
                           .EndTime = now + 3600,
                           .GroupID = static_cast<std::uint64_t>(EnumUserScheduleEvent::NewbiePass)}}});
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = 91}});
    }
    ~NewbiePass() override { PaymentManager::Reset(); }
    static void TellThatItIsBought() {
        // The flag is set before the events, so whoever listens finds the package already bought.
        PaymentManager::PackageShop().GetbyKind(91)->bBuyItem = true;
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UI_PAYMENT_SHOP_UPDATED);
    }
};

TEST_F(NewbiePass, ShowsWhatIsNext) {
    const struct {
        std::int64_t points;
        // The tier reached names the next big one in its BigReward column. With 25 points tier 2
        // is reached, which points to tier 3 and its 30; with 30 points tier 3 points to tier 4
        // and its 40. Beyond the last tier the points are capped, so 99 shows as 40.
        const char* shown;  // the player's points, and those needed for the next big reward
    } cases[] = {{0, "0 30"}, {5, "5 30"}, {10, "10 30"}, {25, "25 30"}, {30, "30 40"}, {35, "35 40"}, {99, "40 40"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.points);
        // Give sets the amount and doesn't add to it; otherwise 5 and then 10 would show as 15.
        Give(kPoints, c.points);
        const Ref popup = Open<GUI_NewbiePassPopup>();
        EXPECT_EQ(popup->lbl_CurPoint->text + " " + popup->lbl_NextTargetPoint->text, c.shown);
    }
}

TEST_F(NewbiePass, GivesWhatWaits) {
    const Ref popup = Open<GUI_NewbiePassPopup>();
    // With no points yet there is nothing to fetch, so a toast comes up and the server isn't
    // troubled.
    popup->btn_AllReceive->click();
    EXPECT_EQ(Toast(), "COMMON_UI_REWARD_NONE");
    EXPECT_TRUE(HasAskedNothing());
    Give(kPoints, 20);
    step();
    popup->btn_AllReceive->click();
    // A second click while the first request is under way; the HasAskedNothing further down would
    // catch a second request.
    popup->btn_AllReceive->click();
    EXPECT_TRUE(Asked<proto::GS_PASS_REWARD_ALL_REQ>());
    // Row 1 is tier 2, which the 20 points just reach.
    const Ref row = popup->sheet_Reward->GetSheetBlockHandler<PassTierRow>(1);
    row->normal->button->click();
    EXPECT_TRUE(HasAskedNothing()) << "it is on its way with the others";
    // The refusal ends the wait, so single rewards can be asked for again. Without that the rows
    // would stay dead until the popup is reopened.
    Refuse(ePACKET_ID::GS_PASS_REWARD_ALL_ACK, 31);
    row->special->button->click();  // the player hasn't bought the pass
    row->normal->button->click();
    EXPECT_EQ(Asked<proto::GS_PASS_REWARD_REQ>()->PassTier(), 2);
    // The same lock the other way round: a single request under way holds back the one for all.
    popup->btn_AllReceive->click();
    EXPECT_TRUE(HasAskedNothing());
}

struct PassGlow : Animator {};
const Named<PassGlow> s_glow;

TEST_F(NewbiePass, ShowsWhatHeWouldHave) {
    LoadSample<CLIENT_EFFECT_UI_INFO>("[TABLE]\nEffectKey AssetName\nFX_UI_PASS_SLOT PassGlow");
    Give(kPoints, 10);
    const Ref popup = Open<GUI_NewbiePassPopup>();
    // The effect, if there is one, hangs as a child below the first premium slot's effect root.
    const auto glows = [&](int row) {
        const PassTierRow& tier = *popup->sheet_Reward->GetSheetBlockHandler<PassTierRow>(row);
        return !tier.special->slots[0]->GetEffectRoot()->children().empty();
    };
    // 10 points reach tier 1 but not tier 2, which needs 20. The pass isn't bought, so the glow
    // marks what buying it would bring at once.
    EXPECT_TRUE(glows(0));
    EXPECT_FALSE(glows(1)) << "he hasn't got so far";
}

TEST_F(NewbiePass, UnlocksOnceItIsBought) {
    Give(kPoints, 20);
    const Ref popup = Open<GUI_NewbiePassPopup>();
    // Looks the row's data up anew each time, as the sheet may have been given new data since.
    const auto isFree = [&] { return popup->sheet_Reward->GetItemData<PassTierState>(0)->isBought; };
    TellThatItIsBought();
    step();
    EXPECT_TRUE(popup->go_UsePackage->active());
    EXPECT_TRUE(popup->premiumLock.cover->active());
    engine::pass(1);
    // Comes one second into the unlocking and must not set it back. At 1.7 seconds the cover is
    // gone but the rows are still locked; at 3 seconds they are free.
    TellThatItIsBought();  // the shop tells it again
    engine::pass(0.7);
    EXPECT_FALSE(popup->premiumLock.cover->active());
    EXPECT_FALSE(isFree());
    engine::pass(1.3);
    EXPECT_TRUE(isFree());
    popup->Close();
    // A popup opened after the purchase starts unlocked and doesn't play the unlocking again.
    EXPECT_TRUE(Open<GUI_NewbiePassPopup>()->sheet_Reward->GetItemData<PassTierState>(0)->isBought);
}

TEST_F(NewbiePass, EndsWithItsTime) {
    Open<GUI_NewbiePassPopup>();
    // One second past the fixture's 3600: the open popup closes by itself, and a new one doesn't
    // open.
    engine::pass(3601);
    EXPECT_FALSE(Opened<GUI_NewbiePassPopup>());
    EXPECT_FALSE(Open<GUI_NewbiePassPopup>());
}

TEST_F(NewbiePass, TellsWhatMonstersBring) {
    // Only monster 1 is left over: 2 leads to rewards worth 0 points, 3 brings 7 points but its
    // type has no text, and 4 gives an item directly instead of a Rewards row.
    LoadSample<COMMON_MONSTER_INFO>(R"(
        [TABLE]
        KIND  Level  Type  Rewards
        1     3      1     (Rewards.5:1)
        2     4      2     (Rewards.6:1)
        3     5      9     (Rewards.5:1)
        4     6      3     (Item.5:1))");
    LoadSample<COMMON_REWARDS_INFO>(R"(
        [TABLE]
        KIND  PassPoint
        5     7
        6     0)");
    Open<GUI_NewbiePassPopup>()->btn_Info->click();
    step();
    const Ref list = Opened<GUI_PointListPopup>();
    EXPECT_EQ(list->sheet_Info->ItemCount(), 1) << "of those that bring points, which have a text";
}

}  // namespace
}  // namespace game
