/*
 * Checks how calls to the shop's server are sent, repeated and read. The fixture runs a local HTTP
 * server that notes every request and answers with a text chosen by the test, after as many
 * failures as wanted. A test sets text and failures, passes a call to Send, and then looks at the
 * call for the result and at asked for what went out. The tests at the end need no server: they
 * count the members of the numbered records and read lists of kinds.
 */
#include "data/local/LocalData.h"
#include "engine/HttpServer.h"
#include "net/RuntimeData.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/WasCall.h"
#include "platform/shop/records/PurchaseChecks.h"

namespace game {
namespace {
using namespace std::string_literals;

struct WasCalls : testing::Test {
    // Held by the handler alone. Tests touch asked, failures and text without it, so they may do
    // so only while no call is under way.
    std::mutex mutex;
    std::vector<HttpServer::Request> asked;
    int failures = 0;
    std::string text = R"({"ResultCode":"Success","CurCoin":1500})";
    HttpServer server{[this](const HttpServer::Request& request) {
        const std::lock_guard lock(mutex);
        asked.push_back(request);
        // Counts down on every request and gives 500 while something is left. It may fall below
        // zero, which still means success.
        return failures-- > 0 ? HttpServer::Answer{500} : HttpServer::Answer{200, text};
    }};

    WasCalls() {
        S3URL::WasServerURL = server.url("/shop");
        LocalData::UserID = 42;
        LocalData::ServerID = 7;
        LocalData::AccountNo = 99;
        LocalData::AccountID = "1234567890123";
    }
    ~WasCalls() override {
        S3URL::WasServerURL.clear();
        LocalData::Reset();
    }
    static void Send(WasCallBase& call) {
        // The call is passed by reference and filled while it runs, so Send waits for its end
        // before the caller can read or destroy it.
        const auto sending = PaymentManager::Instance().run(call.Send());
        ASSERT_TRUE(waitUntil([&] { return !sending; }));
    }
    // Reads the first request, so asked has to be cleared between two calls. The body must be
    // JSON; a packed one is read with ParseMessagePack.
    Json Asked() { return *Json::Parse(asked.at(0).body); }
};

TEST_F(WasCalls, AreTriedFiveTimes) {
    struct Case {
        const char* name;
        int failures;
        const char* text;
        std::size_t asked;
        bool hasAnswer, isGood;
    };
    // Only a failed request is repeated. Four failures still leave the fifth try, and nine end
    // after five requests. A reply that cannot be read ends the call after one. A refusal is an
    // answer, but not a good one. The result may come as a number or a name, and unknown members
    // are ignored.
    const Case cases[] = {
        {"at once", 0, R"({"ResultCode":0,"CurCoin":1500})", 1, true, true},
        {"the fifth time", 4, R"({"ResultCode":"Success","CurCoin":1500,"More":1})", 5, true, true},
        {"never", 9, R"({"ResultCode":0})", 5, false, false},
        {"refused", 0, R"({"ResultCode":100,"CurCoin":1500})", 1, true, false},
        {"no record", 0, "<html>", 1, false, false},
        {"nothing", 0, "", 1, false, false},
        {"null", 0, "null", 1, false, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        asked.clear();
        failures = c.failures;
        text = c.text;
        WasCall<WasResponse> call("CurCoin", WasRequest());
        Send(call);
        EXPECT_EQ(asked.size(), c.asked);
        EXPECT_EQ(call.HasAnswer(), c.hasAnswer);
        EXPECT_EQ(bool(call), c.isGood);
        // Without a good answer there is no amount to compare.
        if (c.isGood) EXPECT_EQ(call->CurCoin, 1500);
    }
}

TEST_F(WasCalls, TellWhoAsks) {
    WasCall<WasResponse> call("CurCoin", CurCoinRequest());
    Send(call);
    EXPECT_EQ(asked[0].target, "/shop/CurCoin");
    EXPECT_EQ(asked[0].headers["content-type"], "text/json");
    EXPECT_FALSE(asked[0].headers.contains("keep-alive"));
    // The key is the AccountID turned into a number, not the AccountNo, and it needs 64 bits.
    EXPECT_EQ(Asked().At("UserKey").As<std::int64_t>(), 1234567890123);
    EXPECT_EQ(Asked().At("UserID").As<int>(), 42);
    EXPECT_EQ(Asked().At("HomeServerID").As<int>(), 7);
    // The player is at home, so there is no other server to name.
    EXPECT_EQ(Asked().At("AwayServerID").As<int>(), 0);
    EXPECT_EQ(Asked().At("GameCode").As<int>(), ZQCorvaneSettings::GAME_CODE);
    EXPECT_EQ(Asked().At("$types").At("WasServer.Common.CurCoinRequest").As<std::string>(), "1");
    // Looked up in the raw text, because the member has to be sent as null and not left out.
    EXPECT_NE(asked[0].body.find(R"("ProductListHashCode":null)"), std::string::npos);

    asked.clear();
    PaymentManager::Instance().Settings.KeepAliveEnable = true;
    // A call as Anyone leaves out who the player is: the fields go out as 0 although LocalData is
    // filled. The country is sent all the same.
    WasCall<WasResponse> early("BillingType", ShopBillingTypeRequest(), WasCaller::Anyone);
    Send(early);
    EXPECT_TRUE(asked[0].headers.contains("keep-alive"));
    for (const char* const name : {"UserKey", "UserID", "ServerID", "HomeServerID", "SN"})
        EXPECT_EQ(Asked().At(name).As<int>(), 0) << name;
    EXPECT_EQ(Asked().At("CountryCode").As<std::string>(), ZQCorvaneSettings::CountryCode);
}

TEST_F(WasCalls, AreNotMadeFromAnotherServer) {
    RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
    WasCall<WasResponse> call("CurCoin", WasRequest());
    Send(call);
    // Put back before the checks, since the value is static and the fixture's destructor does not
    // restore it.
    RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    // The call ends without a request and counts as failed.
    EXPECT_TRUE(asked.empty());
    EXPECT_FALSE(call);
}

TEST_F(WasCalls, TravelShortOrAsJsonAsTheServerLikes) {
    CheckPurchasePackageRequest request;
    request.PackageKind = 5;
    request.Count = 3;
    // The suffix s is needed because the text contains zero bytes; a plain literal would end at
    // the first one.
    text = "\x96\x00\xCD\x05\xDC\x00\x00\x05\x02"s;  // ResultCode, CurCoin, PayingLv, Status, PackageKind, Count
    auto packed = WasCall<CheckPurchasePackageResponse>::Packed("CheckPurchasePackage", request);
    Send(packed);
    ASSERT_TRUE(packed) << packed.Why();
    EXPECT_EQ(packed->CurCoin, 1500);
    // The server's 2 and not the 3 that was asked for, which shows that the value comes from the
    // answer.
    EXPECT_EQ(packed->Count, 2);
    EXPECT_EQ(asked[0].target, "/shop/CheckPurchasePackage");
    EXPECT_EQ(asked[0].headers["content-type"], "application/bson");
    const auto numbered = Json::ParseMessagePack(asked[0].body);
    EXPECT_EQ(numbered->At(0).As<int>(), 42);
    // The common request takes the numbers 0 to 11, so the members of this one come after them.
    EXPECT_EQ(numbered->At(13).As<int>(), 5);
    EXPECT_EQ(numbered->At(14).As<int>(), 3);

    asked.clear();
    text = R"({"ResultCode":0,"Status":"LimitPurchaseStoreSoldOut"})";
    // Without the short form the same call goes out as JSON, to a path with Json in front.
    PaymentManager::Instance().Settings.UseBson = false;
    auto plain = WasCall<CheckPurchasePackageResponse>::Packed("CheckPurchasePackage", request);
    Send(plain);
    EXPECT_EQ(asked[0].target, "/shop/JsonCheckPurchasePackage");
    EXPECT_EQ(Asked().At("Count").As<int>(), 3);
    EXPECT_EQ(plain->Status, PurchaseStatus::LimitPurchaseStoreSoldOut);

    asked.clear();
    auto shop = WasCall<WasResponse>::Packed("BackgroundLoading", BackgroundLoadingRequest());
    Send(shop);
    // Here the type's name gets the Json in front as well.
    EXPECT_EQ(Asked().At("$types").At("WasServer.Common.JsonBackgroundLoadingRequest").As<std::string>(), "1");
}

// Members are read by their number: with one too many or too few, all that follow are mixed up.
template <class Record>
std::size_t Members() {
    // The word template is needed because the type depends on Record; without it the < would be
    // read as a comparison.
    return ToNumberedJson(Record()).template If<Json::Array>()->size();
}
// A changed count means that the client's record no longer matches the server's order. New members
// shift the numbers of those behind them, so a number here must change only together with the
// server.
TEST(WasRecords, HaveTheServersNumbers) {
    EXPECT_EQ(Members<WasRequest>(), 12u);
    EXPECT_EQ(Members<WasResponse>(), 3u);
    EXPECT_EQ(Members<BackgroundLoadingRequest>(), 14u);
    EXPECT_EQ(Members<BackgroundLoadingResponse>(), 25u);
    EXPECT_EQ(Members<PackageInfoResponse>(), 16u);
    EXPECT_EQ(Members<ServerShopPackageInfoEx>(), 41u);
    EXPECT_EQ(Members<PackageLocalizationEx>(), 16u);
    EXPECT_EQ(Members<EventPackageInfo>(), 21u);
    EXPECT_EQ(Members<ExEventPackageInfo>(), 25u);
    EXPECT_EQ(Members<ExPurchaseEvent>(), 6u);
    EXPECT_EQ(Members<UserPurchaseEvent>(), 4u);
    EXPECT_EQ(Members<ShopTabInfoEx>(), 9u);
    EXPECT_EQ(Members<LimitProductInfoEx>(), 9u);
    EXPECT_EQ(Members<ProductGuideInfoEx>(), 7u);
    EXPECT_EQ(Members<ServerShopMonthlyInfoEx>(), 35u);
    EXPECT_EQ(Members<UserMonthlyInfo>(), 10u);
    EXPECT_EQ(Members<UserEventBannerInfo>(), 10u);
    EXPECT_EQ(Members<EventBannerInfoByLangueType>(), 8u);
    EXPECT_EQ(Members<CouponInfo>(), 6u);
    EXPECT_EQ(Members<CheckPurchasePackageRequest>(), 17u);
    EXPECT_EQ(Members<CheckPurchasePackageResponse>(), 6u);
}

TEST(WasRecords, ReadListsOfKindsWithGaps) {
    // Zero, negative numbers and the empty end are dropped.
    EXPECT_EQ(ParseKinds("3;0;-1;5;"), (std::vector{3, 5}));
    // The last argument keeps the zero, but -1, the empty part and the text are still dropped. The
    // space before the 5 does no harm.
    EXPECT_EQ(ParseKinds("3;0;-1;;x; 5", ';', true), (std::vector{3, 0, 5}));
    // The middle number does not fit an int and is left out instead of being cut to a wrong kind.
    EXPECT_EQ(ParseKinds("1000,99999999999,5000", ','), (std::vector{1000, 5000}));
    EXPECT_TRUE(ParseKinds("").empty());
}

}  // namespace
}  // namespace game
