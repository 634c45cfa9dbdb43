/*
 * Checks the rules by which the client opens shops, offers sales, marks new packages and lays out
 * what they hold. The fixture collects rows in a server answer, and Load hands that answer to
 * PaymentManager, whose static state the Util functions then read. A change to the answer
 * therefore shows only after the next Load. Rows in the answer's lists belong together by package
 * kind. The last two tests need no answer: they pass their packages or contents straight to the
 * functions and take just a few table rows from LoadSample.
 */
#include "core/time/RealTimer.h"
#include "data/LocalStore.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/User.h"
#include "model/player/UserVIPData.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "tools/TableWriter.h"
#include "ui/messages/ToastMessage.h"

namespace game {
namespace {
using namespace std::chrono_literals;

struct ShopRules : LocalStore {
    PackageInfoResponse answer;

    // Adds the package and its product code under the same kind. The groups decide which of the
    // tested shops it belongs to.
    void Sell(int kind, std::vector<SubGroupInfo> groups = {}) {
        ServerShopPackageInfoEx row;
        row.CASHPACK_KIND = kind;
        row.GROUP_CODE = GroupCode::FLASH_SALE_SHOP;
        for (const SubGroupInfo& group : groups) row.SUB_GROUP_CODES.push_back(group);
        answer.Info1.push_back(row);
        answer.Info3.push_back({kind, std::to_string(kind)});
    }
    // The event ends at the given time and has one reward for each flag. The returned reference
    // may dangle after the next AddEvent, since push_back can move the entries.
    ExEventPackageInfo& AddEvent(int kind, DateTime end, std::initializer_list<bool> rewards) {
        ExEventPackageInfo event;
        event.PackageKind = kind;
        event.EventType = EventPackageType::PERIOD_PURCHASE_EVENT;
        event.EndTime = end;
        for (const bool canReward : rewards) event.PurchaseEventInfo.push_back({.CanReward = canReward});
        answer.Info5.push_back(event);
        return answer.Info5.back();
    }
    // Empties the shop first, so that nothing from the load before remains. The answer itself is
    // kept, so every load hands over all rows that the test has collected.
    void Load() {
        PaymentManager::PackageShop().AllClear();
        PaymentManager::SetPackageInfo(answer);
    }
};

TEST_F(ShopRules, KeepShopsClosedOnOtherServers) {
    using enum Util::WASBlockType;
    struct Case {
        Util::WASBlockType type;
        // Some types are blocked silently, others also show a toast.
        bool isBlocked, tellsSo;
    };
    for (const Case& c : {Case{MARKET, true, true},
                          {OPENSHOPGUI, true, true},
                          {ROULETTE, true, false},
                          {PAYMENTBASE, true, false},
                          {LIMITEDSHOP, false, false},
                          {NONE, false, false}}) {
        SCOPED_TRACE(static_cast<int>(c.type));
        EXPECT_FALSE(Util::BlockWasforInvasion(c.type)) << "at home";
        // A home that differs from the current server makes the player a visitor.
        RuntimeData::HomeServerID = RuntimeData::CurrServerID() + 1;
        // Toasts of earlier cases would otherwise be counted for this one.
        ToastMessage::RemoveAll();
        EXPECT_EQ(Util::BlockWasforInvasion(c.type), c.isBlocked);
        EXPECT_EQ(ToastMessage::Count() > 0, c.tellsSo);
        // The next case begins with a check at home, and later tests read the same static value.
        RuntimeData::HomeServerID = RuntimeData::CurrServerID();
    }
}

TEST_F(ShopRules, OpenTheDollarShopWhileSomethingIsLeft) {
    const DateTime later = RealTimer::UtcNow() + 1h, earlier = RealTimer::UtcNow() - 1h;
    const std::vector<SubGroupInfo> dollars = {{SubGroupCode::ONE_DALLAR_SHOP, 1}};
    Sell(1, dollars);
    Load();
    EXPECT_FALSE(Util::CanOpenS1Shop()) << "no event";
    AddEvent(1, later, {true, false, true});
    Load();
    EXPECT_TRUE(Util::CanOpenS1Shop());
    // Of the three rewards two can be taken.
    EXPECT_EQ(Util::CountS1ShopCanReceiveReward(), 2);
    // An entry for kind 1 makes it count as bought. The shop stays open as long as a reward waits.
    answer.coolTime.push_back({1, 0, 0});
    Load();
    EXPECT_TRUE(Util::CanOpenS1Shop()) << "bought, with a reward to take";
    answer.Info5[0].PurchaseEventInfo.clear();
    // A default entry has no reward to take, so with the package bought nothing is left.
    answer.Info5[0].PurchaseEventInfo.push_back({});
    Load();
    EXPECT_FALSE(Util::CanOpenS1Shop());
    Sell(2, dollars);
    AddEvent(2, later, {true});
    Load();
    EXPECT_TRUE(Util::CanOpenS1Shop()) << "the second one";
    // Package 2 still runs for an hour, but the end of the first event closes the whole shop.
    answer.Info5[0].EndTime = earlier;
    Load();
    EXPECT_FALSE(Util::CanOpenS1Shop()) << "the first one has ended";
}

TEST_F(ShopRules, OfferFlashSalesThatRun) {
    const DateTime now = RealTimer::UtcNow();
    // All three belong to the same sale. Kind 1 has run out and kind 3 gets no sale time for this
    // player, so 2 remains.
    for (const int kind : {1, 2, 3}) Sell(kind, {{SubGroupCode::FLASH_SALE_HERO_LEVEL_UP, kind}});
    answer.UserFlashSaleInfos.push_back({.ProductKind = 1, .EndTime_UTC = now - 1h});
    answer.UserFlashSaleInfos.push_back({.ProductKind = 2, .EndTime_UTC = now + 1h});
    Load();
    const auto running = Util::GetPackageShopDatas(EnumUserShopFlashSaleGroup::HeroLevelUp);
    ASSERT_EQ(running.size(), 1u);
    EXPECT_EQ(running[0]->PackageKind, 2);
    // Login has no sub-group of its own here and gets the common one.
    EXPECT_EQ(Util::GetPackageSubGroupCode(EnumUserShopFlashSaleGroup::Login), SubGroupCode::FLASH_SALE_ALL);
}

TEST_F(ShopRules, TellHowLongAnOfferLasts) {
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    // In milliseconds, and half a second past the full one, so that a little delay does not move
    // the test into the next second.
    RealTimer::Instance().Set(now * 1000 + 500);
    constexpr std::int64_t kDay = 86'400;
    EXPECT_EQ(Util::GetPackageRemainTime(now), "");
    EXPECT_NE(Util::GetPackageRemainTime(now + 359 * kDay), "");
    // An offer that lasts this long is shown without a time: 359 days still give a text, 361 do
    // not. The wait below has no such bound at 361 days.
    EXPECT_EQ(Util::GetPackageRemainTime(now + 361 * kDay), "");
    EXPECT_NE(Util::GetPackageCoolTime(now + 361 * kDay), "");
}

TEST_F(ShopRules, MarkPackagesOfVipLevelsUntilTheyWereSeen) {
    LoadSample<COMMON_VIP_INFO>(R"(
        [TABLE]
        KIND  VIP_LEVEL  VIP_PACKAGEKIND
        1     1          11
        2     2          12
        3     3          13
    )");
    // At level 2 the packages 11 and 12 count as new; 13 belongs to level 3.
    User::UserVIPData().LV = 2;
    for (const int kind : {11, 12, 13}) Sell(kind);
    Load();
    EXPECT_EQ(Util::GetCountNewVIPPackage(), 2);
    // Marks the package of level 1 as seen, which leaves 12.
    Util::SaveVIPPackageNudge(Util::GetVIPPackageData(1));
    EXPECT_EQ(Util::GetCountNewVIPPackage(), 1);
    answer.coolTime.push_back({12, 0, 0});
    Load();
    EXPECT_EQ(Util::GetCountNewVIPPackage(), 0);
    // With the purchase gone from the answer, package 12 would be new again if the client had not
    // remembered it.
    answer.coolTime.clear();
    Load();
    EXPECT_EQ(Util::GetCountNewVIPPackage(), 0) << "who has bought one knows it";
}

TEST_F(ShopRules, SumUpWhatAPackageHolds) {
    // Item 3 shortens a time, hence its negative seconds. Item 4 has no properties, and kind 9,
    // used below, has no row.
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type         Properties
        1     RESOURCE     (Resource.1:1000)
        2     RESOURCE     (Resource.1:2000000000)
        3     ACCELERATOR  (Accelerator.1:ADD:-3600)
        4     PIECE        -
        5     RESOURCE     (Resource.2:70),(Accelerator.1:ADD:-3600)
    )");
    // Just the columns and no rows; hero 7 gets its line all the same.
    LoadSample<COMMON_HERO_INFO>("[TABLE]\nKIND  LV\n");
    const auto item = [](int kind, int count) { return ObjID(EnumCategory::Item, kind, count); };
    const ObjID gems(EnumCategory::Gem, 0, 500), hero(EnumCategory::Hero, 7, 1);
    // Equal things are summed up in the order of their first appearance. Resources: 2 * 1000 + 3 *
    // 2'000'000'000 = 6'000'002'000, too much for 32 bits. Gems: 500 + 500. Time: 2 * 3600 = 7200,
    // with the sign turned. The empty ID and the unknown item 9 yield no line.
    const std::vector<ObjID> contents = {item(1, 2), gems,        ObjID(),    item(2, 3), item(3, 2),
                                         gems,       item(4, 10), item(9, 1), hero};
    std::vector<std::pair<EnumCategory, std::int64_t>> lines;
    for (const auto& line : Util::MergeShopPackageItem(contents)) lines.emplace_back(line.ID.Category(), line.Value);
    EXPECT_EQ(lines, (std::vector<std::pair<EnumCategory, std::int64_t>>{{EnumCategory::Resource, 6'000'002'000},
                                                                         {EnumCategory::Gem, 1000},
                                                                         {EnumCategory::Accelerator, 7200},
                                                                         {EnumCategory::Item, 10},
                                                                         {EnumCategory::Hero, 1}}));
    EXPECT_EQ(Util::MergeShopPackageItem(contents)[2].ValueText, Util::TimeSpanSecToStringByHour(7200));
    // The second argument limits the number of lines, and 0 means none rather than no limit.
    EXPECT_EQ(Util::MergeShopPackageItem(contents, 2).size(), 2u);
    EXPECT_TRUE(Util::MergeShopPackageItem(contents, 0).empty());

    const ObjID hour(EnumCategory::Accelerator, 1, 3600);
    std::string amounts;
    // Two boxes of item 5 give 2 * 70 = 140 and 2 * 3600 = 7200 seconds. The hour that comes as an
    // accelerator itself keeps its own line and is not added to the 7200.
    for (const auto& line : Util::MergeShopPackageItem(std::vector{item(5, 2), hour})) amounts += line.ValueText + " ";
    EXPECT_EQ(amounts,
              "140 " + Util::TimeSpanSecToStringByHour(7200) + " " + Util::TimeSpanSecToStringByHour(3600) + " ")
        << "all that is in a box, and time as such";
}

TEST_F(ShopRules, ShareRowsBetweenPackagesOfOnePack) {
    // At most three packages share a row.
    LoadSample<CLIENT_SHOP_PACKAGE_INFO>("[CONST]\nMAX_PURCHASE_GROUP_COUNT  3");
    std::vector<Ptr<PackageShopData>> packages;
    const auto add = [&](int pack, bool isBought) {
        packages.push_back(std::make_shared<PackageShopData>());
        packages.back()->PackagePackType = pack;
        packages.back()->IsBuyComplete = isBought;
    };
    add(7, true);
    for (int i = 0; i < 5; ++i) add(7, false);
    add(0, false), add(0, false);
    std::string sizes;
    for (const auto& row : Util::DistributePriceGroup(packages)) sizes += std::to_string(row.size());
    // The five unbought packages of pack 7 fill rows of 3 and 2. The bought one and the two
    // without a pack stand alone, and the bought one has lost its place at the front.
    EXPECT_EQ(sizes, "32111");

    std::vector<Ptr<MonthlyShopData>> products;
    for (const int check : {0, 1, 2}) {
        products.push_back(std::make_shared<MonthlyShopData>());
        products.back()->PurchaseCheck = check;
    }
    std::string checks;
    for (const auto& product : Util::DistributePriceGroup(products)) checks += std::to_string(product->PurchaseCheck);
    // The product with a check of 1 moves to the end; the others keep their order.
    EXPECT_EQ(checks, "021");
}

}  // namespace
}  // namespace game
