// Purchases, from the check to the goods. The store keeps each payment until the game's server has granted the goods
// for it. So a purchase can be interrupted at any point: RestoreItems, which runs after each login, completes it. A
// log-out ends all routines here, and a payment names its player, so that nobody else gets the goods.
#include <algorithm>
#include <functional>
#include <limits>
#include <utility>

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "core/events/GameEventHandler.h"
#include "core/jobs/Coming.h"
#include "core/math/Random.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "engine/Application.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "net/NetGame.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Billing.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopBlock.h"
#include "platform/shop/ShopRules.h"
#include "platform/shop/WasCall.h"
#include "platform/shop/records/PurchaseChecks.h"
#include "requests/Shop.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/shop/GUI_ShopPurchaseCompletePopup.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {
using Corvane::Billing;

// What a purchase carries from Begin to the server's request. The routines take it by value, so it
// outlives the caller; Pay alone takes a reference, because it hands the paymentKey back to
// BuyForMoney. Purchases for coins leave the key empty.
struct PaymentManager::Order {
    ProductType type{};
    std::string productCode, paymentKey;
    int kind = 0;
    std::string name;
    double price = 0;
    bool isCoin = false, isSubscription = false;
    PurchaseDetails details;
};

static void TellTrouble() {
    PlayerMessage::Toast(Util::Text("COMMON_UI_STORE_CONNECTION_UNSTABLE"));
}

// The store

struct Payment {
    Corvane::Result result;
    std::string key;
};
// Ends when the condition holds or after 20 seconds of real time, and doesn't tell which. Whoever
// needs the answer must check HasCome before reading it.
static engine::Wait ForAWhile(std::function<bool()> isOver) {  // a store may never answer
    constexpr double kPatience = 20;                           // seconds
    return engine::until([isOver = std::move(isOver), end = engine::frame().realTime + kPatience] {
        return isOver() || engine::frame().realTime > end;
    });
}
template <class T>
static engine::Wait ForAWhile(const Coming<T>& answer) {
    return ForAWhile([answer] { return answer.HasCome(); });
}
// A JSON object with one field, the id of the player at the moment of the call. Pay and Claim both
// send it.
static std::string Payload() {  // the store passes it on to the servers with the payment
    return Json(Json::Object{{"userid", std::int64_t{LocalData::UserID}}}).Write();
}
// Takes the part before the first semicolon: "Gems;Sale" gives "Gems", and a title without a
// semicolon is taken whole. An empty result is logged and replaced, but the purchase goes on.
static std::string ItemName(std::string_view title) {
    const std::string_view name = title.substr(0, title.find(';'));
    if (name.empty()) QDebug::LogError("A product without a title is bought.");
    return name.empty() ? "UnKnown" : std::string(name);
}

// Tells the player why the store has failed. False: he may have paid all the same.
static bool Explain(const Corvane::Result& result, bool mayBePaid) {
    constexpr int kCancelled = 1, kLostTheStore = 15;
    // The code is optional, and an empty optional equals neither constant. So a failure without a
    // code ends in the notice below, with empty brackets: "Busy()" instead of "Busy(7)".
    if (result.ErrorCode == kCancelled) return true;
    const std::string why =
        *Format("{0}({1})", result.ErrorMessage, result.ErrorCode ? std::to_string(*result.ErrorCode) : "");
    if (result.ErrorCode == kLostTheStore) {
        PlayerMessage::Toast(why);
        // InitBilling looks for the payment itself once the store is back, if mayBePaid is set. So
        // the result is true, and Pay doesn't ask for a restore as well.
        PaymentManager::InitBilling(mayBePaid);
        return true;
    }
    PlayerMessage::Notice(Util::Text("UI_COMMON_NOTICE"), why);
    return false;
}
static void Track(std::string_view productCode, std::string_view paymentKey) {
    // A product whose price the store hasn't told isn't tracked, since the report takes its
    // currency and amount from that entry.
    if (const PaymentProductInfo* const product = PaymentManager::GetByProductCode(productCode))
        CorvaneTrackerManager::TrackerEventPay(productCode, product->Currency, product->Price, paymentKey);
}

