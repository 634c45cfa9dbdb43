/*
 * Checks the shop from the server's answer to what the player sees: groups, prices, marks, tabs,
 * gems and the block during a purchase. The Shop fixture builds an answer by hand, which
 * PaymentManager::SetPackageInfo() files. ShopServer adds a local web server and lets the manager
 * make its own requests, with faults that delay or spoil answers. Its handler shares the list of
 * requests and the payments with the test. Much of the state lies in the one PaymentManager, so
 * tests clear or reset it where they load again.
 */
#include "core/events/GameEventHandler.h"
#include "data/LocalStore.h"
#include "data/TextFiles.h"
#include "data/local/LocalData.h"
#include "engine/HttpServer.h"
#include "engine/Preferences.h"
#include "engine/Test.h"
#include "engine/Threads.h"
#include "peer/Diary.h"
#include "peer/shop/ShopSite.h"
#include "platform/login/TargetServerController.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopBlock.h"
#include "ui/messages/ToastMessage.h"

namespace game {
namespace {

// Coins above 0 make Sell() offer the package for coins instead of money.
ServerShopPackageInfoEx Row(int kind, int group, int coins = 0) {
    ServerShopPackageInfoEx row;
    row.CASHPACK_KIND = kind;
    row.GROUP_CODE = group;
    row.NECESSARY_COIN = coins;
    return row;
}
// Keeps the order of the list, so that a comparison checks the sorting too.
std::vector<int> Kinds(const PackageShopInfo::Packages& packages) {
    std::vector<int> kinds;
    for (const auto& package : packages) kinds.push_back(package->PackageKind);
    return kinds;
}

// Collects packages for an answer of the shop's server.
struct Shop : LocalStore, TextFiles {
    // Stays with the fixture after loading, so a test can change a detail and load it again.
    PackageInfoResponse answer;

