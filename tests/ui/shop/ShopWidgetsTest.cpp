/*
 * Tests the shop's small parts, such as price buttons, the countdown, tabs and item slots, and the
 * popups that ask before something is paid. Widgets are built on bare scene objects and popups are
 * opened as displays, over the products that the shop fixture provides. Most tests run through a
 * table of cases and boil the visible state down to a short string, so a failure shows at once
 * what was drawn.
 */
#include "data/tables/COMMON_ITEM_INFO.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/ShopFixture.h"
#include "tools/TableWriter.h"
#include "ui/shop/FlipClock.h"
#include "ui/shop/GUI_AssetCashPopup.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/shop/GUI_CouponConfirmPopup.h"
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/shop/PackageContents.h"
#include "ui/shop/PackagePriceTab.h"
#include "ui/shop/PurchaseButton.h"

namespace game {
namespace {

struct ShopWidgets : ShopFixture {
    // Puts the widget on an object of its own, without the window it normally sits in.
    template <class Widget>
    static Widget& Make() {
        return (new SceneObject("widget"))->add<Widget>();
    }
};

// Each case changes a fresh copy of product 6001, so nothing carries over into the next one or
// into the shop. One button is used for them all, so it must also hide what the case before had
// shown.
TEST_F(ShopWidgets, ShowWhatAProductCosts) {
    auto& button = Make<PurchaseButton>();
    const struct {
        const char* name;
        void (*change)(PackageShopData& package);
        const char* shown;  // all visible texts
    } cases[] = {
        {"money", [](PackageShopData&) {}, "cash"},
        {"money, lowered", [](PackageShopData& p) { p.DiscountDisplayType = 1; }, "cash sale"},
        {"money, no price yet", [](PackageShopData& p) { p.DiscountDisplayType = 1, p.CurrentPrice = 0; }, "cash"},
        {"gems", [](PackageShopData& p) { p.IsUseCoin = true; }, "gem"},
        {"gems, lowered", [](PackageShopData& p) { p.IsUseCoin = true, p.DiscountDisplayType = 1; }, "gem sale"},
        {"free", [](PackageShopData& p) { p.GroupCode = 199, p.IsUseCoin = true; }, "SHOP_FREE_PACKAGE_BUTTON_01"},
        {"bought", [](PackageShopData& p) { p.IsBuyComplete = true; }, "bought"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        PackageShopData package = *PaymentManager::PackageShop().GetbyKind(6001);
        package.CurrentPrice = 5;
        // The price of 5 is set before this, so that a case can take it away again. Without a
        // price, a sale must not be shown.
        c.change(package);
        button.Show(package, true);
        std::string shown;
        // The later checks win over the earlier ones: a sale label counts for more than the plain
        // price it may appear with.
        if (button.mBtn_Complete->active()) shown = "bought";
        if (button.lbl_CashPrice->active()) shown = "cash";
        if (button.mLbl_GemPrice->active()) shown = "gem";
        if (button.mGo_DiscountCash->after->active()) shown = "cash sale";
        if (button.mGo_DiscountGem->after->active()) shown = "gem sale";
        // A free product uses the cash label for its words, though it is marked as paid with gems,
        // so the text itself is compared.
        if (package.GroupCode == 199 && shown == "cash") shown = button.lbl_CashPrice->text;
        EXPECT_EQ(shown, c.shown);
    }
}

// One button is tapped in three situations: no coupon allowed, coupon allowed, and a button that
// asks each time. The product is changed after Show, so the button must look at it again when it
// is tapped.
TEST_F(ShopWidgets, BuyWithOrWithoutACoupon) {
    auto& button = Make<PurchaseButton>();
    const auto package = PaymentManager::PackageShop().GetbyKind(6002);
    PaymentManager::Instance().Settings.MultiPurchaseEnable = false;
    PaymentManager::Instance().CouponInfos.resize(1);
    package->UseCoupon = false;
    button.Show(*package, true);
    step();
    button.mBtn_NormalPrice->click();
    EXPECT_NE(Box(), "") << "asks whether to spend gems";
    // The box has to go, or the next check for an empty one would find it.
    MessageBox::RemoveAll();
    package->UseCoupon = true;
    button.mBtn_NormalPrice->click();
    EXPECT_EQ(Box(), "");
    const auto coupons = Opened<GUI_CouponConfirmPopup>();
    ASSERT_TRUE(coupons);
    coupons->Close();
    step();
    button.asksEachTime = true;
    button.mBtn_NormalPrice->click();
    step();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_CouponConfirmPopup>());
    EXPECT_EQ(Box(), "");
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_BoxPackagePopup>()) << "what is in it";
}

// Seconds are rounded up, and the carry goes through: 1 min 59.5 s is shown as 02 00. The half
// seconds in the cases leave room for the time that passes between reading the clock here and in
// Update.
TEST_F(ShopWidgets, CountDown) {
    using namespace std::chrono_literals;
    auto& clock = Make<FlipClock>();
    const struct {
        TimeSpan left;
        const char* digits;
        // A unit counts as left when it or a larger one isn't zero. With 2 h 30.5 s the minutes
        // are 00 and still red, because the hours are left.
        const char* reds;  // which plates are red: those of units that are left
    } cases[] = {
        {26h + 3min + 4s + 500ms, "01 02 03 05 ", "1111"},
        {2h + 30s + 500ms, "00 02 00 31 ", "0111"},
        {44s + 500ms, "00 00 00 45 ", "0001"},
        {1min + 59s + 500ms, "00 00 02 00 ", "0011"},
        {-2s, "00 00 00 00 ", "0000"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.digits);
        clock.Update(RealTimer::UtcNow() + c.left);
        std::string digits, reds;
        for (std::size_t i = 0; i < FlipClock::kUnits; ++i) {
            digits += clock.arrlbl_Time[i]->text + " ";
            // Compares red with blue, so the exact shades can change without breaking the test.
            reds += clock.arrspr_Time[i]->color.r > clock.arrspr_Time[i]->color.b ? '1' : '0';
        }
        EXPECT_EQ(digits, c.digits);
        EXPECT_EQ(reds, c.reds);
    }
}

TEST_F(ShopWidgets, NumberPackagesAndTheirContents) {
    auto& tabs = Make<PackagePriceTab>();
    // Three packages fill tabs 0 to 2, and a choice of 5, beyond the last, ends on tab 2.
    tabs.Show(5, 3);
    EXPECT_TRUE(tabs.mBtn_Tabs[2].selected->active());
    EXPECT_FALSE(tabs.mBtn_Tabs[3].button->active());
    tabs.Show(0, 1);
    EXPECT_FALSE(tabs.mBtn_Tabs[0].button->active()) << "one needs no tab";

    auto& items = Make<StaticItemList>();
    // The slots in order, with a dot for a hidden first slot. Three items leave the first slot
    // empty, and of five only the first four fit.
    const struct {
        std::size_t count;
        const char* slots;
    } cases[] = {{2, "01"}, {3, ".012"}, {5, "0123"}};
    for (const auto& c : cases) {
        std::vector<Util::MergedItem> rows;
        // The amount is the item's index, so the text in a slot tells which item it holds.
        for (std::size_t i = 0; i < c.count; ++i) rows.emplace_back(ObjID(), static_cast<std::int64_t>(i));
        items.Show(rows, 6001, true);
        std::string slots;
        for (std::size_t i = 0; i < StaticItemList::kSlots; ++i) {
            const bool shown = items.mArrGoItems.objectAt(i).active();
            slots += shown ? items.mArrGoItems[i].value->text : i == 0 ? "." : "";
        }
        EXPECT_EQ(slots, c.slots);
    }
}

// `paid` counts the calls of the callbacks, so it shows that a tap without enough gold pays
// nothing and a good one pays once.
TEST_F(ShopWidgets, AskBeforeTheyPay) {
    int paid = 0;
    const auto ask = [&] {
        return Open<GUI_AssetCashPopup>(
            {.price = ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, 500), .pay = [&] { ++paid; }});
    };
    Give(EnumResourcePoint::Gold, 400);
    ask()->m_btnResult->click();
    EXPECT_EQ(paid, 0);
    const auto* const popup = ask();
    // The gold arrives while the popup is open. It must notice by itself, both in the colour of
    // the price and when it is tapped.
    Give(EnumResourcePoint::Gold, 500);
    step();
    EXPECT_EQ(popup->m_lblCost->color, Util::GetLabelColor(FONT_COLOR::WHITE_1)) << "he has enough by now";
    popup->m_btnResult->click();
    EXPECT_EQ(paid, 1);
    EXPECT_FALSE(popup->IsOpened());
    ask();
    // Opening it again while it is open must replace the old request. `popup` still points to the
    // same display, so the new price can be read through it.
    Open<GUI_AssetCashPopup>({.price = ObjID(EnumCategory::Resource, EnumResourcePoint::Gold, 300)});
    EXPECT_EQ(popup->m_lblCost->text, "300") << "what is asked for now";
    scene->CloseDisplay<GUI_AssetCashPopup>();

    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type     Name   Consumptions
        31    INVALID  Drill  (Resource.5:1200))");
    const auto* const item =
        Open<GUI_PurchaseConfirmationPopup>({.content = ObjID(EnumCategory::Item, 31), .buy = [&] { ++paid; }});
    EXPECT_EQ(item->lbl_ItemDesc->text + item->lbl_Price->text, "Drill1,200");
    item->btn_Buy->click();
    EXPECT_EQ(paid, 2);
}

// Of the two gem products, 81 is already bought, so only 82 may be offered.
TEST_F(ShopWidgets, OfferGemsToWhoLacksThem) {
    for (const int kind : {81, 82})
        PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = kind, .GROUP_CODE = GroupCode::COIN_SHOP}});
    PaymentManager::PackageShop().GetbyKind(81)->bBuyItem = true;
    const auto* const popup = Open<GUI_RechargeGemPopup>({.NeedResource = 300});
    ASSERT_EQ(popup->sheet_List->ItemCount(), 1);
    // In this country the player is asked about products for money, too.
    const std::string country = std::exchange(ZQCorvaneSettings::MCC, "450");
    tap(*popup->sheet_List->GetSheetBlockHandler<GUI_RechargeGemPopup::Block>(0)->Button_Buy);
    EXPECT_EQ(Box(), "SHOP_GEM_02_BILLING_CHECK_DESC");
    // The country is static and has to be put back, or later tests would be asked the same
    // question.
    ZQCorvaneSettings::MCC = country;
    Escape();
    EXPECT_FALSE(Open<GUI_RechargeGemPopup>({.NeedResource = 300})) << "asked for again, it goes";
}

}  // namespace
}  // namespace game