// The game's server

static bool CanAskServer() {
    return !engine::application().paused && NetGame::Instance().IsServerThere() && GameFlow::IsInGame();
}
// Either kind of request counts, so a roulette purchase holds back the others, too.
static bool IsServerAsked() {  // a purchase request waits for its answer
    const OpenRequests& requests = NetGame::Instance().Requests();
    return requests.Waits(ePACKET_ID::GS_PRODUCT_PURCHASE_REQ) || requests.Waits(ePACKET_ID::GS_ROULETTE_PURCHASE_REQ);
}
engine::Routine PaymentManager::AskForGoods(Order order) {
    // This routine ends when no purchase request waits any more, which doesn't mean success. The
    // result comes through OnPurchased; callers that need it look into m_grantedKeys.
    SendHandle::SendPurchaseReq({.type = order.type,
                                 .paymentKey = order.paymentKey,
                                 .productID = order.productCode,
                                 .isCoin = order.isCoin,
                                 .count = order.details.PurchaseCount,
                                 .mailID = order.details.PurchaseMailID,
                                 .couponUnique = order.details.CouponUnique,
                                 .couponItemKind = order.details.CouponItemKind});
    while (IsServerAsked()) co_await engine::nextFrame();
}
// Asks for the goods of a payment as soon as the server can be reached. While it waits, and once it has been granted,
// the same payment isn't sent again.
engine::Routine PaymentManager::Grant(Order order) {
    // Copied because the order is moved away below, and the key is needed once more after that.
    const std::string key = order.paymentKey;
    // The insertion both tests and reserves the key, before the first wait. A second Grant for the
    // same payment, for instance from Restore while BuyForMoney is still waiting, ends here.
    if (m_grantedKeys.contains(key) || !m_grantingKeys.insert(key).second) co_return;
    while (!CanAskServer() || IsServerAsked()) co_await engine::nextFrame();
    co_await AskForGoods(std::move(order));
    // Released whatever the outcome was. If the goods were granted, m_grantedKeys holds off
    // repeats; if not, a later restore can send the payment again.
    m_grantingKeys.erase(key);
}

// Purchases

void PaymentManager::Begin(const ShopProduct& product, Order order) {
    // The product is only a reference, so what the routine needs later is copied into the order
    // before it starts.
    order.productCode = product.ProductCode;
    order.kind = product.PackageKind;
    order.price = product.CurrentPrice;
    order.isCoin = product.IsUseCoin;
    // A lack of coins is found here, without asking the server. The details go into the price and
    // on to the error, so both refer to the same count and coupon.
    if (order.isCoin && CurCoin() < Util::PriceInCoins(product.NecessaryCoin, order.details))
        return Util::ShowCheckError(PurchaseStatus::UseCoinNotEnoughByCoin, order.type, order.productCode,
                                    order.details);
    Instance().run(order.isCoin ? Instance().BuyForCoins(std::move(order)) : Instance().BuyForMoney(std::move(order)));
}
void PaymentManager::CheckPurchasePackage(const Ptr<PackageShopData>& packageInfo, PurchaseDetails details) {
    if (!packageInfo) return;
    Begin(*packageInfo,
          {.type = ProductType::PACKAGE, .name = ItemName(packageInfo->PackageTitle), .details = details});
}
void PaymentManager::CheckPurchaseMonthly(const Ptr<MonthlyShopData>& packageInfo, PurchaseDetails details) {
    if (!packageInfo) return;
    // Monthly products are bought one at a time, whatever count the caller has passed.
    details.PurchaseCount = 1;
    Begin(*packageInfo, {.type = ProductType::MONTHLY,
                         .name = ItemName(packageInfo->ProductTitle),
                         .isSubscription = packageInfo->IsSubscription,
                         .details = details});
}