    Shop() {
        LoadTexts(
            "SHOP_DISCOUNT_RATE_MORE\t+{0}%\nSHOP_DISCOUNT_RATE\t-{0}%\nSHOP_PURCHASE_LOADING\tLoading\n"
            "SHOP_EVENT_PROMOTION_MN\t{0} + {1}\n");
    }
    // A package is spread over three lists joined by its kind: its row, its titles and its code in
    // the store. The row is moved away last, since the other two are still filled from it.
    void Sell(ServerShopPackageInfoEx row, std::string title = "") {
        const int kind = row.CASHPACK_KIND;
        answer.Info3.push_back({kind, "code" + std::to_string(kind), false, row.NECESSARY_COIN > 0});
        answer.Info2.push_back({.PackageKind = kind, .Package_Title = std::move(title)});
        answer.Info1.push_back(std::move(row));
    }
    // The reference points into a vector and is good until the next AddEvent(), which may move its
    // elements.
    ExEventPackageInfo& AddEvent(int kind, int type, int order = 0) {
        ExEventPackageInfo event;
        event.PackageKind = kind;
        event.EventType = type;
        event.OrderNo = order;
        answer.Info5.push_back(event);
        return answer.Info5.back();
    }
    // Gives null for a kind that the shop doesn't have.
    static Ptr<PackageShopData> Find(int kind) { return PaymentManager::PackageShop().GetbyKind(kind); }
};

TEST_F(Shop, FilesPackagesByGroup) {
    auto moved = Row(1, 2000);
    // Takes the package out of its group 2000 and into SPECIAL_SHOP. The hero package below has
    // the same flag but stays in HERO_SHOP.
    moved.MOVE_EVENT_TAB = 1;
    moved.SUB_GROUP_CODES = {{SubGroupCode::VIP_SHOP, 1}, {SubGroupCode::ROULETTE_SHOP, 2}};
    auto hero = moved;
    hero.CASHPACK_KIND = 2;
    hero.GROUP_CODE = GroupCode::HERO_SHOP;
    hero.SUB_GROUP_CODES.clear();
    Sell(moved);
    Sell(hero);
    Sell(Row(3, GroupCode::SPECIAL_SHOP));
    Sell(Row(4, GroupCode::SPECIAL_SHOP));
    Sell(Row(5, GroupCode::SPECIAL_SHOP));
    answer.Info1.push_back(Row(6, GroupCode::SPECIAL_SHOP));  // this store doesn't sell it
    AddEvent(1, EventPackageType::PLUS_N, 9);
    AddEvent(2, EventPackageType::PLUS_N);
    AddEvent(3, EventPackageType::PLUS_N, 2);
    // Package 5 is in its cooling time, so it counts as bought and is left out of its group's
    // list, though the shop still has it.
    answer.coolTime.push_back({5, 100, 200});
    PaymentManager::SetPackageInfo(answer);

    const PackageShopInfo& shop = PaymentManager::PackageShop();
    // The order follows OrderNo of the events: 4 has no event and comes first, then 3 with 2, then
    // 1 with 9.
    EXPECT_EQ(Kinds(shop.GetPackageListByGroup(GroupCode::SPECIAL_SHOP)), (std::vector{4, 3, 1}));
    EXPECT_EQ(shop.GetPackageCountByGroup(GroupCode::SPECIAL_SHOP), 3) << "5 can't be bought now";
    EXPECT_EQ(Kinds(shop.GetPackageListByGroup(GroupCode::HERO_SHOP)), std::vector{2});
    EXPECT_EQ(Kinds(shop.GetPackageListBySubGroup(SubGroupCode::VIP_SHOP)), std::vector{1});
    // Package 1 is also in the roulette's subgroup; the subgroups of 2 were cleared.
    EXPECT_TRUE(shop.IsRoulette("code1"));
    EXPECT_FALSE(shop.IsRoulette("code2"));
    EXPECT_TRUE(shop.IsBought(5));
    EXPECT_FALSE(Find(6));

    // Held across the second load, which must change this same object and not put a new one in its
    // place.
    const auto held = Find(1);
    // The backslash and the n are two characters here, as the server writes them, and become a
    // line break. The semicolon parts the name from the title.
    answer.Info2[0].Package_Title = "New\\nname;Second";
    PaymentManager::SetPackageInfo(answer);
    // Packages 1 to 5. Loading twice must not double them, and 6 has no code in this store.
    EXPECT_EQ(shop.GetTotalPackageCount(), 5);
    EXPECT_EQ(held->GetPackageName(), "New\nname") << "who holds a package sees it change";
    EXPECT_EQ(held->GetUI_Title(), "Second");
    // Empties the list of that group, but package 1 can still be reached through its subgroup.
    PaymentManager::PackageShop().Clear(GroupCode::SPECIAL_SHOP);
    EXPECT_EQ(Kinds(shop.GetPackageListBySubGroup(SubGroupCode::VIP_SHOP)), std::vector{1});
}

// The four parts of a price, joined by bars in show(): the price, the original price, the label on
// how it is sold, and the ribbon.
TEST_F(Shop, ShowsPrices) {
    auto row = Row(1, 2000);
    row.CASHPACK_PRICE = 5500;
    row.DISCOUNT_DISPLAY = DiscountShowType::SHOW_ORIGIN_PRICE;
    // As a bonus this reads +200%, and the original price is 200% of the price: 5,500 * 2 =
    // 11,000.
    row.PACKAGE_DISCOUNT = 200;
    row.HOW_TO_SELL_TYPE = HowToSellShowType::BONUS_RATE;
    row.RED_RIBBON_TYPE = RedRibbonShowType::FIRST_EVENT_TEXT;
    Sell(row);
    row = Row(2, 2000, 1200);
    row.HOW_TO_SELL_TYPE = HowToSellShowType::DISCOUNT_RATE;
    // As a discount, 150 means that the original is 150% of the price. The player saves 50 of 150,
    // which is shown as -33%.
    row.PACKAGE_DISCOUNT = 150;
    Sell(row);
    ExEventPackageInfo& event = AddEvent(1, EventPackageType::PLUS_N);
    // The ribbon puts both counts into its text: 3 + 1.
    event.LimitCnt = 3;
    event.BonusCnt = 1;
    const auto show = [&](int kind) {
        const PriceTexts texts = Find(kind)->GetPrice();
        return texts.strPrice + "|" + texts.strOriginPrice + "|" + texts.strHowToSell + "|" + texts.strRedRibbon;
    };
    PaymentManager::SetPackageInfo(answer);
    EXPECT_EQ(show(1), "￦ 5,500|￦ 11,000|+200%|3 + 1");
    EXPECT_EQ(show(2), "1,200||-33%|");

    // From here on prices for money come from the store and not from the row, so they read
    // "Loading" until the store has told them.
    PaymentManager::Instance().Settings.CorvaneBillingEnable = true;
    // Cleared and filled again, so that the packages are built under the new setting.
    PaymentManager::PackageShop().AllClear();
    PaymentManager::SetPackageInfo(answer);
    EXPECT_EQ(show(1), "Loading|Loading|+200%|3 + 1");
    EXPECT_EQ(PaymentManager::PendingProductCodes(), std::vector<std::string>{"code1"}) << "coins need no store";
    PaymentManager::SetStorePrice("code1", "4.99", "$", "USD");
    // Needed after SetStorePrice() so that packages already in the shop show the new price. The
    // original price follows it: 4.99 * 2 = 9.98.
    PaymentManager::PackageShop().PackageRefreshPrice();
    EXPECT_EQ(show(1), "$ 4.99|$ 9.98|+200%|3 + 1");
}

// Stores write prices in the manner of the country, so the separators have to be told apart before
// there is a number.
TEST_F(Shop, ReadsWhatStoresWriteAsPrices) {
    struct Case {
        const char *text, *currency;
        double amount;
        const char* symbol;
    };
    // A comma before three digits groups them (1,234), before two it marks decimals (12,34); with
    // both signs, the last one marks decimals. The currency settles the rest: 25.000 in VND is
    // 25000, but 1.250 in KWD is 1.25, as that currency has three decimals. The dot of "Rs."
    // belongs to neither number nor symbol. A text without digits gives 0 and is kept as the
    // symbol.
    const Case cases[] = {
        {"1,234", "USD", 1234, ""},           {"12,34", "EUR", 12.34, ""},       {"1.234,56 €", "EUR", 1234.56, "€"},
        {"₩1,200", "KRW", 1200, "₩"},         {"1.234.000", "VND", 1234000, ""}, {"25.000\u00A0₫", "VND", 25000, "₫"},
        {"KWD 1.250", "KWD", 1.25, "KWD"},    {"Rs.4.99", "INR", 4.99, "Rs"},    {"500 kr.", "SEK", 500, "kr"},
        {"1 234,50 zł", "PLN", 1234.5, "zł"}, {"free", "USD", 0, "free"},        {"", "", 0, ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        const auto price = PaymentManager::ReadStorePrice(c.text, c.currency);
        EXPECT_DOUBLE_EQ(price.amount, c.amount);
        EXPECT_EQ(price.symbol, c.symbol);
    }
    // The sign comes both within the text and on its own, and must be kept once.
    PaymentManager::SetStorePrice("a", "$4.99", "$", "USD");
    EXPECT_EQ(PaymentManager::GetByProductCode("a")->CurrencySymbol, "$");
}

// A package is marked as new while its event runs, until the player has looked at the tab. What
// was seen must outlast a reload of the shop.
TEST_F(Shop, MarksPackagesUntilThePlayerHasSeenThem) {
    const int groups[] = {2000};
    EventPackageInfo isNew;
    isNew.PackageKind = 1;
    isNew.EndTime = RealTimer::UtcNow() + std::chrono::hours(1);
    Sell(Row(1, 2000));
    answer.NewNotifyEventInfo.push_back(isNew);
    // Drops all packages and files the answer again, as a new start of the shop would, then tells
    // whether a mark is left.
    const auto load = [&] {
        PaymentManager::PackageShop().AllClear();
        PaymentManager::SetPackageInfo(answer);
        return PaymentManager::IsNewNotify();
    };
    EXPECT_TRUE(load());
    EXPECT_TRUE(load()) << "not seen yet";
    // Stands for the player's look at the tab; the mark must stay away at the next load.
    PaymentManager::PackageShop().SetShopTabNewNotify(groups, false);
    EXPECT_FALSE(PaymentManager::IsNewNotify());
    EXPECT_FALSE(load());
    // The package is the same, but a new end time makes this an event the player hasn't seen.
    answer.NewNotifyEventInfo[0].EndTime += std::chrono::hours(1);
    EXPECT_TRUE(load()) << "another event";
    answer.coolTime.push_back({1, 0, 1});
    EXPECT_FALSE(load()) << "what can't be bought";
    answer.coolTime.clear();
    // The cooling time is gone again, so the end in the past is all that can hide the mark now.
    answer.NewNotifyEventInfo[0].EndTime = RealTimer::UtcNow() - std::chrono::hours(1);
    EXPECT_FALSE(load()) << "one that is over";
}

TEST_F(Shop, KeepsTabsThatHaveSomethingToShow) {
    Sell(Row(1, 2000));
    PaymentManager::SetPackageInfo(answer);
    // Tab 10 names no group that has a package and is dropped. Tab 11 stays for package 1 in group
    // 2000. Tab 12 has no groups but is kept for its product type.
    const std::vector<ShopTabInfoEx> tabs = {{.TAB_KIND = 10, .GROUP_CODE = "0,,3000"},
                                             {.TAB_KIND = 11, .GROUP_CODE = "3000,2000,"},
                                             {.TAB_KIND = 12, .PRODUCT_TYPE = 1}};
    const PaymentManager& shop = PaymentManager::Instance();
    PaymentManager::SetTabInfo(tabs);
    EXPECT_EQ(shop.m_ShopTabKind, -1) << "none was chosen";
    // The chosen tab 10 is the one dropped, so the choice passes to 11, the first that is left.
    PaymentManager::SetTabInfo(tabs, 10);
    EXPECT_EQ(shop.m_ShopTabKind, 11);
    EXPECT_EQ(shop.m_ShopTabInfos.size(), 2u);
    EXPECT_EQ(PaymentManager::GetPackageTabKindByGroup(2000)->TAB_KIND, 11);
    EXPECT_EQ(PaymentManager::GetMonthlyTab()->TAB_KIND, 12);
    // The empty pieces between and after the commas must not be read as group 0, and the tab that
    // really named 0 is gone.
    EXPECT_FALSE(PaymentManager::GetPackageTabKindByGroup(0));
}

TEST_F(Shop, TellsHowTheGemsChange) {
    // Keeps the last change it was told, so a test sets it to 0 before it listens for the next.
    struct Gems : engine::Component {
        std::int64_t more = 0;
        void Hear(std::string_view, const EventParam& param) {
            more = param.As<DATA_BASE_INFO_PAYMENT>()->m_ChangeGemValue;
        }
    };
    auto& gems = (new engine::SceneObject("gems"))->add<Gems>();
    GameEventHandler::Instance().Dispatcher().AttachListener({&gems, &Gems::Hear}, eEventPriority::Normal,
                                                             {DATA_BASE_INFO_PAYMENT::ID});
    // The first count is where the reckoning starts: 150 after 100 is told as a change of 50.
    PaymentManager::UpdateGemCount(100);
    PaymentManager::UpdateGemCount(150);
    EXPECT_EQ(gems.more, 50);
    gems.more = 0;
    // A count of -1 isn't an amount. Taken as one, the return to 150 would be told as a gain of
    // 151.
    PaymentManager::UpdateGemCount(-1);
    PaymentManager::UpdateGemCount(150);
    EXPECT_EQ(gems.more, 0);
    EXPECT_EQ(PaymentManager::CurCoin(), 150);
}

TEST_F(Shop, BeginsAnewInTheFrameOfALogOut) {
    PaymentManager::UpdateGemCount(100);
    PaymentManager::Reset();
    // Checked without a step() between, since the reset must have worked by the time Reset()
    // returns.
    EXPECT_EQ(PaymentManager::CurCoin(), 0) << "else what is asked for now ends with the old one";
}

// Several purchases can hold the block at once, and it goes when the last of them ends or after a
// minute.
TEST_F(Shop, IsBlockedByAnyPurchaseForAMinuteAtMost) {
    auto first = std::make_unique<ShopBlock>(), second = std::make_unique<ShopBlock>();
    // One of the two has ended, but the other still holds the block.
    first.reset();
    EXPECT_TRUE(ShopBlock::IsShown());
    engine::pass(59);
    EXPECT_TRUE(ShopBlock::IsShown());
    // 59 and 2 make 61 seconds, just past the minute, though second still exists.
    engine::pass(2);
    EXPECT_FALSE(ShopBlock::IsShown());
    first = std::make_unique<ShopBlock>();
    // The hold of second ran out with the minute. Ending it now must not count again and take away
    // the new one of first.
    second.reset();
    EXPECT_TRUE(ShopBlock::IsShown()) << "what ended by itself doesn't end another";
}

// Adds a shop server of our own.
struct ShopServer : Shop {
    peer::Payments payments;
    // Refers to payments and so has to be declared after it.
    peer::ShopSite site{payments};
    // Guards asked and the site's answers, as requests are handled outside the test's own thread.
    std::mutex mutex;
    std::vector<std::string> asked;
    // Gets the body of each answer before it is sent and may change it. By default it leaves the
    // body alone.
    std::function<void(std::string& answer)> spoil = [](std::string&) {};
    // Declared last and so destroyed first: its handler uses the members above until it stops.
    peer::WebServer server{{{"/shop/",
                             [this](auto& request, auto& faults) {
                                 const std::lock_guard lock(mutex);
                                 // Cuts off "/shop/", which is 6 characters, and leaves the name
                                 // of the request.
                                 asked.push_back(request.target.substr(6));
                                 auto answer = site.Answer(request, faults);
                                 spoil(answer.body);
                                 return answer;
                             }}},
                           0,
                           peer::ShopSite::kFaults};

    // Points the game's requests at the local server. The user 5 is the one whose payments the
    // tests change.
    ShopServer() {
        S3URL::WasServerURL = server.Url("/shop");
        TargetServerController::IsDone = true;
        LocalData::UserID = 5;
    }
    ~ShopServer() override {
        S3URL::WasServerURL.clear();
        TargetServerController::Reset();
    }
    // Tells that the callback came, not that the answer could be used; tests look at the shop for
    // that.
    bool Load() {
        bool isDone = false;
        PaymentManager::BackgroundUpdateShop(false, [&] { isDone = true; });
        return waitUntil([&] { return isDone; });
    }
};

// Calls the site directly, without a web server, and compares what it reports as sold out with
// purchases of different ages.
TEST(ShopSite, SellsAgainWhenAnOfferBeginsAnew) {
    using namespace std::chrono;
    const std::string folder = engine::dataFolder() + "/servers";
    // Milliseconds since 1970 as text, the form in which the payments file keeps its times.
    const auto ago = [](hours time) {
        return std::to_string(duration_cast<milliseconds>((system_clock::now() - time).time_since_epoch()).count());
    };
    std::string paid;
    // Writes one line for the user 5, who also asks below.
    const auto buy = [&](const char* product, hours time) {
        paid += std::string("coins ") + product + " 5 1 " + ago(time) + '\n';
    };
    buy("flash.oil", 25h);
    buy("plane", 39 * 24h);
    buy("season.pass", 39 * 24h);  // for a season that is over
    buy("season.pass.plus", 0h);
    ASSERT_TRUE(WriteFile(folder + "/payments", paid));
    // An entry 40 days back, which is before each of the purchases.
    peer::Diary(folder).Add(5, {.time = std::stoll(ago(40 * 24h))});

    peer::Payments payments(folder + "/payments");
    peer::Faults faults(peer::ShopSite::kFaults, [](std::string_view) { return true; });
    const auto answer = peer::ShopSite(payments, peer::ShopSite::Range::Whole, folder)
                            .Answer({"POST", "/shop/BackgroundLoading", R"({"UserID": 5})"}, faults);
    BackgroundLoadingResponse shop;
    ASSERT_TRUE(ReadJson(*Json::Parse(answer.body), shop));
    std::set<std::int64_t> soldOut;
    for (const auto& product : shop.BuyCompleteInfos) soldOut.insert(product.PACKAGE_KIND);
    // The offer bought 25 hours ago has begun anew, and so has the pass of the last season, so
    // neither is in the set. The plane stays sold after 39 days.
    EXPECT_EQ(soldOut, (std::set<std::int64_t>{958590, 936102})) << "the plane, and this season's pass";
}

TEST_F(ShopServer, FillsTheShopInBothFormats) {
    ASSERT_TRUE(Load());
    for (const bool isPacked : {true, false}) {
        SCOPED_TRACE(isPacked);
        // Without this the packages of the last pass would still be there, and the checks would
        // prove nothing about this format.
        PaymentManager::ClearPackageList();
        PaymentManager::Instance().Settings.UseBson = isPacked;
        ASSERT_TRUE(Load());
        // The setting picks the request by its name, and with it the format of the answer.
        EXPECT_EQ(asked.back(), isPacked ? "BackgroundLoading" : "JsonBackgroundLoading");
        EXPECT_TRUE(PaymentManager::CanOpenShop());
        EXPECT_EQ(Find(6001)->GetPackageName(), "A chest of gold");
        EXPECT_EQ(Find(6001)->m_RewardItemList, std::vector{ObjID(EnumCategory::Resource, 5, 500)});
        EXPECT_TRUE(Find(6002)->IsUseCoin);
        EXPECT_EQ(PaymentManager::CurCoin(), peer::Payments::kFirstCoins);
        EXPECT_TRUE(PaymentManager::GetPackageTabKindByGroup(GroupCode::GOLD_SHOP));
    }
    ASSERT_TRUE(Load());
    EXPECT_TRUE(Find(6001)) << "nothing new is no empty shop";
}

TEST_F(ShopServer, LosesOnlyWhatIsBroken) {
    ASSERT_TRUE(Load());
    PaymentManager::ClearPackageList();
    // The answer has to be readable text, since spoil looks for a piece of JSON in it.
    PaymentManager::Instance().Settings.UseBson = false;
    spoil = [](std::string& answer) {
        const std::string kind = R"("CASHPACK_KIND":6001)";
        // The answer stays valid JSON, but one row now has an object where a number belongs. That
        // row must be lost and its neighbour 6002 kept.
        if (const auto at = answer.find(kind); at != answer.npos)
            answer.replace(at, kind.size(), R"("CASHPACK_KIND":{})");
    };
    ASSERT_TRUE(Load());
    EXPECT_FALSE(Find(6001));
    EXPECT_TRUE(Find(6002));
}

// Neither an answer that reports a failure nor one whose text is broken may count as a filled
// shop.
TEST_F(ShopServer, OpensOnlyAfterAnAnswerThatCanBeUsed) {
    for (const char* const fault : {"shop-result:BackgroundLoading:100", "shop-text:BackgroundLoading"}) {
        ASSERT_TRUE(server.Faults().Add(fault));
        asked.clear();
        PaymentManager::BackgroundUpdateShop();
        ASSERT_TRUE(waitUntil([&] { return !asked.empty() && asked.back() == "BackgroundLoading"; }));
        // asked shows just that the server has the request. The extra second lets the answer
        // arrive and be dealt with.
        engine::pass(1);
        EXPECT_FALSE(PaymentManager::ReadyStore()) << fault;
    }
}

TEST_F(ShopServer, DoesNotOpenBeforeItKnowsWhatKindOfShopItIs) {
    // The player's wish to enter and a plain update both have to ask for the billing type first.
    // CanOpenShop() says no, but sends that question.
    static constexpr void (*kWays[])() = {[] { EXPECT_FALSE(PaymentManager::CanOpenShop()); },
                                          [] { PaymentManager::BackgroundUpdateShop(); }};
    for (const auto ask : kWays) {
        ASSERT_TRUE(server.Faults().Add("shop-result::100"));
        asked.clear();
        ask();
        ASSERT_TRUE(waitUntil([&] { return !asked.empty(); }));
        // Leaves room for a hasty next request to arrive; BillingType must remain the single one.
        for (int frames = 0; frames < 50; ++frames) {
            letOthersRest();
            engine::step();
        }
        EXPECT_EQ(asked, std::vector<std::string>{"BillingType"});
        // The second way has to start as ignorant as the first.
        PaymentManager::Reset();
    }
}

// The pause before each new try grows while the server fails, and a success or a reconnection sets
// it back.
TEST_F(ShopServer, IsAskedAgainAndAgainButLessAndLessOften) {
    ASSERT_TRUE(server.Faults().Add("shop-result:BackgroundLoading:100=99"));
    PaymentManager::RequestBillingType();
    PaymentManager::RequestProductInfo();
    // Measures on the engine's clock how long it takes until the next BackgroundLoading reaches
    // the server.
    const auto pauseBeforeNextTry = [this] {
        const double before = engine::frame().realTime;
        asked.clear();
        EXPECT_TRUE(waitUntil([&] {
            // The handler adds to asked while this counts, so both take the lock.
            const std::lock_guard lock(mutex);
            return std::ranges::count(asked, "BackgroundLoading") > 0;
        }));
        return engine::frame().realTime - before;
    };
    // This is the first request and not a repetition, so its time isn't compared.
    pauseBeforeNextTry();
    // The pause doubles from 5 to 10 to 20 seconds. These are lower bounds, as frames and the
    // answer itself take time too.
    for (const double pause : {5, 10, 20}) EXPECT_GE(pauseBeforeNextTry(), pause);
    server.Faults().Clear();
    ASSERT_TRUE(waitUntil([] { return PaymentManager::ReadyStore(); }));

    PaymentManager::RequestProductInfo();  // a reconnection
    // Asked at once, with no trace of the 20 seconds reached before. The shop stays open
    // meanwhile.
    EXPECT_LT(pauseBeforeNextTry(), 5);
    EXPECT_TRUE(PaymentManager::ReadyStore());
    ASSERT_TRUE(server.Faults().Add("shop-result::100=99"));
    PaymentManager::RequestProductInfo();
    pauseBeforeNextTry();
    // Must also end the tries that are still planned. 30 seconds would be enough for the next one
    // to show.
    PaymentManager::Reset();
    asked.clear();
    engine::pass(30);
    EXPECT_TRUE(asked.empty()) << "nobody is logged in";
}

// Two updates run at once and the first is answered last. Its older names and count must not
// replace what came in between.
TEST_F(ShopServer, KeepsWhatIsNewerThanALateAnswer) {
    ASSERT_TRUE(Load());
    PaymentManager::ClearPackageList();
    PaymentManager::Instance().Settings.UseBson = false;
    // isOld is true for the first answer alone, so that one carries the old name and later ones
    // the right one.
    spoil = [isOld = true](std::string& answer) mutable {
        const std::string name = "A chest of gold";
        if (std::exchange(isOld, false)) answer.replace(answer.find(name), name.size(), "An old chest");
    };
    // Holds back the first answer so that the second update can overtake it.
    ASSERT_TRUE(server.Faults().Add("delay:BackgroundLoading:300"));
    bool hasOld = false, hasNew = false;
    asked.clear();
    PaymentManager::BackgroundUpdateShop(false, [&] { hasOld = true; });
    // The first request must have reached the server before the second is made, or the two could
    // swap their roles.
    ASSERT_TRUE(waitUntil([&] { return !asked.empty(); }));
    // Set after the first request went out, so the count in its answer is out of date.
    PaymentManager::UpdateGemCount(800);  // the player buys something meanwhile
    PaymentManager::BackgroundUpdateShop(true, [&] { hasNew = true; });
    ASSERT_TRUE(waitUntil([&] { return hasOld && hasNew; }));
    EXPECT_EQ(Find(6001)->GetPackageName(), "A chest of gold");
    EXPECT_EQ(PaymentManager::CurCoin(), 800);
}

// The connection may have been lost together with the answer that told the new count.
TEST_F(ShopServer, CountsTheGemsAgainAfterEachLogin) {
    PaymentManager::RequestProductInfo();
    ASSERT_TRUE(waitUntil([] { return PaymentManager::ReadyStore() && PaymentManager::CurCoin() > 0; }));
    const std::int64_t before = PaymentManager::CurCoin();
    // Books the purchase at the server itself, so the game isn't told of the 100 coins it cost.
    ASSERT_TRUE(payments.GiveForCoins(5, "gold.for.coins", 1));
    PaymentManager::RequestProductInfo();
    EXPECT_TRUE(waitUntil([=] { return PaymentManager::CurCoin() == before - 100; }));
}

// Its offers are the same, so nothing else would tell.
TEST_F(ShopServer, IsAskedUntilItTellsWhatWasBought) {
    PaymentManager::RequestProductInfo();
    ASSERT_TRUE(waitUntil([] { return PaymentManager::ReadyStore() && PaymentManager::CurCoin() > 0; }));
    const std::int64_t before = PaymentManager::CurCoin();
    ASSERT_TRUE(payments.GiveForCoins(5, "gold.for.coins", 1));
    // Spoils the first answer, so the new count can come only with a further try, which the
    // manager has to make unasked.
    ASSERT_TRUE(server.Faults().Add("shop-text:BackgroundLoading"));
    PaymentManager::BackgroundUpdateShop(true);
    EXPECT_TRUE(waitUntil([=] { return PaymentManager::CurCoin() == before - 100; }));
}

// A refused entry sends the requests that fill the shop, but a second tap right after it must not
// send them again.
TEST_F(ShopServer, TriesAgainWhenThePlayerWantsInButOnceASecond) {
    EXPECT_FALSE(PaymentManager::CanOpenShop());
    EXPECT_FALSE(PaymentManager::CanOpenShop());
    ASSERT_TRUE(waitUntil([] { return PaymentManager::ReadyStore(); }));
    // Each request appears once in spite of two calls, and in this order: the kind of shop, its
    // packages, then the state of the player.
    EXPECT_EQ(asked, (std::vector<std::string>{"BillingType", "shopPackageInfo", "BackgroundLoading"}));
    EXPECT_EQ(PaymentManager::CurrentPurchaseMode(), PurchaseMode::RealMode);
    EXPECT_TRUE(PaymentManager::GetByProductCode("gold.500"));
}

}  // namespace
}  // namespace game
