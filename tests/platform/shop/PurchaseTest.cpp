/*
 * Plays purchases from the tap to the goods and counts what the player's account holds at the end.
 * Buy has the web server check the product, then the store asks in an alert that Pay or clickAlert
 * answers, and a GS_PRODUCT_PURCHASE_REQ brings the payment to the game server, which gives the
 * goods; products for coins skip the store. Make sets a fault and has to come before the step it
 * is to hit. Until waits for something to happen, while Pass gives something unwanted the time to
 * happen before a check that it hasn't.
 */
#include "ShopFixture.h"
#include "core/text/ByteText.h"
#include "net/proto/GS_PRODUCT.h"
#include "ui/shop/GUI_RechargeGemPopup.h"

namespace game {
namespace {

struct Purchases : ShopFixture {
    Purchases() { LetServerAnswer(); }
};

TEST_F(Purchases, GiveTheGoodsOnceWhereverTheClientIsKilled) {
    // Each `until` brings the purchase to the moment at which the client is killed, and isPaid
    // tells whether money was taken by then.
    const struct {
        const char* name;
        std::function<void()> until;
        bool isPaid;
    } cases[] = {
        {"before the check is answered", [] {}, false},
        {"while the store asks", [this] { Until([] { return !device().alerts.empty(); }); }, false},
        {"paid, before the client knows", [this] { Pay(), Until([this] { return IsPaid(); }); }, true},
        {"paid while the phone sleeps", [this] { Pay(), engine::pauseApplication(), Pass(0.3); }, true},
        {"paid, and the store says it isn't",
         [this] { Make(web.Faults(), "store-silent::6"), Pay(), Until([this] { return IsPaid(); }); }, true},
        {"the answer gets lost",
         [this] {
             // The server gives the gold and only its answer is lost, so the client can't know,
             // and a claim after the next start must not give it twice.
             Make(server.Faults(), "silent:GS_PRODUCT_PURCHASE_REQ");
             Pay(), Until([this] { return payments.Gold(7) > gold; });
         },
         true},
        {"the connection breaks after it is given",
         [this] {
             Make(server.Faults(), "close-before:GS_PRODUCT_PURCHASE_REQ");
             Pay(), Until([this] { return payments.Gold(7) > gold; });
         },
         true},
        {"given", [this] { Pay(), Until([] { return !ShopBlock::IsShown(); }); }, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Buy("gold.500");
        c.until();
        // Player 8 starts first on the same phone: he must neither get the payment nor use it up,
        // for player 7 still has to receive it afterwards.
        ASSERT_NO_FATAL_FAILURE(KillAndStart(8));
        Pass(0.1);
        EXPECT_EQ(payments.Gold(8), 0) << "who plays next on this phone";
        ASSERT_NO_FATAL_FAILURE(KillAndStart(7));
        // The account is kept through all cases, so the total grows: 0 after the first two, 500
        // after the third, 3000 after the last.
        gold += c.isPaid ? 500 : 0;
        EXPECT_TRUE(Until([this] { return !IsPaid(); })) << "nothing is left";
        Pass(0.05);
        EXPECT_EQ(payments.Gold(7), gold);
        EXPECT_FALSE(ShopBlock::IsShown());
    }
}

TEST_F(Purchases, AreNotBegunTwiceByTwoTaps) {
    // The delay lets the second tap fall before the check is answered; the third one falls while
    // the store's alert is open.
    Make(web.Faults(), "delay:CheckPurchasePackage:200");
    for (int taps = 0; taps < 2; ++taps) Buy("gold.500");
    ASSERT_TRUE(Until([] { return !device().alerts.empty(); }));
    Buy("gold.500");
    Pass(0.5);
    EXPECT_EQ(device().alerts.size(), 1u) << "the store asks once";
    ASSERT_NO_FATAL_FAILURE(Pay());
    EXPECT_TRUE(Until([this] { return payments.Gold(7) == 500; }));
    ASSERT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
    Buy("gold.500");
    EXPECT_TRUE(Until([] { return !device().alerts.empty(); })) << "now it is another purchase";
}

// By then the player does something else, or has tapped again.
TEST_F(Purchases, AreNotBegunByACheckThatTakesMinutes) {
    Make(web.Faults(), "delay:CheckPurchasePackage:300");
    Buy("gold.500");
    // Engine time jumps by 61 seconds while the answer is held back; an answer after that must not
    // open the store.
    engine::pass(61);
    EXPECT_TRUE(Until([this] { return Toast() == "COMMON_UI_STORE_CONNECTION_UNSTABLE"; }));
    EXPECT_TRUE(device().alerts.empty());
    Buy("gold.500");
    EXPECT_TRUE(Until([] { return !device().alerts.empty(); }));
}

TEST_F(Purchases, WaitForTheConnectionTwoAtATime) {
    Buy("gold.500");
    Buy("gold.900");
    Pay(2);
    // While the application is paused both payments are made, but no gold is given for them.
    engine::pauseApplication();
    ASSERT_TRUE(Until([this] { return payments.NotGiven().size() == 2; }));
    Pass(0.2);
    EXPECT_EQ(payments.Gold(7), 0);
    engine::pauseApplication(false);
    PaymentManager::RestoreItems();  // finds the same two payments
    ASSERT_TRUE(Until([this] { return !IsPaid(); }));
    Pass(0.3);
    EXPECT_EQ(payments.Gold(7), 1400);
    int asked = 0;
    // Each match adds 1: one request for each payment, though RestoreItems came upon both again.
    for (const auto& request : server.TakeRequests()) asked += request.protocol == ePACKET_ID::GS_PRODUCT_PURCHASE_REQ;
    EXPECT_EQ(asked, 2);
    EXPECT_FALSE(ShopBlock::IsShown());
}

TEST_F(Purchases, GoOnWhenTheConnectionIsBack) {
    Buy("gold.500");
    ASSERT_TRUE(Until([] { return !device().alerts.empty(); }));
    // The session is lost before he pays, so the payment has to wait for the next login.
    session.Reset(true);
    clickAlert("Pay");
    ASSERT_TRUE(Until([this] { return IsPaid(); }));
    Pass(0.1);
    EXPECT_EQ(payments.Gold(7), 0);
    ASSERT_NO_FATAL_FAILURE(LogIn(7));
    ASSERT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
    Pass(0.1);
    EXPECT_EQ(payments.Gold(7), 500);
}

TEST_F(Purchases, AreFinishedWhenTheStoreTookTheMoneyAndFailed) {
    for (const char* const fault : {"store-silent::6", "store-silent::15"}) {
        SCOPED_TRACE(fault);
        Make(web.Faults(), fault);
        const auto* const prompt = Open<GUI_RechargeGemPopup>({.NeedResource = 300});
        Buy("gold.500");
        ASSERT_NO_FATAL_FAILURE(Pay());
        gold += 500;
        EXPECT_TRUE(Until([this] { return payments.Gold(7) == gold; }));
        EXPECT_TRUE(Until([&] { return !prompt->IsOpened(); })) << "he has what he lacked";
    }
}

TEST_F(Purchases, BringWhatTheStoreGivesByItself) {
    Make(web.Faults(), "store-promotion");
    PaymentManager::RestoreItems();
    ASSERT_TRUE(Until([this] { return bonusesAsked > 0; }));
    Pass(0.2);
    EXPECT_EQ(payments.Gold(7), 500);
    EXPECT_EQ(bonusesAsked, 1) << "once for all of them";
}

TEST_F(Purchases, DoNotClaimForEverWhatTheStoreRefuses) {
    // The =99 repeats a fault that would otherwise hit once, so a renewed claim would be refused
    // as well.
    Make(web.Faults(), "store-promotion=99");
    Make(web.Faults(), "store-error::15=99");
    PaymentManager::RestoreItems();
    ASSERT_TRUE(Until([this] { return Toast() == "the store refuses(15)"; }));
    Pass(0.5);
    EXPECT_LE(claims, 2) << "the store starts anew, which is no reason to claim again";
}

TEST_F(Purchases, BringMonthlyProducts) {
    // With the store's answer held back, the payment reaches the client twice: through
    // RestoreItems and then through that answer. The 1500 gold must still come once.
    Make(web.Faults(), "delay:BuyItem:200");
    PaymentManager::CheckPurchaseMonthly(PaymentManager::MonthlyShop().GetbyMonthlyKind(701), {.PurchaseCount = 3});
    ASSERT_NO_FATAL_FAILURE(Pay());
    ASSERT_TRUE(Until([this] { return IsPaid(); }));
    PaymentManager::RestoreItems();  // finds the payment before the store's answer comes
    const auto* const request = Asked<proto::GS_PRODUCT_PURCHASE_REQ>();
    EXPECT_EQ(request->ProductType(), static_cast<int>(ProductType::MONTHLY));
    EXPECT_EQ(request->Count(), 1);
    EXPECT_TRUE(Until([this] { return Toast() == "COMMON_UI_SHOP_DAILY_GOODS_BUYING_COMPLETE"; }));
    EXPECT_EQ(payments.Gold(7), 1500);
}

TEST_F(Purchases, TakeCoinsWithoutTheStore) {
    for (int taps = 0; taps < 2; ++taps) Buy("gold.for.coins", {.PurchaseCount = 2});  // two taps are one purchase
    ASSERT_TRUE(Until([this] { return IsGiven(); }));
    // One purchase of two costs 200 of 1000 coins and brings 2 * 300 gold; a second would leave
    // 600 coins and 1200 gold.
    ASSERT_TRUE(Until([] { return PaymentManager::CurCoin() == 800; }));
    EXPECT_EQ(payments.Gold(7), 600);
    EXPECT_TRUE(device().alerts.empty());

    // A coupon makes one of the eight cheaper: 80 + 7 * 100 coins are one too many.
    PaymentManager::Instance().CouponInfos = {{.DiscountRate = 20, .UniqueID = 1}};
    // This changes only the count that the client knows, and that is enough for it to hold back
    // the order. The account still has 800.
    PaymentManager::UpdateGemCount(779);
    Buy("gold.for.coins", {.PurchaseCount = 8, .CouponUnique = 1, .CouponItemKind = 1});
    Pass(0.2);
    EXPECT_EQ(payments.Gold(7), 600);
    PaymentManager::UpdateGemCount(780);
    Buy("gold.for.coins", {.PurchaseCount = 8, .CouponUnique = 1, .CouponItemKind = 1});
    EXPECT_TRUE(Until([this] { return payments.Gold(7) == 3000; }));
    // 800 - 780, and not 0, because the account held 800 all along, whatever the client was told.
    EXPECT_EQ(payments.Coins(7), 20);
    EXPECT_FALSE(payments.HasDiscount(7)) << "it is used up";

    // While one waits, another isn't ordered, and a screen tells why.
    ASSERT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
    PaymentManager::UpdateGemCount(1000);
    Make(server.Faults(), "silent:GS_PRODUCT_PURCHASE_REQ");
    Buy("gold.for.coins");
    // After some seconds without an answer the waiting request stops blocking touches, so the
    // player can tap while the purchase is still open. That tap orders nothing but brings the
    // blocking screen back.
    for (int seconds = 0; seconds < 11; ++seconds) engine::step(1), session.Update();
    ASSERT_FALSE(session.Requests().BlocksTouches());
    PaymentManager::UpdateGemCount(1000);  // the shop has told the count after the last purchase meanwhile
    Buy("gold.for.coins");
    EXPECT_TRUE(session.Requests().BlocksTouches());
    session.ClearQueuePackets(true);  // the session no longer waits for the answer
    EXPECT_TRUE(Until([] { return !ShopBlock::IsShown(); }));

    // Taps while the application is paused buy nothing later.
    ASSERT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
    // A toast from before must not pass for the one expected below.
    ToastMessage::RemoveAll();
    step(), step();
    PaymentManager::UpdateGemCount(1000);
    engine::pauseApplication();
    for (int taps = 0; taps < 2; ++taps) Buy("gold.for.coins");
    EXPECT_EQ(Toast(), "COMMON_UI_STORE_CONNECTION_UNSTABLE");
    engine::pauseApplication(false);
    Pass(0.2);
    EXPECT_EQ(payments.Gold(7), 3000);
}

struct PurchasesOfAllKinds : ShopFixture {
    PurchasesOfAllKinds() : ShopFixture(peer::ShopSite::Range::Whole) { LetServerAnswer(); }
};
TEST_F(PurchasesOfAllKinds, AreKnownAlsoWhenTheAnswerWasLost) {
    for (const char* const product : {"plane", "builder"}) {  // for gems, and for money; each player buys one
        SCOPED_TRACE(product);
        const auto isBought = [=] {
            // The package can be missing from the list, which counts as not bought.
            const auto package = PaymentManager::PackageShop().GetbyProductCode(product);
            return package && package->bBuyItem;
        };
        ASSERT_FALSE(isBought());
        Make(server.Faults(), "close-before:GS_PRODUCT_PURCHASE_REQ");
        Buy(product);
        if (product == std::string_view("builder")) Pay();
        ASSERT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
        ASSERT_NO_FATAL_FAILURE(LogIn(7));
        // The answer that would have told of the purchase is gone, so the mark has to come with a
        // fresh product list.
        PaymentManager::RequestProductInfo();
        EXPECT_TRUE(Until(isBought));
    }
}

TEST_F(Purchases, TellWhyTheyEnd) {
    // An empty fault or button skips that step, whereas an empty toast or box is checked: nothing
    // may be shown.
    const struct {
        const char* name;
        const char* fault;
        const char* button;  // that the player taps in the store
        const char* toast;
        const char* box;
    } cases[] = {
        {"sold out", "shop-status::89", "", "UI_SHOP_LIMIT_PRODUCT_COMPLETE_NOTICE_04", ""},
        {"over", "shop-status::42", "", "", ""},
        {"an unknown reason", "shop-status::3", "", "ShopPackageInfoNotFound", ""},
        {"refused", "shop-result:CheckPurchasePackage:100", "", "COMMON_UI_STORE_CONNECTION_UNSTABLE", ""},
        {"unreadable", "shop-text:CheckPurchasePackage", "", "COMMON_UI_STORE_CONNECTION_UNSTABLE", ""},
        {"cancelled", "", "Cancel", "", ""},
        {"the store fails", "store-error::4", "Pay", "", "the store refuses(4)"},
        {"the store has gone", "store-error::15", "Pay", "the store refuses(15)", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        if (*c.fault) Make(web.Faults(), c.fault);
        Buy("gold.500");
        EXPECT_TRUE(ShopBlock::IsShown());
        if (*c.button) {
            ASSERT_TRUE(Until([] { return !device().alerts.empty(); }));
            clickAlert(c.button);
        }
        EXPECT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(Box(), c.box);
        // Messages have to be cleared, or the next case would read those of this one.
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
        step(), step();
    }
    EXPECT_FALSE(IsGiven() || IsPaid());
}

TEST_F(Purchases, ThatComeTooLateEndTheOffer) {
    // Without Bson the list is loaded from the JSON answer below, in which gold.500 is missing;
    // kind 6002 ties the package to its product. Status 42 makes the client load it.
    PaymentManager::Instance().Settings.UseBson = false;
    answers["JsonBackgroundLoading"] = R"({"Info1": [{"CASHPACK_KIND": 6002}],
                                           "Info3": [{"CashPackKind": 6002, "ProductId": "gold.for.coins"}]})";
    Make(web.Faults(), "shop-status::42");
    Buy("gold.500");
    EXPECT_TRUE(Until([] { return !PaymentManager::PackageShop().GetbyProductCode("gold.500"); }));
}

TEST_F(Purchases, OfTestersNeedNoStore) {
    // With billing off no alert has to be answered: the request goes out with count and mail
    // unchanged, and its payment key is a number of at least 15 digits.
    PaymentManager::Instance().Settings.CorvaneBillingEnable = false;
    Buy("gold.500", {.PurchaseCount = 5, .PurchaseMailID = 12});
    const auto* const request = Asked<proto::GS_PRODUCT_PURCHASE_REQ>();
    EXPECT_EQ(request->Count(), 5);
    EXPECT_EQ(request->MailID(), 12);
    const std::string key = Util::GetString(request->PaymentKey());
    EXPECT_GE(key.size(), 15u) << key;
    EXPECT_EQ(key.find_first_not_of("0123456789"), key.npos) << key;
}

}  // namespace
}  // namespace game
