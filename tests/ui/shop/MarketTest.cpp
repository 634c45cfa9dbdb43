/*
 * Drives the market window through its button clicks, with the server's side played by hand-made
 * answers. The fixture loads the price table, delivers a market with two goods and gives the
 * player 70 food; the tests then buy, swap the goods or ask for new ones and compare the prices in
 * view with the requests sent. Much of it is about timing: a tap during a pending request, or on
 * goods that have changed underneath, must send nothing.
 */
#include "data/tables/COMMON_BUILDING_MARKET_INFO.h"
#include "handlers/Receive.h"
#include "model/base/BuildingContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "platform/shop/PaymentManager.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/shop/GUI_MarketWindow.h"
#include "ui/shop/GUI_PurchaseConfirmationPopup.h"

namespace game {
namespace {

struct MarketGoods : GameFixture {
    // The table is loaded before the market arrives, as the goods in the slots refer to its rows.
    // 70 food pays for goods 1 at 50 once, but not twice.
    MarketGoods() {
        LoadSample<COMMON_BUILDING_MARKET_INFO>(R"(
            [TABLE]
            LV  FreeMaxCount  UpdateConsumptions  UpdateScale
            1   1             (Resource.5:100)    2
            [GOODS]
            KIND  GoodsCategory  GoodsKIND  GoodsCount  PriceCategory  PriceKIND  PriceValue  DiscountPriceValue
            1     Item           1          3           Resource       1          50          40
            2     Item           2          1           Gem            0          60          30)");
        Receive(answer::GS_BUILDING_MARKET_REFRESH_ACK{.Building = {Market({1, 2}, 0)}});
        Give(EnumResourcePoint::Food, 70);
    }
    // PaymentManager's state is static and would carry the gem count over into the next test.
    ~MarketGoods() override { PaymentManager::Reset(); }

    // The goods decide the category: goods 1 is a Normal slot and sells at its PriceValue of 50,
    // goods 2 is a Sale slot and sells at its DiscountPriceValue of 30.
    static ObjID Slot(int place, int goods, int bought = 0) {
        return ObjID(goods == 1 ? EnumSlotCategory::Normal : EnumSlotCategory::Sale, place, goods, bought);
    }
    static answer::INFO_BUILDING Market(std::vector<int> goods, int refreshes, std::int64_t next = 0) {
        answer::INFO_BUILDING_DESC_MARKETEX market{.RefreshCount = refreshes, .NextRefreshTime = next};
        // The place is the list's size before the push, so {2, 1} becomes Slot(0, 2) and Slot(1,
        // 1).
        for (const int each : goods) market.SalesList.push_back(Slot(static_cast<int>(market.SalesList.size()), each));
        return {.BuildingID = BuildingContainer::IDOf(eBuildingKind::MARKET), .LV = 1, .Description = ToBytes(market)};
    }
    std::string Shown() const {  // the prices
        const auto window = Opened<GUI_MarketWindow>();
        std::string shown;
        for (std::size_t i = 0; i < window->stall.slot.size(); ++i) {
            // Inactive slots are skipped, so after a change from two goods to one the text holds a
            // single price.
            if (!window->stall.slot.objectAt(i).active()) continue;
            const auto& slot = window->stall.slot[i];
            const Label& price =
                slot.obj_discountInfo->active() ? *slot.lbl_discountInfo_value : *slot.lbl_fixedPriceInfo_value;
            shown += price.text + " ";
        }
        return shown;
    }
};

TEST_F(MarketGoods, AreBoughtOneByOne) {
    const Ref window = Open<GUI_MarketWindow>();
    EXPECT_EQ(Shown(), "50 30 ");
    EXPECT_TRUE(window->lbl_superSaleCopy->IsRolling());
    const auto buy = [&](std::size_t place) { window->stall.slot[place].btn_buy->click(); };
    buy(0);
    buy(0);  // before the answer
    // Asked takes the request off the record, so the next check proves that the second tap sent
    // none.
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_MARKET_PURCHASE_REQ>()->SlotItemID()), Slot(0, 1));
    EXPECT_TRUE(HasAskedNothing());
    // The answer carries the new balance, 70 - 50 = 20, and the same slot marked as bought once.
    Answer(answer::GS_BUILDING_MARKET_PURCHASE_ACK{
        .Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = 20}},
        .SlotItem = Slot(0, 1, 1)});
    step();
    buy(0);
    EXPECT_TRUE(HasAskedNothing()) << "it gives way to the next";
    engine::pass(1.1);
    EXPECT_EQ(Shown(), "50 30 ");
    engine::pass(1.1);
    // Now the slot takes taps again, but 20 food doesn't cover 50, so the offer to get more food
    // comes instead of a request.
    buy(0);
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_RESOURCE_CHARGE_FOOD_SHOP");
    Escape();

    // 30 gems are just the discount price, not the full 60. Unlike food, gems are spent only after
    // the confirmation popup.
    PaymentManager::UpdateGemCount(30);
    buy(1);
    step();
    Opened<GUI_PurchaseConfirmationPopup>()->btn_Buy->click();
    EXPECT_EQ(ObjID(Asked<proto::GS_BUILDING_MARKET_PURCHASE_REQ>()->SlotItemID()), Slot(1, 2));
}

TEST_F(MarketGoods, AreOnlyBoughtAsTheyWereShown) {
    const Ref window = Open<GUI_MarketWindow>();
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Buildings = {Market({2, 1}, 0)}});  // new goods, as every midnight
    // No frame runs between the update and this tap: the window still shows goods 2 here while the
    // market already holds goods 1 in that place.
    window->stall.slot[1].btn_buy->click();
    EXPECT_TRUE(HasAskedNothing());
    EXPECT_EQ(Shown(), "30 50 ");
}

TEST_F(MarketGoods, ChangeAtMidnight) {
    Open<GUI_MarketWindow>();
    // NextRefreshTime moves on from 0 here, and the open window takes over the new goods by
    // itself. In the next test it stays 0 and the window keeps the old ones for a while.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Buildings = {Market({2}, 0, 86'400)}});
    engine::pass(2);
    EXPECT_EQ(Shown(), "30 ");
}

TEST_F(MarketGoods, ChangeWhenHeAsks) {
    Ref window = Open<GUI_MarketWindow>();
    const auto renew = [&] { window->btn_itemListRefresh->click(); };
    renew();
    renew();
    EXPECT_TRUE(Asked<proto::GS_BUILDING_MARKET_REFRESH_REQ>());
    EXPECT_TRUE(HasAskedNothing());
    // Two refreshes are one more than the free one, so the next costs the table's 100 times the
    // UpdateScale of 2, which is 200.
    Answer(answer::GS_BUILDING_MARKET_REFRESH_ACK{.Building = {Market({2}, 2)}});
    step();
    EXPECT_EQ(Shown(), "50 30 ") << "not yet";
    EXPECT_EQ(window->lbl_itemListRefreshCost->text, "200");
    // While the old goods are still in view the button does nothing, not even complain about the
    // price. After reopening, the same click gets as far as the 200, which the player doesn't
    // have.
    renew();
    EXPECT_FALSE(MessageBox::Exists());
    window->Close();
    window = Open<GUI_MarketWindow>();
    EXPECT_EQ(Shown(), "30 ");
    renew();
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_BUILDING_MARKET_REFRESH_REQ), 0);
}

}  // namespace
}  // namespace game
