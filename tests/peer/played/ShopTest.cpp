// Tests the shop and the market, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "model/buffs/CUserBuffManager.h"
#include "peer/battles/BattleStandIn.h"
#include "platform/shop/PaymentManager.h"
#include "ui/messages/MessageBox.h"

namespace game {
namespace {

struct SmallWorldOfShop : SmallWorld {};

TEST_F(SmallWorldOfShop, SellsNoMoreThanEachPlayerMayHave) {
    constexpr std::int64_t kPlayer = 77;
    // Three are refused and must not count towards the limit, or the two that follow would be
    // refused as well. After those two even one more is too many, as 2 + 1 is 3 again.
    EXPECT_FALSE(payments.GiveForCoins(kPlayer, "limited.chest", 3));
    EXPECT_TRUE(payments.GiveForCoins(kPlayer, "limited.chest", 2));
    EXPECT_FALSE(payments.GiveForCoins(kPlayer, "limited.chest", 1));
}

// googletest creates fixtures without arguments, so a world with other settings needs a type whose
// constructor passes them on.
struct SmallWorldOfShopAndGifts : SmallWorld {
    SmallWorldOfShopAndGifts() : SmallWorld({.refuses = true, .rewardsAttendance = true}) {}
};
TEST_F(SmallWorldOfShopAndGifts, LeadsFromTheDaysGiftToAnOfferAndBack) {
    ASSERT_TRUE(Touch("An offer of the shop")) << seen;
    EXPECT_TRUE(Shows("A chest of gold")) << seen;
    ASSERT_TRUE(Touch("Back")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Barrack"); })) << seen;
}

TEST_F(SmallWorldOfShop, ReadsOnThePhoneWhatTheWebAndTheStoreSay) {
    // The && stops at the first touch that fails, so no later touch acts in a window it wasn't
    // meant for.
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw") && Touch("How likely each thing is")) << seen;
    ASSERT_TRUE(Shows("Nothing is left to luck here") && Touch("Close")) << seen;
    terminal->Press("buy 701");
    EXPECT_TRUE(Shows("for $9.99? This store takes no real money")) << seen;
}

TEST_F(SmallWorldOfShop, SellsNothingBehindAQuestion) {
    // The first "back" only warns, and the second brings up the question. A purchase typed while
    // that question is open has to wait for its answer.
    terminal->Press("back");
    ASSERT_TRUE(Shows("once more asks whether to leave")) << seen;
    terminal->Press("back");
    ASSERT_TRUE(Until([] { return MessageBox::Exists(); })) << seen;
    terminal->Press("buy 701");
    EXPECT_TRUE(Shows("First answer what this window asks")) << seen;
}

TEST_F(SmallWorldOfShop, OffersACouponAlsoToWhoTypesWhatHeBuys) {
    constexpr int kGoldForGems = 6002;
    // The package is looked up and changed right below, so the store has to be ready by then.
    ASSERT_TRUE(Until([] { return PaymentManager::ReadyStore(); }));
    // The test supplies both sides of the question: a package that takes coupons, and a coupon to
    // use.
    PaymentManager::PackageShop().GetbyKind(kGoldForGems)->UseCoupon = true;
    PaymentManager::Instance().CouponInfos = {{.ItemKind = 1}};
    terminal->Press("buy " + std::to_string(kGoldForGems));
    EXPECT_TRUE(Shows("Use a coupon for Gold for gems?")) << seen;
}

TEST_F(SmallWorldOfShop, OffersABargainUntilItIsBought) {
    ASSERT_TRUE(Touch("Market") && Touch("To the market") && Shows("Today's bargain") && Touch("Buy Barrel")) << seen;
    // The bargain was for the first barrel only. Afterwards the same goods have to stand there at
    // 900 food, and the word about the bargain has to be gone.
    const auto isDear = [&] { return terminal->Offers("Buy Barrel of oil 4, and pay: Food 900"); };
    EXPECT_TRUE(Until([&] { return isDear() && !terminal->Offers("Today's bargain"); })) << seen;
}

TEST_F(SmallWorldOfShop, WaitsForTheNextGoodsOfTheMarket) {
    ASSERT_TRUE(Touch("Market") && Touch("To the market") && Touch("Buy Barrel")) << seen;
    ASSERT_TRUE(Shows("For your bag")) << seen;
    terminal->Press("Buy Barrel of oil 4");  // the lowered price was only for the first
    EXPECT_TRUE(Shows("It costs more by now")) << seen;
    ASSERT_TRUE(Touch("Buy Barrel") && Shows("For your bag")) << seen;
    terminal->Press("Barrel of oil 4");
    EXPECT_TRUE(Shows("500 oil for your base")) << seen;
    // The first barrel cost the lowered 500 and the second the full 900, so 10,600 are left. The
    // order typed at the outdated price must have taken nothing.
    EXPECT_EQ(AmountOf(EnumResourcePoint::Food), 12'000 - 500 - 900);
}

TEST_F(SmallWorldOfShop, TellsOffersApartThatSayTheSame) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw")) << seen;
    ASSERT_TRUE(Touch("Golden draw")) << seen;
    // Offers that read alike need something to tell them apart: here it is the number drawn, and
    // for the gifts below the number of the advert and the one it follows.
    EXPECT_TRUE(Until([&] { return terminal->Offers("Buy: x10"); })) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Back") && Touch("Free gift")) << seen;
    EXPECT_TRUE(Shows("Advert 3 | after advert 2")) << seen;
}

TEST_F(SmallWorldOfShop, LeavesTwoWindowsAtOnceWhereHeBuysNothing) {
    for (const char* const touch :
         {"Farm 2", "Upgrade", "m_btnUpgrade", "Barrack", "Upgrade", "m_btnUpgrade", "Buy for 50 gold", "Back", "Back"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Barrack, level 2")) << seen;
}

TEST_F(SmallWorldOfShop, ChangesTheGoodsOnceThoseAfterABargainHaveCome) {
    for (const char* const touch : {"Market 1", "To the market", "Buy Barrel of oil 4"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("For your bag")) << seen;
    // The message about the bag can come before the goods that follow the bargain. The pause lets
    // them arrive, so that the change below applies to them.
    Wait(0.5);
    terminal->Press("Change the goods");
    EXPECT_TRUE(Shows("Free renewals left: 1")) << seen;
}

}  // namespace
}  // namespace game
