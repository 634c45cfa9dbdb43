// Tests what the client makes of the shop's answers: monthly products, roulettes, banners.
#include "ShopFixture.h"
#include "core/events/GameEventHandler.h"
#include "events/jobs/RewardJobs.h"
#include "model/missions/MissionContainer.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/RouletteEvents.h"
#include "platform/shop/records/ServerSide.h"
#include "platform/web/CustomPortraitManager.h"

namespace game {
namespace {

using ShopParts = ShopFixture;

// Each case gives one package its price, shop, wait and event, and names how many the player may
// buy in one go.
TEST_F(ShopParts, SetTheMostThatCanBeBoughtAtOnce) {
    const struct {
        const char* name;
        int coins, group;
        bool isUseCoin;
        int coolTime, eventType;  // eventType -1: no event
        // Too few gems give 0, but lacking points give -1, so a caller has to tell the two apart.
        int most;
    } cases[] = {
        {"for money", 0, 6000, false, 0, -1, 1},
        {"as coins last, up to ten", 100, 6000, true, 0, -1, 10},
        {"as coins last", 400, 6000, true, 0, -1, 6},
        {"too dear", 9000, 6000, true, 0, -1, 0},
        {"one by one", 100, 6000, true, 60, -1, 1},
        {"as the event allows", 100, 6000, true, 0, EventPackageType::DURING_N, 2},
        {"as the shop of the week allows", 100, 6000, true, 0, EventPackageType::WEEK_PURCHASE_EVENT, 2},
        {"for points that he lacks", 100, GroupCode::POINT_SHOP, true, 0, -1, -1},
    };
    // The purse behind the expected numbers: 2500 / 400 makes 6 whole purchases, 2500 / 100 makes
    // 25, which is cut to 10, and a price of 9000 leaves 0.
    PaymentManager::UpdateGemCount(2500);
    for (const auto& c : cases) {
        PackageShopData package;
        package.NecessaryCoin = c.coins;
        package.GroupCode = c.group;
        package.IsUseCoin = c.isUseCoin;
        package.CoolTime = c.coolTime;
        // With -1 the package keeps no event at all. Otherwise 3 of 5 purchases are used up, so 2
        // are left, although the gems would do for 10.
        if (c.eventType >= 0) {
            package.EventPackageInfo.emplace();
            package.EventPackageInfo->EventType = c.eventType;
            package.EventPackageInfo->PurchaseLimitCnt = 5;
            package.EventPackageInfo->DuringEventPurchaseCnt = 3;
        }
        EXPECT_EQ(PaymentManager::GetPackageMultiPurchageMaxCount(package), c.most) << c.name;
    }

    PackageShopData limited;
    limited.PackageKind = 5;
    limited.NecessaryCoin = 100;
    limited.IsUseCoin = true;
    limited.EventPackageInfo = {{.DuringEventPurchaseCnt = 1}};
    // The smallest of what is left counts. One purchase is already made and the server has sold
    // 90: 4 - 1 = 3 against 100 - 90 = 10 gives 3; 4 - 1 = 3 against 92 - 90 = 2 gives 2; 20 - 1 =
    // 19 against 200 - 90 = 110 gives 10, the most for one go.
    for (const auto& [own, all, most] : {std::tuple(4, 100, 3), {4, 92, 2}, {20, 200, 10}}) {
        // The limit is found by its PackageKind, which has to be that of the package.
        PaymentManager::Instance().LimitProductInfos = {
            {.PackageKind = 5, .UserLimitPurchaseCount = own, .ServerLimitPurchaseCount = all, .ServerNowCount = 90}};
        EXPECT_EQ(PaymentManager::GetPackageMultiPurchageMaxCount(limited), most) << "as both limits allow";
    }
    // Goes on with the limits of the loop's last pass. The event leaves 20 - 1 = 19 and so does
    // the player's own limit, but the server has just 92 - 90 = 2.
    limited.EventPackageInfo->EventType = EventPackageType::DURING_N;
    limited.EventPackageInfo->PurchaseLimitCnt = 20;
    PaymentManager::Instance().LimitProductInfos.back().ServerLimitPurchaseCount = 92;
    EXPECT_EQ(PaymentManager::GetPackageMultiPurchageMaxCount(limited), 2) << "the server has no more";
}

TEST_F(ShopParts, CanBeBoughtAgainOnceTheirWaitIsOver) {
    // Whole seconds of the game's own clock, the unit in which the waits below are given.
    const auto now = RealTimer::UtcNow().time_since_epoch() / std::chrono::seconds(1);
    PackageInfoResponse answer;
    answer.Info1 = {{.CASHPACK_KIND = 5}, {.CASHPACK_KIND = 6}};
    answer.Info3 = {{5, "free", false, true}, {6, "bought for ever", false, true}};
    // Kind 5 waits from now for 60 seconds. Kind 6 has a start but no end, so it stays bought.
    answer.coolTime = {{5, now, now + 60}, {6, now}};
    PaymentManager::SetPackageInfo(answer);
    engine::pass(55);
    EXPECT_TRUE(PaymentManager::PackageShop().IsBought(5));
    // 55 + 7 = 62 seconds are past the 60. The kind is free again without a new answer from the
    // server.
    engine::pass(7);
    EXPECT_FALSE(PaymentManager::PackageShop().IsBought(5));
    EXPECT_TRUE(PaymentManager::PackageShop().IsBought(6));
}

TEST_F(ShopParts, HaveTheirPricesAsSoonAsTheStoreTellsThem) {
    const auto price = [] { return PaymentManager::PackageShop().GetbyProductCode("gold.500")->GetPrice().strPrice; };
    const std::string known = price();
    // From here on the price query fails until the faults are cleared.
    Make(web.Faults(), "status:QueryInventoryItemInfo:500=99");
    PaymentManager::RequestProductInfo();  // a reconnection
    // Gives the failing query real time to come back; checked at once, the old price would prove
    // nothing.
    Pass(0.3);
    EXPECT_EQ(price(), known);
    // Forgets the known prices, unlike the mere reconnection above, so that the failure becomes
    // visible as the loading text.
    PaymentManager::Reset();
    // The shop becomes ready even though the price query fails, so a missing price does not hold
    // up the opening.
    OpenShop();
    Pass(0.3);
    EXPECT_EQ(price(), "SHOP_PURCHASE_LOADING");
    web.Faults().Clear();
    engine::pass(5);  // the pause before the next try
    EXPECT_TRUE(Until([&] { return price() == known; }));
}

TEST_F(ShopParts, KeepMonthlyProducts) {
    MonthlyShopInfo& shop = PaymentManager::MonthlyShop();
    // Kept across the Add below to show that a known kind is updated in place: the list still has
    // one entry, and this pointer sees the new values.
    const auto held = shop.GetbyMonthlyKind(701);
    ASSERT_TRUE(held);
    EXPECT_EQ(held->GetPrice().strPrice, "$ 9.99");
    UserMonthlyInfo info;
    info.Info1.MONTHLY_KIND = 701;
    // Zero, text and the empty end are dropped, which leaves 3 and 5.
    info.Info1.COUPON_KIND = "3;0;x;5;";
    info.Info1.MONTHLY_TYPE = 1;
    info.i32PurchaseCheck = 1;
    info.i64EndTime = 9;
    info.ProductId = "unknown to the store";
    info.vecItems = {"(Gem:5)", "", "no items", "(Gem:7)"};
    // The last folder of the address, KR, becomes the product's folder name.
    shop.Add(info, "http://server/pictures/KR/");
    EXPECT_EQ(shop.GetList().size(), 1u);
    EXPECT_EQ(held->CouponKinds, (std::vector{3, 5}));
    EXPECT_EQ(held->ConturyFolderName, "KR");
    EXPECT_EQ(held->m_RewardItemList.size(), 3u);
    EXPECT_EQ(held->GetPrice().strPrice, "$ 9.99") << "until the store tells another";
    info.Info1.MONTHLY_KIND = 702;
    // Ends at 8, before the 9 of kind 701, which makes 702 the next to expire.
    info.i64EndTime = 8;
    shop.Add(info, "");
    EXPECT_EQ(shop.GetExpireSubscription()->PackageKind, 702);
    // Has the same unknown product id as 701, but no earlier price to fall back on.
    EXPECT_EQ(shop.GetbyMonthlyKind(702)->GetPrice().strPrice, "SHOP_PURCHASE_LOADING");
    shop.RemoveKind(702);
    EXPECT_FALSE(shop.GetbyMonthlyKind(702));
}

TEST_F(ShopParts, MakeEventsOfRoulettes) {
    PackageInfoResponse answer;
    // Adds one package to three lists of the answer, which belong together by kind. With 6 points
    // of 5 its goal is reached and the reward can be taken.
    const auto sell = [&](int kind, int group, int subGroup, const char* rewards) {
        ServerShopPackageInfoEx row;
        row.CASHPACK_KIND = kind;
        row.GROUP_CODE = group;
        row.SUB_GROUP_CODES = {{subGroup, 0}};
        row.strRewardItems = rewards;
        answer.Info1.push_back(row);
        answer.Info3.push_back({kind, "code" + std::to_string(kind), false, true});
        ExEventPackageInfo event;
        event.PackageKind = kind;
        event.PurchaseEventInfo = {{.PurchaseEvent = {.GoalValue = 5}, .CanReward = true, .TotalUserPoint = 6}};
        answer.Info5.push_back(event);
    };
    // The free package lies in sub-group 210, which is what gives that roulette a free spin and
    // leaves 220 without one.
    sell(1, GroupCode::EXTERNAL_FREE_PACKAGE, 210, "");
    sell(2, GroupCode::ROULETTE_SHOP, 210, "(Package.9:10)");
    sell(3, GroupCode::ROULETTE_SHOP, 220, "(Package.9:1)");  // no reward for several spins
    PaymentManager::SetPackageInfo(answer);
    const ObjID event = Util::MakeTempRouletteMissionID(210);
    // Two roulettes are sold, but just 210 becomes an event.
    EXPECT_EQ(Util::GetRouletteEventIDs(), std::vector{event});
    EXPECT_EQ(Util::GetFirstRouletteEventID(), event);
    EXPECT_TRUE(Util::IsTempRouletteMissionID(event));
    // An ordinary mission with the same 210 in it must not pass for a roulette.
    EXPECT_FALSE(Util::IsTempRouletteMissionID(ObjID(EnumCategory::Mission, 5, 210)));
    EXPECT_TRUE(Util::IsExistRouletteFreeSpin(210));
    EXPECT_FALSE(Util::IsExistRouletteFreeSpin(220));
    // All three packages have a reward to take, yet the one of roulette 210 alone is counted.
    EXPECT_EQ(Util::GetRouletteBonusRewardCount(), 1);
    EXPECT_FALSE(Util::IsExistRouletteBonusReward(220));
}

TEST_F(ShopParts, NoticeBannersThatThePlayerHasNotSeen) {
    answers["EventBannerInfo"] = R"({"ResultCode": 0, "UserEventBannerInfos": [
        {"BannerID": 1, "BannerType": 3}, {"BannerID": 2, "BannerType": 7}, {"BannerID": 3, "BannerType": 28}]})";
    PaymentManager::GetEventBanner(false);
    // Without this wait the next check would pass simply because no answer had come yet.
    ASSERT_TRUE(Until([] { return !PaymentManager::Instance().BannerInfos.empty(); }));
    EXPECT_FALSE(SubSequentJobManager::Waiting<SubSequentJob_EventNotice>()) << "a beginner";
    // The same banners again, but with the last argument the notice is queued for a beginner, too.
    PaymentManager::GetEventBanner(false, {}, true);
    ASSERT_TRUE(Until([] { return SubSequentJobManager::Waiting<SubSequentJob_EventNotice>(); }));
    // Refers into the waiting job, so it must not be used after the Reset below.
    const auto& banners = SubSequentJobManager::Waiting<SubSequentJob_EventNotice>()->banners;
    ASSERT_EQ(banners.size(), 1u) << "no advert, and no promotion without its page";
    EXPECT_EQ(banners[0].BannerID, 1);
    SubSequentJobManager::Reset();

    answers["EventBannerInfo"] = R"({"ResultCode": 100})";
    bool isTold = false;
    PaymentManager::GetEventBanner(true, [&](const auto&) { isTold = true; });
    // The callback writes to a local variable, so the test has to wait for it before it ends.
    EXPECT_TRUE(Until([&] { return isTold; })) << "who asks himself hears of a refusal, too";
    // The refusal leaves the earlier list alone. It holds all three banners, including the two
    // that were not noticed.
    EXPECT_EQ(PaymentManager::Instance().BannerInfos.size(), 3u);
}