// If another purchase still waits for its answer, the request doesn't leave, and a screen shows the player why.
engine::Routine PaymentManager::BuyForCoins(Order order) {
    if (!CanAskServer()) co_return TellTrouble();  // nothing is paid yet: the player can try again
    // Lives in the routine's frame, so it stays until the answer is here and goes however the
    // routine ends. Restore watches for it before it sends payments.
    const ShopBlock block;
    co_await AskForGoods(std::move(order));
}

// Exists while a product is bought for money. The web and the store may take long to answer, and the player may tap
// again meanwhile, and would pay twice. After a minute the player can tap again, and a purchase that still waits for
// the web's answer is given up.
class MoneyPurchase {
public:
    // Registers this purchase unless a younger one than a minute exists for the product. With a
    // first tap at 0 seconds, one at 30 finds the entry taken and may not go on; one at 70
    // replaces it, and the first may then not go on either.
    explicit MoneyPurchase(std::string product) : m_product(std::move(product)) {
        const MoneyPurchase*& latest = s_latest[m_product];
        if (!latest || latest->IsLate()) latest = this;
    }
    // The map holds the object's address, so a copy would not be the registered purchase.
    MoneyPurchase(const MoneyPurchase&) = delete;
    ~MoneyPurchase() {
        // A purchase that has been replaced must leave the entry alone, since it belongs to its
        // successor by now.
        if (IsLatest()) s_latest.erase(m_product);
    }
    bool MayGoOn() const { return IsLatest() && !IsLate(); }

private:
    bool IsLatest() const {
        // Looks the product up with find, because the index operator would add an empty entry.
        const auto latest = s_latest.find(m_product);
        return latest != s_latest.end() && latest->second == this;
    }
    bool IsLate() const { return engine::frame().realTime - m_begun > 60; }

    static inline std::map<std::string, const MoneyPurchase*> s_latest;  // by product
    const std::string m_product;
    const double m_begun = engine::frame().realTime;
};

