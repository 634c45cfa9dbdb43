/*
 * Tests what stands between a tap on a package and the purchase: a question, a count popup, a
 * recharge popup, or the store itself. Which of them comes depends on the way of paying, the gems
 * at hand, the country code and the setting for buying several at once. Further tests cover
 * coupons, promotion codes and the rewards for purchases. Purchases run through the fixture's
 * store and end asynchronously, so the tests wait with Until before they look at the result.
 */
#include "core/EnumNames.h"
#include "data/TextFiles.h"
#include "data/local/LocalData.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_USER.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/ShopFixture.h"
#include "platform/shop/records/Promotions.h"
#include "ui/shop/GUI_ItemPurchasePopup.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {
namespace {

struct Prompts : ShopFixture, TextFiles {
    // Swaps in "310" as a starting value and keeps the old one in the same step. The country code
    // is static, so the destructor has to give it back for later tests.
    const std::string oldCountry = std::exchange(ZQCorvaneSettings::MCC, "310");
    ~Prompts() override { ZQCorvaneSettings::MCC = oldCountry; }

    // What follows a tap: a window, a question, a purchase or nothing.
    std::string Follows(int kind, bool showCheckBox) {
        Util::ShowPackagePurchaseCheckBox(kind, {}, {}, showCheckBox);
        // The order of the checks ranks what is seen: a window replaces "buys", and a message box
        // replaces both.
        std::string seen = ShopBlock::IsShown() ? "buys" : "";
        for (const char* const window : {"GUI_BoxPackagePopup", "GUI_ItemPurchasePopup", "GUI_RechargeGemPopup"}) {
            if (LedTo(window)) seen = window;
            scene->CloseDisplay(window);
        }
        if (MessageBox::Exists()) seen = Box();
        MessageBox::RemoveAll();
        // If a purchase has begun, the store either finishes or shows an alert. The alert is
        // cancelled, and the second wait lets the block go away; a block left standing would make
        // the next case read "buys".
        EXPECT_TRUE(Until([] { return !ShopBlock::IsShown() || !device().alerts.empty(); }));
        if (!device().alerts.empty()) clickAlert("Cancel");
        EXPECT_TRUE(Until([] { return !ShopBlock::IsShown(); }));
        step();
        return seen;
    }
};

TEST_F(Prompts, AskBeforeGemsAreSpent) {
    // One unit of 6002 costs 100 gems, so 99 are one too few and 1000 are plenty. The monthly one
    // is bought with 0 gems, as it is paid in the store.
    const int forMoney = 6001, forGems = 6002, monthly = 701;
    const struct {
        const char* name;
        int kind;
        bool showCheckBox;
        std::int64_t gems;
        bool severalAtOnce;
        const char* country;
        const char* follows;
    } cases[] = {
        {"money: the store asks", forMoney, true, 1000, true, "310", "buys"},
        {"money in Korea", forMoney, true, 1000, true, "450", "SHOP_GEM_03_BILLING_CHECK_DESC"},
        {"one for gems", forGems, true, 1000, false, "310", "SHOP_GEM_03_BILLING_CHECK_DESC"},
        {"several for gems", forGems, true, 1000, true, "310", "GUI_ItemPurchasePopup"},
        {"gems, but look first", forGems, false, 1000, true, "310", "GUI_BoxPackagePopup"},
        {"too few gems", forGems, true, 99, true, "310", "GUI_RechargeGemPopup"},
        {"monthly", monthly, true, 0, true, "310", "buys"},
        {"monthly in Korea", monthly, true, 0, true, "450", "SHOP_GEM_BILLING_CHECK_DESC"},
        {"unknown", 1, true, 1000, true, "450", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        PaymentManager::UpdateGemCount(c.gems);
        PaymentManager::Instance().Settings.MultiPurchaseEnable = c.severalAtOnce;
        ZQCorvaneSettings::MCC = c.country;
        EXPECT_EQ(Follows(c.kind, c.showCheckBox), c.follows);
    }
    // Checked once after the loop: a question dropped or an alert cancelled in any case above must
    // not have credited gold.
    EXPECT_EQ(payments.Gold(7), 0) << "no answer is no purchase";
}

TEST_F(Prompts, BuyOnTheConfirmingButton) {
    // With this off the tap leads straight to the question; with it on, the popup for the count
    // would come first.
    PaymentManager::Instance().Settings.MultiPurchaseEnable = false;
    Util::ShowPackagePurchaseCheckBox(6002);
    ASSERT_NE(Box(), "");
    // Relies on the confirming button being the first in the box.
    Press(Buttons().front());
    EXPECT_TRUE(Until([this] { return payments.Gold(7) == 300; }));
}

TEST_F(Prompts, NameThePriceThatACouponLeaves) {
    LoadTexts("SHOP_GEM_PURCHASE_GUIDE_COUNT\t{0} of {1}\n");
    // UniqueID and ItemKind have to match those passed to Buy, or the coupon isn't found. It takes
    // the price from 100 down to 80, so 79 gems are one too few.
    PaymentManager::Instance().CouponInfos = {{.ItemKind = 5, .DiscountRate = 20, .UniqueID = 1}};
    PaymentManager::UpdateGemCount(79);
    Buy("gold.for.coins", {.CouponUnique = 1, .CouponItemKind = 5});
    step();
    EXPECT_EQ(Opened<GUI_RechargeGemPopup>()->lbl_Num->text, "79 of 80");
    // The popup is still open, and its label has to follow the balance.
    PaymentManager::UpdateGemCount(70);
    step();
    EXPECT_EQ(Opened<GUI_RechargeGemPopup>()->lbl_Num->text, "70 of 80") << "what he has by now";
}

TEST_F(Prompts, LetHimChooseHowMany) {
    // 350 gems pay for three at 100 each, so a choice of 9 is cut down to 3 and shows 300.
    PaymentManager::UpdateGemCount(350);
    Util::ShowPackagePurchaseCheckBox(6002);
    step();
    const auto popup = Opened<GUI_ItemPurchasePopup>();
    EXPECT_EQ(popup->m_lbl_Purchase->text, "100");
    popup->count.Select(9);
    EXPECT_EQ(popup->m_lbl_Purchase->text, "300") << "he has no more coins";
    Input& field = *popup->object().find("m_input_Count")->get<Input>();
    // An empty field counts as one for the price but must stay empty. Were a 1 written into it,
    // the 3 typed next would make 13.
    field.value = "";
    EXPECT_EQ(popup->m_lbl_Purchase->text, "100");
    field.type("3");
    EXPECT_EQ(popup->m_lbl_Purchase->text, "300") << "the field was still empty";
    popup->m_btn_Use->click();
    EXPECT_EQ(Box(), "SHOP_GEM_03_BILLING_CHECK_DESC");
    // The popup stays open beneath the question, so a refusal would lead back to the chosen count.
    // It closes once the purchase is through.
    EXPECT_TRUE(popup->IsOpened());
    Press(Buttons().front());
    EXPECT_TRUE(Until([this] { return payments.Gold(7) > 0; }));
    EXPECT_FALSE(popup->IsOpened());
}

TEST_F(Prompts, TellHowACodeWasTaken) {
    int heard = 0;
    const struct {
        const char* answer;
        const char* toast;
        // The total of callbacks since the first case, not those of this case alone. It goes up
        // for each of the first four answers, even the failed one, and stays at 4 for the empty
        // answer.
        int heard;
    } cases[] = {
        {R"({"ResultCode": 0, "status": 1, "mailList": [5]})", "E_OPTION_COUPON_REWARD", 1},
        {R"({"ResultCode": 0, "status": -741})", "E_CORVANE_PROMOTION_COUPON_02", 2},
        {R"({"ResultCode": 0, "status": 0})", "", 3},
        {R"({"ResultCode": 100, "status": 1})", "", 4},
        {"", "", 4},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.answer);
        answers["PromotionParticipation"] = c.answer;
        PaymentManager::PromotionParticipation(CorvanePromotionType::Coupon, "CODE", [&] { ++heard; });
        // Not asserted, as the checks below do that. For the empty answer the condition holds at
        // once, so the short pass after it gives an unwanted callback time to show up as a fifth.
        Until([&] { return heard == c.heard; });
        Pass(0.1);
        EXPECT_EQ(heard, c.heard);
        EXPECT_EQ(Toast(), c.toast);
        // Clears the toast, or the cases that expect none would read the one before.
        ToastMessage::RemoveAll();
        step(), step();
    }
}

TEST_F(Prompts, TakeARewardOrTellWhatItIs) {
    const auto package = PaymentManager::PackageShop().GetbyKind(6001);
    package->EventPackageInfo.emplace();
    package->EventPackageInfo->PurchaseEventInfo = {
        {.PurchaseEvent = {.RewardKind = 3, .GoalValue = 10}, .CanReward = true}};
    auto& slot = *new SceneObject("slot");
    // The list holds a single reward at index 0, so index 1 is out of range and has to be turned
    // down without a request.
    EXPECT_FALSE(Util::ReceivePurchaseReward({.packageKind = 6001, .index = 1}, slot, slot))
        << "there is no second one";
    EXPECT_TRUE(Util::ReceivePurchaseReward({.packageKind = 6001}, slot, slot));
    EXPECT_EQ(Asked<proto::GS_USER_PURCHASE_EVENT_REWARD_REQ>()->RewardKind(), 3);
    // Index and PackageKind are what the answer has to find the reward by; the entry then loses
    // CanReward, so it can't be fetched twice.
    Answer(answer::GS_USER_PURCHASE_EVENT_REWARD_ACK{.Index = 0, .PackageKind = 6001});
    EXPECT_FALSE(package->EventPackageInfo->PurchaseEventInfo[0].CanReward);
}
TEST_F(Prompts, AskAnewWhichRewardsAreLeftWhenTheAnswerWasLost) {
    // Asks the shop for the package each time instead of keeping a pointer, as the new product
    // list may replace the entry.
    const auto left = [] { return PaymentManager::PackageShop().GetbyKind(6001)->EventPackageInfo.has_value(); };
    PaymentManager::PackageShop().GetbyKind(6001)->EventPackageInfo.emplace().PurchaseEventInfo = {
        {.PurchaseEvent = {.RewardKind = 3, .GoalValue = 10}, .CanReward = true}};
    auto& slot = *new SceneObject("slot");
    ASSERT_TRUE(Util::ReceivePurchaseReward({.packageKind = 6001}, slot, slot));
    // No answer to the reward request ever comes. The product list fetched anew must drop the
    // local state, or the reward would stay in limbo.
    PaymentManager::RequestProductInfo();  // as after each login
    EXPECT_TRUE(Until([&] { return !left(); })) << "the server's shop has no such reward";
}

}  // namespace
}  // namespace game
