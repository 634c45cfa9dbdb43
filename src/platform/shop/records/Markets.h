// What each store calls a package or monthly product.
//     BuildMarketInfo(package.CASHPACK_KIND, package)[ShopMarket::ONESTORE][ShopBuild::GLOBAL].ProductId
#pragma once
#include <map>

#include "platform/shop/records/Packages.h"

namespace game {

// Turns the product codes of one record into a lookup by market and build. BuildMarketInfo is a
// template, so packages and monthly products both fit as long as they have the price type, product
// code and coin fields it reads. Its sell lambda makes each entry.
struct ShopMarket {
    enum : int {
        APPLE_STORE = 0,
        GOOGLE = 1,
        ONESTORE = 2,
        MYCARD = 21,
        FACEBOOK_GAMEROOM = 23,
        CODA_SHOP = 32,
        XSOLLA = 34
    };
};
struct ShopBuild {
    enum : int { GLOBAL, CHINA, OTHER_PAY };
};
using MarketInfos = std::map<int, std::map<int, MarketProductInfo>>;  // by ShopMarket and ShopBuild

template <class Record>
MarketInfos BuildMarketInfo(int kind, const Record& record) {
    MarketInfos markets;
    // 999 gives false and 1000 gives true. The OTHER_PAY entries don't use this: they go by
    // NECESSARY_COIN.
    const bool isCoin = record.PRICE_TYPE > 999;
    const auto sell = [&](int market, int build, const std::string& code, bool isUseCoin) {
        auto& builds = markets[market];  // creates the market's entry even if it sells nothing
        // A build without a code gets no entry, and reading it with [] would add a blank one with
        // an empty ProductId.
        if (!code.empty()) builds[build] = {kind, code, false, isUseCoin};
    };
    sell(ShopMarket::APPLE_STORE, ShopBuild::GLOBAL, record.PRODUCTCODE_IOS, isCoin);
    sell(ShopMarket::APPLE_STORE, ShopBuild::CHINA, record.PRODUCTCODE_BAIDU, isCoin);
    for (const int build : {ShopBuild::GLOBAL, ShopBuild::CHINA}) {
        sell(ShopMarket::ONESTORE, build, record.PRODUCTCODE_ONESTORE, isCoin);
        for (const int market : {ShopMarket::GOOGLE, ShopMarket::MYCARD, ShopMarket::FACEBOOK_GAMEROOM,
                                 ShopMarket::CODA_SHOP, ShopMarket::XSOLLA}) {
            sell(market, build, record.PRODUCTCODE_ANDROID, isCoin);
            // Runs once for each build of the outer loop, so the same entry is written twice with
            // equal values.
            sell(market, ShopBuild::OTHER_PAY, record.PRODUCTCODE_OTHER, record.NECESSARY_COIN != 0);
        }
    }
    return markets;
}

}  // namespace game