engine::Routine PaymentManager::BuyForMoney(Order order) {
    // Has to exist before the first wait, so that a second tap finds it. It stays registered
    // through the payment and the grant.
    const MoneyPurchase purchase(order.productCode);
    if (!purchase.MayGoOn()) co_return;  // the player has tapped twice
    const ShopBlock block;
    CheckPurchasePackageRequest request;
    request.PackageKind = order.kind;
    request.Count = order.details.PurchaseCount;
    const bool isPackage = order.type == ProductType::PACKAGE;
    auto check = WasCall<CheckPurchasePackageResponse>::Packed(
        isPackage ? "CheckPurchasePackage" : "CheckPurchaseMonthly", request);
    co_await check.Send();
    // Last point at which the purchase is given up for its age. Nothing has been paid so far; once
    // Pay has begun, it runs to its end however long that takes.
    if (!check || !purchase.MayGoOn()) co_return TellTrouble();
    // Done before the status is looked at, so the coins are also brought up to date when the
    // purchase is refused.
    UpdateGemCount(check->CurCoin);
    if (check->Status != PurchaseStatus::Ok) {
        // Marks the requests made so far as outdated, so that the update started next brings the
        // whole shop and not only changes.
        LoadWholeShopNext();
        BackgroundUpdateShop();  // it may still offer what is over or sold out
        co_return Util::ShowCheckError(check->Status, order.type, order.productCode);
    }
    if (isPackage) order.details.PurchaseCount = check->Count;  // as many as the player may buy
    if (CurrentPurchaseMode() != PurchaseMode::RealMode) {
        // No store is involved in these modes, so a key is made up from the clock's seconds and a
        // random number padded to five digits: 1712345678 and 42 give "171234567800042".
        order.paymentKey =
            *Format("{0}{1:D5}", RealTimer::UtcNow().time_since_epoch() / std::chrono::seconds(1), RandomBelow(10'000));
        co_return co_await Grant(order);
    }
    co_await Pay(order);
    if (order.paymentKey.empty()) co_return;
    // Grant gets a copy, as the key is needed for the check below. If OnPurchased hasn't recorded
    // it as granted by then, the payment is looked for in the store again.
    co_await Grant(order);
    if (!m_grantedKeys.contains(order.paymentKey)) RestoreItems();
}

// Sets the order's paymentKey. It stays empty when the store reports no payment.
engine::Routine PaymentManager::Pay(Order& order) {
    // All three are checked before the store is asked, so no payment can exist yet and a message
    // is enough.
    if (!ReadyStore() || LocalData::AccountID.Value().empty() || order.productCode.empty()) co_return TellTrouble();
    const Coming<Payment> payment;
    Billing::BuyItem({.productId = order.productCode,
                      .productPrice = ToInteger<std::int32_t>(order.price),
                      .productName = order.name,
                      .developerPayload = Payload(),
                      .isSubscription = order.isSubscription},
                     payment);
    // Unlike the other waits for the store, this one has no time limit: the player may take long
    // to pay.
    co_await payment.Come();
    // A key is needed to get the goods, so success without one counts as unclear, like a failure
    // for which Explain returns false. Both lead to a restore. A cancelled payment needs nothing
    // more.
    if (payment->result.Success && !payment->key.empty()) {
        order.paymentKey = payment->key;
        // Payments found later by Restore aren't tracked there, so this is where an ordinary
        // payment is reported.
        Track(order.productCode, order.paymentKey);
    } else if (payment->result.Success || !Explain(payment->result, true)) {
        RestoreItems();  // it may have been paid all the same
    }
}

// Finds the highest count the player can choose. Results below 1 differ: 0 means too few coins for
// one, -1 that a package of the point shop is refused because coins or points are lacking.
int PaymentManager::GetPackageMultiPurchageMaxCount(const PackageShopData& package) {
    std::int64_t most = 10, onSale = std::numeric_limits<std::int64_t>::max();
    const std::int64_t coins = CurCoin(), points = Instance().CurShopPoint;
    const bool isForPoints = package.GroupCode == GroupCode::POINT_SHOP;
    if (!Instance().Settings.MultiPurchaseEnable) return 1;
    // At first this is only a yes or no: the player has coins and the package costs some. The
    // quotient replaces it only if a count can be selected; 2,500 coins at 600 each give 4.
    std::int64_t byCoins = coins != 0 && package.NecessaryCoin != 0 ? 1 : 0;
    if (byCoins != 0 && package.CanSelectPurchaseCount()) byCoins = coins / package.NecessaryCoin;
    const std::int64_t byPoints = package.ShopPoint > 0 ? points / package.ShopPoint : 0;
    const bool isRefused = isForPoints && (byCoins == 0 || byPoints == 0);
    if (!package.IsUseCoin) return isRefused ? -1 : 1;
    if (package.NecessaryCoin == 0) return 1;
    if (!package.CanSelectPurchaseCount()) return isRefused ? -1 : static_cast<int>(byCoins);
    if (byCoins < 1) return 0;
    const auto& event = package.EventPackageInfo;
    if (const LimitProductInfoEx* const limit = Util::FindLimit(package.PackageKind)) {
        const int own = event ? event->DuringEventPurchaseCnt : 0;
        // The tighter of both limits counts. With 97 of 100 sold and 1 of the player's 5 bought,
        // it is the smaller of 3 and 4, so 3 are on sale and most drops from 10 to 3.
        const int rest =
            std::min(limit->ServerLimitPurchaseCount - limit->ServerNowCount, limit->UserLimitPurchaseCount - own);
        onSale = std::max(rest, 1);  // if none is left, the server says why
        most = std::min(onSale, most);
    }
    const std::int64_t left = event ? event->PurchaseLimitCnt - event->DuringEventPurchaseCnt : 0;
    // For these two types the usual ceiling of 10 doesn't apply. Coins for 30 and 12 left in the
    // event give 12, unless fewer are on sale.
    if (event &&
        (event->EventType == EventPackageType::DURING_N || event->EventType == EventPackageType::DURING_PLUS_N))
        return static_cast<int>(std::min({byCoins, left, onSale}));
    // Without an event, the point shop goes by whichever runs out first: coins for 8 and points
    // for 3 give 3. In all other cases points play no part.
    const bool coinsDecide = event || !isForPoints || (byPoints != 0 && byCoins < byPoints);
    if (!coinsDecide && byPoints == 0) return -1;
    // Requiring something left keeps the upper bound of the clamp above its lower bound of 0,
    // which std::clamp needs.
    const bool isOfWeek = event && event->EventType == EventPackageType::WEEK_PURCHASE_EVENT && left > 0;
    return static_cast<int>(
        std::clamp<std::int64_t>(coinsDecide ? byCoins : byPoints, 0, isOfWeek ? std::min(left, most) : most));
}

// Results

static std::string ThanksFor(const PurchaseOutcome& outcome) {
    // An empty result means that no message is shown. That is so for season passes and for types
    // other than monthly products and packages.
    if (outcome.type == ProductType::MONTHLY) return Util::Text("COMMON_UI_SHOP_DAILY_GOODS_BUYING_COMPLETE");
    if (outcome.type != ProductType::PACKAGE ||
        COMMON_PASS_SEASON_INFO::Instance().isSeasonPasspackage(static_cast<std::uint64_t>(outcome.productKind)))
        return {};
    const auto isOf = [&](std::int64_t key) {
        // A missing row counts as not containing the product, which leads to the general text.
        const auto* const row = CLIENT_SHOP_PACKAGE_INFO::Instance().GetTABLE(key);
        return row && std::ranges::count(row->PackageKinds, outcome.productKind) > 0;
    };
    return Util::Text(isOf(400) || isOf(300) ? "COMMON_UI_SHOP_GOODS_SEND_COMPLETE_MAIL02"
                                             : "COMMON_UI_SHOP_GOODS_SEND_COMPLETE_MAIL");
}
static void TellOutcome(const PurchaseOutcome& outcome) {
    // The status is only looked at when the result code is 0, so a failed request shows one
    // message and not two.
    if (outcome.resultCode != 0) return TellTrouble();
    if (outcome.status != PurchaseStatus::Ok)
        return Util::ShowCheckError(outcome.status, outcome.type, outcome.productID);
    if (const std::string thanks = ThanksFor(outcome); !thanks.empty()) PlayerMessage::Toast(thanks);
}

void PaymentManager::OnPurchased(const PurchaseOutcome& outcome) {
    const bool isGranted = outcome.resultCode == 0 && outcome.status == PurchaseStatus::Ok;
    // Restored and claimed payments skip the messages and the update below. Restore does the
    // follow-up itself, once for all payments of a round.
    const bool isBought = outcome.type != ProductType::RESTORE && outcome.type != ProductType::EXTERNAL;
    // This is how Grant, BuyForMoney and Restore learn that a payment is done with.
    if (isGranted) Instance().m_grantedKeys.insert(outcome.paymentKey);
    if (isGranted || isBought) Windows::Close("GUI_RechargeGemPopup");
    if (isBought) {
        // Runs for refused purchases as well, since isBought depends on the type alone. The
        // screens are told only when the update is done.
        BackgroundUpdateShop(
            true, [] { GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UI_PAYMENT_SHOP_UPDATED); });
        UpdateGemCount(outcome.curCoin);
        TellOutcome(outcome);
        const bool showsItself =  // in a window of its own, instead of the popup below
            outcome.groupCode == GroupCode::FUNCTION_PACKAGE_SHOP ||
            COMMON_PASS_SEASON_INFO::Instance().isSeasonPasspackage(static_cast<std::uint64_t>(outcome.productKind));
        if (!showsItself && !outcome.mailIDs.empty())
            Windows::Open<GUI_ShopPurchaseCompletePopup>({outcome.mailIDs, outcome.type, outcome.productID});
        AfterPurchases();
    }
    GetCouponList();
}
void PaymentManager::AfterPurchases() {
    RequestGiveMonthlyBonus();
    if (CurrentPurchaseMode() == PurchaseMode::QAMode) RequestCumulativePayment();
}

void PaymentManager::OpenNeedGemGUI(ProductType productType, std::string_view productID,
                                    const PurchaseDetails& details) {
    // Stays 0 if the product isn't found. Types other than PACKAGE are looked up among the monthly
    // products.
    int coins = 0;
    if (productType == ProductType::PACKAGE) {
        if (const auto package = PackageShop().GetbyProductCode(productID)) coins = package->NecessaryCoin;
    } else if (const auto monthly = MonthlyShop().GetbyProductCode(productID)) {
        coins = monthly->NecessaryCoin;
    }
    Windows::Open<GUI_RechargeGemPopup>({.NeedResource = Util::PriceInCoins(coins, details)});
}

// Payments without goods

void PaymentManager::RestoreItems() {
    PaymentManager& me = Instance();
    // The other modes make up their payment keys, so the store has nothing to give back for them.
    if (!me.m_ReadyStore || CurrentPurchaseMode() != PurchaseMode::RealMode || !Corvane::Auth::IsLoggedIn()) return;
    me.m_restoreAgain = true;  // a run that is under way may have asked the store before this purchase
    // At most one run exists. The flag has to be set before it starts, because the loop in Restore
    // begins by taking it.
    if (!me.m_restore) me.m_restore = me.run(me.Restore());
}
engine::Routine PaymentManager::Restore() {
    struct Held {
        Corvane::Result result;
        std::vector<std::string> keys;
        std::vector<Billing::ExternalPurchase> purchases;
    };
    // The flag is cleared before the store is asked, so a call of RestoreItems during the round
    // leads to another one afterwards.
    while (std::exchange(m_restoreAgain, false)) {
        const Coming<Held> held;
        Billing::RestoreItems(held);
        co_await ForAWhile(held);
        // Goes back to the loop's condition, so a failed request is repeated only if RestoreItems
        // was called meanwhile.
        if (!held.HasCome() || !held->result.Success) continue;
        // A payment of a purchase that is still under way may be among them. That purchase asks for its goods itself.
        co_await ForAWhile([] { return !ShopBlock::IsShown(); });
        // The wait above may also end by its time limit. Even then, Grant skips keys that are
        // being granted or already are. The size is kept to see whether this round has brought
        // anything.
        const std::size_t before = m_grantedKeys.size();
        for (const std::string& key : held->keys) {
            if (!key.empty())
                co_await Grant({.type = ProductType::RESTORE, .productCode = "restore", .paymentKey = key});
        }
        // One after the other, like the keys above, as the server's purchase requests wait for
        // each other.
        for (const Billing::ExternalPurchase& purchase : held->purchases) co_await Claim(purchase.ProductID);
        if (m_grantedKeys.size() == before) continue;
        AfterPurchases();
        BackgroundUpdateShop(true);
    }
}
// Turns what the player has got in the store itself into an ordinary payment.
engine::Routine PaymentManager::Claim(std::string productCode) {
    // Checked before the claim, so an unknown product isn't turned into a payment that the shop
    // can't match.
    if (!PackageShop().GetbyProductCode(productCode)) {
        QDebug::LogError("The store gives {0}, which the shop doesn't know.", productCode);
        co_return;
    }
    const Coming<Payment> payment;
    Billing::BuyItemWithExternalPurchase(productCode, Payload(), payment);
    co_await ForAWhile(payment);
    if (!payment.HasCome()) co_return;
    if (!payment->result.Success) {
        // Passing false matters if the store is lost: with true, InitBilling would ask for a
        // restore, which would lead straight back to this claim.
        Explain(payment->result, false);  // it is claimed again after the next login
        co_return;
    }
    // Claims don't pass through Pay, so they are tracked here.
    Track(productCode, payment->key);
    co_await Grant({.type = ProductType::EXTERNAL, .productCode = productCode, .paymentKey = payment->key});
}

// The store's prices

void PaymentManager::InitBilling(bool mayBePaid) {
    Instance().run(Instance().BeginBilling(mayBePaid));
    BackgroundUpdateShop();
}
engine::Routine PaymentManager::StartStore() {
    const Coming<Corvane::Result> begun;
    engine::guarded("the store", [&] { Billing::Init(begun); });
    co_await ForAWhile(begun);
    // Without an answer there is no result to read, so HasCome is tested first. After a failure,
    // QueryPendingPrices starts the store again when it next has prices to ask for.
    m_hasStore = begun.HasCome() && begun->Success;
    if (!m_hasStore)
        QDebug::LogError("The store doesn't start: {0}", begun.HasCome() ? begun->ErrorMessage : "no answer");
}
engine::Routine PaymentManager::BeginBilling(bool mayBePaid) {
    co_await StartStore();
    if (!m_hasStore) co_return;
    // Ordinary products and subscriptions are queried separately, because QueryInventory takes one
    // kind at a time. Products sold for coins have no store price to ask for.
    std::vector<std::string> products, subscriptions;
    for (const PaymentProductInfo& product : m_PaymentProductInfoList) {
        if (!product.ProductCode.empty() && !product.IsCoin)
            (product.IsSubscription ? subscriptions : products).push_back(product.ProductCode);
    }
    // Needs the started store, but comes before the prices, whose two queries may take 20 seconds
    // each. It runs as a routine of its own, so the prices don't wait for it.
    if (mayBePaid) RestoreItems();
    co_await QueryPrices(false, products);
    co_await QueryPrices(true, subscriptions);
}
engine::Routine PaymentManager::QueryPendingPrices() {
    if (m_PendingProductCodeList.empty()) co_return;  // before the login, the store isn't started
    if (!m_hasStore) co_await StartStore();
    if (!m_hasStore) co_return;
    // Works on a copy, since QueryPrices removes codes from the member list.
    std::vector<std::string> products = m_PendingProductCodeList;
    // Moves the subscriptions to the end: of A, S and B, with S a subscription, A and B come
    // first. Codes that the monthly shop doesn't know count as ordinary products.
    const auto firstSubscription = std::ranges::partition(products, [this](const std::string& code) {
        const auto monthly = m_MonthlyShopInfo.GetbyProductCode(code);
        return !monthly || !monthly->IsSubscription;
    });
    // Copied out before the erase below, which cuts these elements off.
    const std::vector<std::string> subscriptions(firstSubscription.begin(), products.end());
    products.erase(firstSubscription.begin(), products.end());
    co_await QueryPrices(false, products);
    co_await QueryPrices(true, subscriptions);
}
engine::Routine PaymentManager::QueryPrices(bool isSubscription, std::vector<std::string> productCodes) {
    if (productCodes.empty()) co_return;
    // Entered before the query, so that the codes stay pending if the store fails or doesn't
    // answer in time.
    for (const std::string& code : productCodes) AddPendingProductCode(code);
    struct Prices {
        Corvane::Result result;
        std::vector<Billing::CorvaneInAppItem> items;
    };
    const Coming<Prices> prices;
    Billing::QueryInventory(isSubscription, productCodes, prices);
    co_await ForAWhile(prices);
    if (!prices.HasCome() || !prices->result.Success) co_return;  // they are requested again
    // Takes off all codes that were asked for, also those for which the store has sent no item.
    // Codes added during the wait stay.
    std::erase_if(m_PendingProductCodeList,
                  [&](const std::string& code) { return std::ranges::count(productCodes, code) > 0; });
    if (prices->items.empty()) co_return;
    for (const Billing::CorvaneInAppItem& item : prices->items)
        SetStorePrice(item.ProductId, item.Price, item.Currency_symbol, item.Currency);
    // The new prices are in the product list by now; both shops take them over before the screens
    // are redrawn.
    m_PackageShopInfo.PackageRefreshPrice();
    m_MonthlyShopInfo.MonthlyRefreshPrice();
    RefreshGUI();
}

}  // namespace game
