// Tests the small game server's rules for the shop and the market.
#include "core/Enums.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_PRODUCT.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_BUILDING.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_INVEN.h"
#include "net/request/GS_PRODUCT.h"
#include "net/request/GS_ROULETTE.h"
#include "net/request/GS_USER.h"
#include "peer/GameRules.h"

namespace game {
namespace {

struct GameRulesOfShop : GameRules {};

TEST_F(GameRulesOfShop, TellWhoPlaysPastMidnightWhatTheMarketSellsThen) {
    using Market = proto::INFO_BUILDING_DESC_MARKETEX;
    const auto data = Data(eLoaderGroup::ENUM::Building);
    // Points into the loaded data, which therefore has to stay in scope until the comparisons
    // below are done.
    const auto* const before = Find<Market>(eBuildingKind::MARKET, Open<proto::INFO_BASE>(data)->Building());
    Wait(24 * 60 * 60);
    const auto answers = Does(request::GS_USER_PING_REQ{});
    // The new offer must come unasked with the answer to a simple ping, since somebody who goes on
    // playing doesn't load his buildings again.
    const auto* const now = FindNews<Market>(eBuildingKind::MARKET, *answers);
    ASSERT_TRUE(now);
    EXPECT_GT(now->NextRefreshTime(), before->NextRefreshTime());
    EXPECT_NE(ObjID(now->SalesList()[0]), ObjID(before->SalesList()[0]));
}

TEST_F(GameRulesOfShop, SellPassesAgainForEachChallengeAndSeason) {
    const auto isSold = [this](std::string_view pass) {
        const auto answers = Does(request::GS_PRODUCT_PURCHASE_REQ{.ProductID = pass, .Count = 1, .IsUseCoin = true});
        return Open<proto::GS_PRODUCT_PURCHASE_ACK>(answers->front().message)->Status() == 0;
    };
    // Each entry gives the days after which the product must be for sale again: 7, 31 and 1.
    // Within that time a second purchase is refused. The first entry names std::pair, and the
    // other two take their type from it.
    for (const auto& [pass, days] : {std::pair("challenge.pass", 7), {"season.pass", 31}, {"flash.crates", 1}}) {
        SCOPED_TRACE(pass);
        EXPECT_TRUE(isSold(pass));
        EXPECT_FALSE(isSold(pass));
        Wait(days * 24 * 60 * 60);
        EXPECT_TRUE(isSold(pass));
    }
}

// Coming back must not change what he holds. He opens all his barrels, then one more that he has
// to buy, and wins new ones at the wheel afterwards. If the older order were carried out again
// with the won barrels at hand, it would use up one of them and cost no gold, and both numbers
// would differ.
TEST_F(GameRulesOfShop, LeaveWhatHeWonAtTheWheelOutOfOlderOrders) {
    constexpr ObjID kBarrel(EnumCategory::Item, 201, 201);
    const auto open = [&](int barrels) {  // the player buys those that he lacks
        EXPECT_TRUE(Does(request::GS_INVEN_USE_RESOURCE_REQ{.ItemID = kBarrel, .Count = barrels}));
    };
    const auto held = [&] { return std::pair(Held(kBarrel), Assets()[static_cast<int>(EnumResourcePoint::Gold)]); };
    open(static_cast<int>(held().first));
    Wait(60);
    open(1);
    Wait(60);
    ASSERT_TRUE(Does(request::GS_ROULETTE_PURCHASE_REQ{.ProductID = "wheel.shots", .Count = 1, .IsUseCoin = true}));
    const auto before = held();
    EXPECT_GT(before.first, 0);
    Come();
    EXPECT_EQ(held(), before);
}

TEST_F(GameRulesOfShop, SellInTheMarketWhatThatDayOffers) {
    constexpr std::int64_t kDay = 24 * 60 * 60;
    const auto bargain = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Building);
        const auto* const market =
            Find<proto::INFO_BUILDING_DESC_MARKETEX>(eBuildingKind::MARKET, Open<proto::INFO_BASE>(data)->Building());
        // Returned as a value, because the market it is read from lies in data that ends with this
        // call.
        return ObjID(market->SalesList()[0]);
    };
    const request::GS_BUILDING_MARKET_PURCHASE_REQ first{.SlotItemID = bargain()};
    Wait(kDay);
    EXPECT_FALSE(Does(first)) << "yesterday's";
    const request::GS_BUILDING_MARKET_PURCHASE_REQ today{.SlotItemID = bargain()};
    EXPECT_TRUE(Does(today));
    // The purchase must be remembered when he comes back, or he could buy the same bargain twice
    // in one day.
    Come();
    EXPECT_FALSE(Does(today)) << "he has it already";
}

}  // namespace
}  // namespace game
