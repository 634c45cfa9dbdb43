/*
 * Checks how the shop's records and small helpers turn a server's raw values into what the client
 * uses. Each test fills a record by hand, calls one or two functions on it and compares the
 * result. No server, fixture or shared state is involved, so the tests can run in any order. Much
 * of it concerns the edges: missing product codes, empty parts of lists, unknown error codes and
 * times before a server's birthday.
 */
#include <gtest/gtest.h>

#include "platform/shop/WasErrors.h"
#include "platform/shop/records/Filters.h"
#include "platform/shop/records/Mails.h"
#include "platform/shop/records/Markets.h"
#include "platform/shop/records/Monthly.h"
#include "platform/shop/records/Platform.h"
#include "platform/shop/records/Players.h"
#include "platform/shop/records/PortraitUpload.h"

namespace game {
namespace {

TEST(ShopRecords, TellWhatEachStoreSells) {
    ServerShopPackageInfoEx package;
    package.PRODUCTCODE_BAIDU = "china";
    package.PRODUCTCODE_ONESTORE = "one";
    package.PRODUCTCODE_OTHER = "other";
    package.PRICE_TYPE = 1000;
    MarketInfos markets = BuildMarketInfo(5, package);
    EXPECT_EQ(markets.size(), 7u);
    // No product code was given for this store's global build, so it has no entry, while the
    // Chinese build has one.
    EXPECT_FALSE(markets[ShopMarket::APPLE_STORE].contains(ShopBuild::GLOBAL));
    EXPECT_EQ(markets[ShopMarket::APPLE_STORE][ShopBuild::CHINA].ProductId, "china");
    EXPECT_TRUE(markets[ShopMarket::ONESTORE][ShopBuild::GLOBAL].IsUseCoin);
    EXPECT_FALSE(markets[ShopMarket::GOOGLE].contains(ShopBuild::GLOBAL));
    // The same price type of 1000 means coins at ONESTORE but not here.
    EXPECT_FALSE(markets[ShopMarket::XSOLLA][ShopBuild::OTHER_PAY].IsUseCoin);

    ServerShopMonthlyInfoEx monthly;
    monthly.PRODUCTCODE_ANDROID = "android";
    monthly.PRICE_TYPE = 999;
    EXPECT_FALSE(BuildMarketInfo(5, monthly)[ShopMarket::MYCARD][ShopBuild::CHINA].IsUseCoin);
}

TEST(ShopRecords, SplitTitlesOfMails) {
    PackageLocalizationEx texts;
    // The third part is dropped; without a separator the sub-title is empty.
    texts.Mail_Title = "Title;Sub-title;More";
    EXPECT_EQ(texts.MailTitle() + "|" + texts.MailSubTitle(), "Title|Sub-title");
    texts.Mail_Title = "Title";
    EXPECT_EQ(texts.MailTitle() + "|" + texts.MailSubTitle(), "Title|");
}

TEST(ShopRecords, NumberOnlyWhatMessagePackHasOfAFilter) {
    const Json sent =
        ToNumberedJson(std::vector{FilterTable{.DISPLAY_CASTLE_LEVEL = "9", .EXCEPTION_COUNTY_CODE = "KR"}});
    EXPECT_EQ(sent.At(0).If<Json::Array>()->size(), 21u);
    // Index 20 is the last of the 21, so a member more or less before it would show here.
    EXPECT_EQ(sent.At(0).At(20).As<std::string>(), "9");
}

TEST(ShopRecords, TellFailuresApart) {
    EXPECT_EQ(ParseError("400 Bad Request: no"), WebRequestError::BadRequest);
    // An empty error text counts as worth another try.
    EXPECT_TRUE(IsRetryable(ParseError("")));
    EXPECT_EQ(ProcessNetworkError("Failed to receive data"), WebRequestError::HostNotFound);
    EXPECT_EQ(GetHttpResultCode("00105"), "HttpResultCode.VersionMismatch");
    EXPECT_EQ(GetHttpResultCode("00106"), "");
}

TEST(ShopRecords, ReadGuides) {
    ProductGuideInfoEx guide;
    // Build keeps 101 and drops the empty part, the text and the zero.
    guide.ProductKinds = "101,,x,0";
    guide.NotiText = "One;;Two";
    guide.Build();
    EXPECT_EQ(guide.listProductKind, std::vector{101});
    EXPECT_EQ(guide.listNotiText, (std::vector<std::string>{"One", "Two"}));
}

TEST(ShopRecords, CountTheDaysOfAServer) {
    constexpr int kHour = 3600;
    ExServerListGet server;
    // Day 10 at 23:00, in seconds.
    server.Birthday = 10 * 24 * kHour + 23 * kHour;
    const auto at = [](int hours) { return DateTime(std::chrono::hours(hours)); };
    EXPECT_EQ(server.GetServerMaturity(at(10 * 24 + 23)), 0);
    // One hour later, but the next calendar day, so it counts as 1.
    EXPECT_EQ(server.GetServerMaturity(at(11 * 24)), 1);
    // Hour 215 is day 8 at 23:00, two days early, and still gives -1.
    EXPECT_EQ(server.GetServerMaturity(at(10 * 24 - 25)), -1);
}

TEST(ShopRecords, KnowWhetherAPlayersCacheStillFits) {
    UserPurchaseHistory history;
    history.CastleLevel = 5;
    history.UserFlashSaleInfos.emplace_back();
    CachedUserInfo cache;
    cache.Set(history, {}, {});
    // A new level does not outdate the cache, but the vanished flash sale below does.
    history.UserLevel = 9;
    EXPECT_TRUE(cache.Fits(history));
    history.UserFlashSaleInfos.clear();
    EXPECT_FALSE(cache.Fits(history));
}

}  // namespace
}  // namespace game