TEST_F(ShopParts, LearnWherePortraitsLie) {
    const PaymentManager& shown = PaymentManager::Instance();
    // Replaces the answer before it asks, then waits until the address has arrived.
    const auto ask = [&](std::string answer) {
        answers["GetPortaitUrl"] = std::move(answer);
        PaymentManager::RequestPortraitUrl();
        return Until([&] { return CustomPortraitManager::PortraitUrl == "http://here/"; });
    };
    EXPECT_TRUE(ask(R"({"ResultCode": 0, "PortraitUrl": "http://here/", "PortraitImageUploadFolder": "faces/"})"));
    EXPECT_EQ(shown.Settings.PortraitImageUploadFolder, "faces/");
    // Static and not reset by the fixture; left as it is, a later ask would succeed before its
    // answer came.
    CustomPortraitManager::PortraitUrl = "";
}

TEST(ShopRecords, TellWhatTheirTextsMean) {
    EXPECT_TRUE(Util::CheckProductKind({.ProductKinds = "3;7;"}, 7));
    EXPECT_FALSE(Util::CheckProductKind({.ProductKinds = "3;7;"}, 5));
    // A record that names no kinds fits every kind.
    EXPECT_TRUE(Util::CheckProductKind({}, 5));
    const MonthlyLocalization texts{.Mail_Title = "Gold;every day"};
    EXPECT_EQ(texts.Parsed(texts.Mail_Title).subTitle, "every day");
    // A text without a separator yields the whole Mail_Title, not split.
    EXPECT_EQ(texts.Parsed("First").title, "Gold;every day");
    const EventBannerInfo banner{.Banner_Market = "1,x", .ServerID = "3,0,x,12"};
    // Zero and text are no servers, so 3 and 12 remain.
    EXPECT_EQ(banner.ServerIDs(), (std::vector{3, 12}));
    EXPECT_TRUE(banner.CheckMarket(1));
    EXPECT_FALSE(banner.CheckMarket(2));
    EXPECT_EQ(EventJsonData::Read(R"({"InitDay": 4})").InitDay, 4);
    // Broken text gives a record with its default of -1 instead of a failure.
    EXPECT_EQ(EventJsonData::Read("{").InitDay, -1);
}

}  // namespace
}  // namespace game
